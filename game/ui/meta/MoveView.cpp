/*
 * Films the player's figure in the club with a second camera and hands the result as a texture to
 * the PictureView on the same element. Show starts the move, puts his whole figure on the filmed
 * layer and makes the camera if there is none yet. LateFrame keeps that camera on him, and
 * Disabled takes back camera, texture and layer.
 */
#include "game/ui/meta/MoveView.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Shape.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MoveView> moveViewType;

/// The camera of the picture sees nothing else; the others see it too.
constexpr int FilmedLayer = 29;
constexpr int Width = 712;
constexpr int Height = 336;

void SetLayers(SceneObject& object, int layer)
{
    // The layer is set object by object, so the whole tree is walked; a child left out would be
    // missing from the picture.
    object.SetLayer(layer);
    for (const auto& child : object.Children()) {
        SetLayers(*child, layer);
    }
}

} // namespace

bool MoveView::Show(const std::string& move, bool hasRacket)
{
    ClubPerson* player = ClubPeople::Player();
    // A refusal also ends a film that is already running, so no old picture stays behind when the
    // caller gets false.
    if (!player || move.empty() || !Graphics::IsOpen()) {
        Disabled();
        return false;
    }
    player->ShowMove(move, hasRacket);
    SetLayers(player->Object(), FilmedLayer);
    _aim = player->Transform().Position();
    if (!_camera) {
        auto& camera = SceneObject::Create("Film").Add<Camera>();
        camera.SetFieldOfView(20.0f);
        camera.SetDepth(100.0f); // the scene's shadows go by the first one
        camera.SetClearMode(Camera::Clear::Color);
        camera.SetClearColor(Color::Clear());
        camera.SetLayerMask(1u << FilmedLayer);
        camera.SetTarget(std::make_shared<RenderTexture>(Width, Height));
        _camera = camera;
        Object().Get<PictureView>()->SetTexture(camera.Target());
    }
    return true;
}

void MoveView::LateFrame()
{
    ClubPerson* player = ClubPeople::Player();
    if (!_camera || !player) {
        return;
    }
    constexpr float calm = 4.0f;
    // Covers a share of the way that is left: at 60 frames a second about 0.067 of it. The clamp
    // stops a frame longer than a quarter of a second from overshooting him, and unscaled time
    // keeps the camera following while the game is slowed or halted.
    _aim = Lerp(_aim, player->Transform().Position(), Clamp01(calm * Time::UnscaledDeltaTime()));
    // From the side that he turns to.
    _camera->Transform().SetPosition(_aim + Vector3{1.6f, 1.5f, -5.6f});
    _camera->Transform().LookAt(_aim + Vector3{0.0f, 1.05f, 0.0f});
}

void MoveView::Disabled()
{
    if (!_camera) {
        return;
    }
    _camera->Object().Destroy();
    Object().Get<PictureView>()->SetTexture(nullptr);
    if (ClubPerson* player = ClubPeople::Player()) {
        // The whole figure goes to layer 0, whatever layers its parts had before Show.
        SetLayers(player->Object(), 0);
        player->CloseUpEnd();
    }
}

} // namespace Orvanne::Kestrune
