#include "game/social/ClanViews.h"

#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"

namespace Orvanne::Kestrune {

namespace Rules = PlayerDataUtility;

MyClanView::MyClanView(const PlayerData& player, const ClanInfo& clan, const ClanMemberSummary* chosen)
    : Places(Format("{0}/{1}", clan.Members.size(), clan.MaxMembersCount)),
      CanLeave(!Rules::IsClanLeader(player, clan)), CanDisband(Rules::CanDisbandClan(player, clan)),
      CanExpand(Rules::CanExpandClan(clan)), ExpandPrice(Rules::GetExpandClanPrice(clan))
{
    if (chosen) {
        CanPlay = chosen->PlayerId != player.ID && Rules::CanPay(player, GameConfig::FriendlyMatchPrice);
        CanKick = Rules::CanKickPlayer(player, *chosen);
    }
}

ClanInfoView::ClanInfoView(const PlayerData& player, const ClanInfo& clan)
    : CanJoin(Rules::CanJoinClan(player, clan)), CanExpandAndJoin(Rules::CanExpandAndJoinClan(player, clan)),
      ExpandPrice(Rules::GetExpandClanPrice(clan))
{
    if (Rules::IsClanMember(player)) {
        return;
    }
    if (player.EloRating < clan.MinRating) {
        LockedKey = "club.clan.locked.rating";
    } else if (std::ssize(clan.Members) >= clan.MaxMembersCount) {
        LockedKey = "club.clan.locked.full";
    }
    NeededLevel = NoClanView(player).LevelToJoin;
}

NoClanView::NoClanView(const PlayerData& player)
    : LevelToJoin(Rules::IsJoinClanUnlocked(player) ? 0 : GameConfig::UnlockJoinClanPlayerLevel),
      LevelToCreate(Rules::IsCreateClanUnlocked(player) ? 0 : GameConfig::UnlockCreateClanPlayerLevel)
{
}

} // namespace Orvanne::Kestrune
