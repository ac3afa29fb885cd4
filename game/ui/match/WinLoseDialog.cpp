/*
 * Offers buttons that end a point, game, set or match for a chosen side. The session is paused
 * from OnOpened until OnClosed lets go of the pause. Each button closes the dialog first and then
 * hands the judge a made-up result.
 */
#include "game/ui/match/WinLoseDialog.h"

#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<WinLoseDialog> winLoseDialogType;

constexpr auto Bottom = PlayerCourtSides::BottomPlayer;
constexpr auto Top = PlayerCourtSides::TopPlayer;

/// The loser's, too, so that it looks like a match.
constexpr int LoserPoints = 4;

} // namespace

void WinLoseDialog::Describe(Fields& fields)
{
    using Me = WinLoseDialog;
    UIWindow::Describe(fields);
    fields("Games", &Me::_games)("Sets", &Me::_sets);
    // The template argument is the winner, so a losing button is the same method with the top
    // player.
    fields("WinMatch", &Me::EndMatch<Bottom>)("LoseMatch", &Me::EndMatch<Top>)("WinGame", &Me::EndGame<Bottom>);
    fields("LoseGame", &Me::EndGame<Top>)("WinSet", &Me::EndSet<Bottom>)("LoseSet", &Me::EndSet<Top>);
    fields("WinPoint", &Me::AddPoint<Bottom>)("LosePoint", &Me::AddPoint<Top>);
    fields.FindByName();
}

void WinLoseDialog::OnOpened()
{
    _pause = std::make_unique<SessionController::PauseSection>();
    // A match that is only a tiebreak has no games or sets to end, so those buttons are hidden.
    bool hasSets = !Grid::JDG()->IsTiebreakOnlyMacth();
    _games->SetActive(hasSets);
    _sets->SetActive(hasSets);
}

template <PlayerCourtSides winner>
void WinLoseDialog::EndMatch()
{
    Close(nullptr);
    int points = Grid::JDG()->CurrentOrPreviousMatch()->Format().TieBreakPoints;
    // The winner gets the points the format asks for. With a format of 7 the score is 7 to 4 or 4
    // to 7.
    Grid::JDG()->InterruptAndEndMatchWithScore(IsBottom(winner) ? points : LoserPoints,
                                               IsBottom(winner) ? LoserPoints : points, true);
}

template <PlayerCourtSides winner>
void WinLoseDialog::EndGame()
{
    Close(nullptr);
    Grid::JDG()->DebugEndGameWithScore(IsBottom(winner), IsTop(winner));
}

template <PlayerCourtSides winner>
void WinLoseDialog::EndSet()
{
    Close(nullptr);
    int games = Grid::JDG()->CurrentOrPreviousMatch()->Format().GamesInSet;
    // The loser gets no games: with 6 games in a set it ends 6 to 0 or 0 to 6.
    Grid::JDG()->DebugEndSetWithScore(IsBottom(winner) ? games : 0, IsBottom(winner) ? 0 : games);
}

template <PlayerCourtSides winner>
void WinLoseDialog::AddPoint()
{
    Close(nullptr);
    Grid::JDG()->DebugAddPoint(winner);
}

} // namespace Orvanne::Kestrune
