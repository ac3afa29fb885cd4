/*
 * Gives a step what its `Play` is made of: speech in windows that hold the match, suggestions, and
 * a hand that leads to an element. Step classes register by name, and `TutorialManager` makes them
 * from the rows of its table. `Talk`, `Read` and `Lead` are routines that wait frame by frame;
 * `Suggest` returns at once and leaves its window in `_suggestion` for a following `Lead` to
 * watch. Closing and skipping both end in `TutorialManager::OnClosingStep`, where `_isSkipped`
 * decides whether a successor follows.
 */
#include "game/tutorial/TutorialBasicStep.h"

#include "engine/data/Fields.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
#include "engine/input/Input.h"
#include "engine/runtime/EngineLog.h"
#include "engine/ui/Button.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/ScrollArea.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/HintRules.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/Spotlight.h"
#include "game/ui/framework/UIManager.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

/// Filled before `main`.
std::map<std::string, TutorialStepTypes::Make>& Known()
{
    // Local to the function, so that it exists whichever .cpp file registers its step first; the
    // order in which files are initialized isn't fixed.
    static std::map<std::string, TutorialStepTypes::Make> known;
    return known;
}

void BringIntoSight(const SceneObject& element)
{
    // Goes on past the first list: with one list inside another both have to scroll.
    for (const SceneObject* at = &element; at; at = at->Parent()) {
        if (auto* list = at->Get<ScrollArea>()) {
            list->Show(*element.Get<Box>());
        }
    }
}

} // namespace

void TutorialStepInfo::Describe(Fields& fields)
{
    using Me = TutorialStepInfo;
    fields("id", &Me::Id)("step", &Me::Step)("next", &Me::Next)("pauses", &Me::Pauses)("once", &Me::Once)("says",
                                                                                                          &Me::Says);
    fields("saysAgain", &Me::SaysAgain);
    fields("leads", &Me::Leads)("words", &Me::Words)("report", &Me::Report)("switchOffFrom", &Me::SwitchOffFrom);
}

TutorialStepTypes::TutorialStepTypes(const std::type_info& type, Make make)
{
    std::string name = Orvanne::NameOf(type);
    // `A::B::ServeIntroStep` becomes `ServeIntroStep`. Without a colon `rfind` gives `npos`, and
    // adding 1 makes it 0: the whole name. Two classes of one name would share an entry, and the
    // last registered would win.
    Known()[name.substr(name.rfind(':') + 1)] = make;
}

std::unique_ptr<TutorialBasicStep> TutorialStepTypes::Create(const std::string& name)
{
    auto found = Known().find(name);
    return found == Known().end() ? nullptr : found->second();
}

// Defaulted here because the header only declares `OpenedWindow`, and `std::unique_ptr` needs the
// whole type to delete it.
TutorialBasicStep::TutorialBasicStep() = default;
TutorialBasicStep::~TutorialBasicStep() = default;

bool TutorialBasicStep::OpenStepRequest()
{
    return TutorialManager::Instance().OpenStepRequest(StepId());
}
void TutorialBasicStep::CloseStepRequest()
{
    TutorialManager::Instance().OnClosingStep(*this);
}

void TutorialBasicStep::SkipStep()
{
    _isSkipped = true;
    CloseStepRequest();
}

Routine TutorialBasicStep::Talk(std::string key)
{
    Hint_E.Invoke(Markup());
    std::vector<Markup> texts{LocalizationManager::TextForInput(key)};
    co_await Read(TutorialConversationWindow::Show(std::move(texts)));
}

Routine TutorialBasicStep::Read(UIWindow& opened)
{
    // A hand of its own beside the step's: afterwards the match returns to the speed the other
    // hands ask for, and stays still if the step itself has stopped it.
    LessonTime still(0.0f);
    OpenedWindow window(opened);
    while (window.IsOpened()) {
        co_await NextFrame();
    }
}

void TutorialBasicStep::Suggest()
{
    // The text about a linked account has a place for it.
    std::string reward = LocalizationManager::RewardToString(GameConfig::LinkFacebookReward, 0);
    // What follows begins a new line, unless the one before ends with a space.
    std::string text;
    // With texts in `SaysAgain` the two sets take turns by the count: 1 picks `Says`, 2
    // `SaysAgain`, 3 `Says`. Zero is even too.
    bool isAgain = !_info.SaysAgain.empty() && HintRules::TimesSuggested(StepId()) % 2 == 0;
    for (const std::string& key : isAgain ? _info.SaysAgain : _info.Says) {
        text += text.empty() || text.ends_with(' ') ? "" : "\n";
        text += Markup::Format(LocalizationManager::TextForInput(key).Source(), reward).Source();
    }
    Suggest(Markup(std::move(text)));
}

