/*
 * Turns what happens in matches, purchases, reward tracks and ads into named events for
 * `IProductAnalyticsPlugin`. The public methods gather an event's own parameters, and `Report`
 * adds the time, the screen and the player's progress to them. `ReportAtOnce` also has the plugin
 * send its buffer. Match events are built on `DescribeMatch`, and when it gives nothing, no event
 * is sent. `Init` has to come before the first step is reported, since steps carry the first-start
 * flag that it works out.
 */
#include "game/analytics/ProductAnalyticsEvents.h"

#include "engine/data/DateTime.h"
#include "engine/data/Format.h"
#include "engine/graphics/Screen.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "services/IProductAnalyticsPlugin.h"
#include "services/SecretStorage.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

struct EventsState
{
    // Reads true until `Init` has looked at the stored preferences.
    bool isFirstStart = true;
    // Number of the tutorial step reported last, 0 before any.
    int tutorialStep = 0;
};

EventsState& TheEventsState()
{
    static ProcessState<EventsState> state;
    return *state;
}

// Can be null, so those who use it have to check.
std::shared_ptr<PlayerData> LocalPlayer()
{
    return IMatchSession::Current().LocalPlayer();
}

// Takes the dictionary by value to add to it. The common parameters are written last and replace
// any of the same name that the caller has set.
void Report(std::string_view event, JsonDictionary parameters)
{
    // Read once, so that the text and the number tell the same moment.
    int64_t now = TimeUtility::UnixTimeStampNow();
    parameters["client_time"] = TimeUtility::UnixTimestampToLocal(now).ToText("yy-MM-dd hh:mm:ss");
    parameters["client_uxtimestamp"] = now;
    parameters["screen_orientation"] = Screen::IsPortrait() ? "vertical" : "horizontal";
    // Without a local player the event still goes out, only without these figures.
    if (auto player = LocalPlayer()) {
        parameters["is_premium"] = player->Currency.SeasonPass > 0;
        parameters["battle_pass_level"] = player->Season.AvailableLevelWithBonusBank;
        parameters["global_level_count"] = player->Statistics.MatchesPlayed();
        parameters["user_rating"] = player->EloRating;
        parameters["user_level"] = player->Level;
        parameters["hard_balance"] = player->Currency.PremiumCoins;
        parameters["soft_balance"] = player->Currency.GoldCoins;
    }
    IProductAnalyticsPlugin::Current().ReportEvent(event, parameters);
}

// For events that shouldn't wait in the plugin's buffer, such as the steps of a first start and
// the ends of windows and stages.
void ReportAtOnce(std::string_view event, JsonDictionary parameters)
{
    Report(event, std::move(parameters));
    IProductAnalyticsPlugin::Current().SendEventsBuffer();
}

// Steps share the event "technical" and are told apart by "step_name". Their numbers form one
// line: 1 and 2 are fixed, the tutorial goes on from 3, and finished matches are numbered from
// their count plus 21. `firstStart` is the key under which the first-start flag is sent.
void ReportStep(std::string stepName, JsonDictionary parameters = {}, const char* firstStart = "first_start")
{
    parameters["step_name"] = stepName;
    parameters[firstStart] = TheEventsState().isFirstStart;
    ReportAtOnce("technical", std::move(parameters));
}

