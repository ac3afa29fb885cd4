/*
 * Maps a reward to named fields and to a binary record. The record carries no names, just two
 * 32-bit numbers with the coins first, so Serialize and Deserialize must keep the same order.
 */
#include "game/data/RewardData.h"

#include "engine/data/Fields.h"
#include "game/replay/RecordBinaryReader.h"
#include "game/replay/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

void RewardData::Describe(Fields& fields)
{
    fields("coins", &RewardData::Coins)("premium", &RewardData::PremiumCoins);
}

void RewardData::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(Coins);
    writer.Write(PremiumCoins);
}

void RewardData::Deserialize(RecordBinaryReader& reader)
{
    Coins = reader.Read<int32_t>();
    PremiumCoins = reader.Read<int32_t>();
}

} // namespace Orvanne::Kestrune
