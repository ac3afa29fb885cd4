#pragma once

#include "engine/runtime/Event.h"

namespace Orvanne::Kestrune {

/// Tells analytics which windows the player opens, so that no window has to think of it.
class WindowAnalytics
{
public:
    WindowAnalytics();

private:
    Subscription _opened;
    Subscription _closed;
    Subscription _errors;
};

} // namespace Orvanne::Kestrune
