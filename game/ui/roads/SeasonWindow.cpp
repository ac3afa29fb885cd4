/*
 * Turns the player's season data into a scrolling road of steps and keeps it current while the
 * window is open. Refresh has Steps build one SeasonStep for each level through SeasonStep::Of and
 * hands them to the list, whose items draw the rewards, the price or the clock and run their own
 * animation. Clicks in an item start commands or open the pass product; events of PlayerController
 * lead back to Refresh. Frame watches two moments, the opening of the next step and the end of the
 * season. Steps also writes _nextStep and _lit, so it has to run before Frame can rely on them.
 */
#include "game/ui/roads/SeasonWindow.h"

#include "engine/data/Palette.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Seasons.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/player/RewardCommands.h"
#include "game/player/ShopCommands.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Bar.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/meta/PriceView.h"
#include "game/ui/roads/CollectReward.h"
#include "game/ui/shop/ProductWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SeasonWindow> seasonWindowType;
const SceneType<SeasonLevelListItem> seasonLevelListItemType;

using Texts = LocalizationManager;
using State = RewardTile::State;

// With no time left, zero or below, the text says "soon" instead of a duration.
std::string TimeText(int64_t seconds)
{
    return seconds > 0 ? TimeUtility::SecondsToString(seconds) : Texts::Text("general.soon");
}

// A reward already taken is shown as it was given; until then the set is worked out for this
// player as he is now.
RewardPart PartOf(const RewardSet& set, const std::optional<RewardData>& taken)
{
    return taken ? RewardPart::MainOf(*taken)
                 : RewardPart::MainOf(PlayerDataUtility::GetSeasonReward(Player(), set), Player());
}

Task<> BuyLevel()
{
    // The sound waits for a true result, and the sound controller is looked up after the wait, as
    // it may be absent by then.
    Task<bool> buying = Operation("Season level", Commands::PurchaseSeasonLevel());
    if (co_await buying && Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::NewRacket);
    }
}

} // namespace

// Levels count from 1 while the list counts from 0, so level 5 finds the one before it at index 3.
// Level 1 has none before it and therefore is neither for sale nor given a clock. The list has to
// be in level order without gaps, and at() throws if it is too short.
SeasonStep SeasonStep::Of(const SeasonLevel& level, const PlayerData& player, int64_t now)
{
    bool hasPass = PlayerDataUtility::HasSeasonPass(player);
    // The order of the tests matters: a claimed reward stays Taken even if the pass is gone, and a
    // missing pass gives Closed before it is asked whether the reward can be collected.
    auto stateOf = [&](bool isForPass, bool isTaken) {
        return isTaken                                                                    ? State::Taken
               : isForPass && !hasPass                                                    ? State::Closed
               : PlayerDataUtility::CanCollectSeasonReward(player, level, isForPass, now) ? State::Ready
                                                                                          : State::Later;
    };
    SeasonStep step{.Level = level};
    step.Standard = stateOf(false, level.IsStandardRewardClaimed());
    step.SeasonPass = stateOf(true, level.IsSeasonPassRewardClaimed());
    const PlayerSeason& season = player.Season;
    int points = player.Currency.SeasonPoints;
    const SeasonLevel* before = level.Level >= 2 ? &season.Levels.at(static_cast<size_t>(level.Level) - 2) : nullptr;
    bool isPaid = level.IsUnlocked(season, points);
    bool isNext = before && before->IsUnlocked(season, points);
    // The unlock time holds back only players without the pass; for holders a step depends on
    // points alone.
    bool isClosed = !hasPass && now < level.UnlockTime;
    step.IsReached = isPaid && !isClosed;
    // Without the test of the step before, a whole row of unpaid steps would offer themselves. If
    // 1 to 3 are unlocked and 4 and 5 are not, 4 can be for sale but 5 cannot.
    step.IsForSale = !isPaid && !isClosed && isNext;
    // Only the first closed step gets the clock. With unlock times 100, 200 and 300 and now at
    // 150, the second one waits for 200, while the third gets 0 because the second has not opened
    // yet.
    step.OpensAt = isClosed && isNext && now >= before->UnlockTime ? level.UnlockTime : 0;
    return step;
}

void SeasonLevelListItem::Describe(Fields& fields)
{
    using Me = SeasonLevelListItem;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Level", &Me::_level)("Standard", &Me::_standard)("Pass", &Me::_seasonPass)(
        "Buy", &Me::_buy)("Clock", &Me::_clock)("Time", &Me::_time);
    fields("OnStandardRewardClicked", &Me::OnStandardRewardClicked)("OnSeasonPassRewardClicked",
                                                                    &Me::OnSeasonPassRewardClicked);
    fields("OnPurchaseSeasonLevelClicked", &Me::OnPurchaseSeasonLevelClicked);
    fields.FindByName();
}

