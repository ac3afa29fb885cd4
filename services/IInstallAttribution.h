#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Tells advertisers through whom a player has found the game. This one tells nobody.
class IInstallAttribution : public CurrentService<IInstallAttribution>
{
public:
    virtual ~IInstallAttribution() = default;

    virtual void Start(const std::string& key) {}
};

} // namespace Orvanne::Kestrune
