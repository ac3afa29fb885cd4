#include "game/replay/CameraAnimationController.h"

#include "engine/data/Format.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/cameras/CameraController.h"
#include "game/cameras/CameraPointController.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/BallView.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/Court.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/Occasion.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/InstantAnimationReplayController.h"
#include "game/replay/MatchHighlightController.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CameraAnimationController> cameraAnimationControllerType;

ProcessState<Ref<CameraAnimationController>> currentController;

/// Whoever films a replay waits a second: the picture holds, then it begins.
constexpr float ReplayDelay = 1.0f;

InstantAnimationReplayController* InstantReplay()
{
    GameRecorder* recorder = Grid::GMR();
    return recorder && recorder->IsRecording() ? recorder->InstantReplay() : nullptr;
}

} // namespace

CameraAnimationController::CameraAnimationController() = default;
CameraAnimationController::~CameraAnimationController() = default;

CameraAnimationController* CameraAnimationController::Current()
{
    return currentController->Get();
}

void CameraAnimationController::Created()
{
    *currentController = this;
}

void CameraAnimationController::Enabled()
{
    Listen(Judge::MatchStarted, &CameraAnimationController::OnMatchStart);
    Listen(Judge::MatchRestarted, &CameraAnimationController::OnMatchStart);
    Listen(Judge::MatchEnded, &CameraAnimationController::OnMatchEnd);
    Listen(Judge::NewServeStarted, &CameraAnimationController::OnNewServe);
    Listen(Grid::Reset_e, &CameraAnimationController::Reset);
}

// The match.

void CameraAnimationController::OnMatchStart(const MatchStartEventArgs& args)
{
    _triggers.clear();
    _closeUpPause = _instantReplayPause = _rivalPause = 0;
    _matchSeed = args.Seed();
    if (args.Matchtype() == MatchTypes::Tutorial || args.MatchInfo->IsNetworked || !IsCloseUpCameraEnabled()) {
        return;
    }
    _closeUps.clear();
    for (const auto& sequence : _data.CameraMotionSequences) {
        sequence->Timer = 0.0f;
        if (sequence->IsCommon) {
            _closeUps.push_back(sequence);
        }
    }
    _random.SetSeed(_matchSeed);
    if (!_closeUps.empty()) { // every match begins with another one
        std::rotate(_closeUps.begin(), _closeUps.begin() + _random.Range(0, static_cast<int>(_closeUps.size())),
                    _closeUps.end());
    }
    _shownStrokes.clear();
    _wasAce = false;

    auto follow = [this](auto& event, auto handler) { _triggers.push_back(event.Add(std::move(handler))); };
    follow(Court::CourtTouching,
           [this](CourtTouchingEventArgs& touch) { touch.Cancel |= _sequence && !_sequence->IsInRally(); });
    if (args.IsReplay()) {
        return; // it has its own shots
    }
    follow(Judge::GoalScored, [this](const GoalEventArgs& goal) { OnGoal(goal); });
    follow(CharacterMotion::CharacterMoveTo_E,
           [this](const CharacterMoveToEventArgs& move) { OnMoveTo(move.PlayerCourtSide); });
    follow(CharacterAutoAdjustment::AutoAdjustment_E,
           [this](const AutoAdjustmentEventArgs& plan) { OnAutoAdjustment(plan); });
    follow(AnimatedMovementSystem::ShotAnimationStart_E, [this](const ShotAnimationEventArgs& stroke) {
        if (IsTop(stroke.CourtSide)) {
            InvokeTrigger(CameraTriggerType::OpponentShotAnimationStart);
        }
    });
    follow(MatchHighlightController::MatchReviewAdvice_E, [this](const auto&) { _isInstantReplayBlocked = true; });
}

void CameraAnimationController::OnMatchEnd()
{
    StopCameraMotion(false, true);
    _triggers.clear();
}

void CameraAnimationController::Reset()
{
    StopCameraMotion(false, true);
    _triggers.clear();
}

void CameraAnimationController::OnNewServe()
{
    _delayed = nullptr;
    StopCameraMotion(true, false);
    for (int* pause : {&_closeUpPause, &_instantReplayPause, &_rivalPause}) {
        *pause = std::max(*pause - 1, 0);
    }
    _isInstantReplayBlocked = false;
}

