/*
 * Keeps both rows of the score board, the serve marks and the clock in step with the match. Judge
 * and replay events reach the handlers, which pass a Score to Show, and ShowSide turns it into
 * texts for one row. The clock alone is read anew in Frame. How points are written depends on the
 * kind of match, so ShowSide asks the current judge and needs one to exist.
 */
#include "game/ui/match/ScoreView.h"

#include "engine/data/Format.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/ESportMatchLogic.h"
#include "game/match/rules/Judge.h"
#include "game/replay/AnimationReplayController.h"
#include "game/ui/match/ScoreRow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreView> scoreViewType;

} // namespace

void ScoreView::Describe(Fields& fields)
{
    fields("Top", &ScoreView::_top)("Bottom", &ScoreView::_bottom)("Clock", &ScoreView::_clock);
    fields("TimeLeft", &ScoreView::_timeLeft);
    fields.FindByName();
}

// Called for each side with the arguments swapped: 4 to 3 gives "Ad" here and an empty word there,
// 3 to 3 gives "D" to both. The early returns take every case with `own` above 3, so the table is
// not read past "40".
std::string ScoreView::GameWord(int own, int other)
{
    static constexpr const char* names[] = {"0", "15", "30", "40"};
    if (own > 3 && other < own) {
        return "Ad";
    }
    if (own > 2 && own == other) {
        return "D";
    }
    if (own < other && other > 3) {
        return {};
    }
    return names[own];
}

// Rounded up, so 59.2 seconds still read "01:00" and the last started second reads "00:01".
std::string ScoreView::ClockText(float seconds)
{
    int left = static_cast<int>(std::ceil(seconds));
    return Format("{0:D2}:{1:D2}", left / 60, left % 60);
}

void ScoreView::Enabled()
{
    Listen(Judge::MatchStarted, &ScoreView::OnMatchStart);
    Listen(Judge::MatchRestarted, &ScoreView::OnMatchStart);
    Listen(Judge::NewServeStarted, &ScoreView::OnNewServe);
    Listen(Judge::GoalScored, &ScoreView::OnGoal);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &ScoreView::OnReplayScore);
    // The match may have begun before this was enabled, so the board is filled at once; without a
    // judge the call does nothing.
    OnMatchStart();
}

void ScoreView::OnMatchStart()
{
    if (!Grid::JDG()) {
        return;
    }
    const Judge& judge = *Grid::JDG();
    for (PlayerCourtSides side : BothSides) {
        Character* character = judge.GetCharacter(side);
        std::string name = character ? character->Name() : "";
        (IsTop(side) ? _top : _bottom)->SetName(name.empty() ? LocalizationManager::Text("general.you") : name);
    }
    _clock->SetActive(judge.MatchLogic().HasTimeLimit());
    Show(judge.Score());
    ShowServer(judge.ServeSide());
}

void ScoreView::OnNewServe(const NewServeEventArgs& args)
{
    Show(args.Score);
    ShowServer(args.ServeSide);
}

void ScoreView::OnGoal(const GoalEventArgs& args)
{
    // No serve follows a match point.
    if (args.IsMatchBall || Grid::JDG()->MatchLogic().HasTimeLimit()) {
        Show(args.Score, args.IsMatchBall);
    }
}

void ScoreView::OnReplayScore(const AnimationReplayScoreEventArgs& args)
{
    Show(args.Score);
}

void ScoreView::ShowServer(PlayerCourtSides side)
{
    _top->SetServing(IsTop(side));
    _bottom->SetServing(IsBottom(side));
}

void ScoreView::Show(const Score& score, bool isOver)
{
    ShowSide(*_top, score, PlayerCourtSides::TopPlayer, isOver);
    ShowSide(*_bottom, score, PlayerCourtSides::BottomPlayer, isOver);
}

void ScoreView::ShowSide(ScoreRow& row, const Score& score, PlayerCourtSides side, bool isOver) const
{
    const Judge& judge = *Grid::JDG();
    bool isTop = IsTop(side);
    bool hasSets = !judge.IsTiebreakOnlyMacth();
    const Score::GamesList& games = isTop ? score.GameTopPlayerScoreList : score.GameBottomPlayerScoreList;
    // The last set of the list is being played, or never will be.
    size_t begun = !hasSets ? 0 : games.Size() - (isOver ? 1 : 0);
    // With two sets in the list, columns 0 and 1 are filled during play and column 1 is flagged;
    // once the match is over, only column 0 is filled. The columns after that are emptied, so no
    // older text stays.
    for (size_t set = 0; set < ScoreRow::MostSets; ++set) {
        row.SetGames(set, set < begun ? std::to_string(games[set]) : "", set + 1 == begun);
    }

    int own = isTop ? score.PointTopPlayerScore : score.PointBottomPlayerScore;
    int other = isTop ? score.PointBottomPlayerScore : score.PointTopPlayerScore;
    // The order matters: a race takes its points from its own logic, and a finished match with
    // sets goes blank even if it ended in a tiebreak. A tiebreak-only match keeps its plain
    // numbers to the end.
    if (const auto* race = dynamic_cast<const ESportMatchLogic*>(&judge.MatchLogic())) {
        row.SetPoints(std::to_string(isTop ? race->TopPlayerScore() : race->BottomPlayerScore()));
    } else if (hasSets && isOver) {
        row.SetPoints("");
    } else if (!hasSets || judge.MatchPhase() == MatchPhaseType::Tiebreak) {
        row.SetPoints(std::to_string(own));
    } else {
        row.SetPoints(GameWord(own, other));
    }
}

void ScoreView::Frame()
{
    const Judge* judge = Grid::JDG();
    if (judge && _clock->IsActive() && judge->MatchStatistics()) {
        _timeLeft->SetText(ClockText(judge->MatchLogic().GetRemainingTime(*judge->MatchStatistics())));
    }
}

} // namespace Orvanne::Kestrune
