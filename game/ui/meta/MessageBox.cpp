/*
 * Shows a message with its answers and runs the action behind the one chosen. Show fills texts,
 * buttons and four action slots afresh and picks the slot that OnCancelPressed may use; Question
 * and Message build on it with texts found under a key. Answer empties a slot, closes the box and
 * runs the action. SetAnswer, SetFlags, SetMessage and CountDown belong after Show, which
 * overwrites what they set.
 */
#include "game/ui/meta/MessageBox.h"

#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/look/PaperShape.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MessageBox> messageBoxType;

constexpr float TearHeight = 108.0f; // as in ui/parts/Ticket.json

// One shared flag is enough: Yes together with No passes a test for Ok, Yes or Retry, because of
// Yes.
bool Has(MessageBoxButtons buttons, MessageBoxButtons one)
{
    return (static_cast<int>(buttons) & static_cast<int>(one)) != 0;
}

/// Empty when nobody has written it: some messages say all in their title.
std::string TextIfAny(const std::string& key)
{
    // A key without a text comes back with a mark behind it, quit.title as "quit.title null", and
    // that is turned into an empty string.
    std::string text = LocalizationManager::TextEx(key, false);
    return text == key + " null" ? "" : text;
}

/// The first of these endings that is written.
std::string FirstOf(const std::string& key, std::initializer_list<const char*> endings)
{
    for (const char* ending : endings) {
        if (std::string text = TextIfAny(key + ending); !text.empty()) {
            return text;
        }
    }
    return "";
}

// Unlike a description, a title is never simply left out: with neither ending written, it is
// whatever Text gives for the first.
std::string TitleOf(const std::string& key)
{
    std::string title = FirstOf(key, {".title", ".header"});
    return title.empty() ? LocalizationManager::Text(key + ".title") : title;
}

std::string DescriptionOf(const std::string& key)
{
    return FirstOf(key, {".description", ".text", ".message", ".body"});
}

void SetText(SceneObject& button, const std::string& text)
{
    button.GetInChildren<Label>(true)->SetText(text);
}

void SetFlag(const SceneObject& button, const FlagInfo* flag)
{
    // The search has to find a view that is switched off too, since a button without a flag leaves
    // it so.
    auto* view = button.GetInChildren<FlagView>(true);
    view->SetFlag(flag);
    view->Object().SetActive(flag != nullptr);
}

} // namespace

void MessageBox::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &MessageBox::_title)("Message", &MessageBox::_message);
    fields("Yes", &MessageBox::_yes)("No", &MessageBox::_no)("Cancel", &MessageBox::_cancel);
    fields("Support", &MessageBox::_support)("DontShowAgain", &MessageBox::_dontDisplayAgain)("Seconds",
                                                                                              &MessageBox::_seconds);
    fields("OnYes", &MessageBox::OnYes)("OnNo", &MessageBox::OnNo)("OnCancel", &MessageBox::OnCancel);
    fields("OnSupport", &MessageBox::OnSupport);
    fields.FindByName();
}

MessageBox& MessageBox::Show(const std::string& title, const std::string& text, MessageBoxButtons buttons, Action yes,
                             Action no, bool closeOthers, Action support, Action cancel)
{
    auto& box = UIManager::Open<MessageBox>(closeOthers);
    box._title->SetText(title);
    box._message->SetText(text);
    box._yesAction = std::move(yes);
    box._noAction = std::move(no);
    box._supportAction = std::move(support);
    box._cancelAction = std::move(cancel);
    // "OK", "Yes" and "Try again" are the same button: the one thing to hit.
    box._yes->SetActive(Has(buttons, MessageBoxButtons::Ok | MessageBoxButtons::Yes | MessageBoxButtons::Retry));
    bool hasNo = Has(buttons, MessageBoxButtons::No);
    bool hasCancel = Has(buttons, MessageBoxButtons::Cancel);
    // Cancel, if there is one; otherwise an answer without an action, No before Yes, as it merely
    // closes the box. With an action behind each answer there is none, and he has to choose. This
    // points to the slot, not to the action, so it stays right when Cancel moves into the place of
    // No below.
    box._safeAction = hasCancel                 ? (hasNo ? &MessageBox::_cancelAction : &MessageBox::_noAction)
                      : hasNo && !box._noAction ? &MessageBox::_noAction
                      : !box._yesAction         ? &MessageBox::_yesAction
                                                : nullptr;
    if (hasCancel && !hasNo) {
        box._noAction = std::move(box._cancelAction); // then it stands where "No" does
    }
    box._no->SetActive(hasNo || hasCancel);
    box._cancel->SetActive(hasNo && hasCancel);
    box._support->SetActive(Has(buttons, MessageBoxButtons::Support));
    // With nothing to answer the ticket ends below the text.
    bool hasAnswers = buttons != MessageBoxButtons{};
    SceneObject& answers = *box._yes->Parent();
    answers.SetActive(hasAnswers);
    answers.Parent()->Get<TicketShape>()->TearHeight = hasAnswers ? TearHeight : 0.0f;
    box._dontDisplayAgain->Object().Parent()->SetActive(Has(buttons, MessageBoxButtons::DontDisplayAgain));
    box._dontDisplayAgain->SetOnQuietly(false);
    box._seconds->Object().SetActive(false);
    SetText(*box._yes, LocalizationManager::Text(Has(buttons, MessageBoxButtons::Yes)     ? "general.yes"
                                                 : Has(buttons, MessageBoxButtons::Retry) ? "general.retry"
                                                                                          : "general.ok"));
    SetText(*box._no, LocalizationManager::Text(hasNo ? "general.no" : "general.cancel"));
    box.SetFlags(nullptr, nullptr);
    return box;
}

