#pragma once

#include "engine/data/EnumNames.h"
#include "game/match/animation/AnimatedMotion.h"

namespace Orvanne::Kestrune {

/// The states that a motion goes through.
inline std::string PartsOf(const AnimatedMotion& motion)
{
    std::string parts;
    for (const AnimatedMotionPart& part : motion.MotionParts) {
        parts += (parts.empty() ? "" : " ") + EnumName(part.MovementState);
    }
    return parts;
}

} // namespace Orvanne::Kestrune
