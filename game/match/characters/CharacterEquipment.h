#pragma once

#include "game/match/characters/BaseCharacterComponent.h"
#include "game/match/characters/Racket.h"

namespace Orvanne::Brisquell {
class EquipmentCardInstance;
}

namespace Orvanne::Kestrune {

/// What a character holds: his racket, in one hand or the other. A new body takes it up again.
class CharacterEquipment final : public BaseCharacterComponent
{
public:
    void Init(BaseCharacter& character) override;
    void Enabled() override;

    /// Shows or hides it, and changes hands.
    void TakeRacquet(bool isVisible, bool isRightHand);
    void ChangeRacket(const Brisquell::EquipmentCardInstance& item);
    /// None without a body.
    Racket* CurrentRacquet() const { return _currentRacquet.Get(); }

private:
    void OnMatchStart();
    void PlaceRacket();

    Subscription _newBody;
    Ref<Racket> _currentRacquet;
    bool _isRacketVisible = true;
    bool _isRightHand = true;
};

} // namespace Orvanne::Kestrune
