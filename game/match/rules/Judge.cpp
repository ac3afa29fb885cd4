/*
 * Runs a match from its start to its end. StartMatch clears the last match, seeds the random
 * numbers, makes the rules, subscribes to ball and character events and asks for the first serve.
 * From then on NewServeMatch opens a point, and EndServe closes it, lets the match logic choose
 * who serves next and leaves the wait to _transition. FixedStep keeps the clocks, while Frame sets
 * the length of the steps. Players, score, statistics and match logic are shared by nearly all of
 * this, so Reset clears them together.
 */
#include "game/match/rules/Judge.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/core/RandomGenerator.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/GlobalParametrsModifier.h"
#include "game/match/rules/IFreeHitsMode.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchPresentation.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/MatchLog.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/match/rules/MatchOffers.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/steps/FixedStepRoutinesHandler.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const SceneType<Judge> judgeType;
// The first turn also switches off the skill changes and then calls Reset itself, so Reset must
// bear being run twice in a row.
const GridController<Judge> judgeOnGrid({{ResetTurn::JudgeState, &Judge::ResetState},
                                         {ResetTurn::Judge, &Judge::Reset}});

} // namespace

// The logic for no side keeps _matchLogic from being null before the first match.
Judge::Judge()
    : _matchLogic(std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::None)),
      _offers(std::make_unique<MatchOffers>(*this)), _objectives(std::make_unique<MatchObjectives>()),
      _difficulty(std::make_unique<GameplayDifficultyTunningController>(*this)),
      _parametrsModifier(std::make_unique<GlobalParametrsModifier>())
{
}
Judge::~Judge() = default;

void Judge::Enabled()
{
    Listen(Grid::Reset_e, &Judge::ResetState);
}

void Judge::Started()
{
    // Frame scales this stored length and not the one it set last, otherwise the factors would
    // pile up from frame to frame.
    _fixedDeltaTime = Time::FixedDeltaTime();
}

void Judge::InitializeMatch(std::shared_ptr<MatchInfo> match)
{
    if (!match) {
        throw std::invalid_argument("match");
    }
    // While this is set, Frame and FixedStep do nothing; a race may have left it on.
    _isMatchReadyToPlay = false;
    _currentOrPreviousMatch = match;
    // This logic lasts until StartMatch, where Reset replaces it and CreateMatchLogic makes
    // another.
    _matchLogic = match->CreateMatchLogic();
    _score.Reset();
    _offers->OnMatchStart();
    ServeSideRule = ServeSideRules::NormalGame;

    const CharactersManager* characters = Grid::CHM();
    Character* bottom = characters ? characters->PlayerCharacter() : nullptr;
    Character* top = characters ? characters->OpponentCharacter() : nullptr;
    if (IMatchPlayer* player = bottom ? bottom->Object().Get<IMatchPlayer>() : nullptr) {
        SetupBottomPlayerAI(*player, *match);
    }
    // Either character can be null here, so listeners have to check. The pointer can be moved away
    // because _currentOrPreviousMatch holds its own share.
    MatchStarting.Invoke({std::move(match), top, bottom});
}

// The order of the cases matters: a replay goes first, then a Server match or a bot account in a
// scored match. In an unscored match even a bot account gets the Human commander, with an idle
// agent.
void Judge::SetupBottomPlayerAI(IMatchPlayer& player, const MatchInfo& match)
{
    using Role = IMatchPlayer::AgentRole;
    bool isPractice = !match.IsScored();
    if (match.IsReplay()) {
        player.SetCommander(CommanderTypes::PluginAI, Role::Idle);
    } else if (match.Type == MatchTypes::Server || (!isPractice && IMatchSession::Current().IsBotAccount())) {
        player.SetCommander(CommanderTypes::PluginAI, Role::Playing);
    } else {
        player.SetCommander(CommanderTypes::Human, isPractice ? Role::Idle : Role::Learning);
    }
}

// A replayed League match answers League here, while _matchType stays the type of the replay. This
// still works after Reset, which leaves both _lastMatchType and _currentOrPreviousMatch alone.
MatchTypes Judge::ShownMatchType() const
{
    return IsReplay(_lastMatchType) && _currentOrPreviousMatch ? _currentOrPreviousMatch->RecordedType : _lastMatchType;
}

