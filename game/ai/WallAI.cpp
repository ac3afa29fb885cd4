/*
 * Plays one side of the court by simple rules instead of learned ones. While enabled it listens to
 * Judge and to the characters: a hit from the other side makes it plan where its return goes, its
 * own hit sends it to a recovery point after a delay, and a new serve on its side may start the
 * serve routine. Public settings choose the kinds of shot and recovery points. In free practice
 * these come from markers, which are made when the match starts and destroyed when it ends.
 */
#include "game/ai/WallAI.h"

#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/tables/GameConfig.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IFreeHitsMode.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/PracticeMarker.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<WallAI> wallAIType;

/// Which random choice: one moment may need several.
enum Chance
{
    // The values go into the number of the random branch below, so changing their order changes
    // what is drawn.
    ShotTarget,
    ShotSide,
    RecoveryPlace
};

bool IsLikely(Chance choice, float moreThan = 0.5f)
{
    // Each choice has its own branch: target 100, side 101, recovery 102. So target and side,
    // chosen in the same moment, don't share a draw. A higher `moreThan` makes a yes rarer.
    return Grid::GameplayRandomGenerator().Branch(100 + choice).Value() > moreThan;
}

} // namespace

void WallAI::SetInCommand(bool isInCommand)
{
    // Stops first, so that a serve or recovery still waiting from the earlier state doesn't act in
    // the new one.
    StopAllRoutines();
    SetEnabled(isInCommand);
}

void WallAI::ResetModifiers()
{
    NoServeMode = false;
    TargetShotPointType = TargetShotPointsType::SidePoints;
    RecoveryPointType = RecoveryPointsType::BaselineCenter;
}

void WallAI::StartTraining()
{
    SetIsChooseDetermenisticActions(false);
    IsGameplayPhase = true;
}

void WallAI::Enabled()
{
    _character->GameBehaviour().FreeHits = false;
    Listen(Judge::NewServeStarted, &WallAI::OnNewServe);
    Listen(Judge::MatchStarted, &WallAI::OnMatchStart);
    Listen(Judge::MatchEnded, &WallAI::OnMatchEnd);
    Listen(CharacterGameBehaviour::HitBall_E, &WallAI::OnHitBall);
    Listen(CharacterMotion::SetMovePoint_E, &WallAI::OnSetMovePoint);
}

void WallAI::Disabled()
{
    // Both routines wait before they move the character, and would otherwise do so after the wall
    // has lost command.
    _serve.Stop();
    _recovery.Stop();
}

void WallAI::SetIsChooseDetermenisticActions(bool isOn)
{
    _isChooseDetermenisticActions = isOn;
    // The alternation starts over with the mode, so the next counted shot goes left.
    _shotCount = 0;
}

// Shots.

Vector3 WallAI::TargetOf(TargetShotPointsType type, bool isRight) const
{
    const CourtAreas& court = *CourtAreas::Current();
    // Targets lie across the net: a wall on the bottom side plays to the top's points.
    bool isTop = IsBottom(CourtSide());
    auto choose = [&](const SceneTransform& topRight, const SceneTransform& topLeft, const SceneTransform& bottomRight,
                      const SceneTransform& bottomLeft) {
        return (isTop ? (isRight ? topRight : topLeft) : (isRight ? bottomRight : bottomLeft)).Position();
    };
    switch (type) {
    case TargetShotPointsType::SidePoints:
        return choose(court.TopRightShotPoint, court.TopLeftShotPoint, court.BottomRightShotPoint,
                      court.BottomLeftShotPoint);
    case TargetShotPointsType::FarSidePoints:
        return choose(court.TopFarRightShotPoint, court.TopFarLeftShotPoint, court.BottomFarRightShotPoint,
                      court.BottomFarLeftShotPoint);
    case TargetShotPointsType::CustomPoint:
        // A marker goes before the fixed point, and is read at the shot, so moving it works at
        // once.
        return CustomShotPointTransform ? CustomShotPointTransform->Transform().Position() : CustomShotPoint;
    default: {
        // Whatever isn't named above ends here, MiddlePoints among it: one unit to the right or
        // left of the centre.
        Vector3 middle = (isTop ? court.TopCenterShotPoint : court.BottomCenterShotPoint).Position();
        return middle + Vector3::Right() * (isRight ? 1.0f : -1.0f);
    }
    }
}

Vector3 WallAI::NextShotPoint()
{
    // Counted before it is used: shots 1, 2, 3 go left, right, left.
    return TargetOf(TargetShotPointType, ++_shotCount % 2 == 0);
}

void WallAI::PlanShot(Vector3 target)
{
    _character->GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(target, ShotTypes::None));
}

