#pragma once

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

/// A lesson lets the player touch only what it is about: as long as something is marked, the rest can't be touched, the court
/// neither. While a `FullScreenBlocker` lives, nothing can.
class RaycastFilter
{
public:
    /// With everything on it.
    static void AddFilteredObject(SceneObject& object);
    static void RemoveFilteredObject(SceneObject& object);
    static void Clear();
    /// `object`: none for what lies behind all screens.
    static bool IsPassingFilter(const SceneObject* object);

private:
    friend class FullScreenBlocker;
    static void Use();
};

} // namespace Orvanne::Kestrune
