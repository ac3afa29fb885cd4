/*
 * Lets the player choose a gameplay mode and hides the choice where the controller says so.
 * Enabled selects the stored mode, OnChanged applies a new one at once, and Disabled has the
 * controller save.
 */
#include "game/ui/options/GameplayModeView.h"

#include "game/match/rules/ArcadeGamemodeController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GameplayModeView> gameplayModeViewType;

} // namespace

void GameplayModeView::Describe(Fields& fields)
{
    fields("Mode", &GameplayModeView::_mode)("Choices", &GameplayModeView::_choices);
    fields.FindByName();
}

void GameplayModeView::Enabled()
{
    Listen(_choices->Changed, &GameplayModeView::OnChanged);
    _mode->SetActive(ArcadeGamemodeController().IsDisplayGamemodeSettings());
    _choices->Select(static_cast<int>(IMatchSession::Current().StoredGameplayMode()));
}

void GameplayModeView::Disabled()
{
    ArcadeGamemodeController().SaveGameplayMode();
}

void GameplayModeView::OnChanged(int choice)
{
    // The choices must stand in the order of GameplayMode's values, as the index is cast both
    // ways.
    auto mode = static_cast<GameplayMode>(choice);
    // Also stops a change that Enabled's own Select may raise.
    if (mode == IMatchSession::Current().StoredGameplayMode()) {
        return;
    }
    if (Grid::SEC()->CurrentMatch()) {
        ArcadeGamemodeController().SetGameplayMode(mode);
    } else {
        IMatchSession::Current().StoreGameplayMode(mode); // the club keeps its pace
    }
}

} // namespace Orvanne::Kestrune
