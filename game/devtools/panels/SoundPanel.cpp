/*
 * Offers one switch for positional sound, read from the SoundController and written back through
 * its setter; while there is no controller, a line of text stands in its place.
 */
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {
namespace {

/// How a match is heard.
class SoundPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        SoundController* sound = Grid::SND();
        if (!sound) {
            rows.Lines("The game isn't loaded.");
            return;
        }
        rows.Switch("Strokes and bounces come from where they are", sound->UseSoundPositioning(),
                    [&](bool isUsed) { sound->SetUseSoundPositioning(isUsed); });
    }
};

const DeveloperPanelType<SoundPanel> soundPanelType("Match", "Sound");

} // namespace
} // namespace Orvanne::Kestrune
