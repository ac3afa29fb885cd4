#pragma once

#include "agent/Frame.h"

namespace Orvanne::Learning {

/// When a player decides something. Each has memories of its own.
enum class Moment
{
    FirstServe,
    SecondServe,
    Reception,
    ReceptionAtServe, // the other one is serving now
    Return,
    ReturnHalfWay, // the ball has come half the way since
    Shot,
    ShotHalfWay,
    Recovery,
    None,
};
constexpr int MomentCount = static_cast<int>(Moment::None);

inline bool IsServe(Moment moment)
{
    return moment <= Moment::SecondServe;
}
inline bool IsHit(Moment moment)
{
    return IsServe(moment) || (moment >= Moment::Return && moment <= Moment::ShotHalfWay);
}
inline bool IsHalfWay(Moment moment)
{
    return moment == Moment::ReturnHalfWay || moment == Moment::ShotHalfWay;
}

constexpr int FeatureCount = 16;
/// A situation as a point among others: what is alike lies near. In sixths of a metre around 128; what matters less has
/// been made smaller.
using Features = std::array<uint8_t, FeatureCount>;
constexpr float FeatureSteps = 6.0f;

struct Situation
{
    Moment moment = Moment::None;
    Features features{};
    /// Serves from the left are seen, and answered, as if they came from the right.
    bool isMirrored = false;

    static Situation Of(const Frame& frame);
    /// The opponent stands so near the net that it takes another shot.
    static bool IsOpponentAtNet(Moment moment, const Features& features);
};

} // namespace Orvanne::Learning
