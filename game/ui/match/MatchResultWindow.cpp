#include "game/ui/match/MatchResultWindow.h"

#include "engine/animation/Animator.h"
#include "engine/data/Palette.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/Stroll.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/PlayerController.h"
#include "game/replay/Record.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/BudgetPanel.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/player/PlayerWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchResultWindow> sceneType;

/// In their row; what else came is in the player's window.
constexpr size_t MostCards = 5;
constexpr float RowWidth = 488.0f;
constexpr float Gap = 13.0f;
constexpr float WidestCard = 112.0f;

/// As large as they fit beside each other.
void Fit(const SceneObject& cards, size_t count)
{
    float width = std::min((RowWidth - Gap * static_cast<float>(count - 1)) / static_cast<float>(count), WidestCard);
    for (const auto& row : cards.Children()) {
        for (const auto& card : row->Children()) {
            card->Get<Box>()->SetSize({width, width + 16.0f});
        }
    }
}

} // namespace

void MatchResultWindow::Describe(Fields& fields)
{
    using Me = MatchResultWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("OwnName", &Me::_ownName)("OtherName", &Me::_otherName);
    fields("OwnScore", &Me::_ownScore)("OtherScore", &Me::_otherScore);
    fields("Board", &Me::_board)("Cup", &Me::_cup)("RatingNow", &Me::_rating)("RatingChange", &Me::_ratingChange);
    fields("Rows", &Me::_rows)("Cards", &Me::_cards)("Saving", &Me::_saving);
    fields("Continue", &Me::_continue)("Highlights", &Me::_highlights);
    fields("Collect", &Me::Collect)("WatchHighlights", &Me::WatchHighlights);
    fields.FindByName();
}

void MatchResultWindow::Show(const MatchEndEventArgs& result)
{
    if (UIScreen* match = UIScreen::CurrentScreen()) {
        match->Close();
    }
    auto& window = UIManager::Open<MatchResultWindow>(true);
    window._result = result;
    window.Fill();
}

void MatchResultWindow::SetRow(const char* name, int own, int other, bool isMoreBetter)
{
    SceneObject* row = _rows->Child(name);
    auto write = [&](const char* side, int value, bool isBetter) {
        auto* label = row->Child(side)->Get<Label>();
        label->SetText(std::to_string(value));
        label->SetColor(Palette::Get(own == other ? "ink" : isBetter ? "good" : "bad"));
    };
    write("Own", own, own > other == isMoreBetter);
    write("Other", other, other > own == isMoreBetter);
}

void MatchResultWindow::Fill()
{
    const MatchEndEventArgs& result = *_result;
    const MatchStatisticsData& statistics = *result.Statistics;
    const MatchSideData& own = statistics.BottomPlayer;
    const MatchSideData& other = statistics.TopPlayer;
    _title->SetText(LocalizationManager::Text(IsBottom(result.WinnerSide) ? "match.result.win" : "match.result.loose"));
    _ownName->SetText(LocalizationManager::Text("general.you"));
    _otherName->SetText(result.MatchInfo->OpponentName());
    bool hasSets = statistics.SetsCount.has_value();
    _ownScore->SetText(std::to_string(hasSets ? statistics.SetBottomPlayerScore() : own.Points));
    _otherScore->SetText(std::to_string(hasSets ? statistics.SetTopPlayerScore() : other.Points));
    SetRow("Winners", own.WinnersCount, other.WinnersCount, true);
    SetRow("NetPoints", own.NetPoints, other.NetPoints, true);
    SetRow("Errors", own.UnforcedErrors, other.UnforcedErrors, false);
    SetRow("Aces", own.Aces, other.Aces, true);

    _board->SetActive(IsRatedMatchType(result.MatchType()));
    ShowRating(Grid::PLC()->PlayerData()->EloRating, 0);
    _cards->Show(std::vector<RewardPart>());
    _continue->SetActive(false);
    _highlights->SetActive(false);
    _saving->SetActive(true);
    StartRoutine(ShowPlayer());
    StartRoutine(WaitForReward());
}

