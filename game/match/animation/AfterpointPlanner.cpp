#include "game/match/animation/AfterpointPlanner.h"

#include "engine/runtime/ProcessState.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/IMatchRecorder.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/rules/Occasion.h"

namespace Orvanne::Kestrune {

namespace {

using Part = AnimatedMotionPart;
using enum MovementState;

constexpr float MIN_DISTANCE_TO_NET_FOR_AFTERSCORE_ANIMATION = 2.0f;
constexpr float MIN_DISTANCE_TO_NET_FOR_AFTERSCORE_ANIMATION_FROM_FORWARD_SPRINT = 3.5f;
constexpr int BALL_SHOT_COUNT_FOR_WIN_ANIMATION = 3;
constexpr int TOTAL_SCORE_SUM_FOR_LOSE_ANIMATION = 17;

void AddDisapointment(AnimatedMotion& motion, float seconds)
{
    Part& part = motion.MotionParts.emplace_back(Part::Timed(Disapointment, seconds, 0.3f));
    part.UsePreviousMotionDirection = true;
}

/// The other player lost the point by his own fault.
bool IsGift(GoalReasonTypes reason)
{
    return reason == GoalReasonTypes::BounceOutOfCourt || reason == GoalReasonTypes::NetShot ||
           reason == GoalReasonTypes::BounceOutOfServeArea || reason == GoalReasonTypes::BounceOnOwnCourtSide;
}

/// The body already shows what the player thinks of it.
bool HasReacted(MovementState state)
{
    return state == LoseShotForehand || state == LoseShotBackhand || state == MissServeForehand ||
           state == MissServeBackhand || state == VeryDifficultBackhandWithSprintDissapapointment ||
           state == VeryDifficultForehandWithSprintDissapapointment;
}

} // namespace

std::optional<MovementState>& AfterpointPlanner::CustomAfterpointAnimation()
{
    static ProcessState<std::optional<MovementState>> emotion;
    return *emotion;
}

MovementState AfterpointPlanner::AddAfterpointEmotionAnimation(AnimatedMotion& motion) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    const MotionCategories& move = parameters.MotionCategories;
    parameters.MotionStartBodyOrientation =
        _character.AnimatedMovementSystem().MotionCycleController().CalculateCharacteNetDirection();
    parameters.IsMotionWithCorrectedDirection = true;
    motion.AngleBlender.reset();

    Judge* judge = Grid::JDG();
    if (!judge || !judge->MatchStatistics()) {
        return None;
    }
    if (judge->CheckScoreForMatchEnd() && _character.CharacterType() == CharacterTypes::Player) {
        Judge::EndMatchPlayerMovement_E.Invoke();
    }

    float run = move.PreviousDirection;
    bool isSprint = move.PreviousMovementState == Sprint;
    bool isForwards = run > 0.8f || run < 0.2f;
    bool isRunningIntoNet = isSprint && isForwards && move.PreviousSpeed > 6.0f &&
                            _now.DistanceToNet() < MIN_DISTANCE_TO_NET_FOR_AFTERSCORE_ANIMATION_FROM_FORWARD_SPRINT;
    bool isNearNet = isRunningIntoNet || _now.DistanceToNet() < MIN_DISTANCE_TO_NET_FOR_AFTERSCORE_ANIMATION;
    if (isSprint && judge->MatchStatistics()->LastGoalSide == _now.CourtSide) {
        if (run > 0.4f && run < 0.6f) {
            AddDisapointment(motion, 3.0f);
            return None;
        }
        if (!(isForwards && isNearNet)) {
            AddDisapointment(motion, 1.5f);
        }
    }
    if (isNearNet || AnimationUtils::IsDiveMovement(move.PreviousMovementState) || _character.IsInAvoidingArea()) {
        return None;
    }

    Emotion emotion = ChooseEmotion(move);
    if (_now.MovementState == BlendTreeFastTurnBackwards) {
        AddDisapointment(motion, 3.0f);
        motion.MotionParts.back().TransitionStartTime = 0.3f;
        return None;
    }
    if (CustomAfterpointAnimation()) {
        emotion = {*CustomAfterpointAnimation(), 3.5f};
    }
    // Who was shown in a replay has had his moment.
    if (emotion.State == None || isSprint || IMatchRecorder::Current().IsInstantReplayWasInThisServe()) {
        return None;
    }
    bool isWalkingIntoNet = AnimationUtils::IsMotionMovement(move.PreviousMovementState) &&
                            _now.DistanceToNet() < 3.0f && (run <= 0.25f || run >= 0.75f);
    motion.MotionParts.push_back(Part::Timed(emotion.State, emotion.Duration, isWalkingIntoNet ? 0.2f : 0.5f));
    return emotion.State;
}

