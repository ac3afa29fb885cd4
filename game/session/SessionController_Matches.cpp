// Matches: from a button to the first serve, and home again.

#include "engine/data/EnumNames.h"
#include "engine/graphics/Graphics.h"
#include "engine/math/Random.h"
#include "engine/runtime/EngineLog.h"
#include "game/ads/SponsorAdsService.h"
#include "game/ai/AgentLogs.h"
#include "game/ai/MatchAgents.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/BackendLog.h"
#include "game/analytics/UIAnalyticsTracker.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/backend/LoadRecordingTask.h"
#include "game/competitions/LeagueOpponent.h"
#include "game/competitions/RankingController.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "game/core/WaitForTask.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/CrowdDensity.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/input/DragController.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/LeagueMatchInfo.h"
#include "game/match/rules/TournamentMatchInfo.h"
#include "game/match/rules/TrainingMatchInfo.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/HintCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/UnsavedMatch.h"
#include "game/pvp/NetplayClient.h"
#include "game/pvp/PlayerNetAgent.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchDeeds.h"
#include "game/replay/ReplayMatch.h"
#include "game/replay/SaveRecordingTask.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/ceremony/WinCupScenarioController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/session/ISessionScreens.h"
#include "game/session/SessionController.h"
#include "game/social/ClanController.h"

