#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Routine.h"

#include <string>

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A label whose number runs to what is new and nods when it is there.
///
///     "Label": { "style": "number-m" }, "TextCounterAnimation": { "format": "×{0}" }
class TextCounterAnimation final : public Component
{
public:
    static void Describe(Fields& fields);

    /// Out of sight it is there at once.
    void SetTargetValue(int value, bool immediately = false);
    int Value() const { return _currentValue; }
    /// Empty: the number alone, in groups of three.
    void SetFormat(std::string format) { _format = std::move(format); }

private:
    Routine Count(int from, int to);
    void Show(int value);

    std::string _format;
    float _duration = 0.6f;
    int _currentValue = 0;
    RoutineHandle _counting;
};

} // namespace Orvanne::Kestrune
