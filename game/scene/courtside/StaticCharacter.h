#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// Somebody beside the court who belongs to a match: the figure on its object is only seen from its introduction to its
/// end.
class StaticCharacter final : public Component
{
public:
    void Enabled() override;

private:
    void OnPreMatchState() { SetVisible(true); }
    void OnAfterMatchState() { SetVisible(false); }
    void SetVisible(bool isVisible);
};

} // namespace Orvanne::Kestrune
