#pragma once

#include "engine/graphics/Graphics.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "game/localization/LocalizationManager.h"
#include "tools/Options.h"

namespace Orvanne::Tools {

/// The game draws without a window, in the `--size` that was asked for, and its clock moves by `Loop::Frame` alone.
inline void OpenOffScreen(const Options& options)
{
    auto [width, height] = options.Size();
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    Graphics::OpenOffScreen(width, height);
    Kestrune::LocalizationManager::Init();
}

} // namespace Orvanne::Tools
