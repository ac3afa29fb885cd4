/*
 * Runs a label's number from the former value to a new one. SetTargetValue stops the running count
 * and either shows the value at once or starts Count, which writes each number through Show.
 */
#include "game/ui/look/TextCounterAnimation.h"

#include "engine/runtime/SceneType.h"
#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TextCounterAnimation> textCounterAnimationType;

/// How much it grows on arrival.
constexpr float Nod = 0.12f;

} // namespace

void TextCounterAnimation::Describe(Fields& fields)
{
    fields("format", &TextCounterAnimation::_format)("duration", &TextCounterAnimation::_duration);
}

void TextCounterAnimation::SetTargetValue(int value, bool immediately)
{
    _counting.Stop();
    // The target is stored before the label gets there, so Value() is already the new number while
    // the old one still runs.
    int former = std::exchange(_currentValue, value);
    if (immediately || !IsActiveAndEnabled()) {
        Show(value);
        // A count that was stopped halfway may have left the label swollen.
        Object().Get<Box>()->Look.scale = 1.0f;
    } else if (former != value) {
        _counting = StartRoutine(Count(former, value));
    }
}

Routine TextCounterAnimation::Count(int from, int to)
{
    Box& box = *Object().Get<Box>();
    auto show = [this, &box, from, to](float part) {
        Show(static_cast<int>(std::lround(Lerp(static_cast<float>(from), static_cast<float>(to), part))));
        // It swells towards the end and is itself again when it arrives.
        box.Look.scale = 1.0f + Nod * std::sin(Pi * part * part);
    };
    co_await Tween(_duration, Ease::OutQuad, show);
    // The tween goes through floats, which can't hold every int above 16,777,216; this writes the
    // exact target.
    Show(to);
}

void TextCounterAnimation::Show(int value)
{
    Object().Get<Label>()->SetText(_format.empty() ? LocalizationManager::Number(value) : Format(_format, value));
}

} // namespace Orvanne::Kestrune
