/*
 * Lists three surfaces, numbered from 0 in the order written.
 */
#pragma once

namespace Orvanne::Kestrune {

enum class SurfaceType
{
    Clay,
    Acrilic,
    Grass
};

} // namespace Orvanne::Kestrune
