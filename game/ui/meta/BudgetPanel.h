#pragma once

#include "game/ui/meta/PlayerCurrencyView.h"

#include <vector>

namespace Orvanne::Kestrune {

/// The header above the menus: `content/ui/parts/Header.json`. Rewards fly there from where they were won, and its
/// numbers grow as they land:
///
///     auto coins = BudgetPanel::PrepareAnimation(BudgetItem::GoldCoins, 30);
///     …                                                      // the profile gets them
///     BudgetPanel::AnimateCollectible(*_coinIcon, std::move(coins));
class BudgetPanel final : public Component
{
public:
    /// An empty one when no header is in sight: everything else then does nothing.
    static PlayerCurrencyView::AnimationHandle PrepareAnimation(BudgetItem item, int reward);
    static void AnimateCollectible(const SceneObject& from, PlayerCurrencyView::AnimationHandle reward);
    /// The experience that an upgrade brings.
    static void CardUpgradeAnimation(const SceneObject& from, PlayerCurrencyView::AnimationHandle reward);

    /// What each piece carries of a reward: they are as many as it has, `pieces` at most.
    static std::vector<int> Share(int reward, int pieces);
    /// So that one of them lands exactly on the next level, which is `missing` away.
    static std::vector<int> ShareExperience(int reward, int missing);
};

} // namespace Orvanne::Kestrune
