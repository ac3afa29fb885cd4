/*
 * Turns one frame into a moment and a row of bytes by which situations can be compared. The moment
 * follows from the player's own state and decides which measures fill the row, so the same place
 * can mean different things at different moments. Each measure takes the next free place, which
 * makes the order of the Add calls part of the format: IsOpponentAtNet later reads the first place
 * back.
 */
#include "agent/Situation.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Learning {

namespace {

/// How far in the row of features a shot has the opponent at the net.
constexpr int AtNetIndex = 0;

float Length(Point a, Point b)
{
    return std::hypot(a.x - b.x, a.z - b.z);
}

Moment MomentOf(const Frame& frame)
{
    // True once the ball is at least half the players' distance away from the opponent. With them
    // 24 m apart, 12 m counts and 11 m does not.
    bool isHalfWay =
        Length(frame.own.position, frame.opponent.position) / 2.0f <= Length(frame.ball, frame.opponent.position);
    switch (frame.own.state) {
    case PlayState::PreparesServe:
    case PlayState::Serves:
        return frame.isSecondServe ? Moment::SecondServe : Moment::FirstServe;
    case PlayState::AwaitsServe:
        return frame.opponent.state == PlayState::Serves ? Moment::ReceptionAtServe : Moment::Reception;
    case PlayState::PreparesReturn:
        return isHalfWay ? Moment::ReturnHalfWay : Moment::Return;
    case PlayState::PreparesShot:
        return isHalfWay ? Moment::ShotHalfWay : Moment::Shot;
    case PlayState::Recovers:
        return Moment::Recovery;
    default:
        return Moment::None;
    }
}

/// 0 to 1, the nearer the more.
float NetPresence(Point position)
{
    constexpr float begins = 9.5f;
    constexpr float full = 7.5f;
    return std::clamp((begins - std::fabs(position.z)) / (begins - full), 0.0f, 1.0f);
}

class FeatureRow
{
public:
    explicit FeatureRow(Features& features) : _features(features) { _features.fill(128); }
    void Add(float value, float weight)
    {
        // Clamping keeps the byte within 1 to 255. A value of 2.0 at weight 0.25 makes 3 steps and
        // is stored as 131. A row has room for FeatureCount calls; places not reached stay at 128.
        float step = std::nearbyint(value * weight * FeatureSteps);
        _features[_count++] = static_cast<uint8_t>(128.0f + std::clamp(step, -127.0f, 127.0f));
    }

private:
    Features& _features;
    int _count = 0;
};

// The weights were learned so that neighbours foretell each other's answers, from others than those foretold.

void DescribeBall(FeatureRow& row, const Frame& frame, bool isReturn)
{
    const Stroke& incoming = frame.opponent.stroke;
    Point way{incoming.target.x - frame.ball.x, incoming.target.z - frame.ball.z};
    float slant = std::fabs(way.z) > 0.5f ? std::clamp(way.x / -way.z, -1.0f, 1.0f) : 0.0f;
    // The line from ball to target is drawn on to the player's own depth. From (0, 11) to (3, -9)
    // the slant is 0.15, so at z = -12.5 the ball passes at x = 3.525.
    float passesAt = incoming.target.x + slant * (incoming.target.z - frame.own.position.z);
    float toTheRight = std::clamp(passesAt - frame.own.position.x, -6.0f, 6.0f);

    // Has to stay the first call, since AtNetIndex points here.
    row.Add(3.0f * NetPresence(frame.opponent.position), 0.7f);
    row.Add(frame.opponent.position.x, 0.9f);
    row.Add(frame.opponent.position.z, 0.25f);
    row.Add(frame.own.position.x, 0.25f);
    row.Add(frame.own.position.z, 0.4f);
    row.Add(incoming.target.x, 0.25f);
    row.Add(incoming.target.z, 0.25f);
    row.Add(toTheRight, isReturn ? 1.8f : 0.25f);
    // Reaches its limit half a metre to either side, so it tells mostly on which side the ball
    // passes.
    row.Add(std::clamp(toTheRight * 3.0f, -1.5f, 1.5f), 0.7f);
    row.Add(incoming.power, 8.0f);
    row.Add(incoming.kind == ShotKind::Lob, 2.5f);
    row.Add(incoming.kind == ShotKind::Slice, 0.6f);
    row.Add(slant, 2.0f);
    row.Add(frame.own.stamina, 0.5f);
}

void DescribeRecovery(FeatureRow& row, const Frame& frame)
{
    const Stroke& own = frame.own.stroke;
    row.Add(frame.own.position.x, 3.0f);
    row.Add(frame.own.position.z, 0.5f);
    row.Add(own.target.x, 1.0f);
    row.Add(own.target.z, 0.25f);
    row.Add(own.power, 9.0f);
    row.Add(own.kind == ShotKind::Lob, 0.2f);
    row.Add(own.kind == ShotKind::Serve, 1.4f);
    row.Add(3.0f * NetPresence(frame.own.position), 0.7f);
    row.Add(frame.opponent.position.x, 0.25f);
    row.Add(frame.opponent.position.z, 0.25f);
    row.Add(frame.own.stamina, 0.2f);
}

} // namespace

Situation Situation::Of(const Frame& frame)
{
    Situation situation;
    situation.moment = MomentOf(frame);
    FeatureRow row(situation.features);
    switch (situation.moment) {
    case Moment::None:
        break;
    case Moment::Return:
    case Moment::ReturnHalfWay:
        DescribeBall(row, frame, true);
        break;
    case Moment::Shot:
    case Moment::ShotHalfWay:
        DescribeBall(row, frame, false);
        break;
    case Moment::Recovery:
        DescribeRecovery(row, frame);
        break;
    default:
        // After an odd number of points x changes its sign, so an opponent at x = 4 then gives the
        // same 122 as one at -4 after an even number.
        situation.isMirrored = frame.pointsPlayed % 2 != 0;
        row.Add(situation.isMirrored ? -frame.opponent.position.x : frame.opponent.position.x, 0.25f);
        row.Add(frame.opponent.position.z, 0.25f);
    }
    return situation;
}

bool Situation::IsOpponentAtNet(Moment moment, const Features& features)
{
    // Repeats the factor and weight of the first measure in DescribeBall, so they must change
    // together. The limit is 134.3: half presence rounds to 134 and is not enough, 135 is. Other
    // moments keep something else in that place, hence the check of the moment.
    constexpr float half = 1.5f * 0.7f * FeatureSteps;
    return moment >= Moment::Return && moment <= Moment::ShotHalfWay &&
           static_cast<float>(features[AtNetIndex]) >= 128.0f + half;
}

} // namespace Orvanne::Learning
