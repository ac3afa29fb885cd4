#pragma once

#include "game/terms/TutorialStepId.h"

#include <cstdint>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class PlayerData;

/// What the game kept on the device up to version 45. Since then the server keeps it, in the player's `HintsData`.
struct TutorialData
{
    std::vector<TutorialStepId> DisabledSteps;
    int32_t MatchesCountToRate = 20;
    int32_t MatchesToOfferUnlimitedGameplay = 0;
    int32_t MatchesToOfferPremiumMembership = 15;
    bool IsPortraitClicked = false;
    int32_t WatchQuickMatchAdsCount = 0;
    int32_t TrainingServeHintsCount = 0;
    int32_t TrainingShotHintsCount = 0;
    int32_t TrainingRecoveryHintsCount = 0;
    int32_t TutorialServeHintsCount = 0;
    int32_t TutorialShotHintsCount = 0;
    int32_t TutorialRecoveryHintsCount = 0;

    /// Moves it, and the settings of that time, into the profile of a player whose game was so old until now.
    static void SyncWithUserPreferences(int previousVersion, PlayerData& player);

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
