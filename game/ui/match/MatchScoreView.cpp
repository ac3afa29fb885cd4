/*
 * Fills the score board of a finished match from its statistics. Show writes names, scores and
 * four compared rows, and SetRow decides which side of a row looks better. The rating has its own
 * board, which ShowRating opens and HideRating closes, so Show leaves it as it is.
 */
#include "game/ui/match/MatchScoreView.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchScoreView> matchScoreViewType;

/// The games of each set, as a board shows them: "6 4 7". A tiebreak alone has only points.
std::string ScoreOf(const MatchSideData& side, bool hasSets)
{
    if (!hasSets) {
        return std::to_string(side.Points);
    }
    std::string text;
    for (int32_t games : side.Games) {
        text += (text.empty() ? "" : " ") + std::to_string(games);
    }
    // Without a single set in the list there is still a "0" to read.
    return text.empty() ? "0" : text;
}

} // namespace

void MatchScoreView::Describe(Fields& fields)
{
    using Me = MatchScoreView;
    fields("OwnName", &Me::_ownName)("OtherName", &Me::_otherName)("OwnScore", &Me::_ownScore)("OtherScore",
                                                                                               &Me::_otherScore);
    fields("Rows", &Me::_rows)("Board", &Me::_board)("Cup", &Me::_cup)("RatingNow", &Me::_rating)("RatingChange",
                                                                                                  &Me::_ratingChange);
    fields.FindByName();
}

const SceneObject& MatchScoreView::OwnScore() const
{
    return _ownScore->Object();
}

void MatchScoreView::Show(const MatchEndEventArgs& result)
{
    // Statistics and MatchInfo are used unchecked, so both must be set in the result.
    const MatchStatisticsData& statistics = *result.Statistics;
    const MatchSideData& own = statistics.BottomPlayer;
    const MatchSideData& other = statistics.TopPlayer;
    _ownName->SetText(LocalizationManager::Text("general.you"));
    _otherName->SetText(result.MatchInfo->OpponentName());
    _ownScore->SetText(ScoreOf(own, statistics.FullGame));
    _otherScore->SetText(ScoreOf(other, statistics.FullGame));
    SetRow("Winners", own.WinnersCount, other.WinnersCount, true);
    SetRow("NetPoints", own.NetPoints, other.NetPoints, true);
    SetRow("Errors", own.UnforcedErrors, other.UnforcedErrors, false);
    SetRow("Aces", own.Aces, other.Aces, true);
}

// The name must be a child of Rows that has the labels Own and Other.
void MatchScoreView::SetRow(const char* name, int own, int other, bool isMoreBetter)
{
    SceneObject* row = _rows->Child(name);
    auto write = [&](const char* side, int value, bool isBetter) {
        auto* label = row->Child(side)->Get<Label>();
        label->SetText(std::to_string(value));
        // Equal values must be caught first: with 4 and 4 neither side has more, and both would
        // come out the same, as good or as bad.
        label->SetColor(Palette::Get(own == other ? "ink" : isBetter ? "good" : "bad"));
    };
    // For errors less is better: with 3 against 5, "own has more" is false and so is isMoreBetter,
    // they match, and the own side is good. For the other side true meets false, which is bad.
    write("Own", own, (own > other) == isMoreBetter);
    write("Other", other, (other > own) == isMoreBetter);
}

void MatchScoreView::ShowRating(int rating, int change)
{
    _board->SetActive(true);
    _rating->SetText(LocalizationManager::Number(rating));
    std::string text = LocalizationManager::Number(change);
    // A gain of 12 reads "+12", a loss brings its own minus with the number, and no change leaves
    // the label empty.
    _ratingChange->SetText(change > 0 ? "+" + text : change < 0 ? text : "");
    _ratingChange->SetColor(Palette::Get(change >= 0 ? "good-night" : "bad-night"));
}

} // namespace Orvanne::Kestrune
