#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"
#include "game/ui/player/GearShelf.h"

namespace Orvanne::Kestrune {

class CardView;

/// One of the places for gear, with what the player has there. Its arrows put on the next of his own at once.
///
///     { "name": "Shoes", "from": "ui/rows/GearSlot.json", "EquipmentView": { "type": "Shoes" } }
class EquipmentView final : public Component
{
public:
    static void Describe(Fields& fields);

    EquipmentType Type() const { return _type; }
    /// Its card was touched.
    Event<EquipmentView&> Clicked;

    void Enabled() override;

private:
    void Refresh();
    void OnCard() { Clicked.Invoke(*this); }
    void OnBefore() { PutOn(-1); }
    void OnAfter() { PutOn(1); }
    Task<> PutOn(int way);

    EquipmentType _type = EquipmentType::Racket;
    Ref<CardView> _card;
    Ref<SceneObject> _before;
    Ref<SceneObject> _after;
};

} // namespace Orvanne::Kestrune
