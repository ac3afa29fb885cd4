#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<SpriteRenderer> sceneType;

/// One wide and high, looking back along z.
const Mesh& Square()
{
    static const auto square = [] {
        auto mesh = std::make_unique<Mesh>();
        MeshBuilder(*mesh).Quad({-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0});
        mesh->Apply();
        return mesh;
    }();
    return *square;
}

} // namespace

void SpriteRenderer::Created()
{
    SetMaterial(std::make_shared<Material>("unlit", Material::Blend::Transparent));
    Materials()[0]->SetTwoSided(true);
    SetCastsShadows(false);
    SetColor(Orvanne::Color::White());
}

void SpriteRenderer::SetTexture(std::shared_ptr<const Texture> texture)
{
    Overrides().SetTexture("_MainTex", std::move(texture));
}

Bounds SpriteRenderer::WorldBounds() const
{
    return {Transform().Position(), Vector3::One() * (_size.Length() * 0.5f)};
}

void SpriteRenderer::Draw(DrawList& list, const Camera& camera)
{
    const SceneTransform& transform = Transform();
    Quaternion rotation = _facesCamera ? camera.Transform().Rotation() : transform.Rotation();
    list.Add(Square(), Materials(), Matrix4::Place(transform.Position(), rotation, {_size.x, _size.y, 1.0f}),
             &Overrides(), false);
}

} // namespace Orvanne