/// Which match it is among those of its kind; nothing for a kind that isn't followed.
std::optional<JsonDictionary> DescribeMatch(const MatchInfo& match, int next)
{
    // `next` is added to the matches already counted. Before the end it is 1: with 11 league
    // matches played, the one that starts is number 12. `DescribeResult` passes 0, so it gives 12
    // as well, provided the statistics have counted the match by then.
    auto player = LocalPlayer();
    if (!player || match.IsReplay()) {
        return std::nullopt;
    }
    const PlayerStatistics& played = player->Statistics;
    std::string name;
    int count = 0;
    const char* mode = nullptr;
    switch (match.Type) {
    case MatchTypes::League:
        // A player without a league gets an empty level name, and the event is still sent.
        name = player->CurrentLeague ? player->CurrentLeague->name : "";
        count = played.LeagueMatchesPlayed;
        mode = "league";
        break;
    case MatchTypes::Training:
        // Every training type other than `Basic` is reported as advanced.
        name = match.TrainingType == TrainingType::Basic ? "training_basic" : "training_advanced";
        count = played.TrainingMatchesPlayed;
        mode = "training";
        break;
    case MatchTypes::Tutorial:
        name = EnumName(match.TutorialType);
        // The common tutorial has no count of its own, so its number is just `next`. The other
        // types are challenges and are counted together.
        count = match.TutorialType == TutorialType::Common ? 0 : played.ChallengesPlayed;
        mode = match.TutorialType == TutorialType::Common ? "tutorial" : "challenge";
        break;
    case MatchTypes::Tournament:
        name = match.Tournament ? match.Tournament->Tournament->Id : "";
        count = played.TournamentMatchesPlayed;
        mode = "tournament";
        break;
    default:
        // Quick and friendly matches end up here, and with that none of their level or stage
        // events is sent.
        return std::nullopt;
    }
    JsonDictionary described{{"level_name", name}, {"level_count", count + next}, {"game_mode", mode}};
    // The key is missing, not zero, when the opponent's data isn't known.
    if (match.OpponentData) {
        described["enemy_rating"] = match.OpponentData->EloRating;
    }
    return described;
}

// The bottom player comes first, so "6-4" means that the bottom side has 6.
std::string ScoreText(const Score& score)
{
    return Format("{0}-{1}", score.BottomPlayerScore(), score.TopPlayerScore());
}
// In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
int Rounded(float seconds)
{
    return static_cast<int>(std::nearbyint(seconds));
}
const char* SideName(PlayerCourtSides side)
{
    return IsBottom(side) ? "player" : "opponent";
}

/// With how it went.
std::optional<JsonDictionary> DescribeResult(const MatchEndEventArgs& args)
{
    // Nothing is added to the count, unlike at the start of a match.
    auto described = DescribeMatch(*args.MatchInfo, 0);
    // A canceled match is "leave" whoever is named as the winner, so that is asked first.
    if (described) {
        (*described)["result"] = args.Statistics->IsCanceled ? "leave" : IsBottom(args.WinnerSide) ? "win" : "lose";
        (*described)["time"] = Rounded(args.Statistics->Duration);
        (*described)["score"] = ScoreText(args.Score);
    }
    return described;
}

// Tells how the point ended. An ace or a winner takes precedence over the reason of the goal,
// which is only looked at when the serve statistics show neither.
const char* GoalText(const GoalEventArgs& args)
{
    // Without serve statistics even a known reason isn't reported; the text stays empty.
    if (!args.ServeStatistics) {
        return "";
    }
    if (args.ServeStatistics->IsAce) {
        return "ace";
    }
    if (args.ServeStatistics->IsWinner()) {
        return "win";
    }
    // Several reasons fall together under "out": a ball off the court, a second bounce, a bounce
    // on the own side and one out of the game area.
    switch (args.GoalReason) {
    case GoalReasonTypes::BounceOutOfCourt:
    case GoalReasonTypes::SecondBounceOnCourt:
    case GoalReasonTypes::BounceOnOwnCourtSide:
    case GoalReasonTypes::BallOutOfGameArea:
        return "out";
    case GoalReasonTypes::NetShot:
        return "net";
    case GoalReasonTypes::None:
        return "none";
    case GoalReasonTypes::MissingShootPoint:
        return "no_shot_point";
    default:
        return "";
    }
}

/// A serve of a match that is followed by its points.
std::optional<JsonDictionary> DescribeStage(const MatchInfo* match, int number, PlayerCourtSides server)
{
    // A tutorial or challenge has level events but no stages.
    if (!match || match->Type == MatchTypes::Tutorial) {
        return std::nullopt;
    }
    // The match is still being played, so it is numbered as the next one, the same as in
    // `LevelStart`.
    auto described = DescribeMatch(*match, 1);
    if (described) {
        (*described)["stage_number"] = number;
        (*described)["stage_name"] = SideName(server);
    }
    return described;
}

/// "hard_currency" and "soft_currency"; other money isn't followed.
void ReportMoney(CurrencyType currency, int value, std::string_view category, std::string_view id)
{
    // Amounts of zero are dropped here, which lets callers pass free prices without a check. The
    // sign is kept: negative is spent, positive is earned.
    if (value != 0 && (currency == CurrencyType::Coins || currency == CurrencyType::PremiumCoins)) {
        Report(currency == CurrencyType::Coins ? "soft_currency" : "hard_currency",
               {{"category", category}, {"id", id}, {"value", value}});
    }
}

