/*
 * Paints trophies into textures with a camera and a layer of their own. GetPicture paints once,
 * destroys the little scene and keeps the texture under a key; StartRenderTrophy leaves the scene
 * standing so that the trophy turns in its texture, until StopRenderTrophy removes it. Both build
 * the same Painting.
 */
#include "game/scene/ceremony/TrophiesRenderer.h"

#include "engine/data/Format.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/GeneralRotator.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/scene/ceremony/Trophy.h"
#include "game/scene/graphics/CameraRenderSettings.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

void Hide(SceneObject& object)
{
    // The layer is set on each object by itself, so the whole tree has to be walked, and only
    // after the trophy's parts have been made.
    object.SetLayer(Camera::HiddenLayer);
    for (const auto& child : object.Children()) {
        Hide(*child);
    }
}

Trophy::Inscription InscriptionOf(const TrophiesRenderer::Wanted& wanted)
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    int year = wanted.Year > 0 ? wanted.Year : DateTime::FromMilliseconds(TimeUtility::UnixTimeStampNow()).Year();
    return {player ? player->Name : std::string(), wanted.Level, year};
}

/// A trophy in a place of its own, before a camera that alone sees it.
struct Painting
{
    // Nothing here destroys the group: whoever makes a Painting does so, or hands it to Live.
    explicit Painting(const TrophiesRenderer::Wanted& wanted)
        : group(SceneObject::Create("Painted trophy")),
          trophy(Trophy::Create(wanted.Tournament, wanted.Place, InscriptionOf(wanted), &group)),
          camera(SceneObject::Create("Painter", &group).Add<Camera>()),
          texture(std::make_shared<RenderTexture>(wanted.Size, wanted.Size, RenderTexture::Content::ColorAndDepth,
                                                  Texture::Filter::Mipmapped))
    {
        // The writing on a trophy faces z, while the camera stands at negative z, so the trophy is
        // turned round.
        trophy.Transform().SetLocalRotation(Quaternion::Euler(0.0f, 180.0f, 0.0f));
        Hide(trophy);
        camera.Transform().SetLocalPosition({0.0f, 0.06f, -1.5f});
        // A cup reaches further down than up: the tallest goes from -0.222 to 0.182, with its
        // middle at -0.02. A plate has its middle at 0.
        camera.Transform().LookAt({0.0f, wanted.Place == 1 ? -0.02f : 0.0f, 0.0f});
        camera.SetFieldOfView(17.0f);
        camera.SetNearPlane(0.5f);
        camera.SetTarget(texture);
        camera.SetAspect(1.0f);
        camera.SetDepth(100.0f); // the scene's shadows go by the first one
        camera.SetClearMode(Camera::Clear::Color);
        camera.SetClearColor(Color::Clear());
        camera.SetLayerMask(1u << Camera::HiddenLayer);
        camera.Object().Add<CameraRenderSettings>();
    }

    // Members are initialized in this order, and the trophy and the camera need the group as their
    // parent.
    SceneObject& group;
    SceneObject& trophy;
    Camera& camera;
    std::shared_ptr<RenderTexture> texture;
};

Ref<SceneObject>& Live()
{
    static ProcessState<Ref<SceneObject>> live;
    return *live;
}

} // namespace

std::shared_ptr<const Texture> TrophiesRenderer::GetPicture(const Wanted& wanted)
{
    Trophy::Inscription inscription = InscriptionOf(wanted);
    static ProcessState<std::map<std::string, std::shared_ptr<const Texture>>> painted;
    // The key holds the resolved year and name, not what was asked for, so a picture for year 0 is
    // painted anew when the year changes, and so is one after a change of name.
    auto& picture = (*painted)[Format("{0}/{1}/{2}/{3}/{4}/{5}", wanted.Tournament.Id, wanted.Place, inscription.level,
                                      inscription.year, wanted.Size, inscription.player)];
    if (!picture) {
        Painting painting(wanted);
        painting.camera.Render();
        // The texture is shared, so it outlives the camera that painted it.
        painting.group.Destroy();
        picture = painting.texture;
    }
    return picture;
}

std::shared_ptr<const Texture> TrophiesRenderer::StartRenderTrophy(const Wanted& wanted)
{
    StopRenderTrophy();
    Painting painting(wanted);
    painting.trophy.Add<GeneralRotator>().SetDirection({0.0f, 45.0f, 0.0f}); // begins with the name
    // Painted once right away, so that the texture already shows the trophy when it is returned.
    painting.camera.Render();
    Live() = painting.group;
    return painting.texture;
}

void TrophiesRenderer::StopRenderTrophy()
{
    if (Live()) {
        Live()->Destroy();
    }
}

} // namespace Orvanne::Kestrune
