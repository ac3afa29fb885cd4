#include "game/scene/graphics/QualityTrackers.h"

#include "engine/runtime/SceneType.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<UIAutoQualityTracker> uiAutoQualityTrackerType;

struct Counters
{
    int autoTrackers = 0;
    bool isBadContextMeasurement = false;
};
ProcessState<Counters> counters;

} // namespace

bool UIAutoQualityTracker::IsInSight()
{
    return counters->autoTrackers > 0 && !UIManager::IsAnyWindowOpened();
}

bool UIAutoQualityTracker::IsValidUIContext()
{
    return IsInSight() && !counters->isBadContextMeasurement;
}

void UIAutoQualityTracker::OnStartMeasurement()
{
    counters->isBadContextMeasurement = !IsInSight();
}

void UIAutoQualityTracker::Enabled()
{
    ++counters->autoTrackers;
}

void UIAutoQualityTracker::Disabled()
{
    if (--counters->autoTrackers == 0) {
        counters->isBadContextMeasurement = true;
    }
}

} // namespace Orvanne::Kestrune
