#pragma once

#include "engine/graphics/Picture.h"

namespace Orvanne::Kestrune {

/// Irregularities for surfaces, the same each time; it joins itself on all sides. Red is fine grain, green soft spots,
/// blue scratches along the width.
const Picture& NoisePicture(int size);

} // namespace Orvanne::Kestrune
