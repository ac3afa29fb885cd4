#pragma once

#include "engine/data/JsonForm.h"

#include <compare>
#include <cstdint>
#include <functional>
#include <string>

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

    static const Price Zero;

    bool IsFree() const { return Value == 0; }
    /// Free is free in any currency.
    bool operator==(const Price& other) const
    {
        return Value == other.Value && (IsFree() || Currency == other.Currency);
    }
    /// Whole coins: what is left of one isn't paid.
    friend Price operator*(Price price, double factor)
    {
        return {static_cast<int32_t>(price.Value * factor), price.Currency};
    }
    /// Any premium coin is worth more than all other money.
    std::strong_ordering operator<=>(const Price& other) const;

    /// The discount in percent that a shop card shows for a lower price: a multiple of 5, but never 0 or 100 by
    /// rounding.
    int GetRoundDiscountValue(Price discountedPrice) const;

    std::string ToString() const;
    /// With the picture of the coin.
    std::string ToRichText() const;
    std::string ToAnalyticsString() const;
};

inline const Price Price::Zero;

} // namespace Orvanne::Kestrune

namespace Orvanne {

/// {"coins": 50} or {"premium": 5}; anything else is free.
template <>
struct JsonForm<Kestrune::Price>
{
    static void Read(const Json& json, Kestrune::Price& value);
    static Json Write(const Kestrune::Price& value);
};

} // namespace Orvanne

template <>
struct std::hash<Orvanne::Kestrune::Price>
{
    size_t operator()(const Orvanne::Kestrune::Price& price) const
    {
        return price.IsFree() ? 0 : static_cast<size_t>(price.Value) * 397 ^ static_cast<size_t>(price.Currency);
    }
};
