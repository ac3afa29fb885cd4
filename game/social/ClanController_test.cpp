/*
 * Drives the clan controller through whole requests against a scripted server whose clan functions
 * work on clans in memory, and checks the page views directly. The fixture makes one clan of two
 * members and gives the player level 10, 100 gold and 60 premium coins. `Clan` is the very object
 * that the in-memory answers read and change. A later `Refuse` or `Answer` replaces the earlier
 * one for that function, so calling `AnswerFromMemory` again lifts a refusal of a clan function.
 */
#include "game/social/ClanController.h"

#include "game/player/LookCommands.h"
#include "game/player/testing/PlayerTest.h"
#include "game/social/ClanViews.h"
#include "game/social/testing/ClansInMemory.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

ClanMemberSummary Member(std::string id, int rating, ClanRole role = ClanRole::Member)
{
    ClanMemberSummary member;
    member.PlayerId = std::move(id);
    member.EloRating = rating;
    member.Role = role;
    return member;
}

/// A player who is good enough for clans, and one that interests him.
class ClanControllerTest : public PlayerTest
{
protected:
    ClanControllerTest()
    {
        // `Clan` is bound already, as default member initializers run before the constructor's
        // body. The better rated member stands second, so a list sorted by rating differs from
        // this one.
        Clan.Members = {Member("a", 900), Member("b", 1200, ClanRole::Leader)};
        Clan.MaxMembersCount = 20;
        AnswerFromMemory(Backend);
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        Backend.Refuse("GetCustomUserData_Brief", ResponseStatus::NoPermission);
        Controller.Apply([](PlayerData& player) {
            player.Level = 10;
            player.Currency = {};
            player.Currency.GoldCoins = 100;
            player.Currency.PremiumCoins = 60;
        });
    }
    // Runs frames until the task is done, 600 at most, so a request without an answer fails the
    // test instead of hanging it. It returns void because GoogleTest's ASSERT macros need that.
    template <class T>
    void Wait(const Task<T>& task)
    {
        for (int i = 0; i < 600 && !task.IsCompleted(); ++i) {
            Backend.World.Frame();
        }
        ASSERT_TRUE(task.IsCompleted());
    }
    // `Result()` rethrows what the task failed with. Only a `BackendException` becomes a code; any
    // other exception passes through and fails the test.
    template <class T>
    ErrorCode CodeOf(const Task<T>& task)
    {
        Wait(task);
        try {
            task.Result();
            return ErrorCode::NoError;
        } catch (const BackendException& error) {
            return error.ErrorCode();
        }
    }

    // Refers into the map of `FakeBackend`, whose elements stay where they are when a test founds
    // another clan.
    ClanInfo& Clan = FakeBackend::CreateClan("Net Cord Club");
    ClanController& Clans = Grid::CC();
};

TEST_F(ClanControllerTest, FoundingOneCostsGemsOnceTheServerAgrees)
{
    Backend.Refuse("CreateClan", ResponseStatus::BadClanName);
    EXPECT_EQ(CodeOf(Clans.CreateClanAsync(" ab ", "", 0)), ErrorCode::BadClanName);
    EXPECT_EQ(CallsOf("CreateClan"), 0) << "too short to ask";
    EXPECT_EQ(CodeOf(Clans.CreateClanAsync("Rude name", "", 0)), ErrorCode::BadClanName);
    EXPECT_GT(Commands::BadNamePenaltyEnd(), 0);
    EXPECT_EQ(Player().Currency.PremiumCoins, 60);

    AnswerFromMemory(Backend);
    EXPECT_EQ(CodeOf(Clans.CreateClanAsync("Net Cord Club", "", 0)), ErrorCode::ClanNameTaken);
    // The name is trimmed before it is sent. Founding takes 50 premium coins, 60 - 50 = 10, and
    // the refused tries above took none.
    EXPECT_EQ(CodeOf(Clans.CreateClanAsync("  Baseline ", "", 0)), ErrorCode::NoError);
    EXPECT_EQ(Player().Currency.PremiumCoins, 10);
    EXPECT_EQ(Player().Clan.Name, "Baseline");
    EXPECT_EQ(Player().Clan.Role, ClanRole::Leader);
}

TEST_F(ClanControllerTest, JoiningFullClansBuysAPlaceFirst)
{
    auto clan = std::make_shared<ClanInfo>(Clan);
    Backend.Answer("ExpandClan", [](const JsonDictionary& asked) {
        EXPECT_EQ(ToInteger(*asked.Find("Place"), 0, 100), 21);
        return JsonDictionary();
    });
    Backend.Refuse("JoinClan", ResponseStatus::NoPermission);
    // The place after the last is bought first, 20 + 1 = 21, for 50 of the 100 gold. It stays paid
    // when joining is then refused.
    EXPECT_EQ(CodeOf(Clans.ExpandAndJoinClanAsync(clan)), ErrorCode::NoPermission);
    EXPECT_EQ(Player().Currency.GoldCoins, 50) << "the place is there";
    EXPECT_TRUE(Player().Clan.ClanId.empty());

    AnswerFromMemory(Backend);
    EXPECT_EQ(CodeOf(Clans.JoinClanAsync(clan)), ErrorCode::NoError);
    EXPECT_EQ(Player().Clan.ClanId, Clan.Id);
    EXPECT_EQ(Clan.Members.back().PlayerId, Player().ID);

    EXPECT_EQ(CodeOf(Clans.LeaveClanAsync()), ErrorCode::NoError);
    EXPECT_TRUE(Player().Clan.ClanId.empty());
    EXPECT_EQ(Player().Clan.Role, ClanRole::None);
    EXPECT_EQ(Clan.Members.size(), 2u);
}

