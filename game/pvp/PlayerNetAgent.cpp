/*
 * Carries a rally between two devices: events of the bottom player go out as messages, and
 * messages of the opponent are carried out on the character that this agent commands. A hit
 * travels as the values its flight was computed from; the receiver computes the flight again and
 * checks it against the told time and net contact. Places are sent as the sender sees them and
 * turned by the receiver. The delay is hidden in the ball's speed, slowed where it is struck and
 * hastened where it arrives. OnMatchStart and OnHitBall set the speed, place and time by which a
 * later hit is judged.
 */
#include "game/pvp/PlayerNetAgent.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterAutoServe.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ServeShot.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/characters/StrikeHitParameters.h"
#include "game/match/rules/Judge.h"
#include "game/pvp/NetplayClient.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerNetAgent> playerNetAgentType;

/// Seconds from the moment that a return is sent until the ball is struck.
constexpr float HitActionDelaySec = 0.1f;

// Bounds of the factor that hides the delay: OnStrike multiplies the speed by 0.7 at least, Hit by
// 1.3 at most. A longer delay is hidden only in part.
constexpr float SlowestTrajectoryModifier = 0.7f;
constexpr float FastestTrajectoryModifier = 1.3f;

/// Metres that a player reaches without a step, and that he may stand somewhere else on his own device.
constexpr float Reach = 4.0f;
/// Boosts make him so much faster at most.
constexpr float FastestBoost = 1.5f;
/// Seconds that a device may be late with its word.
constexpr float Lateness = 0.5f;

/// From the court of the device where a player is at the near side.
struct Turn
{
    // For the top side x and z change their signs and y stays: (2, 1, -9) becomes (-2, 1, 9). For
    // the bottom side nothing changes. Turning twice gives the first value again.
    explicit Turn(PlayerCourtSides side) : _forward(IsTop(side) ? -1.0f : 1.0f) {}
    Vector3 operator()(Vector3 v) const { return {_forward * v.x, v.y, _forward * v.z}; }
    GeometricInfo operator()(const GeometricInfo& state) const
    {
        // The spin takes the same signs as place and velocity because this is a half turn about
        // the vertical axis and not a mirror image.
        return {(*this)(state.position), (*this)(state.velocity), (*this)(state.omega)};
    }

private:
    float _forward;
};

} // namespace

void PlayerNetAgent::Enabled()
{
    // Fetched before anything is listened to: the handlers use the client without a null check, so
    // there must be one when this is enabled.
    _client = Grid::NCL();
    Listen(Judge::MatchStarted, &PlayerNetAgent::OnMatchStart);
    Listen(Judge::NewServeStarted, &PlayerNetAgent::OnNewServe);
    // These events are not bound to one character. OnMove, OnStrike and OnHitBall therefore
    // compare the court side themselves.
    Listen(CharacterMotion::SetMovePoint_E, &PlayerNetAgent::OnMove);
    Listen(ServeGame::MiniGameStarted, &PlayerNetAgent::OnToss);
    Listen(CharacterGameBehaviour::ServeSwing_E, &PlayerNetAgent::OnSwing);
    Listen(CharacterGameBehaviour::StrikePrepared_E, &PlayerNetAgent::OnStrike);
    Listen(CharacterGameBehaviour::BallMissed, &PlayerNetAgent::OnMissed);
    Listen(CharacterGameBehaviour::HitBall_E, &PlayerNetAgent::OnHitBall);
    Listen(NetplayClient::Rally_E, &PlayerNetAgent::OnMessage);
}

void PlayerNetAgent::OnMatchStart(const MatchStartEventArgs&)
{
    Object().Get<CharacterAutoAdjustment>()->IsNetAgent = true;
    // The opponent's serve comes in messages, so a serve of its own accord would be a second one.
    // Not every character has this component.
    if (auto* autoServe = Object().Get<CharacterAutoServe>()) {
        autoServe->SetEnabled(false);
    }
    // Until this is read the speed is 0, and CanHaveReached would grant nothing beyond Reach.
    _speed = _character->Skills().GetPhysicalValue(SkillPointType::Speed);
    // The boosts of the player here, not those of the character this agent commands. The
    // subscription captures this agent, and Disabled drops it.
    auto& boosts = *Grid::JDG()->BottomPlayer()->Object().Get<BoostManager>();
    _boostSelected = boosts.BoostSelected.Add([this](const auto& boost) { TellBoost(boost); });
}

