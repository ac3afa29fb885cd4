#pragma once

#include "game/match/characters/StrikeHitParameters.h"
#include "game/steps/OwnedFixedRoutine.h"

namespace Orvanne::Kestrune {

class Character;
class CharacterGameBehaviour;
struct ShotPoint;

/// One character's serves: it waits until the server stands, plays the serve, and strikes when the racket meets the
/// ball.
class ServeShot
{
public:
    ServeShot(CharacterGameBehaviour& behaviour, Character& character) : _behaviour(behaviour), _character(character) {}

    void Start(std::shared_ptr<ShotPoint> point);
    void Stop();

    // The opponent serves on his device. `delay`: seconds until it is seen there too.
    void StartRemote(bool isOverhead, float delay);
    void FollowRemote(std::shared_ptr<StrikeHitParameters> strike, float delay);
    /// Seconds that the other device hears of a serve before it is seen here.
    static constexpr float RemoteHeadStart = 0.2f;

    /// The clip tells that the racket meets the ball.
    void OnContact() { _isContact = true; }

private:
    Routine Serve(std::shared_ptr<ShotPoint> point);
    /// Tells how many seconds later the ball is struck at the latest.
    float PlayAnimation(const ShotPoint& point);
    void Prepare();
    bool IsSeenRemotely() const;
    Routine SwingLater(bool isOverhead, float delay);
    Routine StrikeLater(float delay);
    void QueueStrike();
    float CalcPowerFactor(const ShotPoint& point) const;
    void Strike();

    CharacterGameBehaviour& _behaviour;
    Character& _character;
    OwnedFixedRoutine _routine;
    std::shared_ptr<StrikeHitParameters> _prepared;
    /// From the start of the animation until the hit is computed.
    bool _isSwinging = false;
    bool _isContact = false;
};

} // namespace Orvanne::Kestrune
