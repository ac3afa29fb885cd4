/*
 * Checks the clan rules on hand-built players and clans, without game tables. The first test runs
 * a table of levels, ratings and free places through both ways of joining, then checks prices. The
 * second takes one shared clan through changes of leader and sponsor; since the player holds the
 * same object, each change shows in the next check without another SetClan.
 */
#include "game/data/rules/Clans.h"

#include "game/data/profile/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using namespace PlayerDataUtility;

// The members are default-constructed, so only their number counts until a test fills them in.
ClanInfo MakeClan(int members, int places)
{
    ClanInfo clan;
    clan.Id = "aces";
    clan.MinRating = 1500;
    clan.MaxMembersCount = places;
    clan.Members.resize(static_cast<size_t>(members));
    return clan;
}

TEST(Clans, WhoMayJoin)
{
    struct Case
    {
        int level;
        int rating;
        const char* clan;
        int members;
        int places;
        bool canJoin;
        bool canExpandAndJoin;
    };
    for (const Case& test : {
             // Most rows fail for one reason: level 5, a rating of 1499 against 1500, or
             // membership elsewhere. The last clan is full at 100 places and cannot be expanded
             // either.
             Case{5, 2000, "", 0, 20, false, false},
             {6, 1500, "", 19, 20, true, false},
             {6, 1499, "", 19, 20, false, false},
             {6, 1500, "", 20, 20, false, true},
             {6, 1499, "", 20, 20, false, false},
             {6, 1500, "other", 20, 20, false, false},
             {6, 1500, "", 100, 100, false, false},
         }) {
        PlayerData player;
        player.Level = test.level;
        player.EloRating = test.rating;
        player.Clan.ClanId = test.clan;
        ClanInfo clan = MakeClan(test.members, test.places);
        EXPECT_EQ(CanJoinClan(player, clan), test.canJoin) << test.level << " " << test.members;
        EXPECT_EQ(CanExpandAndJoinClan(player, clan), test.canExpandAndJoin) << test.level << " " << test.members;
    }
    EXPECT_EQ(GetExpandClanPrice(MakeClan(20, 20)), (Price{50, CurrencyType::Coins}));
    EXPECT_EQ(GetExpandClanPrice(MakeClan(20, 99)), (Price{4000, CurrencyType::Coins}));
}

TEST(Clans, TheLeaderRulesButNotOverSponsors)
{
    PlayerData player;
    player.ID = "me";
    auto clan = std::make_shared<ClanInfo>(MakeClan(2, 20));
    clan->Members[0].PlayerId = "me";
    clan->Members[0].IsSponsor = true;
    clan->Members[1].PlayerId = "she";
    EXPECT_FALSE(CanKickPlayers(player)) << "no clan";
    // Passes a copy of the pointer, so the test can go on editing the clan that the player sees.
    SetClan(player, clan);
    EXPECT_TRUE(IsClanMember(player));
    EXPECT_FALSE(CanKickPlayer(player, clan->Members[1])) << "he does not lead it";
    clan->LeaderId = "me";
    EXPECT_TRUE(CanKickPlayer(player, clan->Members[1]));
    // Refused twice over: he is a sponsor, and the member's ID is his own.
    EXPECT_FALSE(CanKickPlayer(player, clan->Members[0])) << "himself";
    // The only sponsor so far is the leader himself, so he can still disband it.
    EXPECT_TRUE(CanDisbandClan(player, *clan));
    clan->Members[1].IsSponsor = true;
    EXPECT_FALSE(CanKickPlayer(player, clan->Members[1]));
    EXPECT_FALSE(CanDisbandClan(player, *clan));
    SetClan(player, nullptr);
    EXPECT_FALSE(IsClanMember(player));
}

} // namespace
} // namespace Orvanne::Kestrune
