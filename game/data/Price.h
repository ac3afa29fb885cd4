#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

// Numbers are stored and sent to the server.
enum class CurrencyType
{
    None = -1,
    Coins = 0,
    PremiumCoins = 2,
    Energy = 3,
    QuickMatchEnergy = 4,
    TrainingPoint = 5,
};

/// An amount in one currency.
struct Price
{
    int32_t Value = 0;
    CurrencyType Currency = CurrencyType::Coins;

    bool IsFree() const { return Value == 0; }
    /// Free is free in any currency.
    bool operator==(const Price& other) const { return Value == other.Value && (IsFree() || Currency == other.Currency); }
};

} // namespace Orvanne::Kestrune
