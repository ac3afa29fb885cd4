/*
 * Starts lessons and tutorial steps on demand and shows or ends the tutorial's progress. The rows
 * about progress, loading tips and holding the device are there everywhere; lessons and club steps
 * follow only when the player is in the club. Both lists ask TutorialManager first what it has, so
 * an entry without a lesson or step gets no button. A lesson starts a match of its own through the
 * session controller, while a step is opened on the main screen.
 */
#include "game/devtools/DeveloperPanel.h"
#include "game/player/HintCommands.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/meta/MainScreen.h"

namespace Orvanne::Kestrune {
namespace {

/// Where a way through the club begins; the others need a match.
constexpr TutorialStepId ClubSteps[] = {TutorialStepId::HowToHoldDevice,
                                        TutorialStepId::MatchTapSwipe,
                                        TutorialStepId::AdaptivePlayTutorial,
                                        TutorialStepId::AdaptiveSkillPoints,
                                        TutorialStepId::AdaptiveEquipmnent,
                                        TutorialStepId::AdaptiveLinkFacebook,
                                        TutorialStepId::AdaptivePlayChallengeCoach,
                                        TutorialStepId::AdaptiveJoinClanClub,
                                        TutorialStepId::AdaptiveExpandClanClub,
                                        TutorialStepId::WatchAdsForFreeCoins,
                                        TutorialStepId::AdaptivePlaySliceChallengeSelectCoach,
                                        TutorialStepId::AdaptivePlayBoostChallengeSelectCoach,
                                        TutorialStepId::AdaptivePlayDropShotChallengeSelectCoach};

/// Every lesson and every hint, at once and as often as one likes.
class LessonsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        TutorialManager& tutorial = TutorialManager::Instance();
        rows.Value("He has learned to play", tutorial.IsTutorialComplete());
        rows.Button("He needs no lessons", [&] { tutorial.SkipTutorial(); });
        rows.Button("Close the open step", [&] { tutorial.SkipAllOpenSteps(); });
        rows.Switch("Tips while the game loads", UISettings::IsLoadingTipEnabled(), UISettings::SetIsLoadingTipEnabled);
        // The argument chooses between the phone, false, and the tablet, true.
        rows.Button("How to hold a phone", [] { HowToHoldDeviceWindow::Show(false); });
        rows.Button("How to hold a tablet", [] { HowToHoldDeviceWindow::Show(true); });
        if (!IsInClub(rows)) {
            return;
        }
        rows.Group("Lessons on the court");
        // Goes through the members of the enumeration, so a new TutorialType appears here without
        // a change to the panel, once the manager has a lesson for it.
        for (const auto& [type, name] : EnumMembers<TutorialType>()) {
            if (tutorial.HasLesson(type) && rows.Button(name)) {
                Grid::SEC()->StartTutorialMatch(type);
            }
        }
        rows.Group("Steps in the club");
        for (TutorialStepId step : ClubSteps) {
            // HasStep has to come first: the && then skips the row altogether for a step the
            // manager doesn't have.
            if (tutorial.HasStep(step) && rows.Button(EnumName(step))) {
                // The order matters: open windows are cleared away and the main screen is brought
                // up first, then the step is enabled, and only then is it requested. A request
                // made earlier would come while another window is still open or the step not yet
                // enabled.
                UIManager::CloseAllWindows();
                MainScreen::Show();
                Commands::EnableTutorialStep(step);
                tutorial.OpenStepRequest(step);
            }
        }
    }
};

const DeveloperPanelType<LessonsPanel> lessonsPanelType("Season", "Lessons");

} // namespace
} // namespace Orvanne::Kestrune
