#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Markup.h"

namespace Orvanne::Kestrune {

/// Beside both players and the ball stands how they move; in a match that is played again, how far they have come off
/// its recording, and green marks show where that has them.
class CharacterTags final : public Component
{
public:
    static bool IsShown();
    static void SetIsShown(bool isShown);

    void LateFrame() override;

private:
    void Compare(std::string_view tag, std::optional<Vector3> place, const Markup& text);
    /// Over that point of the court; none hides it.
    SceneObject& Place(std::string_view element, std::optional<Vector3> place, Vector2 beside = {});

    float _nextRefresh = 0.0f;
    bool _isRefreshing = false;
};

} // namespace Orvanne::Kestrune
