#include "game/match/characters/figure/FigureModeller.h"

#include "engine/data/EnumNames.h"
#include "engine/sculpt/Reduce.h"
#include "engine/sculpt/Seam.h"
#include "game/match/characters/figure/FaceModeller.h"
#include "game/match/characters/figure/FacePaint.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

bool HasSides(const std::string& bone)
{
    return EnumFromName<HumanBone>("Right" + bone).has_value();
}

/// The flesh that a bone carries: a bar from its joint, as thick as most of it.
struct Flesh
{
    HumanBone bone;
    /// From the joint, in the bone's own space.
    Vector3 end;
    float radius;
};

constexpr Flesh Carried[] = {
    {HumanBone::Hips, {0.0f, 0.04f, 0.0f}, 0.120f},
    {HumanBone::Spine, {0.0f, 0.12f, 0.0f}, 0.120f},
    {HumanBone::Chest, {0.0f, 0.17f, 0.0f}, 0.130f},
    {HumanBone::Neck, {0.0f, 0.08f, 0.01f}, 0.055f},
    {HumanBone::Head, {0.0f, 0.13f, 0.02f}, 0.075f},
    {HumanBone::RightShoulder, {0.15f, 0.0f, 0.0f}, 0.045f},
    {HumanBone::RightUpperArm, {0.30f, 0.0f, 0.0f}, 0.045f},
    {HumanBone::RightLowerArm, {0.26f, 0.0f, 0.0f}, 0.035f},
    {HumanBone::RightHand, {0.09f, 0.0f, 0.0f}, 0.025f},
    {HumanBone::RightFingers, {0.045f, 0.0f, 0.0f}, 0.020f},
    {HumanBone::RightFingerTips, {0.045f, 0.0f, 0.0f}, 0.020f},
    {HumanBone::RightThumb, {0.05f, -0.009f, 0.026f}, 0.016f},
    {HumanBone::RightUpperLeg, {0.0f, -0.45f, 0.0f}, 0.075f},
    {HumanBone::RightLowerLeg, {0.0f, -0.44f, 0.0f}, 0.050f},
    {HumanBone::RightFoot, {0.0f, -0.03f, 0.12f}, 0.035f},
    {HumanBone::RightToes, {0.0f, 0.0f, 0.07f}, 0.030f},
};

/// Slanting waves that run into each other, from -1 to 1: so hang cloth and hair.
float Wave(const FigurePlan::Piece& piece, Vector3 point)
{
    return std::sin(piece.foldsToMetre * 2.0f * Pi * Dot(point, piece.foldsAcross) + 2.0f * std::sin(point.y * 17.0f));
}

/// How far strands have come from the crown, in radians, and on which side of it.
Vector2 PlaceOfStrand(Vector3 crown, Vector3 fromHead)
{
    const Vector3 middle{0.0f, 0.12f, 0.0f};
    Vector3 pole = crown.Normalized();
    Vector3 out = (fromHead - middle).Normalized();
    Vector3 right = Vector3::Right();
    Vector3 ahead = Cross(right, pole);
    Vector2 side{Dot(out, right), Dot(out, ahead)};
    float length = std::max(side.Length(), 1e-4f);
    return side * (std::acos(Clamp(Dot(out, pole), -1.0f, 1.0f)) / length);
}

float DistanceToBar(Vector3 point, Vector3 from, Vector3 to)
{
    Vector3 along = to - from;
    return Distance(point, from + along * Clamp01(Dot(point - from, along) / along.SquaredLength()));
}

} // namespace

FigureModeller::FigureModeller(const FigurePlan& plan)
    : _plan(plan), _skeleton(plan.skeleton == "Woman" ? Skeleton::Woman() : Skeleton::Man())
{
}

const BonePlace& FigureModeller::Joint(const std::string& bone, bool isLeft) const
{
    std::string name = HasSides(bone) ? (isLeft ? "Left" : "Right") + bone : bone;
    auto found = EnumFromName<HumanBone>(name);
    if (!found) {
        throw std::runtime_error("A figure has no bone " + bone);
    }
    return _skeleton.BindPose()[static_cast<size_t>(*found)];
}

