#include "game/ui/roads/SeasonWindow.h"

#include "engine/ui/text/Label.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Seasons.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/player/ShopCommands.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/NotEnoughCoins.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/shop/ProductWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SeasonWindow> windowType;
const SceneType<SeasonLevelListItem> itemType;

using Texts = LocalizationManager;
using State = RewardTile::State;

const PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

std::string TimeText(int64_t seconds)
{
    return seconds > 0 ? TimeUtility::SecondsToString(seconds) : Texts::Text("general.soon");
}

RewardPart PartOf(const RewardSet& set, const std::optional<RewardData>& taken)
{
    return taken ? RewardPart::MainOf(*taken) : RewardPart::MainOf(set, Player());
}

} // namespace

SeasonStep SeasonStep::Of(const SeasonLevel& level, const PlayerData& player, int64_t now)
{
    bool hasPass = PlayerDataUtility::HasSeasonPass(player);
    auto stateOf = [&](bool isForPass, bool isTaken) {
        return isTaken                                                                       ? State::Taken
               : isForPass && !hasPass                                                       ? State::Closed
               : PlayerDataUtility::CanCollectSeasonReward(player, level, isForPass, now) ? State::Ready
                                                                                             : State::Later;
    };
    SeasonStep step;
    step.Standard = stateOf(false, level.IsStandardRewardClaimed());
    step.SeasonPass = stateOf(true, level.IsSeasonPassRewardClaimed());
    bool isPaid = level.IsUnlocked(player.Season, player.Currency.SeasonPoints);
    step.IsForSale = !isPaid && level.Level >= 2 &&
                     player.Season.Levels.at(static_cast<size_t>(level.Level) - 2).IsUnlocked(player.Season, player.Currency.SeasonPoints);
    if (isPaid && !hasPass && !level.IsStandardRewardClaimed() && now < level.UnlockTime) {
        step.OpensAt = level.UnlockTime;
    }
    return step;
}

void SeasonLevelListItem::Describe(Fields& fields)
{
    using Me = SeasonLevelListItem;
    Button::Describe(fields);
    fields("Level", &Me::_level)("Standard", &Me::_standard)("Pass", &Me::_seasonPass)("Buy", &Me::_buy)("Clock", &Me::_clock)("Time", &Me::_time);
    fields("OnStandardRewardClicked", &Me::OnStandardRewardClicked)("OnSeasonPassRewardClicked", &Me::OnSeasonPassRewardClicked);
    fields("OnPurchaseSeasonLevelClicked", &Me::OnPurchaseSeasonLevelClicked);
    fields.FindByName();
}

void SeasonLevelListItem::OnSetData()
{
    SeasonStep step = SeasonStep::Of(Data(), Player(), Grid::PLC()->CalendarTime());
    _level->SetText(std::to_string(Data().Level));
    _standard->Show(PartOf(Data().StandardRewardSet, Data().StandardReward), step.Standard);
    _seasonPass->Show(PartOf(Data().SeasonPassRewardSet, Data().SeasonPassReward), step.SeasonPass);
    _buy->Object().SetActive(step.IsForSale);
    _buy->SetPrice(GameData::Instance().PurchaseLevelPrice);
    _opensAt = step.OpensAt;
    _clock->SetActive(_opensAt != 0);
    _shownSeconds = -1;
}

void SeasonLevelListItem::Frame()
{
    if (_opensAt == 0) {
        return;
    }
    int64_t left = (_opensAt - Grid::PLC()->CalendarTime()) / 1000;
    if (std::exchange(_shownSeconds, left) != left) {
        _time->SetText(TimeText(left));
        if (left < 0) {
            OnSetData();
        }
    }
}

void SeasonLevelListItem::OnStandardRewardClicked()
{
    CollectReward(Commands::CollectSeasonLevelReward(Data().Level, false));
}

void SeasonLevelListItem::OnSeasonPassRewardClicked()
{
    if (PlayerDataUtility::HasSeasonPass(Player())) {
        CollectReward(Commands::CollectSeasonLevelReward(Data().Level, true));
    } else {
        ProductWindow::ShowSeasonPass();
    }
}

