/*
 * Turns a description of clothes, a racket or a face into a square picture with a clear ground.
 * OfGear and OfFace fill in the description, Key writes it as text, and Take builds a small scene
 * from it. Take poses and turns the subject, fits a camera around it and renders it before black
 * and before white. Cut works out colour and cover from these two, and Bleed colours the clear
 * pixels. Render settings are global, so StudioLight changes them only for the time of the
 * rendering.
 */
#include "game/ui/look/ModelPicture.h"

#include "engine/data/Format.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/data/profile/CharacterParams.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/match/characters/Racket.h"
#include "game/match/characters/figure/BodyPiece.h"
#include "game/match/characters/figure/FigureMaterial.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

/// Only the camera of the picture sees it.
constexpr int PictureLayer = 30;
/// Each pixel is the mean of so many, across and down.
constexpr int Fineness = 2;

// Names that are compared with those of pieces and parts: a part called "head" gets the face
// texture and the smile.
constexpr const char* Eyes = "eyes";
constexpr const char* Head = "head";

/// How the subject stands before the camera, in degrees.
struct Stand
{
    /// Around its own height: 180 looks into the camera.
    float turn = 180.0f;
    /// Its top comes nearer.
    float nod = 0.0f;
    /// To the left.
    float lean = 0.0f;
};

// Bodies are turned 18 to 66 degrees past the straight look into the camera, so they are seen a
// little from the side.
Stand StandFor(ModelPicture::View view)
{
    using enum ModelPicture::View;
    switch (view) {
    case Face:
        return {.turn = 198.0f};
    case Racket:
        return {.turn = 25.0f, .lean = 35.0f};
    case Top:
        return {.turn = 202.0f};
    case Bottom:
        return {.turn = 205.0f};
    case Shoe:
        return {.turn = 246.0f, .nod = 24.0f};
    case Headband:
        return {.turn = 205.0f, .nod = 16.0f};
    case Armband:
        return {.turn = 200.0f, .nod = 20.0f, .lean = -20.0f};
    }
    return {};
}

/// Out of every picture.
constexpr Vector3 FarAway{0.0f, -1000.0f, 0.0f};

// Gives the place of each bone for a figure that stands with its arms down. What the view leaves
// out is not removed from the mesh but moved far below with its bones.
std::array<BonePlace, HumanBoneCount> PoseFor(ModelPicture::View view, const std::string& figure)
{
    const Skeleton& skeleton = FigureMeshes::Bones(figure);
    std::array<Quaternion, HumanBoneCount> turns;
    // Shoulders hang, sleeves are seen.
    float down = view == ModelPicture::View::Top ? 50.0f : 76.0f;
    // The two arms turn by opposite angles, since they mirror each other.
    turns[static_cast<size_t>(HumanBone::LeftUpperArm)] = Quaternion::AngleAxis(down, Vector3::Forward());
    turns[static_cast<size_t>(HumanBone::RightUpperArm)] = Quaternion::AngleAxis(-down, Vector3::Forward());
    std::array<BonePlace, HumanBoneCount> pose;
    skeleton.Place(skeleton.Offset(HumanBone::Hips), turns, pose);
    // Of a pair one is enough.
    HumanBones hidden =
        view == ModelPicture::View::Shoe      ? HumanBonesFrom(HumanBone::RightUpperLeg, HumanBone::RightToes)
        : view == ModelPicture::View::Armband ? HumanBonesFrom(HumanBone::LeftShoulder, HumanBone::LeftGrip)
                                              : 0;
    // Has to follow Place, which fills in the positions.
    ForEachBone(hidden, [&](auto bone) { pose[static_cast<size_t>(bone)].position += FarAway; });
    return pose;
}

// Collects the points that the camera is fitted around, after the turn of the subject.
void Add(std::vector<Vector3>& points, const Mesh& mesh, const SceneTransform& place)
{
    for (Vector3 vertex : mesh.vertices) {
        Vector3 point = place.TransformPoint(vertex);
        // Leaves out hidden limbs, which would stretch the frame by a thousand units. Half the
        // distance allows for the turn: with the armband's nod and lean of 20 degrees each, -1000
        // becomes about -883, still well below -500.
        if (point.y > FarAway.y * 0.5f) {
            points.push_back(point);
        }
    }
}