bool CameraAnimationController::IsCloseUpCameraEnabled()
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    return !player || player->Hints.Settings.IsCloseUpCameraEnebled;
}

// What lets a shot begin.

void CameraAnimationController::OnGoal(const GoalEventArgs& goal)
{
    const Character& player = *Grid::JDG()->BottomPlayer();
    const ServeStatisticsData* serve = goal.ServeStatistics.get();
    if (IsBottom(goal.GoalOfPlayer)) {
        bool isSeen = !player.IsInAvoidingArea();
        if (isSeen && !goal.IsMatchBall && serve && serve->IsWinner()) {
            TryInvokeInstantReplayTrigger(false);
        }
        if (isSeen && goal.GoalReason != GoalReasonTypes::NetShot) {
            InvokeTrigger(CameraTriggerType::Goal);
        } else if (goal.IsMatchBall) {
            InvokeTrigger(CameraTriggerType::AfterGoalMotion);
        }
    } else if (IsTop(goal.GoalOfPlayer) && serve && !serve->BallHitStatistics.empty()) {
        Vector3 passed = Grid::BM()->BallPlayerXYDistanceByZEquals();
        if (serve->BallHitStatistics.back().ShotType == ShotTypes::Lob && passed.y > 2.3f && passed.x < 3.0f) {
            InvokeTrigger(CameraTriggerType::LobLoose);
        }
    }
}

void CameraAnimationController::OnMoveTo(PlayerCourtSides side)
{
    const Judge& judge = *Grid::JDG();
    if (!judge.IsServeWaitAfterScore()) {
        return;
    }
    if (judge.IsMatchEndTransition()) {
        bool isWon = IsBottom(judge.MatchLogic().GetLeadingPlayer(judge.Score())) &&
                     judge.CurrentAndLastMatchType() != MatchTypes::Training;
        InvokeTrigger(isWon ? CameraTriggerType::WinMatchEnd : CameraTriggerType::LoseOrNeutralMatchEnd);
    } else if (IsBottom(side) && (IsBottom(judge.MatchStatistics()->LastGoalSide) || _rivalPause == 0)) {
        InvokeTrigger(CameraTriggerType::AfterGoalMotion);
    }
}

void CameraAnimationController::OnAutoAdjustment(const AutoAdjustmentEventArgs& plan)
{
    const Ball* ball = Grid::BM()->CurrentBall();
    if (!ball || !ball->HitInfo() || !ball->Parametrs()) {
        return;
    }
    bool isServe = ball->HitInfo()->ShotType == ShotTypes::Serve;
    if (IsTop(plan.CourtSide)) {
        bool isLost = !plan.AdjustmentParametrs->IsAutoAdjustmentSuccessful() && !ball->IsBallFlyingOutOrHittingNet() &&
                      ball->DistanceToNearestCourtLine() < 0.5f;
        if (isLost && !isServe) {
            InvokeTrigger(CameraTriggerType::BallHitBeforeGoal);
        } else if (isLost && !std::exchange(_wasAce, true)) {
            InvokeTrigger(CameraTriggerType::BallHitBeforeAce);
        }
    } else if (!ball->HitInfo()->IsBallFlyingToTargetArea && !ball->Parametrs()->IsInCurrentBounceNetHit() &&
               ball->DistanceToCourtLines() < 0.2f && _instantReplayPause < 1 &&
               (!isServe || Grid::JDG()->IsSecondServeNow())) {
        InvokeTrigger(CameraTriggerType::CloseBallMiss);
    }
}

bool CameraAnimationController::IsBeforePerfectStroke() const
{
    constexpr float aMoment = 0.05f;
    const Judge* judge = Grid::JDG();
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    if (!judge || !judge->BottomPlayer() || judge->IsReplaying() || !ball || !ball->HitInfo() ||
        !IsTop(ball->HitInfo()->ShotFromCourtSide)) {
        return false;
    }
    const auto& planned = judge->BottomPlayer()->GameBehaviour().NextShotPoint();
    return planned && planned->IsPerfectSwipe() && ball->TimeToReturnHit() > 0.0f && ball->TimeToReturnHit() <= aMoment;
}

// Choosing.