void Judge::StartMatch(std::shared_ptr<MatchInfo> match, Character* bottomPlayer, Character* topPlayer)
{
    Grid::BugReporter().AutobugAssertion(!bottomPlayer, "bottom_player != null");
    Grid::BugReporter().AutobugAssertion(!topPlayer, "top_player != null");
    Grid::BugReporter().AutobugAssertion(!match, "match != null");
    if (!bottomPlayer || !topPlayer || !match) {
        return;
    }
    // Must run while the pointers still name the last match's players, because Reset gives those
    // their skills back before the new pair is stored.
    Reset();
    _matchEndEventArgs.reset();
    _currentOrPreviousMatch = match;
    match->IsStarted = true;
    _matchType = _lastMatchType = match->Type;
    _bottomPlayer = bottomPlayer;
    _topPlayer = topPlayer;
    _players = {bottomPlayer->Object().Get<IMatchPlayer>(), topPlayer->Object().Get<IMatchPlayer>()};
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    // Returning here leaves _isMatchPlaying false, so FixedStep counts nothing and NewServeMatch
    // refuses to open a point.
    if (!bottom || !top || !CourtAreas::Current()) {
        Grid::BugReporter().SendAutoReport("A match needs a court and two players");
        return;
    }
    _statistics = std::make_shared<MatchStatisticsData>();
    // Both generators start from the match's seed, and this has to come before CreateMatchLogic,
    // which may already draw from the second one.
    UniformRandom::Shared().SetSeed(match->RngSeed);
    Grid::SetGameplayRandomGenerator(RandomGenerator(match->RngSeed));
    CreateMatchLogic();
    // A replay passes its recorded type here, but its own type to the skills below, which
    // therefore stay unchanged.
    _difficulty->SubscribeAndInit(ShownMatchType());
    _parametrsModifier->OnMatchStart(*bottom, *top, _matchType);
    MatchStarted.Invoke(StartArgs());

    Follow();
    bool isFree = IsFreePractice(_matchType);
    bottom->SetFreeHits(isFree);
    top->SetFreeHits(false);
    if (isFree) {
        bottom->SetServeMode(true);
        top->SetServeMode(false);
        RaiseUpdate(LastShotFromSide());
    }
    // A race is set up in full but its clocks stand still while this is true, so a time limit does
    // not run down before the race begins.
    _isMatchReadyToPlay = IsRace(_matchType);
    _isStartRequested = true;
    PlayIfRequested();
    if (IsRace(_matchType)) {
        GorsefallMatchReady.Invoke();
        if (!_currentOrPreviousMatch->IsNetworked) {
            PlayGorsefall(); // nobody else has to be ready
        }
    }
}

MatchStartEventArgs Judge::StartArgs() const
{
    return {_currentOrPreviousMatch, _bottomPlayer, _topPlayer, _score};
}

void Judge::CreateMatchLogic()
{
    const MatchInfo& match = *_currentOrPreviousMatch;
    // True for a scored match that is neither networked nor a tutorial replay. Changing this
    // condition would shift where the generator stands when play begins.
    bool isDrawn = match.IsScored() && !match.IsNetworked && !IMatchSession::Current().IsTutorialReplay();
    if (isDrawn) {
        Grid::GameplayRandomGenerator().GetRandomBool(); // recordings count on this draw
    }
    _matchLogic = match.CreateMatchLogic();
}

void Judge::PlayIfRequested()
{
    if (!_isStartRequested) {
        return;
    }
    // Cleared before anything else happens, so a second call cannot open the match again.
    _isStartRequested = false;
    // NewServeMatch reports an error and returns unless this is set, so it has to come first.
    _isMatchPlaying = true;
    MatchLog::Write(*this, "Start");
    // In such a replay the serves come out of the recording, and one opened here would be an
    // extra.
    if (!IMatchRecorder::Current().IsPlayingActions()) {
        NewServeMatch();
    }
    for (PlayerCourtSides side : BothSides) {
        if (IMatchPlayer* player = GetPlayer(side)) {
            player->SeedAgent(UniformRandom::Shared().Seed());
        }
    }
}

