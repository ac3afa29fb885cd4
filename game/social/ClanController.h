#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// Clans: to look for one, to be in one, to lead one. `Grid::CC()`.
///
/// Who may do what, `game/data/rules/Clans.h` says; the server checks it. Nothing changes before its answer, and what
/// it refuses fails with a `BackendException`.
class ClanController
{
public:
    using Clan = std::shared_ptr<ClanInfo>;

    // All clans.

    /// The best first.
    Task<std::vector<ClanSummary>> FindClansAsync(FindClansRequest search);
    /// That would take him, and suit him.
    Task<std::vector<ClanSummary>> GetRecommendedClansAsync();
    /// The hundred best, with their positions. For five minutes they are the same.
    Task<std::vector<ClanSummary>> GetTopClansAsync();
    /// The members have their places. The player's own clan is then in his profile too.
    Task<Clan> GetCanInfoAsync(std::string clanId);

    // The player's membership.

    Task<Clan> CreateClanAsync(std::string name, std::string description, int minRating);
    Task<> JoinClanAsync(Clan clan);
    Task<> LeaveClanAsync();
    /// One more place for others, in his own clan. He can't be removed any more.
    Task<> ExpandClanAsync();
    /// One for himself, in a full clan.
    Task<> ExpandAndJoinClanAsync(Clan clan);

    // His own clan, when he leads it.

    Task<> SetClanSettingsAsync(Clan clan, std::string name, std::string description, int minRating);
    Task<> KickPlayerAsync(Clan clan, std::string playerId);
    Task<> DeleteClanAsync();

    /// Two of the others, who stand in his club. `PlayerController::ClanChanged` tells when they have changed.
    const std::vector<std::shared_ptr<PlayerData>>& CachedMembers() const { return _cachedMembers; }
    Task<> LoadClanPlayers();
    void ResetState() { _cachedMembers.clear(); }

    /// Places by rating, and who leads.
    static void PostProcessClanInfo(ClanInfo& clan);

private:
    /// None when he has left.
    void ChangeClan(const Clan& clan, ClanRole role, const char* event);
    Task<> Expand(Clan clan);

    std::vector<std::shared_ptr<PlayerData>> _cachedMembers;
};

} // namespace Orvanne::Kestrune
