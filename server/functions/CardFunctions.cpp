// Cards, gear and what the player does with them; coaches and achievements. The game has applied most of it already
// when it asks.

#include "engine/data/Fields.h"
#include "game/core/ConvertUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Achievements.h"
#include "game/data/rules/Appearance.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

namespace {

using Brisquell::UpgradableCard;

// Answers requests about a player's cards, gear, boosts, coaches and achievements. Small finders
// turn an id from the request into a card or a table entry, and either refuse or give null when
// there is none. The handlers then leave the rules to PlayerDataUtility, change call.Player() in
// place and mostly answer with an empty Json. Functions that only record what was seen pass over
// ids that lead nowhere, while purchases and upgrades refuse them. AddCardFunctions ties each
// handler to the name by which the game asks for it.
PlayerInventory::Item FindOwnItem(Call& call, int id)
{
    PlayerInventory::Item item = call.Player().Inventory.FindCard(id);
    // An entry may be in the inventory without being owned, so finding one is not enough.
    if (!item || !item->IsOwned()) {
        throw Refusal(ResponseStatus::NotPurchased, "The player doesn't own the item");
    }
    return item;
}

// Gives null for an id that the tables don't know, and leaves it to the caller what that means:
// UpgradeSkill refuses, ShowSkill goes on. The pointer leads into the player's own skills, so
// writing through it changes the profile.
UpgradableCard* FindSkillCard(Call& call, const std::string& id)
{
    auto skill = call.Tables.FindSkill(id);
    return skill ? &call.Player().Skills.GetCard(skill->Type) : nullptr;
}

// The key is the name of the argument, not the boost's id. A missing argument is refused by Asked,
// an unknown id here, so callers get a boost that is not null.
std::shared_ptr<const BoostInfo> FindBoost(Call& call, const char* key)
{
    auto boost = call.Tables.FindBoost(call.Asked<std::string>(key));
    if (!boost) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such boost");
    }
    return boost;
}

Json UpgradeCard(Call& call, UpgradableCard& card)
{
    PlayerData& player = call.Player();
    // Must be read before the upgrade, which may raise the player's level.
    int level = player.Level;
    OrRefuse(ResponseStatus::NotPurchased, [&] { PlayerDataUtility::Upgrade(player, card, call.Tables, call.Now); });
    // One message for each level gained, in rising order: from 4 to 6 the player is told 5, then
    // 6. Without a new level the loop doesn't run.
    while (level < player.Level) {
        call.Tell("LevelUp", {{"Level", ++level}});
    }
    return {};
}

Json UpgradeSkill(Call& call)
{
    UpgradableCard* card = FindSkillCard(call, call.Asked<std::string>("skillId"));
    if (!card) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such skill");
    }
    return UpgradeCard(call, *card);
}

Json UpgradeEquipment(Call& call)
{
    int id = call.Asked<int32_t>("itemId");
    // The tables are asked before the inventory, so an id that no equipment has gets
    // UnknownPurchaseItem, and an item that exists but isn't his gets NotPurchased from
    // FindOwnItem.
    if (!call.Tables.FindEquipment(id)) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such item");
    }
    return UpgradeCard(call, *FindOwnItem(call, id));
}

Json SetEquipmentColors(Call& call)
{
    PlayerDataUtility::ColorEquipment(call.Player(), *FindOwnItem(call, call.Asked<int32_t>("equipmentId")),
                                      ConvertUtility::int2Color(call.Asked<int32_t>("primaryColor")),
                                      ConvertUtility::int2Color(call.Asked<int32_t>("secondaryColor")), call.Tables,
                                      call.Now);
    return {};
}

Json RemoveEquipmentMarker(Call& call)
{
    // An item that he doesn't have has no marker to clear, so this succeeds without a change.
    // Unlike FindOwnItem it doesn't ask whether the item is owned.
    if (auto item = call.Player().Inventory.FindCard(call.Asked<int32_t>("itemId"))) {
        item->IsMarkedAsNew = false;
    }
    return {};
}

Json RemoveBoostMarker(Call& call)
{
    // FindBoost refuses an id that the tables don't know. A known boost that the player doesn't
    // hold is passed over.
    if (auto boost = call.Player().Inventory.FindBoost(*FindBoost(call, "boostId"))) {
        boost->IsNew = false;
    }
    return {};
}

// What the player has seen of his cards. Nothing here may fail: the game would ask again for ever.

void ShowSkill(Call& call, const std::string& id)
{
    if (UpgradableCard* card = FindSkillCard(call, id)) {
        // All cards counted so far become seen ones: with a Count of 7 this is 7, whatever it was
        // before.
        card->DisplayedCount = card->Count;
    }
}

Json UpdateDisplayedSkill(Call& call)
{
    // The second argument of Asked lets a request without the id pass instead of being refused.
    ShowSkill(call, call.Asked<std::string>("cardId", {}));
    return {};
}

