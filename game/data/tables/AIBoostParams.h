#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class BoostInfo;

/// How readily AI opponents use boosts. The downloaded configuration sets it.
struct AIBoostChances
{
    float BoostBaseUseRate = 0.1f;
    // By the opponent's win rate and rating.
    float BoostInaMatchChanceUsageFor0WinRate = 0.0f;
    float BoostInaMatchChanceUsageFor100WinRate = 0.0f;
    float BoostInaMatchChanceUsageElo0 = 1.0f;
    float BoostInaMatchChanceUsageEloTOP = 1.0f;
    float BoostChanceAITournFirstRound = 0.0f;
    float BoostChanceAITournLastRound = 1.0f;
    float BoostChanceAITournPro = 1.0f;
    // At each serve.
    float LosingBoostChance = 0.0f;
    float NotLosingBoostChance = 0.0f;
    /// Of serves in a row.
    int32_t MAXServeCountUsage = 0;
    float BoostTopClamp = 0.5f;

    static void Describe(Fields& fields);
};

/// One card that an AI may play.
struct BoostCardWeight
{
    std::shared_ptr<const BoostInfo> Card;
    /// Against the other cards.
    float Weight = 0.0f;
    float ChanceToUse = 0.0f;

    static void Describe(Fields& fields);
};

struct AIBoostParams : AIBoostChances
{
    std::vector<BoostCardWeight> CardWeights;
    /// For a card that the human player has and the AI's own profile hasn't.
    float ChanceToUseIfBoostNonUnlockedByPlayer = 0.0f;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
