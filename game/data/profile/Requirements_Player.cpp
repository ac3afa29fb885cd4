/*
 * Decides whether a player meets the league, level and skill requirements, and words the ones
 * still missing for display.
 */
#include "game/data/tables/Requirements.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

bool Requirements::Check(const PlayerData& playerData) const
{
    // A required level below 2 counts as no requirement, and an empty skill list passes.
    return (LeagueLevel < 2 || playerData.LeagueLevel >= LeagueLevel) &&
           (PlayerLevel < 2 || playerData.Level >= PlayerLevel) &&
           std::all_of(Skills.begin(), Skills.end(),
                       [&](const auto& skill) { return playerData.Skills.GetSkillValue(skill.first) >= skill.second; });
}

std::string Requirements::BuildRequirementsString(const PlayerData& playerData) const
{
    std::string missing;
    auto add = [&missing](std::string text) {
        // The joining word goes in only from the second part on, so one missing requirement reads
        // without it.
        missing += (missing.empty() ? "" : " " + LocalizationManager::Text("requirements.and") + " ") + text;
    };
    if (playerData.LeagueLevel < LeagueLevel) {
        add(Format("{0} {1}", LocalizationManager::Text("requirements.leaguelevel"), LeagueLevel));
    }
    if (playerData.Level < PlayerLevel) {
        // The no-break space keeps the number on the same line as its word.
        add(Format("{0}\u00a0{1}", LocalizationManager::Text("requirements.playerlevel"), PlayerLevel));
    }
    for (auto [skill, value] : Skills) {
        if (playerData.Skills.GetSkillValue(skill) < value) {
            add(Format("{0} {1}%", playerData.Skills.GetCard(skill).Card->LocalizedName(), value));
        }
    }
    // With nothing missing this still returns the opening word and a space, so an empty result is
    // no test for success.
    return LocalizationManager::Text("requirements.requires") + " " + missing;
}

} // namespace Orvanne::Kestrune
