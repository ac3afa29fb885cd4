/*
 * Shows five numbers of the player and three bars, and lets the numbers run to their new values.
 * Changes of the player's data or of the language call Refresh, which sets the bars at once and
 * gives each counter a target; Frame then moves the counters towards it. Cells, counters and
 * values belong together by their index, so the arrays in Enabled and Refresh must keep the same
 * order.
 */
#include "game/ui/meta/HeaderView.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/look/Bar.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<HeaderView> sceneType;

void SetBar(const Ref<SceneObject>& cell, float value)
{
    if (Bar* bar = cell->GetInChildren<Bar>(true)) {
        bar->Value = Clamp01(value);
    }
}

/// From 0 to 1, on the way to the next step of the rating road.
float RatingProgress(const PlayerData& player)
{
    // The levels must be sorted by rising rating, as each step is measured from the one before.
    // With levels at 100 and 300 and a rating of 150, the first is passed, from becomes 100, and
    // the result is 50 / 200 = 0.25.
    float from = 0.0f;
    for (const RatingLevel& level : player.Season.RatingLevels) {
        auto to = static_cast<float>(level.Rating);
        auto rating = static_cast<float>(player.EloRating);
        if (rating < to) {
            return (rating - from) / std::max(to - from, 1.0f);
        }
        from = to;
    }
    // Beyond the last level, or without any levels, the bar is full.
    return 1.0f;
}

} // namespace

void HeaderView::Describe(Fields& fields)
{
    fields("Level", &HeaderView::_level)("Rating", &HeaderView::_rating)("Season", &HeaderView::_season);
    fields("Coins", &HeaderView::_coins)("Premium", &HeaderView::_premium);
    fields.FindByName();
}

void HeaderView::Enabled()
{
    Listen(PlayerController::CoinsCountChanged, &HeaderView::Refresh);
    Listen(PlayerController::PremiumCoinsCountChanged, &HeaderView::Refresh);
    Listen(PlayerController::SeasonPointsChanged, &HeaderView::Refresh);
    Listen(PlayerController::ExpPointsChanged, &HeaderView::Refresh);
    Listen(PlayerController::LevelChanged, &HeaderView::Refresh);
    Listen(PlayerController::EloRatingChanged, &HeaderView::Refresh);
    Listen(LocalizationManager::LanguageChanged, &HeaderView::Refresh);
    Ref<SceneObject> cells[] = {_level, _rating, _season, _coins, _premium};
    for (size_t i = 0; i < std::size(cells); ++i) {
        _counters[i].label = cells[i]->GetInChildren<Label>(true);
        // Forgets what was written, so the label is set again after enabling even if its number is
        // the same.
        _counters[i].written = -1;
    }
    Refresh();
}

void HeaderView::Refresh()
{
    if (!Grid::PLC() || !Grid::PLC()->PlayerData()) {
        return;
    }
    const PlayerData& player = *Grid::PLC()->PlayerData();
    const PlayerLevelProgression& levels = GameData::Instance().PlayerLevelProgression;
    int needed = levels.GetLevelUpExp(player.Level);
    // Where no experience is needed for a next level, the bar is full and nothing is divided by
    // zero.
    SetBar(_level, needed > 0 ? static_cast<float>(player.Currency.ExpPoints) / static_cast<float>(needed) : 1.0f);
    SetBar(_rating, RatingProgress(player));
    SetBar(_season, player.GetSeasonLevelProgress());
    int values[] = {player.Level, player.EloRating, player.Currency.SeasonPoints, player.Currency.GoldCoins,
                    player.Currency.PremiumCoins};
    for (size_t i = 0; i < std::size(values); ++i) {
        Counter& counter = _counters[i];
        counter.target = values[i];
        // The first time they simply stand there.
        counter.shown = counter.shown < 0.0f ? static_cast<float>(values[i]) : counter.shown;
    }
}

void HeaderView::Counter::Advance(float seconds)
{
    auto goal = static_cast<float>(target);
    // Covers six times the remaining distance per second, so it slows down near the goal, but at
    // least 4 per second, so it arrives. With 100 to go and a frame of 0.05 seconds the step is
    // 600 * 0.05 = 30.
    float step = std::max(std::abs(goal - shown) * 6.0f, 4.0f) * seconds;
    shown = MoveTowards(shown, goal, step);
    int value = static_cast<int>(std::lround(shown));
    // The text is set only when the rounded number changes, not in every frame.
    if (value != written && label) {
        written = value;
        label->SetText(LocalizationManager::Number(value));
    }
}

void HeaderView::Frame()
{
    for (Counter& counter : _counters) {
        counter.Advance(Time::UnscaledDeltaTime());
    }
}

} // namespace Orvanne::Kestrune
