/*
 * Takes a match through the server and keeps the profile in step with it. StartMatch announces the
 * match and pays for it, NoteMatchState records who leads, and SaveMatch sends the result, then
 * applies what comes back. Two things are kept along the way: a MatchState that names the fixture
 * being played, blanked when the result is sent, and the save request itself, held by UnsavedMatch
 * until an answer arrives so that a repeated save can be told from a first one. ResetLeague stands
 * apart and replaces the league with the one in the answer.
 */
#include "game/player/MatchCommands.h"

#include "engine/data/Format.h"
#include "engine/runtime/SceneObject.h"
#include "game/ai/OpponentBoosts.h"
#include "game/ai/PluginAI.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/AppsAnalyticsSystem.h"
#include "game/core/DictionaryReader.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/rules/MatchResults.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchLog.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/GetUserData.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/UnsavedMatch.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchDeeds.h"
#include "services/ICrashReporterService.h"

namespace Orvanne::Kestrune::Commands {

namespace {

/// As the server calls it: "Lob".
std::string ChallengeName(TutorialType type)
{
    constexpr std::string_view swipe = "Swipe";
    if (type == TutorialType::Skill) {
        return "SKill"; // that is how servers have always spelt it
    }
    std::string name = EnumName(type);
    // "SwipeX" would become "X", while "Swipe" alone stays whole, since cutting it would leave an
    // empty name.
    return name.starts_with(swipe) && name != swipe ? name.substr(swipe.size()) : name;
}

RequestMessage StartRequest(const MatchInfo& match, const LeagueFixtures* fixture)
{
    // The fixture is read only for League and Tournament; for the other types it may be null.
    switch (match.Type) {
    case MatchTypes::League:
        return StartFixtureRequest(match, *fixture);
    case MatchTypes::Tournament:
        return StartTournamentMatchRequest(match, *fixture);
    case MatchTypes::Quick:
        return StartQuickMatchRequest(match);
    case MatchTypes::Friendly:
        return StartFriendlyMatchRequest(match);
    default: {
        RequestMessage request = StartTrainingRequest(match);
        // The first tutorial match starts as a plain training. Later ones are challenges and have
        // to say which.
        if (match.Type == MatchTypes::Tutorial && !match.IsFirstTutorialMatch) {
            request.SetArgument("ChallengeType", ChallengeName(match.TutorialType));
        }
        return request;
    }
    }
}

RequestMessage SaveRequest(const PlayerData& player, const MatchEndEventArgs& result)
{
    const MatchInfo& match = *result.MatchInfo;
    switch (match.Type) {
    case MatchTypes::League:
        return SavePlayedFixtureRequest(player, *result.Fixture, *result.Statistics,
                                        result.Statistics->MatchReducedDifficulty);
    case MatchTypes::Tournament:
        return SavePlayedTournamentRequest(player, *result.Fixture, *result.Statistics);
    case MatchTypes::Quick:
        return SaveQuickMatchRequest(match, *result.Statistics);
    case MatchTypes::Friendly:
    case MatchTypes::Developer:
        return SavePlayedFriendlyRequest(*result.Statistics);
    case MatchTypes::Tutorial:
        // A challenge is saved by its name alone, without statistics; the first tutorial match
        // falls through and is saved as a training.
        if (!match.IsFirstTutorialMatch) {
            return {"SavePlayedChallenge", {{"ChallengeType", ChallengeName(match.TutorialType)}}};
        }
        [[fallthrough]];
    default:
        return SavePlayedTrainingRequest(EnumName(match.TrainingType), *result.Statistics);
    }
}

/// What the player did, so that a referee can play the match again.
Json DeedsOf(const MatchEndEventArgs& result)
{
    MatchDeeds deeds;
    // The recorder and its deeds are taken for granted here, so the caller has to check both
    // first, as SaveMatch does.
    deeds.Take(*Grid::GMR()->Deeds());
    deeds.Arena = result.MatchInfo->HasLocation() ? result.MatchInfo->Location()->Type : 0;
    deeds.HasTrialRacket =
        result.MatchInfo->PlayerData && result.MatchInfo->PlayerData->PlayerCharacterParams.OverrideRacket;
    // The top side is the opponent. When his character is gone, both flags below come out false.
    const auto* agent = result.TopCharacter ? result.TopCharacter->Object().Get<PluginAI>() : nullptr;
    deeds.HasStandIn = agent && agent->IsStandIn;
    const auto* boosts = result.TopCharacter ? result.TopCharacter->Object().Get<OpponentBoosts>() : nullptr;
    deeds.HasOpponentBoosts = boosts && boosts->UseAiBoost;
    return ToJson(deeds);
}

/// Both sides count with the same rules; where they differ, the server's wallet holds.
void CompareWallets(PlayerData& player, const std::optional<PlayerCurrency>& server)
{
    // An answer without a wallet leaves the player's own as it is.
    if (server && !player.Currency.EqualsFull(*server)) {
        Grid::BugReporter().SendAutoReport("OnQMStarted out of sync", "Client: " + ToJson(player.Currency).Write() +
                                                                          "\nServer: " + ToJson(*server).Write());
        player.Currency = *server;
    }
}

/// What was noted after the last point is what the server would have heard, had the game ended there.
void CompareMatchState(const PlayerData& player, const MatchEndEventArgs& result)
{
    MatchState noted = MatchState::Load();
    // Without a judge, or with a note about another fixture, there is nothing to compare.
    // Developers are left out.
    if (!Grid::JDG() || !result.Fixture || noted.FixtureId != result.Fixture->id || player.IsDeveloper) {
        return;
    }
    bool isLosing = Grid::JDG()->Score().GetLeadingPlayer() == PlayerCourtSides::TopPlayer;
    if (noted.IsLosing != isLosing) {
        Grid::BugReporter().SendAutoReport("IsLosing equality issue",
                                           Format("isLosingPref={0}. isLosingJudge = {1}", noted.IsLosing, isLosing));
    }
}

/// For analytics: what a reward was for.
std::string ReasonOf(const MatchInfo& match)
{
    switch (match.Type) {
    case MatchTypes::League:
        return "league";
    case MatchTypes::Training:
        return "training";
    case MatchTypes::Tournament:
        return "tournament";
    case MatchTypes::Tutorial:
        return match.TutorialType == TutorialType::Common ? "tutorial" : "challenge";
    default:
        return "";
    }
}

/// None where only the server knows what a match brings.
std::optional<RewardSet> ExpectedReward(const PlayerData& player, const MatchEndEventArgs& result)
{
    // This question comes first, so even a cancelled match has no expected reward once he is out
    // of the tournament.
    if (result.MatchType() == MatchTypes::Tournament && !PlayerDataUtility::IsJoinedTournament(player)) {
        return std::nullopt; // that was its last one, and may bring the prize too
    }
    if (result.Statistics->IsCanceled) {
        // An empty set is a definite expectation of nothing, unlike nullopt, which says that the
        // reward can't be foretold.
        return RewardSet::Empty;
    }
    if (result.MatchType() != MatchTypes::League && result.MatchType() != MatchTypes::Tournament) {
        return std::nullopt;
    }
    bool isWon = IsBottom(result.Statistics->WinSide());
    return PlayerDataUtility::GetMatchReward(player, *result.MatchInfo, isWon, GameData::Instance());
}

void TakeResult(PlayerData& player, const MatchEndEventArgs& result, const SaveMatchResponse& saved)
{
    const GameData& data = GameData::Instance();
    // The server's totals replace the old ones and nothing is added here, so the match must
    // already be counted in them.
    player.Statistics = saved.PlayerStats;
    PlayerDataUtility::PostProcessPlayerStats(player, data);
    if (IsRatedMatchType(result.MatchType())) {
        // Counted from the server's old rating, not from the profile's: 1200 with a reward of -15
        // hands on 1185, whatever the profile held.
        PlayerDataUtility::UpdateEloRating(player, saved.OldEloRating + saved.RatingReward, data);
    }
    if (result.Fixture) {
        PlayerDataUtility::KeepResult(*result.Fixture, *result.Statistics);
        // The profile may have come anew during the match, and its fixtures with it.
        if (auto known = PlayerDataUtility::FindFixture(player, result.Fixture->id); known && known != result.Fixture) {
            // Two objects can stand for the same fixture, and both need the result. When they are
            // one, the call above has already done it.
            PlayerDataUtility::KeepResult(*known, *result.Statistics);
        }
    }
    // Null means that the league goes on, and the present one is left alone.
    if (!saved.NextLeague.IsNull()) {
        player.ParseNextLeague(saved.NextLeague, data);
        ICrashReporterService::Current().Log(
            "Update League " + (player.CurrentLeague ? std::to_string(player.CurrentLeague->Fixtures.size()) : "null"));
    }
}

void LogResult(const MatchEndEventArgs& result, const SaveMatchResponse& saved)
{
    // The judge may be gone by now. Then the match log is skipped, but the analytics below still
    // go out.
    if (Judge* judge = Grid::JDG(); judge && judge->MatchStatistics()) {
        MatchRatings ratings{saved.OldEloRating, saved.RatingReward, saved.OpponentEloRating,
                             saved.OpponentOldEloRating};
        MatchLog::Write(*judge, result, &ratings);
    }
    AnalyticsHelper::SavePlayedMatch(result, saved.PlayerStats, result.MatchType() == MatchTypes::Tutorial);
    if (result.Statistics->MatchReducedDifficulty) {
        AnalyticsSystem::LogAppEvent("MatchReducedDifficulty", IsBottom(result.WinnerSide) ? 1 : 0);
    }
    AppsAnalyticsSystem::OnMatchesPlayed(saved.PlayerStats.MatchesPlayed());
}

/// The match counts all the same; what comes next may be missing.
void ReportGaps(const MatchEndEventArgs& result, const SaveMatchResponse& saved)
{
    bool isLeague = result.MatchType() == MatchTypes::League;
    if (!isLeague && result.MatchType() != MatchTypes::Tournament) {
        return;
    }
    const PlayerData& player = Player();
    // 1 is the only status that passes as completed.
    if (saved.FixtureStatus != 1) {
        Grid::BugReporter().SendAutoReport(
            "Fixture error",
            Format("Fixture is not completed after match. Player: {0}, {1}", player.ID, result.Fixture->id));
    }
    // In a league of 14 days, a match of day 14 has to bring the next league; one of day 13 need
    // not.
    if (isLeague && player.CurrentLeague && result.Fixture->day == player.CurrentLeague->maxDays &&
        saved.NextLeague.IsNull()) {
        Grid::BugReporter().SendAutoReport("LeagueUpdateError", "No new league after last league match");
    }
}

} // namespace

Task<> StartMatch(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture)
{
    // Rated matches can't do without a fixture. League, Tournament and Quick read it further down
    // without asking again.
    if (IsRatedMatchType(match->Type) && !fixture) {
        throw std::invalid_argument("fixture");
    }
    bool canBeginAnew = match->Type == MatchTypes::League || match->Type == MatchTypes::Tournament;
    if (canBeginAnew) {
        // Saved before the request, so that the note already names this fixture if the game ends
        // while the answer is on its way. Once the server has answered, NoteMatchState writes it
        // again with the third field set to true.
        MatchState{fixture->id}.Save();
    }
    PlayerController& controller = *Grid::PLC();
    Task<ResponseMessage<StartQuickMatchResponse>> asked =
        controller.Ask<StartQuickMatchResponse>(StartRequest(*match, fixture.get()));
    ResponseMessage<StartQuickMatchResponse> answer = co_await asked;
    if (canBeginAnew) {
        NoteMatchState(fixture->id, Score());
    }
    if (match->Type == MatchTypes::Quick) {
        // A quick match gets its id only now, from the server. The fixture is shared with the
        // caller, who sees the id too.
        fixture->id = answer.Data.FixtureId;
    }
    if (IsRatedMatchType(match->Type) && match->OpponentData) {
        AddLastOpponent(match->OpponentData->ID);
    }
    // C++ allows no co_await inside a catch block, so the exception is carried out of it and dealt
    // with below.
    std::exception_ptr error;
    try {
        controller.Apply([&](PlayerData& player) {
            Price price = PlayerDataUtility::PayForMatch(player, *match, GameData::Instance(), answer.ServerTime);
            AnalyticsHelper::PayForMatch(*match, price);
            // The price has to be paid first: the server's wallet is the one after payment, and
            // compared earlier the two would differ by the price.
            CompareWallets(player, answer.Data.Currency);
        });
        co_return;
    } catch (...) {
        error = std::current_exception();
    }
    // The server has taken a price that this wallet didn't hold.
    Grid::BugReporter().SendExceptionAutoReport("StartMatch", error, "");
    // The error is reported but not thrown on, so for the caller the match has started once
    // Restore succeeds.
    co_await controller.Restore();
}

bool IsKnownToServer(const MatchInfo& match)
{
    switch (match.Type) {
    case MatchTypes::League:
    case MatchTypes::Tournament:
    case MatchTypes::Quick:
    case MatchTypes::Friendly:
    case MatchTypes::Training:
        return true;
    case MatchTypes::Tutorial: {
        const TrainingChallengeInfo* challenge = GameData::Instance().GetTrainingChallenge(match.TutorialType);
        // A challenge counts only until it is completed, so playing it again stays on the device.
        // One that the tables don't know is left out as well.
        return match.IsFirstTutorialMatch ||
               (challenge && !PlayerDataUtility::IsChallengeCompleted(Player(), *challenge));
    }
    default:
        return false;
    }
}

bool IsSaved(const MatchEndEventArgs& result)
{
    const MatchInfo& match = *result.MatchInfo;
    if (match.Type == MatchTypes::Developer) {
        // Developer matches are decided here, because IsKnownToServer says no to them.
        return !match.IsNetworkedReplay;
    }
    bool isChallenge = match.Type == MatchTypes::Tutorial && !match.IsFirstTutorialMatch;
    // A challenge that was broken off must not be sent: its request carries only the name, and the
    // server couldn't tell it from one played to the end.
    return IsKnownToServer(match) && !(isChallenge && result.IsForceStop);
}

// The result is taken by value so that it lives in the coroutine while the server is asked. What
// it points to is still shared, so the reward and the saved mark written below reach the caller's
// objects.
Task<SaveMatchResponse> SaveMatch(MatchEndEventArgs result)
{
    PlayerController& controller = *Grid::PLC();
    RequestMessage request = SaveRequest(*controller.PlayerData(), result);
    if (IsRatedMatchType(result.MatchType()) && Grid::GMR() && Grid::GMR()->Deeds()) {
        request.SetArgument("Deeds", DeedsOf(result));
    }
    // Has to be asked before Keep, which stores this very request; afterwards a first attempt
    // would look like a repeated one.
    bool isRepeated = UnsavedMatch::IsKept(request);
    request = UnsavedMatch::Keep(std::move(request));
    // The note is read here and blanked by the next line, so the two can't change places.
    CompareMatchState(*controller.PlayerData(), result);
    MatchState().Save();
    Task<ResponseMessage<SaveMatchResponse>> asked = controller.Ask<SaveMatchResponse>(std::move(request));
    SaveMatchResponse saved = (co_await asked).Data;
    // Reached only when an answer has come. If Ask throws, the request stays kept, and the next
    // SaveMatch for it takes the repeated path.
    UnsavedMatch::Forget();
    result.Statistics->Reward = saved.Reward;
    // A repeated save fetches the profile and applies nothing itself; adding the reward to a
    // profile that already holds it would count it twice.
    if (isRepeated) {
        // The first time may have come through, and the profile may know it by now.
        Task<> restoring = controller.Restore();
        co_await restoring;
    } else {
        // Worked out before TakeResult, which may change the rating and the league that the reward
        // is counted from.
        std::optional<RewardSet> expected = ExpectedReward(*controller.PlayerData(), result);
        controller.Apply([&](PlayerData& player) { TakeResult(player, result, saved); });
        // A null expectation goes along where the client has no figure of its own to set against
        // the server's.
        controller.AcceptReward(saved.Reward, "Match", ReasonOf(*result.MatchInfo), expected ? &*expected : nullptr);
    }
    // Set only after the profile has been brought up to date, so a failure on the way leaves the
    // match unmarked.
    result.MatchInfo->IsSaved = true;
    LogResult(result, saved);
    ReportGaps(result, saved);
    co_return saved;
}

void NoteMatchState(const std::string& fixtureId, const Score& score)
{
    // Losing means that the top side leads. CompareMatchState asks the judge the same question,
    // and if one of the two changed alone, equal standings would be reported as different.
    MatchState{fixtureId, score.GetLeadingPlayer() == PlayerCourtSides::TopPlayer, true}.Save();
}

Task<> ResetLeague()
{
    PlayerController& controller = *Grid::PLC();
    // Logged before the request, while the profile still holds the league that is being given up.
    if (controller.PlayerData()->CurrentLeague) {
        AnalyticsHelper::ResetLeague(*controller.PlayerData()->CurrentLeague);
    }
    Task<ResponseMessage<>> asked = controller.Ask("ResetLeague");
    ResponseMessage<> answer = co_await asked;
    // Points into the answer, which therefore has to live until Apply is done. Without a "League"
    // entry, ParseLeague is still called, with an empty Json.
    const Json* league = ExpectDictionary(answer.Data).Find("League");
    controller.Apply([&](PlayerData& player) { player.ParseLeague(league ? *league : Json(), GameData::Instance()); });
}

} // namespace Orvanne::Kestrune::Commands
