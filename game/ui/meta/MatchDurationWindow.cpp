/*
 * Lets the length of a prepared match be chosen and then starts it. Show hands the match over, the
 * format decides whether sets and games are asked for at all, and OnPlay writes the choice into
 * the match and passes it to the session.
 */
#include "game/ui/meta/MatchDurationWindow.h"

#include "game/match/rules/MatchInfo.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchDurationWindow> matchDurationWindowType;

// Indexed by the chosen page, so pages and numbers must keep the same order: the second page of
// sets means 3, the fifth of games 6.
constexpr int SetsCounts[] = {1, 3, 5};
constexpr int GamesCounts[] = {2, 3, 4, 5, 6};

} // namespace

void MatchDurationWindow::Describe(Fields& fields)
{
    using Me = MatchDurationWindow;
    UIWindow::Describe(fields);
    fields("Format", &Me::_format)("Sets", &Me::_sets)("Games", &Me::_games)("SetsRow", &Me::_setsRow)("GamesRow",
                                                                                                       &Me::_gamesRow);
    fields("OnPlay", &Me::OnPlay);
    fields.FindByName();
}

void MatchDurationWindow::Show(std::shared_ptr<MatchInfo> match)
{
    auto& window = UIManager::Open<MatchDurationWindow>(true);
    window._match = std::move(match);
}

void MatchDurationWindow::Started()
{
    Listen(_format->Changed, &MatchDurationWindow::OnFormatChanged);
    // Changed tells only of later choices, so the rows are set once by hand.
    OnFormatChanged(_format->Selected());
}

void MatchDurationWindow::OnFormatChanged(int format)
{
    _setsRow->SetActive(format != 0);
    _gamesRow->SetActive(format != 0);
}

void MatchDurationWindow::OnPlay()
{
    // Taken out before Close, because OnClosed clears _match.
    std::shared_ptr<MatchInfo> match = std::move(_match);
    match->IsTieBreakOnly = _format->Selected() == 0;
    match->SetsCount = match->IsTieBreakOnly ? 0 : SetsCounts[_sets->Selected()];
    match->GamesCount = match->IsTieBreakOnly ? 0 : GamesCounts[_games->Selected()];
    Close();
    Grid::SEC()->StartMatch(std::move(match));
}

} // namespace Orvanne::Kestrune
