#pragma once

namespace Orvanne {
class MeshRenderer;
class SceneObject;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Gives the object a flat picture, a metre square, to lie on the court. The shader draws it. Hidden at first.
MeshRenderer& AddGroundPicture(SceneObject& object, const char* shader);

} // namespace Orvanne::Kestrune
