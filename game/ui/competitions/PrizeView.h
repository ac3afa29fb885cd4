#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct RewardSet;

/// What a place brings the player: coins, gems, cards and boosts, as far as there are any.
class PrizeView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `rating`: points on top.
    void Show(const RewardSet& recipe, int rating = 0);

private:
    Ref<Label> _coins;
    Ref<Label> _gems;
    Ref<Label> _cards;
    Ref<Label> _boosts;
    Ref<Label> _rating;
};

} // namespace Orvanne::Kestrune
