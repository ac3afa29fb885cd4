#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector3.h"

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

/// A coloured ball on the practice court: it shows a place, and the place goes with it when it is moved.
struct PracticeMarker
{
    static SceneObject& Create(const char* name, Color color, Vector3 position);
};

} // namespace Orvanne::Kestrune
