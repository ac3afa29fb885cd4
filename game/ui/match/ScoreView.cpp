#include "game/ui/match/ScoreView.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreView> sceneType;

constexpr Color Board{0.05f, 0.12f, 0.15f, 0.82f};
constexpr Color PointsBoard{0.85f, 0.95f, 0.25f, 0.95f};
constexpr Color RowLine{0.0f, 0.0f, 0.0f, 0.45f};
constexpr Color PointsColor{0.06f, 0.12f, 0.12f, 1.0f};
constexpr float CallDuration = 1.6f;

const Font& Bold()
{
    static const std::shared_ptr<const Font> font = Font::Load("Lato-Bold");
    return *font;
}

/// Empty when the umpire has nothing to say but the score.
std::string CallOf(const GoalEventArgs& args)
{
    switch (args.GoalReason) {
    case GoalReasonTypes::BounceOutOfCourt: return LocalizationManager::Text("match.call.out");
    case GoalReasonTypes::NetShot: return LocalizationManager::Text("match.call.net");
    case GoalReasonTypes::BounceOutOfServeArea:
    case GoalReasonTypes::None: return LocalizationManager::Text("match.call.fault");
    default: return {};
    }
}

} // namespace

void ScoreView::Enabled()
{
    Listen(Judge::MatchStarted, &ScoreView::OnMatchStart);
    Listen(Judge::NewServeStarted, &ScoreView::OnNewServe);
    Listen(Judge::GoalScored, &ScoreView::OnGoal);
    Listen(Graphics::Paint_E, &ScoreView::Paint);
}

void ScoreView::OnMatchStart(const MatchStartEventArgs& args)
{
    _isMatch = true;
    _score = {};
    _names[0] = args.BottomCharacter->Name();
    _names[1] = args.TopCharacter->Name();
}

void ScoreView::OnNewServe(const NewServeEventArgs& args)
{
    _score = args.Score;
    _isTopServing = IsTop(args.ServeSide);
}

void ScoreView::OnGoal(const GoalEventArgs& args)
{
    _score = args.Score;
    _call = CallOf(args);
    _callTime = CallDuration;
}

std::string ScoreView::PointsText(bool isTop) const
{
    int own = isTop ? _score.TopPlayerScore() : _score.BottomPlayerScore();
    int other = isTop ? _score.BottomPlayerScore() : _score.TopPlayerScore();
    if (Grid::JDG()->MatchPhase() == MatchPhaseType::Tiebreak || Grid::JDG()->IsTiebreakOnlyMacth()) {
        return std::to_string(own);
    }
    static constexpr const char* names[] = {"0", "15", "30", "40"};
    if (own > 3 || other > 3) {
        return own > other ? "A" : "40";
    }
    return names[own];
}

void ScoreView::PaintBoard(Painter& painter) const
{
    auto width = static_cast<float>(Screen::Width());
    auto height = static_cast<float>(Screen::Height());
    float size = std::min(width, height) * 0.036f;
    // Whole pixels: the rows meet without a seam.
    float row = std::round(size * 1.65f);
    float nameWidth = std::round(size * 8.0f);
    float cell = std::round(size * 1.9f);
    bool hasGames = !Grid::JDG()->IsTiebreakOnlyMacth();
    int sets = hasGames ? static_cast<int>(_score.GameBottomPlayerScoreList.Size()) : 0;
    float total = nameWidth + cell * static_cast<float>(sets + 1);
    Rect safe = Screen::SafeArea();
    float left = std::round(safe.x + size);
    float top = std::round(safe.YMax() - size);

    auto write = [&](std::string_view text, float x, float y, float within, Color color, bool isCentred) {
        Font::Line line = Bold().Shape(text);
        float start = isCentred ? x + (within - line.width * size) * 0.5f : x;
        painter.Text(line, {start, y + row * 0.32f}, size, color);
    };
    for (int i = 0; i < 2; ++i) {
        bool isTop = i == 0;
        float y = top - row * static_cast<float>(i + 1);
        painter.Fill({left, y, total - cell, row}, Board);
        painter.Fill({left + total - cell, y, cell, row}, PointsBoard);
        if (isTop == _isTopServing) {
            painter.Fill({left + size * 0.35f, y + row * 0.38f, size * 0.34f, size * 0.34f}, PointsBoard);
        }
        write(_names[isTop], left + size, y, nameWidth, Color::White(), false);
        for (int set = 0; set < sets; ++set) {
            int games = (isTop ? _score.GameTopPlayerScoreList : _score.GameBottomPlayerScoreList)[set];
            write(std::to_string(games), left + nameWidth + cell * static_cast<float>(set), y, cell, Color::White(), true);
        }
        write(PointsText(isTop), left + total - cell, y, cell, PointsColor, true);
    }
    painter.Fill({left, top - row, total, 1.0f}, RowLine);
}

void ScoreView::PaintCall(Painter& painter)
{
    _callTime -= Time::UnscaledDeltaTime();
    Font::Line line = Bold().Shape(_call);
    float size = static_cast<float>(std::min(Screen::Width(), Screen::Height())) * 0.12f;
    float alpha = Clamp01(_callTime / 0.3f) * Clamp01((CallDuration - _callTime) / 0.1f);
    Vector2 start{(static_cast<float>(Screen::Width()) - line.width * size) * 0.5f, static_cast<float>(Screen::Height()) * 0.62f};
    painter.Text(line, start, size, {0.0f, 0.0f, 0.0f, 0.6f * alpha}, 0.06f);
    painter.Text(line, start, size, {1.0f, 1.0f, 1.0f, alpha});
}

void ScoreView::Paint(Painter& painter)
{
    if (!_isMatch || !Grid::JDG() || !Grid::JDG()->Offers().IsScoreEnabled()) {
        return;
    }
    PaintBoard(painter);
    if (_callTime > 0.0f && !_call.empty()) {
        PaintCall(painter);
    }
}

} // namespace Orvanne::Kestrune
