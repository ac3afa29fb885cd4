/*
 * Shows a reward in a window whose Ok button appears when the cards are open. Show starts the
 * opening at once, while Claim puts Await in its place, which waits for the task, fills the cards
 * and then goes on to Open. _opening holds whichever routine is current, so that a touch or
 * another Show can stop it.
 */
#include "game/ui/meta/RewardWindow.h"

#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/RewardCards.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<RewardWindow> rewardWindowType;

/// Came while the player couldn't see it.
const IdleOffer lastReward(IdleTurn::LastReward, [] {
    // Taken out before it is shown, so the same reward isn't offered twice. The result tells
    // whether there was one.
    std::optional<LastRewardData> waiting = std::exchange(Grid::PLC()->LastReward, {});
    if (waiting) {
        RewardWindow::Show(LocalizationManager::Text("reward.title"), waiting->Reward);
    }
    return waiting.has_value();
});

} // namespace

void RewardWindow::Describe(Fields& fields)
{
    using Me = RewardWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Message", &Me::_message)("Cards", &Me::_cards)("Ok", &Me::_ok)("Waiting",
                                                                                                 &Me::_waiting);
    fields("OnTouched", &Me::OnTouched);
    fields.FindByName();
}

RewardWindow& RewardWindow::Show(const std::string& title, const RewardData& reward, const std::string& message)
{
    auto& window = UIManager::Open<RewardWindow>();
    window._title->SetText(title);
    window._message->SetText(message);
    window._message->Object().SetActive(!message.empty());
    window._cards->Show(reward);
    window._ok->SetActive(false);
    window._waiting->SetActive(false);
    window._coins.reset();
    window._opening.Stop();
    window._opening = window.StartRoutine(window.Open());
    return window;
}

RewardWindow& RewardWindow::Claim(const std::string& title, Task<RewardData> claim, const std::string& message)
{
    RewardWindow& window = Show(title, {}, message);
    window._waiting->SetActive(true);
    window._coins = std::make_unique<IncomingCoins>();
    // Show has just started an opening for the empty reward. It must stop here, or it would bring
    // up Ok while the claim is still pending.
    window._opening.Stop();
    window._opening = window.StartRoutine(window.Await(std::move(claim)));
    return window;
}

// The task is taken by value, so the coroutine keeps it alive over the frames it waits.
Routine RewardWindow::Await(Task<RewardData> claim)
{
    while (!claim.IsCompleted()) {
        co_await NextFrame();
    }
    _waiting->SetActive(false);
    if (claim.Status() != TaskStatus::Done) {
        Close(nullptr);
        // A claim that ended without a result but isn't faulted closes the window without a
        // message.
        if (claim.IsFaulted()) {
            UIManager::ShowErrorMessage(claim.Error());
        }
        co_return;
    }
    _cards->Show(claim.Result());
    co_await Open();
}

Routine RewardWindow::Open()
{
    co_await RealSeconds(0.5f);
    co_await _cards->Open();
    _ok->SetActive(true);
}

void RewardWindow::OnClosed()
{
    // Moving them out leaves _coins empty, so a second call finds nothing to fly.
    if (auto coins = std::move(_coins)) {
        coins->FlyFrom(_cards->Object());
    }
}

void RewardWindow::OnTouched()
{
    // A touch has no effect while the claim is pending, as there are no cards yet, nor once Ok is
    // there. In between, the routine is stopped first, which also cuts short the half second
    // before the first card.
    if (!_waiting->IsActive() && !_ok->IsActive()) {
        _opening.Stop();
        _cards->OpenAll();
        _ok->SetActive(true);
    }
}

} // namespace Orvanne::Kestrune
