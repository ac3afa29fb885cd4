/*
 * Computes the discount between two prices, renders a price as text and maps it to and from JSON.
 * The three text forms test for a free price first, so an amount of 0 reads the same in any
 * currency.
 */
#include "game/data/Price.h"

#include "engine/data/Format.h"
#include "game/core/Utils.h"

namespace Orvanne::Kestrune {

int Price::GetRoundDiscountValue(Price discountedPrice) const
{
    if (IsFree()) {
        return 0;
    }
    if (discountedPrice.IsFree()) {
        return 100;
    }
    // Widened to 64 bits so that the product with 100 can't overflow; Value isn't 0 here, as a
    // free price has returned above. The clamp leaves 0 and 100 to the two cases above: from 300
    // to 299 the percentage is cut to 0 and comes out as 1.
    int64_t percent = (int64_t{Value} - discountedPrice.Value) * 100 / Value;
    return Clamp(Utils::RoundTo(static_cast<float>(percent), 5), 1, 99);
}

std::string Price::ToString() const { return IsFree() ? "Free" : Format("{0} {1}", Value, Currency); }

std::string Price::ToRichText() const
{
    // The second argument serves twice: GoldCoin names the sprite and, with an s added, the style
    // GoldCoins.
    constexpr const char* pattern = "<style={1}s>{0}</style><sprite name=\"{1}\">";
    if (IsFree()) {
        return {};
    }
    return Currency == CurrencyType::PremiumCoins ? Format(pattern, Value, "PremiumCoin")
           : Currency == CurrencyType::Coins      ? Format(pattern, Value, "GoldCoin")
                                                  : std::string();
}

std::string Price::ToAnalyticsString() const
{
    if (IsFree()) {
        return "free";
    }
    switch (Currency) {
    case CurrencyType::Coins:
        return Format("soft_{0}", Value);
    case CurrencyType::PremiumCoins:
        return Format("hard_{0}", Value);
    // These count as free here even when the amount isn't 0.
    case CurrencyType::Energy:
    case CurrencyType::QuickMatchEnergy:
    case CurrencyType::TrainingPoint:
        return "free";
    default:
        return {};
    }
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

using Kestrune::CurrencyType;

void JsonForm<Kestrune::Price>::Read(const Json& json, Kestrune::Price& value)
{
    value = {};
    if (const JsonDictionary* dictionary = json.AsDictionary()) {
        for (auto [key, currency] : {std::pair{"coins", CurrencyType::Coins}, {"premium", CurrencyType::PremiumCoins}}) {
            const Json* amount = dictionary->Find(key);
            // Coins are tried first, and premium counts only while the value is still free: coins
            // 0 with premium 5 gives 5 premium coins, coins 10 with premium 5 gives 10 coins.
            if (amount && value.IsFree()) {
                value = {FromJson<int32_t>(*amount), currency};
            }
        }
    }
}

Json JsonForm<Kestrune::Price>::Write(const Kestrune::Price& value)
{
    // A free price is written with its 0 and compares equal after reading, whichever key it had.
    return JsonDictionary{{value.Currency == CurrencyType::PremiumCoins ? "premium" : "coins", value.Value}};
}

} // namespace Orvanne
