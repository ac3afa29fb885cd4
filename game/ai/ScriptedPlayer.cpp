#include "game/ai/ScriptedPlayer.h"

#include "engine/runtime/SceneType.h"
#include "game/ai/PlayersSeed.h"
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScriptedPlayer> scriptedPlayerType;

/// Shots that don't get over the net are aimed there: metres beyond it, so on the own side.
constexpr float ShortOfNet = -5.0f;
/// Metres that a steady player's attacks stay farther from the side lines.
constexpr float SteadyMargin = 0.3f;
/// Who is nearer to the net is at the net.
constexpr float NetRange = 8.5f;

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

void ScriptedPlayer::SetInCommand(bool isInCommand)
{
    const PluginAI* agent = Object().Get<PluginAI>();
    SetEnabled(isInCommand && !(agent && agent->IsPlayingByKnowledge()));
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
    _random.SetSeed(PlayersSeed(args.Seed(), IsBottom(CourtSide())));
    _style = PlayStyle::Find(_character->PlayerData().Agent.Style);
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
    bool isSafe = isSecond || (_style.Risk < 1.0f && !IsLikely(_style.Risk));

    // The first one hard and at the lines, wide or down the middle; the second one safe, and a good deal slower.
    float fromSide = isSafe ? _random.Range(0.95f, 1.9f) : _random.Range(0.1f, 1.4f);
    float fromLine = isSafe ? 0.9f : _random.Range(0.0f, 0.57f);
    bool isWideLeft = box.GetAreaBoxCenterPoint().x < 0.0f;
    bool isLow = IsLikely(isSafe ? 0.03f : 0.14f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.ShotType = ShotTypes::Serve;
    action.Position = {IsLikely(isWideLeft ? _style.Wide : 1.0f - _style.Wide) ? box.MinX() + fromSide
                                                                               : box.MaxX() - fromSide,
                       0.0f, Forward() * (isLow ? ShortOfNet : box.Size().y - fromLine)};
    // Only what is not perfect can end in the net.
    action.ShotTiming = isLow            ? TimingState::Good
                        : isSafe         ? TimingState::None // its power counts then
                        : IsLikely(0.1f) ? TimingState::PerfectServe
                                         : TimingState::Perfect;
    action.Power = isSafe ? 0.25f : 1.0f;
    action.Precision = isSafe ? 0.9f : 0.3f;
    _character->ExecuteAction(action);
}

// Rallies.

void ScriptedPlayer::OnHitBall(HitBallEventArgs& args)
{
    _recovery.Stop();
    if (args.ShotFromSide != CourtSide()) {
        return;
    }
    if (IsGoingToNet(args)) {
        constexpr float beforeNet = 3.0f;
        _recovery.Start(Recover({args.TargetPos.x * 0.3f, 0.0f, -Forward() * beforeNet}, true));
        return;
    }
    // Back to the middle, good players more of the way, and towards where the answer is most likely to come.
    float stay = Lerp(1.0f, 0.4f, Mastery());
    float x = _character->RootTransform().Position().x * stay - args.TargetPos.x * 0.15f - Forward() * _style.Aside;
    _recovery.Start(Recover({x, 0.0f, -Forward() * _style.Wait}, false));
}

/// After a deep ball, a serve, or because he is there already.
bool ScriptedPlayer::IsGoingToNet(const HitBallEventArgs& ownHit)
{
    constexpr float atNet = 7.0f;
    constexpr float deep = 8.9f;
    bool isVolleyer = _style.Net + _style.ServeNet > 0.0f;
    if (isVolleyer && std::fabs(_character->RootTransform().Position().z) < atNet) {
        return true;
    }
    return ownHit.IsServeHit ? !Grid::JDG()->IsSecondServeNow() && HasHabit(_style.ServeNet)
                             : std::fabs(ownHit.TargetPos.z) > deep && HasHabit(_style.Net);
}

void ScriptedPlayer::OnPlanned(const AutoAdjustmentEventArgs& plan)
{
    if (plan.CourtSide == CourtSide() && plan.AdjustmentParametrs->AdjustmentPoint->IsReachableForHit()) {
        PlanShot(*plan.AdjustmentParametrs);
    }
}

void ScriptedPlayer::PlanShot(const AdjustmentParametrs& plan)
{
    const AdjustmentPoint& meeting = *plan.AdjustmentPoint;
    const Judge& judge = *Grid::JDG();
    const Area& half = judge.GetTargetShotArea(CourtSide(), false);
    Vector3 opponent = judge.GetPlayer(Invert(CourtSide()))->Position();
    bool isLate = meeting.TimeSpanType != AdjustmentTimeSpanTypes::Perfect || meeting.ExtraTime < 0.1f;
    bool isEasy = !IsSteady && meeting.ExtraTime > 0.7f;
    bool isAttack = !isLate && IsLikely(_style.Attack);
    // How low difficult shots come is chance anyway; but a hard serve is often hardly touched.
    bool isDifficult = meeting.TimeSpanType == AdjustmentTimeSpanTypes::Barely;
    bool isServeReturn = Grid::BM()->CurrentBall()->HitInfo()->ShotType == ShotTypes::Serve;
    bool isLow = isDifficult ? isServeReturn && IsLikely(0.25f)
                             : IsLikely(Lerp(0.12f, 0.055f, Mastery()) * (isLate     ? 1.8f
                                                                          : isEasy   ? 0.6f
                                                                          : IsSteady ? 1.4f
                                                                                     : 1.0f));

    // An attack goes close to the side line, mostly away from the opponent; who is late is glad to get the ball back:
    // the best still deep, others short.
    float side = IsLikely(isAttack ? _style.Away : 0.6f) ? -Sign(opponent.x) : Sign(opponent.x);
    if (HasHabit(_style.ToBackhand)) {
        side = Forward(); // everybody has it on his left
    }
    // A volley or a smash at the net needs no line: it is fast enough.
    bool isAtNet = (plan.IsVolleyAdjustment || plan.IsSmash) && std::fabs(meeting.BallReturnPos.z) < NetRange;
    float fromSide = isAtNet    ? _random.Range(1.2f, 2.4f)
                     : isLate   ? _random.Range(2.0f, 4.0f)
                     : isAttack ? _random.Range(_style.Side.x, _style.Side.y) + (IsSteady ? SteadyMargin : 0.0f)
                                : _random.Range(0.9f, 2.5f);
    float fromBaseline = isAtNet    ? _random.Range(1.5f, 5.0f)
                         : isLate   ? _random.Range(0.4f, Lerp(9.0f, 0.8f, Mastery()))
                         : isAttack ? _random.Range(_style.Depth.x, _style.Depth.y)
                                    : _random.Range(1.5f, 3.5f);
    TennisAction action;
    action.ActionType = ActionsType::SetHitPoint;
    action.Position = {side * (half.MaxX() - fromSide), 0.0f,
                       Forward() * (isLow ? ShortOfNet : half.MaxZ() - half.MinZ() - fromBaseline)};
    action.ShotTiming = !isAttack || isLow                 ? TimingState::None
                        : IsLikely(isEasy ? 0.92f : 0.85f) ? TimingState::Perfect
                                                           : TimingState::Good;
    if (!isLow) {
        ShapeShot(action, meeting, opponent);
    }
    if (isAttack && HasHabit(_style.Power) &&
        _character->GameBehaviour().PowerShotController().State() == PowerShotStates::ReadyToUse) {
        TennisAction power;
        power.ActionType = ActionsType::ActivatePowerShot;
        _character->ExecuteAction(power);
    }
    if (IsWall) {
        action.Position = {0.0f, 0.0f, Forward() * 8.5f};
        action.ShotTiming = TimingState::Perfect;
    }
    _reductions->SpoilShot(action.Position);
    _character->ExecuteAction(action);
}

/// Lobs, drop shots and slices, by those who like them.
void ScriptedPlayer::ShapeShot(TennisAction& shot, const AdjustmentPoint& meeting, Vector3 opponent)
{
    constexpr float baseline = 11.89f;
    float distance = std::fabs(opponent.z);
    bool isInTrouble = meeting.TimeSpanType == AdjustmentTimeSpanTypes::Barely;
    if (HasHabit(distance < NetRange ? _style.Lob : isInTrouble ? _style.Rescue : _style.HighBall)) {
        shot.ShotType = ShotTypes::Lob;
        shot.Position = {shot.Position.x * 0.6f, 0.0f, Forward() * (baseline - _random.Range(0.8f, 2.5f))};
    } else if (distance > baseline && HasHabit(_style.Drop)) {
        shot.Position.z = Forward() * _random.Range(1.5f, 3.0f);
    } else if (meeting.HandType == ShotHandTypes::Backhand && HasHabit(_style.Slice) &&
               PlayerDataUtility::IsActionUnlocked(_character->PlayerData(), GameplayActionId::Slice,
                                                   GameData::Instance())) {
        shot.ShotType = ShotTypes::Slice;
    }
}

float ScriptedPlayer::Mastery() const
{
    float sum = 0.0f;
    int count = 0;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        if (skill->IsUpgradable) {
            sum += _character->Skills().GetNormalValueFromDefault(skill->Type);
            ++count;
        }
    }
    return Clamp01(sum / static_cast<float>(count));
}

Routine ScriptedPlayer::Recover(Vector3 target, bool isFast)
{
    float delay = TimeUtility::FixedFramesCountToSeconds(_reductions->CalcRecoveryDelay());
    co_await FixedWaitForSeconds(0.3f + delay);
    TennisAction action;
    action.ActionType = ActionsType::SetMovePoint;
    action.Position = target;
    action.IsFastMotion = isFast;
    _reductions->AnnounceMove(action, CommanderTypes::WallAI);
    _character->ExecuteAction(action);
}

} // namespace Orvanne::Kestrune