AfterpointPlanner::Emotion AfterpointPlanner::ChooseEmotion(const MotionCategories& move) const
{
    const Judge& judge = *Grid::JDG();
    const MatchStatisticsData& statistics = *judge.MatchStatistics();
    const Score& score = judge.Score();
    bool isBottom = IsBottom(_now.CourtSide);
    bool hasWon = statistics.LastGoalSide == _now.CourtSide;
    bool isMatchEnd = judge.CheckScoreForMatchEnd();
    bool isRealOpponent = isBottom || _now.MatchType != MatchTypes::Training;
    int opponentsPoints = isBottom ? score.PointTopPlayerScore : score.PointBottomPlayerScore;
    bool isCloseWin = hasWon && isMatchEnd && opponentsPoints > 2 && isRealOpponent;
    int hits = statistics.CurrentServeStatistics ? statistics.CurrentServeStatistics->ServeBallHitCount : 0;

    if (hasWon && isMatchEnd && Occasion::IsLeagueVictory(*judge.CurrentOrPreviousMatch(), _now.CourtSide)) {
        return {WinMatchHandWaving, 3.8f};
    }
    if (hasWon && hits >= BALL_SHOT_COUNT_FOR_WIN_ANIMATION && !IsGift(statistics.LastGoalReason) && !isCloseWin) {
        return {WinShotBackhand, 3.0f};
    }
    if (isCloseWin) {
        return {Grid::GameplayRandomGenerator().GetRandomBool() ? WinShotForehand : WinMatch, 4.5f};
    }
    if (!hasWon && isMatchEnd && isRealOpponent && score.TotalScore() >= TOTAL_SCORE_SUM_FOR_LOSE_ANIMATION) {
        return _character.IsMale() ? Emotion{LoseMatch, 3.5f} : Emotion{};
    }
    if (hasWon || isMatchEnd || HasReacted(move.PreviousMovementState) ||
        statistics.LastGoalSide == PlayerCourtSides::None) {
        return {};
    }
    if (statistics.LastGoalReason == GoalReasonTypes::NetShot) {
        return {Relaxed_1, Grid::GameplayRandomGenerator().Range(1.5f, 2.5f)};
    }
    return ChooseRelaxation();
}

AfterpointPlanner::Emotion AfterpointPlanner::ChooseRelaxation() const
{
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    float freshness = _character.GameBehaviour().StaminaController().StaminaPercents();
    if (random.GetRandomValue() <= freshness * 0.7f) {
        return {};
    }
    // Not the same as the other player at the same time.
    const Character* opponent = Grid::JDG()->GetCharacter(Invert(_now.CourtSide));
    const auto& theirs = opponent ? opponent->AnimatedMovementSystem().CurrentMotion() : nullptr;
    bool isRelaxed4Taken = theirs && theirs->ContainsMovementState(Relaxed_4);
    if (isRelaxed4Taken || random.GetRandomBool()) {
        return {Relaxed_2, AnimationCustomTables::GetTargetMinimumAnimationDuration(Relaxed_2)};
    }
    return {Relaxed_4, random.Range(1.5f, 2.5f)};
}

void AfterpointPlanner::AddAfterpointMoveAnimation(AnimatedMotion& motion) const
{
    MotionParametrs& parameters = motion.MotionParametrs;
    MotionCategories& move = parameters.MotionCategories;
    float distance = parameters.TotalDistance;
    float direction = AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(
        parameters.MotionStartBodyOrientation, move.TargetDirection);
    bool isShort = distance < 1.5f;
    bool isMatchOver = Grid::JDG() && Grid::JDG()->IsMatchEndTransition();
    bool isCelebrating = motion.ContainsMovementState(WinMatch) || motion.ContainsMovementState(WinMatchHandWaving) ||
                         motion.ContainsMovementState(WinShotForehand) ||
                         motion.ContainsMovementState(WinShotBackhand) ||
                         motion.ContainsMovementState(TournamentCupWin);

    if (!(isMatchOver && isShort)) {
        if (direction >= 0.375f && direction <= 0.625f && distance < 2.0f && !isCelebrating) {
            motion.MotionParts.push_back(Part::OneShot(WalkBackwards));
            return;
        }
        if (isShort && (direction <= 0.125f || direction >= 0.875f)) {
            Vector3 position = _now.Position;
            move.TargetDirection =
                AnimationUtils::CalculateAngleToTargetPos(position, {position.x, position.y, 0.0f}, _now.CourtSide);
        } else if (_now.DistanceToNet() < 1.0f) {
            motion.MotionParts.push_back(Part::OneShot(FreeRelaxedTurn, 0.4f));
        } else {
            motion.MotionParts.push_back(Part::OneShot(FreeTurnInMotion, 0.5f, 0.4f));
        }
        if (!isShort) {
            motion.MotionParts.push_back(Part::Timed(Walk, parameters.RunTime, 0.4f));
            motion.MotionParts.push_back(Part::AtDistance(FreeRelaxedTurn, 0.5f, 0.4f));
            return;
        }
    }
    motion.MotionParts.push_back(Part::OneShot(FreeRelaxedTurn, 0.4f));
    parameters.IsStopMotionAtTargetPosition = false;
}

} // namespace Orvanne::Kestrune
