#pragma once

#include <string>

namespace Orvanne::Kestrune {

/// Invitations: links that open the game, or the page where it can be had, and name who has invited.
class DynamicLinksService
{
public:
    /// Once; a player's link is made when his profile is there.
    static void InitDeepLink();

    /// There is a page to invite to.
    static bool CanInvite();
    static std::string GetInviteLink();
    /// With which the game was opened; empty when it wasn't.
    static std::string GetReceivedLink();
    /// The id of who has sent it; empty when it names nobody.
    static std::string InviterOf(const std::string& link);
};

} // namespace Orvanne::Kestrune
