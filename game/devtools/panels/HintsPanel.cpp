/*
 * Offers switches that force single hints to appear, and one that hides outdone gear. The forced
 * ones are fields of one shared object in UISettings, handed to the rows directly, so the panel
 * keeps no state of its own.
 */
#include "game/devtools/DeveloperPanel.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {
namespace {

/// Small hints beside what they are about, shown whatever the player has done and seen.
class HintsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        UISettings::ForcedHints& forced = UISettings::Forced();
        rows.Group("Always shown");
        rows.Switch("League: play without limits", forced.LeagueUnlimitedGameplay);
        rows.Switch("Quick matches: play without limits", forced.QuickMatchUnlimitedGameplay);
        rows.Switch("Quick matches: an advert in place of a ball", forced.QuickMatchAds);
        rows.Switch("League: look at the next opponent", forced.Portrait);
        rows.Switch("Result: an advert doubles the reward", forced.AdsMultiplier);
        rows.Switch("Rankings: something new", forced.LeaderboardLeague);
        rows.Switch("Rankings: he is in another league", forced.LeaderboardRegion);
        rows.Switch("Clan: room for one more", forced.ExpandClan);
        rows.Group("Kept for later");
        // Unlike the fields above, this setting is read through one function and written through
        // another, so the row gets the present value and the setter.
        rows.Switch("Gear that others outdo is hidden", UISettings::HideOutpowerdEquipment(),
                    UISettings::SetHideOutpowerdEquipment);
    }
};

const DeveloperPanelType<HintsPanel> hintsPanelType("Season", "Hints");

} // namespace
} // namespace Orvanne::Kestrune
