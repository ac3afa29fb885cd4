#include "game/data/tables/CardProgressionInfo.h"

namespace Orvanne::Kestrune {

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

} // namespace Orvanne::Kestrune
