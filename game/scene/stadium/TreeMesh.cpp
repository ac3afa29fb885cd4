#include "game/scene/stadium/TreeMesh.h"

namespace Orvanne::Kestrune {

TreeMesh::TreeMesh(std::vector<TreeKind> kinds, int pixels, int seed)
    : _kinds(kinds.size()),
      _material(std::make_shared<Orvanne::Material>("billboard", Orvanne::Material::Blend::Cutout))
{
    Picture picture(pixels * static_cast<int>(_kinds), pixels,
                    {0.20f, 0.28f, 0.13f, 0.0f}); // what is clear still gives its colour to the edges
    auto size = static_cast<float>(pixels);
    for (size_t i = 0; i < _kinds; ++i) {
        PaintTree(picture, {static_cast<float>(i) * size, 0.0f, size, size}, kinds[i], seed + static_cast<int>(i));
        _bands.push_back(Measure(picture, static_cast<int>(i)));
    }
    _material->SetTexture("_MainTex", std::make_shared<Texture>(std::move(picture), Texture::Filter::Stepped));
    _material->SetTwoSided(true);
}

std::array<TreeMesh::Band, TreeMesh::Bands> TreeMesh::Measure(const Picture& picture, int kind)
{
    constexpr float room = 0.02f; // the smaller the picture is shown, the softer its edges
    int size = picture.Height();
    std::array<Band, Bands> bands;
    bands.fill({0.5f, -0.5f});
    for (int y = 0; y < size; ++y) {
        Band& band = bands[static_cast<size_t>(y * Bands / size)];
        for (int x = 0; x < size; ++x) {
            if (picture.Pixel(kind * size + x, y).a > 0.0f) {
                float place = (static_cast<float>(x) + 0.5f) / static_cast<float>(size) - 0.5f;
                band.left = std::max(std::min(band.left, place - room), -0.5f);
                band.right = std::min(std::max(band.right, place + room), 0.5f);
            }
        }
    }
    return bands;
}

void TreeMesh::Add(size_t kind, Vector3 root, float height, float light)
{
    for (size_t i = 0; i < Bands; ++i) {
        Band band = _bands[kind][i];
        if (band.left >= band.right) {
            continue;
        }
        float low = static_cast<float>(i) / Bands;
        float high = static_cast<float>(i + 1) / Bands;
        auto first = static_cast<uint32_t>(_mesh->vertices.size());
        for (Vector2 corner :
             {Vector2{band.left, low}, Vector2{band.left, high}, Vector2{band.right, high}, Vector2{band.right, low}}) {
            _mesh->vertices.push_back(root);
            _mesh->normals.push_back(Vector3::Up());
            _mesh->colors.push_back(Color::White() * light);
            _mesh->uv.push_back({(static_cast<float>(kind) + 0.5f + corner.x) / static_cast<float>(_kinds), corner.y});
            _mesh->uv2.push_back(corner * height);
        }
        _mesh->AddTriangle(first, first + 1, first + 2);
        _mesh->AddTriangle(first, first + 2, first + 3);
    }
    // No triangle has these corners: they tell how much room the tree takes.
    for (float side : {-0.5f, 0.5f}) {
        _mesh->vertices.push_back(root + Vector3{side, 1.0f + side, side} * height);
        _mesh->normals.push_back(Vector3::Up());
        _mesh->colors.push_back(Color::White());
        _mesh->uv.push_back({});
        _mesh->uv2.push_back({});
    }
}

} // namespace Orvanne::Kestrune