void WallAI::SelectAndSetBallReturnPoint()
{
    if (TargetShotPointType == TargetShotPointsType::None) {
        return;
    }
    // In the fixed mode sides alternate at the chosen kind of points. Otherwise two draws decide,
    // one between side and middle points and one for right or left.
    PlanShot(_isChooseDetermenisticActions ? NextShotPoint()
                                           : TargetOf(IsLikely(ShotTarget) ? TargetShotPointsType::SidePoints
                                                                           : TargetShotPointsType::MiddlePoints,
                                                      IsLikely(ShotSide)));
}

void WallAI::OnHitBall(HitBallEventArgs& args)
{
    // After the other side's hit the wall has to know where to return the ball. After its own it
    // has time to recover.
    if (args.ShotFromSide != CourtSide()) {
        SelectAndSetBallReturnPoint();
    } else if (RecoveryPointType != RecoveryPointsType::None) {
        _recovery.Start(RecoverLater());
    }
}

/// Who runs to the net from far behind gets the ball passed to his feet.
void WallAI::OnSetMovePoint(const SetMovePointEventArgs& args)
{
    constexpr float net = 7.0f;
    constexpr float farBehind = 10.0f;
    const Judge& judge = *Grid::JDG();
    // Heeds only moves that the other side really carries out in a scored match, not planned ones
    // or automatic adjustments. The position is measured for the bottom player, so the wall is
    // taken to be on top.
    if (!args.IsExecuted || args.IsAutoadjustment || args.CourtSide == CourtSide() || !args.Position ||
        !judge.BottomPlayer() || !IsScored(judge.CurrentAndLastMatchType())) {
        return;
    }
    // Both limits must hold. From 12 units away to a point 5 from the net counts, as 5 < 7 and 12
    // > 10; from 9 units away it doesn't. The ball then goes 6 units behind the point he runs to,
    // kept inside the court.
    float now = AutoAdjustmentUtils::CalcDistanceToNet(judge.BottomPlayer()->RootTransform().Position());
    if (AutoAdjustmentUtils::CalcDistanceToNet(*args.Position) < net && now > farBehind) {
        constexpr float behindHim = 6.0f;
        PlanShot(CourtAreas::Current()->FullCourtArea.ClampPositionToAreaBox(
            *args.Position - Vector3::Forward() * behindHim, 0.2f));
    }
}

// Serves.

void WallAI::Serve()
{
    _serve.Start(ServeRoutine());
}

// Serves, waits for the ball to be on its way and then recovers. Disabled and OnMatchEnd stop it
// wherever it waits.
Routine WallAI::ServeRoutine()
{
    constexpr float precision = 1.0f;
    constexpr float power = 1.0f;
    co_await FixedWaitForSeconds(0.0f);
    Judge& judge = *Grid::JDG();
    // Free practice uses the wall's own targets, which the marker can move. In other matches Judge
    // says where a serve must go.
    Vector3 target =
        IsFreePractice(judge.CurrentAndLastMatchType()) ? NextShotPoint() : judge.GetServeShotPosition(CourtSide());
    // Without a serve the target is just planned for the next hit.
    if (NoServeMode) {
        PlanShot(target);
    } else {
        _character->GameBehaviour().ServeHit(precision, power, target, TimingState::None, ShotInputType::Auto);
    }
    co_await FixedWaitForSeconds(1.5f);
    // If the point is already over, the recovery waits longer by the time set for going to the
    // start positions.
    if (judge.IsServeWaitAfterScore()) {
        co_await FixedWaitForSeconds(GameConfig::TimeToStartPos);
    }
    MoveToRecoveryPoint();
}

void WallAI::OnNewServe(const NewServeEventArgs& args)
{
    // Reset whoever serves, since IsForcedWeakRecovery looks at the recoveries within the current
    // serve.
    _recoveryInServeCount = 0;
    if (IsAutoServeEnabled && args.ServeSide == CourtSide()) {
        Serve();
    }
}

// Recovery.

Routine WallAI::RecoverLater()
{
    co_await FixedWaitForSeconds(OpponentDelay);
    MoveToRecoveryPoint();
}

