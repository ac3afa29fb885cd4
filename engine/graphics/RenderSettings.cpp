/*
 * Keeps the settings in a ProcessState that the first Current() call creates.
 */
#include "engine/graphics/RenderSettings.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne {

RenderSettings& RenderSettings::Current()
{
    static ProcessState<RenderSettings> settings;
    return *settings;
}

} // namespace Orvanne
