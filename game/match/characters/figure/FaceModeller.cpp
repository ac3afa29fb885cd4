/*
 * Gives a head mesh its mobile face and builds the eyes, with their glints and the inside of the
 * mouth, as a second mesh. SplitAlongMouth cuts the skin under the mouth line and remembers the
 * vertices between the lips; AddExpressions needs that record and that same mesh to part the lips,
 * and then adds its blend shapes. AddBlink adds one more shape, sized by the vertices present at
 * that time. Places on the face are measured from the head joint, and one half of the mouth line
 * serves both sides.
 */
#include "game/match/characters/figure/FaceModeller.h"

#include "engine/sculpt/Seam.h"

namespace Orvanne::Kestrune {

namespace {

/// The middle of an eyeball lies that far behind its joint.
constexpr float EyeDepth = 0.0065f;
constexpr float EyeRadius = 0.0168f;
/// How far down the lower lip is cut off from the face, in the middle.
constexpr float LipHeight = 0.006f;

// Eases from 0 to 1 with no slope at either end: a quarter of the way gives 0.156, half gives 0.5.
// Callers also pass the bounds in falling order, which turns it round: Smooth(0.065, 0.03, x) is 1
// at 0.03 and 0 at 0.065.
float Smooth(float from, float to, float value)
{
    float part = InverseLerp(from, to, value);
    return part * part * (3.0f - 2.0f * part);
}

/// 1 at the place, falling off to 0.
float Near(Vector3 way, float reach)
{
    // At half the reach this is 0.75, and squared 0.56; from the full reach on it stays 0.
    float rest = Clamp01(1.0f - way.SquaredLength() / (reach * reach));
    return rest * rest;
}

// The normals that the mesh would have with its vertices moved by `ways`. An empty list gives
// those of the mesh at rest. It works on a copy, so the mesh itself keeps its vertices.
std::vector<Vector3> Normals(const Mesh& mesh, const std::vector<Vector3>& ways)
{
    Mesh moved(mesh);
    for (size_t i = 0; i < ways.size(); ++i) {
        moved.vertices[i] += ways[i];
    }
    moved.CalculateNormals();
    return moved.normals;
}

} // namespace

FaceModeller::FaceModeller(const FigurePlan::Piece& head, const Skeleton& skeleton)
    : _head(head), _skeleton(skeleton), _joint(skeleton.BindPose()[static_cast<size_t>(HumanBone::Head)].position)
{
}

// Finds the point of the mouth line at this distance from the middle. The line needs at least two
// points with x growing towards the corner, and `aside` is taken without its sign. With points at
// 0, 0.01 and 0.02, an `aside` of 0.015 lies halfway along the second stretch.
Vector3 FaceModeller::MouthAt(float aside) const
{
    const std::vector<Vector3>& line = _head.mouth;
    size_t next = 1;
    while (next + 1 < line.size() && line[next].x < aside) {
        ++next;
    }
    return Lerp(line[next - 1], line[next], InverseLerp(line[next - 1].x, line[next].x, aside));
}

// A parabola: 1 in the middle, 0.75 halfway to the corner, 0 at the corner and beyond.
float FaceModeller::Openness(float aside) const
{
    float part = aside / _head.mouth.back().x;
    return std::max(1.0f - part * part, 0.0f);
}

float FaceModeller::AboveMouth(Vector3 vertex) const
{
    Vector3 place = vertex - _joint;
    return place.y - MouthAt(std::fabs(place.x)).y;
}

/// Below zero within it. It reaches so far down and past the corners that no triangle spans them.
float FaceModeller::LowerLip(Vector3 vertex) const
{
    Vector3 place = vertex - _joint;
    float above = AboveMouth(vertex);
    // The largest of the four decides, so the result is negative only where all are: below the
    // line, at most 7 mm past the corner, at most 20 mm down, and over 20 mm in front of the
    // joint. The last keeps the back of the head out.
    return std::max({above, std::fabs(place.x) - _head.mouth.back().x - 0.007f, -above - 0.02f, 0.02f - place.z});
}

// The indices it collects belong to the mesh it returns, so the vertices must not be reordered
// before AddExpressions uses them.
Mesh FaceModeller::SplitAlongMouth(const Mesh& skin)
{
    constexpr float lineWidth = 0.0004f;
    Mesh split = SplitAlong(skin, [this](Vector3 vertex) { return LowerLip(vertex); });
    for (uint32_t i = 0; i < split.vertices.size(); ++i) {
        Vector3 place = split.vertices[i] - _joint;
        float aside = std::fabs(place.x);
        // Stopping at 98.5 percent of the width leaves the corners themselves out, so that the
        // lips stay joined there.
        if (place.z > 0.0f && aside < _head.mouth.back().x * 0.985f &&
            std::fabs(AboveMouth(split.vertices[i])) < lineWidth) {
            _betweenLips.insert(i);
        }
    }
    return split;
}

void FaceModeller::AddExpressions(Mesh& mesh) const
{
    // On the line itself height cannot tell the lips apart. Vertices from this index on therefore
    // count as the lower lip, and those in _betweenLips as the upper one.
    size_t lowerLip = Part(
        mesh, [this](Vector3 vertex) { return AboveMouth(vertex); }, _betweenLips);

    // Taken after the lips are parted, so that it has one normal for each vertex of the shapes. A
    // shape stores only the difference from these.
    std::vector<Vector3> still = Normals(mesh, {});
    auto add = [&](const char* name, auto wayOf) {
        Mesh::BlendShape shape{name, {}, {}};
        for (size_t i = 0; i < mesh.vertices.size(); ++i) {
            Vector3 place = mesh.vertices[i] - _joint;
            float side = place.x < 0.0f ? -1.0f : 1.0f;
            bool isUpperLip = _betweenLips.contains(static_cast<uint32_t>(i));
            bool isBelowMouth = i >= lowerLip || (!isUpperLip && AboveMouth(mesh.vertices[i]) < 0.0f);
            // Each expression is written for the positive side only: it gets x without its sign,
            // and the sign is put back on the sideways movement. An outward 0.0055 becomes -0.0055
            // on the other half.
            Vector3 way = wayOf(Vector3{std::fabs(place.x), place.y, place.z}, isBelowMouth);
            shape.vertices.push_back({way.x * side, way.y, way.z});
        }
        shape.normals = Normals(mesh, shape.vertices);
        for (size_t i = 0; i < still.size(); ++i) {
            shape.normals[i] -= still[i];
        }
        mesh.blendShapes.push_back(std::move(shape));
    };

    Vector3 corner = _head.mouth.back();
    corner.z += 0.008f;
    add("smile", [&](Vector3 place, bool) {
        Vector3 cheek = corner + Vector3{0.014f, 0.032f, -0.004f};
        // The whole mouth grows wider, not only its corners.
        return Vector3{0.0055f, 0.0075f, -0.0018f} * Near(place - corner, 0.024f) +
               Vector3{0.0015f, 0.0035f, 0.004f} * Near(place - cheek, 0.027f);
    });
    add("open", [&](Vector3 place, bool isBelowMouth) {
        constexpr float angle = 0.17f; // of the jaw
        const Vector3 jaw{0.0f, 0.045f, -0.005f};
        Vector3 line = MouthAt(place.x);
        float below = line.y - place.y;
        float lip = LipHeight * Openness(place.x);
        // The root makes the open mouth an ellipse instead of a parabola: halfway to the corner it
        // still opens by 0.87.
        float open = std::sqrt(Openness(place.x));
        if (!isBelowMouth) { // the upper lip follows a little
            return Vector3{0.0f, 0.0016f, 0.0f} * (open * Near(place - line, 0.016f));
        }
        float cheek = std::max(place.x - corner.x, 0.0f);
        // The edge of the lip follows the jaw by `open`, skin further down follows it fully. Past
        // the corner the change is spread over a longer way, so that the cheek stretches gently.
        float share = LerpUnclamped(open, 1.0f, Smooth(lip, 0.02f + cheek, below));
        // Fades the movement out towards the back of the head and down towards the neck.
        share *= Smooth(0.0f, 0.05f, place.z) * Smooth(-0.075f, -0.03f, place.y + (0.06f - place.z) * 0.3f);
        Vector3 out = place - jaw;
        // A small turn about the jaw's joint, taken as a straight step. A point 0.1 below and 0.1
        // in front of it moves 17 mm down and 17 mm back.
        return Vector3{0.0f, -out.z, out.y} * (angle * share);
    });

    const Vector3 eye = _skeleton.BindPose()[static_cast<size_t>(HumanBone::RightEye)].position - _joint;
    auto brow = [&](Vector3 place) {
        // The band is centred 24 mm above the eye and falls off about twice as slowly upwards as
        // downwards, which keeps the movement away from the eyelid.
        float above = (place.y - eye.y - 0.024f) / (place.y > eye.y + 0.024f ? 0.026f : 0.0125f);
        return Smooth(0.0f, 0.05f, place.z) * std::exp(-above * above);
    };
    add("brows", [&](Vector3 place, bool) {
        return Vector3{0.0f, 0.0055f, 0.0f} * (brow(place) * Smooth(0.065f, 0.03f, place.x));
    });
    add("worry", [&](Vector3 place, bool) {
        float inner = Smooth(eye.x + 0.012f, eye.x - 0.02f, place.x);
        float outer = Smooth(eye.x - 0.004f, eye.x + 0.014f, place.x) * Smooth(0.07f, 0.05f, place.x);
        // The inner end rises and the outer end sinks. The sideways part fades to nothing at the
        // middle of the face, where the two mirrored halves would otherwise pull apart.
        return (Vector3{0.0012f * Smooth(0.0f, 0.012f, place.x), 0.0055f, 0.0f} * inner -
                Vector3{0.0f, 0.0025f, 0.0f} * outer) *
               brow(place);
    });
}

// Closes both eyes in a single shape. The opening must have a first section with at least three
// values, or `at` throws. Vertices away from the eyes keep a zero offset.
void FaceModeller::AddBlink(Mesh& mesh, const FigurePlan::Shape& opening) const
{
    constexpr float lid = 0.011f; // skin above the opening that is drawn down with its edge
    float width = opening.sections.at(0).at(1) * 1.1f;
    float height = opening.sections.at(0).at(2);
    Mesh::BlendShape blink{"blink", std::vector<Vector3>(mesh.vertices.size()), {}};
    for (bool isLeft : {false, true}) {
        Vector3 middle = _joint + Vector3{isLeft ? -opening.start.x : opening.start.x, opening.start.y, 0.0f};
        HumanBone bone = isLeft ? HumanBone::LeftEye : HumanBone::RightEye;
        Vector3 eye = _skeleton.BindPose()[static_cast<size_t>(bone)].position - Vector3::Forward() * EyeDepth;
        for (size_t i = 0; i < mesh.vertices.size(); ++i) {
            Vector3 vertex = mesh.vertices[i];
            float aside = (vertex.x - middle.x) / width;
            float above = vertex.y - middle.y;
            // Leaves out what lies behind the middle of the eyeball, beside the opening, at or
            // below its lower edge, or above the skin that is drawn down.
            if (vertex.z < eye.z || std::fabs(aside) >= 1.0f || above <= -height || above >= height + lid) {
                continue;
            }
            // All of the opening closes downwards; further up the skin follows less and less.
            float way = above < height ? above + height : 2.0f * height * (1.0f - (above - height) / lid);
            // Inside the opening `way` is the distance to the lower edge, so all of it lands
            // there; at the top of the lid it has shrunk to 0. The fourth power keeps this nearly
            // whole over the width, 0.94 at the halfway point, and lets it go to 0 at the ends.
            Vector3 closed = vertex - Vector3::Up() * (way * (1.0f - aside * aside * aside * aside));
            // The lid slides over the eyeball instead of through it.
            constexpr float reach = EyeRadius + 0.0042f;
            Vector3 out = closed - eye;
            // The square of how far the lid's sphere stands out at this x and y. Outside the
            // sphere it is negative, hence the limit at 0 before the root. The vertex is only ever
            // pushed forward.
            float front = reach * reach - out.x * out.x - out.y * out.y;
            closed.z = std::max(closed.z, eye.z + std::sqrt(std::max(front, 0.0f)));
            blink.vertices[i] = closed - vertex;
        }
    }
    mesh.blendShapes.push_back(std::move(blink));
}

// Builds both eyeballs in one mesh and calls itself with half the sides for the simpler versions:
// 16 leads to 8 and then 4. The last has neither glints nor mouth and ends the chain.
std::shared_ptr<Mesh> FaceModeller::ModelEyes(Color iris, int sides) const
{
    struct Ring
    {
        float angle; // from where the eye looks
        Color color;
    };
    const Color white{0.84f, 0.83f, 0.81f};
    const Color black{0.03f, 0.03f, 0.03f};
    // Colours blend between rings, so two rings close together, as at 15 and 15.5 degrees, make a
    // sharp edge. Beyond 100 degrees the ball stays open at the back.
    const Ring rings[] = {{0, black},         {15, black}, {15.5f, iris * 0.8f}, {31, iris},
                          {38, iris * 0.35f}, {40, white}, {60, white},          {100, white * 0.7f}};
    auto mesh = std::make_shared<Mesh>();
    for (HumanBone bone : {HumanBone::LeftEye, HumanBone::RightEye}) {
        Vector3 center = _skeleton.BindPose()[static_cast<size_t>(bone)].position - Vector3::Forward() * EyeDepth;
        auto first = static_cast<uint32_t>(mesh->vertices.size());
        for (const Ring& ring : rings) {
            // The last vertex of a ring repeats the place of the first, so the strips below need
            // no wrap-around; a ring therefore takes `sides + 1` vertices.
            for (int i = 0; i <= sides; ++i) {
                Vector3 out = Quaternion::AngleAxis(360.0f * static_cast<float>(i) / sides, Vector3::Forward()) *
                              Quaternion::AngleAxis(ring.angle, Vector3::Up()) * Vector3::Forward();
                mesh->vertices.push_back(center + out * EyeRadius);
                mesh->normals.push_back(out);
                // The upper lid throws a shadow.
                mesh->colors.push_back(ring.color * (1.0f - 0.45f * Clamp01(out.y * 2.5f - 0.25f)));
                mesh->uv.push_back({0.0f, 0.5f}); // they glisten
                Mesh::BoneWeight whole;
                whole.bones[0] = static_cast<uint8_t>(bone);
                mesh->boneWeights.push_back(whole);
            }
        }
        for (uint32_t ring = 0; ring + 1 < std::size(rings); ++ring) {
            for (int i = 0; i < sides; ++i) {
                uint32_t a = first + ring * static_cast<uint32_t>(sides + 1) + static_cast<uint32_t>(i);
                uint32_t b = a + static_cast<uint32_t>(sides + 1);
                mesh->AddTriangle(a, b, a + 1);
                mesh->AddTriangle(a + 1, b, b + 1);
            }
        }
    }
    constexpr int fewest = 4;
    if (sides > fewest) {
        AddGlints(*mesh);
        AddMouth(*mesh);
        mesh->simpler = ModelEyes(iris, sides / 2);
    }
    // One for each bone of the skeleton, in its order, because the weights name bones by their
    // HumanBone number.
    for (const BonePlace& place : _skeleton.BindPose()) {
        mesh->bindPoses.push_back(Matrix4::Place(place.position, place.rotation).Inverse());
    }
    mesh->Apply();
    return mesh;
}

// Adds a small white disc to each eye, tied to that eye's bone so that it turns along with it.
void FaceModeller::AddGlints(Mesh& mesh) const
{
    constexpr int corners = 8;
    constexpr float radius = 0.0027f;
    for (HumanBone bone : {HumanBone::LeftEye, HumanBone::RightEye}) {
        Vector3 center = _skeleton.BindPose()[static_cast<size_t>(bone)].position - Vector3::Forward() * EyeDepth;
        Quaternion turn = Quaternion::Euler(-6.0f, 14.0f, 0.0f); // up, and on the same side in both
        auto middle = static_cast<uint32_t>(mesh.vertices.size());
        for (int i = 0; i <= corners; ++i) {
            float angle = 2.0f * Pi * static_cast<float>(i) / corners;
            Vector3 aside = i > 0 ? Vector3{std::cos(angle), std::sin(angle), 0.0f} * radius : Vector3::Zero();
            // Lifted 0.2 mm off the eyeball, so that the two surfaces do not fight for the same
            // depth.
            mesh.vertices.push_back(center + turn * (aside + Vector3::Forward() * (EyeRadius + 0.0002f)));
            mesh.normals.push_back(turn * Vector3::Forward());
            mesh.colors.push_back(Color::White());
            mesh.uv.push_back({0.0f, 1.0f});
            Mesh::BoneWeight whole;
            whole.bones[0] = static_cast<uint8_t>(bone);
            mesh.boneWeights.push_back(whole);
        }
        for (uint32_t i = 1; i <= corners; ++i) {
            // The remainder closes the fan: after corner 8 comes corner 1 again.
            mesh.AddTriangle(middle, middle + i, middle + i % corners + 1);
        }
    }
}

// Hangs a curved sheet with teeth, dark and tongue behind the lips. It is tied to the head bone
// alone, so it stays in place while the lower lip moves away from it.
void FaceModeller::AddMouth(Mesh& mesh) const
{
    struct Row
    {
        float above; // the line between the lips, in metres
        float behind;
        Color color;
    };
    const Color teeth{0.88f, 0.86f, 0.82f};
    const Color dark{0.16f, 0.05f, 0.05f};
    const Color tongue{0.5f, 0.2f, 0.19f};
    // The second and third rows are only 0.2 mm apart in height, which gives the teeth a hard
    // lower edge.
    const Row rows[] = {{0.0065f, 0.0f, teeth * 0.7f}, {-0.0028f, 0.0f, teeth},   {-0.003f, 0.0015f, dark},
                        {-0.008f, 0.006f, dark},       {-0.012f, 0.007f, tongue}, {-0.022f, 0.016f, tongue * 0.7f}};
    constexpr int columns = 10;
    auto first = static_cast<uint32_t>(mesh.vertices.size());
    for (const Row& row : rows) {
        for (int column = 0; column <= columns; ++column) {
            // Runs from -1 at one corner over 0 at column 5 to 1 at the other. Its square bends
            // the sheet back by up to 5 mm at the ends.
            float part = 2.0f * static_cast<float>(column) / columns - 1.0f;
            float aside = part * _head.mouth.back().x * 0.95f;
            Vector3 line = MouthAt(std::fabs(aside));
            mesh.vertices.push_back(_joint +
                                    Vector3{aside, line.y + row.above, line.z - row.behind - 0.005f * part * part});
            mesh.normals.push_back(Vector3{part * 0.7f, 0.0f, 1.0f}.Normalized());
            mesh.colors.push_back(row.color * (1.0f - 0.6f * part * part)); // less light reaches the corners
            mesh.uv.push_back({0.0f, 0.2f});
            Mesh::BoneWeight whole;
            whole.bones[0] = static_cast<uint8_t>(HumanBone::Head);
            mesh.boneWeights.push_back(whole);
        }
    }
    for (uint32_t row = 0; row + 1 < std::size(rows); ++row) {
        for (uint32_t i = 0; i < columns; ++i) {
            uint32_t a = first + row * (columns + 1) + i;
            uint32_t b = a + columns + 1;
            mesh.AddTriangle(a, b, a + 1);
            mesh.AddTriangle(a + 1, b, b + 1);
        }
    }
}

} // namespace Orvanne::Kestrune