Vector3 WallAI::RecoveryPoint() const
{
    const CourtAreas& court = *CourtAreas::Current();
    // Its own half here, unlike in TargetOf.
    bool isBottom = IsBottom(CourtSide());
    Vector3 baseline = (isBottom ? court.BottomSideCenterPoint : court.TopSideCenterPoint).Position();
    Vector3 net = (isBottom ? court.BottomNetMovePoint : court.TopNetMovePoint).Position();
    switch (RecoveryPointType) {
    case RecoveryPointsType::BaselineCenter:
        return baseline;
    case RecoveryPointsType::NetCenter:
        return net;
    case RecoveryPointsType::Custom:
        // Without a marker, or with its use switched off, the rule for daring below decides, as it
        // does for kinds not named here.
        if (CustomRecoveryPointTransform && UseCustomRecoveryPoint) {
            return CustomRecoveryPointTransform->Transform().Position();
        }
        break;
    default:
        break;
    }
    // Against who has won some points it dares to come to the net, and stays there.
    bool isDaring = Grid::JDG()->Score().BottomPlayerScore() >= 4;
    bool isOnTheWay = AutoAdjustmentUtils::CalcDistanceToNet(_character->RootTransform().Position()) < 10.0f;
    // With 4 points for the bottom player and the wall 12 units from the net, a draw of 0.8 sends
    // it to the net and 0.6 to the baseline. Within 10 units nothing is drawn, so it doesn't turn
    // back by chance.
    return isDaring && (isOnTheWay || IsLikely(RecoveryPlace, 0.7f)) ? net : baseline;
}

bool WallAI::IsForcedWeakRecovery() const
{
    // Weak during the first two points and in long rallies. The counter is raised before this is
    // asked, so the fifth recovery of a serve is the first that counts as long.
    return IsGameplayPhase &&
           (Grid::JDG()->Score().TotalScore() < 2 || _recoveryInServeCount > 4 || IsConstantWeakRecovery);
}

void WallAI::MoveToRecoveryPoint()
{
    ++_recoveryInServeCount;
    // The point and the weakness are settled before listeners hear of them. The preparing event
    // comes first, then the command, and the character is moved last, to the position that the
    // command holds by then.
    SetMovePointCommandEventArgs command{RecoveryPoint(), CourtSide(), CommanderTypes::WallAI, false,
                                         IsForcedWeakRecovery()};
    PrepareSetMovePointCommand_E.Invoke(command);
    SetMovePointCommand_E.Invoke(command);
    _character->AnimatedMovementSystem().SetMovePoint(command.Position, {.IsFastMotion = IsUseFastRecovery});
}

void WallAI::FasMoveToRecoveryPoint()
{
    // Goes to the marker or nowhere. It sends no preparing event, doesn't count as a recovery of
    // the serve and moves fast whatever the setting is.
    if (CustomRecoveryPointTransform) {
        SetMovePointCommandEventArgs command{CustomRecoveryPointTransform->Transform().Position(), CourtSide(),
                                             CommanderTypes::WallAI, true, false};
        SetMovePointCommand_E.Invoke(command);
        _character->AnimatedMovementSystem().SetMovePoint(command.Position, {.IsFastMotion = true});
    }
}

// Back to random shots to the sides and the centre of the baseline. Markers stay on the court, but
// these kinds don't read them.
void WallAI::SetNoCustomPoint()
{
    SetIsChooseDetermenisticActions(false);
    TargetShotPointType = TargetShotPointsType::SidePoints;
    RecoveryPointType = RecoveryPointsType::BaselineCenter;
}

// Practice: markers show where the wall plays to and goes to, and can be moved.

void WallAI::OnMatchStart(const MatchStartEventArgs& args)
{
    if (!IsFreePractice(args.Matchtype())) {
        return;
    }
    // Set directly and not through the setter, which would put the shot count back to 0.
    _isChooseDetermenisticActions = true;
    bool isRight = _shotCount % 2 == 0;
    CustomShotPointTransform = PracticeMarker::Create("TopShotPoint", {1.0f, 0.92156863f, 0.015686275f},
                                                      TargetOf(TargetShotPointsType::MiddlePoints, isRight));
    // The free hits mode gets the same marker, not a second one.
    IFreeHitsMode::Current().OpponentShotMarker = CustomShotPointTransform;
    TargetShotPointType = TargetShotPointsType::CustomPoint;
    // Set for a moment, so that RecoveryPoint gives the centre of the baseline as the marker's
    // first place. Custom can't be set before the marker exists.
    RecoveryPointType = RecoveryPointsType::BaselineCenter;
    Vector3 recovery = RecoveryPoint();
    CustomRecoveryPointTransform =
        PracticeMarker::Create("topRecoveryPoint", {1.0f, 0.0f, 0.0f}, {recovery.x, 0.0f, recovery.z});
    RecoveryPointType = RecoveryPointsType::Custom;
}

void WallAI::OnMatchEnd()
{
    _serve.Stop();
    _recovery.Stop();
    // Other kinds of match may have made no markers, so both are checked.
    for (Ref<SceneObject>* marker : {&CustomShotPointTransform, &CustomRecoveryPointTransform}) {
        if (*marker) {
            (*marker)->Destroy();
        }
    }
}

} // namespace Orvanne::Kestrune
