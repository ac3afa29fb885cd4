#pragma once

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What a new account starts with, beside the cards that everybody owns.
struct NewPlayerInfo
{
    int Coins = 0;
    int PremiumCoins = 0;
    int MaxEnergy = 0;
    int EloRating = 0;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
