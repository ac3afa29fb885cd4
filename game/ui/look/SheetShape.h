#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// The ground of a window: a court seen from above in the club's paint, with linen to read on below its head. Held
/// upright it stands on the lower edge of the screen, held sideways at the right one.
class SheetShape final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void Paint(Painter& painter, const Surface& surface) override;

private:
    /// What stands on paint instead of on linen: title and tabs.
    Ref<SceneObject> _head;
};

} // namespace Orvanne::Kestrune
