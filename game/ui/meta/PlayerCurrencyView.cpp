/*
 * Shows one value of the player's profile as a number that runs to its goal, with a bar and an
 * icon that swells as rewards land. Events of PlayerController lead to Refresh, which only sets
 * the goal; Frame moves the shown value towards it and hands the rounded result to Write. A reward
 * still in flight is kept out of the goal: PrepareAnimation reserves it, and its handle gives it
 * back bit by bit through AcceptReward. Each reservation has its own round, so a handle of an
 * earlier one no longer changes anything.
 */
#include "game/ui/meta/PlayerCurrencyView.h"

#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/roads/SeasonWindow.h"
#include "game/ui/shop/ShopWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerCurrencyView> playerCurrencyViewType;

constexpr float RunSeconds = 0.6f;
constexpr float NodSeconds = 0.16f;

const PlayerLevelProgression& Levels()
{
    return GameData::Instance().PlayerLevelProgression;
}

// A level is turned into total experience, so the number can run across a level-up without falling
// back. If level 5 starts at 400 and the player has 30 points in it, the value is 430; ProgressOf
// and TextOf work the level out from that again.
int ValueOf(BudgetItem item, const PlayerData& player)
{
    switch (item) {
    case BudgetItem::Level:
        return Levels().GetExpForLevel(player.Level) + player.Currency.ExpPoints;
    case BudgetItem::Rating:
        return player.EloRating;
    case BudgetItem::SeasonPoints:
        return player.Currency.SeasonPoints;
    case BudgetItem::GoldCoins:
        return player.Currency.GoldCoins;
    case BudgetItem::PremiumCoins:
        return player.Currency.PremiumCoins;
    }
    return 0;
}

// An empty or reversed range counts as complete, which also keeps zero out of the division. Values
// outside the range are clamped.
float PartOf(int value, int from, int to)
{
    return to > from ? Clamp01(static_cast<float>(value - from) / static_cast<float>(to - from)) : 1.0f;
}

/// From 0 to 1, on the way to the next step of the rating road.
float RatingProgress(const PlayerData& player, int rating)
{
    int from = 0;
    // The levels must be in ascending order, since the first one above the rating ends the search.
    // With steps at 100 and 300, a rating of 150 gives 50 / 200 = 0.25, and from 300 on the bar is
    // full.
    for (const RatingLevel& level : player.Season.RatingLevels) {
        if (rating < level.Rating) {
            return PartOf(rating, from, level.Rating);
        }
        from = level.Rating;
    }
    return 1.0f;
}

int SeasonLevelPrice(const PlayerData& player)
{
    return player.Season.ActiveSeason ? player.Season.ActiveSeason->SeasonPointsLevelPrice : 0;
}

float ProgressOf(BudgetItem item, const PlayerData& player, int value)
{
    switch (item) {
    case BudgetItem::Level: {
        int level = Levels().GetLevelForExp(value);
        int from = Levels().GetExpForLevel(level);
        return PartOf(value, from, from + Levels().GetLevelUpExp(level));
    }
    case BudgetItem::Rating:
        return RatingProgress(player, value);
    case BudgetItem::SeasonPoints: {
        int price = SeasonLevelPrice(player);
        // Without a price there is no step to fill. PartOf would call the empty range complete and
        // show a full bar.
        return price > 0 ? PartOf(value, 0, price) : 0.0f;
    }
    default:
        return 0.0f;
    }
}

std::string TextOf(BudgetItem item, const PlayerData& player, int value)
{
    if (item == BudgetItem::Level) {
        return LocalizationManager::Number(Levels().GetLevelForExp(value));
    }
    std::string text = LocalizationManager::Number(value);
    int price = item == BudgetItem::SeasonPoints ? SeasonLevelPrice(player) : 0;
    return price > 0 ? text + "/" + LocalizationManager::Number(price) : text;
}

// Looks for premium coins unless the item is GoldCoins. The first fitting product in table order
// wins; null when there is none.
const ProductInfo* FirstPackOf(BudgetItem item)
{
    const auto& products = GameData::Instance().Products;
    auto found = std::find_if(products.begin(), products.end(), [item](const auto& product) {
        return product->Category == ProductCategory::Consumable &&
               (item == BudgetItem::GoldCoins ? product->GoldCoins : product->PremiumCoins) > 0;
    });
    return found == products.end() ? nullptr : found->get();
}

/// While he played: what it has brought is told first.
Task<> EndSeason()
{
    Task<bool> ending = Operation("Check season", Commands::CompleteExpiredSeason());
    if (!co_await ending) {
        co_return;
    }
    if (NotificationManager::HasNotification("SeasonResult")) {
        UIManager::CloseAllWindows();
    } else {
        SeasonWindow::Show();
    }
}

} // namespace

void PlayerCurrencyView::Describe(Fields& fields)
{
    fields("item", &PlayerCurrencyView::_item)("opens", &PlayerCurrencyView::_opens);
    fields("Icon", &PlayerCurrencyView::_icon)("Number", &PlayerCurrencyView::_number)("Bar",
                                                                                       &PlayerCurrencyView::_bar);
    fields.FindByName();
}

