#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Mesh.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// The meshes of bodies and clothes, modelled on threads of their own when the first piece is asked for.
/// `figure` names a file in `content/figures`, `piece` one of its pieces.
class FigureMeshes
{
public:
    /// Begins now: whoever is shown later need not wait.
    static void Prepare();
    /// Nobody has to wait any more.
    static bool AreModelled();
    static bool Exists(const std::string& figure);
    static bool Has(const std::string& figure, const std::string& piece);
    /// A cap: only the hair below it is seen.
    static bool HidesHair(const std::string& figure, const std::string& piece);
    /// Throws when there is no such piece.
    static Task<std::shared_ptr<const Mesh>> Load(const std::string& figure, const std::string& piece);
    /// Waits until it is modelled.
    static std::shared_ptr<const Mesh> Get(const std::string& figure, const std::string& piece);

    /// And what is seen of the mouth when it opens.
    static std::shared_ptr<const Mesh> Eyes(const std::string& figure, Color iris);
    /// What is painted on a head. `face` is one of the figure's `faces`, or empty for one like everybody's.
    static std::shared_ptr<const Texture> Face(const std::string& figure, const std::string& face = "");
    /// A piece as it fits the head with that face: the same mesh when the face changes nothing about it.
    static std::shared_ptr<const Mesh> Fit(const std::string& figure, const std::string& face,
                                           std::shared_ptr<const Mesh> piece);
    static const Skeleton& Bones(const std::string& figure);
};

} // namespace Orvanne::Kestrune
