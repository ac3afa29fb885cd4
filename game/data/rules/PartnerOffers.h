#pragma once

#include "game/data/tables/PartnerOffer.h"

#include <vector>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// How far a player is with what partners ask for. It counts from his first look at a week's offers on: who never looks
/// takes no part in them.
struct PartnerProgress
{
    int64_t Week = 0;
    /// What each of them asks for, as he had done it then.
    std::vector<int32_t> DeedsBefore;
    /// A bit for each that has thanked him.
    int32_t Thanked = 0;

    static void Describe(Fields& fields);
};

namespace PlayerDataUtility {

/// Three, the same for everybody. `week`: since 1970; they begin on Mondays, in UTC.
std::vector<PartnerOffer> GetPartnerOffers(const GameData& data, int64_t week);

/// Gives how far he is with each.
std::vector<int32_t> LookAtOffers(PartnerProgress& progress, const PlayerData& player, const GameData& data,
                                  int64_t now);
/// Those that he has completed since the last call.
std::vector<PartnerOffer> TakeCompletedOffers(PartnerProgress& progress, const PlayerData& player, const GameData& data,
                                              int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
