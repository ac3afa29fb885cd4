// How the judge decides points: what the ball and the players do, and what follows from it.

#include "game/match/rules/Judge.h"

#include "game/core/Grid.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune {

Ball* Judge::CurrentBall() const
{
    const BallMotion* balls = Grid::BM();
    return balls ? balls->CurrentBall() : nullptr;
}

void Judge::OnHitBall(const HitBallEventArgs& args)
{
    if (_isServeWaitAfterScore) {
        return;
    }
    _isMatchReadyToPlay = false;
    _isServing = false;
    _referee.OnHit(args.ShotFromSide);
    RaiseUpdate(args.ShotFromSide);

    BallHitStatisticsData hit;
    hit.FrameNumber = IMatchRecorder::Current().CurrentFrameNumber();
    if (const IMatchPlayer* hitter = GetPlayer(args.ShotFromSide)) {
        hit.HittingCharacterPos = hitter->Position();
        hitter->DescribeHit(hit);
    }
    if (const IMatchPlayer* receiver = GetPlayer(Invert(args.ShotFromSide))) {
        hit.ReceivingCharacterPos_RecoveryEnd = receiver->Position();
    }
    _statistics->OnBallHit(args, std::move(hit));
    _transition.EndFade();
}

void Judge::OnBallOnGround(Vector3 position, bool isOnGroundCheck)
{
    PlayerCourtSides shotFromSide = LastShotFromSide();
    if (_isServeWaitAfterScore || shotFromSide == PlayerCourtSides::None) {
        return;
    }
    if (BallGroundTouchCount() > 0 && Grid::BM() && Grid::BM()->ForbidJudgeAddScore()) {
        Log::Write(LogCategory::Match, "Judge add point aborted");
        return;
    }
    // Where the shot was sent decides, not what rounding makes of it.
    const IMatchPlayer* hitter = GetPlayer(shotFromSide);
    if (const ShotPoint* shot = hitter ? hitter->ExecutedShotPoint() : nullptr) {
        if (Distance(shot->ActualPosition, position) <= 0.01f) {
            position = shot->ActualPosition;
        }
    }

    const CourtAreas& court = *CourtAreas::Current();
    Vector3 outOfHalf;
    Vector3 outOfServiceBox;
    Vector3 unused;
    PointReferee::Landing landing;
    landing.IsOnReceiversHalf = court.GetAreaByCourtSide(Invert(shotFromSide)).ContainsInAreaBoxWithBallMargin(position, outOfHalf);
    landing.IsOnOwnHalf = court.GetAreaByCourtSide(shotFromSide).ContainsInAreaBoxWithBallMargin(position, unused);
    landing.IsInServiceBox = GetTargetShotArea(ServeSide(), true).ContainsInAreaBoxWithBallMargin(position, outOfServiceBox);
    Vector3 outOfTargetArea = _referee.IsServeJudged() ? outOfServiceBox : outOfHalf;

    Apply(_referee.OnGround(landing, IsMissingShotPoint()));
    BallOnGroundScoreCheck_E.Invoke({position, outOfTargetArea, isOnGroundCheck});
    RaiseUpdate(shotFromSide);
}

void Judge::OnBallOutOfGame()
{
    if (!_isServeWaitAfterScore) {
        Apply(_referee.OnOutOfGame(IsMissingShotPoint()));
    }
}

void Judge::OnBallOnNetCollision()
{
    if (!_isServeWaitAfterScore) {
        Apply(_referee.OnNet());
    }
}

bool Judge::IsMissingShotPoint() const
{
    const Ball* ball = CurrentBall();
    const AdjustmentParametrs* plan = ball ? ball->AdjustmentParameters().get() : nullptr;
    const IMatchPlayer* receiver = GetPlayer(Invert(LastShotFromSide()));
    if (!plan || !plan->IsAutoAdjustmentSuccessful() || !receiver || ball->IsBallFlyingOutOrHittingNet()) {
        return false;
    }
    const ShotPoint* shot = receiver->NextShotPoint();
    return !shot || shot->ShotPointTiming == TimingState::TooLate;
}