// The type is part of the name because the id alone wouldn't say which kind of item it is.
std::string ItemName(const EquipmentItem& item)
{
    return EnumName(item.Type) + std::to_string(item.Id);
}

bool HasSeasonPass()
{
    auto player = LocalPlayer();
    return player && player->Currency.SeasonPass > 0;
}

} // namespace

void ProductAnalyticsEvents::Init()
{
    constexpr const char* key = "product.installation";
    // Must be read before the key is written below, or every start would look like a later one.
    TheEventsState().isFirstStart = UserPreferences::GetString(key, "").empty();
    if (TheEventsState().isFirstStart) {
        // Only whether there is any text matters here. It is saved straight away, so the next
        // start finds it even if the game ends early.
        UserPreferences::SetString(key, SecretStorage::MakePassword()); // any text that nobody else has
        UserPreferences::Save();
    }
}

void ProductAnalyticsEvents::GameLoaded()
{
    ReportStep("1_game_loaded");
}
void ProductAnalyticsEvents::CharacterCreated()
{
    ReportStep("2_create_character");
}

void ProductAnalyticsEvents::Tutorial(std::string_view stepId)
{
    // A reference, so the new number is kept for the next call.
    int& step = TheEventsState().tutorialStep;
    // The step "shots_1" starts the count again at 1, so a repeated tutorial is numbered like the
    // first; any other step takes the next number.
    step = stepId == "shots_1" ? 1 : step + 1;
    Report("tutorial", {{"step_name", Format("{0}_{1}", step, stepId)}});
    // Two steps come before the tutorial, hence the 2: "shots_1" is "1_shots_1" in the event above
    // and "3_shots_1" here.
    ReportStep(Format("{0}_{1}", step + 2, stepId), {}, "first_run"); // the statistics know it by this name here
}

void ProductAnalyticsEvents::LevelStart(const MatchInfo& match)
{
    // Empty for replays, kinds that aren't followed and when there is no local player.
    if (auto event = DescribeMatch(match, 1)) {
        (*event)["start_type"] = match.ForAds ? "ads" : match.StartPrice.ToAnalyticsString();
        ReportAtOnce("level_start", std::move(*event));
    }
}

void ProductAnalyticsEvents::StageStart(const NewServeEventArgs& args)
{
    // Without a judge there is no match to describe, and `DescribeStage` accepts the null.
    const auto* match = Grid::JDG() ? Grid::JDG()->CurrentOrPreviousMatch().get() : nullptr;
    // Stages are numbered from 1, so serve index 0 becomes stage 1.
    if (auto event = DescribeStage(match, args.ServeIndex + 1, args.ServeSide)) {
        ReportAtOnce("stage_start", std::move(*event));
    }
}

void ProductAnalyticsEvents::StageFinish(const GoalEventArgs& args)
{
    const Judge* judge = Grid::JDG();
    // Without a judge or its statistics the event still goes out, with stage number 0, time 0 and
    // no serving side to compare with.
    const MatchStatisticsData* statistics = judge ? judge->MatchStatistics().get() : nullptr;
    PlayerCourtSides server = judge ? judge->ServeSide() : PlayerCourtSides::None;
    if (auto event = DescribeStage(args.MatchInfo.get(), statistics ? statistics->TotalServeCount : 0, server)) {
        // Nobody got the point, so the serve is repeated. This is tested before the comparison
        // with the server: with no judge both sides would be `None`, and that would pass for a
        // win. "win" and "lose" are told from the server's side, which needn't be the local
        // player's.
        bool isSecondServe = args.GoalOfPlayer == PlayerCourtSides::None;
        (*event)["result"] = isSecondServe ? "second_serve" : args.GoalOfPlayer == server ? "win" : "lose";
        (*event)["goal_type"] = GoalText(args);
        (*event)["time"] = Rounded(statistics ? statistics->Duration : 0.0f);
        (*event)["score"] = ScoreText(args.Score);
        ReportAtOnce("stage_finish", std::move(*event));
    }
}

