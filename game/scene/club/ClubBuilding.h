#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

/// The club's house. A touch asks for the clan and the courts.
class ClubBuilding final : public Component
{
public:
    /// None in a place without a house.
    static ClubBuilding* Instance() { return SceneObject::FindFirst<ClubBuilding>(); }

    static inline StaticEvent<> ClubClicked;

    void Created() override;
    void Enabled() override;

private:
    void OnPress() { ClubClicked.Invoke(); }

    std::vector<Ref<SceneObject>> _touches;
};

} // namespace Orvanne::Kestrune
