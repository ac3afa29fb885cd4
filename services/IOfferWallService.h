#pragma once

#include "engine/runtime/CurrentService.h"

namespace Orvanne::Kestrune {

/// Partners' offers: who does what they ask for gets gems some time later, by the server. This one has none.
class IOfferWallService : public CurrentService<IOfferWallService>
{
public:
    virtual ~IOfferWallService() = default;
    virtual bool IsInitialized() const { return false; }
    virtual void ShowOfferWall() {}
};

} // namespace Orvanne::Kestrune