void PlayerNetAgent::OnNewServe(const NewServeEventArgs&)
{
    TellBoost(Grid::JDG()->BottomPlayer()->Look().Boost); // again: somebody may have been away
    // A told adjustment is about one ball; one left over from the last point must not steer him in
    // the new one.
    Object().Get<CharacterAutoAdjustment>()->ForgetRemoteAdjustment();
}

/// What he told was about the ball that he has hit now.
void PlayerNetAgent::OnHitBall(HitBallEventArgs& args)
{
    if (args.ShotFromSide == CourtSide()) {
        Object().Get<CharacterAutoAdjustment>()->ForgetRemoteAdjustment();
    } else {
        // The start of the reach check: where the opponent stands as the other side strikes, on
        // the same fixed clock that CanHaveReached reads later.
        _place = _character->RootTransform().Position();
        _hitTime = Time::FixedNow();
    }
}

// The player here.

template <class Message>
void PlayerNetAgent::Tell(const Message& message) const
{
    // Every message of this agent goes through here, so this one test keeps somebody who only
    // watches silent.
    if (!_client->IsWatching()) {
        _client->Send(message);
    }
}

void PlayerNetAgent::OnMove(const SetMovePointEventArgs& move)
{
    GameStates state = Grid::JDG()->BottomPlayer()->GameBehaviour().GameState();
    bool isRunningToBall = state == GameStates::PrepareReturnServe || state == GameStates::PrepareReturnShot;
    // Only a move that the player chose is told. While he prepares a return, his run to the ball
    // is left out. The position may be absent and must be tested before it is read below.
    if (IsBottom(move.CourtSide) && move.Position && !move.IsExecuted && !move.IsAutoadjustment && !isRunningToBall) {
        // The height is not sent; Move puts 0 in its place.
        Tell(NetplayMessages::MoveAction{move.IsFastMotion, move.Position->x, move.Position->z});
    }
}

void PlayerNetAgent::OnToss()
{
    Tell(NetplayMessages::ServeGameAction());
}
void PlayerNetAgent::OnSwing()
{
    Tell(NetplayMessages::ServeAnimation());
}

// Tells the strike first and slows the ball afterwards. The message must describe the flight as
// computed, because Rebuild compares its own time with the one told.
void PlayerNetAgent::OnStrike(StrikeHitParameters& strike)
{
    const HitInfo& hit = *strike.HitInfo;
    if (!IsBottom(hit.ShotFromCourtSide)) {
        return;
    }
    const CharacterGameBehaviour& player = Grid::JDG()->BottomPlayer()->GameBehaviour();
    bool isServe = player.IsServe();
    if (isServe) {
        Tell(
            NetplayMessages::ServeAction{_client->CurrentFrame(), player.NextShotPoint()->Precision, Describe(strike)});
    } else {
        // The frame in which the ball will be struck, not the one in which the message leaves:
        // with steps of 0.02 seconds it lies 5 frames ahead. Hit subtracts it, so a message that
        // takes less than that is not late.
        auto ahead = static_cast<int32_t>(HitActionDelaySec / Time::FixedDeltaTime());
        Tell(NetplayMessages::HitAction{_client->CurrentFrame() + ahead, Describe(strike),
                                        player.StaminaController().StaminaPercents()});
    }
    // The opponent sees this ball later, and his answer is late too: here it flies so much slower that the answer is
    // there when the ball is. Its way stays the same.
    constexpr float frames = 0.04f; // both devices look for messages once a frame
    // What is left of one way after its head start, never below 0. A way of 0.16 seconds and the
    // 0.04 make 0.2; with 0.1 ahead, 0.1 remains.
    auto lateBy = [way = _client->WayToOpponent() + frames](float ahead) { return std::max(way - ahead, 0.0f); };
    // Two ways add up: this ball to the opponent, and his answer back. The answer is always a
    // return, so the second way has the head start of a return even when this is a serve.
    float late = lateBy(isServe ? ServeShot::RemoteHeadStart : HitActionDelaySec) + lateBy(HitActionDelaySec);
    float time = strike.PhysicalStrikeParams.FirstBounceFlightTime();
    if (late > 0.0f && time > 0.0f && !NetplayClient::Developer().NoUseTrajSlower) {
        // A flight of 1 second that is 0.2 late gets 1 / 1.2, about 0.83. One of 0.4 seconds would
        // get 0.67 and is held at 0.7. The factor is multiplied in, so a modifier that the shot
        // already has is kept.
        strike.PhysicalStrikeParams.SyntheticBallSpeedModifier *=
            std::max(time / (time + late), SlowestTrajectoryModifier);
    }
}

