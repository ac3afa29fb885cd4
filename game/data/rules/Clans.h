#pragma once

#include "game/data/profile/ClanInfo.h"
#include "game/data/tables/Price.h"

namespace Orvanne::Kestrune {

class LocationInfo;
class PlayerData;

// Who may do what with clans: windows ask here what they offer, and the server what it does.
namespace PlayerDataUtility {

bool IsJoinClanUnlocked(const PlayerData& player);
bool IsCreateClanUnlocked(const PlayerData& player);
bool IsClanMember(const PlayerData& player);
bool IsClanLeader(const PlayerData& player, const ClanInfo& clan);
/// Some clan.
bool CanJoinClan(const PlayerData& player);
bool CanJoinClan(const PlayerData& player, const ClanInfo& clan);
inline Price GetJoinPrice(const ClanInfo&)
{
    return Price::Zero;
}

bool CanExpandClan(const ClanInfo& clan);
/// Of one more place.
Price GetExpandClanPrice(const ClanInfo& clan);
/// There is no place left, but the player can buy one.
bool CanExpandAndJoinClan(const PlayerData& player, const ClanInfo& clan);

/// The leader can, unless somebody else has paid for the clan.
bool CanDisbandClan(const PlayerData& player, const ClanInfo& clan);
bool CanKickPlayer(const PlayerData& player, const ClanInfo& clan, const ClanMemberSummary& member);
// Out of the clan that he sees.
bool CanKickPlayers(const PlayerData& player);
bool CanKickPlayer(const PlayerData& player, const ClanMemberSummary& member);
/// Where the clan plays, its leader chooses.
bool CanChangeClanLocation(const PlayerData& player);
/// A clan plays where it is, its leader too.
bool CanSelectLocaltion(const PlayerData& player, const LocationInfo& location);

/// The player joins it, or leaves his with none.
void SetClan(PlayerData& player, std::shared_ptr<ClanInfo> clan);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
