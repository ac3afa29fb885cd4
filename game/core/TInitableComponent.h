#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// A component whose owner initialises it before it may work. One that starts without that switches itself off.
class TInitableComponent : public Component
{
public:
    void Started() override
    {
        if (!_isInited) {
            SetEnabled(false);
        }
    }

protected:
    bool _isInited = false;
};

} // namespace Orvanne::Kestrune
