/*
 * Changes what is seen in the club, from people and sky to the hour of the day, and moves the
 * player to another club. List does nothing unless the player is in the club. The rows for the
 * surroundings depend on which controllers the scene holds, and picking a club stores it, sets the
 * location and returns to the club. Whether matches follow that choice rests on _isLocked.
 */
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneObject.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/ambience/LightController.h"
#include "game/scene/ambience/Skylines.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/ClubViewActivity.h"
#include "game/session/SessionController.h"

namespace Orvanne::Kestrune {
namespace {

/// Any of the clubs, and what people do there.
class ClubPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        PlayerData& player = Player();
        rows.Group("What the player does");
        // The buttons come from the enum itself, so a new activity needs no row of its own here.
        for (const auto& [type, name] : EnumMembers<ClubViewActivities>()) {
            if (rows.Button(name)) {
                ClubPeople::Apply(ClubViewActivity::Of(type), false);
            }
        }
        rows.Button("Five women more", [] { ClubPeople::CreateCharacters(5, true); });
        rows.Button("Five men more", [] { ClubPeople::CreateCharacters(5, false); });
        rows.Button("They go again", ClubPeople::DeleteCharacters);
        rows.Group("Around it");
        // A scene need not have any of these three controllers; without one, its rows are left
        // out.
        if (auto* sky = SceneObject::FindFirst<SkyboxSwitcher>()) {
            rows.Button("Other weather", [sky] { sky->NextSkybox(); });
            // Clears the renderer's sky directly, without going through the switcher.
            rows.Button("No sky", [] { RenderSettings::Current().sky = nullptr; });
        }
        if (auto* land = SceneObject::FindFirst<SkylineController>()) {
            rows.Button("Other land beyond", [land] { land->SetSkyline(false); });
        }
        if (auto* light = SceneObject::FindFirst<LightController>()) {
            // The slider starts from the light's own time, so the panel keeps no second copy of
            // the hour.
            rows.Slider("Hour", light->Time(), 0.0f, 24.0f, [light](float hours) { light->SetTime(hours); });
            rows.Slider("Degrees to the east", light->Longitude(), -180.0f, 180.0f,
                        [light](float longitude) { light->SetLongitude(longitude); });
        }
        rows.Group("His club");
        rows.Value("He chooses it for his clan", PlayerDataUtility::CanChangeClanLocation(player));
        // Turning this changes nothing by itself; it is read when a club is picked below.
        rows.Switch("Matches too, until the next start", _isLocked);
        for (const auto& club : GameData::Instance().PlayableStadiums()) {
            if (rows.Entry(club->LocalizedName(), club == player.ActualArena() ? "here" : "")) {
                // Set before the return, while the old club is still there. Picking A with the
                // switch on makes A the override; picking B later with it off clears the override,
                // so no earlier choice lingers, and B is only set as the location.
                player.OverrideArena = _isLocked ? club : nullptr;
                Commands::DebugSetLocation(club);
                Grid::SEC()->ReturnToClub();
            }
        }
    }

    // On at first, so a club picked without touching the switch is used for matches too.
    bool _isLocked = true;
};

const DeveloperPanelType<ClubPanel> clubPanelType("Pictures", "Club");

} // namespace
} // namespace Orvanne::Kestrune