void Judge::Follow()
{
    // Subscribing twice would count every bounce and hit twice. Reset empties the list, and the
    // next match subscribes anew.
    if (!_subscriptions.empty()) {
        return;
    }
    auto follow = [this](auto& event, auto handler) { _subscriptions.push_back(event.Add(std::move(handler))); };
    follow(BallMotion::BallOnGround_E, [this](const auto& args) { OnBallOnGround(args.Position, true); });
    follow(BallMotion::BallOutOfGame_E, [this](const auto&) { OnBallOutOfGame(); });
    follow(BallMotion::BallOnNetCollision_E, [this](const auto&) { OnBallOnNetCollision(); });
    follow(CharacterGameBehaviour::HitBall_E, [this](const auto& args) { OnHitBall(args); });
    follow(Character::CommanderSet_E, [this](const auto& args) { OnCommanderSet(args); });
    follow(CharacterMotion::RecoveryStatus_E, [this](const auto& args) { OnRecoveryStatus(args); });
    // The handler uses _statistics without a check. It relies on StartMatch making them before
    // Follow, and on Reset dropping the subscriptions in the same call that clears them.
    follow(AnimatedMovementSystem::ShotAnimationStart_E, [this](const auto& args) {
        _statistics->OnShotAnimationStart(IMatchRecorder::Current().CurrentFrameNumber(), args.CharacterPos);
    });
    follow(AnimatedMovementSystem::ShotAnimationEnd_E,
           [this](const auto&) { _statistics->OnShotAnimationEnd(IMatchRecorder::Current().CurrentFrameNumber()); });
}

std::string Judge::LinkToRecording() const
{
    return _currentOrPreviousMatch ? _currentOrPreviousMatch->LinkToRecording : std::string();
}

IMatchPlayer* Judge::GetPlayer(PlayerCourtSides side) const
{
    // Reset clears the characters but leaves _players as it was, so reading that array directly
    // could give a player of the last match. The bottom player has index 0, the top one 1.
    return GetCharacter(side) ? _players[IsTop(side)] : nullptr;
}

// Turns a lesson into a training match with the same two players, without going through
// StartMatch. All checks come before the first change, so an exception leaves the lesson as it
// was. It merely requests the start: the first serve waits until PlayIfRequested is called.
void Judge::RestartAsBasicTraining()
{
    MatchInfo* match = _currentOrPreviousMatch.get();
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (!match) {
        throw std::logic_error("There is no match to reset");
    }
    if (!match->IsLesson()) {
        throw std::logic_error("Only tutorial match can be restarted");
    }
    if (!bottom) {
        throw std::logic_error("BottomPlayer must exist when restart match");
    }
    if (!top) {
        throw std::logic_error("TopPlayer must exist when restart match");
    }
    // Passing true keeps EndServe from scheduling another serve of the lesson; the Stop that
    // follows drops one that was already waiting.
    EndServe(PlayerCourtSides::None, true);
    _transition.Stop();
    if (BallMotion* balls = Grid::BM()) {
        balls->DestroyCurrentBall(true);
    }
    bottom->PlaceAt(BottomSideStartPoint());
    top->PlaceAt(TopSideStartPoint());
    IMatchRecorder& recorder = IMatchRecorder::Current();
    recorder.StopRecording();

    match->Type = MatchTypes::Training;
    match->TrainingType = TrainingType::Basic;
    _matchType = _lastMatchType = MatchTypes::Training;
    ConstantServeCourtSideForTutorialMatch = PlayerCourtSides::None;
    _isMatchPlaying = false;
    _isStartRequested = true;
    _isMatchEndTransition = false;
    _referee = {};
    _score.Reset();
    _statistics = std::make_shared<MatchStatisticsData>();
    // Seeded again as in StartMatch, so that nothing the lesson has drawn matters to the training
    // match. The recording started below gets the same seed.
    UniformRandom::Shared().SetSeed(match->RngSeed);
    Grid::SetGameplayRandomGenerator(RandomGenerator(match->RngSeed));
    _matchLogic = match->CreateMatchLogic();
    _offers->SetIsScoreEnabled(true);
    // In the lesson both had the skills of a beginner.
    _parametrsModifier->RestoreOriginalCharacterParams(*bottom, *top);
    // Needs the new _matchType: with that of a lesson it would hand out default skills once more.
    _parametrsModifier->OnMatchStart(*bottom, *top, _matchType);
    bottom->StartTraining();
    top->StartTraining();
    SetupBottomPlayerAI(*bottom, *match);
    _difficulty->SubscribeAndInit(_matchType);
    recorder.StartRecording(match->RngSeed);
    _offers->OnMatchStart();
    bottom->SetIsAssisted(true);
    top->SetIsAssisted(false);
    // Comes after the resets because StartArgs copies out the score and the match as they are now.
    MatchRestarted.Invoke(StartArgs());
    MatchLog::Written_E.Invoke({"tutorial", "complete", {}, 0});
}