void CameraAnimationController::InvokeTrigger(CameraTriggerType trigger)
{
    if (_sequence && _sequence->IsInRally() && _sequence->TriggerType != trigger) {
        StopCameraMotion(false, false); // what comes now matters more
    }
    std::shared_ptr<CameraMotionSequence> sequence = GetNextCameraMotionSequenceForTrigger(trigger);
    if (!sequence) {
        return;
    }
    if (CanPlayMotionSequence(*sequence)) {
        PlayCameraMotionSequence(sequence, true);
        if (_sequence == sequence) {
            sequence->Timer = Time::RealtimeSinceStartup();
            if (trigger == CameraTriggerType::AfterGoalMotion && IsTop(Grid::JDG()->MatchStatistics()->LastGoalSide)) {
                _rivalPause = 5;
            }
        }
    } else if (sequence->CanBeDelayed && sequence != _sequence) {
        _delayed = sequence;
    }
}

std::shared_ptr<CameraMotionSequence>
CameraAnimationController::GetNextCameraMotionSequenceForTrigger(CameraTriggerType trigger)
{
    if (CustomAnimationType != CameraAnimationType::None) {
        std::shared_ptr<CameraMotionSequence> sequence = _data.GetCameraMotionOfType(CustomAnimationType);
        return sequence && sequence->TriggerType == trigger ? sequence : nullptr;
    }
    if (trigger == CameraTriggerType::InstantReplay) {
        return ChooseInstantReplay();
    }
    // Common ones take turns.
    float now = Time::RealtimeSinceStartup();
    for (auto next = _closeUps.begin(); next != _closeUps.end(); ++next) {
        std::shared_ptr<CameraMotionSequence> sequence = *next;
        bool isRested = sequence->Timer == 0.0f || sequence->Timer + _data.TimerCountdownToRepeatSequence <= now;
        if (sequence->TriggerType == trigger && isRested && CanPlayMotionSequence(*sequence)) {
            std::rotate(next, next + 1, _closeUps.end());
            return sequence;
        }
    }
    const Judge& judge = *Grid::JDG();
    bool isLeagueWon = Occasion::IsLeagueVictory(*judge.CurrentOrPreviousMatch(), PlayerCourtSides::BottomPlayer);
    auto isDue = [&](const CameraMotionSequence& sequence) {
        switch (sequence.AnimationType) {
        case CameraAnimationType::Congratulation: // who has won his league waves to everybody
            return isLeagueWon;
        case CameraAnimationType::WinMatchBottomCharacter:
            return !isLeagueWon;
        case CameraAnimationType::Crowd: // and the stands are shown as soon as he has
            return isLeagueWon && judge.CheckScoreForMatchEnd();
        case CameraAnimationType::TopDown:
            return judge.CheckScoreForMatchEnd();
        default:
            return true;
        }
    };
    for (const auto& sequence : _data.CameraMotionSequences) {
        if (!sequence->IsCommon && sequence->TriggerType == trigger && isDue(*sequence)) {
            return _data.ForMatch(*sequence, _matchSeed);
        }
    }
    return nullptr;
}

/// From the side on which the stroke was played, if the stands leave room there; now and then from the front.
std::shared_ptr<CameraMotionSequence> CameraAnimationController::ChooseInstantReplay()
{
    const ServeStatisticsData* serve = Grid::JDG()->MatchStatistics()->CurrentServeStatistics.get();
    if (!serve || serve->BallHitStatistics.empty()) {
        return nullptr;
    }
    const BallHitStatisticsData& hit = serve->BallHitStatistics.back();
    const CourtAreas& court = *CourtAreas::Current();
    std::shared_ptr<CameraMotionSequence> right = _data.GetCameraMotionOfType(CameraAnimationType::InstantReplayRight);
    std::shared_ptr<CameraMotionSequence> left = _data.GetCameraMotionOfType(CameraAnimationType::InstantReplayLeft);
    if (!hit.IsShotFromRight()) {
        std::swap(left, right);
    }
    bool isFromFront = _random.Value() < 0.3f;
    for (const auto& side : {right, left}) {
        const auto* motion = side ? dynamic_cast<const FollowCameraMotion*>(side->Sequnce.front().get()) : nullptr;
        float x = motion ? motion->FollowOffset.x + hit.ShotStartCharacterPos.x : 0.0f;
        if (motion && !isFromFront && court.LeftCameraAnimationLimit() < x && x < court.RightCameraAnimationLimit()) {
            return side;
        }
    }
    return _data.GetCameraMotionOfType(CameraAnimationType::InstantReplay);
}

