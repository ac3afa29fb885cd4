#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FieldShape;

/// Another name, once. The server may want another one, and makes who tries bad ones wait.
class ChangeNameWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show();

    void OnOpened() override;
    void OnShown() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnChanged(const std::string& name);
    void OnApply();
    Task<> Apply(std::string name);
    Task<> SuggestLike(std::string taken);
    bool IsNew() const;

    Ref<FieldShape> _field;
    Ref<CustomInputField> _input;
    Ref<Label> _penalty;
    Ref<Button> _apply;
    /// For analytics: so many names were refused since the last good one.
    int _attempt = 1;
    bool _isAsking = false;
};

} // namespace Orvanne::Kestrune
