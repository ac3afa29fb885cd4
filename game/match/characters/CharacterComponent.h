#pragma once

#include "game/core/TInitableComponent.h"
#include "game/steps/StepOrder.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class Character;

/// A part of a character that plays matches. All of them are initialised before any is enabled.
class CharacterComponent : public TInitableComponent
{
public:
    virtual void Init(Character& character)
    {
        _character = &character;
        _isInited = true;
    }
    /// On which half of the court the character plays.
    PlayerCourtSides CourtSide() const;

protected:
    /// For `Order()`: its row in the fixed step, the bottom character's before the top one's.
    HookOrder OrderIn(StepRow row) const;

    Character* _character = nullptr;
};

} // namespace Orvanne::Kestrune