/// Steady light from above, the right and the camera, whatever the weather in the club.
class StudioLight
{
public:
    // Keeps the current settings before it replaces them; the destructor puts them back, also when
    // rendering throws.
    explicit StudioLight(SceneObject& studio) : _kept(RenderSettings::Current())
    {
        RenderSettings light;
        light.ambientSky = {0.52f, 0.58f, 0.68f};
        light.ambientEquator = {0.44f, 0.44f, 0.46f};
        light.ambientGround = {0.34f, 0.30f, 0.27f};
        // The camera stands 5 units from the subject, so fog never reaches it.
        light.fogStart = 1000.0f;
        light.fogEnd = 2000.0f;
        RenderSettings::Current() = light;
        // A child of the studio, so it goes when the studio is destroyed.
        SceneObject& lamp = SceneObject::Create("Lamp", &studio);
        lamp.Transform().SetRotation(Quaternion::Euler(42.0f, -46.0f, 0.0f));
        auto& sun = lamp.Add<Light>();
        sun.SetColor({1.0f, 0.96f, 0.88f});
        sun.SetIntensity(1.25f);
    }
    ~StudioLight() { RenderSettings::Current() = std::move(_kept); }
    // A copy would put the old settings back a second time.
    StudioLight(const StudioLight&) = delete;
    StudioLight& operator=(const StudioLight&) = delete;

private:
    RenderSettings _kept;
};

/// Before black a thing is as dark as before white but for what shines through: from both one knows how much that is.
Picture Cut(const Picture& beforeBlack, const Picture& beforeWhite)
{
    Picture cut(ModelPicture::Size, ModelPicture::Size);
    constexpr int samples = Fineness * Fineness;
    for (int y = 0; y < cut.Height(); ++y) {
        for (int x = 0; x < cut.Width(); ++x) {
            int dark[3] = {};
            int through = 0;
            for (int sample = 0; sample < samples; ++sample) {
                int column = x * Fineness + sample % Fineness;
                int row = y * Fineness + sample / Fineness;
                size_t at = (static_cast<size_t>(row) * beforeBlack.Width() + column) * 4;
                for (size_t i = 0; i < 3; ++i) {
                    dark[i] += beforeBlack.Bytes()[at + i];
                }
                // The grounds differ equally in red, green and blue, so green alone tells how much
                // shines through.
                through += beforeWhite.Bytes()[at + 1] - beforeBlack.Bytes()[at + 1];
            }
            // For example, green is 60 before black and 188 before white in all four samples: 4 *
            // 128 shines through, and 1020 - 512 leaves a cover of 508. Clamped, since small
            // differences in rendering could lead out of the range.
            int cover = Clamp(255 * samples - through, 0, 255 * samples);
            uint8_t* pixel = cut.Bytes() + (static_cast<size_t>(y) * cut.Width() + x) * 4;
            for (size_t i = 0; i < 3; ++i) {
                // Before black the colour is already darkened by its cover, and this divides it
                // out again: 240 * 255 / 508 gives 120. Without any cover there is nothing to
                // divide by, and the pixel stays black.
                pixel[i] = static_cast<uint8_t>(cover > 0 ? std::min(dark[i] * 255 / cover, 255) : 0);
            }
            // Back from the sum to one byte: 508 / 4 gives an alpha of 127.
            pixel[3] = static_cast<uint8_t>(cover / samples);
        }
    }
    return cut;
}

/// What shines through takes the colour beside it: smaller versions of the picture mix both.
void Bleed(Picture& picture)
{
    // Goes along each line forwards and then backwards. The first way fills what lies behind a
    // coloured pixel, the second what lies before the first one.
    auto spread = [&](int lines, int length, auto at) {
        for (int line = 0; line < lines; ++line) {
            for (int way : {1, -1}) {
                const uint8_t* last = nullptr;
                for (int i = way > 0 ? 0 : length - 1; i >= 0 && i < length; i += way) {
                    uint8_t* pixel = at(line, i);
                    // A pixel that has been filled still has no alpha but counts as coloured, so
                    // later passes go on from it and don't replace it.
                    if (pixel[3] > 0 || (pixel[0] | pixel[1] | pixel[2])) {
                        last = pixel;
                    } else if (last) {
                        // Copies three bytes only: alpha stays 0 and the pixel stays clear.
                        std::copy(last, last + 3, pixel);
                    }
                }
            }
        }
    };
    auto pixelAt = [&](int x, int y) { return picture.Bytes() + (static_cast<size_t>(y) * picture.Width() + x) * 4; };
    // Rows come first; rows with nothing in them are then filled along the columns.
    spread(picture.Height(), picture.Width(), [&](int y, int x) { return pixelAt(x, y); });
    spread(picture.Width(), picture.Height(), pixelAt);
}

/// Of hollow things the inside is seen too.
const std::shared_ptr<Material>& GearMaterial()
{
    static const auto material = [] {
        // A copy, because the figure's own material is shared and faces are drawn with it
        // one-sided.
        auto made = std::make_shared<Material>(*FigureMaterial());
        made->SetTwoSided(true);
        return made;
    }();
    return material;
}