void SeasonLevelListItem::OnPurchaseSeasonLevelClicked()
{
    const Price& price = GameData::Instance().PurchaseLevelPrice;
    if (!_buy->CanPay()) {
        ShowNotEnoughCoins(price);
        return;
    }
    MessageBox::Question("season.purchase", [] { Operation("Season level", Commands::PurchaseSeasonLevel()); })
        .SetMessage(Texts::FormatMarkup("season.purchase.message.format", Markup(price.ToRichText())));
}

void SeasonWindow::Describe(Fields& fields)
{
    using Me = SeasonWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Points", &Me::_points)("Progress", &Me::_progress)("EndTime", &Me::_endTime);
    fields("Levels", &Me::_levels)("GetPass", &Me::_pass)("Bank", &Me::_bank)("OnSeasonPassClicked", &Me::OnSeasonPassClicked);
    fields.FindByName();
}

SeasonWindow& SeasonWindow::Show()
{
    return UIManager::Open<SeasonWindow>(true);
}

void SeasonWindow::Enabled()
{
    Listen(PlayerController::ProductPurchased, &SeasonWindow::OnProductPurchased);
    Listen(PlayerController::SeasonPointsChanged, &SeasonWindow::OnPointsChanged);
    Listen(PlayerController::SeasonLevelUnlocked, &SeasonWindow::Refresh);
    Listen(Texts::LanguageChanged, &SeasonWindow::Refresh);
    Listen(PlayerController::SeasonLevelRewardClaimed, &SeasonWindow::OnStepClaimed);
}

void SeasonWindow::OnOpened()
{
    ProductAnalyticsEvents::OpenBattlePass();
    Refresh();
    const std::vector<SeasonLevel>& levels = Player().Season.Levels;
    bool hasPass = PlayerDataUtility::HasSeasonPass(Player());
    auto next = std::find_if(levels.begin(), levels.end(), [hasPass](const SeasonLevel& level) {
        return !level.IsStandardRewardClaimed() || (hasPass && !level.IsSeasonPassRewardClaimed());
    });
    _levels->ScrollToItem(std::min(static_cast<int>(next - levels.begin()), _levels->Count() - 1), true);
}

void SeasonWindow::Refresh()
{
    const PlayerSeason& season = Player().Season;
    int points = Player().Currency.SeasonPoints;
    if (season.ActiveSeason) {
        int price = std::max(season.ActiveSeason->SeasonPointsLevelPrice, 1);
        _title->SetText(season.ActiveSeason->LocalizedName());
        _points->SetText(std::to_string(points) + "/" + std::to_string(price));
        _progress->Value = Clamp01(static_cast<float>(points) / static_cast<float>(price));
    }
    _pass->SetActive(!PlayerDataUtility::HasSeasonPass(Player()));
    _levels->UpdateData(season.Levels);
    _shownSeconds = -1;
    ShowBank();
}

void SeasonWindow::ShowBank()
{
    const PlayerSeason& season = Player().Season;
    bool isSeen = season.ActiveSeason && season.IsMaxLevelReached();
    _bank->Object().SetActive(isSeen);
    if (isSeen) {
        Price step{season.ActiveSeason->ActualBonusBankLevelReward(), CurrencyType::Coins};
        Markup text = Texts::FormatMarkup("bonusbank.desc.format", season.ActiveSeason->SeasonPointsLevelPrice, Markup(step.ToRichText()));
        step.Value *= PlayerDataUtility::CountBonusBankLevels(Player());
        _bank->SetText(step.Value > 0 ? Markup(text.Source() + "\n+" + step.ToRichText()) : text);
    }
}

void SeasonWindow::Frame()
{
    int64_t left = std::max<int64_t>((Player().Season.EndTime - Grid::PLC()->CalendarTime()) / 1000, 0);
    if (std::exchange(_shownSeconds, left) != left) {
        _endTime->SetText(TimeText(left));
    }
}

void SeasonWindow::OnSeasonPassClicked()
{
    ProductWindow::ShowSeasonPass();
}

void SeasonWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
