#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Routine.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The picture of a season pass: the ticket and all that it brings drop into their places, one after the other, each
/// time it is shown. `content/ui/pages/SeasonPass.json`.
class SeasonPassRewardAnimation final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    /// As it is so many seconds after the first piece began to fall.
    void Show(float time);

    Ref<Label> _title;
    /// How long the season still runs.
    Ref<Label> _rest;
    RoutineHandle _falling;
};

} // namespace Orvanne::Kestrune
