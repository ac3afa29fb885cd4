#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Asks before a player is gone for good. Only who has read for a while can agree.
class DeleteAccountConfirmationWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show();

    void OnOpened() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void UpdateTimer();
    void OnDeleteClicked();
    static Task<> Delete();

    Ref<Button> _delete;
    Ref<Label> _timerText;
    float _timer = 0.0f;
};

/// Nobody is logged in any more: all that is left is a new beginning.
class AccountDeletedWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnClosed() override { _silence.reset(); }
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnNewGameClicked();

    /// The server would refuse whatever the game still asks for by itself.
    std::shared_ptr<void> _silence;
};

} // namespace Orvanne::Kestrune