void SeasonLevelListItem::OnSetData()
{
    const SeasonStep& step = Data();
    const SeasonLevel& level = step.Level;
    _level->SetText(std::to_string(level.Level));
    _standard->Show(PartOf(level.StandardRewardSet, level.StandardReward), step.Standard);
    _seasonPass->Show(PartOf(level.SeasonPassRewardSet, level.SeasonPassReward), step.SeasonPass);
    _buy->Object().SetActive(step.IsForSale);
    _buy->SetPrice(GameData::Instance().PurchaseLevelPrice);
    _clock->SetActive(step.OpensAt != 0);
    // Makes the next ShowTime write its label, even when the new step has as many seconds left as
    // the old one.
    _shownSeconds = -1;
    // Has to be called here, since Frame repeats it only while _isArriving is set, and this call
    // sets it. A step with the default LitAt is at least 100 seconds old and gets its final look
    // at once.
    ShowArrival();
}

void SeasonLevelListItem::Frame()
{
    if (_isArriving) {
        ShowArrival();
    }
    if (Data().OpensAt != 0) {
        ShowTime();
    }
}

/// The number of a step that is reached gets its paint and nods; then its rewards light up.
void SeasonLevelListItem::ShowArrival()
{
    // The paint runs from 0 to 1 s and the number changes colour past 0.5 s. The nod lasts from
    // 0.4 to 1.2 s, with scale 1.2 at its peak at 0.8 s, which is also when the two rewards start.
    float age = Time::RealtimeSinceStartup() - Data().LitAt;
    // The flag is cleared in the same call that still draws below, so the first frame past 3 s
    // leaves everything in its end state.
    _isArriving = age < 3.0f;
    float painted = Data().IsReached ? Clamp01(age) : 0.0f;
    _tile->Fill = Lerp(Palette::Get("linen-3"), Palette::Get("night"), painted);
    _level->SetColor(Palette::Get(painted > 0.5f ? "white" : "ink-2"));
    _tile->Element().Look.scale = 1.0f + 0.2f * std::sin(Pi * Clamp01((age - 0.4f) / 0.8f));
    _standard->ShowArrival(age - 0.8f);
    _seasonPass->ShowArrival(age - 0.8f);
}

void SeasonLevelListItem::ShowTime()
{
    // Both times are in milliseconds. With 61500 left this gives 61, and the label is not touched
    // again until the whole second changes.
    int64_t left = (Data().OpensAt - Grid::PLC()->CalendarTime()) / 1000;
    if (std::exchange(_shownSeconds, left) != left) {
        _time->SetText(TimeText(left));
    }
}

void SeasonLevelListItem::OnStandardRewardClicked()
{
    _standard->ShowTaking(
        CollectReward(Commands::CollectSeasonLevelReward(Data().Level.Level, false), {}, _standard->Object()));
}

void SeasonLevelListItem::OnSeasonPassRewardClicked()
{
    // Without the pass a click on its reward leads to the offer of the pass, and no collecting is
    // started.
    if (PlayerDataUtility::HasSeasonPass(Player())) {
        Task<RewardData> collecting = Commands::CollectSeasonLevelReward(Data().Level.Level, true);
        _seasonPass->ShowTaking(CollectReward(std::move(collecting), {}, _seasonPass->Object()));
    } else {
        ProductWindow::ShowSeasonPass();
    }
}

void SeasonLevelListItem::OnPurchaseSeasonLevelClicked()
{
    // The command takes no level number, so nothing of this item is needed once he agrees, and the
    // callback captures nothing that the list could reuse meanwhile.
    AskToPay("season.purchase", GameData::Instance().PurchaseLevelPrice, [] { BuyLevel(); });
}

void SeasonWindow::Describe(Fields& fields)
{
    using Me = SeasonWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("CurrentStep", &Me::_currentStep)("Points", &Me::_points);
    fields("Progress", &Me::_progress)("EndTime", &Me::_endTime);
    fields("Levels", &Me::_levels)("GetPass", &Me::_pass)("Bank", &Me::_bank)("BankLock", &Me::_bankLock);
    fields("OnSeasonPassClicked", &Me::OnSeasonPassClicked);
    fields.FindByName();
}

SeasonWindow& SeasonWindow::Show()
{
    return UIManager::Open<SeasonWindow>(true);
}

void SeasonWindow::Enabled()
{
    // Whatever the event carries is ignored: each of them rebuilds the whole window, because a
    // bought pass or new points can change many steps at once.
    Listen(PlayerController::ProductPurchased, &SeasonWindow::OnProductPurchased);
    Listen(PlayerController::SeasonPointsChanged, &SeasonWindow::OnPointsChanged);
    Listen(PlayerController::SeasonLevelUnlocked, &SeasonWindow::Refresh);
    Listen(PlayerController::PlayerDataInitialized, &SeasonWindow::Refresh);
    Listen(Texts::LanguageChanged, &SeasonWindow::Refresh);
    Listen(PlayerController::SeasonLevelRewardClaimed, &SeasonWindow::OnStepClaimed);
}

