/*
 * Stops the match, shows one sheet, points a spotlight at its subject and waits until the sheet is
 * closed. CanOpen reads the counters that TheRest names in the profile. Play writes the same
 * counters after the sheet, so each showing decides when the next may come.
 */
#include "game/tutorial/hints/ExplanationStep.h"

#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/Spotlight.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<ExplanationStep> explanationStepType;

} // namespace

bool ExplanationStep::CanOpen() const
{
    constexpr int times = 3;
    constexpr int never = -1;
    std::optional<Rest> rest = TheRest();
    if (!Grid::PLC() || !Grid::PLC()->PlayerData()) {
        return false; // nobody would remember that he knows it
    }
    if (!rest) {
        return true;
    }
    const PlayerData& player = Player();
    // -1 has to be ruled out by itself, since it would also pass as a match already reached.
    int next = player.Hints.*rest->NextMatch;
    return player.Hints.*rest->TimesShown < times && next != never && next <= player.Statistics.TrainingMatchesPlayed;
}

Routine ExplanationStep::Play()
{
    co_await WaitForMoment();
    MatchTime().Stop();
    Hint_E.Invoke(Markup());
    auto& window =
        ShotCircleMessageWindow::Show(LocalizationManager::TextForInput(Info().Says.at(0)), TheRest().has_value());
    OpenedWindow sheet(window);
    // Without a lead, or when the screen has no such child, the sheet comes without a spotlight.
    SceneObject* subject =
        Info().Leads.empty() ? nullptr : UIScreen::CurrentScreen()->Object().Child(Info().Leads.front());
    if (subject) {
        Spotlight::On(*subject);
    }
    while (sheet.IsOpened()) {
        co_await NextFrame();
    }
    // Counted after the sheet has closed: with 4 trainings played, the next showing waits for 7.
    if (std::optional<Rest> rest = TheRest()) {
        constexpr int apart = 3;
        PlayerData& player = Player();
        ++(player.Hints.*rest->TimesShown);
        player.Hints.*rest->NextMatch = window.IsDontShowAgain() ? -1 : player.Statistics.TrainingMatchesPlayed + apart;
        player.Hints.IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }
}

} // namespace Orvanne::Kestrune
