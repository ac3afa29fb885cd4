/*
 * Picks at most one suggestion for the player from a fixed table of rules. The table holds the
 * limits and a test for each rule, while what changes for the player lies in the profile's hints
 * and is found by the rule's id through StateOf. CheckHintsAndOffers sorts the rules by stored
 * priority and hands the first that applies to Speak, which sets the next pauses, moves the rule
 * to the end, saves, and only then calls Show. A rule ends either in a window, which goes through
 * NotificationManager, or in a tutorial step, which IHintSteps opens at once.
 */
#include "game/notifications/HintRules.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TrainingMode.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {

namespace {

using LastMatch = std::optional<HintRules::LastMatch>;

struct Rule
{
    // Key of the saved state, so a changed id starts again with a fresh state.
    const char* id;
    // Played matches before it speaks for the first time, and between two times.
    int minMatches;
    // League matches are counted on their own, and both minimums must be met.
    int minLeagueMatches;
    // Added to the matches played at the moment it speaks, which gives the count for its next
    // time.
    int cooldownMatches;
    // Zero sets no pause by time.
    int64_t cooldownTime;
    /// None: it never speaks by itself, and only developers see what it would say.
    bool (*applies)(const PlayerData& player, const LastMatch& match);
    /// What it does: it opens a window, or leads through a step.
    const char* window;
    // Read only when `window` is null; rules with a window keep the default here.
    TutorialStepId step = TutorialStepId::Intro;
    /// Suggestions that bring something share a pause, and each has one of its own.
    int64_t HintsData::*nextTime = nullptr;
};

// Kept in TotalMatchesToPlay of the saved state, so a silenced rule stays silent in later sessions
// too.
constexpr int never = -1;
/// Which season's pass was offered for less.
constexpr const char* seenPromotion = "SeenSeasonPromotion";

// False for a null pass, so callers can hand over a product that the tables may not have.
bool CanBuyPass(const PlayerData& player, const std::shared_ptr<const ProductInfo>& pass)
{
    return pass && !pass->IsHidden && Purchases::IsForSale(*pass) &&
           PlayerDataUtility::IsProductOnSale(player, *pass, GameData::Instance(), PlayerController::Now());
}

// No match at all counts as well as a victory, so the pass can also be offered when the player has
// just come; after a defeat it is not.
bool OffersSeasonPass(const PlayerData& player, const LastMatch& match)
{
    constexpr int64_t shortest = 5 * TimeUtility::DayLength;
    return CanBuyPass(player, GameData::Instance().DefaultSeasonPassProduct) && (!match || match->IsWon) &&
           player.Season.EndTime - Grid::PLC()->CalendarTime() > shortest;
}

// Speak stores the season's type when this offer is made, so the same season is not offered twice.
bool OffersPromotedPass(const PlayerData& player, const LastMatch&)
{
    return CanBuyPass(player, GameData::Instance().PromotedSeasonPassProduct) &&
           UserPreferences::GetString(seenPromotion, "") != player.Season.SeasonType;
}

bool SuggestsTraining(const PlayerData& player, const LastMatch& match)
{
    // Inclusive: with four training matches played it still applies, with five no longer.
    constexpr int enough = 4;
    const GameData& data = GameData::Instance();
    // Having no league or an empty list of fixtures also counts as begun. The order matters, as
    // front() must not be reached on an empty list.
    bool hasBegunLeague = !player.CurrentLeague || player.CurrentLeague->Fixtures.empty() ||
                          player.CurrentLeague->Fixtures.front()->status != FixtureState::NotPlayed;
    return match && !match->IsTraining && !match->IsWon && hasBegunLeague &&
           !PlayerDataUtility::IsJoinedTournament(player) && player.Statistics.TrainingMatchesPlayed <= enough &&
           data.TrainingModes.front().IsAvailable(player, data, PlayerController::Now());
}

bool SuggestsChallenge(const PlayerData& player, const LastMatch&)
{
    return !player.Statistics.Challenges.IsAnyCompleted();
}

bool SuggestsLink(const PlayerData& player, const LastMatch&)
{
    return Grid::Backend().IsAuthTypeSupported("facebook") && !Grid::Backend().IsLinked("facebook") &&
           !PlayerDataUtility::WasEverLinkedToFacebook(player);
}

bool SuggestsCoins(const PlayerData& player, const LastMatch& match)
{
    // Advert rewards are limited, so being short of coins is not enough: one paid advert must
    // still be left now.
    return (!match || match->IsWon) && PlayerDataUtility::IsShortOfCoins(player) &&
           PlayerDataUtility::CountPaidAdvertsLeft(player, PlayerController::Now()) > 0;
}

bool SuggestsClan(const PlayerData& player, const LastMatch&)
{
    return PlayerDataUtility::CanJoinClan(player);
}

/// One more place, when his clan is full and he has the coins.
bool SuggestsPlace(const PlayerData& player, const LastMatch&)
{
    const ClanInfo* clan = PlayerDataUtility::IsClanMember(player) ? player.ClanInfo.get() : nullptr;
    // The forced setting skips the checks for a full clan and for the price, but CanExpandClan
    // must hold even then.
    return clan && PlayerDataUtility::CanExpandClan(*clan) &&
           (UISettings::Forced().ExpandClan ||
            (std::ssize(clan->Members) >= clan->MaxMembersCount &&
             PlayerDataUtility::CanPay(player, PlayerDataUtility::GetExpandClanPrice(*clan))));
}

constexpr int64_t day = TimeUtility::DayLength;
// The order here gives each rule its first priority, from 0 for SeasonPass on. Rows without a test
// never enter the turns; they are reached by id or by step.
const Rule rules[] = {
    {"SeasonPass", 20, 0, 20, day, OffersSeasonPass, "SeasonPassOfferWindow"},
    {"Pass2", 0, 0, 0, 0, OffersPromotedPass, "SeasonPassPromotionWindow"},
    {"PlayTraining", 0, 0, 0, 0, SuggestsTraining, nullptr, TutorialStepId::AdaptivePlayTutorial},
    {"PlayChallenge", 2, 0, 10, 0, SuggestsChallenge, nullptr, TutorialStepId::AdaptivePlayChallengeCoach,
     &HintsData::TimeToOfferPlayChallenge},
    {"LinkFB", 2, 10, 10, 0, SuggestsLink, nullptr, TutorialStepId::AdaptiveLinkFacebook,
     &HintsData::TimeToOfferLinkFacebook},
    {"FreeCoins", 15, 0, 15, 0, SuggestsCoins, nullptr, TutorialStepId::WatchAdsForFreeCoins,
     &HintsData::TimeToOfferFreeCoins},
    {"JoinClan", 0, 0, 10, 0, SuggestsClan, nullptr, TutorialStepId::AdaptiveJoinClanClub,
     &HintsData::TimeToOfferJoinClub},
    {"ExpandClan", 0, 0, 10, 0, SuggestsPlace, nullptr, TutorialStepId::AdaptiveExpandClanClub},
    // His club teaches these before anything is suggested.
    {"UpSkills", 2, 0, 5, 0, nullptr, nullptr, TutorialStepId::AdaptiveSkillPoints},
    {"UpEquipment", 2, 0, 5, 0, nullptr, nullptr, TutorialStepId::AdaptiveEquipmnent},
    // These wait where they are needed: in the shop, and beside a match that costs something.
    {"premium_membership", 6, 1, 15, 0, nullptr, "PremiumMembershipOfferWindow"},
    {"UnlimGameplay", 3, 1, 15, 0, nullptr, "UnlimitedGameplayOfferWindow"},
    {"Cloud", 20, 0, 50, 0, nullptr, "EnableCloudStorageWindow"},
};

// Creates the state on first use. That can grow the vector and move its elements, so a reference
// from an earlier call must not be used after a call for another rule.
HintData& StateOf(const Rule& rule)
{
    std::vector<HintData>& all = Grid::PLC()->Hints().Hints;
    auto known = std::find_if(all.begin(), all.end(), [&](const HintData& state) { return state.Id == rule.id; });
    if (known == all.end()) {
        HintData state;
        state.Id = rule.id;
        // The index comes from the rule's address, so `rule` must be an element of `rules` and not
        // a copy.
        state.Priority = static_cast<int32_t>(&rule - rules);
        known = all.insert(all.end(), std::move(state));
    }
    // Raises stored limits to those of the table, so a stored 0 for SeasonPass becomes 20. A
    // silenced rule must be left out, or max() would turn its -1 into 20 and wake it.
    if (known->TotalMatchesToPlay != never) {
        known->TotalMatchesToPlay = std::max(known->TotalMatchesToPlay, rule.minMatches);
        known->LeagueMatchesToPlay = std::max(known->LeagueMatchesToPlay, rule.minLeagueMatches);
    }
    return *known;
}

// Asks only whether the window exists or the step can be opened, not whether it is time for it;
// All relies on this.
bool CanSpeak(const Rule& rule)
{
    return rule.window
               ? UIManager::HasWindow(rule.window)
               : IHintSteps::Current().CanOpen(rule.step) && !PlayerDataUtility::IsStepDisabled(Player(), rule.step);
}

bool Applies(const Rule& rule, const LastMatch& match)
{
    const PlayerData& player = Player();
    const HintData& state = StateOf(rule);
    int64_t now = PlayerController::Now();
    int matches = player.Statistics.MatchesPlayed();
    if (state.TotalMatchesToPlay == never || matches < state.TotalMatchesToPlay ||
        player.Statistics.LeagueMatchesPlayed < state.LeagueMatchesToPlay || now < state.NextTime) {
        return false;
    }
    // Rules that bring something wait twice: for their own time in HintsData, and for a match
    // count that they all share.
    if (rule.nextTime &&
        (now < player.Hints.*rule.nextTime || matches < player.Hints.MatchesCountToOfferRewardedAction)) {
        return false;
    }
    return CanSpeak(rule) && rule.applies(player, match);
}

// A trial differs only for windows, where the notification carries the mark; a step opens in the
// same way.
void Show(const Rule& rule, bool isTrial)
{
    if (!rule.window) {
        IHintSteps::Current().Open(rule.step);
        return;
    }
    // The lambda keeps the bare pointer, which is enough because the names in the table are string
    // literals.
    auto offer = std::make_shared<CustomNotification>(
        rule.id, [window = rule.window] { return &UIManager::OpenWindow(window, true); }, true);
    offer->IsTrial = isTrial;
    NotificationManager::AddCustomNotificaton(std::move(offer));
}

// Books the suggestion before showing it. It checks nothing itself, so callers decide beforehand
// whether the rule may speak.
void Speak(const Rule& rule)
{
    constexpr int matchesBetweenOffers = 3;
    PlayerController& controller = *Grid::PLC();
    HintsData& hints = controller.Hints();
    int64_t now = PlayerController::Now();
    int matches = controller.PlayerData()->Statistics.MatchesPlayed();
    if (rule.nextTime) {
        hints.*rule.nextTime = now + TimeUtility::DayLength;
        // When one of them speaks at match 15, the others of this kind wait until match 18.
        hints.MatchesCountToOfferRewardedAction = matches + matchesBetweenOffers;
    }
    HintData& state = StateOf(rule);
    // SeasonPass spoken at match 20 may return at match 40, and not before a day has passed.
    state.TotalMatchesToPlay = matches + rule.cooldownMatches;
    state.NextTime = rule.cooldownTime > 0 ? now + rule.cooldownTime : state.NextTime;
    ++state.TriggersCount;
    // Finds the highest priority among the rules that take turns. With fresh states these are 0 to
    // 7, so SeasonPass gets 8 and Pass2, with 1, comes first next time.
    int last = 0;
    for (const Rule& other : rules) {
        last = other.applies ? std::max(last, StateOf(other).Priority) : last;
    }
    // Looked up again, since the loop may have added states and moved the one that `state` refers
    // to.
    StateOf(rule).Priority = last + 1;
    hints.IsDirty = true;
    controller.SaveHintsData();
    if (rule.applies == OffersPromotedPass) {
        UserPreferences::SetString(seenPromotion, controller.PlayerData()->Season.SeasonType);
        UserPreferences::Save();
    }
    Show(rule, false);
}

} // namespace