void PlayerNetAgent::OnMissed(Ball&)
{
    Tell(NetplayMessages::BallMissed());
}

// The braces fill TrajectoryInfo by position: the order must be that of its declaration, and two
// numbers exchanged would compile and send another ball. Places stay as seen from here.
NetplayMessages::TrajectoryInfo PlayerNetAgent::Describe(const StrikeHitParameters& strike)
{
    const HitInfo& hit = *strike.HitInfo;
    // The last two values are taken from the finished flight. Rebuild does not put them into the
    // hit, but measures its result by them.
    const V2_PhysicsBallMotionModelStrikeParams& flight = strike.PhysicalStrikeParams;
    // What is first aimed at: where the ball lands both devices find out from there.
    return {hit.StartPos,
            hit.ShotCirclePosition,
            hit.OriginalTargetPosition,
            hit.ShotType,
            hit.HandType,
            hit.Power,
            hit.IsPowerShot,
            hit.ShotFromCourtSide,
            hit.NetHitCoeff,
            hit.NormalRandomValue,
            hit.LastGeometricBallInfo,
            hit.IncomingShotType,
            hit.ShotCircleRadius,
            hit.RandomGeneratorIteration,
            hit.ShotDirectionChangeAmount,
            hit.ShotTiming,
            hit.IncomingShotTiming,
            hit.IsShotCircleOutOfTargetArea,
            hit.SyntheticBallSpeedModifier,
            hit.MissProbability,
            hit.RacketPosition,
            V2_PhysicsBallMotionModel::IsGuaranteed(hit),
            hit.InputType,
            flight.FirstBounceFlightTime(),
            flight.IsInCurrentBounceNetHit()};
}

void PlayerNetAgent::TellBoost(const std::shared_ptr<BoostInstance>& boost) const
{
    // Without a boost an empty choice is sent, so the other device also learns that one was put
    // away. TakeBoost reads only the type, not the count.
    Tell(boost ? NetplayMessages::ChooseBoost{static_cast<int32_t>(boost->BoostType()), boost->Count}
               : NetplayMessages::ChooseBoost());
}

// The opponent.

