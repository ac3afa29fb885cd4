/*
 * Ties a graphic to the Box on its own object. Element() looks it up on each call and throws where
 * there is none, while Enabled() then only logs an error and goes on.
 */
#include "engine/ui/Graphic.h"

#include "engine/data/Fields.h"
#include "engine/runtime/EngineLog.h"

#include <stdexcept>

namespace Orvanne {

void Graphic::Describe(Fields& fields)
{
    fields("solid", &Graphic::IsSolid);
}

Box& Graphic::Element() const
{
    if (Box* box = Object().Get<Box>()) {
        return *box;
    }
    throw std::logic_error(Object().Name() + " has no Box to be painted into");
}

void Graphic::Enabled()
{
    if (Box* box = Object().Get<Box>()) {
        box->Enabled();
    } else {
        EngineLog::Error(Object().Name() + " has no Box, so it is never seen");
    }
}

void Graphic::Disabled()
{
    if (Box* box = Object().Get<Box>()) {
        box->Enabled();
    }
}

} // namespace Orvanne
