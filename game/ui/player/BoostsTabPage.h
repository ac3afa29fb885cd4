#pragma once

#include "engine/ui/ListView.h"
#include "game/terms/BoostType.h"

namespace Orvanne::Kestrune {

/// Boosts as cards: how many the player has, and how to get more.
class BoostsTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void ShowBoost(BoostType type);

    void Enabled() override;
    void Disabled() override;

private:
    void Refresh();
    void OnItemClicked(ListItemBase& item);

    Ref<ListView> _boosts;
};

} // namespace Orvanne::Kestrune