namespace {

// Computes the flight once, with two things that the message doesn't hold as guesses of the
// caller: whether the ball had bounced, and how high a lob goes.
std::shared_ptr<StrikeHitParameters> RebuildOnce(const NetplayMessages::TrajectoryInfo& told, Character& opponent,
                                                 bool isAfterBounce, float lobHeight = 0.0f)
{
    auto hit = std::make_shared<HitInfo>();
    // Only places and the motion of the ball depend on the side. Power, timing and the other plain
    // numbers are taken as told.
    Turn turned(opponent.GameBehaviour().CharacterCourtSide());
    hit->StartPos = turned(told.start_pos);
    hit->ShotCirclePosition = turned(told.shotCirclePosition);
    hit->ShotType = told.shot_type;
    hit->HandType = told.shot_hand_type;
    hit->Power = told.power;
    hit->IsPowerShot = told.is_power_shot;
    // The side comes from the character and not from the message, since on his own device the
    // opponent is the bottom player.
    hit->ShotFromCourtSide = opponent.GameBehaviour().CharacterCourtSide();
    hit->Character = opponent;
    hit->NetHitCoeff = told.net_hit_coeff;
    hit->NormalRandomValue = told.random_value;
    hit->LastGeometricBallInfo = turned(told.last_geometric_ball_info);
    hit->IncomingShotType = told.incoming_shot_type;
    hit->ShotCircleRadius = told.shot_circle_radius;
    hit->RandomGeneratorIteration = told.random_generator_iteration;
    hit->ShotDirectionChangeAmount = told.shot_direction_change_amount;
    hit->ShotTiming = told.shot_timing;
    hit->IncomingShotTiming = told.incoming_shot_timing;
    hit->IsShotCircleOutOfTargetArea = told.is_shot_circle_out_of_target_area;
    hit->SyntheticBallSpeedModifier = told.synthetic_ball_speed_modifier;
    hit->MissProbability = told.miss_probability;
    hit->RacketPosition = turned(told.racket_position);
    hit->IsNeverMiss = told.isNeverMiss;
    hit->InputType = told.inputType;
    Vector3 target = turned(told.target_pos);
    // His boost is on here too: so the ball bounces as low as there.
    hit->IsWeakBounce = told.shot_type != ShotTypes::Serve && opponent.GameBehaviour().IsShotForDrpoShotBoost(target);
    hit->IsAfterbounceHit = isAfterBounce;
    hit->VirtualNetPos.y = lobHeight;
    hit->AimAt(target);
    // The hit must be complete by now: callers read the flight from this strike at once.
    return std::make_shared<StrikeHitParameters>(std::move(hit), false);
}

/// A lob flies as high as his opponent's place asked for, and that one stands somewhere else here by a step or two. The
/// higher, the longer.
std::shared_ptr<StrikeHitParameters> RebuildLob(const NetplayMessages::TrajectoryInfo& told, Character& opponent,
                                                bool isAfterBounce)
{
    const PhysicConsts::Tunables& tuned = PhysicConsts::Tuned();
    float low = tuned.MinLobHeight;
    float high = tuned.MaxLobHeight + tuned.InitialLobRange;
    std::shared_ptr<StrikeHitParameters> strike;
    // Halves the range until the time of flight fits: between 2 and 10 metres it tries 6, and if
    // that flight is too short, 8 next. After 24 halvings the range is about 17 million times
    // smaller. A time that no height gives ends at one of the bounds, and a strike is still
    // returned.
    for (int i = 0; i < 24; ++i) {
        float height = (low + high) * 0.5f;
        strike = RebuildOnce(told, opponent, isAfterBounce, height);
        (strike->PhysicalStrikeParams.FirstBounceFlightTime() < told.bTime ? low : high) = height;
    }
    return strike;
}

/// Where the ball just touches the tape, the last bit of a number decides, and the other device may have another one:
/// who has hit it is right. Nobody talks a ball over the net that was clearly in it.
void FollowNetHit(StrikeHitParameters& strike, bool isInNet)
{
    constexpr float hair = 0.03f;
    V2_PhysicsBallMotionModelStrikeParams& flight = strike.PhysicalStrikeParams;
    float height = flight.trajectory.netHeight(0.0f).height;
    // Both must hold: the devices disagree, and the ball passes within 3 centimetres of the tape.
    // Told as over, a ball 2 centimetres below it goes over; one 5 centimetres below stays in the
    // net.
    if (isInNet != flight.IsInCurrentBounceNetHit() && std::fabs(height - PhysicConsts::netHeight) < hair) {
        flight.ForceNetHit(isInNet);
        HitInfo& hit = *strike.HitInfo;
        // The target must fit the new outcome. A ball in the net keeps what was aimed at; one that
        // passes gets the landing place, read after the flight was changed.
        hit.CorrectTargetPosition(isInNet ? hit.OriginalTargetPosition : flight.ExitPoint());
    }
}

} // namespace

