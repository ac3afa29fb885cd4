#pragma once

#include "game/data/tables/CardStack.h"

namespace Orvanne::Kestrune {

class RecordBinaryReader;
class RecordBinaryWriter;
struct RewardSet;

/// What the server granted. Its answers hold it in JSON; records keep the coins.
struct RewardData
{
    int32_t Coins = 0;
    int32_t PremiumCoins = 0;
    std::vector<Kestrune::EquipmentCards> EquipmentCards;
    std::vector<Kestrune::SkillCards> SkillCards;
    std::vector<Kestrune::BoostCards> BoostCards;
    int32_t SeasonPoints = 0;
    /// The server turned cards that the player has no use for into coins.
    bool Exchanged = false;

    /// There is nothing to hand over. Season points alone are no reward: every match brings some.
    bool IsEmpty() const;
    /// All but the season points.
    void Multiply(int factor);
    RewardData& operator+=(const RewardData& other);
    friend RewardData operator+(RewardData a, const RewardData& b) { return a += b; }

    int GetEquipmentCount() const { return CountCards(EquipmentCards); }
    int GetSkillCount() const { return CountCards(SkillCards); }
    int GetBoostCount() const { return CountCards(BoostCards); }

    /// It could have come out of that recipe.
    static bool Validate(const RewardData& data, const RewardSet& expectedSet);

    /// Analytics wants to know how often it happens.
    void LogExchanged() const;

    std::string ToString() const;

    static void Describe(Fields& fields);
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
