#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The player writes to the people behind the game. What couldn't be sent stays written.
class SupportWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    enum class Mode
    {
        Support,
        Feedback,
        Billing
    };
    /// Over the window from which he came.
    static SupportWindow& Show(Mode mode);

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnTextChanged(const std::string& text);
    void OnSendClicked();
    Task<> Send();

    Ref<Label> _title;
    Ref<CustomInputField> _description;
    Ref<Button> _send;
    Mode _mode = Mode::Support;
};

} // namespace Orvanne::Kestrune
