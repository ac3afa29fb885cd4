#include "game/scene/crowd/SpectatorPicture.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/ProcessState.h"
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
        bool stands = false;
        static void Describe(Fields& fields) { fields("turns", &Pose::turns)("stands", &Pose::stands); }
    };
    std::map<std::string, Pose> poses;
    /// How one sits while he watches: each person in his own way.
    std::vector<std::string> sitting;
    /// By figure: what may be on a head, and on a body. Each is one of several ways, and lists pieces.
    std::map<std::string, std::vector<std::vector<std::string>>> heads, outfits;
    std::vector<Color> skins, hairs, clothes, trousers;

    static void Describe(Fields& fields)
    {
        fields("poses", &Plan::poses)("sitting", &Plan::sitting)("heads", &Plan::heads)("outfits", &Plan::outfits);
        fields("skins", &Plan::skins)("hairs", &Plan::hairs)("clothes", &Plan::clothes)("trousers", &Plan::trousers);
    }
};

/// In the order in which the shader counts them.
struct Moment
{
    /// Empty for his own way to sit.
    std::string_view pose;
    /// Degrees to the right.
    float look = 0.0f;
};
constexpr Moment Moments[SpectatorPicture::Poses] = {{"", -56.0f},      {"", -28.0f}, {""},           {"", 28.0f},
                                                     {"", 56.0f},       {"clapping"}, {"handsApart"}, {"standing"},
                                                     {"standingApart"}, {"cheering"}, {"sighing"}};

struct Person
{
    std::string figure;
    /// With their two colours.
    std::map<std::string, std::array<Color, 2>> pieces;
};

/// Each number wears another colour.
Person Invent(const Plan& plan, int number, UniformRandom& random)
{
    auto pick = [&](const auto& list) -> const auto&
    {
        return list[static_cast<size_t>(random.Range(0, static_cast<int>(list.size())))];
    };
    Person person{random.Value() < 0.5f ? "woman" : "man", {}};
    Color skin = pick(plan.skins);
    Color hair = pick(plan.hairs);
    Color trousers = pick(plan.trousers);
    Color cloth = plan.clothes.at(static_cast<size_t>(number) % plan.clothes.size());
    Color trim = random.Value() < 0.5f ? cloth * 0.55f : Lerp(cloth, Color::White(), 0.5f);
    for (const char* piece : {"arms", "hands"}) {
        person.pieces[piece] = {skin, skin};
    }
    person.pieces["head"] = {skin, hair};
    person.pieces["shoes"] = {trousers * 0.5f, Color::White()};
    for (const std::string& piece : pick(plan.heads.at(person.figure))) {
        person.pieces[piece] = piece == "cap" ? std::array{trim, trim} : std::array{hair, hair};
    }
    for (const std::string& piece : pick(plan.outfits.at(person.figure))) {
        bool isBelow = piece == "trousers" || piece == "shorts";
        person.pieces[piece] = piece == "legs" ? std::array{skin, skin}
                               : isBelow       ? std::array{trousers, trousers}
                                               : std::array{cloth, trim};
    }
    return person;
}

/// At a distance all of them are brown.
const std::shared_ptr<const Mesh>& Eyes(const std::string& figure)
{
    static ProcessState<std::map<std::string, std::shared_ptr<const Mesh>>> eyes;
    std::shared_ptr<const Mesh>& found = (*eyes)[figure];
    if (!found) {
        found = FigureMeshes::Eyes(figure, {0.25f, 0.15f, 0.1f});
    }
    return found;
}

/// With the head turned, and a little of the rest.
std::array<Quaternion, HumanBoneCount> TurnsOf(const Plan::Pose& pose, float look)
{
    std::array<Quaternion, HumanBoneCount> turns;
    for (auto [bone, angles] : pose.turns) {
        turns[static_cast<size_t>(bone)] = Quaternion::Euler(angles);
    }
    for (auto [bone, share] : {std::pair{HumanBone::Chest, 0.2f}, {HumanBone::Neck, 0.3f}, {HumanBone::Head, 0.5f}}) {
        Quaternion& turn = turns[static_cast<size_t>(bone)];
        turn = Quaternion::Euler(0.0f, look * share, 0.0f) * turn;
    }
    return turns;
}

void Model(const Person& person, const Plan::Pose& pose, float look, SceneObject& place)
{
    static const auto material = std::make_shared<Material>("figurine");
    const Skeleton& skeleton = FigureMeshes::Bones(person.figure);
    std::array<BonePlace, HumanBoneCount> bones;
    Vector3 hips = pose.stands ? skeleton.Offset(HumanBone::Hips) : Vector3{0.0f, 0.56f, -0.1f};
    skeleton.Place(hips, TurnsOf(pose, look), bones);
    auto show = [&](const std::string& piece, std::shared_ptr<const Mesh> mesh,
                    const std::array<Color, 2>& colors) -> SkinnedMeshRenderer& {
        SceneObject& part = SceneObject::Create(piece, &place);
        part.SetLayer(PaintingLayer);
        auto& renderer = part.Add<SkinnedMeshRenderer>();
        renderer.SetMesh(std::move(mesh));
        renderer.SetPose(bones);
        renderer.SetMaterial(material);
        renderer.SetCastsShadows(false);
        renderer.Overrides().SetColor("_Color1", colors[0]);
        renderer.Overrides().SetColor("_Color2", colors[1]);
        return renderer;
    };
    for (const auto& [piece, colors] : person.pieces) {
        auto mesh = FigureMeshes::Get(person.figure, piece);
        SkinnedMeshRenderer& renderer = show(piece, mesh->simpler ? mesh->simpler : mesh, colors);
        if (piece == "head") {
            renderer.Overrides().SetTexture("_MainTex", FigureMeshes::Face(person.figure));
        }
    }
    show("eyes", Eyes(person.figure), {Color::White(), Color::White()});
}

