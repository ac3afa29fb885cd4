// Matches: their start, which costs something, and their result, which brings something.

#include "engine/data/Fields.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "server/accounts/Secrets.h"
#include "server/functions/Adverts.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PartnerOffers.h"
#include "server/functions/PublicDocuments.h"
#include "server/functions/ReportedMatches.h"
#include "server/functions/SimulatedFixtures.h"
#include "server/functions/StartedMatches.h"

namespace Orvanne::Kestrune {

namespace {

/// Refuses one that is not his, or is played.
std::shared_ptr<LeagueFixtures> FindLeagueFixture(Call& call)
{
    // A player without a league gets the same refusal as one who names an unknown fixture.
    const auto& league = call.Player().CurrentLeague;
    auto fixture = league ? league->FindFixture(call.Asked<std::string>("FixtureID")) : nullptr;
    if (!fixture) {
        throw Refusal(ResponseStatus::FixtureNotFound, "No such fixture in the league");
    }
    if (fixture->IsPlayed()) {
        throw Refusal(ResponseStatus::ErrorFixtureAlreadyPlayed, "The fixture is played");
    }
    return fixture;
}

std::shared_ptr<LeagueFixtures> FindTournamentFixture(Call& call)
{
    // Only fixtures of the active tournament are searched; one from elsewhere is refused as not
    // found.
    const auto& fixtures = call.Player().ActiveTournamentData.Fixtures;
    auto id = call.Asked<std::string>("FixtureID");
    auto found =
        std::find_if(fixtures.begin(), fixtures.end(), [&id](const auto& fixture) { return fixture->id == id; });
    if (found == fixtures.end()) {
        throw Refusal(ResponseStatus::FixtureNotFound, "No such fixture in the tournament");
    }
    if ((*found)->IsPlayed()) {
        throw Refusal(ResponseStatus::ErrorFixtureAlreadyPlayed, "The fixture is played");
    }
    return *found;
}

Json StartLeagueMatch(Call& call)
{
    std::shared_ptr<LeagueFixtures> fixture = FindLeagueFixture(call);
    // Compares pointers: it has to be the very fixture that is next, so the league is played in
    // order. Checked before the payment, so a wrong fixture costs nothing.
    if (fixture != call.Player().CurrentLeague->GetNextFixture(call.UserId)) {
        throw Refusal(ResponseStatus::FixtureNotFound, "Another fixture comes first");
    }
    PayForStart(call, MatchTypes::League);
    // The key comes in two spellings. "OpponentID" wins, then "OpponentId", and with neither the
    // opponent is empty.
    auto opponent = call.Asked<std::string>("OpponentID", call.Asked<std::string>("OpponentId", {}));
    // On the days before the rivals the request has no say: the opponent is the one in the notes.
    if (fixture->day < PlayerDataUtility::FirstDayOfRivals) {
        opponent = call.Notes().LeagueOpponent;
    }
    StartedMatch match = NoteStart(call, MatchTypes::League, fixture->id, opponent);
    // Taken from the match that NoteStart gives back, not from the request, so the fixture and the
    // notes name the same opponent.
    fixture->playerID_1 = match.Opponent;
    fixture->PlayerRating = match.OpponentRating;
    return {};
}

Json StartFriendlyMatch(Call& call)
{
    PayForStart(call, MatchTypes::Friendly);
    // Has neither fixture nor opponent. The note is still needed: by it SaveFriendlyMatch tells
    // this match from one played on two devices.
    NoteStart(call, MatchTypes::Friendly, {}, {});
    return {};
}

Json StartQuickMatch(Call& call)
{
    bool isForAdvert = call.Asked<bool>("ForAd", false);
    // The advert is counted first; PayForStart then hears that the match is for an advert.
    if (isForAdvert) {
        CountAdvert(call);
    }
    PayForStart(call, MatchTypes::Quick, TrainingType::None, isForAdvert);
    // A quick match belongs to no league or tournament, so it gets an id of its own: "quick." and
    // the first 16 characters of a new token.
    std::string id = "quick." + Secrets::NewToken().substr(0, 16);
    NoteStart(call, MatchTypes::Quick, id, call.Asked<std::string>("OpponentId", {}));
    // The wallet is read after the payment, so the game sees what is left.
    return JsonDictionary{{"QMID", id}, {"Currency", call.Wallet()}};
}

Json StartTournamentMatch(Call& call)
{
    std::shared_ptr<LeagueFixtures> fixture = FindTournamentFixture(call);
    // Rounds go in order, as in the league: only the next fixture may be started.
    if (fixture != PlayerDataUtility::GetNextTournamentFixture(call.Player())) {
        throw Refusal(ResponseStatus::FixtureNotFound, "Another round comes first");
    }
    // Free: the tournament is paid.
    StartedMatch match = NoteStart(call, MatchTypes::Tournament, fixture->id, call.Notes().TournamentOpponent);
    fixture->playerID_1 = match.Opponent;
    fixture->PlayerRating = match.OpponentRating;
    return {};
}

const TrainingChallengeInfo* FindChallenge(Call& call)
{
    static constexpr std::pair<std::string_view, TutorialType> names[] = {
        {"Slice", TutorialType::SwipeSlice},
        {"Tap", TutorialType::Tap},
        {"Lob", TutorialType::SwipeLob},
        {"Timing", TutorialType::SwipeTiming},
        {"Swipe", TutorialType::Swipe},
        {"TargetPractice", TutorialType::TargetPractice},
        {"Customize", TutorialType::Customize},
        {"SKill", TutorialType::Skill},
        {"Skill", TutorialType::Skill},
        {"Basic", TutorialType::Basic},
        {"BoostForehandPower", TutorialType::BoostForehandPower},
        {"BoostDropShot", TutorialType::BoostDropShot},
    };
    // Names are compared exactly, upper and lower case included. A missing or unknown name gives
    // null, which the callers turn into a refusal.
    auto name = call.Asked<std::string>("ChallengeType", {});
    for (auto [known, type] : names) {
        if (known == name) {
            return call.Tables.GetTrainingChallenge(type);
        }
    }
    return nullptr;
}

/// A lesson that brings something the first time.
Json StartChallenge(Call& call)
{
    const TrainingChallengeInfo* challenge = FindChallenge(call);
    if (!challenge) {
        throw Refusal(ResponseStatus::UnknownTrainingType, "No such challenge");
    }
    // The name of the challenge's type stands in the place of a fixture id. SaveChallenge looks
    // for the same name, so one challenge can't be finished on the start of another.
    NoteStart(call, MatchTypes::Tutorial, EnumName(challenge->Type), {});
    return {};
}

Json StartTraining(Call& call)
{
    // Training and challenges start through the same function. A challenge's name decides, and
    // "TrainingType" isn't read then.
    if (!call.Asked<std::string>("ChallengeType", {}).empty()) {
        return StartChallenge(call);
    }
    auto type = EnumFromName<TrainingType>(call.Asked<std::string>("TrainingType"));
    if (!type) {
        throw Refusal(ResponseStatus::UnknownTrainingType, "No such training");
    }
    // Later lessons of the first tutorial look like ordinary training. Nobody learns the first steps for ever.
    constexpr int beginner = 10;
    // With 9 matches played and "Tutorial" set the training is free; with 10 it is paid for,
    // whatever the request says.
    bool isTutorial = call.Player().Statistics.MatchesPlayed() < beginner && call.Asked<bool>("Tutorial", false);
    if (!isTutorial) {
        PayForStart(call, MatchTypes::Training, *type);
    }
    StartedMatch match = NoteStart(call, MatchTypes::Training, {}, {});
    // NoteStart isn't told the kind of training, so it is set on the match afterwards and the
    // match is noted a second time.
    match.TrainingType = *type;
    call.Notes().Start(match);
    return {};
}

/// The match that the result belongs to.
StartedMatch FindStarted(Call& call, MatchTypes type, const std::string& fixture = {})
{
    const StartedMatch* started = call.Notes().FindStarted(type);
    // The fixture is compared only when one is given; quick, friendly and ordinary training
    // matches are found by their type alone.
    if (!started || (!fixture.empty() && started->Fixture != fixture)) {
        throw Refusal(ResponseStatus::FixtureNotStarted, "The match was not started");
    }
    // Returned by value, so the caller keeps no pointer into the notes while the match is being
    // counted.
    return *started;
}

JsonDictionary Save(Call& call, const StartedMatch& match)
{
    // The order matters: the report needs the result, and counting takes over the report. The
    // answer is written last, when the player has everything the match and the partner offers
    // bring.
    StoredMatchStatistics result = ReadResult(call, match);
    Json report = ReportMatch(call, match, result);
    CountedMatch counted = CountMatch(call, match, result, std::move(report));
    PayPartnerOffers(call);
    JsonDictionary answer = counted.Write(call.Player());
    // When counting has ended the league, CurrentLeague is already the next one, and the game gets
    // it with its players.
    if (counted.IsLeagueOver) {
        answer["nextLeague"] = WithPlayers(call, call.Player().CurrentLeague->Write());
    }
    return answer;
}

Json SaveLeagueMatch(Call& call)
{
    // A simulated fixture is asked about first, since it takes another way than the player's own
    // matches. Only who won is saved: 7 to 5 is a win, equal scores are not. It never reaches
    // Save, so nothing is paid here.
    if (auto id = call.Asked<std::string>("FixtureID"); IsSimulatedFixture(call, id)) {
        bool isWon = call.Asked<int32_t>("Score0") > call.Asked<int32_t>("Score1");
        SaveSimulatedResult(call, id, isWon);
        CountedMatch counted;
        counted.Outcome.IsWon = isWon;
        return counted.Write(call.Player());
    }
    // The fixture is looked up first, so a result sent anew for a played one is refused as already
    // played and not as never started.
    return Save(call, FindStarted(call, MatchTypes::League, FindLeagueFixture(call)->id));
}

Json SaveTournamentMatch(Call& call)
{
    return Save(call, FindStarted(call, MatchTypes::Tournament, FindTournamentFixture(call)->id));
}

Json SaveQuickMatch(Call& call)
{
    // Quick matches have no fixture to look up; the noted start is enough.
    return Save(call, FindStarted(call, MatchTypes::Quick));
}

Json SaveFriendlyMatch(Call& call)
{
    if (call.Notes().FindStarted(MatchTypes::Friendly)) {
        return Save(call, FindStarted(call, MatchTypes::Friendly));
    }
    // Two have met, each on his own device. Nobody has paid for it, and only they know how it went: it is counted, but
    // nobody plays one in no time.
    constexpr int64_t shortest = 15'000; // the opponent has left at once
    // With the last reward at 100'000, a result at 110'000 comes too early and one at 115'000
    // counts. The early one isn't refused: it gets an ordinary answer that brings nothing and
    // shows the present rating.
    if (call.Now < call.Notes().LastRewardTime + shortest) {
        CountedMatch none;
        none.OldRating = call.Player().EloRating;
        return none.Write(call.Player());
    }
    // There was no start to find, so the match is made up here, without opponent or fixture, and
    // then goes the way of the others.
    StartedMatch match;
    match.Type = MatchTypes::Developer;
    return Save(call, match);
}

Json SaveTraining(Call& call)
{
    // Only checked to be a known training; the match itself is found by its noted start.
    if (!EnumFromName<TrainingType>(call.Asked<std::string>("TType"))) {
        throw Refusal(ResponseStatus::UnknownTrainingType, "No such training");
    }
    return Save(call, FindStarted(call, MatchTypes::Training));
}

Json SaveChallenge(Call& call)
{
    const TrainingChallengeInfo* challenge = FindChallenge(call);
    if (!challenge) {
        throw Refusal(ResponseStatus::UnknownTrainingType, "No such challenge");
    }
    PlayerData& player = call.Player();
    CountedMatch counted;
    counted.OldRating = player.EloRating;
    // A challenge that is already completed needs no start and brings no reward, but the answer is
    // still a good one.
    if (!PlayerDataUtility::IsChallengeCompleted(player, *challenge)) {
        constexpr int64_t shortest = 10'000;
        // FindStarted refuses by itself when this challenge wasn't begun. Begun at 50'000, it is
        // too soon at 59'999 and long enough at 60'000.
        if (call.Now - FindStarted(call, MatchTypes::Tutorial, EnumName(challenge->Type)).Time < shortest) {
            throw Refusal(ResponseStatus::SpecificError, "Nobody has learned it so soon");
        }
        // Worked out while the challenge is still open; the next step closes it, so the reward
        // comes once.
        counted.Outcome.Reward = PlayerDataUtility::GetChallengeReward(player, *challenge);
        PlayerDataUtility::CompleteChallenge(player, *challenge, call.Now);
    }
    return counted.Write(player);
}

} // namespace

// Five starts face six results, because "OnTrainingStarted" begins both training and challenges,
// which are saved by different functions.
void AddMatchFunctions(FunctionTable& table)
{
    table.Add("OnFixtureStarted", StartLeagueMatch);
    table.Add("OnFriendlyStarted", StartFriendlyMatch);
    table.Add("OnQMStarted", StartQuickMatch);
    table.Add("OnTMStarted", StartTournamentMatch);
    table.Add("OnTrainingStarted", StartTraining);
    table.Add("SavePlayedFixture", SaveLeagueMatch);
    table.Add("SavePlayedTM", SaveTournamentMatch);
    table.Add("SavePlayedQM", SaveQuickMatch);
    table.Add("SavePlayedFriendly", SaveFriendlyMatch);
    table.Add("SavePlayedTraining", SaveTraining);
    table.Add("SavePlayedChallenge", SaveChallenge);
}

} // namespace Orvanne::Kestrune
