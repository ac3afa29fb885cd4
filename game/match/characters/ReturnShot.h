#pragma once

#include "game/match/characters/StrikeHitParameters.h"

#include <limits>

namespace Orvanne::Kestrune {

class Ball;
class Character;
class CharacterGameBehaviour;

/// One character's returns: a tenth of a second before the ball arrives the hit is computed, and when it is there the
/// ball is struck.
class ReturnShot
{
public:
    ReturnShot(CharacterGameBehaviour& behaviour, Character& character) : _behaviour(behaviour), _character(character)
    {
    }

    void FixedStep();
    void Reset();
    void OnBallOutOfGame();

    /// The opponent has hit the ball on his device: it leaves where it left there.
    void FollowRemote(std::shared_ptr<StrikeHitParameters> strike) { _prepared = std::move(strike); }

    /// The hit that waits for the ball.
    const std::shared_ptr<StrikeHitParameters>& Prepared() const { return _prepared; }

private:
    struct Target
    {
        Vector3 position;
        float netCorrection = 0.0f;
        bool isCircleOutOfArea = false;
    };

    bool IsTimeToPrepare() const;
    void Prepare();
    std::shared_ptr<StrikeHitParameters> ReturnHit(Vector3 start);
    float CalcPower(const Ball& ball, bool& isPowerShot);
    Target CalcActualTarget(Vector3 start, bool isOnRing, bool isVolleyBoost);
    Vector3 MirrorIfOutOfArea(Vector3 planned, Vector3 target) const;
    void Strike();
    void AwaitRemote();
    /// The ball flies, or flew, past there.
    bool IsOnWay(Vector3 place) const;
    /// The computer player may still get a ball that came too far from it when it should have been struck.
    void TryLateStrike();
    Vector3 FromRacket(Vector3 position) const;
    void ReportFarContact(Vector3 difference) const;
    void ReportStandingHit() const;

    CharacterGameBehaviour& _behaviour;
    Character& _character;
    std::shared_ptr<StrikeHitParameters> _prepared;
    float _lastSwingTime = 0.0f;
    bool _hasMissed = false;
    bool _isTryingLate = false;
    /// From the racket to a ball that was missed.
    float _missDistance = std::numeric_limits<float>::infinity();
};

} // namespace Orvanne::Kestrune
