#pragma once

#include "engine/runtime/CurrentService.h"

#include <string>

namespace Orvanne::Kestrune {

/// Opens web pages outside the game, and other programs. This one doesn't: tests and simulations stay to themselves.
class Browser : public CurrentService<Browser>
{
public:
    virtual ~Browser() = default;
    virtual void Open(const std::string& address) {}

    /// There is a program for such addresses, "music:artist:7".
    virtual bool IsAppInstalled(const std::string& address) const { return false; }
    virtual void OpenApp(const std::string& address) {}

    /// In its own program, if he has that; otherwise as a page.
    void Open(const std::string& app, const std::string& page) { IsAppInstalled(app) ? OpenApp(app) : Open(page); }
};

} // namespace Orvanne::Kestrune