void PlayerCurrencyView::Enabled()
{
    Listen(PlayerController::CoinsCountChanged, &PlayerCurrencyView::Refresh);
    Listen(PlayerController::PremiumCoinsCountChanged, &PlayerCurrencyView::Refresh);
    Listen(PlayerController::SeasonPointsChanged, &PlayerCurrencyView::Refresh);
    Listen(PlayerController::ExpPointsChanged, &PlayerCurrencyView::Refresh);
    Listen(PlayerController::LevelChanged, &PlayerCurrencyView::Refresh);
    Listen(PlayerController::EloRatingChanged, &PlayerCurrencyView::Refresh);
    if (auto* button = Object().Get<Button>()) {
        Listen(button->Clicked, &PlayerCurrencyView::OnClicked);
    }
    // At first it simply stands there.
    Refresh();
    // Refresh may have started a run from the old number. Start and end are made equal and its
    // time is used up, so nothing counts up on opening, and -1 makes the next Frame write the text
    // and bar afresh.
    _from = _shown = static_cast<float>(_goal);
    _since = RunSeconds;
    _written = -1;
}

void PlayerCurrencyView::Refresh()
{
    std::shared_ptr<const PlayerData> player = PlayerIfAny();
    if (!player) {
        return;
    }
    _targetValue = ValueOf(_item, *player);
    // Changes of the other currencies arrive here too, and they must not restart the run. A new
    // goal starts from what is shown at this moment, so a change in mid-run causes no jump.
    if (int goal = DisplayedValue(); goal != _goal) {
        _goal = goal;
        _from = _shown;
        _since = 0.0f;
    }
}

void PlayerCurrencyView::Frame()
{
    if (!PlayerIfAny()) {
        return;
    }
    // Capped at the full run, so the fraction below never passes 1 and the number rests exactly on
    // its goal.
    _since = std::min(_since + Time::UnscaledDeltaTime(), RunSeconds);
    _shown = Lerp(_from, static_cast<float>(_goal), Eased(Ease::OutQuad, _since / RunSeconds));
    Write(static_cast<int>(std::lround(_shown)));
    _nod = std::max(_nod - Time::UnscaledDeltaTime(), 0.0f);
    // The icon grows until half of the nod is over, then shrinks back: with 0.16 or 0 seconds left
    // the scale is 1, with 0.08 left it is 1.24.
    _icon->Get<Box>()->Look.scale = 1.0f + 0.24f * std::min(_nod, NodSeconds - _nod) / NodSeconds * 2.0f;
}

void PlayerCurrencyView::Write(int value)
{
    if (value != _written) {
        _written = value;
        _number->SetText(TextOf(_item, Player(), value));
        _bar->Value = ProgressOf(_item, Player(), value);
    }
}

void PlayerCurrencyView::OnClicked()
{
    const TutorialManager& tutorial = TutorialManager::Instance();
    bool isTaught = !tutorial.IsTutorialComplete() || tutorial.isOpenedStepsExist();
    if (isTaught || UIScreen::CurrentScreenId() != "MainScreen") {
        return;
    }
    if (_item == BudgetItem::GoldCoins || _item == BudgetItem::PremiumCoins) {
        ShopWindow::Show(FirstPackOf(_item));
    } else if (_item == BudgetItem::SeasonPoints && Player().Season.EndTime <= Grid::PLC()->CalendarTime()) {
        // A season that is past its end is completed first, instead of opening the window as
        // usual.
        EndSeason();
    } else {
        UIManager::OpenWindow(_opens, true);
    }
}

// Gives up whatever is held back, so the number runs to the full value. The new round cuts off the
// handle that made the reservation: from now on it finds nothing reserved.
void PlayerCurrencyView::Release()
{
    ++_round;
    _reservedReward = 0;
    Refresh();
}

// With 100 shown and a reward of 20, the goal stays 100 in both cases. If the profile still has
// 100, DisplayedValue is 80 and the old goal wins; if it already has 120, Release has just set the
// goal to 120 and it is pulled back to the 100 on show. Each AcceptReward then raises the goal by
// what has landed.
PlayerCurrencyView::AnimationHandle PlayerCurrencyView::PrepareAnimation(int reward)
{
    Release();
    _reservedReward = std::max(reward, 0);
    // Whether the profile has it already or not, the number stays where it is.
    _goal = std::max(DisplayedValue(), std::min(_goal, static_cast<int>(std::lround(_shown))));
    AnimationHandle handle;
    handle._view = this;
    handle._round = _round;
    return handle;
}

PlayerCurrencyView::AnimationHandle& PlayerCurrencyView::AnimationHandle::operator=(AnimationHandle&& other) noexcept
{
    // What this handle still holds lands before it takes over the other. If a newer reservation on
    // the same view is being moved in, the old round no longer matches and that reservation stays
    // whole. The other handle is left without a view, so its destructor does nothing.
    Dispose();
    _view = std::exchange(other._view, nullptr);
    _round = other._round;
    return *this;
}

void PlayerCurrencyView::AnimationHandle::AcceptReward(int reward)
{
    // No more lands than is left: of 20 reserved, two landings of 15 bring 15 and then 5. Without
    // a view, or in a later round, ReservedReward is 0, so the view is not touched.
    if (int accepted = std::min(reward, ReservedReward()); accepted > 0) {
        _view->_reservedReward -= accepted;
        _view->_nod = NodSeconds;
        _view->Refresh();
    }
}

} // namespace Orvanne::Kestrune
