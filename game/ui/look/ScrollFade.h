#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {
class ScrollArea;
}

namespace Orvanne::Kestrune {

/// At the lower end of a scroll area, its parent: what goes on below sinks into the paper, until the end is reached.
class ScrollFade final : public Graphic
{
public:
    void Created() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    ScrollArea* _area = nullptr;
};

} // namespace Orvanne::Kestrune
