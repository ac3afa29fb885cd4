/*
 * Carries two amounts that start at 0 and can travel as named fields or as a binary record.
 */
#pragma once

#include <cstdint>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

// Declared only, as references in the signatures below don't need the full types.
class RecordBinaryReader;
class RecordBinaryWriter;

/// What the server granted.
struct RewardData
{
    int32_t Coins = 0;
    int32_t PremiumCoins = 0;

    static void Describe(Fields& fields);
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