void SeasonWindow::OnOpened()
{
    PersonView::ShowPlayerBesideTallSheet();
    // Must come before Refresh, which notes the arrival times anew, so the reached steps with both
    // rewards unclaimed light up again at every opening.
    _lit.clear();
    Refresh();
    const std::vector<SeasonLevel>& levels = Player().Season.Levels;
    bool hasPass = PlayerDataUtility::HasSeasonPass(Player());
    // Finds the first step with a reward left for him, reached or not; pass rewards count only if
    // he has the pass.
    auto next = std::find_if(levels.begin(), levels.end(), [hasPass](const SeasonLevel& level) {
        return !level.IsStandardRewardClaimed() || (hasPass && !level.IsSeasonPassRewardClaimed());
    });
    int last = _levels->Count() - 1;
    bool isDone = Player().Season.IsMaxLevelReached();
    // If nothing is left, `next` is the end of the list: with 30 steps that is index 30, cut to
    // 29. At the top level it goes to the last step, even if earlier rewards still wait.
    _levels->ScrollToItem(isDone ? last : std::min(static_cast<int>(next - levels.begin()), last), true);
}

void SeasonWindow::Refresh()
{
    const PlayerSeason& season = Player().Season;
    int points = Player().Currency.SeasonPoints;
    // He is shown the step he is working on: level 4 of 30 reads 5, and level 30 stays 30.
    _currentStep->SetText(Texts::Format("general.level.format", std::min(season.Level + 1, season.MaxLevel())));
    if (season.ActiveSeason) {
        // At least 1, as the bar divides by it. With 250 points and a price of 100 the text reads
        // 250/100, while the bar stops at full.
        int price = std::max(season.ActiveSeason->SeasonPointsLevelPrice, 1);
        _title->SetText(season.ActiveSeason->LocalizedName());
        _points->SetText(std::to_string(points) + "/" + std::to_string(price));
        _progress->Value = Clamp01(static_cast<float>(points) / static_cast<float>(price));
    } else {
        _points->SetText(std::to_string(points));
    }
    _pass->SetActive(Purchases::IsAnyForSale(ProductCategory::SeasonPass));
    _levels->UpdateData(Steps());
    // Frame clamps its count at 0, so -1 always differs and the end time is written again, in a
    // new language too. Once the time is up, this also lets Frame call EndSeason again.
    _shownSeconds = -1;
    ShowBank();
}

std::vector<SeasonStep> SeasonWindow::Steps()
{
    std::vector<SeasonStep> steps;
    // Stays at the maximum if no step waits for its time, and then Frame has nothing to refresh
    // for.
    _nextStep = std::numeric_limits<int64_t>::max();
    for (const SeasonLevel& level : Player().Season.Levels) {
        SeasonStep& step = steps.emplace_back(SeasonStep::Of(level, Player(), Grid::PLC()->CalendarTime()));
        if (step.OpensAt != 0) {
            _nextStep = std::min(_nextStep, step.OpensAt);
        }
        if (step.IsReached && !level.IsStandardRewardClaimed() && !level.IsSeasonPassRewardClaimed()) {
            // try_emplace keeps the first time, so a refresh does not restart the animation: lit
            // at 12.0 and refreshed at 13.5, the step still has 12.0 and goes on at age 1.5.
            step.LitAt = _lit.try_emplace(level.Level, Time::RealtimeSinceStartup()).first->second;
        }
    }
    return steps;
}

void SeasonWindow::ShowBank()
{
    const auto& season = Player().Season.ActiveSeason;
    _bank->Object().Parent()->SetActive(season != nullptr);
    if (season) {
        Price step{season->ActualBonusBankLevelReward(), CurrencyType::Coins};
        // Made before `step` is multiplied, because the sentence names the reward for one level.
        // With 50 coins a level and 3 levels, the line added below reads +150.
        Markup text =
            Texts::FormatMarkup("bonusbank.desc.format", season->SeasonPointsLevelPrice, Markup(step.ToRichText()));
        step = step * PlayerDataUtility::CountBonusBankLevels(Player());
        _bankLock->SetActive(step.Value == 0);
        _bank->SetText(step.Value > 0 ? Markup(text.Source() + "\n+" + step.ToRichText()) : text);
    }
}

void SeasonWindow::Frame()
{
    // Happens once for each opening: by then the step is no longer closed, so Steps leaves it out
    // and picks a later time or none.
    if (Grid::PLC()->CalendarTime() >= _nextStep) {
        Refresh();
    }
    // Held at 0 after the end, so the seconds stop changing and EndSeason is started once, not in
    // every frame.
    int64_t left = std::max<int64_t>((Player().Season.EndTime - Grid::PLC()->CalendarTime()) / 1000, 0);
    if (std::exchange(_shownSeconds, left) != left) {
        _endTime->SetText(TimeText(left));
        if (left == 0 && Player().Season.ActiveSeason) {
            EndSeason();
        }
    }
}

/// With its result, which waits until he is back in the club, comes the next one.
Task<> SeasonWindow::EndSeason()
{
    // Frame starts this without waiting for it, so a failure has to be caught here.
    try {
        Task<> ending = Commands::CompleteExpiredSeason();
        co_await ending;
        if (NotificationManager::HasNotification("SeasonResult")) {
            Close();
        }
    } catch (const std::exception&) {
        // The next look at the window tries again.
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
