#pragma once

#include "game/core/TInitableComponent.h"

namespace Orvanne::Kestrune {

class BaseCharacter;

/// A part of any character, on court or in the club.
class BaseCharacterComponent : public TInitableComponent
{
public:
    virtual void Init(BaseCharacter& character)
    {
        _character = &character;
        _isInited = true;
    }

protected:
    BaseCharacter* _character = nullptr;
};

} // namespace Orvanne::Kestrune