void Judge::DetectPreGoal()
{
    const Ball* ball = CurrentBall();
    if (!ball || !ball->HitInfo() || _isPreGoalEventSent || _isServeWaitAfterScore) {
        return;
    }
    PlayerCourtSides hitter = ball->HitInfo()->ShotFromCourtSide;
    const IMatchPlayer* receiver = GetPlayer(Invert(hitter));
    if (!receiver) {
        return;
    }
    // The remote player has seen his own ball later: he may still get it.
    float farBehind = _currentOrPreviousMatch->IsNetworked && IsBottom(hitter) ? 2.0f : 0.5f;
    float behind = (ball->Position().z - receiver->Position().z) * (IsBottom(hitter) ? 1.0f : -1.0f);
    if (behind < farBehind || !receiver->HasGivenUpBall() || ball->IsBallFlyingOutOrHittingNet()) {
        return;
    }
    _isPreGoalEventSent = true;
    bool isInGameArea = CourtAreas::Current()->IsPositionInGameArea(ball->FistBouncePosition());
    for (Vector3 bounce : {ball->FistBouncePosition(), ball->SecondBouncePosition()}) {
        if (isInGameArea) {
            OnBallOnGround(bounce, false);
        } else {
            OnBallOutOfGame();
        }
    }
    PreGoal_E.Invoke({hitter});
}

void Judge::OnCommanderSet(const CommanderSetEventArgs& args)
{
    IMatchPlayer* player = GetPlayer(PlayerCourtSides::BottomPlayer);
    bool isHumanTakingOver = IsBottom(args.CourtSide) && args.OldCommanderType == CommanderTypes::PluginAI &&
                             args.NewCommanderType == CommanderTypes::Human;
    if (_isServing && IsBottom(ServeSide()) && isHumanTakingOver && player && !player->NextShotPoint() &&
        !player->ExecutedShotPoint()) {
        player->PrepareServeGame();
    }
}

void Judge::OnRecoveryStatus(const RecoveryStatusEventArgs& args)
{
    MatchSideData& side = _statistics->GetStatisticsForSide(args.CharacterSide);
    ++(args.IsMissingRecovery ? side.MissedRecovery : side.SuccessfulRecovery);
}

void Judge::OnCourtInput(CourtTouch touch)
{
    if (!_isMatchPlaying) {
        return;
    }
    switch (touch) {
    case CourtTouch::Tap: ++_statistics->TapCount; break;
    case CourtTouch::TapForShot: ++_statistics->TapForShotCount; break;
    case CourtTouch::Swipe:
        ++_statistics->SwipeCount;
        _statistics->LastSwipeTime = Time::Now();
        break;
    }
}

// A point.

void Judge::Apply(const std::optional<PointReferee::Decision>& decision)
{
    if (decision) {
        AddScore(decision->Winner, decision->Reason);
    }
}

void Judge::AddScore(PlayerCourtSides side, GoalReasonTypes reason)
{
    Log::Write(LogCategory::Match, "AddScore: {0} - {1}", side, reason);
    Ball* ball = CurrentBall();
    const HitInfo* lastShot = ball ? ball->HitInfo().get() : nullptr;
    _statistics->AddScore(side, reason, lastShot, lastShot && IsScoreFromNearNetArea(side, lastShot->StartPos));
    _referee.IsSecondServe = side == PlayerCourtSides::None;
    if (ball) {
        ball->SetIsScored(true);
    }
    if (IsSecondServeNow()) {
        _matchLogic->MissOnServeReset();
    } else {
        _matchLogic->AddPlayerScore(side, reason, lastShot ? lastShot->ShotTiming : TimingState::None, _score);
    }
    _isServeWaitAfterScore = true;
    OnGoalScored(side, reason, _statistics->CurrentServeStatistics);
    GoOnAfterGoal(side);
    _difficulty.UpdateMatchScore(side);
}

