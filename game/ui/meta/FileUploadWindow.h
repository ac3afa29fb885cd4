#pragma once

#include "game/ui/framework/UIWindow.h"

#include <functional>

namespace Orvanne {
class CustomInputField;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A file, such as a recording, gets its name before it is sent.
class FileUploadWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// Each is told the name. Without `cancel` the file is sent in any case.
    using Answer = std::function<void(const std::string&)>;
    static FileUploadWindow& Show(const std::string& title, const std::string& text, Answer upload,
                                  Answer cancel = nullptr);

    void OnClosed() override { _upload = _cancel = nullptr; }
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnUploadClicked() { End(_upload); }
    void OnCancelClicked() { End(_cancel); }
    void End(Answer& answer);

    Ref<Label> _title;
    Ref<Label> _message;
    Ref<SceneObject> _no;
    Ref<SceneObject> _yes;
    Ref<CustomInputField> _name;
    Answer _upload;
    Answer _cancel;
};

} // namespace Orvanne::Kestrune