ModelPicture::View ViewOf(EquipmentSlot slot)
{
    using enum ModelPicture::View;
    switch (slot) {
    case EquipmentSlot::Racket:
        return Racket;
    case EquipmentSlot::Bottom:
        return Bottom;
    case EquipmentSlot::Shoes:
        return Shoe;
    case EquipmentSlot::Headband:
        return Headband;
    case EquipmentSlot::Armband:
        return Armband;
    // All slots not named above are shown like a top.
    default:
        return Top;
    }
}

// One piece of clothing with its two colours. `item` may be null, and it is not owned: it has to
// live until FaceOf is done.
struct Worn
{
    const EquipmentItem* item;
    Color first;
    Color second;
};

// Puts together the head, the hair and what is worn with them. Clothes go first, since they decide
// whether the hair is seen.
ModelPicture FaceOf(const CharacterSkinInfo& character, const std::vector<Worn>& clothes)
{
    ModelPicture picture{.figure = character.ModelName,
                         .face = character.Face,
                         .weight = character.BodyWeight,
                         .iris = character.EyeColor};
    bool hidesHair = false;
    for (const Worn& worn : clothes) {
        const std::string* mesh = worn.item ? &worn.item->GetModelReference(character.Gender) : nullptr;
        // Nothing worn, or an item without a model for this gender, adds no part.
        if (mesh && !mesh->empty()) {
            picture.parts.push_back({*mesh, worn.first, worn.second});
            // One piece that hides the hair is enough, whatever comes after it.
            hidesHair = hidesHair || FigureMeshes::HidesHair(character.ModelName, *mesh);
        }
    }
    for (const BodyPiece& piece : BodyPiece::Of(character)) {
        std::string_view name = piece.name;
        if (name == Head) {
            // The second colour of the head is that of the brows; hair has the same colour twice.
            picture.parts.push_back({piece.mesh, piece.color, BodyPiece::BrowColor(character)});
        } else if (name == "tail" || name == "sides" || (name == "hair" && !hidesHair)) {
            picture.parts.push_back({piece.mesh, piece.color, piece.color});
        }
    }
    return picture;
}

} // namespace

// A body is needed even for a single piece, because its skeleton gives the pose; rackets have
// none.
ModelPicture ModelPicture::OfGear(const EquipmentItem& item, Kestrune::Gender gender, Color first, Color second)
{
    ModelPicture picture{.view = ViewOf(item.Slot), .figure = gender == Gender::Female ? "woman" : "man"};
    const std::string& mesh = item.GetModelReference(gender);
    if (picture.view == View::Racket) {
        picture.figure = "";
        // Carries only the two colours: Take reads them from the first part, and the racket brings
        // its own meshes.
        picture.parts.push_back({"", first, second});
    } else if (!mesh.empty()) {
        // Without a model there are no parts, and the picture has nothing to show.
        picture.parts.push_back({mesh, first, second});
    }
    return picture;
}

ModelPicture ModelPicture::OfFace(const CharacterParams& look)
{
    // The look has to have a character; top and headband may be missing.
    const CharacterSkinInfo& character = *look.Character;
    std::vector<Worn> clothes;
    for (const CharacterParams::Item& item : {look.Top, look.Headband}) {
        if (item) {
            clothes.push_back({item->Card.get(), character.GetPrimaryColor(*item), character.GetSecondaryColor(*item)});
        }
    }
    return FaceOf(character, clothes);
}

ModelPicture ModelPicture::OfFace(const CharacterSkinInfo& character)
{
    const CharacterSkinInfo::Outfit& top = character.DefaultTop;
    const CharacterSkinInfo::Outfit& headband = character.DefaultHeadband;
    return FaceOf(character, {{top.Item.get(), top.PrimaryColor, top.SecondaryColor},
                              {headband.Item.get(), headband.PrimaryColor, headband.SecondaryColor}});
}

// Equal keys mean equal pictures, so whatever else Take comes to depend on has to be added here
// too.
std::string ModelPicture::Key() const
{
    std::string key = Format("{0} {1} {2} {3}", static_cast<int>(view), figure, face, weight);
    auto add = [&key](Color color) {
        for (float part : {color.r, color.g, color.b}) {
            // Colours are compared in steps of a byte, as 0.5 becomes 128; alpha is left out.
            key += Format(" {0}", static_cast<int>(std::lround(part * 255.0f)));
        }
    };
    for (const Part& part : parts) {
        key += " " + part.mesh;
        add(part.first);
        add(part.second);
    }
    if (iris) {
        add(*iris);
    }
    return key;
}

