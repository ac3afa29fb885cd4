/*
 * Loads the portrait of a linked player into the PictureView on the same object. Show keeps the id
 * and starts at once if the component is active; otherwise the load waits for Enabled.
 */
#include "game/ui/look/NetworkPicture.h"

#include "engine/graphics/Texture.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Shape.h"
#include "game/data/profile/PlayerData.h"
#include "services/ISocialNetwork.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<NetworkPicture> networkPictureType;

} // namespace

void NetworkPicture::Show(const PlayerData& player)
{
    _userId = player.FacebookId;
    if (IsActiveAndEnabled()) {
        Enabled();
    }
}

void NetworkPicture::Enabled()
{
    // Stopped first, or the portrait of the player shown before could arrive late and replace this
    // one.
    _loading.Stop();
    Object().Get<PictureView>()->SetTexture(nullptr);
    if (!_userId.empty() && ISocialNetwork::Current().IsThere()) {
        _loading = StartRoutine(Load(_userId));
    }
}

Routine NetworkPicture::Load(std::string userId)
{
    Task<Picture> loading = ISocialNetwork::Current().LoadPortrait(std::move(userId));
    while (!loading.IsCompleted()) {
        co_await NextFrame();
    }
    if (loading.Status() == TaskStatus::Done && !loading.Result().IsEmpty()) {
        Object().Get<PictureView>()->SetTexture(std::make_shared<Texture>(loading.Result()));
    }
}

} // namespace Orvanne::Kestrune