// A serve.

void Judge::NewServeMatch(const JudgeFrameFullScore& judgeState, const ServeCharactersState& charactersState)
{
    // The point that seemed to end the match may be the one that is played again.
    _matchEnd.Stop();
    _matchEndEventArgs.reset();
    _isMatchEndTransition = false;
    // Puts back type, score, second serve and match logic before the other overload reads them to
    // open the point.
    ApplyJudgeFrameFullScore(judgeState);
    // Otherwise ForgetPause would replace the stamina set below with what EndServe had kept.
    _staminaAfterPoint.reset();
    if (IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer)) {
        bottom->SetStamina(charactersState.BottomCharacterStamina);
        bottom->SetIsNeverMiss(charactersState.IsNeverMiss_BottomCharacter);
    }
    if (IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer)) {
        top->SetStamina(charactersState.TopCharacterStamina);
        top->SetIsNeverMiss(charactersState.IsNeverMiss_TopCharacter);
    }
    NewServeMatch();
}

void Judge::NewServeMatch()
{
    if (!_isMatchPlaying) {
        Grid::BugReporter().SendAutoReport("NewServeMatch is called outside of match");
        return;
    }
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (!bottom || !top) {
        return;
    }
    IMatchRecorder& recorder = IMatchRecorder::Current();
    recorder.OnBeforeNewServe();
    // The waiting serve is the one that opens now; left pending it would open another.
    _transition.StopNewServe();
    // Has to come before the state is captured, so that the event carries the stamina from the end
    // of the last point and not what was regained since.
    ForgetPause();

    NewServeEventArgs args;
    // Captured before the referee and the statistics move on to this serve. Given to the other
    // overload, these two values let the same point be played again.
    args.BeforeNewServeJudgeState = GetJudgeFrameFullScore();
    args.BeforeNewServeCharactersState = {bottom->Stamina(), top->Stamina(), bottom->IsNeverMiss(), top->IsNeverMiss()};

    _isServeWaitAfterScore = false;
    _afterScoreServeWaitTimer = 0.0f;
    bottom->SetServeMode(IsBottom(ServeSide()));
    top->SetServeMode(IsTop(ServeSide()));
    bool isFree = IsFreePractice(_matchType);
    IFreeHitsMode& freeHits = IFreeHitsMode::Current();
    // PlacePlayers is asked in free practice alone. When it has placed both, or a recording moves
    // them, putting them at the start points would undo that.
    if (!(isFree && freeHits.PlacePlayers()) && !recorder.IsPlayingAnimations()) {
        bottom->PlaceAt(BottomSideStartPoint());
        top->PlaceAt(TopSideStartPoint());
    }
    _isPreGoalEventSent = false;
    _isServing = !isFree || freeHits.IsUseServeMode();
    // In this lesson _isServing stays true and just the referee gets false; free practice without
    // serves turns both off.
    bool isSliceLesson = IsLesson(_matchType) && _currentOrPreviousMatch->TutorialType == TutorialType::SwipeSlice;
    _referee.StartServe(ServeSide(), _isServing && !isSliceLesson);
    _statistics->OnNewServe(ServeSide(), recorder.CurrentFrameNumber(), _currentOrPreviousMatch->IsNetworked);

    args.ServeSide = ServeSide();
    args.Score = _score;
    args.GoalReason = _statistics->LastGoalReason;
    args.PreServeAnnouncement = _matchLogic->GetServeAnnouncement();
    args.LastBallStatusType = _matchLogic->LastBallStatus();
    // Counted from zero: a total of 1 gives 0, so it is read after OnNewServe.
    args.ServeIndex = _statistics->TotalServeCount - 1;
    NewServeStarted.Invoke(args);
    RaiseUpdate(PlayerCourtSides::None);
    _difficulty->OnNewServe();
    bottom->SetIsTakingCommands(true);
    if (IsBottom(ServeSide()) && !isFree && !_currentOrPreviousMatch->IsReplay()) {
        bottom->PrepareServeGame();
    }
    Log::Write(LogCategory::Match, "New serve. Score {0}:{1}.  {2} player serves", _score.BottomPlayerScore(),
               _score.TopPlayerScore(), IsTop(ServeSide()) ? "Top" : "Bottom");
}