bool CameraAnimationController::CanPlayMotionSequence(const CameraMotionSequence& sequence) const
{
    constexpr int32_t worthAnyPause = 70;
    const Judge& judge = *Grid::JDG();
    const IMatchSession& session = IMatchSession::Current();
    if (_sequence || _motion || session.IsPlayerTaught() || !sequence.Sequnce.front()->CanStartMotion() ||
        (sequence.NotPlayInLowSettings && session.IsPictureSimple())) {
        return false;
    }
    if (sequence.NoUseDuringRunAnimation &&
        judge.BottomPlayer()->AnimatedMovementSystem().CurrentMovementState() == MovementState::Sprint) {
        return false;
    }
    if (CustomAnimationType != CameraAnimationType::None) {
        return true;
    }
    const ServeStatisticsData* serve = judge.MatchStatistics()->CurrentServeStatistics.get();
    if (sequence.IsInstantReplay()) {
        if (!serve || serve->BallHitStatistics.empty()) {
            return false;
        }
        using enum MovementState;
        constexpr MovementState rare[] = {Smash,
                                          OverheadForehand,
                                          OverheadBackhand,
                                          AdjustmentVolleyForehand,
                                          AdjustmenntTopspinForehand,
                                          DifficultStretchVolleyForehand,
                                          DifficultStretchVolleyBackhand,
                                          AdjustmentOverheadBackhand};
        MovementState stroke = serve->BallHitStatistics.back().ShotAnimation;
        bool isOrdinary =
            stroke <= TournamentCupWin && std::find(std::begin(rare), std::end(rare), stroke) == std::end(rare);
        return !(isOrdinary && _instantReplayPause > 0) &&
               std::find(_shownStrokes.begin(), _shownStrokes.end(), stroke) == _shownStrokes.end();
    }
    int32_t score = serve ? MatchHighlightController::CalculateServeScore(*serve) : 0;
    bool isWorthIt = !sequence.HighlightThreshold || *sequence.HighlightThreshold <= static_cast<float>(score);
    int nextStroke = serve ? static_cast<int>(serve->BallHitStatistics.size()) + 1 : 1;
    return isWorthIt && nextStroke >= sequence.FirstStroke &&
           (!sequence.IsCommon || _closeUpPause < 1 || score >= worthAnyPause);
}

// Showing.

void CameraAnimationController::PlayCameraMotionSequence(std::shared_ptr<CameraMotionSequence> sequence, bool isRecord)
{
    const Judge& judge = *Grid::JDG();
    const ServeStatisticsData* serve =
        judge.MatchStatistics() ? judge.MatchStatistics()->CurrentServeStatistics.get() : nullptr;
    const InstantAnimationReplayController* replay = InstantReplay();
    if (replay && serve && !serve->BallHitStatistics.empty()) {
        const BallHitStatisticsData& last = serve->BallHitStatistics.back();
        InstantAnimationReplayParams params = replay->LastGoalInstantReplayParams(last);
        bool isSlow = judge.CurrentAndLastMatchType() == MatchTypes::Training &&
                      replay->IsThereSlowMoInReplay(params.StartFrame, params.EndFrame);
        if (isSlow || last.IsSliced) {
            return;
        }
    }
    sequence->Reset();
    sequence->IsRecord = isRecord;
    if (sequence->IsInstantReplay()) {
        _lastInstantReplayType = sequence->AnimationType;
        _instantReplayPause = 1;
    } else if (sequence->IsCommon && !sequence->IsInRally()) {
        _closeUpPause = 2;
    }
    _sequence = std::move(sequence);
    if (_sequence->IsInstantReplay() || _sequence->TriggerType == CameraTriggerType::LobLoose) {
        _sequence->ExecutionDelay = ReplayDelay;
    } else {
        _sequence->MotionInitializer = CreateCameraMotionInitializer();
        ExecuteCameraMotionSequence();
    }
}

