#pragma once

#include "engine/math/Vector2.h"
#include "game/match/ball/MatrixSolver.h"
#include "game/match/ball/ShotLimits.h"
#include "game/match/ball/Trajectory.h"
#include "game/terms/ShotTypes.h"

#include <optional>

namespace Orvanne::Kestrune {

/// Finds the velocity and spin with which a ball lands on its target and passes over a middle point, no faster than the
/// player can hit. The first guess knows no air; each step then moves it by how flights nearby differ.
class AimHintInfo
{
public:
    /// Writes speeds and spin into the hit.
    AimHintInfo(const BallPhysicsParameters& parameters, const TennisBall& ball, const PlayerSkills& skills,
                HitInfo& hit, Vector3 start, Vector3 middle, Vector3 target);

    /// Spends the steps of a whole solution, and ends the flight at the net when it passes too low.
    void Solve();

    /// The best flight so far.
    const Trajectory& Result() const { return *_result; }
    /// How far from the target it lands.
    float ResultError() const { return _resultError; }
    bool IsHittingNet() const { return _isHittingNet; }
    Vector3 StartVelocity() const { return _launch.velocity; }

private:
    void createBasic();
    float limited(Vector2 middle, Vector2 target, float gravity);
    Vector3 chooseSpin(ShotTypes shotType) const;
    float refineBasic(Vector3 spin);
    void prepareAdvanced(Vector3 spin, float duration);
    void refine();
    void MeasureColumn(int column);
    void Improve();
    void resetMatrixes();
    void checkNetHeight();

    Vector3 GuessedVelocity() const { return {_speed.x * _direction.x, _speed.y, _speed.x * _direction.y}; }
    /// Flies the launch state and tells where it lands.
    Vector3 Fly(const GeometricInfo& launch);

    TennisBall _ball;
    ShotLimits _limits;
    Vector3 _start;
    Vector3 _middle;
    Vector3 _target;

    // The vertical plane of the shot: along the ground, and up.
    Vector2 _direction;
    float _toMiddle = 0.0f;
    float _toTarget = 0.0f;
    Vector2 _speed;
    /// The solution flies at full speed; else it passes through the middle point.
    bool _isAtMaxSpeed = false;

    GeometricInfo _launch;
    float _duration = 0.0f;
    Trajectory _flight;
    Vector3 _landing;
    NetHit _passage;

    MatrixSolver _normalSolver;
    MatrixSolver _maxSpeedSolver;
    /// Steps since the matrices were last emptied, and before that.
    int _step = 0;
    int _earlierSteps = 0;
    float _deltaZ = 0.0f;

    std::optional<Trajectory> _result;
    float _resultError = 0.0f;
    bool _isHittingNet = false;
};

} // namespace Orvanne::Kestrune
