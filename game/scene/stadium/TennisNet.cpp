#include "game/scene/stadium/TennisNet.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TennisNet> tennisNetType;

const Color white{0.93f, 0.93f, 0.90f};
const Color paint{0.10f, 0.24f, 0.19f};

} // namespace

float TennisNet::HeightAt(float x)
{
    // Almost straight from the strap to the posts, a little slack on the way.
    float way = std::min(std::fabs(x) / PostDistance, 1.0f);
    return MiddleHeight + (PostHeight - MiddleHeight) * (0.75f * way + 0.25f * way * way);
}

void TennisNet::Build()
{
    auto cords = std::make_shared<Mesh>();
    auto solid = std::make_shared<Mesh>();
    MeshBuilder net(*cords);
    MeshBuilder builder(*solid);
    constexpr int pieces = 16;
    constexpr float band = 0.06f;
    for (int i = 0; i < pieces; ++i) {
        float left = PostDistance * (static_cast<float>(i) * 2.0f / pieces - 1.0f);
        float right = PostDistance * (static_cast<float>(i + 1) * 2.0f / pieces - 1.0f);
        float leftTop = HeightAt(left);
        float rightTop = HeightAt(right);
        constexpr float meshes = 1.0f / (16.0f * 0.045f); // of the texture in a metre
        net.Quad({left, 0.02f, 0}, {left, leftTop - band, 0}, {right, rightTop - band, 0}, {right, 0.02f, 0},
                 {left * meshes, 0.0f, (right - left) * meshes, leftTop * meshes});
        // The band is folded over the cord: a thin roof with two sides.
        builder.SetColor(white);
        for (float side : {-1.0f, 1.0f}) {
            Vector3 low{0.0f, -band, 0.012f * side};
            Vector3 a = side < 0 ? Vector3{left, leftTop, 0} : Vector3{right, rightTop, 0};
            Vector3 b = side < 0 ? Vector3{right, rightTop, 0} : Vector3{left, leftTop, 0};
            builder.Quad(a + low, a, b, b + low);
        }
    }
    builder.Box({-0.025f, 0.0f, -0.015f}, {0.025f, MiddleHeight + 0.005f, 0.015f});
    for (float side : {-1.0f, 1.0f}) {
        builder.SetColor(paint);
        builder.Rod({PostDistance * side, 0.0f, 0.0f}, {PostDistance * side, PostHeight + 0.02f, 0.0f}, 0.045f, 12);
        builder.SetColor(white * 0.8f);
        builder.Ball({PostDistance * side, PostHeight + 0.03f, 0.0f}, {0.048f, 0.03f, 0.048f}, 6);
    }
    Show(std::move(solid), {SceneryMaterials::Plain()}).SetFixed(true);
    Show(std::move(cords), {SceneryMaterials::Netting()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
