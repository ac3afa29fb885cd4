/*
 * Closes the course with a chain of windows, each read before the next one opens, then logs that
 * the course is done and lets the real match begin.
 */
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/Spotlight.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

/// All lessons are over: what he knows now, who helps him from here on, and the match begins.
class ServeOutroStep final : public TutorialBasicStep
{
    bool CanOpen() const override { return LessonCourt::IsLessonPlayed(); }

    Routine Play() override
    {
        co_await LessonCourt::MakeItCount();
        co_await Read(UIManager::Open<TutorialControlsWindow>());
        co_await Talk("tutorial.match.serveoutro");
        // The button may not be on the screen. Then the assistant's message comes without a
        // spotlight.
        if (const Box* hints = Reach::Find("Assistant")) {
            Spotlight::On(hints->Object());
        }
        co_await Read(TutorialConversationWindow::Show("AssistantMessageWindow"));
        AnalyticsHelper::TutorialStep("TrainingMatchIntro");
        AnalyticsSystem::LogAppEvent("TutorialCompleteMatch1");
        // Comes last, so play isn't asked for while he is still reading.
        Grid::JDG()->PlayIfRequested();
    }

    // Done on closing and not at the end of Play, so the spotlight doesn't depend on Play running
    // to its last line.
    void OnClosed(bool) override { Spotlight::Off(); }
};

namespace {

const TutorialStepType<ServeOutroStep> serveOutroStepType;

} // namespace
} // namespace Orvanne::Kestrune