void FigureModeller::AddShape(Sculpture& sculpture, const FigurePlan::Shape& shape, bool isLeft) const
{
    auto mirrored = [isLeft](Vector3 v) { return isLeft ? Vector3{-v.x, v.y, v.z} : v; };
    const BonePlace& joint = Joint(shape.bone, isLeft);
    if (shape.sections.empty()) {
        Vector3 turn = isLeft ? Vector3{shape.turn.x, -shape.turn.y, -shape.turn.z} : shape.turn;
        Sculpture::Ball ball{joint.Point(mirrored(shape.at)), shape.radii, joint.rotation * Quaternion::Euler(turn)};
        shape.isCut ? sculpture.Cut(ball, shape.melt) : sculpture.Add(ball, shape.melt);
        return;
    }
    Sculpture::Bar bar;
    bar.from = joint.Point(mirrored(shape.start));
    bar.to = Joint(shape.to.empty() ? shape.bone : shape.to, isLeft).position + joint.rotation * mirrored(shape.end);
    bar.isFlat = shape.isFlat;
    Vector3 along = (bar.to - bar.from).Normalized();
    bar.forward = std::fabs(along.z) > 0.8f ? Vector3::Up() : Vector3::Forward();
    // A bar's own side is on the left of who looks along it: outwards is the other way on the right half.
    float outwards = isLeft ? 1.0f : -1.0f;
    for (const auto& numbers : shape.sections) {
        auto at = [&](size_t i) { return i < numbers.size() ? numbers[i] : 0.0f; };
        bar.sections.push_back({at(0), at(1), at(2), at(3) * outwards, at(4)});
    }
    shape.isCut ? sculpture.Cut(std::move(bar), shape.melt) : sculpture.Add(std::move(bar), shape.melt);
}

Sculpture FigureModeller::PutTogether(const std::vector<std::string>& shapes, const FigurePlan::Factors& factors) const
{
    Sculpture sculpture;
    for (const std::string& name : shapes) {
        auto found = _plan.shapes.find(name);
        if (found == _plan.shapes.end()) {
            throw std::runtime_error("A figure has no shape " + name);
        }
        FigurePlan::Shape shape = found->second;
        if (auto factor = factors.find(name); factor != factors.end()) {
            shape.radii = shape.radii * factor->second;
            for (auto& numbers : shape.sections) {
                numbers.at(1) *= factor->second;
                numbers.at(2) *= factor->second;
            }
        }
        AddShape(sculpture, shape, false);
        bool isInTheMiddle = shape.at.x == 0.0f && shape.start.x == 0.0f && shape.end.x == 0.0f;
        if (HasSides(shape.bone) || HasSides(shape.to) || !isInTheMiddle) {
            AddShape(sculpture, shape, true);
        }
    }
    return sculpture;
}

Solid FigureModeller::SolidOf(const FigurePlan::Piece& piece, const FigurePlan::Factors& factors) const
{
    return [this, &piece, sculpture = PutTogether(piece.shapes, factors)](Vector3 point) {
        float distance = sculpture.Distance(point) - piece.grow;
        if (std::fabs(distance) < 0.05f) {
            for (const FigurePlan::Spot& spot : piece.hidden) {
                distance += 0.02f * Nearness(spot, point);
            }
        }
        if (piece.folds > 0.0f && std::fabs(distance) < 0.05f) {
            distance -= piece.folds * Wave(piece, point);
        }
        return distance;
    };
}

Solid FigureModeller::FrameOf(const FigurePlan::Piece& piece) const
{
    return [&piece, frame = PutTogether(piece.within), openings = PutTogether(piece.openings)](Vector3 point) {
        float distance = std::max({piece.above - point.y, point.y - piece.below, -openings.Distance(point)});
        return piece.within.empty() ? distance : std::max(distance, frame.Distance(point));
    };
}