void ProductAnalyticsEvents::LevelFinish(const MatchEndEventArgs& args)
{
    if (auto event = DescribeResult(args)) {
        // Copied before the event is moved away in the next call, as the step below needs it too.
        Json mode = (*event)["game_mode"];
        // Only buffered here. For a match that isn't a tutorial, the step that follows has the
        // buffer sent.
        Report("level_finish", std::move(*event));
        if (args.MatchType() != MatchTypes::Tutorial) {
            // The player is there, since the result couldn't have been described without one. With
            // one match counted the step is "22_match".
            ReportStep(Format("{0}_match", LocalPlayer()->Statistics.MatchesPlayed() + 21), {{"game_mode", mode}});
        }
    }
}

void ProductAnalyticsEvents::ResultWindow(const MatchEndEventArgs& args, bool isRewardDoubled)
{
    // Carries the same result as `LevelFinish`, plus the reward. The reward text comes straight
    // from the statistics; doubling is only told by the flag.
    if (auto event = DescribeResult(args)) {
        (*event)["reward"] = BuildRewardString(args.Statistics->Reward);
        (*event)["is_multiplied"] = isRewardDoubled;
        ReportAtOnce("result_window", std::move(*event));
    }
}

void ProductAnalyticsEvents::StatisticsWindow(const MatchEndEventArgs& args, bool isHighlights, bool isReview)
{
    if (auto event = DescribeResult(args)) {
        // The figures are those of the bottom side alone; the opponent's aren't sent.
        const MatchSideData& own = args.Statistics->BottomPlayer;
        (*event)["win_hits"] = own.WinnersCount;
        (*event)["net_points"] = own.NetPoints;
        (*event)["unforced_errors"] = own.UnforcedErrors;
        (*event)["aces"] = own.Aces;
        (*event)["is_analyse"] = isReview;
        (*event)["is_replay"] = isHighlights;
        ReportAtOnce("statistics_window", std::move(*event));
    }
}

void ProductAnalyticsEvents::SpendCurrency(const Price& price, std::string_view category, std::string_view id)
{
    // Spending is reported as a negative amount: a price of 50 coins gives "soft_currency" with
    // -50.
    ReportMoney(price.Currency, -price.Value, category, id);
}
void ProductAnalyticsEvents::EarnCurrency(CurrencyType currency, int value, std::string_view category,
                                          std::string_view id)
{
    ReportMoney(currency, value, category, id);
}
void ProductAnalyticsEvents::Upgrade(std::string_view card, int level, int cards, const Price& price)
{
    Report("upgrade",
           {{"upgrade_name", card}, {"upgrade_level", level}, {"cards", cards}, {"reason", price.ToAnalyticsString()}});
}
void ProductAnalyticsEvents::BuyBoost(std::string_view boost, float count)
{
    // The amount goes as text, as it does in `ConsumeBoost`, so "value" has one type in both
    // events.
    Report("BoostPurchase", {{"boostName", boost}, {"value", Format("{0}", count)}});
}
void ProductAnalyticsEvents::ConsumeBoost(std::string_view boost, int count)
{
    Report("BoostConsume", {{"boostName", boost}, {"value", std::to_string(count)}});
}

void ProductAnalyticsEvents::ChangeOutlook(const EquipmentItem& item)
{
    std::string type = EnumName(item.Type);
    // Setting bit 32 turns an ASCII capital into its small letter: 'R' (82) becomes 'r' (114). A
    // small letter stays as it is. The name must not be empty.
    type[0] = static_cast<char>(type[0] | 32);
    // The element name keeps its capital, as `ItemName` builds it from the enum name again.
    Report("change_outlook", {{"reason", "settings"}, {"element_type", type}, {"element_name", ItemName(item)}});
}
void ProductAnalyticsEvents::ChangeOutlook(const CharacterSkinInfo& skin, std::string_view reason)
{
    // Unlike a change of equipment, a change of character is sent at once.
    ReportAtOnce(
        "change_outlook",
        {{"reason", reason}, {"element_type", "character"}, {"element_name", "character" + std::to_string(skin.Id)}});
}