/// A picture on its way.
class Painting
{
public:
    Painting();
    /// Everybody in the next pose. False when there was none left.
    bool PaintNext();
    std::shared_ptr<const Texture> Finished() const;

private:
    using Cells = SpectatorPicture;

    void Place(int cell, SceneObject& group) const;

    Plan _plan = ContentFile("crowd/spectators.json").Read<Plan>();
    std::vector<Person> _people;
    std::shared_ptr<RenderTexture> _picture;
    int _pose = 0;
};

Painting::Painting()
{
    UniformRandom random(7);
    for (int i = 0; i < Cells::People; ++i) {
        _people.push_back(Invent(_plan, i, random));
    }
    constexpr int pixels = 64; // across each person
    _picture = std::make_shared<RenderTexture>(pixels * Cells::Columns, pixels * 15 / 8 * Cells::Rows,
                                               RenderTexture::Content::ColorAndDepth);
}

void Painting::Place(int cell, SceneObject& group) const
{
    auto view = static_cast<float>(cell / Cells::People % Cells::Views);
    const Moment& moment = Moments[cell / Cells::People / Cells::Views];
    const std::string& own = _plan.sitting.at(static_cast<size_t>(cell % Cells::People) % _plan.sitting.size());
    const Plan::Pose& pose = _plan.poses.at(moment.pose.empty() ? own : std::string(moment.pose));
    float room = pose.stands ? 0.0f : view * LegRoom;
    SceneObject& place = SceneObject::Create("Place", &group);
    place.Transform().SetLocalPosition({(static_cast<float>(cell % Cells::Columns) + 0.5f) * Cells::Width - room,
                                        static_cast<float>(cell / Cells::Columns) * Cells::Height + Cells::FeetHeight,
                                        0.0f});
    place.Transform().SetLocalRotation(Quaternion::Euler(0.0f, 180.0f - 45.0f * view, 0.0f));
    place.Transform().SetLocalScale({1.0f, pose.stands ? 1.0f / Cells::StandingStretch : 1.0f, 1.0f});
    Model(_people[static_cast<size_t>(cell % Cells::People)], pose, moment.look, place);
}

bool Painting::PaintNext()
{
    if (_pose == Cells::Poses) {
        return false;
    }
    constexpr int count = Cells::People * Cells::Views;
    SceneObject& group = SceneObject::Create("Painted people");
    for (int i = 0; i < count; ++i) {
        Place(_pose * count + i, group);
    }
    SceneObject& eye = SceneObject::Create("Painter", &group);
    eye.Transform().SetLocalPosition({Cells::Columns * Cells::Width * 0.5f, Cells::Rows * Cells::Height * 0.5f, -5.0f});
    auto& camera = eye.Add<Camera>();
    camera.SetOrthographic(true);
    camera.SetOrthographicSize(Cells::Rows * Cells::Height * 0.5f);
    camera.SetTarget(_picture);
    camera.SetAspect(Cells::Columns * Cells::Width / (Cells::Rows * Cells::Height));
    camera.SetClearMode(_pose == 0 ? Camera::Clear::Color : Camera::Clear::Depth);
    camera.SetClearColor(Color::Clear());
    camera.SetLayerMask(1u << PaintingLayer);
    camera.Render();
    group.Destroy();
    // They go only when the frame ends, and would be painted again with the next ones.
    group.SetActive(false);
    ++_pose;
    return true;
}

/// A copy does without the depth, which takes as much memory as the picture.
std::shared_ptr<const Texture> Painting::Finished() const
{
    auto copy = std::make_shared<RenderTexture>(_picture->Width(), _picture->Height(), RenderTexture::Content::Color,
                                                Texture::Filter::Stepped);
    Painter painter;
    painter.Picture({0.0f, 0.0f, static_cast<float>(copy->Width()), static_cast<float>(copy->Height())}, _picture);
    copy->Paint(painter);
    return copy;
}

std::shared_ptr<const Texture>& Kept()
{
    static ProcessState<std::shared_ptr<const Texture>> picture;
    return *picture;
}

} // namespace

std::shared_ptr<const Texture> SpectatorPicture::Get()
{
    if (!Kept()) {
        Painting painting;
        while (painting.PaintNext()) {
        }
        Kept() = painting.Finished();
    }
    return Kept();
}

Routine SpectatorPicture::Prepare()
{
    if (!Kept() && Graphics::IsOpen()) {
        Painting painting;
        while (painting.PaintNext()) {
            co_await NextFrame();
        }
        Kept() = painting.Finished();
    }
}

} // namespace Orvanne::Kestrune
