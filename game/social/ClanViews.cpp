/*
 * Works out once, in the constructors, which buttons and texts the clan pages get for a player.
 * The rules themselves come from `PlayerDataUtility`; the views combine them and keep no link to
 * the player or clan, so a new view is needed after either changes.
 */
#include "game/social/ClanViews.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"

namespace Orvanne::Kestrune {

// `IsKeptForSponsors` is computed from `CanLeave` and `CanDisband`, so those two must stay
// declared before it in the struct. Without a chosen member `CanPlay` and `CanKick` stay false.
MyClanView::MyClanView(const PlayerData& player, const ClanInfo& clan, const ClanMemberSummary* chosen)
    : Places(Format("{0}/{1}", clan.Members.size(), clan.MaxMembersCount)),
      CanLeave(!PlayerDataUtility::IsClanLeader(player, clan)),
      CanDisband(PlayerDataUtility::CanDisbandClan(player, clan)), IsKeptForSponsors(!CanLeave && !CanDisband),
      CanExpand(PlayerDataUtility::CanExpandClan(clan)), ExpandPrice(PlayerDataUtility::GetExpandClanPrice(clan))
{
    if (chosen) {
        CanPlay = chosen->PlayerId != player.ID && PlayerDataUtility::CanPay(player, GameConfig::FriendlyMatchPrice);
        CanKick = PlayerDataUtility::CanKickPlayer(player, *chosen);
    }
}

ClanInfoView::ClanInfoView(const PlayerData& player, const ClanInfo& clan)
    : CanJoin(PlayerDataUtility::CanJoinClan(player, clan)),
      CanExpandAndJoin(PlayerDataUtility::CanExpandAndJoinClan(player, clan)),
      ExpandPrice(PlayerDataUtility::GetExpandClanPrice(clan))
{
    if (PlayerDataUtility::IsClanMember(player)) {
        return;
    }
    // The rating goes first because a bought place doesn't help against it. With too low a rating
    // and a full clan, the key is the one for the rating.
    if (player.EloRating < clan.MinRating) {
        LockedKey = "club.clan.locked.rating";
    } else if (std::ssize(clan.Members) >= clan.MaxMembersCount) {
        LockedKey = "club.clan.locked.full";
    }
    NeededLevel = NoClanView(player).LevelToJoin;
}

NoClanView::NoClanView(const PlayerData& player)
    : LevelToJoin(PlayerDataUtility::IsJoinClanUnlocked(player) ? 0 : GameConfig::UnlockJoinClanPlayerLevel),
      LevelToCreate(PlayerDataUtility::IsCreateClanUnlocked(player) ? 0 : GameConfig::UnlockCreateClanPlayerLevel)
{
}

} // namespace Orvanne::Kestrune
