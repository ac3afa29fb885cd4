#pragma once

#include "game/session/SessionController.h"
#include "game/ui/framework/UIWindow.h"

#include <functional>

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Something went wrong, and who saw it may say more about it before it is sent. The game waits for him.
class ExceptionWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    struct Form
    {
        bool CanCancel = true;
        bool CanWrite = true;
        /// Without the text that he was shown.
        bool IsOwnWordsOnly = false;
    };
    static ExceptionWindow& Show(const std::string& title, const std::string& text,
                                 std::function<void(const std::string&)> send, Form form);

    void OnClosed() override;
    /// It wants an answer.
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnSendClicked();

    Ref<Label> _title;
    Ref<Label> _text;
    Ref<SceneObject> _cancel;
    Ref<CustomInputField> _words;
    std::function<void(const std::string&)> _send;
    bool _isOwnWordsOnly = false;
    std::unique_ptr<SessionController::PauseSection> _pause;
};

} // namespace Orvanne::Kestrune