// Starts with what this device believes about the bounce, tries the opposite if the time differs
// at all, and keeps the nearer one. Told 1.20, a first result of 1.25 and a second of 1.20 leave
// the second. A lob that fits neither way is searched by height.
std::shared_ptr<StrikeHitParameters> PlayerNetAgent::Rebuild(const NetplayMessages::TrajectoryInfo& told,
                                                             Character& opponent)
{
    // Some boosts ask whether the ball had bounced when the hit was computed there. The time of flight tells it.
    const Ball* ball = Grid::BM()->CurrentBall();
    // Without a ball it counts as not bounced. This is only a first guess, since the ball here may
    // not be as far as it was there.
    bool isAfterBounce = ball && ball->BallBounceCount() > 0;
    auto differenceOf = [&](const StrikeHitParameters& strike) {
        return std::fabs(strike.PhysicalStrikeParams.FirstBounceFlightTime() - told.bTime);
    };
    std::shared_ptr<StrikeHitParameters> strike = RebuildOnce(told, opponent, isAfterBounce);
    if (float difference = differenceOf(*strike); difference > 0.0f) {
        strike = RebuildOnce(told, opponent, !isAfterBounce);
        float other = differenceOf(*strike);
        if (other > 0.0f && told.shot_type == ShotTypes::Lob) {
            strike = RebuildLob(told, opponent, isAfterBounce);
        } else if (other >= difference) {
            strike = RebuildOnce(told, opponent, isAfterBounce); // the last one computed sets how the ball bounces
        }
    }
    // Settled last, on the strike that is handed out, because another computation would lose the
    // correction.
    FollowNetHit(*strike, told.IsInCurrentBounceNetHit);
    return strike;
}

void PlayerNetAgent::OnMessage(const RelayMessage& message)
{
    // Where two are watched, each agent hears both and takes only the words of its own side.
    if (_client->Speaker != CourtSide()) {
        return;
    }
    using Messages = NetplayMessages;
    using enum NetplayMsgTags;
    CharacterGameBehaviour& opponent = _character->GameBehaviour();
    auto* adjustment = Object().Get<CharacterAutoAdjustment>();
    switch (static_cast<NetplayMsgTags>(message.Tag)) {
    case MoveAction:
        return Move(Messages::Read<Messages::MoveAction>(message.Body));
    case ServeGameAction:
        return opponent.OnServeTossStart();
    case ServeAnimation:
        // The swing starts with what the way has left of the head start, or with 0 if the way took
        // longer.
        return opponent.StartRemoteServe(Messages::Read<Messages::ServeAnimation>(message.Body).UseOverhead,
                                         std::max(ServeShot::RemoteHeadStart - _client->WayToOpponent(), 0.0f));
    case ServeAction:
        return Serve(Messages::Read<Messages::ServeAction>(message.Body));
    case HitAction:
        return Hit(Messages::Read<Messages::HitAction>(message.Body));
    case BallMissed:
        adjustment->ForgetRemoteAdjustment();
        opponent.IsMissingShotPointAtBallReturn = true;
        // The same status that Hit sets when it refuses an answer; an accepted one sets it to
        // false.
        return Grid::BM()->SetReceivedStatusForPVPBall(true);
    case AdjustmentAction: {
        auto told = Messages::Read<Messages::AdjustmentAction>(message.Body);
        return adjustment->ReceiveRemoteAdjustment({Turn(CourtSide())(told.BallReturnPos),
                                                    static_cast<AdjustmentShotTypes>(told.AdjustmentShotType),
                                                    told.IsReachable, told.BallHitTime});
    }
    case ChooseBoost:
        return TakeBoost(Messages::Read<Messages::ChooseBoost>(message.Body));
    default:
        return;
    }
}