// `meshes` has to hold one mesh for each part, in the same order; a missing one throws. For a
// racket it isn't read at all.
Picture ModelPicture::Take(const std::vector<std::shared_ptr<const Mesh>>& meshes) const
{
    SceneObject& studio = SceneObject::Create("Studio");
    SceneObject& subject = SceneObject::Create("Subject", &studio);
    std::vector<Vector3> seen;
    if (view == View::Racket) {
        // Colours are set in the callback, while the racket is being added.
        subject.Add<Racket>([this](Racket& racket) {
            racket.FrameColor = parts.at(0).first;
            racket.SecondColor = parts.at(0).second;
        });
    }
    Stand stand = StandFor(view);
    // Read from right to left: the subject turns around its own height first, then nods, then
    // leans as the camera sees it.
    subject.Transform().SetRotation(Quaternion::AngleAxis(stand.lean, Vector3::Forward()) *
                                    Quaternion::AngleAxis(-stand.nod, Vector3::Right()) *
                                    Quaternion::AngleAxis(stand.turn, Vector3::Up()));
    // Only a racket has children by now; each of them needs a MeshRenderer.
    for (const auto& part : subject.Children()) {
        auto* renderer = part->Get<MeshRenderer>();
        part->SetLayer(PictureLayer);
        renderer->SetReceivesShadows(false);
        Add(seen, *renderer->Mesh(), part->Transform());
    }
    if (view != View::Racket) {
        std::array<BonePlace, HumanBoneCount> pose = PoseFor(view, figure);
        auto show = [&](const Part& part, std::shared_ptr<const Mesh> mesh) -> SkinnedMeshRenderer& {
            SceneObject& object = SceneObject::Create(part.mesh, &subject);
            object.SetLayer(PictureLayer);
            auto& renderer = object.Add<SkinnedMeshRenderer>();
            // Fitted to this figure and face before anything is set on it, as the blend shapes
            // below are looked up in the fitted mesh.
            renderer.SetMesh(FigureMeshes::Fit(figure, face, std::move(mesh)));
            renderer.SetPose(pose);
            renderer.SetMaterial(view == View::Face ? FigureMaterial() : GearMaterial());
            renderer.SetReceivesShadows(false);
            renderer.Overrides().SetColor("_Color1", part.first);
            renderer.Overrides().SetColor("_Color2", part.second);
            // The shape works against the weight: 0.3 gives 70 percent of "slim", and 1 gives
            // none.
            renderer.SetBlendShapeWeight(renderer.Mesh()->FindBlendShape("slim"), (1.0f - weight) * 100.0f);
            return renderer;
        };
        for (size_t i = 0; i < parts.size(); ++i) {
            SkinnedMeshRenderer& renderer = show(parts[i], meshes.at(i));
            if (parts[i].mesh == Head) {
                renderer.Overrides().SetTexture("_MainTex", FigureMeshes::Face(figure, face));
                renderer.SetBlendShapeWeight(renderer.Mesh()->FindBlendShape("smile"), 50.0f);
            }
            // Baked once pose and shapes are set, so that the frame goes around the figure as it
            // stands, not as its mesh was built.
            Mesh standing;
            renderer.Bake(standing);
            Add(seen, standing, renderer.Transform());
        }
        if (iris) {
            // Eyes lie inside the head and are not counted for the frame.
            show({Eyes, Color::White(), Color::White()}, FigureMeshes::Eyes(figure, *iris));
        }
    }

    Bounds frame = Bounds::Around(seen);
    // Extents are half sizes, as is the size of an orthographic camera. The picture is square, so
    // the larger one serves both ways, with 4 percent to spare: 0.2 by 0.3 gives 0.312.
    float reach = std::max(frame.extents.x, frame.extents.y) * 1.04f;
    if (view == View::Face) {
        // From a little above the hair down to the shoulders, however they are built.
        constexpr float height = 0.185f;
        // The picture is 0.37 high: it begins 0.012 above the highest point and ends 0.358 below
        // it. Across, it stays on the middle of the body, whatever the hair does.
        frame.center = {0.0f, frame.Max().y + 0.012f - height, 0.0f};
        reach = height;
    }
    SceneObject& eye = SceneObject::Create("Eye", &studio);
    // The distance doesn't change the size, since the camera is orthographic.
    eye.Transform().SetPosition(frame.center - Vector3::Forward() * 5.0f);
    auto& camera = eye.Add<Camera>();
    // Renders only when `take` asks for it, not with each frame of the game.
    camera.SetEnabled(false);
    camera.SetOrthographic(true);
    camera.SetOrthographicSize(reach);
    camera.SetLayerMask(1u << PictureLayer);
    camera.SetClearMode(Camera::Clear::Color);
    camera.SetTarget(std::make_shared<RenderTexture>(Size * Fineness, Size * Fineness));
    auto take = [&camera](Color ground) {
        camera.SetClearColor(ground);
        camera.Render();
        return camera.Target()->Read();
    };
    // Stands until the end of the method, so both pictures have the same light; Cut would take any
    // other difference for something shining through.
    StudioLight light(studio);
    Picture beforeBlack = take(Color::Black());
    Picture taken = Cut(beforeBlack, take(Color::White()));
    Bleed(taken);
    studio.Destroy();
    return taken;
}

} // namespace Orvanne::Kestrune
