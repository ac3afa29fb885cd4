/*
 * Shows a message in the club and puts a highlighter on the player, the coach, the league board
 * and the building. Play then waits while the message is open; an opened window, a clicked button
 * or the skip button asks the step to close. OnClosed disables the step in the profile, so one
 * showing is all he gets.
 */
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubBuilding.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/scene/effects/Highlighter.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

/// A new player's first way home: behind what has a line around it there is something.
class StepControlGame final : public TutorialBasicStep
{
    bool CanOpen() const override
    {
        // Passes with no match played or one, not with two. The profile is tested first because
        // Player() reads from it.
        constexpr int firstMatches = 1;
        return UIScreen::CurrentScreenId() == "MainScreen" && Grid::PLC() && Grid::PLC()->PlayerData() &&
               TutorialManager::Instance().IsTutorialComplete() &&
               Player().Statistics.MatchesPlayed() <= firstMatches && ClubPeople::Player();
    }

    Routine Play() override
    {
        auto& window = TutorialMessageWindow::Show(LocalizationManager::TextForInput(Info().Says.at(0)), false, false);
        OpenedWindow message(window);
        // The lines belong to the running routine: they go out when it ends, and need no call in
        // OnClosed.
        std::vector<std::unique_ptr<Line>> lines;
        const Component* things[] = {ClubPeople::Player(), ClubPeople::Coach(), LeagueBoard::Instance(),
                                     ClubBuilding::Instance()};
        for (const Component* thing : things) {
            if (thing) {
                lines.push_back(std::make_unique<Line>(thing->Object()));
            }
        }
        // Wherever he goes, he has understood.
        Listen(UIWindow::WindowOpened, &StepControlGame::CloseStepRequest);
        // A button that opens no window counts as well.
        Listen(Button::AnyClicked, &StepControlGame::CloseStepRequest);
        Listen(window.SkipClicked, &StepControlGame::CloseStepRequest);
        while (message.IsOpened()) {
            co_await NextFrame();
        }
    }

    void OnClosed(bool) override
    {
        Commands::DisableTutorialStep(StepId()); // however it came: he has seen it
        AnalyticsHelper::TutorialStep("Controls");
    }

    /// Around a thing, for as long as it lives.
    struct Line
    {
        explicit Line(SceneObject& thing) : highlighter(thing.Add<Highlighter>()) {}
        // A copy would switch the shared highlighter off as soon as it died.
        Line(const Line&) = delete;
        Line& operator=(const Line&) = delete;
        ~Line()
        {
            // The highlighter is switched off but stays on its object; the check covers one that
            // is already gone.
            if (highlighter) {
                highlighter->SetEnabled(false);
            }
        }
        Ref<Highlighter> highlighter;
    };
};

namespace {

const TutorialStepType<StepControlGame> stepControlGameType;

} // namespace
} // namespace Orvanne::Kestrune
