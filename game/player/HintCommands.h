#pragma once

#include "game/terms/TutorialStepId.h"

#include <memory>

namespace Orvanne::Kestrune {

class LeagueCupData;
class ProductInfo;
class TournamentTrophyData;
struct CoachInfo;
struct TrainingMode;

namespace Commands {

// What the game has shown the player, and need not show again. The server keeps it for him.

void DisableTutorialStep(TutorialStepId step);
void EnableTutorialStep(TutorialStepId step);
/// A training against another player's copy is given to him.
void AddFreeMirrorTraining();
/// He has found the way to his player.
void SetPortraitClicked();
/// He knows that others' matches can be watched.
void SetReplayWatched();

/// He has found the way to the rankings.
void SetLeaderboardSeen();
/// He knows that there is more than one.
void SetLeaderboardRegionChosen();
/// He looks at the ranking of his league. True when he has come up since he last did.
bool SetLeagueRankingSeen();

/// He has seen which skills his level has unlocked.
void SetSkillUnlockShown();

/// The assistant's hints, in his trainings. Who has no profile has them.
bool IsAssistantEnabled();
void SetAssistantEnabled(bool isEnabled);

// New marks go when he has looked.
void RemoveTournamentsMark();
void RemoveNewMark(const LeagueCupData& trophy);
void RemoveNewMark(const TournamentTrophyData& trophy);
/// Of the product, its discount and its special price. True when there was one.
bool RemoveNewMarks(const ProductInfo& product);

// What he need not answer now. Offers come again after some matches, or never.
void RemindToRateLater(int matchesToPlay);
void NeverOfferSurveys();
void SkipUnlimitedGameplayOffer(bool dontAskAgain);
void SkipPremiumMembershipOffer(bool dontAskAgain);
/// The line in the league, until his next match there; or everywhere and for good.
void SkipUnlimitedGameplayHint(bool dontAskAgain);
/// The same beside quick matches.
void SkipUnlimitedQuickMatchHint();
/// It took the place of a ball.
void CountQuickMatchAdvert();

/// The last one that he has chosen on this device.
const TrainingMode& LastOrDefaultTrainingMode();
void SetLastTrainingMode(const TrainingMode& mode);
/// Whom he chose among the coaches that he has hired.
std::shared_ptr<const CoachInfo> TrainingCoach();
void SetTrainingCoach(const CoachInfo& coach);

} // namespace Commands
} // namespace Orvanne::Kestrune
