// Back in his club after a match, the player may be asked one thing, or get one hint.

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Opinion.h"
#include "game/match/rules/IMatchSession.h"
#include "game/notifications/HintRules.h"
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
    if (IMatchSession::Current().IsBotAccount() || !IMatchSession::Current().IsTutorialComplete()) {
        return false;
    }
    if (isAfterMatch && PlayerDataUtility::IsOpinionWanted(player, *matches.front(), PlayerController::Now())) {
        RateWindow::Show();
        return true;
    }
    std::optional<HintRules::LastMatch> match;
    if (isAfterMatch) {
        match = {.IsTraining = matches.front()->MType == MatchTypes::Training, .IsWon = matches.front()->IsVictory()};
    }
    HintRules::CheckHintsAndOffers(match);
    return false; // what it has to say waits with the notifications
}

const IdleOffer hint(IdleTurn::Hints, AskAfterMatch);

} // namespace

} // namespace Orvanne::Kestrune
