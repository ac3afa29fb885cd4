#pragma once

#include "game/replay/format/GameFrame.h"

namespace Orvanne::Kestrune {

/// Writes down how the match stands. Points count as new where they differ from `previous`, which may be none.
GameFrame CaptureGameFrame(const GameFrame* previous, float time);

} // namespace Orvanne::Kestrune
