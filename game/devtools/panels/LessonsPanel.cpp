#include "game/devtools/DeveloperPanel.h"
#include "game/player/HintCommands.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainScreen.h"

namespace Orvanne::Kestrune {
namespace {

/// Every lesson and every hint, at once and as often as one likes.
class LessonsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        TutorialManager& tutorial = TutorialManager::Instance();
        rows.Value("He has learned to play", tutorial.IsTutorialComplete());
        rows.Button("He needs no lessons", [&] { tutorial.SkipTutorial(); });
        rows.Button("Close the open step", [&] { tutorial.SkipAllOpenSteps(); });
        if (!IsInClub(rows)) {
            return;
        }
        rows.Group("Lessons on the court");
        for (const auto& [type, name] : EnumMembers<TutorialType>()) {
            if (tutorial.HasLesson(type) && rows.Button(name)) {
                Grid::SEC()->StartTutorialMatch(type);
            }
        }
        rows.Group("Steps in the club");
        for (const auto& [step, name] : EnumMembers<TutorialStepId>()) {
            bool isOfMatch = name.starts_with("Match");
            if (tutorial.HasStep(step) && !isOfMatch && rows.Button(name)) {
                UIManager::CloseAllWindows();
                MainScreen::Show();
                Commands::EnableTutorialStep(step);
                tutorial.OpenStepRequest(step);
            }
        }
    }
};

const DeveloperPanelType<LessonsPanel> panelType("Season", "Lessons");

} // namespace
} // namespace Orvanne::Kestrune
