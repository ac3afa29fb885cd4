#pragma once

#include "engine/runtime/Event.h"

namespace Orvanne::Kestrune {

/// Tells analytics which windows the player opens and what he chooses there, so that no window has to think of it.
class WindowAnalytics
{
public:
    WindowAnalytics();

private:
    Subscription _opened;
    Subscription _closed;
    Subscription _selected;
    Subscription _errors;
};

} // namespace Orvanne::Kestrune
