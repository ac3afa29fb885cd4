/*
 * Counts down the player's premium time and opens the offer window at a touch. Frame asks for the
 * remaining milliseconds but rewrites the label only when the whole second has changed. On the
 * same occasion it calls Refresh, so the view also hides itself after the membership has run out.
 */
#include "game/ui/shop/PremiumMembershipTimerView.h"

#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/tables/ProductInfo.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PremiumMembershipTimerView> premiumMembershipTimerViewType;

} // namespace

void PremiumMembershipTimerView::Describe(Fields& fields)
{
    fields("Time", &PremiumMembershipTimerView::_time)("OnClicked", &PremiumMembershipTimerView::OnClicked);
    fields.FindByName();
}

void PremiumMembershipTimerView::Refresh()
{
    Object().SetActive(Grid::PLC()->IsPremiumMember());
}

void PremiumMembershipTimerView::Frame()
{
    int64_t left = PlayerDataUtility::GetPremiumMembershipDuration(Player(), PlayerController::Now());
    // The exchange stores the new second and returns the old one: 61999 and 61000 both give 61,
    // and the text stays. The field starts at -1, so a first value of 0 is written too.
    if (std::exchange(_shownSeconds, left / 1000) != left / 1000) {
        _time->Object().SetActive(left > 0); // a member for ever needs no clock
        _time->SetText(TimeUtility::MillisecondsToString(left));
        Refresh();
    }
}

void PremiumMembershipTimerView::OnClicked()
{
    if (Purchases::IsAnyForSale(ProductCategory::PremiumStatus)) {
        UIManager::OpenWindow("PremiumMembershipOfferWindow");
    }
}

} // namespace Orvanne::Kestrune
