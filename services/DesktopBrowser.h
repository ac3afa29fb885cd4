#pragma once

#include "services/Browser.h"

namespace Orvanne::Kestrune {

/// The one that the player has chosen on his desktop.
class DesktopBrowser final : public Browser
{
public:
    void Open(const std::string& address) override;
};

} // namespace Orvanne::Kestrune
