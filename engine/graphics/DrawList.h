#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

#include <span>

namespace Orvanne {

class Camera;

/// What one picture is made of. Meshes and materials are only pointed at: they must live until it is drawn.
class DrawList
{
public:
    struct Item
    {
        const Mesh* mesh;
        const Material* material;
        const ShaderValues* overrides;
        Matrix4 place;
        uint32_t submesh;
        /// Where its bones begin in `Bones()`.
        uint32_t firstBone;
        uint32_t boneCount;
        float distance;
        bool receivesShadows;
        /// No shadow of anything that moves reaches it.
        bool isFarFromMoving;
        /// So near that its kept picture has too few pixels.
        bool isClose;
    };

    /// Shadows of what the camera sees do with simpler meshes.
    explicit DrawList(const Camera* camera = nullptr, bool isForShadows = false)
        : _camera(camera), _isForShadows(isForShadows)
    {
    }

    /// How many metres the picture shows from bottom to top at that place.
    static float PictureHeight(const Camera& camera, Vector3 place);
    /// The mesh itself or its simpler form, by how large it appears from that place.
    const Mesh& Suited(const Mesh& mesh, Vector3 place) const;

    /// All submeshes, each with its own material or the last one.
    void Add(const Mesh& mesh, std::span<const std::shared_ptr<Material>> materials, const Matrix4& place,
             const ShaderValues* overrides = nullptr, bool receivesShadows = true, std::span<const Matrix4> bones = {});
    std::vector<Item>& Items() { return _items; }
    const std::vector<Item>& Items() const { return _items; }
    const std::vector<Matrix4>& Bones() const { return _bones; }

private:
    const Camera* _camera;
    bool _isForShadows;
    std::vector<Item> _items;
    std::vector<Matrix4> _bones;
};

} // namespace Orvanne
