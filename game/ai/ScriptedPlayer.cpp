#include "game/ai/ScriptedPlayer.h"

#include "engine/runtime/SceneType.h"
#include "game/core/FixedYieldInstruction.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/ball/Area.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/replay/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScriptedPlayer> sceneType;

} // namespace

float ScriptedPlayer::Forward() const
{
    return IsBottom(CourtSide()) ? 1.0f : -1.0f;
}

void ScriptedPlayer::Enabled()
{
    Listen(Judge::MatchStarted, &ScriptedPlayer::OnMatchStart);
    Listen(Judge::NewServeStarted, &ScriptedPlayer::OnNewServe);
    Listen(CharacterGameBehaviour::HitBall_E, &ScriptedPlayer::OnHitBall);
    Listen(CharacterAutoAdjustment::AutoAdjustment_E, &ScriptedPlayer::OnPlanned);
}

void ScriptedPlayer::Disabled()
{
    _serve.Stop();
    _recovery.Stop();
}

void ScriptedPlayer::OnMatchStart(const MatchStartEventArgs& args)
{
    _random.SetSeed(args.Seed() * 2 + (IsBottom(CourtSide()) ? 1 : 0));
}

// Serves.

void ScriptedPlayer::OnNewServe(const NewServeEventArgs& args)
{
    _recovery.Stop();
    if (args.ServeSide == CourtSide()) {
        _serve.Start(Serve());
    }
}

Routine ScriptedPlayer::Serve()
{
    co_await FixedWaitForSeconds(_random.Range(0.6f, 1.2f));
    const Judge& judge = *Grid::JDG();
    bool isSecond = judge.IsSecondServeNow();
    const Area& box = judge.GetTargetShotArea(CourtSide(), true);

    // The first one hard and at the lines, wide or down the middle; the second one safe.
    float fromSide = isSecond ? _random.Range(1.0f, 2.0f) : _random.Range(0.1f, 1.4f);
    float fromLine = isSecond ? 1.1f : _random.Range(-0.15f, 0.45f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.ShotType = ShotTypes::Serve;
    action.Position = {IsLikely(0.5f) ? box.MinX() + fromSide : box.MaxX() - fromSide, 0.0f,
                       IsBottom(CourtSide()) ? box.MaxZ() - fromLine : box.MinZ() + fromLine};
    action.ShotTiming = isSecond         ? TimingState::Late
                        : IsLikely(0.1f) ? TimingState::PerfectServe
                                         : TimingState::Perfect;
    action.Power = 1.0f;
    action.Precision = isSecond ? 0.9f : 0.3f;
    _character->ExecuteAction(action);
}

// Rallies.

void ScriptedPlayer::OnHitBall(HitBallEventArgs& args)
{
    _recovery.Stop();
    if (args.ShotFromSide == CourtSide()) {
        constexpr float behindBaseline = 12.6f;
        // A good part of the way back to the middle, and towards where the answer is most likely to come.
        float x = _character->RootTransform().Position().x * 0.6f - args.TargetPos.x * 0.15f;
        _recovery.Start(Recover({x, 0.0f, -Forward() * behindBaseline}));
    }
}

void ScriptedPlayer::OnPlanned(const AutoAdjustmentEventArgs& plan)
{
    if (plan.CourtSide == CourtSide() && plan.AdjustmentParametrs->AdjustmentPoint->IsReachableForHit()) {
        PlanShot(*plan.AdjustmentParametrs->AdjustmentPoint);
    }
}

void ScriptedPlayer::PlanShot(const AdjustmentPoint& meeting)
{
    const Judge& judge = *Grid::JDG();
    const Area& half = judge.GetTargetShotArea(CourtSide(), false);
    float opponent = judge.GetPlayer(Invert(CourtSide()))->Position().x;
    bool isLate = meeting.TimeSpanType != AdjustmentTimeSpanTypes::Perfect || meeting.ExtraTime < 0.1f;
    bool isAttack = !isLate && IsLikely(0.92f);

    // An attack goes close to the side line, mostly away from the opponent; who is late is glad to get the ball back
    // deep.
    float side = IsLikely(isAttack ? 0.85f : 0.6f) ? -Sign(opponent) : Sign(opponent);
    float fromSide = isLate     ? _random.Range(2.0f, 4.0f)
                     : isAttack ? _random.Range(0.1f, 0.7f)
                                : _random.Range(0.9f, 2.5f);
    float fromBaseline = isLate ? 1.1f : isAttack ? _random.Range(0.5f, 4.5f) : _random.Range(1.5f, 3.5f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.Position = {side * (half.MaxX() - fromSide), 0.0f, Forward() * (half.MaxZ() - half.MinZ() - fromBaseline)};
    action.ShotTiming = !isAttack ? TimingState::None : IsLikely(0.85f) ? TimingState::Perfect : TimingState::Good;
    _character->ExecuteAction(action);
}

Routine ScriptedPlayer::Recover(Vector3 target)
{
    co_await FixedWaitForSeconds(0.3f);
    TennisAction action;
    action.ActionType = ActionsType::SetMovePoint;
    action.Position = target;
    _character->ExecuteAction(action);
}

} // namespace Orvanne::Kestrune
