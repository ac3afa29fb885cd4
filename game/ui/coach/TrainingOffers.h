#pragma once

#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

class PlayerData;
class TrainingChallengeInfo;
struct TrainingMode;

/// What a way to train costs the player now.
struct TrainingOffer
{
    int FreeTrainings = 0;
    bool IsAvailable = false;
    /// A free training, or enough coins.
    bool CanPay = false;

    static TrainingOffer Of(const TrainingMode& mode, const PlayerData& player, int64_t now);
};

/// Where the player stands with a challenge.
struct ChallengeOffer
{
    /// Twice as much for those with the season pass.
    RewardData Reward;
    bool IsCompleted = false;
    /// One that was completed stays open.
    bool IsAvailable = false;
    /// What he lacks.
    std::string Requirement;

    static ChallengeOffer Of(const TrainingChallengeInfo& challenge, const PlayerData& player);
};

} // namespace Orvanne::Kestrune
