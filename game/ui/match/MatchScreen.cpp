#include "game/ui/match/MatchScreen.h"

#include "game/localization/LocalizationManager.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/rules/MatchInfo.h"
#include "game/session/SessionController.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchScreen> sceneType;

} // namespace

void MatchScreen::Describe(Fields& fields)
{
    fields("AskToLeave", &MatchScreen::AskToLeave)("UsePowerShot", &MatchScreen::UsePowerShot);
}

void MatchScreen::UsePowerShot()
{
    PowerShotController::RequestPowerShot();
}

void MatchScreen::AskToLeave()
{
    const auto& match = Grid::SEC()->CurrentMatch();
    if (!match) {
        return;
    }
    // A rated match goes on meanwhile: its opponent doesn't wait.
    auto pause = match->IsPausable() ? std::make_shared<SessionController::PauseSection>() : nullptr;
    MessageBox& box = MessageBox::Question(
        "leavematch", [pause] { Grid::SEC()->LeaveMatch(); }, [pause] {});
    if (IsRatedMatchType(match->Type)) {
        box.SetMessage(LocalizationManager::Text("leavematch.text.league"));
    }
}

void MatchScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    AskToLeave();
}

} // namespace Orvanne::Kestrune