void CameraAnimationController::StartDelayedReplay()
{
    const ServeStatisticsData* serve = Grid::JDG()->MatchStatistics()->CurrentServeStatistics.get();
    InstantAnimationReplayController* replay = InstantReplay();
    if (!replay || !serve || serve->BallHitStatistics.empty() || _sequence->Sequnce.size() < 2) {
        _sequence = nullptr;
        return;
    }
    const BallHitStatisticsData& hit = serve->BallHitStatistics.back();
    InstantAnimationReplayParams params = replay->LastGoalInstantReplayParams(hit);
    replay->ReplayFrameRange(params);
    if (!replay->IsInstantReplay()) {
        _sequence = nullptr;
        return;
    }
    _sequence->Sequnce[0]->SetDuration(params.BeforeShotDuration);
    _sequence->Sequnce[1]->SetDuration(params.AfterShotDuration);
    _sequence->StartFrame = params.StartFrame + 1;
    _sequence->EndFrame = params.EndFrame;
    _shownStrokes.push_back(hit.ShotAnimation);
    _sequence->MotionInitializer = CreateCameraMotionInitializer();
    ExecuteCameraMotionSequence();
}

void CameraAnimationController::ExecuteCameraMotionSequence()
{
    _part = 0;
    StartMotion(_sequence->Sequnce.front());
    if (!_sequence->IsInRally()) {
        CameraAnimationStart_E.Invoke({*_sequence});
    }
}

void CameraAnimationController::StartMotion(const std::shared_ptr<BaseCameraMotion>& motion)
{
    Camera& camera = *Camera::Main();
    _motion = motion;
    if (float lens = Screen::IsPortrait() ? motion->Lens.x : motion->Lens.y; lens > 0.0f) {
        camera.SetFieldOfView(lens);
    }
    IMatchSession::Current().SetTimeScale(_sequence->IsInRally() ? 1.0f : motion->TimeScale);
    motion->StartMotion(camera.Transform(), _sequence->MotionInitializer, Scene());
}

void CameraAnimationController::Frame()
{
    if (!_triggers.empty() && IsBeforePerfectStroke()) {
        InvokeTrigger(CameraTriggerType::BeforeBallHit);
    }
    if (_sequence && _sequence->IsInRally() && IMatchSession::Current().IsPlayerTaught()) {
        StopCameraMotion(false, false); // now the coach has time in his hands
    }
    if (!_sequence) {
        return;
    }
    float seconds = Time::DeltaTime();
    if (!_motion) {
        _sequence->ExecutionDelay -= seconds;
        if (_sequence->ExecutionDelay <= 0.0f) {
            StartDelayedReplay();
        }
        return;
    }
    _motion->UpdateMotion(Camera::Main()->Transform(), Scene(), seconds);
    if (_sequence->IsInRally()) {
        Breathe();
    }

    Judge& judge = *Grid::JDG();
    bool isLast = _part + 1 == _sequence->Sequnce.size();
    MatchTypes type = judge.CurrentAndLastMatchType();
    if (isLast && IsCameraCloseUpInProgress() && _motion->TimeToEnd() <= 1.0f && type != MatchTypes::Tutorial &&
        type != MatchTypes::Replay && judge.IsServeWaitAfterScore()) {
        judge.ActivateMatchFadeTransition({0.3f, 0.3f, 0.5f, 0.5f});
    }
    if (!_motion->IsMotionEnd()) {
        return;
    }
    if (isLast) {
        EndSequence(false);
        return;
    }
    ++_part;
    const std::shared_ptr<BaseCameraMotion>& next = _sequence->Sequnce[_part];
    bool wasPlayed = !_sequence->PlayedParts || static_cast<int32_t>(_part) < *_sequence->PlayedParts;
    if (wasPlayed && next->CanStartMotion()) {
        StartMotion(next);
    } else {
        EndSequence(true);
    }
}

/// Gently down and up again: a sudden change would look like a fault, and cost the player more of his rhythm.
void CameraAnimationController::Breathe() const
{
    float depth = std::sin(Pi * Clamp01(_motion->TimeFromStart() / _motion->Duration()));
    IMatchSession::Current().SetTimeScale(Lerp(1.0f, _motion->TimeScale, depth * depth));
}

