/*
 * Fills the tutorial's windows and turns clicks into answers. `Describe` ties each window's fields
 * and handlers to names, and `Show` opens it through `UIManager` and puts in what this occasion
 * needs. A conversation leafs through its texts before it closes, a hint leaves the decision to
 * its listeners, and the question about taps or swipes writes its answer into the profile. Where
 * the back button is taken here, it is marked as handled, so that the press doesn't go on to
 * whoever hears it next.
 */
#include "game/tutorial/TutorialWindows.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/HintsData.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TutorialConversationWindow> tutorialConversationWindowType;
const SceneType<TutorialMessageWindow> tutorialMessageWindowType;
const SceneType<ShotCircleMessageWindow> shotCircleMessageWindowType;
const SceneType<TutorialControlsWindow> tutorialControlsWindowType;
const SceneType<ContinueTutorialMessageWindow> continueTutorialMessageWindowType;
const SceneType<TutorialTapSwipeWindow> tutorialTapSwipeWindowType;
const SceneType<HowToHoldDeviceWindow> howToHoldDeviceWindowType;

// The mode is in the profile and `SaveHintsData` has been called before the window closes, so
// whoever waits for the closing can already read it.
void Choose(UIWindow& window, TutorialMatchMode mode)
{
    HintsData& hints = Grid::PLC()->Hints();
    hints.TutorialMatchMode = mode;
    hints.IsDirty = true;
    Grid::PLC()->SaveHintsData();
    window.Close(nullptr);
}

} // namespace

// A conversation.

void TutorialConversationWindow::Describe(Fields& fields)
{
    using Me = TutorialConversationWindow;
    UIWindow::Describe(fields);
    fields("Panel", &Me::_panel)("Text", &Me::_text)("OnClicked", &Me::OnClicked);
    fields.FindByName();
}

/// Upright his sheet lies where the boosts are, and he may be talking about them: then it stands above the court.
void TutorialConversationWindow::Frame()
{
    // An empty place means that nothing has been remembered yet. The panel's own place has to be
    // taken before the first move, or there would be no way back.
    if (_place == BoxPlace()) {
        _place = _panel->Place();
    }
    // Starts from the remembered place each time, so the sheet returns by itself when the screen
    // is turned or "Chosen" has gone.
    BoxPlace place = _place;
    if (Screen::IsPortrait() && SceneObject::Find("Chosen")) {
        place.top = 76;
        // With `bottom` still set, the sheet would be held at its old lower edge as well as at the
        // top.
        place.bottom.reset();
    }
    // Compared first, so that a sheet that stays where it is isn't placed anew in every frame.
    if (place != _panel->Place()) {
        _panel->SetPlace(place);
    }
}

TutorialConversationWindow& TutorialConversationWindow::Show(std::vector<Markup> texts)
{
    auto& window = UIManager::Open<TutorialConversationWindow>();
    window._texts = std::move(texts);
    window._index = 0;
    // There has to be at least one text: `at` throws for an empty list.
    window._text->SetText(window._texts.at(0));
    return window;
}

TutorialConversationWindow& TutorialConversationWindow::Show(const std::string& name)
{
    // Throws `std::bad_cast` if the window of that name is of another class. Texts aren't set on
    // this way.
    return dynamic_cast<TutorialConversationWindow&>(UIManager::OpenWindow(name));
}

void TutorialConversationWindow::OnClicked()
{
    // With three texts, the first two clicks show the second and third, and the next one closes
    // the window.
    if (++_index < _texts.size()) {
        _text->SetText(_texts[_index]);
    } else {
        Close(nullptr);
    }
}

/// He has to read it.
void TutorialConversationWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
}

// A hint.

void TutorialMessageWindow::Describe(Fields& fields)
{
    using Me = TutorialMessageWindow;
    UIWindow::Describe(fields);
    fields("Text", &Me::_text)("Answers", &Me::_answers)("Skip", &Me::_skip)("Again", &Me::_again)("DontShow",
                                                                                                   &Me::_dontShow);
    fields("OnSkipClicked", &Me::OnSkipClicked);
    fields.FindByName();
}

