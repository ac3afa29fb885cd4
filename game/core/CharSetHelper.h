#pragma once

#include "game/core/CharSet.h"

namespace Orvanne::Kestrune {

class CharSetHelper
{
public:
    /// What players' names may be written with.
    static CharSet CreatWhiteList();
};

} // namespace Orvanne::Kestrune
