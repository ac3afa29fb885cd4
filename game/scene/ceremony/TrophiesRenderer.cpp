#include "game/scene/ceremony/TrophiesRenderer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/match/rules/IMatchSession.h"
#include "game/scene/ceremony/Trophy.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

/// Only the painting camera sees it.
constexpr int PaintingLayer = 30;

void SetLayer(SceneObject& object)
{
    object.SetLayer(PaintingLayer);
    for (const auto& child : object.Children()) {
        SetLayer(*child);
    }
}

} // namespace

std::shared_ptr<const Texture> TrophiesRenderer::GetPicture(const TournamentInfo& tournament, int place, int level, int size)
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    Trophy::Inscription inscription{player ? player->Name : std::string(), level,
                                    DateTime::FromMilliseconds(TimeUtility::UnixTimeStampNow()).Year()};
    static ProcessState<std::map<std::string, std::shared_ptr<const Texture>>> painted;
    auto& picture = (*painted)[tournament.Id + '/' + std::to_string(place) + '/' + std::to_string(level) + '/' + std::to_string(size) + inscription.player];
    if (picture) {
        return picture;
    }
    auto texture = std::make_shared<RenderTexture>(size, size, RenderTexture::Content::ColorAndDepth, Texture::Filter::Mipmapped);
    SceneObject& group = SceneObject::Create("Painted trophy");
    SceneObject& trophy = Trophy::Create(tournament, place, inscription, &group);
    trophy.Transform().SetLocalRotation(Quaternion::Euler(0.0f, 180.0f, 0.0f));
    SetLayer(trophy);
    SceneObject& eye = SceneObject::Create("Painter", &group);
    eye.Transform().SetLocalPosition({0.0f, 0.06f, -1.5f});
    eye.Transform().LookAt({0.0f, place == 1 ? -0.02f : 0.0f, 0.0f});
    auto& camera = eye.Add<Camera>();
    camera.SetFieldOfView(17.0f);
    camera.SetNearPlane(0.5f);
    camera.SetTarget(texture);
    camera.SetAspect(1.0f);
    camera.SetClearMode(Camera::Clear::Color);
    camera.SetClearColor(Color::Clear());
    camera.SetLayerMask(1u << PaintingLayer);
    camera.Render();
    group.Destroy();
    picture = texture;
    return picture;
}

} // namespace Orvanne::Kestrune
