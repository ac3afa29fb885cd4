#pragma once

#include "engine/runtime/Event.h"
#include "game/ads/IAdvertScreens.h"

namespace Orvanne::Kestrune {

/// What adverts show on the game's own screens.
class AdvertScreens final : public IAdvertScreens
{
public:
    AdvertScreens();

    Task<> TurnOnSplash(std::string operation) override;
    Task<> TurnOffSplash() override;
    void SetIsBreak(bool isBreak) override;
    void SetBannerSize(float height) override;
    Task<> AskForConsent() override;

private:
    Subscription _loadingEnd;
};

} // namespace Orvanne::Kestrune
