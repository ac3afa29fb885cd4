// Back in his club after a match, the player hears one thing: what he could do next, a question, or an offer. Who has
// just come isn't asked how he likes the game. A new level has its own turn.

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Opinion.h"
#include "game/data/rules/Progress.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/notifications/HintRules.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/RateWindow.h"

namespace Orvanne::Kestrune {

namespace {

/// That he has not tried with his coach, though he could.
bool SuggestNew(TutorialType type, TutorialStepId step)
{
    const PlayerData& player = Player();
    const TrainingChallengeInfo* challenge = GameData::Instance().GetTrainingChallenge(type);
    bool isNew = challenge && challenge->Requirements.Check(player) &&
                 !PlayerDataUtility::IsChallengeCompleted(player, *challenge) &&
                 !PlayerDataUtility::IsStepDisabled(player, step) && TutorialManager::Instance().HasLesson(type);
    if (isNew) {
        IHintSteps::Current().Open(step);
    }
    return isNew;
}

bool SuggestBoost()
{
    using enum TutorialStepId;
    return SuggestNew(TutorialType::BoostForehandPower, AdaptivePlayBoostChallengeSelectCoach) ||
           SuggestNew(TutorialType::BoostDropShot, AdaptivePlayDropShotChallengeSelectCoach);
}

/// A shot or a boost.
bool SuggestChallenge(PlayerController& controller)
{
    constexpr int pause = 10; // in matches: without one, who never tries hears nothing else any more
    int matches = controller.PlayerData()->Statistics.MatchesPlayed();
    int32_t& next = controller.Hints().NextPlaySliceChallengeMatch;
    if (matches < next ||
        !(SuggestNew(TutorialType::SwipeSlice, TutorialStepId::AdaptivePlaySliceChallengeSelectCoach) ||
          SuggestBoost())) {
        return false;
    }
    next = matches + pause;
    controller.Hints().IsDirty = true;
    controller.SaveHintsData();
    return true;
}

/// The last match that was thought about; none when the game has just begun.
ProcessState<std::optional<std::string>> thoughtAbout;

std::string LastMatchId()
{
    const auto& matches = Player().Statistics.LastMatches;
    return matches.empty() ? std::string() : matches.front()->id;
}

/// Whoever has reached a new level tries a boost at once. Of his last match he hears no more then.
bool OfferAtNewLevel()
{
    if (!std::exchange(Grid::PLC()->HasNewLevel, false) || !SuggestBoost()) {
        return false;
    }
    *thoughtAbout = LastMatchId();
    return true;
}

bool OfferAfterMatch()
{
    PlayerController& controller = *Grid::PLC();
    const PlayerData& player = *controller.PlayerData();
    const auto& saving = Grid::SEC()->MatchSaving();
    std::string last = LastMatchId();
    if ((saving && !saving->IsCompleted()) || last == *thoughtAbout) {
        return false;
    }
    bool isAfterMatch = std::exchange(*thoughtAbout, last).has_value();
    if (last.empty() || IMatchSession::Current().IsBotAccount() || !IMatchSession::Current().IsTutorialComplete()) {
        return false;
    }
    if (HintRules::SuggestFirstChallenge() || SuggestChallenge(controller)) {
        return true;
    }
    const LeagueFixtures& match = *player.Statistics.LastMatches.front();
    if (!isAfterMatch) {
        HintRules::CheckHintsAndOffers({});
    } else if (RateWindow::HasQuestion() &&
               PlayerDataUtility::IsOpinionWanted(player, match, PlayerController::Now())) {
        RateWindow::Show();
    } else {
        HintRules::CheckHintsAndOffers(HintRules::LastMatch{match.MType == MatchTypes::Training, match.IsVictory()});
    }
    return UIManager::IsAnyWindowOpened();
}

const IdleOffer levelOffer(IdleTurn::Hints, OfferAtNewLevel);
const IdleOffer offer(IdleTurn::Hints, OfferAfterMatch);

} // namespace

} // namespace Orvanne::Kestrune
