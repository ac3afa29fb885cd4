/*
 * Invents the people of the stands from a plan in a content file and builds one of them, in one
 * pose, as skinned meshes below a scene object. The plan is read and the people are drawn when
 * somebody asks for the first time, and both are kept for later calls. `Model` then joins three
 * things: who the person is, the pose that the moment asks of him, and the skeleton of his figure
 * placed in that pose. Each piece of clothing or body becomes a renderer of its own on those same
 * bones.
 */
#include "game/scene/crowd/SpectatorPeople.h"

#include "engine/data/ContentFile.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

// What the content file holds. Names refer to each other here: each entry of `sitting` and each
// pose named in `Moments` must be a key of `poses`, and `heads` and `outfits` need the keys
// "woman" and "man", as they are looked up with `at`, which throws for a missing one.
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
// The index is the pose number that callers pass. Fewer entries than `Poses` would still compile,
// and the rest would silently become sitting and looking ahead.
constexpr Moment Moments[SpectatorPeople::Poses] = {{"", -56.0f},      {"", -28.0f}, {""},           {"", 28.0f},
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
    // An empty list has nothing to give, so each list that is picked from needs at least one
    // entry.
    auto pick = [&](const auto& list) -> const auto&
    {
        return list[static_cast<size_t>(random.Range(0, static_cast<int>(list.size())))];
    };
    // Everybody is drawn from one generator, one after the other. One more draw here, or another
    // order, changes this person and those invented after him.
    Person person{random.Value() < 0.5f ? "woman" : "man", {}};
    Color skin = pick(plan.skins);
    Color hair = pick(plan.hairs);
    Color trousers = pick(plan.trousers);
    // Counted through instead of drawn, so that a colour comes back only when the list is used up:
    // of 10 clothes, number 13 wears the one at 3.
    Color cloth = plan.clothes.at(static_cast<size_t>(number) % plan.clothes.size());
    Color trim = random.Value() < 0.5f ? cloth * 0.55f : Lerp(cloth, Color::White(), 0.5f);
    for (const char* piece : {"arms", "hands"}) {
        person.pieces[piece] = {skin, skin};
    }
    person.pieces["head"] = {skin, hair};
    person.pieces["shoes"] = {trousers * 0.5f, Color::White()};
    for (const std::string& piece : pick(plan.heads.at(person.figure))) {
        // A cap takes the trim of the clothes; whatever else is on a head takes the colour of the
        // hair.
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
    // Kept by figure, so each figure's eyes are made once. A map leaves its entries where they are
    // when another is added, so a reference given out earlier stays valid.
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
    // The shares add up to 1: a look of 56 degrees turns the chest by 11.2, the neck by 16.8 and
    // the head by 28. It is multiplied onto the turn that the pose gave the bone, so the pose has
    // to be filled in first.
    for (auto [bone, share] : {std::pair{HumanBone::Chest, 0.2f}, {HumanBone::Neck, 0.3f}, {HumanBone::Head, 0.5f}}) {
        Quaternion& turn = turns[static_cast<size_t>(bone)];
        turn = Quaternion::Euler(0.0f, look * share, 0.0f) * turn;
    }
    return turns;
}

struct Everybody
{
    // Read before the constructor's body runs, which needs it to invent the people.
    Plan plan = ContentFile("crowd/spectators.json").Read<Plan>();
    std::vector<Person> people;

    Everybody()
    {
        // A fixed seed: the same plan gives the same people each time, whatever the seed of the
        // seats is.
        UniformRandom random(7);
        for (int i = 0; i < SpectatorPeople::Count; ++i) {
            people.push_back(Invent(plan, i, random));
        }
    }
    const Plan::Pose& PoseOf(int person, int pose) const
    {
        // With 5 ways to sit, person 12 has the one at 2.
        const std::string& own = plan.sitting.at(static_cast<size_t>(person) % plan.sitting.size());
        return plan.poses.at(Moments[pose].pose.empty() ? own : std::string(Moments[pose].pose));
    }
};

const Everybody& All()
{
    static ProcessState<std::optional<Everybody>> everybody;
    if (!*everybody) {
        everybody->emplace();
    }
    return **everybody;
}

} // namespace

bool SpectatorPeople::Stands(int pose)
{
    // Person 0 answers for all. For the poses in which each sits in his own way, this holds only
    // as long as the ways in `sitting` agree on `stands`.
    return All().PoseOf(0, pose).stands;
}

std::vector<SkinnedMeshRenderer*> SpectatorPeople::Model(int number, int moment, SceneObject& place, bool isTiny)
{
    // One material for all parts; what differs between them, the two colours and the face, goes
    // into each renderer's overrides.
    static const auto material = std::make_shared<Material>("figurine");
    const Person& person = All().people.at(static_cast<size_t>(number));
    const Plan::Pose& pose = All().PoseOf(number, moment);
    const Skeleton& skeleton = FigureMeshes::Bones(person.figure);
    std::array<BonePlace, HumanBoneCount> bones;
    // Who sits has his hips at a fixed height above the place, whatever his figure; who stands has
    // them where his skeleton does.
    Vector3 hips = pose.stands ? skeleton.Offset(HumanBone::Hips) : Vector3{0.0f, 0.56f, -0.1f};
    skeleton.Place(hips, TurnsOf(pose, Moments[moment].look), bones);
    std::vector<SkinnedMeshRenderer*> parts;
    auto show = [&](const std::string& piece, std::shared_ptr<const Mesh> mesh, const std::array<Color, 2>& colors) {
        // Who sits bends his trousers too much for their simplest form.
        for (bool isBent = piece == "trousers" || piece == "shorts"; isTiny && !isBent && mesh->simpler;) {
            mesh = mesh->simpler;
        }
        auto& renderer = SceneObject::Create(piece, &place).Add<SkinnedMeshRenderer>();
        renderer.SetMesh(std::move(mesh));
        renderer.SetPose(bones);
        renderer.SetMaterial(material);
        renderer.SetCastsShadows(false);
        renderer.Overrides().SetColor("_Color1", colors[0]);
        renderer.Overrides().SetColor("_Color2", colors[1]);
        if (piece == "head") {
            renderer.Overrides().SetTexture("_MainTex", FigureMeshes::Face(person.figure));
        }
        parts.push_back(&renderer);
    };
    for (const auto& [piece, colors] : person.pieces) {
        auto mesh = FigureMeshes::Get(person.figure, piece);
        // Even the larger form starts one step below the full mesh, if there is such a step. From
        // there `isTiny` goes on to the end of the chain, except for trousers and shorts.
        show(piece, mesh->simpler ? mesh->simpler : mesh, colors);
    }
    // Eyes aren't among the pieces. Their brown was given when the mesh was made, so both colours
    // are white here.
    show("eyes", Eyes(person.figure), {Color::White(), Color::White()});
    return parts;
}

} // namespace Orvanne::Kestrune
