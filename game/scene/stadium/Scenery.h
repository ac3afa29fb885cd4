#pragma once

#include "engine/graphics/Graphics.h"
#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// What is there only to be seen: without a picture nothing of it is built.
class Scenery : public Component
{
public:
    void Created() final
    {
        if (Graphics::IsOpen()) {
            Build();
        }
    }

protected:
    virtual void Build() = 0;
};

} // namespace Orvanne::Kestrune
