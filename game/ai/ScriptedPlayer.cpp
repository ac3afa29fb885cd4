#include "game/ai/ScriptedPlayer.h"

#include "engine/runtime/SceneType.h"
#include "game/core/FixedYieldInstruction.h"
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

PlayerCourtSides ScriptedPlayer::CourtSide() const
{
    return _character->GameBehaviour().CharacterCourtSide();
}

float ScriptedPlayer::Forward() const
{
    return IsBottom(CourtSide()) ? 1.0f : -1.0f;
}

void ScriptedPlayer::Enabled()
{
    Listen(Judge::MatchStarted, &ScriptedPlayer::OnMatchStart);
    Listen(Judge::NewServeStarted, &ScriptedPlayer::OnNewServe);
    Listen(CharacterGameBehaviour::HitBall_E, &ScriptedPlayer::OnHitBall);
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
    constexpr float fromLines = 0.8f;
    co_await FixedWaitForSeconds(_random.Range(0.6f, 1.2f));
    const Judge& judge = *Grid::JDG();
    bool isSecond = judge.IsSecondServeNow();
    const Area& box = judge.GetTargetShotArea(CourtSide(), true);

    // Wide, at the body or down the middle; a second serve keeps away from the lines.
    float margin = isSecond ? fromLines * 2.0f : fromLines;
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.ShotType = ShotTypes::Serve;
    action.Position = {_random.Range(box.MinX() + margin, box.MaxX() - margin), 0.0f,
                       IsBottom(CourtSide()) ? box.MaxZ() - margin : box.MinZ() + margin};
    action.ShotTiming = isSecond ? TimingState::Good : TimingState::PerfectServe;
    action.Precision = isSecond ? 1.0f : 0.7f;
    _character->ExecuteAction(action);
}

// Rallies.

void ScriptedPlayer::OnHitBall(HitBallEventArgs& args)
{
    if (args.ShotFromSide != CourtSide()) {
        _recovery.Stop();
        PlanShot();
    } else {
        constexpr float behindBaseline = 12.6f;
        _recovery.Start(Recover({args.TargetPos.x * -0.15f, 0.0f, -Forward() * behindBaseline}));
    }
}

void ScriptedPlayer::PlanShot()
{
    const Judge& judge = *Grid::JDG();
    const Area& half = judge.GetTargetShotArea(CourtSide(), false);
    float opponent = judge.GetPlayer(Invert(CourtSide()))->Position().x;

    constexpr float widest = 3.2f;
    float side = _random.Value() < 0.7f ? -Sign(opponent) : Sign(opponent);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.Position = {side * widest * std::sqrt(_random.Value()), 0.0f, Forward() * _random.Range(half.MaxZ() - half.MinZ() - 5.0f, half.MaxZ() - half.MinZ() - 1.5f)};
    action.ShotTiming = TimingState::None;
    _character->ExecuteAction(action);
}

Routine ScriptedPlayer::Recover(Vector3 target)
{
    co_await FixedWaitForSeconds(0.2f);
    TennisAction action;
    action.ActionType = ActionsType::SetMovePoint;
    action.Position = target;
    _character->ExecuteAction(action);
}

} // namespace Orvanne::Kestrune
