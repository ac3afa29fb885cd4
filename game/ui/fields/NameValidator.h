#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// Lets players write their name, in any script that the game can show, into the input field of its element.
class NameValidator final : public Component
{
public:
    /// In characters.
    static constexpr size_t Longest = 20;

    void Created() override;
};

} // namespace Orvanne::Kestrune