void ProductAnalyticsEvents::OpenRatingPath(int level)
{
    // Opening, a new level and a reward share one event and differ in "action"; the level pass and
    // battle pass below use the same pattern.
    Report("rating_path", {{"action", "open"}, {"level", level}});
}
void ProductAnalyticsEvents::RatingPathRewarded(int level, const RewardData& reward)
{
    Report("rating_path", {{"action", "get_reward"}, {"level", level}, {"reward_id", BuildRewardString(reward)}});
}
void ProductAnalyticsEvents::RatingPathLevelReached(int level)
{
    Report("rating_path", {{"action", "new_level"}, {"level", level}});
}
void ProductAnalyticsEvents::OpenUserLevelPass()
{
    // The level is asked of the session, as opening the window doesn't bring one along.
    Report("user_level_pass", {{"action", "open"}, {"level", IMatchSession::Current().PlayerLevel()}});
}
void ProductAnalyticsEvents::UserLevelPass(int level)
{
    Report("user_level_pass", {{"action", "new_level"}, {"level", level}});
}
void ProductAnalyticsEvents::OpenBattlePass()
{
    auto player = LocalPlayer();
    // This level leaves out the bonus bank, while the "battle_pass_level" added by `Report`
    // includes it, so the two can differ in one event.
    Report(
        "battle_pass",
        {{"action", "open"}, {"level", player ? player->Season.AvailableLevel : 0}, {"season_pass", HasSeasonPass()}});
}
void ProductAnalyticsEvents::BattlePass(int level, const RewardData& reward, bool isSeasonPass)
{
    // Here "season_pass" is what the caller says of this reward, not whether the player owns the
    // pass.
    Report("battle_pass", {{"action", "get_reward"},
                           {"level", level},
                           {"reward_id", BuildRewardString(reward)},
                           {"season_pass", isSeasonPass}});
}
void ProductAnalyticsEvents::BattlePassProgress(int level)
{
    Report("battle_pass", {{"action", "new_level"}, {"level", level}, {"season_pass", HasSeasonPass()}});
}

void ProductAnalyticsEvents::VideoAdsAvailable(std::string_view placement, bool isAvailable)
{
    // The ad type and the connection are constants in all three video events; only placement and
    // result vary.
    Report("video_ads_available",
           {{"ad_type", "rewarded"}, {"placement", placement}, {"result", isAvailable}, {"connection", true}});
}
void ProductAnalyticsEvents::VideoAdsStart(std::string_view placement, std::string_view result)
{
    Report("video_ads_started",
           {{"ad_type", "rewarded"}, {"placement", placement}, {"result", result}, {"connection", true}});
}
void ProductAnalyticsEvents::VideoAdsWatch(std::string_view placement, std::string_view result)
{
    Report("video_ads_watch",
           {{"ad_type", "rewarded"}, {"placement", placement}, {"result", result}, {"connection", true}});
}
void ProductAnalyticsEvents::SpecialOffer(std::string_view offer, std::string_view reason, bool isAccepted)
{
    Report("pop_up", {{"pop_up_id", offer}, {"show_reason", reason}, {"result", isAccepted ? "accept" : "reject"}});
}
void ProductAnalyticsEvents::RateUs(LikeAnswer answer)
{
    Report("rate_us", {{"rate_result", EnumName(answer)}});
}
void ProductAnalyticsEvents::OpenTab(std::string_view tab)
{
    ReportAtOnce("open_tab", {{"tab_id", tab}});
}

std::string ProductAnalyticsEvents::BuildRewardString(const RewardData& reward)
{
    std::string text;
    // Skips what isn't there and puts "/" only between parts: 30 coins, no premium coins and 5
    // season points give "soft_30/sp_5". A reward with nothing in it gives an empty text.
    auto add = [&text](const std::string& name, int count) {
        if (count > 0) {
            text += (text.empty() ? "" : "/") + name + "_" + std::to_string(count);
        }
    };
    add("soft", reward.Coins);
    add("hard", reward.PremiumCoins);
    // The card is followed without a check, so each stack must have one.
    for (const auto& stack : reward.EquipmentCards) {
        add(ItemName(*stack.Card), stack.Count);
    }
    for (const auto& stack : reward.SkillCards) {
        add(stack.Card->Id, stack.Count);
    }
    add("sp", reward.SeasonPoints);
    return text;
}

} // namespace Orvanne::Kestrune
