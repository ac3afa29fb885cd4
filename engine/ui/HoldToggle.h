#pragma once

#include "engine/ui/Button.h"

namespace Orvanne {

/// On while a finger holds it. Keys can't hold: each press switches it.
///
///     "HoldToggle": { "Changed": "OnPeek" }
class HoldToggle final : public Toggle
{
public:
    bool Press(const Touch& touch) override;
    void Release(const Touch& touch, bool isClick) override;
    void Disabled() override;
};

} // namespace Orvanne