Json UpdateDisplayedSkills(Call& call)
{
    for (const std::string& id : call.Asked<std::vector<std::string>>("cards", {})) {
        ShowSkill(call, id);
    }
    return {};
}

Json UpdateDisplayedEquips(Call& call)
{
    for (const std::string& id : call.Asked<std::vector<std::string>>("cards", {})) {
        // These ids come as text, though equipment is found by number. atoi never throws: "12"
        // looks for item 12, and "abc" for item 0, where std::stoi would end the whole call.
        if (auto item = call.Player().Inventory.FindCard(std::atoi(id.c_str()))) {
            item->DisplayedCount = item->Count;
        }
    }
    return {};
}

Json UpdateDisplayedBoosts(Call& call)
{
    for (const std::string& id : call.Asked<std::vector<std::string>>("cards", {})) {
        auto info = call.Tables.FindBoost(id);
        // Two lookups may miss: the tables may not know the boost, and the player may not hold it.
        // Either one gives null, and the loop goes on with the next id.
        if (auto boost = info ? call.Player().Inventory.FindBoost(*info) : nullptr) {
            boost->DisplayedCount = boost->Count;
        }
    }
    return {};
}

Json PurchaseBoost(Call& call)
{
    auto boost = FindBoost(call, "boostId");
    OrRefuse(ResponseStatus::UnknownPurchaseItem, [&] {
        // The count has no default: without it Asked throws and nothing is bought.
        PlayerDataUtility::PurchaseBoosts(call.Player(), boost, call.Asked<int32_t>("count"), call.Tables, call.Now);
    });
    return {};
}

/// Without a card too the match goes on.
Json ConsumeBoost(Call& call)
{
    if (auto boost = call.Player().Inventory.FindBoost(*FindBoost(call, "boostId"))) {
        PlayerDataUtility::ConsumeBoost(call.Player(), *boost);
    }
    return {};
}

Json HireCoach(Call& call)
{
    auto coach = call.Tables.GetCoach(call.Asked<std::string>("Coach"));
    if (!coach) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such coach");
    }
    PlayerDataUtility::HireCoach(call.Player(), *coach, call.Tables, call.Now);
    // Read after the hiring, so the answer holds the wallet as the hiring left it.
    return JsonDictionary{{"Currency", call.Wallet()}};
}

// Searches the whole list of achievements and gives a reference to the entry that the tables hold,
// not to a copy, so it stays usable after the return.
const Achievement& FindAchievement(Call& call)
{
    auto id = call.Asked<std::string>("AchievementID");
    const auto& all = call.Tables.Achievements;
    auto found = std::find_if(all.begin(), all.end(), [&id](const auto& achievement) { return achievement->Id == id; });
    if (found == all.end()) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such achievement");
    }
    return **found;
}

Json ReportAchievement(Call& call)
{
    // Only the achievement's id is required. Progress, mask and session time count as 0 when they
    // are missing.
    PlayerDataUtility::ReportAchievement(call.Player(), FindAchievement(call), call.Asked<int32_t>("Progress", 0),
                                         call.Asked<int32_t>("Mask", 0), call.Asked<int64_t>("sessionTime", 0));
    return {};
}

Json ClaimAchievement(Call& call)
{
    const Achievement& achievement = FindAchievement(call);
    // Asked first, so a second claim hears AlreadyPurchased whatever the progress is.
    if (PlayerDataUtility::IsAchievementRewardClaimed(call.Player(), achievement)) {
        throw Refusal(ResponseStatus::AlreadyPurchased, "The reward is claimed");
    }
    PlayerDataUtility::VerifyProgress(call.Player(), achievement, call.Tables);
    OrRefuse(ResponseStatus::DailyRewardNotAvailable,
             [&] { PlayerDataUtility::ClaimAchievementReward(call.Player(), achievement); });
    return {};
}

} // namespace

// The strings are what requests carry: a C++ function may be renamed freely, its string may not.
// No caller and no answer form are given, so the defaults of Add hold for all of these.
void AddCardFunctions(FunctionTable& table)
{
    table.Add("UpgradeSkill", UpgradeSkill);
    table.Add("UpgradeEquipment", UpgradeEquipment);
    table.Add("SetEquipmentColors", SetEquipmentColors);
    table.Add("RemoveEquipmentMarker", RemoveEquipmentMarker);
    table.Add("RemoveBoostMarker", RemoveBoostMarker);
    table.Add("UpdateDisplayedSkill", UpdateDisplayedSkill);
    table.Add("UpdateDisplayedSkills", UpdateDisplayedSkills);
    table.Add("UpdateDisplayedEquips", UpdateDisplayedEquips);
    table.Add("UpdateDisplayedBoosts", UpdateDisplayedBoosts);
    table.Add("PurchaseBoost", PurchaseBoost);
    table.Add("ConsumeBoost", ConsumeBoost);
    table.Add("HireCoach", HireCoach);
    table.Add("ReportAchievement", ReportAchievement);
    table.Add("ClaimAchievement", ClaimAchievement);
}

} // namespace Orvanne::Kestrune
