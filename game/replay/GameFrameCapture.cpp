/*
 * Builds one `GameFrame` from the live match: the score, both players with their planned and
 * executed points, the ball and the judge's state. Positions are taken relative to the court
 * centre, so they don't depend on where the court stands in the scene. `CaptureGameFrame` handles
 * each side through `TakePlayer` and `TakePoints`, which get the same side of the previous frame
 * to find out what is new. With a previous frame the capture may also take down a character's flag
 * for an ended move, so it isn't a pure reading.
 */
#include "game/replay/GameFrameCapture.h"

#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

void Take(ShotPositionedAction& to, const std::shared_ptr<ShotPoint>& point, Vector3 ShotPoint::*position,
          Vector3 centre)
{
    // Without a point the target keeps its defaults. The member pointer picks the planned or the
    // actual position; the other values are the same for both.
    if (!point) {
        return;
    }
    to.SetPosition((*point).*position - centre);
    to.Power = point->Power;
    to.OriginalPower = point->OriginalPower;
    to.Precision = point->Precision;
    to.ShotType = point->ShotType;
    to.ShotTiming = point->ShotPointTiming;
}

void Take(MovePositionedAction& to, const std::optional<MovePoint>& point, Vector3 centre)
{
    if (point) {
        to.SetPosition(point->Position - centre);
        to.IsFastMotion = point->IsFastMotion;
    }
}

void TakePoints(ActionPointsFrame& points, Character& character, const ActionPointsFrame* previous, Vector3 centre)
{
    const CharacterGameBehaviour& behaviour = character.GameBehaviour();
    AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
    Take(points.NextHitPoint, behaviour.NextShotPoint(), &ShotPoint::PlannedPosition, centre);
    Take(points.ExecutedPlannedHitPoint, behaviour.ExecutedShotPoint(), &ShotPoint::PlannedPosition, centre);
    Take(points.ExecutedActualHitPoint, behaviour.ExecutedShotPoint(), &ShotPoint::ActualPosition, centre);
    Take(points.ExecutedMovePoint, movement.ExecutedMovePoint(), centre);
    Take(points.NextMovePoint, movement.NextMovePoint(), centre);
    // A first frame has nothing to compare with, so nothing is marked here, and the flag of an
    // ended move is left for a later capture.
    if (!previous) {
        return;
    }
    points.NextHitPoint.CheckForNew(previous->NextHitPoint.Positon);
    points.ExecutedPlannedHitPoint.CheckForNew(previous->ExecutedPlannedHitPoint.Positon);
    // Both executed hits come from one shot point, so the actual one is new exactly when the
    // planned one is, even if its own position happens to repeat.
    points.ExecutedActualHitPoint.IsNew = points.ExecutedPlannedHitPoint.IsNew;
    points.ExecutedMovePoint.CheckForNew(previous->ExecutedMovePoint);
    points.NextMovePoint.CheckForNew(previous->NextMovePoint);
    // Who steers a move by hand ends it where he stands.
    if (previous->ExecutedMovePoint.IsExist && std::exchange(movement.IsContinuesMotionEndedOnCurrentFrame, false)) {
        points.ExecutedMovePoint.SetPosition(character.RootTransform().Position() - centre);
        points.ExecutedMovePoint.IsNew = true;
    }
    // While such a move is still running its target is read afresh and counts as new at each
    // capture, moved or not. This stands last, so it wins over an ending noted just above.
    if (points.ExecutedMovePoint.IsExist && movement.IsContinuesMotionInExecution()) {
        points.ExecutedMovePoint.SetPosition(character.Object().Get<JoystickCommands>()->AgentLearnMovePosition -
                                             centre);
        points.ExecutedMovePoint.IsNew = true;
    }
}

void TakePlayer(PlayerFrame& frame, Character& character, const PlayerFrame* previous, Vector3 centre)
{
    const CharacterGameBehaviour& behaviour = character.GameBehaviour();
    frame.Position = character.RootTransform().Position() - centre;
    frame.Orientation = character.AnimatedMovementSystem().GetOrientation();
    frame.Stamina = behaviour.StaminaController().StaminaPercents();
    frame.GameState = behaviour.GameState();
    frame.PowerShotState = behaviour.PowerShotController().State();
    const auto& boost = character.PlayerData().PlayerCharacterParams.Boost;
    frame.BoostType = boost ? boost->BoostType() : BoostType::None;
    TakePoints(frame.ActionPoints, character, previous ? &previous->ActionPoints : nullptr, centre);
}

} // namespace

GameFrame CaptureGameFrame(const GameFrame* previous, float time)
{
    const Judge& judge = *Grid::JDG();
    Vector3 centre = CourtAreas::Current()->CourtCenterPoint.Position();
    GameFrame frame;
    frame.Score = {judge.Score().PointBottomPlayerScore, judge.Score().PointTopPlayerScore};
    frame.Time = time;
    TakePlayer(frame.BottomPlayer, *judge.BottomPlayer(), previous ? &previous->BottomPlayer : nullptr, centre);
    TakePlayer(frame.TopPlayer, *judge.TopPlayer(), previous ? &previous->TopPlayer : nullptr, centre);
    // There may be no ball at the moment; its position then stays at the default.
    if (const Ball* ball = Grid::BM()->CurrentBall()) {
        frame.Ball.Position = ball->Position() - centre;
    }
    frame.Ball.IsBallOutOfBounds = judge.IsBallOutOfBounds();
    frame.Judge.MatchType = judge.CurrentAndLastMatchType();
    frame.Judge.TieBreakPhase = judge.MatchLogic().TiebreakPhase();
    frame.Judge.BallGroundTouchCount = judge.BallGroundTouchCount();
    frame.Judge.ServeSide = judge.ServeSide();
    frame.Judge.LastHitSide = judge.LastShotFromSide();
    frame.Judge.IsServing = judge.IsServing();
    frame.Judge.IsSecondServeNow = judge.IsSecondServeNow();
    // The score is held in two places of the frame, and copying it keeps them equal.
    frame.Judge.Score = frame.Score;
    return frame;
}

} // namespace Orvanne::Kestrune
