/*
 * Turns a reward set into labels with icons. The set first goes through ExchangeReward for the
 * current player, and the amounts are read from what comes back. An amount of nothing becomes an
 * empty text, and that hides its label.
 */
#include "game/ui/competitions/PrizeView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/RewardSet.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PrizeView> prizeViewType;

/// The label stands beside its icon.
void Write(const Ref<Label>& label, const std::string& text)
{
    // Switches the parent, so that the icon disappears together with the label.
    label->Object().Parent()->SetActive(!text.empty());
    label->SetText(text);
}

// The pair is the fewest and the most. {0, 0} gives nothing, {3, 3} and {0, 3} both give ×3, and
// {2, 5} gives ×2–5.
std::string Count(std::pair<int, int> cards)
{
    auto [fewest, most] = cards;
    return most == 0                       ? ""
           : fewest == most || fewest == 0 ? "×" + std::to_string(most)
                                           : "×" + std::to_string(fewest) + "–" + std::to_string(most);
}

} // namespace

void PrizeView::Describe(Fields& fields)
{
    using Me = PrizeView;
    fields("Coins", &Me::_coins)("Gems", &Me::_gems)("Cards", &Me::_cards)("Boosts", &Me::_boosts);
    fields("Rating", &Me::_rating);
    fields.FindByName();
}

void PrizeView::Show(const RewardSet& recipe, int rating)
{
    RewardSet prize = RewardSet::ExchangeReward(recipe, Player());
    auto amount = [](int value) { return value > 0 ? LocalizationManager::Number(value) : std::string(); };
    auto [fewestSkills, mostSkills] = prize.GetExpectedSkills();
    auto [fewestGear, mostGear] = prize.GetExpectedEquipment();
    Write(_coins, amount(prize.Coins));
    Write(_gems, amount(prize.PremiumCoins));
    // Skills and equipment share one label: 1 to 2 skills and 1 to 3 pieces of equipment add up to
    // ×2–5.
    Write(_cards, Count({fewestSkills + fewestGear, mostSkills + mostGear}));
    Write(_boosts, Count(prize.GetExpectedBoosts()));
    Write(_rating, rating > 0 ? "+" + std::to_string(rating) : "");
}

} // namespace Orvanne::Kestrune
