#pragma once

#include "engine/ui/ListView.h"
#include "game/terms/SkillPointType.h"

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

class BoostInfo;
class CardView;

// The player's cards in lists: `content/ui/rows`. New ones are counted up, and the server hears that he has seen them.

/// A skill.
class SkillCardItem final : public ListItem<SkillPointType>
{
public:
    static void Describe(Fields& fields);

    void Frame() override;

private:
    void OnSetData() override;
    /// One that the player's new level has brought.
    Routine Unlock();

    bool _mustUnlock = false;
    RoutineHandle _unlocking;
    Ref<CardView> _card;
};

/// Something to wear or to play with, by its id.
class GearCardItem final : public ListItem<int>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    Ref<CardView> _card;
};

/// A boost.
class BoostCardItem final : public ListItem<std::shared_ptr<const BoostInfo>>
{
public:
    static void Describe(Fields& fields);

private:
    void OnSetData() override;
    Ref<CardView> _card;
};

/// Everything about an item that a card shows.
void ShowGearCard(CardView& card, Brisquell::EquipmentCardInstance& item);

} // namespace Orvanne::Kestrune
