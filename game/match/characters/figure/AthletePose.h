#pragma once

#include "engine/runtime/Component.h"

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Plays one of the athletes' animations on the figure of its object, for those who only stand in a scene. It comes
/// before the model that it moves.
class AthletePose final : public Component
{
public:
    std::string State = "Ready";
    /// Where to begin, from 0 to 1.
    float At = 0.0f;
    /// 0 holds the pose.
    float Speed = 1.0f;
    bool IsWoman = false;
    bool HasRacket = true;

    static void Describe(Fields& fields);
    void Created() override;
};

} // namespace Orvanne::Kestrune
