/*
 * Fills the stands and plays the crowd's reactions. The settings at the top can be changed without
 * a crowd, but the rest of List ends early if there is no CrowdController. Two buttons generate
 * people, one with the density of the slider and one with the density the rules give for the
 * player's next match. The reactions go through Applaud, which lets the length of the sound set
 * the length of the animation.
 */
#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/rules/CrowdDensity.h"
#include "game/data/tables/GameData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/PlayerController.h"
#include "game/scene/crowd/CrowdController.h"
#include "game/scene/crowd/CrowdSettings.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

/// Fills the stands, and makes them react.
class CrowdPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        CrowdSettings& settings = CrowdSettings::Current();
        // The rows for drawing, moving and density are listed whether this is on or off.
        rows.Switch("Override the quality's settings", settings.UseOverrideSettings);
        rows.Choice("Drawn", settings.OverrideRenderMode);
        rows.Choice("Moving", settings.OverrideAnimationMode);
        rows.Slider("Taken seats", settings.OverrideDensity, 0.0f, 1.0f);
        CrowdController* crowd = CrowdController::Instance();
        if (!crowd) {
            return;
        }
        // The density is read at the press, so the slider's latest value counts. The mask keeps
        // the low 31 bits of the time, so that the number fits a signed int and is not negative:
        // 0x180000005 becomes 5.
        rows.Button("Fill them", [&] {
            crowd->GenerateCrowd(settings.OverrideDensity, static_cast<int32_t>(Time::UtcMilliseconds() & 0x7fffffff));
        });
        // The slider is not used here. The same random source serves the density and then the
        // number, which is at least 1.
        rows.Button("As many as at the player's next match", [&] {
            UniformRandom& random = UniformRandom::Shared();
            float density = PlayerDataUtility::GetCrowdDensity(Player(), GameData::Instance(), random);
            crowd->GenerateCrowd(density, random.Range(1, std::numeric_limits<int>::max()));
        });
        rows.Value("People", crowd->TotalPlacementsCount());
        rows.Value("Of them modelled", crowd->Total3DCharactersCount());
        rows.Value("Modelled chairs", crowd->Total3DSeatsCount());
        rows.Group("Reactions");
        // The one reaction without a sound, hence the direct call.
        rows.Button("None", [&] { crowd->PlayIdleAnimation(true); });
        rows.Button("Weak applause", [&] { Applaud(*crowd, MatchSoundType::Applause, ApplauseLevel::Weak); });
        rows.Button("Medium applause", [&] { Applaud(*crowd, MatchSoundType::Applause, ApplauseLevel::Medium); });
        rows.Button("Strong applause", [&] { Applaud(*crowd, MatchSoundType::StrongApplause, ApplauseLevel::Strong); });
        rows.Button("Special applause", [&] { Applaud(*crowd, MatchSoundType::LongApplause, ApplauseLevel::Special); });
        rows.Button("Disappointment", [&] { Applaud(*crowd, MatchSoundType::Disappointment, ApplauseLevel::None); });
    }

    // A level of None stands for disappointment, not for silence.
    static void Applaud(CrowdController& crowd, MatchSoundType sound, ApplauseLevel level)
    {
        // Without a sound controller, or when it returns no clip, there is no length to play for:
        // the windows still close, but the crowd does not move.
        auto clip = Grid::SND() ? Grid::SND()->PlayMatchSound(sound) : nullptr;
        UIManager::CloseAllWindows(); // to see the stands
        if (clip && level == ApplauseLevel::None) {
            crowd.PlayDisappointmentAnimation(clip->Length(), false);
        } else if (clip) {
            crowd.PlayApplauseAnimation(level, clip->Length(), false);
        }
    }
};

const DeveloperPanelType<CrowdPanel> crowdPanelType("Match", "Crowd");

} // namespace
} // namespace Orvanne::Kestrune
