#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

/// All lessons are over: what he knows now, and the match begins.
class ServeOutroStep final : public TutorialBasicStep
{
    Routine Play() override
    {
        {
            LessonTime still(0.0f);
            OpenedWindow controls(UIManager::Open<TutorialControlsWindow>());
            while (controls.IsOpened()) {
                co_await NextFrame();
            }
        }
        co_await Talk("tutorial.match.serveoutro");
        co_await LessonCourt::Finish();
    }
};

namespace {

const TutorialStepType<ServeOutroStep> stepType;

} // namespace
} // namespace Orvanne::Kestrune