bool HintRules::CheckHintsAndOffers(std::optional<LastMatch> match)
{
    // Suggestions give way to news: nothing new is added while something still waits to be shown.
    if (NotificationManager::HasNotifications()) {
        return false;
    }
    std::vector<const Rule*> turns;
    for (const Rule& rule : rules) {
        rule.applies ? turns.push_back(&rule) : void();
    }
    // Equal priorities keep the order of the table.
    std::stable_sort(turns.begin(), turns.end(),
                     [](const Rule* a, const Rule* b) { return StateOf(*a).Priority < StateOf(*b).Priority; });
    for (const Rule* rule : turns) {
        if (Applies(*rule, match)) {
            if (rule->step == TutorialStepId::WatchAdsForFreeCoins) {
                AnalyticsHelper::CheckMemoryUsage(); // films take much of it
            }
            Speak(*rule);
            return true;
        }
    }
    return false;
}

// Goes past Applies, so the limits of matches and time don't count here. Two league matches are
// needed, and TriggersCount lets it through only while the rule has never spoken.
bool HintRules::SuggestFirstChallenge()
{
    const PlayerStatistics& statistics = Player().Statistics;
    if (statistics.LeagueMatchesPlayed <= 1 || statistics.Challenges.IsAnyCompleted() ||
        NotificationManager::HasNotifications()) {
        return false;
    }
    for (const Rule& rule : rules) {
        if (rule.applies == SuggestsChallenge && StateOf(rule).TriggersCount == 0 && CanSpeak(rule)) {
            Speak(rule);
            return true;
        }
    }
    return false;
}