void Judge::OnGoalScored(PlayerCourtSides side, GoalReasonTypes reason, std::shared_ptr<ServeStatisticsData> serve)
{
    GoalEventArgs args{_currentOrPreviousMatch,        side, _score, reason, CheckScoreForMatchEnd(),
                       _matchLogic->LastBallStatus(), std::move(serve)};
    GoalScored.Invoke(args);
    _difficulty.OnGoal(args);
    IMatchRecorder::Current().AnalyzeGoalForMatchReview(args);
}

void Judge::GoOnAfterGoal(PlayerCourtSides side)
{
    if (!_isMatchPlaying) {
        return; // a listener has ended the match
    }
    if (CheckScoreForMatchEnd()) {
        _matchEnd.Start(MatchEndRoutine(_matchLogic->GetLeadingPlayer(_score)));
    } else {
        EndServe(side, false);
    }
}

void Judge::RaiseUpdate(PlayerCourtSides lastHitSide)
{
    JudgeUpdate_E.Invoke({ServeSide(), BallGroundTouchCount(), lastHitSide, _score, _isServing});
}

bool Judge::CheckScoreForMatchEnd() const
{
    return _matchType != MatchTypes::Free && _matchType != MatchTypes::Tutorial && _matchLogic->CheckScoreForMatchEnd(_score);
}

std::string Judge::GetScoreAsString() const
{
    const MatchInfo& match = *_currentOrPreviousMatch;
    return _matchLogic->GetScoreAsString(match.OpponentName(), match.PlayerData ? match.PlayerData->Name : std::string());
}

// Where serves and shots go.

bool Judge::IsServeFromRight() const
{
    return ServeSideRule == ServeSideRules::RightSide ||
           (ServeSideRule == ServeSideRules::NormalGame && _matchLogic->ShouldServeFromRight());
}

Kestrune::ServePlaces Judge::ServePlaces() const
{
    return {*CourtAreas::Current(), ServeSide(), IsServeFromRight()};
}

bool Judge::IsBallPosInTargetArea(Vector3 target, PlayerCourtSides shotFromSide, bool isServe) const
{
    Vector3 outside;
    return GetTargetShotArea(shotFromSide, isServe).ContainsInAreaBoxWithBallMargin(target, outside);
}

Vector3 Judge::CorrectMovePointWithServeAreaIfNeeded(Vector3 target, PlayerCourtSides side, bool isNextShotPointExist,
                                                     bool& isMotionAllowed) const
{
    if (!_isServing || _matchType == MatchTypes::Free || (isNextShotPointExist && IsBottom(ServeSide()))) {
        return target;
    }
    std::optional<Vector3> corrected = ServePlaces().CorrectMovePoint(target, side, isNextShotPointExist);
    isMotionAllowed = corrected.has_value();
    return corrected.value_or(target);
}

bool Judge::IsScoreFromNearNetArea(PlayerCourtSides side, Vector3 position)
{
    const CourtAreas* court = CourtAreas::Current();
    if (!court || side == PlayerCourtSides::None) {
        return false;
    }
    const Area& left = IsBottom(side) ? court->BottomLeftArea : court->TopLeftArea;
    const Area& right = IsBottom(side) ? court->BottomRightArea : court->TopRightArea;
    return left.Contains(position) || right.Contains(position);
}

bool Judge::IsBallOutOfBounds() const
{
    if (CurrentBall()) {
        return false;
    }
    for (PlayerCourtSides side : BothSides) {
        const IMatchPlayer* player = GetPlayer(side);
        GameStates state = player ? player->GameState() : GameStates::NotInGame;
        if (state == GameStates::ServePreparation || state == GameStates::Serve || state == GameStates::PrepareReceiveServe) {
            return false;
        }
    }
    return true;
}

} // namespace Orvanne::Kestrune