void CameraAnimationController::EndSequence(bool isCutShort)
{
    std::shared_ptr<CameraMotionSequence> ended = _sequence;
    StopCameraMotion(false, true);
    if (ended->IsInRally()) {
        return;
    }
    CameraAnimationEnd_E.Invoke({*ended});
    Judge& judge = *Grid::JDG();
    if (ended->InterruptMotionWhenSequenceEnds && judge.CurrentAndLastMatchType() != MatchTypes::Tutorial &&
        judge.IsServeWaitAfterScore() && !judge.IsMatchEndTransition() &&
        !IMatchSession::Current().IsNewServeHeldBack()) {
        // Serves begin in steps: else no replay could begin them so.
        Grid::FixedStepRoutinesHandler()->InteruptTransitionActionToExecute = [isCutShort] {
            Grid::JDG()->InterruptTransition(isCutShort ? 0.5f : 0.0f);
        };
    }
    if (auto delayed = std::exchange(_delayed, nullptr)) {
        PlayCameraMotionSequence(std::move(delayed), true);
    }
}

void CameraAnimationController::StopCameraMotion(bool isForced, bool isCalledBack)
{
    if (!_sequence) {
        return;
    }
    std::shared_ptr<CameraMotionSequence> stopped = std::exchange(_sequence, nullptr);
    if (InstantAnimationReplayController* replay = InstantReplay()) {
        replay->ForceEndInstantReplay();
    }
    if (std::exchange(_motion, nullptr)) {
        IMatchSession::Current().SetTimeScale(1.0f);
        if (isForced || !stopped->IsLeaveCameraAtMotionEndState) {
            ResetCamera();
        }
    }
    if (auto callback = std::exchange(stopped->SequenceEndCallback, nullptr); callback && isCalledBack) {
        callback();
    }
}

void CameraAnimationController::ResetCamera() const
{
    const Judge& judge = *Grid::JDG();
    auto* camera = Object().Get<CameraController>();
    const auto& match = judge.CurrentOrPreviousMatch();
    if (!camera || !match || match->IsComplete) {
        return;
    }
    if (judge.IsMatchEndTransition()) {
        // It drifts away from the two at the net.
        const SceneTransform& from = Camera::Main()->Transform();
        camera->SetCameraParams(
            {.Position = from.Position() + Vector3{0.0f, 0.5f, -0.5f}, .Rotation = from.Rotation(), .Duration = 30.0f});
    } else {
        camera->SetMatchCamera(judge.CurrentAndLastMatchType());
    }
}

// For others.

void CameraAnimationController::TryInvokeInstantReplayTrigger(bool isResetCooldown)
{
    Vector3 toRacket = CharacterGameBehaviour::LastBallRacketDiff();
    bool isMet = std::fabs(toRacket.x) < 0.5f && std::fabs(toRacket.y) < 0.4f && std::fabs(toRacket.z) < 0.8f;
    if (!isMet || _isInstantReplayBlocked || !InstantReplay()) {
        return;
    }
    if (isResetCooldown) {
        _instantReplayPause = 0;
    }
    InvokeTrigger(CameraTriggerType::InstantReplay);
}

CameraMotionSequence* CameraAnimationController::TryPlayCameraMotionSequence(CameraAnimationType type,
                                                                             std::function<void()> endCallback)
{
    std::shared_ptr<CameraMotionSequence> sequence = _data.GetCameraMotionOfType(type);
    if (sequence) {
        StopCameraMotion(false, false);
        PlayCameraMotionSequence(sequence, false);
        sequence->SequenceEndCallback = std::move(endCallback);
    }
    return sequence.get();
}

void CameraAnimationController::PlayBallCloseToPointMotionSequence(Vector3 target, float seconds)
{
    std::shared_ptr<CameraMotionSequence> sequence =
        _data.GetCameraMotionOfType(CameraAnimationType::TargetPositionClose);
    auto* motion = sequence ? dynamic_cast<MoveToPositionCameraMotion*>(sequence->Sequnce.front().get()) : nullptr;
    if (motion) {
        motion->CalcPosition = target;
        motion->CalcDuration = seconds + 0.1f;
        PlayCameraMotionSequence(sequence, false);
    }
}

CameraMotionSequence* CameraAnimationController::ReplayCameraMotionSequence(CameraAnimationType type,
                                                                            const CameraMotionInitializer& initializer,
                                                                            int32_t playedParts)
{
    std::shared_ptr<CameraMotionSequence> sequence = _data.GetCameraMotionOfType(type);
    if (sequence) {
        StopCameraMotion(false, false);
        sequence = _data.ForMatch(*sequence, _matchSeed);
        sequence->Reset();
        sequence->MotionInitializer = initializer;
        sequence->PlayedParts = playedParts;
        _sequence = sequence;
        ExecuteCameraMotionSequence();
    }
    return sequence.get();
}

