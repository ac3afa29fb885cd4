// Back in his club after a match, the player may be asked one thing.

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Opinion.h"
#include "game/match/rules/IMatchSession.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/RateWindow.h"

namespace Orvanne::Kestrune {

namespace {

bool AskAfterMatch()
{
    /// Of the last match that was thought about; empty when the game has just begun.
    static ProcessState<std::optional<std::string>> seen;
    const PlayerData& player = *Grid::PLC()->PlayerData();
    const auto& saving = Grid::SEC()->MatchSaving();
    const auto& matches = player.Statistics.LastMatches;
    std::string last = matches.empty() ? std::string() : matches.front()->id;
    if ((saving && !saving->IsCompleted()) || last == *seen) {
        return false;
    }
    bool isAfterMatch = std::exchange(*seen, last).has_value() && !last.empty();
    if (!isAfterMatch || IMatchSession::Current().IsBotAccount() || !IMatchSession::Current().IsTutorialComplete() ||
        !PlayerDataUtility::IsOpinionWanted(player, *matches.front(), PlayerController::Now())) {
        return false;
    }
    RateWindow::Show();
    return true;
}

const IdleOffer hint(IdleTurn::Hints, AskAfterMatch);

} // namespace

} // namespace Orvanne::Kestrune
