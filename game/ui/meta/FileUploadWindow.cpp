/*
 * Asks for a file's name and passes it to one of two callbacks, one for the upload and one for the
 * refusal. Show stores both; either button leads to End, which closes the window before it calls
 * the chosen one.
 */
#include "game/ui/meta/FileUploadWindow.h"

#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FileUploadWindow> fileUploadWindowType;

} // namespace

void FileUploadWindow::Describe(Fields& fields)
{
    using Me = FileUploadWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Message", &Me::_message)("Input", &Me::_name)("No", &Me::_no)("Yes", &Me::_yes);
    fields("OnUploadClicked", &Me::OnUploadClicked)("OnCancelClicked", &Me::OnCancelClicked);
    fields.FindByName();
}

FileUploadWindow& FileUploadWindow::Show(const std::string& title, const std::string& text, Answer upload,
                                         Answer cancel)
{
    auto& window = UIManager::Open<FileUploadWindow>();
    window._title->SetText(title);
    window._message->SetText(text);
    window._name->SetText("");
    // Without a cancel callback there is nothing to refuse: No disappears and Yes reads as a plain
    // OK.
    window._no->SetActive(cancel != nullptr);
    window._yes->GetInChildren<Label>()->SetKey(cancel ? "file.upload.btnUpload" : "general.ok");
    window._upload = std::move(upload);
    // Moved from only now, since the two tests above still need it.
    window._cancel = std::move(cancel);
    return window;
}

void FileUploadWindow::End(Answer& answer)
{
    // The reference is to _upload or _cancel, and OnClosed empties both, so the callback is taken
    // out before Close.
    Answer chosen = std::exchange(answer, nullptr);
    std::string name = _name->Text().empty() ? "file" : _name->Text();
    Close(nullptr);
    if (chosen) {
        chosen(name);
    }
}

} // namespace Orvanne::Kestrune
