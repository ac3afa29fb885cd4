#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

namespace Orvanne::Kestrune {

class CharacterBody;

/// Keeps its object between the hands of somebody.
class HeldTrophy final : public Component
{
public:
    Ref<CharacterBody> Holder;

    void LateFrame() override;
};

} // namespace Orvanne::Kestrune