/// What happens between two points, and how long it takes, depends on what is shown. The next one must not: it begins
/// with its own part of the match's random numbers, and nobody has rested meanwhile.
void Judge::ForgetPause()
{
    constexpr int mostDraws = 1000; // in one point
    // EndServe fills this in scored matches, so a first serve, a lesson or free practice goes on
    // with its numbers and stamina untouched.
    if (!_staminaAfterPoint) {
        return;
    }
    auto [bottom, top] = *std::exchange(_staminaAfterPoint, std::nullopt);
    // Needs no null check, because NewServeMatch returns before this call when a player is
    // missing.
    GetPlayer(PlayerCourtSides::BottomPlayer)->SetStamina(bottom);
    GetPlayer(PlayerCourtSides::TopPlayer)->SetStamina(top);
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    // Skipping ahead gives the same numbers on every device only if the generator has the match's
    // own seed.
    if (int32_t seed = _currentOrPreviousMatch->RngSeed; random.Seed() != seed) {
        random = RandomGenerator(seed);
    }
    // Each point has a block of 1000 draws: after 3 serves it goes on at 3000, however many the
    // pause has used. A point that drew more would run into the next block.
    random.SkipTo(mostDraws * _statistics->TotalServeCount);
    // The shared generator and, through it, the agents are seeded from this place too, so they
    // depend on the match seed and the number of serves, not on the pause.
    UniformRandom::Shared().SetSeed(random.Branch().Seed());
    for (PlayerCourtSides side : BothSides) {
        GetPlayer(side)->SeedAgent(UniformRandom::Shared().Seed());
    }
}

void Judge::InterruptServe(float delay)
{
    if (!_referee.IsServeJudged()) {
        _referee.IsSecondServe = false; // it was good: the next one is a first serve again
    }
    // The second-serve flag must be settled by now, since AdvanceToNextServe leaves the logic
    // alone while it is set.
    EndServe(PlayerCourtSides::None, false, delay);
}

void Judge::EndServe(PlayerCourtSides goalSide, bool isMatchEnd, float tutorialDelay)
{
    // Taken before AdvanceToNextServe, which may change the serving side: listeners learn who
    // served this point, although the next server is already chosen when the event is raised.
    ServeEndEventData data{ServeSide(), goalSide};
    _referee.EndPoint();
    const IMatchPlayer* bottomPlayer = GetPlayer(PlayerCourtSides::BottomPlayer);
    const IMatchPlayer* topPlayer = GetPlayer(PlayerCourtSides::TopPlayer);
    // Read before the players walk and rest; ForgetPause gives these values back when the next
    // point opens.
    if (bottomPlayer && topPlayer && IsScored(_matchType)) {
        _staminaAfterPoint = {bottomPlayer->Stamina(), topPlayer->Stamina()};
    }
    AdvanceToNextServe();
    _isServeWaitAfterScore = true;
    StartAfterServeCharacterMotion(isMatchEnd);
    if (IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer)) {
        bottom->SetIsTakingCommands(false);
    }
    // The tutorialDelay counts in lessons alone. Elsewhere the wait is 1 for a simulation or a bot
    // account that plays between devices, and 2 for the rest.
    if (!isMatchEnd) {
        const IMatchSession& session = IMatchSession::Current();
        if (IsLesson(_matchType)) {
            if (session.IsStartNewServeAfterGoal()) {
                _transition.StartAutomatic(tutorialDelay);
            }
        } else if (session.IsSimulation() || session.IsRtBotAccount()) {
            _transition.StartAutomatic(1.0f);
        } else if (!IMatchPresentation::Current().IsCameraCloseUpInProgress()) {
            // During a close-up no serve is scheduled here; it can still come when both players
            // have reached their places, or when the pause is interrupted.
            _transition.StartAutomatic(2.0f);
        }
    }
    ServeEnd_E.Invoke(data);
}

