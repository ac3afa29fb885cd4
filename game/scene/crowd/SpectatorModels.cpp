/*
 * Prepares solid spectators for drawing in large numbers. Each person is built from the parts of a
 * match figure; colours and triangles are kept once, while the corners of every pose are baked
 * into a texture that the shader reads. Corners are numbered through all people, and this number
 * links a crowd mesh to the texture. The models are made once, on first use, and the figures they
 * came from are thrown away.
 */
#include "game/scene/crowd/SpectatorModels.h"

#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int PlacesWidth = 1024;

/// Two pixels: where a corner is, by the coarser and the finer half of each number, and in the rest where it faces.
/// `spectatormodels.glsl` reads it.
void WriteCorner(uint8_t* pixels, Vector3 place, Vector3 normal)
{
    // Covers -2 to 2 metres sideways and in depth, and -1 to 3 in height; what lies beyond is
    // clamped.
    const float shares[] = {(place.x + 2.0f) / 4.0f, (place.y + 1.0f) / 4.0f, (place.z + 2.0f) / 4.0f};
    for (int i = 0; i < 3; ++i) {
        // A height of 1 gives a share of 0.5, so 32768, stored as 128 and 0. One byte alone would
        // leave steps of more than a centimetre.
        auto whole = static_cast<int>(std::lround(Clamp01(shares[i]) * 65535.0f));
        pixels[i] = static_cast<uint8_t>(whole / 256);
        pixels[i + 4] = static_cast<uint8_t>(whole % 256);
    }
    auto toByte = [](float share) { return static_cast<uint8_t>(std::lround(Clamp01(share) * 255.0f)); };
    // The direction is kept as a turn about the upright axis and, in byte 7, as its height.
    pixels[3] = toByte(std::atan2(normal.x, normal.z) / (2.0f * Pi) + 0.5f);
    pixels[7] = toByte(normal.y * 0.5f + 0.5f);
}

} // namespace

const SpectatorModels& SpectatorModels::Get()
{
    static ProcessState<std::unique_ptr<const SpectatorModels>> models;
    if (!*models) {
        models->reset(new SpectatorModels());
    }
    return **models;
}

SpectatorModels::SpectatorModels()
{
    SceneObject& group = SceneObject::Create("Modelled people");
    // The first round only counts and colours. The number of all corners must be known before
    // places are written, because it sets the texture's size and the distance between poses.
    for (int person = 0; person < SpectatorPeople::Count; ++person) {
        _bodies[static_cast<size_t>(person)].first = _cornerCount;
        SceneObject& place = SceneObject::Create("Place", &group);
        for (SkinnedMeshRenderer* part : SpectatorPeople::Model(person, 0, place, true)) {
            Dress(*part, _bodies[static_cast<size_t>(person)]);
        }
        _cornerCount += _bodies[static_cast<size_t>(person)].colors.size();
    }
    // Two pixels for each corner in each pose, rounded up to full rows: 3000 pixels need 3 rows of
    // 1024. The even width keeps both pixels of a corner in one row.
    int pixels = static_cast<int>(_cornerCount) * 2 * SpectatorPeople::Poses;
    Picture places(PlacesWidth, (pixels + PlacesWidth - 1) / PlacesWidth);
    Mesh posed;
    for (int person = 0; person < SpectatorPeople::Count; ++person) {
        for (int pose = 0; pose < SpectatorPeople::Poses; ++pose) {
            // Poses lie one after the other, each with all people in it. Parts must come in the
            // same order and with as many corners as in the first round, or places and colours no
            // longer belong together.
            size_t corner = _bodies[static_cast<size_t>(person)].first + static_cast<size_t>(pose) * _cornerCount;
            SceneObject& place = SceneObject::Create("Place", &group);
            for (SkinnedMeshRenderer* part : SpectatorPeople::Model(person, pose, place, true)) {
                part->Bake(posed);
                for (size_t i = 0; i < posed.vertices.size(); ++i) {
                    // Eight bytes are the two pixels of one corner.
                    WriteCorner(places.Bytes() + corner++ * 8, posed.vertices[i], posed.normals[i]);
                }
            }
        }
    }
    group.Destroy();
    group.SetActive(false); // it goes only when the frame ends, and would be drawn
    // Neighbouring pixels belong to different corners or are halves of a number, so they must not
    // be blended.
    _places = std::make_shared<Texture>(std::move(places), Texture::Filter::Point);
    PaintFaces();
}

void SpectatorModels::Dress(const SkinnedMeshRenderer& part, Body& body)
{
    const Mesh& mesh = *part.Mesh();
    // A body has several parts, and each continues the numbering of the one before.
    auto first = static_cast<uint32_t>(body.colors.size());
    // Men's faces are painted in the left half.
    const Texture* face = part.Overrides().GetTexture("_MainTex").get();
    float side = face == FigureMeshes::Face("woman").get() ? 0.5f : 0.0f;
    for (size_t i = 0; i < mesh.vertices.size(); ++i) {
        // The first texture coordinate picks which of the part's two colours a corner has.
        Color color = part.Overrides().GetColor(mesh.uv[i].x > 0.5f ? "_Color2" : "_Color1");
        Color shade = i < mesh.colors.size() ? mesh.colors[i] : Color::White();
        body.colors.push_back({color.r * shade.r, color.g * shade.g, color.b * shade.b});
        // A face coordinate of 0.4 becomes 0.2 for a man and 0.7 for a woman; clamping keeps it
        // within its half. -1 marks corners without a face.
        body.paint.push_back(face ? Vector2{Clamp01(mesh.uv2[i].x) * 0.5f + side, mesh.uv2[i].y}
                                  : Vector2{-1.0f, 0.0f});
    }
    for (uint32_t corner : mesh.submeshes.at(0)) {
        body.triangles.push_back(first + corner);
    }
}

void SpectatorModels::PaintFaces()
{
    const Picture& man = FigureMeshes::Face("man")->Pixels();
    const Picture& woman = FigureMeshes::Face("woman")->Pixels();
    // The man's picture sets the size, and the woman's is read at the same pixels, so it must be
    // at least as large.
    Picture faces(man.Width() * 2, man.Height());
    for (int y = 0; y < man.Height(); ++y) {
        for (int x = 0; x < man.Width(); ++x) {
            faces.SetPixel(x, y, man.Pixel(x, y));
            faces.SetPixel(x + man.Width(), y, woman.Pixel(x, y));
        }
    }
    _faces = std::make_shared<Texture>(std::move(faces));
}

} // namespace Orvanne::Kestrune
