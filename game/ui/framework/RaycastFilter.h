#pragma once

#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

/// A lesson lets the player touch only what it is about: as long as something is marked, the rest can't be touched, and
/// the court only when the object of its `Court` is. While a `FullScreenBlocker` lives, nothing can.
class RaycastFilter
{
public:
    /// With everything on it.
    static void AddFilteredObject(SceneObject& object);
    static void RemoveFilteredObject(SceneObject& object);
    /// For as long as it lives.
    class [[nodiscard]] Mark
    {
    public:
        explicit Mark(SceneObject& object);
        Mark(const Mark&) = delete;
        Mark& operator=(const Mark&) = delete;
        ~Mark();

    private:
        Ref<SceneObject> _object;
    };
    static void Clear();
    /// `object`: none for what lies behind all screens.
    static bool IsPassingFilter(const SceneObject* object);

private:
    friend class FullScreenBlocker;
    static void Use();
};

} // namespace Orvanne::Kestrune
