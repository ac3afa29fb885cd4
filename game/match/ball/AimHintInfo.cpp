#include "game/match/ball/AimHintInfo.h"

#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int MaxSteps = 15;
constexpr float MaxTargetError = 0.01f;
/// Above this an inverse says that the matrix hardly had one.
constexpr float MaxNorm = 160.0f;

float& PartOf(Vector3& v, int index)
{
    return index == 0 ? v.x : index == 1 ? v.y : v.z;
}

} // namespace

AimHintInfo::AimHintInfo(const BallPhysicsParameters& parameters, const TennisBall& ball, const PlayerSkills& skills,
                         HitInfo& hit, Vector3 start, Vector3 middle, Vector3 target)
    : _ball(ball), _limits(ShotLimits::CalcMaximumVelocityAndSpin(parameters, hit, skills, target, start)),
      _start(start), _middle(middle), _target(target.x, 0.0f, target.z)
{
    createBasic();
    float duration = refineBasic(chooseSpin(hit.ShotType));
    // The spin may change with the new guess.
    Vector3 spin = chooseSpin(hit.ShotType);
    prepareAdvanced(spin, duration);
    _resultError = Distance(_landing, target);

    hit.Spin = spin;
    hit.TopSpin = _limits.TopSpin;
    hit.UnderSpin = _limits.UnderSpin;
}

void AimHintInfo::Solve()
{
    for (int i = 0; i < MaxSteps; ++i) {
        refine();
    }
    checkNetHeight();
}

void AimHintInfo::createBasic()
{
    Vector2 way{_target.x - _start.x, _target.z - _start.z};
    _toTarget = way.Length();
    float depth = _target.z - _start.z;
    _toMiddle = std::fabs(depth) > 1e-6f ? _toTarget * (_middle.z - _start.z) / depth : 0.0f;
    _direction = way.Normalized();
    limited({_toMiddle, _middle.y - _start.y}, {_toTarget, -_start.y}, PhysicConsts::gravityMagnitude);
}

/// Sets the launch speed for a throw without air from the origin of the shot's plane, and returns the time to `target`.
float AimHintInfo::limited(Vector2 middle, Vector2 target, float gravity)
{
    float squaredMax = _limits.MaxSpeed * _limits.MaxSpeed;
    float b = target.y * gravity - squaredMax;
    float steepness = target.y / target.x;
    float c = steepness * steepness + 1.0f;
    float fall = target.x * gravity;
    float discriminant = b * b - fall * fall * c;
    float root = discriminant > 0.0f ? std::sqrt(discriminant) : 0.0f;
    float along = std::sqrt((root - b) / (2.0f * c));
    float squaredUp = squaredMax - along * along;
    float up = squaredUp > 0.0f ? std::sqrt(squaredUp) : 0.0f;

    float time = target.x / along;
    auto missWith = [&](float speed) { return std::fabs(time * (speed - time * gravity / 2.0f) - target.y); };
    if (missWith(-up) < missWith(up)) {
        up = -up; // it is the downward launch that gets there
    }
    float middleTime = middle.x / along;
    _isAtMaxSpeed = !(middle.y > middleTime * (up - middleTime * gravity / 2.0f));
    if (!_isAtMaxSpeed) {
        // Slower, through both points.
        float bend = (middle.y * target.x - middle.x * target.y) / (middle.x * target.x * (middle.x - target.x));
        along = std::sqrt(-0.5f * gravity / bend);
        time = target.x / along;
        up = target.y / time + time * gravity / 2.0f;
    }
    _speed = {along, up};
    return time;
}

Vector3 AimHintInfo::chooseSpin(ShotTypes shotType) const
{
    bool isSlice = shotType == ShotTypes::Slice;
    if (!isSlice && _isAtMaxSpeed && !PhysicConsts::Tuned().IsAllwaysUSeSpin) {
        return {};
    }
    float spin = isSlice || std::fabs(_target.z) < 3.5f ? -_limits.UnderSpin : _limits.TopSpin;
    return {spin * _direction.y, 0.0f, -spin * _direction.x};
}

/// Takes the air at the launch for gravity that pulls aslant, and throws again in a plane that is turned upright to it.
float AimHintInfo::refineBasic(Vector3 spin)
{
    constexpr float share = 0.75f;
    Vector3 acceleration = _ball.acceleration(GuessedVelocity(), spin);
    float up = share * acceleration.y;
    float along = share * (acceleration.x * _direction.x + acceleration.z * _direction.y);
    float length = -std::sqrt(up * up + along * along);
    float cosine = up / length;
    float sine = along / length;
    auto turn = [=](Vector2 v) { return Vector2{cosine * v.x - sine * v.y, sine * v.x + cosine * v.y}; };

    Vector2 start = turn({0.0f, _start.y});
    Vector2 middle = turn({_toMiddle, _middle.y}) - start;
    Vector2 target = turn({_toTarget, 0.0f}) - start;
    if (!(target.x > 0.0f)) {
        return _toTarget / _speed.x; // a hard serve to the foot of the net: the air brakes more than the ball falls
    }
    float time = limited(middle, target, -(up * cosine + along * sine));
    _speed = {cosine * _speed.x + sine * _speed.y, cosine * _speed.y - sine * _speed.x};
    return time;
}

