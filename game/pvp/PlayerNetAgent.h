#pragma once

#include "game/match/input/CharacterCommander.h"
#include "game/pvp/NetplayMessages.h"
#include "services/relay/MessageStream.h"

namespace Orvanne::Kestrune {

class NetplayClient;
class Ball;
class BoostInstance;
struct HitBallEventArgs;
struct MatchStartEventArgs;
struct NewServeEventArgs;
struct SetMovePointEventArgs;
struct StrikeHitParameters;

/// Plays the opponent as his own device tells, and tells that one what the player here does. The opponent's ball flies
/// here the way it flew there: it is computed from the same hit. Where two others are watched, each has one.
class PlayerNetAgent final : public CharacterCommander
{
public:
    CommanderTypes CommanderType() const override { return CommanderTypes::PluginAI; }

    void Enabled() override;
    void Disabled() override { _boostSelected = {}; }

    /// From the hit there to the hit here, as all that a flight follows from.
    static NetplayMessages::TrajectoryInfo Describe(const StrikeHitParameters& strike);
    static std::shared_ptr<StrikeHitParameters> Rebuild(const NetplayMessages::TrajectoryInfo& told,
                                                        Character& opponent);

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);

    // The player here, unless he only watches.
    template <class Message>
    void Tell(const Message& message) const;
    void OnMove(const SetMovePointEventArgs& move);
    void OnToss();
    void OnSwing();
    void OnStrike(StrikeHitParameters& strike);
    void OnMissed(Ball& ball);
    void TellBoost(const std::shared_ptr<BoostInstance>& boost) const;

    // The opponent.
    void OnMessage(const RelayMessage& message);
    void Move(const NetplayMessages::MoveAction& move);
    void Serve(const NetplayMessages::ServeAction& serve);
    void Hit(const NetplayMessages::HitAction& hit);
    void TakeBoost(const NetplayMessages::ChooseBoost& boost) const;
    /// From where he stood when the ball left the player's racket he can have been there by now.
    bool CanHaveReached(Vector3 place) const;

    NetplayClient* _client = nullptr;
    Subscription _boostSelected;
    /// Metres a second, as his profile says.
    float _speed = 0.0f;
    Vector3 _place;
    float _hitTime = 0.0f;
};

} // namespace Orvanne::Kestrune