std::shared_ptr<Mesh> FigureModeller::Model(const FigurePlan::Piece& piece) const
{
    Solid solid = SolidOf(piece, {});
    Solid frame = FrameOf(piece);
    // What is cut off later is modelled a little beyond its border.
    Solid block = [&, beyond = piece.detail * 1.5f](Vector3 point) {
        float distance = solid(point);
        return distance > piece.detail * 3.0f ? distance : std::max(distance, frame(point) - beyond);
    };
    Bounds reach = PutTogether(piece.within.empty() ? piece.shapes : piece.within).Reach();
    Vector3 margin = Vector3::One() * (piece.grow + piece.detail * 2.0f);
    Vector3 min = reach.Min() - margin;
    Vector3 max = reach.Max() + margin;
    min.y = std::max(min.y, piece.above - margin.y);
    max.y = std::min(max.y, piece.below + margin.y);
    reach = Bounds::Between(min, max);
    auto importance = [&](Vector3 point) {
        float most = 0.0f;
        for (const FigurePlan::Spot& spot : piece.fine) {
            most = std::max(most, Nearness(spot, point));
        }
        return 1.0f + 30.0f * most;
    };
    Mesh skin =
        Reduce(CutOff(Skin(block, reach, piece.detail), frame), static_cast<size_t>(piece.triangles), importance);
    auto whole = Finish(skin, piece, solid);
    auto simplify = [](const Mesh& finer, int triangles, float importance) {
        return Reduce(finer, static_cast<size_t>(triangles), [importance](Vector3) { return importance; });
    };
    Mesh smallSkin = simplify(skin, piece.triangles / 4, 1.0f);
    auto small = Finish(smallSkin, piece, solid);

    // Where he is tiny, the shape matters less than that knees and elbows have triangles to bend.
    int fewest = std::max(piece.triangles / 16, piece.detail > 0.01f ? 150 : 0);
    Mesh tinySkin = simplify(smallSkin, fewest, 0.1f);
    // So few cut corners: what is worn must stay outside of what it covers all the same.
    FigurePlan::Piece thick = piece;
    bool isWorn = !piece.isFace && (piece.hem > 0.0f || !piece.within.empty());
    thick.grow += isWorn ? 0.01f : 0.0f;
    thick.hem = 0.0f;
    small->simpler = Finish(tinySkin, thick, SolidOf(thick, {}));
    whole->simpler = std::move(small);
    return whole;
}

std::shared_ptr<Mesh> FigureModeller::Finish(const Mesh& skin, const FigurePlan::Piece& piece, const Solid& solid) const
{
    auto whole = std::make_shared<Mesh>(skin);
    for (size_t count = 1; count <= piece.trim.size(); ++count) { // one by one: corners stay sharp
        Sculpture trim = PutTogether({piece.trim.begin(), piece.trim.begin() + static_cast<ptrdiff_t>(count)});
        whole = std::make_shared<Mesh>(SplitAlong(*whole, [&trim](Vector3 point) { return trim.Distance(point); }));
    }
    FaceModeller face(piece, _skeleton);
    if (piece.isFace) {
        whole = std::make_shared<Mesh>(face.SplitAlongMouth(*whole));
    }
    Mesh& mesh = *whole;
    Polish(mesh, solid, piece.detail);
    for (size_t i = 0; i < mesh.vertices.size(); ++i) {
        Vector3 vertex = mesh.vertices[i];
        // Less light reaches hollows: what is a little off the surface should be as far from all flesh.
        float open = Clamp01(solid(vertex + mesh.normals[i] * 0.05f) / 0.05f);
        Color color = Color::White() * Lerp(piece.isFace ? 0.75f : 0.55f, 1.0f, open); // friendly, not hollow-eyed
        if (piece.folds > 0.0f && piece.creases == 0.0f) {
            color = color * (0.86f + 0.14f * Wave(piece, vertex)); // it is dark between strands of hair
        }
        if (vertex.y < piece.hangsFrom) {
            color = color * Lerp(1.0f, 0.4f, -mesh.normals[i].y * 3.0f - 1.5f); // one sees into the skirt from below
        }
        for (const FigurePlan::Spot& spot : piece.paint) {
            Color paint = Lerp(Color::White(), spot.color, Nearness(spot, vertex));
            color = {color.r * paint.r, color.g * paint.g, color.b * paint.b};
        }
        color.a = piece.hangsFrom > 0.0f ? 1.0f - Clamp01((piece.hangsFrom - vertex.y) / 0.3f) : 1.0f;
        mesh.colors.push_back(color);
        bool isHair = piece.crown != Vector3::Zero();
        mesh.uv.push_back({isHair ? -1.0f : 0.0f, piece.creases > 0.0f ? -piece.creases : piece.shine});
        if (isHair) {
            mesh.uv2.push_back(PlaceOfStrand(piece.crown, vertex - Joint("Head", false).position));
        }
        if (piece.isFace) {
            mesh.uv2.push_back(FacePaint::PlaceOf(vertex - Joint("Head", false).position));
        }
    }
    FollowBones(mesh, piece);
    if (piece.isFace) {
        face.AddBlink(mesh, _plan.shapes.at(piece.blink));
    }
    AddBuilds(mesh, piece);
    if (piece.hem > 0.0f) {
        Hem(mesh, piece.hem, piece.within.empty());
    }
    if (piece.isFace) {
        face.AddExpressions(mesh);
    }
    if (!piece.trim.empty()) {
        Mark(
            mesh, [trim = PutTogether(piece.trim)](Vector3 point) { return trim.Distance(point); }, 1.0f);
    }
    mesh.Apply();
    return whole;
}

