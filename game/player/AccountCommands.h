#pragma once

#include "engine/runtime/Task.h"
#include "game/data/profile/PlayerOffers.h"
#include "game/terms/ErrorCode.h"

namespace Orvanne::Kestrune::Commands {

// What is between the player and the people behind the game.

/// Whose regional ranking he sees.
Task<> SetRegion(std::string region);
/// For good. Nobody is logged in when the task ends.
Task<> DeleteUserAccount();

/// The account of a service belongs to the player from now on; the first one of Facebook brings coins.
/// `AccountAlreadyLinked`: it belongs to somebody else.
Task<ErrorCode> LinkAccount(std::string authType);
Task<> UnlinkAccount(std::string authType);

/// For the platform's leaderboard. What is only tried out on another server doesn't come there.
void TellRating(int rating);
// The platform's own screens. Who isn't signed in there may do so now.
Task<> ShowPlatformLeaderboard();
Task<> ShowPlatformAchievements();

/// `kind`: what he chose to write about, "Payment". The recording of his last points goes with it.
Task<> SendSupportMessage(std::string kind, std::string message);
/// What stands above such a message in a list: its first words; empty when it has none.
std::string CreateSubject(const std::string& kind, const std::string& message);

/// The game's pages elsewhere.
enum class SocialPage
{
    Facebook,
    Twitter,
    Instagram,
    Youtube
};
bool IsLinkRewarded(SocialPage page);
/// For a look at one of them, once: gems, which then wait as `LastReward` to be shown.
Task<> ClaimLinkReward(SocialPage page);

/// Gems from the offer wall, `PlayerData::CompletedOffers`.
Task<> AcceptOfferWallRewards(std::vector<OfferWallReward> offers);

} // namespace Orvanne::Kestrune::Commands