// Free practice and lessons get new logic after each point, so nothing carries over from one to
// the next. In other matches the logic moves on, except when a second serve is due and the same
// player has to serve again.
void Judge::AdvanceToNextServe()
{
    if (IsFreePractice(_matchType)) {
        _matchLogic = IFreeHitsMode::Current().CreateMatchLogic();
    } else if (IsLesson(_matchType)) {
        _matchLogic = _currentOrPreviousMatch->CreateMatchLogic();
    } else if (!IsSecondServeNow()) {
        _matchLogic->AdvanceToNextServe(_score);
    }
}

void Judge::StartAfterServeCharacterMotion(bool isMatchEnd)
{
    const CourtAreas* court = CourtAreas::Current();
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    if (!court || !bottom || !top) {
        return;
    }
    // To the net to shake hands, or a metre behind where they start the next point.
    constexpr Vector3 oneMetre = Vector3::Forward();
    // Forward points from the bottom player towards the top one, so taking a metre away here and
    // adding it below moves each back on his own side. At the end of the match they stop two
    // metres apart, with the centre between them.
    bottom->WalkTo((isMatchEnd ? court->CourtCenterPoint.Position() : BottomSideStartPoint()) - oneMetre);
    top->WalkTo((isMatchEnd ? court->CourtCenterPoint.Position() : TopSideStartPoint()) + oneMetre);
}

// Called for a player who has arrived. The serve starts when the other one stands still too, so
// the later arrival sets it off; after the last point neither does.
void Judge::OnTransitionToServePointMotionEnd(PlayerCourtSides side)
{
    const IMatchPlayer* other = GetPlayer(Invert(side));
    if (_isServeWaitAfterScore && !_isMatchEndTransition && other && !other->IsMoving()) {
        _transition.StartNewServe(1.0f);
    }
}

// Cuts the pause after a point short. During its first second a net shot or the end of the match
// cannot be skipped: a call at 0.4 does nothing, one at 1.0 goes through. After that second the
// end of the match is completed at once, and any other pause is shortened.
void Judge::InterruptNewServeTransition()
{
    constexpr float skipDelay = 1.0f;
    if (!_isMatchPlaying || !_isServeWaitAfterScore) {
        return;
    }
    if (_afterScoreServeWaitTimer < skipDelay) {
        bool isNetShot = _statistics->CurrentServeStatistics->GoalReason == GoalReasonTypes::NetShot;
        if (isNetShot || _isMatchEndTransition) {
            return;
        }
    } else if (_isMatchEndTransition) {
        if (_matchEnd.IsRunning()) {
            // Stopped first, so that the routine cannot go on and end the match a second time.
            _matchEnd.Stop();
            EndMatch(_matchLogic->GetLeadingPlayer(_score), false, false, false);
        }
        return;
    }
    // With the next serve already on its way there is nothing left to shorten.
    if (!_transition.IsNewServePending()) {
        // Stored for the fixed-step handler and not run here. The lambda holds a bare this, so the
        // Judge must still exist when it is called.
        Grid::FixedStepRoutinesHandler()->InteruptTransitionActionToExecute = [this] { InterruptTransition(0.1f); };
        ForceInterraptTransition_E.Invoke();
    }
}

void Judge::Frame()
{
    if (_isMatchReadyToPlay) {
        return;
    }
    // Such a replay sets the step length itself, and writing it here would overwrite that in each
    // frame.
    if (!IMatchRecorder::Current().IsSettingStepLength()) {
        // Rated matches are played again elsewhere, in steps of the usual length.
        bool isFiner = _timeScaleFixedDeltaTimeMultiplyer && _isMatchPlaying && !IsRatedMatchType(_matchType);
        // When time stands still the scale would be 0 and so would the step, so 1 is used instead.
        float scale = isFiner && Time::TimeScale() > 0.0f ? Time::TimeScale() : 1.0f;
        // At time scale 0.5 a usual step of 0.02 becomes 0.01, which keeps the number of steps per
        // real second the same in slow motion.
        Time::SetFixedDeltaTime(_fixedDeltaTime * scale);
    }
}

