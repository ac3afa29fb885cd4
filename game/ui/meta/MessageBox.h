#pragma once

#include "game/ui/framework/UIWindow.h"

#include <functional>
#include <string>

namespace Orvanne {
class Label;
class Markup;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class FlagInfo;

enum class MessageBoxButtons
{
    Ok = 1,
    Yes = 2,
    No = 4,
    Cancel = 8,
    Retry = 16,
    DontDisplayAgain = 32,
    Support = 64,
    YesNo = Yes | No,
    YesNoCancel = Yes | No | Cancel,
    OkCancel = Ok | Cancel,
};
constexpr MessageBoxButtons operator|(MessageBoxButtons a, MessageBoxButtons b)
{
    return static_cast<MessageBoxButtons>(static_cast<int>(a) | static_cast<int>(b));
}

/// Says or asks something. There is one: a new message takes the place of the old one.
///
///     MessageBox::Question("leavematch", [this] { Leave(); });    // texts leavematch.title, .text, .yes and .no
class MessageBox final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    using Action = std::function<void()>;

    // Written texts, by the first part of their keys. Buttons say what happens, where such texts exist.

    /// Before something is given up: the ball, the safe answer, says `no`.
    static MessageBox& Question(const std::string& key, Action yes, Action no = nullptr, bool closeOthers = false);
    static MessageBox& Message(const std::string& key, Action ok = nullptr, bool closeOthers = false);

    static MessageBox& Show(const std::string& title, const std::string& text, MessageBoxButtons buttons,
                            Action yes = nullptr, Action no = nullptr, bool closeOthers = false,
                            Action support = nullptr, Action cancel = nullptr);

    /// On the one button to hit: what it does.
    void SetAnswer(const std::string& text);
    /// On the button beside it.
    void SetOtherAnswer(const std::string& text);
    /// Beside the answers to a `Question`: what he gets, and what he has.
    void SetFlags(const FlagInfo* yes, const FlagInfo* no);
    /// In place of what it says.
    void SetMessage(const std::string& text);
    void SetMessage(const Markup& text);
    /// Answers by itself after so many seconds, with the one thing to hit: the player sees them go by.
    void CountDown(int seconds);
    /// The toggle below the text.
    bool IsDontDisplayAgainSet() const;

    /// What nobody has chosen is forgotten, with all that it holds.
    void OnClosed() override { _yesAction = _noAction = _cancelAction = _supportAction = nullptr; }
    void Frame() override;
    /// It wants an answer.
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }
    /// That is one, where some answer changes nothing.
    bool OnCancelPressed() override;

private:
    void OnYes() { Answer(_yesAction); }
    void OnNo() { Answer(_noAction); }
    void OnCancel() { Answer(_cancelAction); }
    void OnSupport() { Answer(_supportAction); }
    void Answer(Action& action);

    Ref<Label> _title;
    Ref<Label> _message;
    Ref<SceneObject> _yes;
    Ref<SceneObject> _no;
    Ref<SceneObject> _cancel;
    Ref<SceneObject> _support;
    Ref<Toggle> _dontDisplayAgain;
    Ref<Label> _seconds;
    /// In real time.
    float _answerTime = 0.0f;
    Action _yesAction;
    Action _noAction;
    Action _cancelAction;
    Action _supportAction;
    /// Of them, what leaves everything as it is; none where each answer does something.
    Action MessageBox::*_safeAction = nullptr;
};

} // namespace Orvanne::Kestrune
