/*
 * Lists rows that edit the shared RenderSettings in place, and rows that ask Graphics for another
 * resolution. The shadow rows turn stored values into one choice and back again. _isFullScreen is
 * filled by Opened from the real state; the switch changes just this field, which counts when a
 * resolution is picked from the list.
 */
#include "engine/graphics/Graphics.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/devtools/DeveloperPanel.h"

namespace Orvanne::Kestrune {
namespace {

/// Shadows, and the screen itself: until the quality changes or the game ends.
class ScreenPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        RenderSettings& settings = RenderSettings::Current();
        rows.Group("Shadows");
        // Two flags become one index: without shadows it is 0 whatever the soft flag says, hard
        // ones give 1, soft ones 2.
        int edges = !settings.hasShadows ? 0 : !settings.areShadowsSoft ? 1 : 2;
        if (rows.Choice("Shown", edges, {"Disable", "Hard only", "All"})) {
            settings.hasShadows = edges > 0;
            settings.areShadowsSoft = edges > 1;
        }
        int fit = settings.areShadowsStable ? 1 : 0;
        if (rows.Choice("Of what moves", fit, {"Close Fit", "Stable Fit"})) {
            settings.areShadowsStable = fit == 1;
        }
        constexpr int sizes[] = {512, 1024, 2048, 4096};
        // The position in the table is the index of the choice: 2048 gives 2. A value that isn't
        // in the table gives 4, one past the last name.
        int size = static_cast<int>(std::ranges::find(sizes, settings.shadowPixels) - sizes);
        if (rows.Choice("How exactly", size, {"Low", "Medium", "High", "Very high"})) {
            settings.shadowPixels = sizes[size];
        }
        Vector3& reach = settings.movingShadows.extents;
        rows.Slider("Metres from the net in which players have one", reach.z, 5.0f, 60.0f, [&](float metres) {
            // x follows z so that their ratio stays: 10 and 20 become 15 and 30 at 30 metres. The
            // old z is the divisor and must not be zero.
            reach = {reach.x * metres / reach.z, reach.y, metres};
        });
        rows.Slider("Metres from the camera up to which they have one", settings.shadowDistance, 1.0f, 150.0f);
        if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
            rows.Switch("Other cameras leave that so", cameras->KeepShadowDistance);
        }

        std::vector<Graphics::Resolution> resolutions = Graphics::Resolutions();
        if (resolutions.empty()) {
            return;
        }
        rows.Group("Screen");
        rows.Switch("All of it", _isFullScreen);
        if (rows.Button(Screen::IsPortrait() ? "Sideways" : "Upright")) {
            // Height goes in as width, so 1080 by 1920 becomes 1920 by 1080, and not in full
            // screen, whatever the switch says.
            Graphics::SetResolution(Screen::Height(), Screen::Width(), false);
        }
        for (const auto& [width, height, refreshRate] : resolutions) {
            if (rows.Entry(Format("{0}x{1} ({2}Hz)", width, height, refreshRate))) {
                Graphics::SetResolution(width, height, _isFullScreen);
            }
        }
    }

    void Opened() override { _isFullScreen = Graphics::IsFullScreen(); }

    bool _isFullScreen = false;
};

const DeveloperPanelType<ScreenPanel> screenPanelType("Pictures", "Shadows and screen");

} // namespace
} // namespace Orvanne::Kestrune
