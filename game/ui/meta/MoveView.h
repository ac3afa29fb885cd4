#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Camera;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The player himself shows how something is done, in the picture that stands on the same element: he alone, filmed in
/// his club.
///
///     { "name": "Move", "Box": {}, "PictureView": { "fit": "Cover" }, "MoveView": {} }
class MoveView final : public Component
{
public:
    /// A state of `AthleteAnimations`. False when nobody is there to show it.
    bool Show(const std::string& move, bool hasRacket = true);

    void LateFrame() override;
    void Disabled() override;

private:
    Ref<Camera> _camera;
    /// Where he is, seen with a calm hand.
    Vector3 _aim;
};

} // namespace Orvanne::Kestrune
