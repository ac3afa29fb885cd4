/*
 * Answers who may join, expand, disband or lead a clan, and ties a player to one. The checks are
 * built from smaller ones: level and membership first, then the clan's places and rating. They
 * change nothing; SetClan is the one function here that writes to the player. Membership is read
 * from the player's ClanId, while leadership of a given clan is read from that clan's LeaderId.
 */
#include "game/data/rules/Clans.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

bool IsGoodEnough(const PlayerData& player, const ClanInfo& clan)
{
    return player.EloRating >= clan.MinRating;
}

} // namespace

bool IsJoinClanUnlocked(const PlayerData& player)
{
    return player.Level >= GameConfig::UnlockJoinClanPlayerLevel;
}

bool IsCreateClanUnlocked(const PlayerData& player)
{
    return player.Level >= GameConfig::UnlockCreateClanPlayerLevel;
}

bool IsClanMember(const PlayerData& player)
{
    return !player.Clan.ClanId.empty();
}

bool IsClanLeader(const PlayerData& player, const ClanInfo& clan)
{
    return player.ID == clan.LeaderId;
}

bool CanJoinClan(const PlayerData& player)
{
    return IsJoinClanUnlocked(player) && !IsClanMember(player);
}

bool CanJoinClan(const PlayerData& player, const ClanInfo& clan)
{
    return CanJoinClan(player) && std::ssize(clan.Members) < clan.MaxMembersCount && IsGoodEnough(player, clan);
}

bool CanExpandClan(const ClanInfo& clan)
{
    return clan.MaxMembersCount < GameConfig::MaxClanMembers;
}

Price GetExpandClanPrice(const ClanInfo& clan)
{
    constexpr int perPlace = 50;
    // Prices the place after the current last one, so each costs 50 more than the one before. With
    // a default capacity of 20, going from 20 to 21 costs 50, and from 99 to 100 costs 80 * 50 =
    // 4000.
    return {(clan.MaxMembersCount + 1 - GameConfig::DefaultClanCapacity) * perPlace, CurrencyType::Coins};
}

bool CanExpandAndJoinClan(const PlayerData& player, const ClanInfo& clan)
{
    // The opposite case to CanJoinClan: with 20 of 20 taken this can hold, with 19 of 20 it
    // cannot.
    bool isFull = std::ssize(clan.Members) == clan.MaxMembersCount;
    return CanJoinClan(player) && isFull && CanExpandClan(clan) && IsGoodEnough(player, clan);
}

bool CanDisbandClan(const PlayerData& player, const ClanInfo& clan)
{
    // A sponsoring leader does not block himself; a sponsor with another ID does.
    return IsClanLeader(player, clan) &&
           std::none_of(clan.Members.begin(), clan.Members.end(),
                        [&](const auto& member) { return member.IsSponsor && member.PlayerId != player.ID; });
}

bool CanKickPlayer(const PlayerData& player, const ClanInfo& clan, const ClanMemberSummary& member)
{
    return IsClanLeader(player, clan) && !member.IsSponsor && member.PlayerId != player.ID;
}

bool CanKickPlayers(const PlayerData& player)
{
    // ClanInfo may be null, so it is tested before it is dereferenced. The two-argument
    // CanKickPlayer relies on this check too.
    return player.ClanInfo && IsClanLeader(player, *player.ClanInfo);
}

bool CanKickPlayer(const PlayerData& player, const ClanMemberSummary& member)
{
    return CanKickPlayers(player) && CanKickPlayer(player, *player.ClanInfo, member);
}

bool CanChangeClanLocation(const PlayerData& player)
{
    // Uses the role stored with the player, so it works without ClanInfo being loaded.
    return player.Clan.Role == ClanRole::Leader;
}

bool CanSelectLocaltion(const PlayerData& player, const LocationInfo& location)
{
    // Compares addresses, so the location must be the same object as the current arena, not an
    // equal copy.
    return player.CurrentArena.get() == &location || !IsClanMember(player);
}

void SetClan(PlayerData& player, std::shared_ptr<ClanInfo> clan)
{
    player.Clan.ClanId = clan ? clan->Id : std::string();
    player.Clan.Name = clan ? clan->Name : std::string();
    player.Clan.MaxMembersCount = clan ? clan->MaxMembersCount : 0;
    // Moved last, because the lines above still read from the pointer. A null clan has by now
    // cleared the copied fields, and clears this one.
    player.ClanInfo = std::move(clan);
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
