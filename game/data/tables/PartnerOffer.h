#pragma once

#include <cstdint>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Counted by the server in league, quick and tournament matches, whatever the player looks at.
enum class PartnerDeed
{
    TotalWinnersLeague,
    TotalNetPointsLeague,
    AcePointsLeague,
    LeagueMatchesWon
};

/// A sponsor asks the player for something that he likes to do anyway, and thanks him with gems.
struct PartnerOffer
{
    std::string Id;
    std::string Sponsor;
    PartnerDeed Deed = PartnerDeed::LeagueMatchesWon;
    /// The key of a text.
    std::string Label;
    int32_t Count = 1;
    int32_t PremiumCoins = 1;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
