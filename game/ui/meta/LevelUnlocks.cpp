/*
 * Collects the cards for one player level by going through gear, actions, skills, boosts and
 * features in the game data and taking those whose requirements name exactly that level. Two club
 * cards follow at levels that the config sets. The order of the loops is the order of the cards.
 * Requirements beyond the level are added to a card's text while the player doesn't meet them.
 */
#include "game/ui/meta/LevelUnlocks.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/scene/club/Demonstrations.h"

namespace Orvanne::Kestrune {

namespace {

/// With what else it takes: the level stands on the card.
std::string About(std::string description, const Requirements& requirements, const PlayerData& player)
{
    // A missing level alone adds nothing: a level 5 player who looks at level 12 gets the plain
    // description, unless a higher league or some skill is required too.
    bool takesMore = player.LeagueLevel < requirements.LeagueLevel || !requirements.Skills.empty();
    if (takesMore && !requirements.Check(player)) {
        // Gear passes an empty description, so its text begins with the requirements instead of a
        // line break.
        description += (description.empty() ? "" : "\n") + requirements.BuildRequirementsString(player);
    }
    return description;
}

} // namespace

std::vector<RewardPart> GetLevelUnlocks(const PlayerData& player, int level, const GameData& data, LevelUnlocks which)
{
    std::vector<RewardPart> unlocked;
    // A required level of 0 or less counts as 1, so such items belong to level 1 instead of to no
    // level.
    auto isNew = [level](const Requirements& requirements) { return std::max(requirements.PlayerLevel, 1) == level; };
    // Strokes and skills that everybody begins with are no news, also not on the first level.
    auto isLearned = [&](const Requirements& requirements) { return level > 1 && isNew(requirements); };
    for (const auto& item : data.Equipment) {
        // A card may be found and still not be owned, so both are asked; gear without a card
        // counts as not owned.
        auto own = player.Inventory.FindCard(item->Id);
        // The wrong gender and gear hidden without items are left out in both modes; `which`
        // decides only about gear that he owns.
        if (isNew(item->UnlockRequirements) && item->IsMatchingGender(player.Gender()) && !item->HideIfNoItems &&
            (which == LevelUnlocks::All || !(own && own->IsOwned()))) {
            unlocked.push_back(
                {.name = item->LocalizedName(), .gear = item, .about = About("", item->UnlockRequirements, player)});
        }
    }
    for (const auto& action : data.Actions) {
        if (isLearned(action->UnlockRequirements) && !action->IsHidden) {
            unlocked.push_back({.name = action->LocalizedName(),
                                .paint = "common",
                                .icon = action->Icon(),
                                .about = About(action->LocalizedDescription(), action->UnlockRequirements, player),
                                .move = Demonstrations::Of(action->Id)});
        }
    }
    for (const auto& skill : data.Skills) {
        if (isLearned(skill->UnlockRequirements) && skill->IsUpgradable) {
            unlocked.push_back({.name = skill->LocalizedName(),
                                .paint = skill->Progression->CardBackgroundColors,
                                .icon = skill->Icon(),
                                .about = About(skill->LocalizedDescription(), skill->UnlockRequirements, player),
                                .move = skill->SkillViewAnimation,
                                .isMoveWithRacket = skill->IsSkillViewUseRacket});
        }
    }
    for (const auto& boost : data.Boosts) {
        // Boosts go by isNew and not by isLearned, so those of the first level are listed there.
        if (which == LevelUnlocks::All && isNew(boost->UnlockRequirements)) {
            unlocked.push_back({.name = boost->LocalizedName(),
                                .paint = "boost",
                                .icon = boost->Icon(),
                                .about = About(boost->LocalizedDescription(), boost->UnlockRequirements, player)});
        }
    }
    for (const GameFeatureInfo* feature : data.AllFeatures()) {
        if (isNew(feature->Requirements)) {
            unlocked.push_back({.name = feature->LocalizedName(),
                                .paint = "premium",
                                .icon = feature->RoadmapIcon,
                                .about = About(feature->LocalizedDescription(), feature->Requirements, player)});
        }
    }
    // Clubs are compared with the config directly, in two separate checks: if both levels were the
    // same, both cards would appear.
    if (level == GameConfig::UnlockJoinClanPlayerLevel) {
        unlocked.push_back({.name = LocalizationManager::Text("club.noclan.join"),
                            .paint = "premium",
                            .icon = "club",
                            .about = LocalizationManager::Text("club.details.join")});
    }
    if (level == GameConfig::UnlockCreateClanPlayerLevel) {
        unlocked.push_back({.name = LocalizationManager::Text("club.noclan.create"),
                            .paint = "premium",
                            .icon = "club",
                            .about = LocalizationManager::Text("club.details.create")});
    }
    return unlocked;
}

} // namespace Orvanne::Kestrune
