#include "game/data/tables/CardProgressionInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string CardProgressionInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey);
}

const CardUpgradeInfo CardUpgradeInfo::NotAvailable = {.Cards = 0};

const CardUpgradeInfo& CardProgressionInfo::GetUpgradeForLevel(int nextLevel) const
{
    if (nextLevel < 2 || nextLevel > MaxLevel()) {
        throw std::invalid_argument("Card level is out of range");
    }
    return Upgrades[static_cast<size_t>(nextLevel) - 2];
}

int CardProgressionInfo::GetTotalCoinsForLevel(int level) const
{
    int coins = 0;
    for (int next = 2; next <= level; ++next) {
        const Price& price = GetUpgradeForLevel(next).Price;
        coins += price.Currency == CurrencyType::Coins ? price.Value : 0;
    }
    return coins;
}

int CardProgressionInfo::GetTotalCardsForLevel(int level) const
{
    int cards = 0;
    for (int next = 2; next <= level; ++next) {
        cards += GetUpgradeForLevel(next).Cards;
    }
    return cards;
}

void CardProgressionInfo::Prepare()
{
    int left = 0;
    for (auto step = Upgrades.rbegin(); step != Upgrades.rend(); ++step) {
        left += step->Cards;
        step->TotalCardsLeft = left;
    }
}

void CardProgressionInfo::Describe(Fields& fields)
{
    fields("id", &CardProgressionInfo::Id);
    fields("name", &CardProgressionInfo::NameKey);
    fields("colors", &CardProgressionInfo::CardBackgroundColors);
    fields("upgrades", &CardProgressionInfo::Upgrades);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

void JsonForm<Kestrune::CardUpgradeInfo>::Read(const Json& json, Kestrune::CardUpgradeInfo& value)
{
    auto numbers = FromJson<std::vector<int32_t>>(json);
    if (numbers.size() != 3) {
        throw JsonError("an upgrade is [cards, coins, experience]");
    }
    value.Cards = numbers[0];
    value.Price = {numbers[1], Kestrune::CurrencyType::Coins};
    value.GainedExpPoints = numbers[2];
}

Json JsonForm<Kestrune::CardUpgradeInfo>::Write(const Kestrune::CardUpgradeInfo& value)
{
    return JsonList{value.Cards, value.Price.Value, value.GainedExpPoints};
}

} // namespace Orvanne