namespace Orvanne::Kestrune {

namespace {

// Sets what the kinds of match built here share: type, the player's own data and the place. The
// opponent stays empty; either the caller fills him in before `StartMatch`, or the search handed
// to `Begin` does so later.
template <class Match = MatchInfo>
std::shared_ptr<Match> NewMatch(MatchTypes type, std::shared_ptr<const LocationInfo> location)
{
    auto match = std::make_shared<Match>();
    match->Type = type;
    match->PlayerData = Grid::PLC()->PlayerData();
    match->SetLocation(std::move(location));
    return match;
}

// Falls back on the first coach of the table when the named one isn't there, so the table needs at
// least one entry. Free hits and lessons rely on getting somebody and use the result without a
// null test.
std::shared_ptr<const CoachInfo> FirstCoach()
{
    std::shared_ptr<const CoachInfo> coach = GameData::Instance().GetCoach("bill");
    return coach ? coach : GameData::Instance().Coaches.at(0);
}

// One generator for crowd sizes and search times, seeded from the clock at its first use. Later
// calls draw on from the same sequence; seeding anew at each call would give equal draws to calls
// within the same tick of the clock.
UniformRandom& Chance()
{
    static ProcessState<std::optional<UniformRandom>> random;
    if (!*random) {
        random->emplace(static_cast<int32_t>(TimeUtility::UnixTimeStampNow()));
    }
    return **random;
}

// Built from the profile as it stands now, not from anything remembered. That is why
// `RunToFirstServe` can call it again after catching up with the server. The crowd is drawn anew
// each time. Without a league the number of fixtures is 0.
std::shared_ptr<MatchInfo> NewLeagueMatch(const LeagueFixtures& fixture)
{
    const PlayerData& player = Player();
    auto match = std::make_shared<LeagueMatchInfo>(
        player.CurrentLeague, player.CurrentLeague ? static_cast<int>(player.CurrentLeague->Fixtures.size()) : 0);
    match->Type = MatchTypes::League;
    match->PlayerData = Grid::PLC()->PlayerData();
    match->Round = fixture.day;
    match->SetLocation(player.OverrideArena ? player.OverrideArena : player.LeagueArena(GameData::Instance()));
    match->CrowdDensity = PlayerDataUtility::GetLeagueCrowdDensity(player, Chance());
    return match;
}

// Needs an active tournament and throws otherwise; from `StartTournamentMatch` that reaches the
// caller before `Begin` has touched anything. The place is chosen in this order: the player's
// override, the tournament's own arena, the arena of the fixture's top player, and the player's
// own arena if the fixture names no top player.
std::shared_ptr<MatchInfo> NewTournamentMatch(const LeagueFixtures& fixture)
{
    const PlayerData& player = Player();
    const GameData& data = GameData::Instance();
    auto tournament = PlayerDataUtility::GetActiveTournament(player, data);
    if (!tournament) {
        throw std::logic_error("The player is in no tournament");
    }
    const PlayerData& host = fixture.TopPlayer ? *fixture.TopPlayer : player;
    std::shared_ptr<const LocationInfo> arena = host.CurrentArena;
    if (tournament->Tournament->Arena) {
        arena = tournament->Tournament->Arena;
    }
    auto match =
        NewMatch<TournamentMatchInfo>(MatchTypes::Tournament, player.OverrideArena ? player.OverrideArena : arena);
    match->Tournament = match->ScheduledTournament = tournament;
    match->Round = fixture.day;
    match->CrowdDensity = PlayerDataUtility::GetTournamentCrowdDensity(player, data, Chance());
    return match;
}

/// In the same league or tournament. When that is over, its end is what he has to see next.
std::shared_ptr<LeagueFixtures> NextFixture(MatchTypes type, int day)
{
    const PlayerData& player = Player();
    std::shared_ptr<LeagueFixtures> next;
    if (type == MatchTypes::Tournament) {
        next = PlayerDataUtility::GetNextTournamentFixture(player);
    } else if (player.CurrentLeague) {
        next = player.CurrentLeague->GetNextFixture(player.ID);
    }
    // An earlier day means that the count has begun again. Asked for day 7, a next fixture of day
    // 8 is played instead; one of day 1 belongs to something new, and the start is called off. The
    // exception ends in `Start`, which takes him home.
    if (!next || next->day < day) {
        throw TaskCanceled();
    }
    return next;
}

/// Recordings that others may watch.
bool IsRecordingKept(MatchTypes type)
{
    return type == MatchTypes::League || type == MatchTypes::Tournament || type == MatchTypes::Developer;
}

/// The low 32 bits of the device's time in units of 100 nanoseconds.
int32_t NewSeed()
{
    constexpr int64_t perMillisecond = 10'000;
    int64_t now = TimeUtility::UnixTimestampToLocal(TimeUtility::UnixTimeStampNow()).Milliseconds();
    // The product needs 64 bits and is cut only here. 1,000,000 ms give 10,000,000,000 units; less
    // twice 4,294,967,296 that leaves a seed of 1,410,065,408. Half of the possible results are
    // negative, which a seed may be.
    return static_cast<int32_t>(now * perMillisecond);
}

/// Who is in no league plays as if he were in the player's.
Task<std::shared_ptr<PlayerData>> FindByID(std::string id)
{
    Task<std::shared_ptr<PlayerData>> finding = Commands::FindPlayer(std::move(id), true);
    std::shared_ptr<PlayerData> found = co_await finding;
    // Level 0 stands for no league. With the player at level 5, a found 0 becomes 5, while a found
    // 3 stays 3. This is written into the object that was found, so whoever shares it sees the new
    // level too.
    found->LeagueLevel = found->LeagueLevel == 0 ? Player().LeagueLevel : found->LeagueLevel;
    co_return found;
}

// Fills both sides, though a search returns just one: the near player replaces the user's own data
// in `match`, the far one is returned and becomes `OpponentData`. This works because `match` is
// the very object that `RunToFirstServe` goes on with; a developer match isn't rebuilt there. The
// second lookup begins when the first has succeeded.
Task<std::shared_ptr<PlayerData>> FindBoth(std::shared_ptr<MatchInfo> match, std::string nearId, std::string farId)
{
    Task<std::shared_ptr<PlayerData>> findingNear = FindByID(std::move(nearId));
    match->PlayerData = co_await findingNear;
    Task<std::shared_ptr<PlayerData>> findingFar = FindByID(std::move(farId));
    co_return co_await findingFar;
}

} // namespace

// By type: who, where, and by which rules.

void SessionController::StartLeagueMatch(std::shared_ptr<LeagueFixtures> fixture)
{
    // The match is built before `fixture` is moved away in the next line. No opponent is set here:
    // `FindNextLeagueOpponent` runs on the way to the first serve, while the loading screen is up.
    std::shared_ptr<MatchInfo> match = NewLeagueMatch(*fixture);
    Begin(std::move(match), std::move(fixture), FindNextLeagueOpponent);
}

void SessionController::StartTournamentMatch(std::shared_ptr<LeagueFixtures> fixture)
{
    std::shared_ptr<MatchInfo> match = NewTournamentMatch(*fixture);
    Begin(std::move(match), std::move(fixture), Commands::FindTournamentOpponent);
}

// The opponent is known, so there is no search, and they play at his arena. The fixture is made on
// the spot because later steps, such as noting the score of a rated match, look for one in
// `_currentFixture`.
void SessionController::StartQuickMatch(std::shared_ptr<PlayerData> opponent, bool forAds)
{
    auto match = NewMatch(MatchTypes::Quick, opponent->ActualArena());
    match->ForAds = forAds;
    match->OpponentData = opponent;
    auto fixture = std::make_shared<LeagueFixtures>(Player().ID, opponent->ID, MatchTypes::Quick);
    StartMatch(std::move(match), std::move(fixture));
}

void SessionController::StartTrainingMatch(std::shared_ptr<const CoachInfo> coach, TrainingType type)
{
    auto match = NewMatch<TrainingMatchInfo>(MatchTypes::Training, Player().ActualArena());
    match->TrainingType = type;
    match->SelectedCoach = coach;
    // Except for the advanced type, the coach is derived from the player's own data and is ready
    // at once. The advanced type first needs a pupil from the server and so goes through `Begin`
    // with a search; `FindPupil` then dresses the coach in that player's data.
    if (type != TrainingType::Advanced) {
        match->OpponentData = CharactersManager::CreateCoachData(Player(), *coach, type == TrainingType::Basic);
        StartMatch(std::move(match));
        return;
    }
    // The coach plays like somebody whom the server picks.
    Begin(std::move(match), nullptr, std::bind_front(FindPupil, coach));
}

Task<std::shared_ptr<PlayerData>> SessionController::FindPupil(std::shared_ptr<const CoachInfo> coach)
{
    Task<std::shared_ptr<PlayerData>> finding = Commands::FindTrainingOpponent();
    std::shared_ptr<PlayerData> found = co_await finding;
    co_return CharactersManager::CreateCoachData(*found, *coach, false);
}

void SessionController::StartMirrorMatch(std::shared_ptr<PlayerData> opponent, std::shared_ptr<const CoachInfo> coach)
{
    auto match = NewMatch(MatchTypes::Training, Player().ActualArena());
    match->TrainingType = TrainingType::Mirror;
    match->SelectedCoach = coach;
    match->OpponentData = CharactersManager::CreateCoachData(*opponent, *coach, false);
    StartMatch(std::move(match));
}

void SessionController::StartFriendlyMatch(std::shared_ptr<PlayerData> friendData, FriendlyMatchType type)
{
    auto match = NewMatch(MatchTypes::Friendly, Player().ActualArena());
    match->FriendlyMatchSubType = type;
    // Changes the caller's object, not a copy. The overload that takes an id gets the same rule
    // from `FindByID`, so both ways give an opponent without a league the player's level.
    if (friendData->LeagueLevel == 0) {
        friendData->LeagueLevel = Player().LeagueLevel;
    }
    match->OpponentData = std::move(friendData);
    StartMatch(std::move(match));
}

void SessionController::StartFriendlyMatch(std::string playerId, FriendlyMatchType type)
{
    auto match = NewMatch(MatchTypes::Friendly, Player().ActualArena());
    match->FriendlyMatchSubType = type;
    Begin(std::move(match), nullptr, std::bind_front(FindByID, std::move(playerId)));
}

void SessionController::StartDeveloperMatch(std::string playerId, std::shared_ptr<const LocationInfo> arena,
                                            bool isNetworked, bool networkedFirstServeIsMine)
{
    // Made first, since `playerId` is moved into the search at the end. The fixture also lets the
    // recording be kept: `SaveRecording` wants both a fixture and a type that `IsRecordingKept`
    // accepts.
    auto fixture = std::make_shared<LeagueFixtures>(Player().ID, playerId, MatchTypes::Developer);
    auto match = NewMatch(MatchTypes::Developer, arena ? std::move(arena) : Player().ActualArena());
    match->IsNetworked = isNetworked;
    match->NetworkedFirstServeIsMine = networkedFirstServeIsMine;
    if (isNetworked) {
        match->IsDisplayPreMatchAnimation = false; // somebody waits
        Grid::PLC()->PlayersCache.Invalidate();    // both devices must know him as he is now
    }
    Begin(std::move(match), std::move(fixture), std::bind_front(FindByID, std::move(playerId)));
}

void SessionController::WatchMatch(std::string nearId, std::string farId, std::shared_ptr<const LocationInfo> arena,
                                   bool isFirstServeNear)
{
    auto match = NewMatch(MatchTypes::Developer, arena ? std::move(arena) : Player().ActualArena());
    // With both flags set, `OnAssembling` gives the near character a network agent as well as the
    // far one, and `OnMatchStarting` takes the near one out of the user's hands. No fixture is
    // passed on, so a watched match leaves no recording, though its type would allow one.
    match->IsNetworked = match->IsNetworkedReplay = true;
    match->NetworkedFirstServeIsMine = isFirstServeNear;
    match->IsDisplayPreMatchAnimation = false;
    // `match` is copied here, not moved: the search needs the same object in order to write the
    // near player into it.
    Begin(match, nullptr, std::bind_front(FindBoth, match, std::move(nearId), std::move(farId)));
}

void SessionController::StartFreeHitsMatch()
{
    auto match = NewMatch(MatchTypes::Free, Player().ActualArena());
    match->OpponentData = CharactersManager::CreateCoachData(Player(), *FirstCoach(), false);
    StartMatch(std::move(match));
}

void SessionController::StartTutorialMatch(TutorialType type, std::string bannerLogo, std::string bannerText,
                                           std::string courtText)
{
    // Decides between the two flags below, of which exactly one is set: a player who has finished
    // the tutorial gets a help match, another one his first tutorial match.
    bool isComplete = IMatchSession::Current().IsTutorialComplete();
    auto match = NewMatch<TrainingMatchInfo>(MatchTypes::Tutorial, Player().ActualArena());
    match->TutorialType = type;
    match->SelectedCoach = FirstCoach();
    match->OpponentData = CharactersManager::CreateCoachData(Player(), *match->SelectedCoach, true);
    match->IsHelpMatch = isComplete;
    match->IsFirstTutorialMatch = !isComplete;
    // Other lessons skip the introduction, and with it the second's look at the court before the
    // match screen.
    match->IsDisplayPreMatchAnimation = type == TutorialType::Basic || type == TutorialType::Common;
    match->BannerLogo = std::move(bannerLogo);
    match->BannerText = std::move(bannerText);
    match->CourtText = std::move(courtText);
    StartMatch(std::move(match));
}

bool SessionController::StartFastTestMatch()
{
    // Refuses while a match is current or an earlier call still waits. After that the routine
    // waits three seconds and looks for a fixture once a frame; it gives up without starting
    // anything if another match has come up meanwhile.
    if (_currentMatch || _fastTest.IsRunning()) {
        return false;
    }
    _fastTest = StartRoutine(WaitForLeagueMatch());
    return true;
}

Routine SessionController::WaitForLeagueMatch()
{
    co_await Seconds(3.0f);
    while (!_currentMatch) {
        // Fetched again in each round. The profile may be replaced between two frames, so this
        // reference must not be kept across the `co_await` below.
        const auto& league = Player().CurrentLeague;
        if (auto fixture = league ? league->GetNextFixture(Player().ID) : nullptr) {
            StartLeagueMatch(std::move(fixture));
            co_return;
        }
        co_await NextFrame();
    }
}

void SessionController::StartMatch(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture)
{
    Begin(std::move(match), std::move(fixture), nullptr);
}

void SessionController::WatchReplay(std::shared_ptr<LeagueFixtures> fixture)
{
    // The overloads hand on to each other: fixture to address, address to `FetchReplay`, and from
    // there the record to `StartMatch`. Without a recording the chain ends here with a report, and
    // the screen stays as it is.
    if (!fixture || !fixture->IsRecordingAvailable()) {
        Grid::BugReporter().SendAutoReport("No replay data for this fixture");
        return;
    }
    WatchReplay(fixture->replayUrl);
}

void SessionController::WatchReplay(std::string url)
{
    // Kept in `_matchStart`, so `IsMatchStarting` is true during the download already, although
    // `CurrentMatch` stays empty until the record has been read.
    _matchStart = StartRoutine(FetchReplay(std::move(url)));
}

Routine SessionController::FetchReplay(std::string url)
{
    ISessionScreens::Current().ShowLoading("loading.loadscene");
    auto loading = LoadRecordingTask::Start(url);
    co_await loading;
    ErrorCode code = loading->ErrorCode();
    std::string problem = loading->ErrorMessage();
    std::shared_ptr<Record> record;
    if (code == ErrorCode::NoError) {
        // A recording that arrives but can't be read is turned into an error code like a failed
        // download. From here on an empty `record` means failure of either kind, and one branch
        // below deals with both.
        try {
            record = Record::DecompressAndLoadFromBytes(loading->Result());
        } catch (const std::exception& error) {
            code = ErrorCode::InvalidResponseFormat;
            problem = std::string("Cannot decode recording:") + error.what();
        }
    }
    ISessionScreens& screens = ISessionScreens::Current();
    if (!record) {
        screens.HideLoading();
        screens.ShowMainScreen();
        // Whoever broke off the download himself goes back to the main screen without an error.
        if (!loading->IsCanceled()) {
            screens.ShowRecordingError(code, problem);
        }
        co_return;
    }
    auto wanted = ReplayTypeDialogResult::Highlights;
    // The question is asked only when there is a choice: the recording holds a review and the
    // player himself played at the bottom. Otherwise the highlights are shown. The loading screen
    // has to go first, to leave the dialog in view; `RunToFirstServe` brings it back.
    if (record->IsContainingMatchReview() && record->BottomPlayer.Id == Player().ID) {
        screens.HideLoading();
        Task<ReplayTypeDialogResult> asking = screens.AskForReplay(record);
        wanted = co_await asking;
    }
    if (wanted == ReplayTypeDialogResult::Cancel) {
        screens.ShowMainScreen();
    } else {
        WatchReplay(std::move(record), wanted == ReplayTypeDialogResult::MatchReview, std::move(url));
    }
}

void SessionController::WatchReplay(std::shared_ptr<Record> record, bool isMatchReview, std::string url)
{
    AnalyticsHelper::WatchHighlight(UIAnalyticsTracker::LastOpenedUI(), isMatchReview);
    std::shared_ptr<MatchInfo> match = ReplayMatch::CreateMatch(*record);
    match->IsDisplayPreMatchAnimation = false;
    match->LinkToRecording = std::move(url);
    // The recorder must know record and mode before the match starts, since `RunToFirstServe`
    // later calls `StartPlayback` without passing either.
    Grid::GMR()->IsMatchReviewAnimationReplayMode = isMatchReview;
    Grid::GMR()->SelectedRecord = std::move(record);
    StartMatch(std::move(match));
}

// The one road.

void SessionController::Begin(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture,
                              FindOpponent find)
{
    // Works as a lock: `_currentMatch` is set below, before the routine is started, so a second
    // press of a button is turned away even while the first start is still loading. It is freed by
    // `Start` on failure and by `OnMatchEnded`.
    if (_currentMatch) {
        Grid::BugReporter().SendAutoReport("Start Match Second Time", StackTrace());
        return;
    }
    _currentMatch = match;
    _currentFixture = fixture;
    // The way home would otherwise go on and put the club's main screen over the new match. Late
    // saving restores the profile from time to time, which must not happen while a match is
    // prepared or played.
    _wayHome.Stop();
    _lateSaving.Stop();
    _matchStart = StartRoutine(Start(std::move(match), std::move(fixture), std::move(find)));
}

Routine SessionController::Start(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture,
                                 FindOpponent find)
{
    // The failure is carried out of the `catch` block because C++ allows no `co_await` inside a
    // handler, and the way back has to wait for the server and the scene.
    std::exception_ptr failure;
    try {
        Routine road = RunToFirstServe(match, std::move(fixture), std::move(find));
        co_await std::move(road);
        co_return;
    } catch (...) {
        failure = std::current_exception();
    }
    // As if he had never asked.
    Grid::NCL()->LeaveMatch();
    _currentMatch = nullptr;
    _currentFixture = nullptr;
    ErrorCode code = BackendSdkUtility::GetErrorCode(failure);
    if (ErrorRequiresGameReloading(code)) {
        // The server knows of something that hasn't come here: a league that is over.
        Task<> restoring = Grid::PLC()->Restore();
        co_await WaitForTask<void>(restoring);
    }
    // Home comes first, the message afterwards: `LoadHome` shows the loading screen and then the
    // main screen, and the error is to appear over the finished club.
    Routine home = LoadHome();
    co_await std::move(home);
    if (code != ErrorCode::Canceled) { // that was the player himself
        ISessionScreens::Current().ShowError(code, MessageOf(failure));
    }
}

// The order protects the player: the opponent is found and the place is built before
// `Commands::StartMatch` pays, so leaving the search costs nothing. Anything thrown on the way, by
// a cancelled search, the server or a lost opponent, ends in `Start`, which clears the session and
// goes home.
Routine SessionController::RunToFirstServe(std::shared_ptr<MatchInfo> match, std::shared_ptr<LeagueFixtures> fixture,
                                           FindOpponent find)
{
    ISessionScreens& screens = ISessionScreens::Current();
    BackendLog::Send(LogEvent::preMatch, "prepare start match");
    // An opponent who is found at once wasn't looked for.
    float searchEnd =
        Time::RealtimeSinceStartup() + (IsRatedMatchType(match->Type) ? Chance().Range(3.0f, 5.0f) : 0.0f);
    screens.ShowLoading("loading.loadscene");
    if (Commands::IsKnownToServer(*match)) {
        Task<bool> catchingUp = Grid::PLC()->CatchUp();
        bool isProfileNew = co_await catchingUp;
        if (isProfileNew && (match->Type == MatchTypes::League || match->Type == MatchTypes::Tournament)) {
            // What he wanted to play may be played, and the server has heard of it only now.
            fixture = _currentFixture = NextFixture(match->Type, fixture->day);
            // Replaced in both places at once. `OnMatchStarting` and `OnMatchEnded` recognise the
            // match by comparing pointers with `_currentMatch`; if the local one differed, its end
            // would be passed over and the session would stay occupied.
            match = _currentMatch =
                match->Type == MatchTypes::League ? NewLeagueMatch(*fixture) : NewTournamentMatch(*fixture);
        }
    }
    // Runs beside the loading and is awaited only after the agents are there. It starts below the
    // exchange above, so that it gets the match that will really be played.
    Task<> sponsor = SponsorAdsService::Instance().AccompanyLoading(match);
    // The place is built while the opponent is looked for.
    _placeLoading = StartRoutine(Grid::ENV()->LoadClubSceneCoroutine(match->Location()));
    EngineLog::Info("[Match] Loading opponent data");
    if (find) {
        // Two tasks are at work: `finding` asks the server, `search` is what this routine waits
        // for. Either the answer completes `search`, or `LeaveSearch` cancels it, and the routine
        // goes on without waiting for the server. An answer that comes too late finds `search`
        // settled, and its `TrySetResult` changes nothing.
        Task<std::shared_ptr<PlayerData>> finding = find();
        TaskSource<> search;
        finding.Then([search, finding] {
            finding.Error(); // seen, even if the player has left
            search.TrySetResult();
        });
        _search = search;
        co_await search.Task();
        // A failed lookup completes `search` too, so its outcome is taken from `finding` and not
        // from the wait.
        match->OpponentData = finding.Result();
    }
    // The scene has to stand before payment and before the pre-match state and the characters,
    // which are placed in it.
    co_await _placeLoading;
    if (Commands::IsKnownToServer(*match)) {
        EngineLog::Info("[Match] Start starting match Async");
        Task<> paying = Commands::StartMatch(match, fixture);
        co_await paying;
        EngineLog::Info("[Match] Finish starting match Async");
    }

    if (!match->IsReplay()) {
        // A rated match takes its seed from the fixture, so the same fixture gives the same seed
        // again; it therefore can't do without `_currentFixture`. Other matches are seeded from
        // the clock. A replay keeps what it came with, or it would not repeat the recorded match.
        match->RngSeed = IsRatedMatchType(match->Type) ? MatchDeeds::SeedOf(_currentFixture->id) : NewSeed();
    }
    Grid::ENV()->EnterPreMatchState(*match);
    EngineLog::Info("[Match] Create bodies");
    CharactersManager& characters = *Grid::CHM();
    characters.CreateCharacters(match->PlayerData, match->OpponentData);
    Task<> agents = MatchAgents::Load(match);
    co_await agents;
    co_await sponsor;
    co_await Graphics::PreparePicture();
    // Waits for what is left of the search time. If 4 seconds were drawn and loading took 2.5,
    // another 1.5 remain; after 6 seconds the value is -2 and nothing is left to wait for. Unrated
    // matches drew 0.
    co_await RealSeconds(searchEnd - Time::RealtimeSinceStartup());
    screens.HideLoading();
    SponsorAdsService::Instance().LoadAhead("after_match");
    BackendLog::Send(LogEvent::preMatch, "start pre match animation");
    if (match->IsDisplayPreMatchAnimation) {
        EngineLog::Info("[Match] ShowPreMatchScreen");
        Task<> introduction = screens.ShowPreMatch(match);
        co_await WaitForTask<void>(introduction);
        characters.SetCourtState();
    }

    // Loading and introduction take time, in which the other device may have gone. This is the
    // last look before the judge takes over; `IsWatching` covers the spectator, who isn't in the
    // match himself. The exception leads home with a message.
    if (match->IsNetworked && !Grid::NCL()->IsInMatch() && !Grid::NCL()->IsWatching()) {
        throw BackendException(ErrorCode::OpponentConnectionTrouble, "The opponent has left");
    }
    BackendLog::Send(LogEvent::preMatch, "end pre match animation");
    Judge& judge = *Grid::JDG();
    // The judge gets the match before the court view is set up and the match screen appears, and
    // starts it last, when both characters exist. Playback in turn follows `StartMatch`, as it
    // needs a running match.
    judge.InitializeMatch(match);
    Grid::ENV()->InitCourtView(*match);
    if (match->IsDisplayPreMatchAnimation) {
        co_await Seconds(1.0f); // a look at the court
    }
    screens.ShowMatch(match);
    judge.StartMatch(match, characters.PlayerCharacter(), characters.OpponentCharacter());
    if (match->IsReplay()) {
        Grid::GMR()->StartPlayback();
    }
}

void SessionController::OnAssembling(SceneObject& character, PlayerCourtSides side)
{
    // Chooses who steers a character. In a networked match the top one gets the network agent and
    // the bottom one the scripted player; when watching, both get the network agent. Without a
    // current match neither is added.
    if (_currentMatch && _currentMatch->IsNetworked && (IsTop(side) || _currentMatch->IsNetworkedReplay)) {
        character.Add<PlayerNetAgent>();
    } else if (_currentMatch) {
        character.Add<ScriptedPlayer>();
    }
    if (_currentMatch && IsFreePractice(_currentMatch->Type)) {
        character.Add<DragController>();
    }
}

void SessionController::OnMatchStarting(const MatchStartingEventArgs& args)
{
    if (Grid::PLC()) { // an exhibition has no account
        Grid::PLC()->PrevEloRating = Player().EloRating;
    }
    // Lessons are left out and keep the commanders they have. Otherwise the top character goes to
    // the plugin's AI; the bottom one follows only when a networked match is watched, and else
    // stays as it was.
    if (args.Match == _currentMatch && args.Match->Type != MatchTypes::Tutorial) {
        args.TopCharacter->SetCommander(CommanderTypes::PluginAI);
        if (auto* boosts = args.BottomCharacter->Object().Get<BoostManager>(); boosts && !args.Match->IsReplay()) {
            boosts->SelectBoost(nullptr); // a lesson may have left him its own
        }
        if (args.Match->IsNetworkedReplay) {
            args.BottomCharacter->SetCommander(CommanderTypes::PluginAI);
        }
    }
}

void SessionController::LeaveMatch()
{
    // Does nothing before the judge has started the match; a search is left with `LeaveSearch`
    // instead. The pause is lifted first, since time stands still under it and it would last
    // beyond the match.
    if (Grid::JDG()->IsMatchPlaying()) {
        SetIsGamePaused(false);
        Grid::JDG()->InterruptAndEndMatch(false, false);
    }
}

void SessionController::OnGoalScored(const GoalEventArgs& args)
{
    // Should the game end in the midst of it, the server hears how it stood.
    if (_currentFixture && IsRatedMatchType(args.MatchInfo->Type)) {
        Commands::NoteMatchState(_currentFixture->id, args.Score);
    }
}

void SessionController::OnMatchEnded(const MatchEndEventArgs& args)
{
    CharactersManager::SetLastUpgradedSkillCategory(SkillCategory::Empty);
    // Matches that didn't come through `Begin` are passed over here. For the session's own the
    // order counts: `SaveRecording` still reads `_currentFixture`, and `_currentMatch` must be
    // empty before the result is shown, because `ReturnToClub` does nothing while it is set.
    if (_currentMatch && args.MatchInfo == _currentMatch) {
        SaveRecording(args);
        _currentMatch = nullptr;
        _currentFixture = nullptr;
        ApplyTimeScale();
        if (args.IsReplay()) {
            ReplayEnd_E.Invoke();
        }
        if (WinCupScenarioController::IsDue(args)) {
            StartRoutine(CelebrateCup(args));
        } else {
            ISessionScreens::Current().ShowMatchResult(args);
        }
    }
}

// Takes `args` by value: the routine outlives the handler that started it, and a reference would
// point to an event that is gone when the ceremony ends.
Routine SessionController::CelebrateCup(MatchEndEventArgs args)
{
    Routine ceremony = WinCupScenarioController::ShowWinCupScenarioCoroutine(args);
    co_await std::move(ceremony);
    ISessionScreens::Current().ShowMatchResult(args);
}

void SessionController::SaveResult(const MatchEndEventArgs& result)
{
    // Cleared first, so that `MatchSaving` doesn't show the previous match's answer after one that
    // isn't saved. Lessons that aren't saved are still reported to analytics.
    _matchSaving.reset();
    if (Commands::IsSaved(result)) {
        _matchSaving = Commands::SaveMatch(result);
    } else if (IsLesson(result.MatchType())) {
        AnalyticsHelper::SavePlayedMatch(result, Player().Statistics, false);
    }
}

void SessionController::SaveRecording(const MatchEndEventArgs& args) const
{
    if (_currentFixture && args.GameplayRecord && IsRecordingKept(args.MatchType())) {
        SaveRecordingTask::Match match{_currentFixture, SaveRecordingTask::NameFor(args),
                                       DateTime::FromMilliseconds(Time::UtcMilliseconds()), args.HighlightScore,
                                       args.IsDevCompleted};
        // Comes before the upload because the next line moves `match` away. Both get the same name
        // and time, by which log and recording can be matched.
        AgentLogs::Save(*args.GameplayRecord, match.FileName, match.CreationTime);
        SaveRecordingTask::Start(args.GameplayRecord, std::move(match));
    }
}

void SessionController::ReturnToClub()
{
    // A second press while he is on his way changes nothing, and a match that is current can't be
    // left by this door.
    if (!_currentMatch && !_wayHome.IsRunning()) {
        _wayHome = StartRoutine(LoadHome());
    }
}

/// The server keeps him until they have played.
Task<> SessionController::AnnounceNextOpponent()
{
    const PlayerData& player = Player();
    bool hasFixture = player.CurrentLeague && player.CurrentLeague->GetNextFixture(player.ID);
    try {
        // Nobody is looked up in a first session or during a tournament. The answer itself isn't
        // used here; a failure is swallowed, and the board is refreshed in either case.
        if (hasFixture && !player.IsFirstSession() && !PlayerDataUtility::IsJoinedTournament(player)) {
            Task<std::shared_ptr<PlayerData>> finding = FindNextLeagueOpponent();
            co_await finding;
        }
    } catch (const std::exception&) {
        // The board then tells the number of the match.
    }
    if (LeagueBoard* board = LeagueBoard::Instance()) {
        board->UpdateView();
    }
}

Routine SessionController::LoadHome()
{
    co_await _placeLoading; // two at once would leave neither
    ISessionScreens& screens = ISessionScreens::Current();
    screens.ShowLoading("loading.loadscene");
    // The characters go before the new place is loaded, and behind the loading screen, so nobody
    // sees them vanish.
    Grid::CHM()->Reset();
    _placeLoading = StartRoutine(Grid::ENV()->LoadPlayerHomeLocation(Player().ActualArena()));
    co_await _placeLoading;
    ClubPeople::Show(Grid::PLC()->PlayerData(),
                     CharactersManager::CreateCoachData(Player(), *Commands::TrainingCoach(), false));
    ClubPeople::ShowMembers(Grid::CC().CachedMembers());
    if (Grid::CC().CachedMembers().empty()) {
        Grid::CC().LoadClanPlayers(); // two of them come as soon as they are known
    }
    // Not awaited: the club opens without waiting for the server, and the board is refreshed when
    // the answer comes.
    AnnounceNextOpponent();
    Grid::RankingController()->UpdateRankings();
    Grid::ENV()->EnterClubState();
    co_await Graphics::PreparePicture();
    screens.HideLoading();
    // During the first loading the game isn't ready for its main screen yet, so here only the
    // loading screen is taken away.
    if (_isGameLoaded) {
        screens.ShowMainScreen();
    }
    // Has a handle of its own, so that the way home can end while it goes on, and `Begin` can stop
    // it.
    _lateSaving = StartRoutine(SaveLastMatch());
}

/// The server didn't answer when it ended, and may do so again while the player is here.
Routine SessionController::SaveLastMatch()
{
    constexpr float longestPause = 300.0f;
    // Ends at once when nothing is unsaved. Otherwise it tries after 10 seconds, then after 20,
    // 40, 80 and 160 more; twice 160 would be 320, so from there on the pause stays at 300.
    for (float pause = 10.0f; UnsavedMatch::Exists(); pause = std::min(2.0f * pause, longestPause)) {
        co_await RealSeconds(pause);
        Task<> restoring = Grid::PLC()->Restore();
        co_await WaitForTask<void>(restoring);
        if (!UnsavedMatch::Exists()) {
            AnnounceNextOpponent(); // the board still names the last one
        }
    }
}

} // namespace Orvanne::Kestrune
