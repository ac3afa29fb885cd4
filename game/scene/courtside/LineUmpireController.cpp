/*
 * Turns each judged bounce into a call that names a line and the umpire who stands there, and
 * sends it out through Judge::LineUmpireNotification. A bounce judged ahead of time waits in
 * _comingBounce until the ball touches the ground. The last reason for a point is remembered,
 * because it can silence calls and travels with them. The class also deals out reaction delays
 * from a pool that all umpires share and that is filled again at every serve and point.
 */
#include "game/scene/courtside/LineUmpireController.h"

#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

#include <deque>

namespace Orvanne::Kestrune {

namespace {

const SceneType<LineUmpireController> lineUmpireControllerType;

/// Beside the middle, where a serve is the centre umpire's.
constexpr float CentralUmpireCorridor = 2.0f;

struct Delays
{
    std::array<float, 6> values{0.0f, 0.2f, 0.4f, 0.6f, 0.8f, 1.0f};
    std::deque<float> queue;
    UniformRandom random;
};

Delays& Pool()
{
    static ProcessState<Delays> delays;
    return *delays;
}

} // namespace

void LineUmpireController::FillTheDelayPool()
{
    Delays& pool = Pool();
    // Shuffles by swapping the first value with a random one, five times. The values only change
    // places, so each of the six delays is in the queue exactly once.
    for (size_t i = 1; i < pool.values.size(); ++i) {
        std::swap(pool.values[static_cast<size_t>(pool.random.Range(0, static_cast<int>(pool.values.size())))],
                  pool.values[0]);
    }
    // Replaces whatever was left in the queue, so a new serve or point starts with all six delays.
    pool.queue.assign(pool.values.begin(), pool.values.end());
}

float LineUmpireController::GetDelayFromPool()
{
    Delays& pool = Pool();
    // A seventh request before the next serve or point shuffles again instead of failing.
    if (pool.queue.empty()) {
        FillTheDelayPool();
    }
    float delay = pool.queue.front();
    pool.queue.pop_front();
    return delay;
}

void LineUmpireController::Enabled()
{
    Listen(Judge::GoalScored, &LineUmpireController::OnGoalScored);
    Listen(Judge::NewServeStarted, &LineUmpireController::OnNewServe);
    Listen(Judge::BallOnGroundScoreCheck_E, &LineUmpireController::OnBallOnGroundScoreCheck);
    Listen(BallMotion::BallOnGround_E, &LineUmpireController::OnBallOnGround);
    FillTheDelayPool();
}

void LineUmpireController::OnGoalScored(const GoalEventArgs& args)
{
    _lastGoalReason = args.GoalReason;
    FillTheDelayPool();
}

void LineUmpireController::OnNewServe()
{
    _lastGoalReason = GoalReasonTypes::None;
    // A bounce foretold in the last rally must not be called in this one.
    _comingBounce.reset();
    FillTheDelayPool();
}

void LineUmpireController::OnBallOnGroundScoreCheck(const BallOnGroundScoreCheckEventArgs& args)
{
    // A check made on the ground is called at once. Of those made in advance the first is kept,
    // and later ones are ignored until it has been called or a new serve begins.
    if (args.IsOnGroundCheck) {
        Call(args);
    } else if (!_comingBounce) {
        _comingBounce = args;
    }
}

void LineUmpireController::OnBallOnGround()
{
    // Emptied as it is taken, so one judgement gives one call, and a bounce that nobody judged
    // ahead gives none here.
    if (auto bounce = std::exchange(_comingBounce, std::nullopt)) {
        Call(*bounce);
    }
}

void LineUmpireController::Call(const BallOnGroundScoreCheckEventArgs& bounce) const
{
    using enum GoalReasonTypes;
    // After these three reasons the umpires stay silent until the next serve resets the reason. A
    // point for BounceOutOfCourt still gets its call.
    if (_lastGoalReason == SecondBounceOnCourt || _lastGoalReason == MissingShootPoint ||
        _lastGoalReason == SecondBounceOutOfCourt) {
        return;
    }
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    // Without a ball or a hit it counts as a rally, and one of the side lines gets the call.
    bool isServe = ball && ball->HitInfo() && ball->HitInfo()->ShotType == ShotTypes::Serve;
    Vector3 place = bounce.BouncePosition;
    UmpireArgs call;
    // A serve landing at x = -1.5, z = -5 goes to the centre line and DownCenter; one at x = 3, z
    // = 6 goes to the right line and TopRight. In a rally the centre line gets nothing.
    if (isServe && std::fabs(place.x) <= CentralUmpireCorridor) {
        call.UmpireLine = UmpireLines::Central;
        call.UmpirePosition = place.z > 0.0f ? UmpirePositions::TopCenter : UmpirePositions::DownCenter;
    } else {
        bool isRight = isServe ? place.x >= 0.0f : place.x > 0.0f;
        call.UmpireLine = isRight ? UmpireLines::Right : UmpireLines::Left;
        // For the side lines z = 0 belongs to the top half, and a rally ball at x = 0 to the left.
        call.UmpirePosition = place.z >= 0.0f ? (isRight ? UmpirePositions::TopRight : UmpirePositions::TopLeft)
                                              : (isRight ? UmpirePositions::DownRight : UmpirePositions::DonwLeft);
    }
    call.BallGroundTouch = place;
    call.BallOutCourtArea = bounce.OutOfTargetareaDistance;
    call.GoalReasonType = _lastGoalReason;
    Judge::LineUmpireNotification.Invoke(call);
}

} // namespace Orvanne::Kestrune
