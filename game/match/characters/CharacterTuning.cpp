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
    fields("shotCircle", &CharacterTuning::ShotCircle)("speedDecreaseProbability",
                                                       &CharacterTuning::SpeedDecreaseProbabilityCurve)(
        "speedDecrease", &CharacterTuning::SpeedDecreasePercentCurve)("powerUp", &CharacterTuning::PowerUpRange);
}

} // namespace Orvanne::Kestrune
