/*
 * Answers whether bought rights still run and how long they last, and prolongs them. The timed
 * ones are end times in player.Currency that share IsRunning, TimeLeft and Extend; an end of -1
 * never comes. All tournaments and the season pass don't use these helpers but read their own
 * fields there.
 */
#include "game/data/rules/Entitlements.h"

#include "game/data/profile/PlayerData.h"

#include <stdexcept>

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

constexpr int64_t Never = -1;

bool IsRunning(int64_t end, int64_t now)
{
    // The end itself still counts as running, though TimeLeft is already 0 then.
    return end == Never || end >= now;
}

int64_t TimeLeft(int64_t end, int64_t now)
{
    return end == Never ? Never : std::max<int64_t>(end - now, 0);
}

int64_t Extend(int64_t& end, int64_t now, int64_t duration)
{
    // Checked before `end` changes, so a refused duration leaves it as it was; 0 is accepted.
    if (duration < Never) {
        throw std::invalid_argument("Duration value must be positive or -1 for infinite");
    }
    // An end in the past counts from now: at 1000, adding 500 to an end of 400 gives 1500, and to
    // 1200 gives 1700.
    end = end == Never || duration == Never ? Never : std::max(end, now) + duration;
    return end;
}

} // namespace

bool HasPremiumMembership(const PlayerData& player, int64_t now)
{
    return IsRunning(player.Currency.PremiumStatusExpirationTime, now);
}

bool HasPremiumBoost(const PlayerData& player, int64_t now)
{
    return IsRunning(player.Currency.PremiumBoostExpirationTime, now);
}

bool HasUnlimitedGameplay(const PlayerData& player, int64_t now)
{
    return IsRunning(player.Currency.UnlimitedGameplayEndTime, now);
}

int64_t GetPremiumMembershipDuration(const PlayerData& player, int64_t now)
{
    return TimeLeft(player.Currency.PremiumStatusExpirationTime, now);
}

int64_t GetUnlimitedGameplayDuration(const PlayerData& player, int64_t now)
{
    return TimeLeft(player.Currency.UnlimitedGameplayEndTime, now);
}

int64_t AddPremiumMembership(PlayerData& player, int64_t now, int64_t duration)
{
    return Extend(player.Currency.PremiumStatusExpirationTime, now, duration);
}

int64_t AddPremiumBoost(PlayerData& player, int64_t now, int64_t duration)
{
    return Extend(player.Currency.PremiumBoostExpirationTime, now, duration);
}

int64_t AddUnlimitedGameplay(PlayerData& player, int64_t now, int64_t duration)
{
    return Extend(player.Currency.UnlimitedGameplayEndTime, now, duration);
}

bool HasAllTournaments(const PlayerData& player, int64_t time)
{
    return player.Currency.AllTournaments || player.Currency.TournamentMonthSubscription(time);
}

bool HasSeasonPass(const PlayerData& player)
{
    return player.Currency.SeasonPass > 0;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
