#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class LeagueInfo;
class PrizeView;

/// What a league pays the player: for its first three places, and for each match. `content/ui/pages/LeaguePrizes.json`.
class LeaguePrizesView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const LeagueInfo& league);

private:
    Ref<PrizeView> _goldReward;
    Ref<PrizeView> _silverReward;
    Ref<PrizeView> _bronzeReward;
    // Of each match.
    Ref<PrizeView> _winReward;
    Ref<PrizeView> _loseReward;
};

} // namespace Orvanne::Kestrune
