/*
 * Keeps the names of open windows in the order they were opened, so the last entry is the newest.
 */
#include "game/analytics/UIAnalyticsTracker.h"

#include "engine/runtime/ProcessState.h"

#include <vector>

namespace Orvanne::Kestrune {

namespace {

std::vector<std::string>& OpenedUI()
{
    static ProcessState<std::vector<std::string>> opened;
    return *opened;
}

} // namespace

void UIAnalyticsTracker::OnOpened(std::string_view window)
{
    // A window opened again moves to the end instead of being listed twice.
    OnClosed(window);
    OpenedUI().emplace_back(window);
}

void UIAnalyticsTracker::OnClosed(std::string_view window)
{
    std::erase(OpenedUI(), window);
}

std::string UIAnalyticsTracker::LastOpenedUI()
{
    constexpr std::string_view ending = "Window";
    std::string name = OpenedUI().empty() ? std::string() : OpenedUI().back();
    // "ShopWindow" gives "Shop"; other names stay whole.
    return name.ends_with(ending) ? name.substr(0, name.size() - ending.size()) : name;
}

} // namespace Orvanne::Kestrune
