/*
 * Declares the pause window, whose handlers are bound by name in Describe and whose pause lasts as
 * long as the object that it owns.
 */
#pragma once

#include "game/session/SessionController.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

/// Stops the match until the player goes on, or leaves it.
class PauseWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static PauseWindow& Show();

    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;
    void Disabled() override;

private:
    void OnResumeClicked() { Close(nullptr); }
    void OnLeaveMatchClicked();
    void DoLeaveMatch();
    void OnSoundToggled(bool isOn);
    void OnOptionsClicked();

    Ref<SceneObject> _content;
    Ref<Toggle> _sound;
    // Held from OnOpened until OnClosed or Disabled. While it is set, OnOpened takes the pause for
    // granted.
    std::unique_ptr<SessionController::PauseSection> _pause;
    Subscription _questionClosed;
    Subscription _optionsClosed;
    // Playing mode as OnOpened found it, for OnClosed to restore.
    bool _wasPlayingMode = false;
};

} // namespace Orvanne::Kestrune