std::string CameraAnimationController::GetLog() const
{
    auto nameOf = [](const std::shared_ptr<CameraMotionSequence>& sequence) {
        return sequence ? EnumName(sequence->AnimationType) : std::string();
    };
    std::string log = Format("Current motion sequence: {0}\nCurrent motion: {1}\n\nCommon motion sequences:\n",
                             nameOf(_sequence), _motion ? std::to_string(_part + 1) : std::string());
    for (const auto& sequence : _closeUps) {
        log += nameOf(sequence) + "\n";
    }
    log += Format("Delayed motion sequence: {0}\nIs common camera motion on cooldown: {1}\n"
                  "Is instant replay camera motion on cooldown: {2}\nInstant replay animations:\n",
                  nameOf(_delayed), _closeUpPause > 0, _instantReplayPause > 0);
    for (MovementState stroke : _shownStrokes) {
        log += EnumName(stroke) + "\n";
    }
    const Judge* judge = Grid::JDG();
    const auto serve = judge && judge->MatchStatistics() ? judge->MatchStatistics()->CurrentServeStatistics : nullptr;
    if (serve && !serve->BallHitStatistics.empty()) {
        log += "Last ball hit statistics:\n" + serve->BallHitStatistics.back().GetLog();
    }
    return log;
}

// What it films.

void CameraAnimationController::FixedStep()
{
    const Judge* judge = Grid::JDG();
    if (judge && judge->BottomPlayer() && judge->TopPlayer()) {
        _bottomSteps = {_bottomSteps.now, judge->BottomPlayer()->RootTransform().Position()};
        _topSteps = {_topSteps.now, judge->TopPlayer()->RootTransform().Position()};
    }
}

Vector3 CameraAnimationController::Steps::Drawn() const
{
    constexpr float farthest = 1.0f; // more is no step: somebody was put there
    return Distance(before, now) > farthest ? now : Lerp(before, now, Time::StepFraction());
}

CameraScene CameraAnimationController::Scene() const
{
    CameraScene scene{_bottomSteps.Drawn(), _topSteps.Drawn(), std::nullopt,
                      CourtAreas::Current()->CourtCenterPoint.Position()};
    if (const Ball* ball = Grid::BM()->CurrentBall()) {
        scene.Ball = ball->View().Transform().Position();
    }
    return scene;
}

CameraMotionInitializer CameraAnimationController::CreateCameraMotionInitializer() const
{
    CameraMotionInitializer from;
    const SceneTransform& camera = Camera::Main()->Transform();
    from.MatchCameraPosition = camera.Position();
    from.MatchCameraRotation = camera.Rotation().EulerAngles();
    const auto* cameras = Object().Get<CameraController>();
    auto take = [cameras](CameraTypes type, Vector3& position, Vector3& rotation) {
        if (const CameraPointController* point = cameras ? cameras->GetCameraPoint(type) : nullptr) {
            position = point->Transform().Position();
            rotation = point->Transform().Rotation().EulerAngles();
        }
    };
    take(CameraTypes::ViewerCourtCamera, from.AfterMatchCameraPosition, from.AfterMatchCameraRotation);
    take(CameraTypes::CentreCourtAfterMatchCamera, from.CentreCourtAfterMatchCameraPosition,
         from.CentreCourtAfterMatchCameraRotation);
    const Ball* ball = Grid::BM()->CurrentBall();
    if (ball && ball->HitInfo() && ball->Parametrs()) {
        from.FirstBouncePosition = ball->FistBouncePosition();
        from.HitStartPosition = ball->HitInfo()->StartPos;
        from.HitReturnPosition = ball->BallReturnPosition();
        Vector3 way = ball->HitInfo()->TargetPos - ball->HitInfo()->StartPos;
        from.HitDirectionRotation = Quaternion::LookRotation({way.x, 0.0f, way.z}).EulerAngles();
        from.UntilBallBounceDuration = std::max(ball->BounceTime() - ball->InFlightTime(), 0.0f);
    }
    return from;
}

} // namespace Orvanne::Kestrune
