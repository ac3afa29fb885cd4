/*
 * Holds the match still while the window is open. Opening it takes a pause section, remembers
 * whether the match screen was in playing mode and turns that mode off; closing drops the section
 * and gives the mode back. Leaving the match goes through a question, during which the window's
 * own content is hidden. The sound switch is read from the settings on opening and again after the
 * options have closed.
 */
#include "game/ui/match/PauseWindow.h"

#include "engine/ui/Button.h"
#include "game/match/rules/Judge.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/MatchScreen.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/options/VolumeSetting.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PauseWindow> pauseWindowType;

MatchScreen* Screen()
{
    return dynamic_cast<MatchScreen*>(UIScreen::CurrentScreen());
}

} // namespace

void PauseWindow::Describe(Fields& fields)
{
    using Me = PauseWindow;
    UIWindow::Describe(fields);
    fields("Content", &Me::_content)("Sound", &Me::_sound);
    fields("OnResumeClicked", &Me::OnResumeClicked)("OnLeaveMatchClicked", &Me::OnLeaveMatchClicked);
    fields("OnSoundToggled", &Me::OnSoundToggled)("OnOptionsClicked", &Me::OnOptionsClicked);
    fields.FindByName();
}

PauseWindow& PauseWindow::Show()
{
    return UIManager::Open<PauseWindow>();
}

void PauseWindow::OnOpened()
{
    _content->SetActive(true);
    // A second opening while the pause is held must stop here: playing mode is off by then, and
    // reading it again would make OnClosed give back false.
    if (_pause) {
        return;
    }
    _pause = std::make_unique<SessionController::PauseSection>();
    if (Screen()) {
        _wasPlayingMode = Screen()->IsPlayingMode();
        Screen()->SetPlayingMode(false);
    }
    _sound->SetOnQuietly(VolumeSetting(VolumeSetting::Of::Sounds).IsOn());
}

void PauseWindow::OnClosed()
{
    _pause.reset();
    if (Screen()) {
        Screen()->SetPlayingMode(_wasPlayingMode);
    }
}

/// Whatever takes it away, the game goes on.
void PauseWindow::Disabled()
{
    UIWindow::Disabled();
    // After OnClosed the pointer is already empty, and resetting it again does nothing.
    _pause.reset();
}

void PauseWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    OnResumeClicked();
}

void PauseWindow::OnLeaveMatchClicked()
{
    // A score that already ends the match leaves without the question.
    if (Grid::JDG()->CheckScoreForMatchEnd()) {
        DoLeaveMatch();
        return;
    }
    _content->SetActive(false);
    // Another message may take the question's place and be closed instead.
    MessageBox& question = MatchScreen::AskToLeave([this] { DoLeaveMatch(); });
    _questionClosed = question.Closed.Add([this](UIWindow&) { _content->SetActive(true); });
}

void PauseWindow::DoLeaveMatch()
{
    Close(nullptr);
    Grid::SEC()->LeaveMatch();
}

void PauseWindow::OnSoundToggled(bool isOn)
{
    // One switch drives two volumes, though its own position is read from Sounds alone.
    VolumeSetting(VolumeSetting::Of::Sounds).SetOn(isOn);
    VolumeSetting(VolumeSetting::Of::Ambient).SetOn(isOn);
}

void PauseWindow::OnOptionsClicked()
{
    UIWindow& options = UIManager::OpenWindow("OptionsUI");
    _optionsClosed = options.Closed.Add(
        [this](UIWindow&) { _sound->SetOnQuietly(VolumeSetting(VolumeSetting::Of::Sounds).IsOn()); });
}

} // namespace Orvanne::Kestrune
