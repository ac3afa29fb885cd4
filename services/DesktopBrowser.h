#pragma once

#include "services/Browser.h"

namespace Orvanne::Kestrune {

/// The one that the player has chosen on his desktop, and the programs that have told the desktop what they open.
class DesktopBrowser final : public Browser
{
public:
    using Browser::Open;
    void Open(const std::string& address) override;
    bool IsAppInstalled(const std::string& address) const override;
    void OpenApp(const std::string& address) override;
};

} // namespace Orvanne::Kestrune
