/*
 * Answers questions about a player from his profile: whether a name will do, whether he is linked
 * to Facebook, how he plays, which flag he starts with and which tutorial steps are off. Both name
 * checks share one rule. Only SupplyTestAccount and SetGameplayMode change the profile.
 */
#include "game/data/rules/Account.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

bool IsLongEnough(std::string_view name)
{
    constexpr auto shortest = 3;
    // Only spaces are trimmed: " ab " keeps two characters and fails, while the tab in "\tab"
    // counts as the third.
    size_t first = name.find_first_not_of(' ');
    if (first == name.npos) {
        return false;
    }
    std::string_view trimmed = name.substr(first, name.find_last_not_of(' ') + 1 - first);
    // Of a character of several bytes only the first one counts.
    return std::count_if(trimmed.begin(), trimmed.end(), [](char c) { return (c & 0xc0) != 0x80; }) >= shortest;
}

} // namespace

bool IsValidPlayerName(std::string_view name)
{
    return IsLongEnough(name);
}

bool IsValidClanName(std::string_view name)
{
    return IsLongEnough(name);
}

bool IsLinkedToFacebook(const PlayerData& player)
{
    return !player.FacebookId.empty();
}

bool WasEverLinkedToFacebook(const PlayerData& player)
{
    return IsLinkedToFacebook(player) || player.Currency.ReceivedFBLinkReward;
}

bool IsAutoTestAccount(const PlayerData& player)
{
    constexpr std::string_view mark = "autotest";
    // Only the name is lowered, and only its ASCII letters, so the mark itself must stay in lower
    // case. "MyAutoTest7" matches.
    return std::search(player.Name.begin(), player.Name.end(), mark.begin(), mark.end(), [](char c, char wanted) {
               return (c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c) == wanted;
           }) != player.Name.end();
}

void SupplyTestAccount(PlayerData& player)
{
    constexpr int enough = 1000;
    if (player.IsDeveloper && IsAutoTestAccount(player)) {
        // Set and not added, so repeated calls leave 1000.
        player.Currency.PremiumCoins = enough;
    }
}

GameplayMode GetGameplayMode(const PlayerData& player)
{
    // Only a flag that equals false forces the simulation; a flag without a value would leave the
    // stored mode in force.
    return player.Hints.IsAracadeModeTester == false ? GameplayMode::Simulation : player.Hints.GameplayMode;
}

void SetGameplayMode(PlayerData& player, GameplayMode mode)
{
    if (player.Hints.GameplayMode != mode) {
        player.Hints.GameplayMode = mode;
        // Marked only on a real change, so choosing the same mode again leaves the mark alone.
        player.Hints.IsDirty = true;
    }
}

bool IsGameplayModeTester(const PlayerData& player)
{
    return player.Hints.IsAracadeModeTester == true;
}

std::shared_ptr<const FlagInfo> GetFlagToSetup(const PlayerData& player, std::string_view regionCode,
                                               const GameData& data)
{
    constexpr std::string_view withoutRegion = "USA";
    if (player.PlayerCharacterParams.Flag) {
        return nullptr;
    }
    auto flag = data.GetFlagForRegion(regionCode);
    return flag ? flag : data.FindFlag(withoutRegion);
}

bool IsStepDisabled(const PlayerData& player, TutorialStepId step)
{
    // The set holds plain numbers, so the cast must match the one with which Move in
    // TutorialData.cpp fills it.
    return player.Hints.DisabledSteps.contains(static_cast<int32_t>(step));
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
