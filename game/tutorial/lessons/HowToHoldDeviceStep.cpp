#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialWindows.h"

namespace Orvanne::Kestrune {

/// Before a lesson in which his thumbs have to reach the whole court.
class HowToHoldDeviceStep final : public TutorialBasicStep
{
    Routine Play() override { co_await Read(HowToHoldDeviceWindow::Show()); }
};

/// Or he says first how he wants to hit.
class TapSwipeStep final : public TutorialBasicStep
{
    Routine Play() override { co_await Read(TutorialTapSwipeWindow::Show()); }
};

namespace {

const TutorialStepType<HowToHoldDeviceStep> howToHoldDeviceStepType;
const TutorialStepType<TapSwipeStep> tapSwipeStepType;

} // namespace
} // namespace Orvanne::Kestrune