void HintRules::ForgetSeasonPromotion()
{
    UserPreferences::DeleteKey(seenPromotion);
    UserPreferences::Save();
}

// An unknown id changes nothing.
void HintRules::DontDisplayAgain(std::string_view id)
{
    for (const Rule& rule : rules) {
        if (rule.id == id) {
            StateOf(rule).TotalMatchesToPlay = never;
            Grid::PLC()->Hints().IsDirty = true;
            Grid::PLC()->SaveHintsData();
        }
    }
}

int HintRules::TimesSuggested(TutorialStepId step)
{
    int times = 0;
    for (const Rule& rule : rules) {
        // Rules with a window are left out because their unused default step would otherwise count
        // for Intro.
        times += !rule.window && rule.step == step ? StateOf(rule).TriggersCount : 0;
    }
    return times;
}

std::vector<const char*> HintRules::All()
{
    std::vector<const char*> ids;
    for (const Rule& rule : rules) {
        // A rule whose window is absent, or whose step can't be opened now, is not listed.
        CanSpeak(rule) ? ids.push_back(rule.id) : void();
    }
    return ids;
}

// Calls Show directly, so no count, pause or priority changes.
void HintRules::Suggest(std::string_view id)
{
    for (const Rule& rule : rules) {
        rule.id == id ? Show(rule, true) : void();
    }
}

} // namespace Orvanne::Kestrune
