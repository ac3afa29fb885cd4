#pragma once

#include "services/IAdNetwork.h"

namespace Orvanne::Kestrune {

/// The game's own adverts: films, pages and banners of sponsors that don't exist. They learn nothing of the player, so
/// nobody has to be asked. Films are there for whoever wants one; what comes by itself comes once a day.
class HouseAdNetwork final : public IAdNetwork
{
public:
    Task<std::shared_ptr<Ad>> Load(AdKind kind, std::string placement) override;
    Task<std::shared_ptr<Banner>> LoadBanner(bool isUpright) override;
};

} // namespace Orvanne::Kestrune