void PlayerNetAgent::Move(const NetplayMessages::MoveAction& move)
{
    TennisAction action;
    action.ActionType = ActionsType::SetMovePoint;
    action.Position = Turn(CourtSide())(Vector3{move.X, 0.0f, move.Z});
    action.IsFastMotion = move.IsFastMotion;
    _character->ExecuteAction(action);
}

void PlayerNetAgent::Serve(const NetplayMessages::ServeAction& serve)
{
    // Nobody serves out of his turn, or from within the court.
    bool isAtLine = serve.Trajectory.start_pos.z < 1.5f - PhysicConsts::courtLength;
    // Asked before Rebuild, because computing a strike already sets how the ball bounces.
    if (!Grid::JDG()->IsServing() || Grid::JDG()->ServeSide() != CourtSide() || !isAtLine) {
        return;
    }
    float late = static_cast<float>(_client->CurrentFrame() - serve.FrameNumber) * Time::FixedDeltaTime();
    _character->GameBehaviour().FollowRemoteServe(
        Rebuild(serve.Trajectory, *_character),
        Clamp(ServeShot::RemoteHeadStart - late, 0.0f, ServeShot::RemoteHeadStart));
}

bool PlayerNetAgent::CanHaveReached(Vector3 place) const
{
    // With a speed of 5, one second after the hit, the time is 1.6 and the limit 4 + 1.6 * 5 * 1.5
    // = 16 metres.
    float time = Time::FixedNow() - _hitTime + HitActionDelaySec + Lateness;
    // The ball starts at the height of the racket; only the way over the ground counts.
    place.y = _place.y;
    return Distance(_place, place) <= Reach + time * _speed * FastestBoost;
}

void PlayerNetAgent::Hit(const NetplayMessages::HitAction& hit)
{
    if (!CanHaveReached(Turn(CourtSide())(hit.Trajectory.start_pos))) {
        return Grid::BM()->SetReceivedStatusForPVPBall(true); // his device says so, but nobody runs like that
    }
    Grid::BM()->SetReceivedStatusForPVPBall(false);
    _character->GameBehaviour().StaminaController().SetCustomStaminaValueNormalized(Clamp01(hit.StaminaPercent));
    std::shared_ptr<StrikeHitParameters> strike = Rebuild(hit.Trajectory, *_character);
    float late = static_cast<float>(_client->CurrentFrame() - hit.FrameNumber) * Time::FixedDeltaTime();
    float time = strike->PhysicalStrikeParams.FirstBounceFlightTime();
    if (late > 0.0f && !hit.Trajectory.IsInCurrentBounceNetHit && !NetplayClient::Developer().NoUseTrajFaster) {
        // A flight of 1 second that is 0.2 late gets 1 / 0.8 = 1.25; at 0.3 it would be 1.43 and
        // is held at 1.3. If the delay is as long as the flight, the division would give nothing
        // usable, so the limit is taken directly. A ball told to be in the net keeps its speed.
        strike->PhysicalStrikeParams.SyntheticBallSpeedModifier *=
            time > late ? std::min(time / (time - late), FastestTrajectoryModifier) : FastestTrajectoryModifier;
    }
    _character->GameBehaviour().FollowRemoteHit(std::move(strike));
}

/// Of those that he owns.
void PlayerNetAgent::TakeBoost(const NetplayMessages::ChooseBoost& told) const
{
    auto type = static_cast<BoostType>(told.BoostId);
    auto& boosts = *Object().Get<BoostManager>();
    BoostType current = boosts.Boost() ? boosts.Boost()->BoostType() : BoostType::None;
    // Looked up in the inventory that this device knows for him, whatever count he told.
    std::shared_ptr<BoostInstance> boost = _character->PlayerData().Inventory.GetBoost(type, GameData::Instance());
    // The choice is told again at each serve, so the same type changes nothing. A boost that is
    // used up is ignored, while none at all goes on and clears the selection.
    if (type == current || (boost && boost->Count <= 0)) {
        return;
    }
    boosts.SelectBoost(std::move(boost));
}

} // namespace Orvanne::Kestrune
