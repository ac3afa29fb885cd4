/*
 * Picks a tip's text by the player's kind of input and maps tips to JSON.
 */
#include "game/data/tables/TipData.h"

#include "engine/data/Fields.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

Markup TipData::LocalizedText() const
{
    return LocalizationManager::TextForInput(LocalizationManager::KeyForInput(TouchscreenKey, KeyboardKey, GamepadKey));
}

Markup ResetRatingTipData::LocalizedText() const
{
    // The tip's text serves as a pattern for the number. LocalizedText isn't virtual, so a call
    // through a TipData leaves the pattern unfilled.
    return Markup::Format(TipData::LocalizedText().Source(), GameData::Instance().ResetRating);
}

void TipData::Describe(Fields& fields)
{
    fields("key", &TipData::TouchscreenKey);
    fields("keyboard", &TipData::KeyboardKey);
    fields("gamepad", &TipData::GamepadKey);
    fields("notWithGamepad", &TipData::DontShowWithGamepad);
}

} // namespace Orvanne::Kestrune
