#include "game/match/characters/CharacterTuning.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

const CharacterTuning& CharacterTuning::Instance()
{
    static ProcessState<std::optional<CharacterTuning>> loaded;
    if (!*loaded) {
        *loaded = ContentFile("match/characters.json").Read<CharacterTuning>();
    }
    return **loaded;
}

void CharacterTuning::Describe(Fields& fields)
{
    using Self = CharacterTuning;
    fields("shotCircle", &Self::ShotCircle)("powerUp", &Self::PowerUpRange);
    fields("speedDecreaseProbability", &Self::SpeedDecreaseProbabilityCurve);
    fields("speedDecrease", &Self::SpeedDecreasePercentCurve);
    fields("precisionDecrease", &Self::PrecisionDecreasePercentCurve);
}

} // namespace Orvanne::Kestrune