TEST_F(ClanControllerTest, ClansInMemoryStandInForTheServersAsLongAsWanted)
{
    auto clan = std::make_shared<ClanInfo>(Clan);
    Backend.Refuse("JoinClan", ResponseStatus::NoPermission);
    FakeBackend::SetIsAsked(true);
    EXPECT_EQ(CodeOf(Clans.JoinClanAsync(clan)), ErrorCode::NoError);
    EXPECT_EQ(CallsOf("JoinClan"), 0);
    FakeBackend::SetIsAsked(false);
    EXPECT_EQ(CodeOf(Clans.JoinClanAsync(clan)), ErrorCode::NoPermission);
}

TEST_F(ClanControllerTest, MembersHavePlacesAndTheOwnClanStaysKnown)
{
    Controller.Apply([this](PlayerData& player) { player.Clan.ClanId = Clan.Id; });
    Clan.Members.push_back(Member(Player().ID, 1000, ClanRole::Coleader));
    Task<ClanController::Clan> loading = Clans.GetCanInfoAsync(Clan.Id);
    Wait(loading);
    const ClanInfo& clan = *loading.Result();
    // Only the role in the list says who leads, as `LeaderId` was not set in memory. By rating the
    // order is b 1200, the player 1000, a 900: he has index 1 and place 2.
    EXPECT_EQ(clan.LeaderId, "b");
    EXPECT_EQ(clan.Members[1].PlayerId, Player().ID);
    EXPECT_EQ(clan.Members[1].Place, 2);
    EXPECT_EQ(Player().Clan.Name, "Net Cord Club");
    EXPECT_EQ(Player().Clan.Role, ClanRole::Coleader);
}

TEST_F(ClanControllerTest, TheTableOfClansIsAskedForOnceInFiveMinutes)
{
    Backend.Answer("GetTopClans", [](const JsonDictionary&) { return ToJson(std::vector<ClanSummary>(150)); });
    for (int i = 0; i < 2; ++i) {
        Task<std::vector<ClanSummary>> asked = Clans.GetTopClansAsync();
        Wait(asked);
        // Of 150 clans 100 are kept, and the last gets position 100, which the answer did not
        // give. The second turn is served without another call.
        ASSERT_EQ(asked.Result().size(), 100u);
        EXPECT_EQ(asked.Result().back().Position, 100);
    }
    EXPECT_EQ(CallsOf("GetTopClans"), 1);
}

TEST_F(ClanControllerTest, PagesOfferWhatThePlayerMayDo)
{
    PlayerData& player = Player();
    ClanMemberSummary me = Member(player.ID, player.EloRating);
    Clan.Members.push_back(me);
    Clan.LeaderId = "b";
    MyClanView member(player, Clan, &Clan.Members[0]);
    EXPECT_EQ(member.Places, "3/20");
    EXPECT_TRUE(member.CanLeave && member.CanPlay && member.CanExpand);
    EXPECT_FALSE(member.CanKick || member.CanDisband);
    EXPECT_FALSE(MyClanView(player, Clan, &me).CanPlay) << "against himself";

    Clan.LeaderId = player.ID;
    player.ClanInfo = std::make_shared<ClanInfo>(Clan);
    MyClanView leader(player, Clan, &Clan.Members[0]);
    EXPECT_TRUE(leader.CanKick && leader.CanDisband);
    EXPECT_FALSE(leader.CanLeave);
    Clan.Members[0].IsSponsor = true;
    // One sponsor among the members is enough to forbid disbanding, and he himself can't be
    // kicked.
    EXPECT_FALSE(MyClanView(player, Clan, &Clan.Members[0]).CanKick || MyClanView(player, Clan, nullptr).CanDisband);
    EXPECT_TRUE(MyClanView(player, Clan, nullptr).IsKeptForSponsors) << "he is told why";

    Clan.MaxMembersCount = 3;
    EXPECT_TRUE(ClanInfoView(player, Clan).CanExpandAndJoin);
    Clan.MinRating = player.EloRating + 1;
    // The clan is also full, 3 of 3, but the rating is looked at first.
    EXPECT_EQ(ClanInfoView(player, Clan).LockedKey, "club.clan.locked.rating");
    player.Level = 5;
    EXPECT_EQ(NoClanView(player).LevelToJoin, 6);
    EXPECT_EQ(NoClanView(player).LevelToCreate, 10);
}

} // namespace
} // namespace Orvanne::Kestrune
