/*
 * Orders prices, turns them into texts and converts them to and from JSON. A price of zero is
 * handled first in each text and in the discount, so its currency plays no part there. JSON is
 * read through a small record, Amounts, with one field for each currency that a table can name.
 */
#include "game/data/tables/Price.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "game/core/Utils.h"

namespace Orvanne::Kestrune {

// Compares by premium or not, then by amount, then by currency, so 5 premium coins rank above 100
// coins. Free prices all count as coins here, which keeps the order in step with operator==.
std::strong_ordering Price::operator<=>(const Price& other) const
{
    auto key = [](const Price& price) {
        CurrencyType currency = price.IsFree() ? CurrencyType::Coins : price.Currency;
        return std::tuple(currency == CurrencyType::PremiumCoins, price.Value, currency);
    };
    return key(*this) <=> key(other);
}

int Price::GetRoundDiscountValue(Price discountedPrice) const
{
    if (IsFree()) {
        return 0;
    }
    if (discountedPrice.IsFree()) {
        return 100;
    }
    // Widened to 64 bits because Value times 100 can overflow. 80 down to 53 gives 33, rounded to
    // 35; 100 down to 99 gives 1, rounded to 0 and lifted back to 1.
    int64_t percent = (int64_t{Value} - discountedPrice.Value) * 100 / Value;
    return Clamp(Utils::RoundTo(static_cast<float>(percent), 5), 1, 99);
}

std::string Price::ToString() const
{
    return IsFree() ? "Free" : Format("{0} {1}", Value, Currency);
}

std::string Price::ToRichText() const
{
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

namespace {

struct Amounts
{
    int32_t coins = 0;
    int32_t premium = 0;

    static void Describe(Fields& fields) { fields("coins", &Amounts::coins)("premium", &Amounts::premium); }
};

} // namespace

void JsonForm<Kestrune::Price>::Read(const Json& json, Kestrune::Price& value)
{
    // Coins win when both are given; a value that is no dictionary leaves both at 0 and reads as
    // free.
    Amounts amounts = json.AsDictionary() ? FromJson<Amounts>(json) : Amounts();
    value = amounts.coins != 0     ? Kestrune::Price{amounts.coins, CurrencyType::Coins}
            : amounts.premium != 0 ? Kestrune::Price{amounts.premium, CurrencyType::PremiumCoins}
                                   : Kestrune::Price();
}

Json JsonForm<Kestrune::Price>::Write(const Kestrune::Price& value)
{
    return JsonDictionary{{value.Currency == CurrencyType::PremiumCoins ? "premium" : "coins", value.Value}};
}

} // namespace Orvanne
