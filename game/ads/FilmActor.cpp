/*
 * Sets up a small studio far away from the rest of the scene, puts one dressed athlete into it and
 * films him into the PictureView on the same element. Enabled builds it from the outside in:
 * studio, actor with his animator, body and clothes, racket, and last the camera, whose target
 * becomes the picture's texture. Disabled takes the texture away and destroys the studio with all
 * that hangs below it. Play needs the animator that Enabled makes, so it may only be called after
 * that; IsDressed looks at the tasks that Enabled has left in _dressing.
 */
#include "game/ads/FilmActor.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/Shape.h"
#include "game/data/profile/EquipmentCardInstance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/Racket.h"
#include "game/scene/graphics/CameraRenderSettings.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FilmActor> filmActorType;

/// Beyond all that other cameras see, and each out of the others' sight. Feet look for the ground at height 0.
constexpr float FarAway = 4000.0f;
// Between neighbouring studios. The camera's far plane is half of it, 20, so the next studio at 40
// stays out of the picture.
constexpr float Distance = 40.0f;
constexpr int Size = 768;

// Throws for an unknown id and so never returns null; Enabled uses the result without a check.
std::shared_ptr<const CharacterSkinInfo> FindCharacter(int id)
{
    for (const auto& character : GameData::Instance().Characters) {
        if (character->Id == id) {
            return character;
        }
    }
    throw std::invalid_argument("There is no character " + std::to_string(id) + " to play in a film");
}

// One task for each piece that the character has by default; a slot without an item is skipped.
// The list may be empty, and then he counts as dressed at once.
std::vector<Task<>> Dress(CharacterBody& body, const CharacterSkinInfo& character)
{
    std::vector<Task<>> dressing;
    for (const auto* outfit : {&character.DefaultTop, &character.DefaultBottom, &character.DefaultShoes,
                               &character.DefaultHeadband, &character.DefaultArmband}) {
        if (outfit->Item) {
            dressing.push_back(body.TakeClothingItem(std::make_shared<Brisquell::EquipmentCardInstance>(outfit->Item)));
        }
    }
    return dressing;
}

/// Sees him from head to foot, and what he holds above his head.
void TakeFrame(SceneObject& studio, PictureView& picture)
{
    auto& camera = SceneObject::Create("Camera", &studio).Add<Camera>();
    // The target is square, so 20 degrees hold both ways: 8 away that is 2 * 8 * tan(10°), about
    // 2.8 high, from -0.1 to 2.7 around the camera's height of 1.3.
    camera.Transform().SetLocalPosition({0.0f, 1.3f, -8.0f});
    camera.SetFieldOfView(20.0f);
    camera.SetFarPlane(Distance * 0.5f);
    camera.SetDepth(100.0f); // the scene's shadows go by the first one
    camera.SetClearMode(Camera::Clear::Color);
    camera.SetClearColor(Color::Clear());
    // Mipmaps keep him smooth where the element is smaller than the 768 pixels of the target.
    camera.SetTarget(
        std::make_shared<RenderTexture>(Size, Size, RenderTexture::Content::ColorAndDepth, Texture::Filter::Mipmapped));
    camera.Object().Add<CameraRenderSettings>();
    picture.SetTexture(camera.Target());
}

} // namespace

void FilmActor::Describe(Fields& fields)
{
    fields("character", &FilmActor::_character)("does", &FilmActor::_does)("racket", &FilmActor::_hasRacket)(
        "turn", &FilmActor::_turn);
}

void FilmActor::Enabled()
{
    static ProcessState<int> studios;
    // Before anything is created: an unknown character leaves no half-built studio behind.
    auto character = FindCharacter(_character);
    _studio = SceneObject::Create("Film studio");
    // The count is shared by all actors of the process. Places repeat after sixteen: count 16
    // stands at 4000, count 17 at 4040, where count 1 stood.
    _studio->Transform().SetPosition({FarAway + static_cast<float>(++*studios % 16) * Distance, 0.0f, 0.0f});
    SceneObject& self = SceneObject::Create("Actor", _studio.Get());
    self.Transform().SetLocalRotation(Quaternion::Euler(0.0f, _turn, 0.0f));
    _animator = self.Add<Animator>([&](Animator& made) {
        made.SetFigure(character->Gender == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
        made.SetController(AthleteAnimations::Controller());
    });
    // Clips that walk would otherwise carry him out of the fixed camera's sight.
    _animator->SetApplyRootMotion(false);
    auto& body = self.Add<CharacterBody>();
    body.SetCharacter(character);
    _dressing = Dress(body, *character);
    if (_hasRacket) {
        SceneObject& racket = SceneObject::Create("Racket", &body.HandPivot());
        racket.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
        racket.Add<Racket>();
    }
    _animator->SetBool("ClosedHand", _hasRacket);
    _animator->Play(NameHash(_does));
    // Without a picture or an open graphics device he is built and acts all the same, but nobody
    // films him.
    if (auto* picture = Object().Get<PictureView>(); picture && Graphics::IsOpen()) {
        TakeFrame(*_studio, *picture);
    }
}

void FilmActor::Disabled()
{
    // The picture lets go of the target first, since the camera that fills it goes with the
    // studio.
    if (auto* picture = Object().Get<PictureView>()) {
        picture->SetTexture(nullptr);
    }
    if (_studio) {
        _studio->Destroy();
    }
}

// Asks whether each task has ended, not how.
bool FilmActor::IsDressed() const
{
    return std::all_of(_dressing.begin(), _dressing.end(), [](const Task<>& item) { return item.IsCompleted(); });
}

void FilmActor::Play(const std::string& state)
{
    if (!_animator->HasState(NameHash(state))) {
        throw std::invalid_argument("No athlete has a state " + state);
    }
    _animator->CrossFade(NameHash(state), 0.2f);
}

} // namespace Orvanne::Kestrune
