#pragma once

#include "game/backend/BackendManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/shop/OfferWallWindow.h"
#include "services/IOfferWallService.h"

namespace Orvanne::Kestrune {

/// Offers of the game's own sponsors, where the server has some.
class HouseOfferWall final : public IOfferWallService
{
public:
    bool IsInitialized() const override { return BackendManager::Config().OfferWallEnabled; }
    void ShowOfferWall() override { UIManager::Open<OfferWallWindow>(); }
};

} // namespace Orvanne::Kestrune
