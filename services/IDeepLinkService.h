#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// Links that open the game. This one stands for a device that opens it by its icon alone.
class IDeepLinkService : public CurrentService<IDeepLinkService>
{
public:
    virtual ~IDeepLinkService() = default;

    /// The link with which somebody has opened the game; empty when he hasn't.
    virtual std::string ReceivedLink() const { return {}; }
    /// Another link to the same, to send to people. Empty when there is none.
    virtual Task<std::string> Shorten(std::string link) { return CompletedTask<std::string>(std::string()); }
};

/// A desktop gives the link on the command line.
class DesktopDeepLinks final : public IDeepLinkService
{
public:
    explicit DesktopDeepLinks(std::string link) : _link(std::move(link)) {}
    std::string ReceivedLink() const override { return _link; }

private:
    std::string _link;
};

} // namespace Orvanne::Kestrune