MessageBox& MessageBox::Question(const std::string& key, Action yes, Action no, bool closeOthers)
{
    // The actions change places: _yes, the one thing to hit, carries the no, and _no carries the
    // yes. The texts below are crossed in the same way. Callers pass both as they mean them.
    MessageBox& box =
        Show(TitleOf(key), DescriptionOf(key), MessageBoxButtons::YesNo, std::move(no), std::move(yes), closeOthers);
    auto name = [](const std::string& own, const char* usual) {
        std::string text = TextIfAny(own);
        return text.empty() ? LocalizationManager::Text(usual) : text;
    };
    // Show may have picked the other slot or none. Cancelling a question means no, and that lies
    // in the yes slot.
    box._safeAction = &MessageBox::_yesAction;
    box.SetAnswer(name(key + ".no", "general.no"));
    box.SetOtherAnswer(name(key + ".yes", "general.yes"));
    return box;
}

MessageBox& MessageBox::Message(const std::string& key, Action ok, bool closeOthers)
{
    MessageBox& box =
        Show(TitleOf(key), DescriptionOf(key), MessageBoxButtons::Ok, std::move(ok), nullptr, closeOthers);
    // With an action behind OK, Show finds nothing to cancel with. Here cancelling does the same
    // as OK.
    box._safeAction = &MessageBox::_yesAction;
    return box;
}

void MessageBox::SetAnswer(const std::string& text)
{
    SetText(*_yes, text);
}

void MessageBox::SetOtherAnswer(const std::string& text)
{
    SetText(*_no, text);
}

void MessageBox::SetFlags(const FlagInfo* yes, const FlagInfo* no)
{
    // Crossed like the actions in Question, where _no is the button that means yes.
    SetFlag(*_no, yes);
    SetFlag(*_yes, no);
}

void MessageBox::SetMessage(const std::string& text)
{
    _message->SetText(text);
}

void MessageBox::SetMessage(const Markup& text)
{
    _message->SetText(text);
}

void MessageBox::CountDown(int seconds)
{
    _answerTime = Time::RealtimeSinceStartup() + static_cast<float>(seconds);
    _seconds->Object().SetActive(true);
    // Shows the number without waiting for the next frame. With 0 seconds this already calls
    // OnYes, so the rest of the box should be set up before.
    Frame();
}

void MessageBox::Frame()
{
    if (!_seconds->Object().IsActive()) {
        return;
    }
    float left = _answerTime - Time::RealtimeSinceStartup();
    // Rounded up: 2.3 seconds left read as 3, and 0 appears only when the time is over.
    _seconds->SetText(LocalizationManager::Number(static_cast<int>(std::ceil(std::max(left, 0.0f)))));
    // While the yes button is hidden, the count stays at 0 and nothing is answered.
    if (left <= 0.0f && _yes->IsActive()) {
        OnYes();
    }
}

bool MessageBox::OnCancelPressed()
{
    // Without a slot, or with the row of answers hidden, the box stays open and the caller gets
    // false.
    bool canAnswer = _safeAction && _yes->Parent()->IsActive();
    if (canAnswer) {
        Answer(this->*_safeAction);
    }
    return canAnswer;
}

bool MessageBox::IsDontDisplayAgainSet() const
{
    return _dontDisplayAgain->IsOn();
}

// The reference leads to one of the box's own slots. The action is moved out before it runs, since
// a next message may fill that slot meanwhile, and the slot is left empty so that the same answer
// can't run twice.
void MessageBox::Answer(Action& action)
{
    // Closed first: what follows may show the next message.
    Action chosen = std::exchange(action, nullptr);
    Close();
    if (chosen) {
        chosen();
    }
}

} // namespace Orvanne::Kestrune
