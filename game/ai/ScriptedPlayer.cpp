#include "game/ai/ScriptedPlayer.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScriptedPlayer> sceneType;

/// Shots that don't get over the net are aimed there: metres beyond it, so on the own side.
constexpr float ShortOfNet = -5.0f;
/// Metres that a steady player's attacks stay farther from the side lines.
constexpr float SteadyMargin = 0.3f;

} // namespace

float ScriptedPlayer::Forward() const
{
    return IsBottom(CourtSide()) ? 1.0f : -1.0f;
}

void ScriptedPlayer::Init(Character& character)
{
    CharacterCommander::Init(character);
    _reductions.emplace(character);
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
    while (!_character->GameBehaviour().IsAgentCanActing()) {
        co_await NextFixedStep();
    }
    const Judge& judge = *Grid::JDG();
    bool isSecond = judge.IsSecondServeNow();
    const Area& box = judge.GetTargetShotArea(CourtSide(), true);

    // The first one hard and at the lines, wide or down the middle; the second one safe.
    float fromSide = isSecond ? _random.Range(1.2f, 2.0f) : _random.Range(0.1f, 1.4f);
    float fromLine = isSecond ? 1.2f : _random.Range(-0.05f, 0.55f);
    bool isLow = IsLikely(isSecond ? 0.03f : 0.14f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.ShotType = ShotTypes::Serve;
    action.Position = {IsLikely(0.5f) ? box.MinX() + fromSide : box.MaxX() - fromSide, 0.0f,
                       Forward() * (isLow ? ShortOfNet : box.Size().y - fromLine)};
    // Only what is not perfect can end in the net.
    action.ShotTiming = isLow            ? TimingState::Good
                        : isSecond       ? TimingState::Late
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
        // Back to the middle, good players more of the way, and towards where the answer is most likely to come.
        float stay = Lerp(1.0f, 0.4f, Mastery());
        float x = _character->RootTransform().Position().x * stay - args.TargetPos.x * 0.15f;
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
    bool isEasy = !IsSteady && meeting.ExtraTime > 0.7f;
    bool isAttack = !isLate && IsLikely(0.92f);
    // How low difficult shots come is chance anyway; but a hard serve is often hardly touched.
    bool isDifficult = meeting.TimeSpanType == AdjustmentTimeSpanTypes::Barely;
    bool isServeReturn = Grid::BM()->CurrentBall()->HitInfo()->ShotType == ShotTypes::Serve;
    bool isLow = isDifficult ? isServeReturn && IsLikely(0.25f)
                             : IsLikely(Lerp(0.14f, 0.06f, Mastery()) * (isLate ? 1.8f : isEasy ? 0.6f : IsSteady ? 1.4f : 1.0f));

    // An attack goes close to the side line, mostly away from the opponent; who is late is glad to get the ball back:
    // the best still deep, others short.
    float side = IsLikely(isAttack ? 0.85f : 0.6f) ? -Sign(opponent) : Sign(opponent);
    float fromSide = isLate     ? _random.Range(2.0f, 4.0f)
                     : isAttack ? _random.Range(0.15f, 0.8f) + (IsSteady ? SteadyMargin : 0.0f)
                                : _random.Range(0.9f, 2.5f);
    float fromBaseline = isLate     ? _random.Range(0.4f, Lerp(9.0f, 0.8f, Mastery()))
                         : isAttack ? _random.Range(0.5f, 4.5f)
                                    : _random.Range(1.5f, 3.5f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.Position = {side * (half.MaxX() - fromSide), 0.0f,
                       Forward() * (isLow ? ShortOfNet : half.MaxZ() - half.MinZ() - fromBaseline)};
    action.ShotTiming = !isAttack || isLow ? TimingState::None
                        : IsLikely(isEasy ? 0.92f : 0.85f) ? TimingState::Perfect
                                                           : TimingState::Good;
    if (IsWall) {
        action.Position = {0.0f, 0.0f, Forward() * 8.5f};
        action.ShotTiming = TimingState::Perfect;
    }
    _reductions->SpoilShot(action.Position);
    _character->ExecuteAction(action);
}

float ScriptedPlayer::Mastery() const
{
    return Clamp01(_character->Skills().GetNormalValueFromDefault(SkillPointType::Precision));
}

Routine ScriptedPlayer::Recover(Vector3 target)
{
    float delay = static_cast<float>(_reductions->CalcRecoveryDelay()) * Time::FixedDeltaTime();
    co_await FixedWaitForSeconds(0.3f + delay);
    TennisAction action;
    action.ActionType = ActionsType::SetMovePoint;
    action.Position = target;
    _reductions->AnnounceMove(action, CommanderTypes::WallAI);
    _character->ExecuteAction(action);
}

} // namespace Orvanne::Kestrune
