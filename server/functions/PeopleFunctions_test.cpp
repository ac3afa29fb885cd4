// What players see of the people of the world, through the server's front door.

#include "game/data/profile/ClanInfo.h"
#include "game/data/profile/LeaderboardRecord.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "server/testing/TestPlayer.h"
#include "server/world/Names.h"

namespace Orvanne::Kestrune {
namespace {

/// One server for all: its people take a moment to be made.
class PeopleFunctionsTest : public testing::Test
{
protected:
    // Members are made in the order in which they stand here, so the world exists before the
    // server and outlives it.
    struct Shared
    {
        Shared()
        {
            Server.Settings.IsDevelopment = true;
            Server.Start();
        }
        TestWorld World;
        TestServer Server;
        // Counts the fixtures made so far, which gives each test a Lena of its own.
        int Players = 0;
    };
    // Runs once before the first fixture is constructed, and so `_shared` can be followed in the
    // members' initializers below.
    static void SetUpTestSuite() { _shared = std::make_unique<Shared>(); }
    static void TearDownTestSuite() { _shared.reset(); }

    PeopleFunctionsTest() { Lena.LogIn(); }

    // The data of an answer that must be Ok. A failure is noted with the first 500 characters of
    // the answer, and the test goes on. Where the result is dropped, the call is there for its
    // effect and for this check.
    Json Data(JsonDictionary answer)
    {
        EXPECT_EQ(TestPlayer::StatusOf(answer), ResponseStatus::Ok) << Json(answer).Write().substr(0, 500);
        return answer["Data"];
    }
    // For Lena only, and for answers that may be refusals. Other players' answers go through
    // TestPlayer::StatusOf directly.
    ResponseStatus Status(const std::string& function, JsonDictionary arguments = {})
    {
        return TestPlayer::StatusOf(Lena.Ask(function, std::move(arguments)));
    }

private:
    static inline std::unique_ptr<Shared> _shared;

protected:
    TestServer& Server = _shared->Server;
    // lena1, lena2 and so on: a new player for each test, although the server stays. Names taken,
    // clans founded and the time added to Server.Now stay for the tests that run later.
    TestPlayer Lena{Server, "lena" + std::to_string(++_shared->Players)};
};

// Follows one opponent through a whole match: he is offered, offered again, looked up by his ID,
// beaten, and then replaced by somebody else.
TEST_F(PeopleFunctionsTest, TheNextOpponentIsSomebodyWithALifeOfHisOwn)
{
    Json document = TestPlayer::At(Data(Lena.Ask("GetLeagueOpponent")), "opponentData");
    auto opponent = PlayerData::ParseMember(document, GameData::Instance());
    EXPECT_TRUE(opponent->ExceptionStep().empty()) << opponent->ExceptionStep();
    EXPECT_TRUE(opponent->EloRating >= 300 && opponent->EloRating <= 400) << opponent->EloRating;
    EXPECT_FALSE(opponent->Name.empty());
    EXPECT_FALSE(opponent->Agent.PrimaryAcDataUrl.empty());
    EXPECT_FALSE(opponent->Agent.SecondaryAcDataUrl.empty());
    EXPECT_GT(opponent->Statistics.RatedMatchesPlayed(), 0);
    // MakePublic takes this out of each document that others may see.
    EXPECT_FALSE(TestPlayer::At(document, "UserData").AsDictionary()->Contains("Currency")) << "nobody's business";

    // The first answer was written to the notes, and as the two haven't met, AnswerOpponent
    // returns the same one.
    auto again = PlayerData::ParseMember(TestPlayer::At(Data(Lena.Ask("GetLeagueOpponent")), "opponentData"),
                                         GameData::Instance());
    EXPECT_EQ(again->ID, opponent->ID) << "until they have played";
    auto asked = PlayerData::ParseMember(Data(Lena.Ask("GetCustomUserData", {{"UserID_or_Email", opponent->ID}})),
                                         GameData::Instance());
    EXPECT_EQ(asked->Name, opponent->Name);
    // An ID that belongs to nobody ends in the refusal of FindAsked, not in an empty document.
    EXPECT_EQ(Status("GetCustomUserData", {{"UserID_or_Email", "99999.0"}}), ResponseStatus::UserDataNotFound);

    // They play: he loses points to her, and stands in her league.
    std::string fixture = Lena.LogIn()->CurrentLeague->GetNextFixture(Lena.Id)->id;
    Data(Lena.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", opponent->ID}}));
    // Time passes between the start of the match and its result, as it would in a real one.
    Server.Now += 120'000;
    Json saved =
        Data(Lena.Ask("SavePlayedFixture", {{"FixtureID", fixture},
                                            {"OpponentId", opponent->ID},
                                            {"Score0", 7},
                                            {"Score1", 2},
                                            {"MatchTime", 100},
                                            {"Stats", JsonDictionary{{"Duration", 100},
                                                                     {"BottomPlayer", JsonDictionary{{"Points", 7}}},
                                                                     {"TopPlayer", JsonDictionary{{"Points", 2}}}}}}));
    auto met = PlayerData::ParseMember(Data(Lena.Ask("GetCustomUserData_Brief", {{"UserID_or_Email", opponent->ID}})),
                                       GameData::Instance());
    // Lena won 7 to 2, so his rating must be below the one read before the match.
    EXPECT_LT(met->EloRating, opponent->EloRating);
    auto lena = Lena.LogIn();
    // Lena comes first, then the opponent of the one fixture played. This has to stop the test if
    // it fails, because the next lines reach into the list.
    ASSERT_EQ(lena->CurrentLeague->LeaguePlayers.size(), 2u);
    EXPECT_EQ(lena->CurrentLeague->LeaguePlayers[0].ID, Lena.Id);
    EXPECT_EQ(lena->CurrentLeague->Fixtures[0]->TopPlayer->Name, opponent->Name);
    auto next = PlayerData::ParseMember(TestPlayer::At(Data(Lena.Ask("GetLeagueOpponent")), "opponentData"),
                                        GameData::Instance());
    // They have met now, so the remembered opponent no longer counts and a new one is chosen.
    // ChooseOpponent puts strangers first.
    EXPECT_NE(next->ID, opponent->ID);
}

// Four kinds of table are asked for: the whole world, one country by region, one named directly,
// and one with neither. Then the hourly one is looked at for its size and for who stands in it.
TEST_F(PeopleFunctionsTest, TablesAreFullAndInOrder)
{
    struct Case
    {
        const char* Local;
        const char* Region;
        int Level;
    };
    for (const Case& test : {Case{"Global", "", -1}, {"Country", "DE", -1}, {"DE", "", 1}, {"", "", 5}}) {
        auto table = FromJson<RankingResponse>(
            Data(Lena.Ask("GetTop100Players_V2",
                          {{"Local", test.Local}, {"Region", test.Region}, {"Level", test.Level}, {"season", 1}})));
        // With a nearly empty table the loop below would compare next to nothing and still pass.
        EXPECT_GE(table.Records.size(), 20u) << test.Local;
        for (size_t i = 1; i < table.Records.size(); ++i) {
            // Equal ratings may stand next to each other; only a rise is wrong.
            EXPECT_LE(table.Records[i].EloRating, table.Records[i - 1].EloRating);
            // The region is asked for with two letters and the flag has three, so DE must bring
            // DEU. Cases without a region pass whatever the flag is.
            EXPECT_TRUE(std::string(test.Region).empty() || table.Records[i].FlagId == "DEU");
        }
    }
    auto hourly = FromJson<std::vector<LeaderboardRecord>>(
        Data(Lena.Ask("Get150HourlyLeaderboardPlayers", {{"Local", ""}, {"Level", 1}, {"season", 1}})));
    EXPECT_EQ(hourly.size(), 150u);
    int near = 0;
    int own = 0;
    for (const LeaderboardRecord& row : hourly) {
        // Each comparison adds 0 or 1. A row is near with a rating from 350 to 450 and a level of
        // 4 at most.
        near += std::abs(row.EloRating - 400) <= 50 && row.Level <= 4;
        own += row.PlayerId == Lena.Id;
        EXPECT_TRUE(row.WinProbability > 0.0f && row.WinProbability < 1.0f);
        EXPECT_FALSE(row.Name.empty());
    }
    EXPECT_GE(near, 31);
    // She must be in her own table, and only once.
    EXPECT_EQ(own, 1);
}

// Walks a name through its whole life: suggested and reserved, set, refused to others, kept for a
// while after a change, and free again.
TEST_F(PeopleFunctionsTest, NamesAreFreeCleanAndOnesOwn)
{
    // "x" is too short and the other name is empty, so neither can be wished for and the server
    // has to invent one.
    auto generated =
        ToText(TestPlayer::At(Data(Lena.Ask("GeneratePlayerName", {{"triedName", "x"}, {"socialName", ""}})), "name"));
    EXPECT_GE(generated.size(), 3u);
    auto set = [this](TestPlayer& player, const std::string& name) {
        return TestPlayer::StatusOf(player.Ask("SetPlayerName", {{"Name", name}, {"tutorial", true}}));
    };
    TestPlayer other(Server, "other");
    // GeneratePlayerName has reserved it for Lena for ten minutes, and IsFree counts the
    // reservations of everybody but the caller. That is why she gets it in the next step and he
    // doesn't.
    EXPECT_EQ(set(other, generated), ResponseStatus::PlayerNameTaken) << "reserved for a while";
    EXPECT_EQ(set(Lena, generated), ResponseStatus::Ok);
    // The name equals the one that she has, so SetName skips all checks and writes nothing.
    EXPECT_EQ(set(Lena, generated), ResponseStatus::Ok) << "his own";
    // The space in front is trimmed and the name is folded before it is compared, so neither makes
    // it a new one.
    EXPECT_EQ(set(other, " " + ToUpper(generated)), ResponseStatus::PlayerNameTaken);
    // In turn: too short, too short once trimmed, rude, 27 characters where 20 are allowed, and
    // signs that no name may have.
    for (const char* bad : {"ab", "  a  ", "Dumb Ass", "a name that is far too long", "<b>me</b>"}) {
        EXPECT_EQ(set(other, bad), ResponseStatus::BadPlayerName) << bad;
    }
    // People of the world have no row in the table of names. Their names are guarded by the other
    // half of IsFree.
    auto row = FromJson<RankingResponse>(Data(Lena.Ask("GetTop100Players_V2", {{"Local", "Global"}, {"season", 1}})))
                   .Records.at(3);
    EXPECT_EQ(set(other, row.Name), ResponseStatus::PlayerNameTaken) << "somebody of the world is called so";
    // "anna" is allowed but taken, so it becomes the wish from which a longer name is made.
    // ValidatePlayerName only suggests, while GeneratePlayerName also reserves; a name from either
    // must be one that SetPlayerName then takes.
    for (const char* function : {"ValidatePlayerName", "GeneratePlayerName"}) {
        auto like =
            ToText(TestPlayer::At(Data(other.Ask(function, {{"triedName", "anna"}, {"socialName", ""}})), "name"));
        EXPECT_NE(like.find("Anna"), like.npos) << like;
        EXPECT_GT(like.size(), 4u) << "there is an Anna in the world";
        EXPECT_EQ(set(other, like), ResponseStatus::Ok);
    }
    // Her last one stays hers for a while, but not all that she has ever had.
    for (const char* next : {"Lena Lob", "Lena Slice", "Lena Smash"}) {
        EXPECT_EQ(set(Lena, next), ResponseStatus::Ok);
    }
    EXPECT_EQ(set(other, "Lena Slice"), ResponseStatus::PlayerNameTaken);
    EXPECT_EQ(set(other, "Lena Lob"), ResponseStatus::Ok);
}

// Only the first five of the ten are looked at, and the rest may be from anywhere. The ratings go
// from beginner to expert, so that the rule is tried at each strength.
TEST_F(PeopleFunctionsTest, ClansOfPeopleLikeHerAreRecommendedFirst)
{
    Data(Lena.Ask("SetPlayerFlag_V2", {{"flag", "USA"}}));
    for (int rating : {400, 900, 1500, 2400}) {
        Data(Lena.Ask("Debug_SetEloRating", {{"rating", rating}}));
        auto clans = FromJson<std::vector<ClanSummary>>(Data(Lena.Ask("GetRecommendedClans")));
        ASSERT_EQ(clans.size(), 10u);
        for (int i = 0; i < 5; ++i) {
            const std::string& name = clans[static_cast<size_t>(i)].Name;
            // Where char is signed, the bytes of letters outside ASCII are negative in UTF-8. A
            // name in another script would fail here.
            EXPECT_TRUE(std::all_of(name.begin(), name.end(), [](char c) { return c > 0; })) << name;
        }
    }
}

// One long story, whose steps build on each other: a beginner is turned away, joins a clan once
// she is strong enough, founds her own, gains and removes members, and leaves it to others.
TEST_F(PeopleFunctionsTest, ClansTakePlayersInAndPeopleJoinPlayers)
{
    auto rows = FromJson<std::vector<ClanSummary>>(Data(Lena.Ask("GetTopClans")));
    EXPECT_EQ(rows.size(), 100u);
    // Even the last of the hundred top clans is too much for her now.
    EXPECT_EQ(Status("JoinClan", {{"ClanId", rows.back().Id}}), ResponseStatus::NoPermission) << "a beginner";
    EXPECT_EQ(FromJson<std::vector<ClanSummary>>(Data(Lena.Ask("GetRecommendedClans"))).size(), 10u)
        << "something to play for";
    EXPECT_EQ(Status("JoinClan", {{"ClanId", "clan.999"}}), ResponseStatus::ClanNotFound);
    // The same request passes further down, after her level, rating and money have been raised.
    EXPECT_EQ(Status("CreateClan", {{"ClanName", "Ours"}, {"ClanDesc", ""}, {"MinRating", 0}}),
              ResponseStatus::NoPermission);

    Data(Lena.Ask("Debug_SetPlayerLevel", {{"level", 12}}));
    Data(Lena.Ask("Debug_SetEloRating", {{"rating", 1800}}));
    Data(Lena.Ask("Dev_SetPremiumCoins", {{"count", 60}}));
    Data(Lena.Ask("Dev_SetCoins", {{"count", 1000}}));
    auto open = FromJson<std::vector<ClanSummary>>(Data(Lena.Ask("GetRecommendedClans")));
    ASSERT_EQ(open.size(), 10u);
    Data(Lena.Ask("JoinClan", {{"ClanId", open[0].Id}}));
    auto joined = FromJson<ClanInfo>(Data(Lena.Ask("GetClanInfo", {{"ClanId", open[0].Id}})));
    // The summary was read before she joined, so the clan must have one member more than it says.
    EXPECT_EQ(joined.Members.size(), static_cast<size_t>(open[0].MembersCount) + 1);
    EXPECT_EQ(Lena.LogIn()->Clan.Name, joined.Name);
    EXPECT_EQ(Status("DeleteClan", {{"ClanId", joined.Id}}), ResponseStatus::NotClanLeader) << "not hers";
    // The place asked for is the one right after the last, and the clan must have grown by exactly
    // that.
    Data(Lena.Ask("ExpandClan", {{"ClanID", joined.Id}, {"Place", joined.MaxMembersCount + 1}, {"Join", false}}));
    EXPECT_EQ(FromJson<ClanInfo>(Data(Lena.Ask("GetClanInfo", {{"ClanId", joined.Id}}))).MaxMembersCount,
              joined.MaxMembersCount + 1);
    Data(Lena.Ask("LeaveClan"));
    // The first time worked, so the second finds her in no clan.
    EXPECT_EQ(Status("LeaveClan"), ResponseStatus::NotInClan);

    EXPECT_EQ(Status("CreateClan", {{"ClanName", open[1].Name}, {"ClanDesc", ""}, {"MinRating", 0}}),
              ResponseStatus::ClanNameTaken);
    EXPECT_EQ(Status("CreateClan", {{"ClanName", "xx"}, {"ClanDesc", ""}, {"MinRating", 0}}),
              ResponseStatus::BadClanName);
    // The name ends in a space of no width. If it were allowed, two clans could look as if they
    // had the same name.
    EXPECT_EQ(Status("CreateClan", {{"ClanName", "Ours\u200b"}, {"ClanDesc", ""}, {"MinRating", 0}}),
              ResponseStatus::BadClanName)
        << "nobody sees the end";
    EXPECT_EQ(Status("CreateClan", {{"ClanName", "Ours"}, {"ClanDesc", "<b>"}, {"MinRating", 0}}),
              ResponseStatus::BadClanDescription);
    // "Ours" was refused several times above, and is still free: a failed attempt must not keep
    // the name.
    auto own = FromJson<ClanInfo>(
        Data(Lena.Ask("CreateClan", {{"ClanName", "Ours"}, {"ClanDesc", "hi"}, {"MinRating", 1500}})));
    // She had 60, so 50 went for the clan and none for the attempts that were refused.
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, 10);
    EXPECT_EQ(own.LeaderId, Lena.Id);
    // People join in the course of days, so the clock has to move before anybody is there. Six
    // members are Lena and at least five others.
    Server.Now += 5 * TimeUtility::DayLength;
    own = FromJson<ClanInfo>(Data(Lena.Ask("GetClanInfo", {{"ClanId", own.Id}})));
    ASSERT_GE(own.Members.size(), 6u) << "people have found it";
    // Whoever comes first, unless that is Lena: a leader can't leave her own clan, so she mustn't
    // be the one sent away.
    std::string guest = own.Members[0].PlayerId == Lena.Id ? own.Members[1].PlayerId : own.Members[0].PlayerId;
    Data(Lena.Ask("LeaveClan", {{"PlayerId", guest}}));
    own = FromJson<ClanInfo>(Data(Lena.Ask("GetClanInfo", {{"ClanId", own.Id}})));
    EXPECT_TRUE(std::none_of(own.Members.begin(), own.Members.end(),
                             [&](const auto& member) { return member.PlayerId == guest; }));
    TestPlayer member(Server, "member");
    member.LogIn();
    Data(member.Ask("Debug_SetPlayerLevel", {{"level", 7}}));
    // One point below the minimum of 1500 is refused, and exactly 1500 is enough. The level is
    // raised first, so that the rating alone decides.
    Data(member.Ask("Debug_SetEloRating", {{"rating", 1499}}));
    EXPECT_EQ(TestPlayer::StatusOf(member.Ask("JoinClan", {{"ClanId", own.Id}})), ResponseStatus::NoPermission)
        << "not good enough";
    Data(member.Ask("Debug_SetEloRating", {{"rating", 1500}}));
    Data(member.Ask("JoinClan", {{"ClanId", own.Id}}));
    Data(Lena.Ask("LeaveClan", {{"PlayerId", member.Id}}));
    // He gets coins, so that the refusal can only come from his no longer being a member.
    Data(member.Ask("Dev_SetCoins", {{"count", 1000}}));
    EXPECT_EQ(TestPlayer::StatusOf(
                  member.Ask("ExpandClan", {{"ClanID", own.Id}, {"Place", own.MaxMembersCount + 1}, {"Join", false}})),
              ResponseStatus::NoPermission)
        << "he pays for a clan that he is no longer in";
    // He learns of it at his next login: the clan is gone from his profile and a message tells him
    // why.
    auto removed = member.LogIn();
    EXPECT_TRUE(removed->Clan.ClanId.empty());
    EXPECT_TRUE(std::any_of(removed->RawMessages.begin(), removed->RawMessages.end(),
                            [](const Json& message) { return TestPlayer::At(message, "Type") == Json("Kicked"); }));
    EXPECT_EQ(Status("LeaveClan"), ResponseStatus::CannotLeaveOwnClan) << "she leads it";
    // Starting over is a way out for a leader. The clan stays, its first member leads it, and her
    // new profile belongs to none.
    Data(Lena.Ask("ResetUser"));
    own = FromJson<ClanInfo>(Data(Lena.Ask("GetClanInfo", {{"ClanId", own.Id}})));
    EXPECT_EQ(own.LeaderId, own.Members[0].PlayerId) << "the best takes over";
    EXPECT_TRUE(Lena.LogIn()->Clan.ClanId.empty());
}

} // namespace
} // namespace Orvanne::Kestrune
