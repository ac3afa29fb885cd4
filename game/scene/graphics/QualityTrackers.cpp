#include "game/scene/graphics/QualityTrackers.h"

#include "engine/runtime/SceneType.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<UIAutoQualityTracker> autoType;
const SceneType<UIDisableQualityTracker> disableType;

struct Counters
{
    int autoTrackers = 0;
    int disableTrackers = 0;
    bool isBadContextMeasurement = false;
};
ProcessState<Counters> counters;

} // namespace

bool UIAutoQualityTracker::IsValidUIContext()
{
    return counters->autoTrackers > 0 && !counters->isBadContextMeasurement && !UIDisableQualityTracker::IsAnyActive();
}

void UIAutoQualityTracker::OnStartMeasurement()
{
    counters->isBadContextMeasurement = counters->autoTrackers == 0 || UIDisableQualityTracker::IsAnyActive();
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

bool UIDisableQualityTracker::IsAnyActive()
{
    return counters->disableTrackers > 0;
}

void UIDisableQualityTracker::Enabled()
{
    ++counters->disableTrackers;
}

void UIDisableQualityTracker::Disabled()
{
    --counters->disableTrackers;
}

} // namespace Orvanne::Kestrune
