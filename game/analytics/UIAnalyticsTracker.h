#pragma once

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The windows that are open: events tell from where something was done.
class UIAnalyticsTracker
{
public:
    static void OnOpened(std::string_view window);
    static void OnClosed(std::string_view window);

    /// Of the window opened last, without "Window"; empty when none is open.
    static std::string LastOpenedUI();
};

} // namespace Orvanne::Kestrune