void Judge::FixedStep()
{
    if (_isMatchReadyToPlay || !_isMatchPlaying) {
        return;
    }
    // Counted in steps, not frames: a timed race must end at the same ball on every device.
    float step = Time::FixedDeltaTime();
    _statistics->FullMatchDuration += step;
    // Duration leaves out the time without a ball, whereas FullMatchDuration has the pauses in it.
    if (CurrentBall()) {
        _statistics->Duration += step;
    }
    if (_isServeWaitAfterScore) {
        _afterScoreServeWaitTimer += step;
    }
    // The clocks above run on in such a replay, but serve time, coming goals and the time limit
    // are not worked out again.
    if (IMatchRecorder::Current().IsPlayingAnimations()) {
        return;
    }
    if (ServeStatisticsData* serve = _statistics->CurrentServeStatistics.get()) {
        serve->ServeDuration += step;
    }
    DetectPreGoal();
    // Once time is up the remainder stays at or below 0 in the steps that follow, so an end that
    // is already under way must not be started again.
    if (_matchLogic->HasTimeLimit() && _matchLogic->GetRemainingTime(*_statistics) <= 0.0f && !_isMatchEndTransition) {
        _matchEnd.Start(TimeLimitRoutine());
    }
}

// The state of a serve.

JudgeFrameFullScore Judge::GetJudgeFrameFullScore() const
{
    // A snapshot from which a point can be played again. ApplyJudgeFrameFullScore takes type,
    // score and second serve from it and hands the whole frame to the match logic; _isServing is
    // not put back, since NewServeMatch works it out afresh.
    JudgeFrameFullScore frame;
    frame.MatchType = _lastMatchType;
    frame.TieBreakPhase = _matchLogic->TiebreakPhase();
    frame.BallGroundTouchCount = BallGroundTouchCount();
    frame.ServeSide = ServeSide();
    frame.LastHitSide = LastShotFromSide();
    frame.IsServing = _isServing;
    frame.IsSecondServeNow = IsSecondServeNow();
    frame.Score = ScoreFullSerializable(_score);
    frame.LastScore = ScoreFullSerializable(_matchLogic->LastScore());
    frame.LastBallStatus = _matchLogic->LastBallStatus();
    frame.LastBallPlayer = _matchLogic->LastBallPlayer();
    frame.MatchPhase = _matchLogic->MatchPhase();
    return frame;
}

void Judge::ApplyJudgeFrameFullScore(const JudgeFrameFullScore& frame)
{
    _matchType = frame.MatchType;
    // Sets the state of the logic that is there and creates none, so _matchLogic must already be
    // the one for this match.
    _matchLogic->SetMatchLogisState(frame);
    _referee.IsSecondServe = frame.IsSecondServeNow;
    _score = frame.Score;
}

void Judge::ResetMatchModifiers()
{
    for (PlayerCourtSides side : BothSides) {
        if (IMatchPlayer* player = GetPlayer(side)) {
            player->ResetModifiers();
        }
    }
}

void Judge::Reset()
{
    IMatchPlayer* bottom = GetPlayer(PlayerCourtSides::BottomPlayer);
    IMatchPlayer* top = GetPlayer(PlayerCourtSides::TopPlayer);
    // Nobody is found before the first match or after an earlier Reset, and then there are no
    // skills to give back.
    if (bottom && top) {
        bottom->StopServing();
        top->StopServing();
        _parametrsModifier->RestoreOriginalCharacterParams(*bottom, *top); // of a match that never ended
    }
    // Both are stopped before players and statistics go, so that no waiting serve or match end
    // comes upon a match that is gone.
    _transition.Stop();
    _matchEnd.Stop();
    _bottomPlayer = nullptr;
    _topPlayer = nullptr;
    _score.Reset();
    _statistics = nullptr;
    // Never null, because GetJudgeFrameFullScore and others use the logic without a check.
    _matchLogic = std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::BottomPlayer);
    _referee = {};
    _staminaAfterPoint.reset();
    _isStartRequested = false;
    _isMatchPlaying = false;
    _isServing = false;
    _isServeWaitAfterScore = false;
    _isMatchEndTransition = false;
    _isPreGoalEventSent = false;
    _afterScoreServeWaitTimer = 0.0f;
    _subscriptions.clear();
    _difficulty->Reset();
}

void Judge::ResetState()
{
    // Done here and not in Reset: StartMatch calls Reset shortly before OnMatchStart reads this
    // switch, and would lose the choice made for the match.
    _parametrsModifier->IsModifyParametrs = false;
    _isMatchReadyToPlay = false;
    Reset();
}

} // namespace Orvanne::Kestrune
