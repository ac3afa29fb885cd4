/*
 * Opens a window with a title, a text and a field for the player's words, and hands what is to be
 * sent to a callback. Show fills the window and stores the callback; OnSendClicked builds the
 * message, closes the window and calls the callback last. OnClosed drops the callback and the
 * pause, so a window closed in another way sends nothing.
 */
#include "game/ui/meta/ExceptionWindow.h"

#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ExceptionWindow> exceptionWindowType;

} // namespace

void ExceptionWindow::Describe(Fields& fields)
{
    using Me = ExceptionWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Message", &Me::_text)("Input", &Me::_words)("No", &Me::_cancel);
    fields("OnSendClicked", &Me::OnSendClicked);
    fields.FindByName();
}

ExceptionWindow& ExceptionWindow::Show(const std::string& title, const std::string& text,
                                       std::function<void(const std::string&)> send, Form form)
{
    auto& window = UIManager::Open<ExceptionWindow>();
    window._title->SetText(title);
    window._text->SetText(text);
    window._words->SetText("");
    // The parent of the field is switched, so what surrounds the field goes with it.
    window._words->Object().Parent()->SetActive(form.CanWrite);
    window._cancel->SetActive(form.CanCancel);
    window._send = std::move(send);
    window._isOwnWordsOnly = form.IsOwnWordsOnly;
    // A window shown again while it still holds a pause keeps that one.
    if (Grid::SEC() && !window._pause) {
        window._pause = std::make_unique<SessionController::PauseSection>();
    }
    return window;
}

void ExceptionWindow::OnSendClicked()
{
    std::string said = _isOwnWordsOnly ? _words->Text() : _text->Text() + "\n" + _words->Text();
    // OnClosed empties _send, so the callback is taken out before Close.
    auto send = std::exchange(_send, nullptr);
    Close(nullptr);
    if (send) {
        send(said);
    }
}

void ExceptionWindow::OnClosed()
{
    _pause = nullptr;
    _send = nullptr;
}

} // namespace Orvanne::Kestrune
