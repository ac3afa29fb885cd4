#include "game/scene/stadium/SpectatorPicture.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

/// How far a person is moved back for each step towards the side view, to have room for the legs; `spectators.glsl`
/// moves the picture forward again.
constexpr float LegRoom = 0.11f;

/// Only the painting camera sees it.
constexpr int PaintingLayer = 30;

struct Plan
{
    struct Pose
    {
        std::map<HumanBone, Vector3> turns;
        static void Describe(Fields& fields) { fields("turns", &Pose::turns); }
    };
    std::vector<Pose> poses;
    std::vector<Color> skins, hairs, clothes, trousers;

    static void Describe(Fields& fields)
    {
        fields("poses", &Plan::poses)("skins", &Plan::skins)("hairs", &Plan::hairs);
        fields("clothes", &Plan::clothes)("trousers", &Plan::trousers);
    }
};

struct Person
{
    std::string figure;
    std::map<std::string, Color> colors;
};

Person Invent(const Plan& plan, UniformRandom& random)
{
    auto pick = [&](const std::vector<Color>& colors) {
        return colors[static_cast<size_t>(random.Range(0, static_cast<int>(colors.size())))];
    };
    bool isWoman = random.Value() < 0.5f;
    Color skin = pick(plan.skins);
    Color hair = pick(plan.hairs);
    Color trousers = pick(plan.trousers);
    return {isWoman ? "woman" : "man",
            {{"arms", skin},
             {"hands", skin},
             {"head", skin},
             {"hair", hair},
             {"trousers", trousers},
             {"shirt", pick(plan.clothes)},
             {"shoes", trousers * 0.5f}}};
}

void Seat(const Person& person, const Plan::Pose& pose, SceneObject& place)
{
    static const auto material = std::make_shared<Material>("figurine");
    const Skeleton& skeleton = FigureMeshes::Bones(person.figure);
    std::array<Quaternion, HumanBoneCount> turns;
    for (auto [bone, angles] : pose.turns) {
        turns[static_cast<size_t>(bone)] = Quaternion::Euler(angles);
    }
    std::array<BonePlace, HumanBoneCount> bones;
    skeleton.Place({0.0f, 0.56f, -0.1f}, turns, bones);
    for (const auto& [piece, color] : person.colors) {
        SceneObject& part = SceneObject::Create(piece, &place);
        part.SetLayer(PaintingLayer);
        auto& renderer = part.Add<SkinnedMeshRenderer>();
        renderer.SetMesh(FigureMeshes::Get(person.figure, piece));
        renderer.SetPose(bones);
        renderer.SetMaterial(material);
        renderer.SetCastsShadows(false);
        renderer.Overrides().SetColor("_Color1", color);
        renderer.Overrides().SetColor("_Color2", color);
    }
}

} // namespace

std::shared_ptr<const Texture> SpectatorPicture::Paint()
{
    Plan plan = ContentFile("crowd/spectators.json").Read<Plan>();
    SceneObject& group = SceneObject::Create("Painted people");
    constexpr int rows = Poses * Views;
    UniformRandom random(7);
    for (int column = 0; column < People; ++column) {
        Person person = Invent(plan, random);
        for (int row = 0; row < rows; ++row) {
            SceneObject& place = SceneObject::Create("Place", &group);
            auto view = static_cast<float>(row % Views);
            place.Transform().SetLocalPosition({(static_cast<float>(column) + 0.5f) * Width - view * LegRoom,
                                                static_cast<float>(row) * Height + FeetHeight, 0.0f});
            place.Transform().SetLocalRotation(Quaternion::Euler(0.0f, 180.0f - 45.0f * view, 0.0f));
            Seat(person, plan.poses.at(static_cast<size_t>(row / Views)), place);
        }
    }

    constexpr int pixels = 64; // across each picture
    auto texture = std::make_shared<RenderTexture>(pixels * People, static_cast<int>(pixels * Height / Width) * rows,
                                                   RenderTexture::Content::ColorAndDepth, Texture::Filter::Stepped);
    SceneObject& eye = SceneObject::Create("Painter", &group);
    eye.Transform().SetLocalPosition({People * Width * 0.5f, rows * Height * 0.5f, -5.0f});
    auto& camera = eye.Add<Camera>();
    camera.SetOrthographic(true);
    camera.SetOrthographicSize(rows * Height * 0.5f);
    camera.SetTarget(texture);
    camera.SetAspect(People * Width / (rows * Height));
    camera.SetClearMode(Camera::Clear::Color);
    camera.SetClearColor(Color::Clear());
    camera.SetLayerMask(1u << PaintingLayer);
    camera.Render();
    group.Destroy();
    return texture;
}

} // namespace Orvanne::Kestrune