/// Above the sheet: he waves to the stands when he has won.
Routine MatchResultWindow::ShowPlayer()
{
    Character* player = _result->BottomCharacter.Get();
    if (!player || !player->Body()) {
        co_return;
    }
    constexpr float cameraSide = 180.0f;
    Animator& animator = player->Body()->Animator();
    Stroll(animator).Put(player->RootTransform().Position(), cameraSide);
    PersonView{.Offset = {0.5f, 1.2f, -4.5f}, .Place = {0.5f, 0.76f}, .SidewaysPlace = {0.27f, 0.5f}}.Show(player->Body()->Object(), 0.0f);
    if (IsBottom(_result->WinnerSide)) {
        constexpr float waving = 3.6f;
        animator.CrossFade(NameHash("WinMatchHandWaving"), 0.2f);
        co_await Seconds(waving);
    }
    animator.CrossFade(NameHash("Relaxed_4"), 0.4f);
}

void MatchResultWindow::ShowRating(int rating, int change)
{
    _rating->SetText(LocalizationManager::Number(rating));
    std::string text = LocalizationManager::Number(change);
    _ratingChange->SetText(change > 0 ? "+" + text : change < 0 ? text : "");
    _ratingChange->SetColor(Palette::Get(change >= 0 ? "good-night" : "bad-night"));
}

Routine MatchResultWindow::WaitForReward()
{
    std::optional<Task<SaveMatchResponse>> saving = Grid::SEC()->MatchSaving();
    while (saving && !saving->IsCompleted()) {
        co_await NextFrame();
    }
    // He need not wait for all that flies.
    _saving->SetActive(false);
    _continue->SetActive(true);
    _highlights->SetActive(HasHighlights());
    if (saving && saving->Status() == TaskStatus::Done) {
        co_await ShowReward(saving->Result());
    }
}

Routine MatchResultWindow::ShowReward(SaveMatchResponse saved)
{
    int rating = Grid::PLC()->PlayerData()->EloRating;
    int change = rating - saved.OldEloRating;
    // The header has all of it already, and shows it as it lands.
    auto cups = BudgetPanel::PrepareAnimation(BudgetItem::Rating, std::max(change, 0));
    auto coins = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, saved.Reward.Coins);
    auto points = BudgetPanel::PrepareAnimation(BudgetItem::SeasonPoints, saved.Reward.SeasonPoints);

    constexpr float countingSeconds = 0.6f;
    auto run = [this, &saved, change](float part) {
        ShowRating(saved.OldEloRating + static_cast<int>(std::lround(static_cast<float>(change) * part)), change);
    };
    co_await Tween(countingSeconds, Ease::OutQuad, run);
    BudgetPanel::AnimateCollectible(*_cup, std::move(cups));
    BudgetPanel::AnimateCollectible(_ownScore->Object(), std::move(points));

    std::vector<RewardPart> parts = RewardPart::AllOf(saved.Reward);
    if (!saved.Reward.BoostCards.empty()) {
        PlayerWindow::ShowNextTime(saved.Reward.BoostCards.front().Card->BoostType);
    }
    parts.resize(std::min(parts.size(), MostCards));
    if (parts.empty()) {
        co_return;
    }
    size_t count = parts.size();
    _cards->Show(std::move(parts));
    Fit(_cards->Object(), count);
    co_await _cards->Open();
    BudgetPanel::AnimateCollectible(_cards->Object(), std::move(coins));
}

bool MatchResultWindow::HasHighlights() const
{
    return _result->GameplayRecord && !_result->IsForceStop && _result->MatchType() != MatchTypes::Training &&
           _result->GameplayRecord->IsContainingMatchHighlights();
}

void MatchResultWindow::Collect()
{
    ProductAnalyticsEvents::ResultWindow(*_result, false);
    Close(nullptr);
    _result.reset();
    Grid::SEC()->ReturnToClub();
}

void MatchResultWindow::WatchHighlights()
{
    ProductAnalyticsEvents::StatisticsWindow(*_result, true, false);
    std::shared_ptr<Record> record = _result->GameplayRecord;
    Close(nullptr);
    _result.reset();
    Grid::SEC()->WatchReplay(std::move(record));
}

void MatchResultWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    if (_continue->IsActive()) {
        Collect();
    }
}

} // namespace Orvanne::Kestrune