void FigureModeller::AddBuilds(Mesh& mesh, const FigurePlan::Piece& piece) const
{
    for (const auto& [name, factors] : _plan.builds) {
        Solid solid = SolidOf(piece, factors);
        Mesh::BlendShape build{name, std::vector<Vector3>(mesh.vertices.size()), {}};
        for (size_t i = 0; i < mesh.vertices.size(); ++i) {
            Vector3& way = build.vertices[i];
            for (int step = 0; step < 2; ++step) {
                way -= mesh.normals[i] * Clamp(solid(mesh.vertices[i] + way), -0.03f, 0.03f);
            }
        }
        mesh.blendShapes.push_back(std::move(build));
    }
}

float FigureModeller::Nearness(const FigurePlan::Spot& spot, Vector3 point) const
{
    float nearest = 1.0f;
    for (bool isLeft : {false, true}) {
        const BonePlace& joint = Joint(spot.bone, isLeft);
        Vector3 local = joint.rotation.Inverse() * (point - joint.position) -
                        Vector3{isLeft ? -spot.at.x : spot.at.x, spot.at.y, spot.at.z};
        nearest =
            std::min(nearest, Vector3{local.x / spot.radii.x, local.y / spot.radii.y, local.z / spot.radii.z}.Length());
    }
    return (1.0f - nearest * nearest) * (1.0f - nearest * nearest);
}

void FigureModeller::FollowBones(Mesh& mesh, const FigurePlan::Piece& piece) const
{
    for (const BonePlace& place : _skeleton.BindPose()) {
        mesh.bindPoses.push_back(Matrix4::Place(place.position, place.rotation).Inverse());
    }
    if (!piece.bone.empty()) {
        bool hasSides = HasSides(piece.bone);
        for (Vector3 vertex : mesh.vertices) {
            std::string side = hasSides ? (vertex.x < 0.0f ? "Left" : "Right") : "";
            Mesh::BoneWeight whole;
            whole.bones[0] = static_cast<uint8_t>(EnumFromName<HumanBone>(side + piece.bone).value());
            mesh.boneWeights.push_back(whole);
        }
        return;
    }

    struct Bar
    {
        uint8_t bone;
        Vector3 from;
        Vector3 to;
        float radius;
    };
    std::vector<Bar> bars;
    for (const Flesh& flesh : Carried) {
        std::string name = EnumName(flesh.bone);
        const BonePlace& joint = _skeleton.BindPose()[static_cast<size_t>(flesh.bone)];
        bars.push_back({static_cast<uint8_t>(flesh.bone), joint.position, joint.Point(flesh.end), flesh.radius});
        if (name.starts_with("Right")) {
            auto left = EnumFromName<HumanBone>("Left" + name.substr(5)).value();
            const BonePlace& other = _skeleton.BindPose()[static_cast<size_t>(left)];
            bars.push_back({static_cast<uint8_t>(left), other.position,
                            other.Point({-flesh.end.x, flesh.end.y, flesh.end.z}), flesh.radius});
        }
    }
    for (Vector3 vertex : mesh.vertices) {
        std::vector<std::pair<float, uint8_t>> nearest;
        for (const Bar& bar : bars) {
            nearest.emplace_back(DistanceToBar(vertex, bar.from, bar.to) - bar.radius, bar.bone);
        }
        std::partial_sort(nearest.begin(), nearest.begin() + 4, nearest.end());
        Mesh::BoneWeight weight;
        float sum = 0.0f;
        for (int i = 0; i < 4; ++i) {
            float share = std::max(0.0f, 1.0f - (nearest[i].first - nearest[0].first) / piece.softness);
            weight.bones[i] = nearest[i].second;
            weight.weights[i] = share * share;
            sum += weight.weights[i];
        }
        for (float& share : weight.weights) {
            share /= sum;
        }
        mesh.boneWeights.push_back(weight);
    }
}

} // namespace Orvanne::Kestrune
