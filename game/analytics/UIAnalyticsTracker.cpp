#include "game/analytics/UIAnalyticsTracker.h"

#include "engine/data/Fields.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<UIAnalyticsTracker> sceneType;

std::vector<const UIAnalyticsTracker*>& OpenedUI()
{
    static ProcessState<std::vector<const UIAnalyticsTracker*>> opened;
    return *opened;
}

} // namespace

std::string UIAnalyticsTracker::LastOpenedUI() { return OpenedUI().empty() ? std::string() : OpenedUI().back()->Type(); }

std::string UIAnalyticsTracker::Type() const
{
    std::string type = _type.empty() ? Object().Name() : _type;
    for (size_t at; _type.empty() && (at = type.find("Window")) != type.npos;) {
        type.erase(at, 6);
    }
    return type;
}

void UIAnalyticsTracker::Enabled() { OpenedUI().push_back(this); }
void UIAnalyticsTracker::Disabled() { std::erase(OpenedUI(), this); }

void UIAnalyticsTracker::Describe(Fields& fields) { fields("type", &UIAnalyticsTracker::_type); }

} // namespace Orvanne::Kestrune
