/*
 * Shows the daily gift and collects it from the server. The idle offer calls Show, which opens the
 * window if a gift is due; Fill then builds the content from the player's offers. A click goes
 * through OnCollect to Collect, which waits for the server and, on success, shows the mark and
 * starts CloseSoon. _isAsked ties these together: while a request is under way it blocks a second
 * one and keeps Show from opening the window again, even if the player has closed it.
 */
#include "game/ui/meta/DailyRewardWindow.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendSdkUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/ButtonShape.h"
#include "game/ui/look/CardView.h"
#include "game/ui/look/PaperShape.h"
#include "game/ui/look/RewardHighlightEffect.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/IncomingCoins.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<DailyRewardWindow> dailyRewardWindowType;
const IdleOffer dailyReward(IdleTurn::DailyReward, [] { return DailyRewardWindow::Show(); });

/// To look at what one has got.
constexpr float StaySeconds = 3.0f;

} // namespace

void DailyRewardWindow::Describe(Fields& fields)
{
    using Me = DailyRewardWindow;
    UIWindow::Describe(fields);
    fields("Day", &Me::_day)("Gems", &Me::_gems)("Today", &Me::_today)("Rays", &Me::_rays)("Taken", &Me::_taken);
    fields("Collect", &Me::_collect);
    fields("Others", &Me::_others);
    fields("OnCollect", &Me::OnCollect)("OnTouched", &Me::OnTouched);
    fields.FindByName();
}

bool DailyRewardWindow::Show()
{
    const PlayerOffers& offers = Player().Offers;
    // Who has closed it just after his touch gets the gift all the same.
    const auto* known = dynamic_cast<DailyRewardWindow*>(UIManager::GetWindow("DailyRewardWindow"));
    // The level is an index into the rewards: with 7 of them, 0 to 6 are valid and 7 means that
    // none is left. Fill relies on this check when it takes today's reward. The window may be null
    // here, and then no request can be under way.
    if ((known && known->_isAsked) || !Commands::IsDailyRewardAvailable() ||
        offers.DailyRewardLevel >= static_cast<int>(offers.DailyRewards.size())) {
        return false;
    }
    UIManager::Open<DailyRewardWindow>(true);
    return true;
}

void DailyRewardWindow::Fill()
{
    const PlayerOffers& offers = Player().Offers;
    const DailyRewardData& today = offers.DailyRewards.at(static_cast<size_t>(offers.DailyRewardLevel));
    _day->SetText(LocalizationManager::Format("dailyreward.day.format", today.Day));
    // Called by hand, so that the layout also fits when the screen hasn't been turned since the
    // window was last open.
    OnScreenOrientationChanged(Screen::IsPortrait());
    RewardPart gift = RewardPart::MainOf(today.MainRewardSet, Player());
    gift.Show(*_today);
    if (!gift.isMoney) {
        _rays->PlayAnimation();
    }
    int gems = gift.isMoney ? 0 : today.MainRewardSet.PremiumCoins; // the card shows only one thing
    _gems->Object().SetActive(gems > 0);
    _gems->SetText("+ " + LocalizationManager::RewardToString(0, gems));
    _taken->SetActive(false);
    _collect->Object().SetActive(true);
    _collect->SetInteractable(true);
    _collect->Object().Get<ButtonShape>()->SetWorking(false);
    // The window is filled at each opening, so the cards of the last time must go or they would
    // show twice. The loop needs Destroy to take the child out of the list at once.
    while (!_others->Children().empty()) {
        _others->Children().back()->Destroy();
    }
    for (const DailyRewardData& day : offers.DailyRewards) {
        // Today's gift is already shown large. If today is day 3, days 1 and 2 are over and those
        // from 4 on are still to come.
        if (day.Day != today.Day) {
            ShowDay(SceneDocument::Create("ui/rows/DailyReward.json", _others.Get()), day, day.Day < today.Day);
        }
    }
}

void DailyRewardWindow::OnScreenOrientationChanged(bool isPortrait)
{
    // Sideways they stand in one row.
    _others->Get<Tiles>()->Columns = isPortrait ? 3 : 6;
    _others->Get<Box>()->Invalidate();
    SceneObject& panel = *Object().Child("Panel");
    panel.Get<TicketShape>()->TearHeight = isPortrait ? 312.0f : 172.0f;
}

void DailyRewardWindow::ShowDay(SceneObject& place, const DailyRewardData& day, bool isOver)
{
    auto& card = *place.Child("Card")->Get<CardView>();
    // A day that is over shows what it gave.
    RewardPart part = day.IsCollected() && !day.MainReward->IsEmpty() ? RewardPart::MainOf(*day.MainReward)
                                                                      : RewardPart::MainOf(day.MainRewardSet, Player());
    part.Show(card);
    if (isOver) {
        card.SetCount(0); // the check mark stands there
    }
    card.SetName(LocalizationManager::Format("dailyreward.day.format", day.Day));
    place.Child("Taken")->SetActive(isOver);
    place.Get<Box>()->Look.alpha = isOver ? 1.0f : 0.6f;
}

void DailyRewardWindow::OnCollect()
{
    // Sets the flag and tests its old value in one step, so a second click before the answer does
    // nothing.
    if (!std::exchange(_isAsked, true)) {
        Collect();
    }
}

Task<> DailyRewardWindow::Collect()
{
    _collect->Object().Get<ButtonShape>()->SetWorking(true);
    // C++ allows no co_await inside a catch block, and one of the failures below has to wait for
    // the server again. So the exception is kept and dealt with afterwards.
    std::exception_ptr failure;
    IncomingCoins coins;
    try {
        Task<> collecting = Commands::CollectDailyReward();
        co_await collecting;
    } catch (...) {
        failure = std::current_exception();
    }
    _collect->Object().Get<ButtonShape>()->SetWorking(false);
    // Cleared before the outcomes part, or after a failure neither the button nor Show would work
    // again.
    _isAsked = false;
    if (failure && BackendSdkUtility::GetErrorCode(failure) == ErrorCode::DailyRewardNotAvailable) {
        // He has got it with an answer that was lost on its way.
        Task<> restoring = Grid::PLC()->Restore();
        co_await restoring;
        Close(nullptr);
        co_return;
    }
    // The window stays open with its button still there, so the player can try once more.
    if (failure) {
        UIManager::ShowErrorMessage(failure);
        co_return;
    }
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::Rewards);
    }
    coins.FlyFrom(_today->Object());
    _collect->Object().SetActive(false);
    _taken->SetActive(true);
    if (IsOpened()) { // he may have left it meanwhile
        StartRoutine(CloseSoon());
    }
}

// The mark grows from nothing to its full size in a quarter of a second, so the window closes by
// itself about 3.25 seconds after the gift has come.
Routine DailyRewardWindow::CloseSoon()
{
    Box::Appearance& mark = _taken->Get<Box>()->Look;
    co_await Tween(0.25f, Ease::OutBack, [&mark](float part) { mark.scale = part; });
    co_await RealSeconds(StaySeconds);
    Close(nullptr);
}

void DailyRewardWindow::OnTouched()
{
    // He doesn't want to wait; before he has collected, a touch beside the button is none.
    if (_taken->IsActive()) {
        Close(nullptr);
    }
}

// Closes at any time, also during a request. Collect goes on without the window and still receives
// the gift.
void DailyRewardWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