TutorialMessageWindow& TutorialMessageWindow::Show(const Markup& text, bool canBeSkipped, bool canBeSwitchedOff)
{
    auto& window = UIManager::Open<TutorialMessageWindow>();
    window._text->SetText(text);
    // The row holds both kinds of answer, so it is needed as soon as one of them is offered.
    window._answers->SetActive(canBeSkipped || canBeSwitchedOff);
    window._skip->SetActive(canBeSkipped);
    window._again->SetActive(canBeSwitchedOff);
    window._dontShow->Object().SetActive(canBeSwitchedOff);
    // Cleared even when it isn't offered: `IsDontShowAgain` then says no until he ticks it.
    window._dontShow->SetOn(false);
    return window;
}

void TutorialMessageWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    // Counts as a click on skip. The window doesn't close itself here; that is left to whoever
    // listens.
    SkipClicked.Invoke();
}

bool TutorialMessageWindow::IsDontShowAgain() const
{
    return _dontShow->IsOn();
}

// The circle.

void ShotCircleMessageWindow::Describe(Fields& fields)
{
    using Me = ShotCircleMessageWindow;
    UIWindow::Describe(fields);
    fields("Text", &Me::_text)("Answers", &Me::_answers)("DontShow", &Me::_dontShow)("OnClicked", &Me::OnClicked);
    fields.FindByName();
}

ShotCircleMessageWindow& ShotCircleMessageWindow::Show(const Markup& text, bool canBeSwitchedOff)
{
    auto& window = UIManager::Open<ShotCircleMessageWindow>();
    window._text->SetText(text);
    window._answers->SetActive(canBeSwitchedOff);
    // Starts without a tick, so an earlier hint's answer can't be taken for this one's.
    window._dontShow->SetOn(false);
    return window;
}

void ShotCircleMessageWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

bool ShotCircleMessageWindow::IsDontShowAgain() const
{
    return _dontShow->IsOn();
}

void TutorialControlsWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

// Questions.

void ContinueTutorialMessageWindow::Describe(Fields& fields)
{
    using Me = ContinueTutorialMessageWindow;
    UIWindow::Describe(fields);
    fields("OnYes", &Me::OnYes)("OnNo", &Me::OnNo);
}

ContinueTutorialMessageWindow& ContinueTutorialMessageWindow::Show()
{
    return UIManager::Open<ContinueTutorialMessageWindow>(true);
}

void ContinueTutorialMessageWindow::Answer(bool isYes)
{
    // Closed before the answer is told, so a listener that opens another window does so after this
    // one has been told to go.
    Close(nullptr);
    Answered.Invoke(isYes);
}

void TutorialTapSwipeWindow::Describe(Fields& fields)
{
    using Me = TutorialTapSwipeWindow;
    UIWindow::Describe(fields);
    fields("OnTap", &Me::OnTap)("OnSwipe", &Me::OnSwipe);
}

TutorialTapSwipeWindow& TutorialTapSwipeWindow::Show()
{
    return UIManager::Open<TutorialTapSwipeWindow>();
}

void TutorialTapSwipeWindow::OnTap()
{
    Choose(*this, TutorialMatchMode::Tap);
}
void TutorialTapSwipeWindow::OnSwipe()
{
    Choose(*this, TutorialMatchMode::Swipe);
}

void HowToHoldDeviceWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Phone", &HowToHoldDeviceWindow::_phone)("Tablet", &HowToHoldDeviceWindow::_tablet);
    fields.FindByName();
}

HowToHoldDeviceWindow& HowToHoldDeviceWindow::Show(std::optional<bool> isTablet)
{
    constexpr float smallestTablet = 7.0f; // inches
    // The longer side decides, not the diagonal: 2400 pixels at 400 per inch are 6 inches, a
    // phone; 2560 at 320 are 8, a tablet. The density is tested before the division, so a zero
    // does no harm, and an `isTablet` that is given overrules the measuring.
    float density = Input::DotsPerInch();
    auto length = static_cast<float>(std::max(Screen::Width(), Screen::Height()));
    // Where nobody knows how large a screen is, it is no phone's.
    bool isLarge = isTablet.value_or(density <= 1.0f || length / density >= smallestTablet);
    auto& window = UIManager::Open<HowToHoldDeviceWindow>();
    // One of the two pictures is on and the other off, whatever the window's document had set.
    window._phone->SetActive(!isLarge);
    window._tablet->SetActive(isLarge);
    return window;
}

void HowToHoldDeviceWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
