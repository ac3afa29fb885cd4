#pragma once

namespace Orvanne::Kestrune {

/// How both characters go into a serve.
struct ServeCharactersState
{
    float BottomCharacterStamina = 0.0f;
    float TopCharacterStamina = 0.0f;
    bool IsNeverMiss_BottomCharacter = false;
    bool IsNeverMiss_TopCharacter = false;
};

} // namespace Orvanne::Kestrune