void AimHintInfo::prepareAdvanced(Vector3 spin, float duration)
{
    _launch = {_start, GuessedVelocity(), spin};
    _duration = duration;
    _landing = Fly(_launch);
    _passage = _flight.netHeight(_middle.z);
}

Vector3 AimHintInfo::Fly(const GeometricInfo& launch)
{
    return _flight.evaluatePos(_flight.findBounceTime(_ball, launch, _duration));
}

void AimHintInfo::refine()
{
    if (_step < 3) {
        MeasureColumn(_step);
        ++_step;
    } else if (_step + _earlierSteps < MaxSteps) {
        Improve();
    } else {
        ++_step;
    }
}

/// How landing and passage change with one part of the launch velocity.
void AimHintInfo::MeasureColumn(int column)
{
    float delta;
    if (column == 0) {
        float error = Distance(_landing, _target);
        error = error > 0.4f ? error / 0.4f : 0.5f;
        float distance = Vector2{_target.x - _start.x, _target.z - _start.z}.Length();
        _deltaZ = std::max(error * std::fabs(_target.z - _start.z) / distance, 0.5f);
        delta = std::max(error * std::fabs(_target.x - _start.x) / distance, 0.5f);
    } else if (column == 1) {
        delta = _middle.y - _passage.height;
        delta = delta > 0.3f ? delta / 0.3f : 0.5f;
    } else {
        delta = _deltaZ;
    }

    GeometricInfo changed = _launch;
    float& part = PartOf(changed.velocity, column);
    float unchanged = part;
    if (column != 1 && !(unchanged > 0.0f)) {
        delta = -delta;
    }
    part += delta;
    Vector3 landing = Fly(changed);
    float height = _flight.netHeight(_middle.z).height;

    float sideways = (landing.x - _landing.x) / delta;
    float deeper = (landing.z - _landing.z) / delta;
    // At full speed the middle row keeps the speed as it is.
    _maxSpeedSolver.SetColumn(column, {sideways, unchanged, deeper});
    _normalSolver.SetColumn(column, {sideways, (height - _passage.height) / delta, deeper});
}

void AimHintInfo::Improve()
{
    MatrixSolver& solver = _isAtMaxSpeed ? _maxSpeedSolver : _normalSolver;
    solver.solve();
    float higher = _isAtMaxSpeed ? 0.0f : _middle.y - _passage.height;
    _launch.velocity += solver.apply({_target.x - _landing.x, higher, _target.z - _landing.z});

    float previousError = Distance(_landing, _target);
    _landing = Fly(_launch);
    if (!_result) {
        _result = _flight;
    }
    _passage = _flight.netHeight(_middle.z);

    float error = Distance(_landing, _target);
    float speed = _launch.velocity.Length();
    bool isOverNet = _passage.height > PhysicConsts::netHeight;
    if (error < MaxTargetError && isOverNet && speed < 1.01f * _limits.MaxSpeed) {
        _step = MaxSteps;
    } else if (speed > _limits.MaxSpeed) {
        _launch.velocity *= _limits.MaxSpeed / speed;
        _landing = Fly(_launch);
        _isAtMaxSpeed = true;
    } else if (solver.norm() > MaxNorm || (error > 0.1f && error > previousError)) {
        resetMatrixes();
        return;
    } else if (_isAtMaxSpeed && error < 0.01f && _step >= 5) {
        _isAtMaxSpeed = false;
        resetMatrixes();
        return;
    }

    if (error < _resultError && isOverNet) {
        _result = _flight;
        _resultError = error;
    }
    ++_step;
}

void AimHintInfo::resetMatrixes()
{
    _earlierSteps += _step;
    _step = 0;
    _normalSolver.Reset();
    _maxSpeedSolver.Reset();
}

void AimHintInfo::checkNetHeight()
{
    if (!_result) {
        return;
    }
    NetHit passage = _result->netHeight(_middle.z);
    // One that comes down before the net never meets it.
    if (passage.height < PhysicConsts::netHeight && passage.time > 0.0f && passage.time < _result->bTime) {
        _isHittingNet = true;
        _result->bTime = passage.time;
        _result->end = _result->evaluate(passage.time);
    }
}

} // namespace Orvanne::Kestrune