void TutorialBasicStep::Suggest(Markup text)
{
    int from = _info.SwitchOffFrom;
    // 3 offers it once three league matches are played, 0 from the start, a negative number never.
    bool canBeSwitchedOff = from >= 0 && from <= Player().Statistics.LeagueMatchesPlayed;
    auto& window = TutorialMessageWindow::Show(text, true, canBeSwitchedOff);
    _suggestion = std::make_unique<OpenedWindow>(window);
    _isDontShowAgain = false;
    _subscriptions.push_back(window.SkipClicked.Add([this, &window] {
        _isDontShowAgain = window.IsDontShowAgain();
        if (_isDontShowAgain) {
            Commands::DisableTutorialStep(StepId());
        }
        // Last, since closing the step clears `_subscriptions`, and this handler's own is among
        // them.
        SkipStep();
    }));
}

Routine TutorialBasicStep::Lead(std::string element, std::string words)
{
    std::function<Box*()> find = [element = std::move(element)] { return Reach::Find(element); };
    co_await Lead(std::move(find), std::move(words));
}

Routine TutorialBasicStep::Lead(std::function<Box*()> find, std::string words)
{
    constexpr float patience = 3.0f; // for a window to come
    Ref<SceneObject> target;
    // Counted in unscaled time, so that a slowed game doesn't stretch the wait. If nothing comes,
    // the loop below is passed over and the step is skipped.
    for (float waited = 0.0f; !target && waited < patience; waited += Orvanne::Time::UnscaledDeltaTime()) {
        if (Box* box = find()) {
            target = box->Object();
        } else {
            co_await NextFrame();
        }
    }
    // Empty while he has touched no button, true for the target, false for another. Buttons on the
    // suggestion don't count: its own handler deals with them.
    std::optional<bool> isThere;
    Subscription clicks = Button::AnyClicked.Add([&isThere, &target](Button& button) {
        const UIWindow* suggestion = UIManager::GetOpened<TutorialMessageWindow>();
        if (!suggestion || !Reach::IsOn(button.Object(), suggestion->Object())) {
            isThere = target && Reach::IsOn(button.Object(), *target);
        }
    });
    if (const Button* button = target ? target->Get<Button>() : nullptr; button && !button->IsInteractable()) {
        target = nullptr; // he can't do that now
    }
    if (target) {
        Spotlight::On(*target);
        TutorialPointer::PointTo(*target);
        if (!words.empty()) {
            TutorialPointer::SetHintText(words);
        }
    }
    // On a screen that was turned its list may end before it.
    bool isTurned = false;
    Subscription turns = Screen::Resized_E.Add([&] { isTurned = true; });
    // Who plays with keys or a gamepad has it under his thumb, until he goes on by himself.
    bool isUnderThumb = false;
    // Set by a press made while the choice is on the target. From then on the choice isn't pulled
    // back, so he can move to another button.
    bool hasGoneOn = false;
    Subscription keys = Input::KeyPressed_E.Add([&](Key) { hasGoneOn |= isUnderThumb; });
    Subscription buttons = Gamepad::Pressing_E.Add([&](Gamepad::Press&) { hasGoneOn |= isUnderThumb; });
    // Without his suggestion the coach doesn't insist either.
    while (target && target->IsActiveInScene() && !isThere && (!_suggestion || _suggestion->IsOpened())) {
        if (std::exchange(isTurned, false)) {
            BringIntoSight(*target);
        }
        auto* button = hasGoneOn ? nullptr : target->Get<Button>();
        if (button && KeySelection::Chosen() != button && KeySelection::IsInReach(*button)) {
            KeySelection::GoTo(*button);
        }
        isUnderThumb = button && KeySelection::Chosen() == button;
        co_await NextFrame();
    }
    // Cleared here as well as on closing, for `Play` may go on with another `Lead`.
    TutorialPointer::Hide();
    Spotlight::Off();
    _suggestion = nullptr;
    if (!isThere.value_or(false)) {
        SkipStep();
        co_await NextFrame(); // which doesn't come any more
    }
}

void TutorialBasicStep::ShowHint(std::string_view key)
{
    Hint_E.Invoke(LocalizationManager::TextForInput(key));
}

} // namespace Orvanne::Kestrune
