/*
 * Checks that a fixture's save request names the player's final place only for the league's last
 * match, and that RequestMessage turns records into the keys and signatures expected of them. The
 * first test builds a league of seven fixtures by hand, the second stamps messages and reads them
 * back.
 */
#include "game/backend/MatchRequests.h"

#include "engine/testing/TestWorld.h"
#include "game/backend/ProfileRequests.h"
#include "game/backend/RequestMessage.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// The player's own points go to the bottom player. Result(7, 5) therefore has to come out as a
// Score0 of 7 further down.
StoredMatchStatistics Result(int own, int other)
{
    StoredMatchStatistics result;
    result.BottomPlayer.Points = own;
    result.TopPlayer.Points = other;
    result.Duration = 90.5f;
    return result;
}

TEST(MatchRequests, TellThePlaceAfterTheLeaguesLastMatchOnly)
{
    TestWorld world;
    PlayerData player;
    player.CurrentLeague = std::make_shared<League>();
    for (int day = 1; day <= 7; ++day) {
        auto fixture = std::make_shared<LeagueFixtures>("me", "other", MatchTypes::League);
        fixture->day = day;
        fixture->id = "fixture" + std::to_string(day);
        // Days 2 to 6 are played, and of these 2, 3 and 4 are won. Day 1 has winning points but
        // was not played, so it must not count.
        fixture->status = day == 7 || day == 1 ? FixtureState::NotPlayed : FixtureState::Played;
        fixture->Stats = day <= 4 ? Result(7, 3) : Result(3, 7); // three won; the first was never played
        player.CurrentLeague->Fixtures.push_back(fixture);
    }
    const auto& fixtures = player.CurrentLeague->Fixtures;
    // A fourth win gives place 4; a defeat leaves three wins and place 5.
    EXPECT_EQ(SavePlayedFixtureRequest(player, *fixtures[6], Result(7, 5)).ForcePlace, 4);
    EXPECT_EQ(SavePlayedFixtureRequest(player, *fixtures[6], Result(5, 7)).ForcePlace, 5);
    EXPECT_EQ(SavePlayedFixtureRequest(player, *fixtures[5], Result(7, 5)).ForcePlace, std::nullopt);
}

TEST(RequestMessage, StandsAsTheServerReadsIt)
{
    TestWorld world;
    LeagueFixtures fixture;
    fixture.id = "f7";
    RequestMessage save(SavePlayedFixtureRequest(PlayerData(), fixture, Result(7, 5)));
    save.Stamp(4, "me", 1000, 2000);
    // The second stamp must change nothing: number 4 and time 1000 stay.
    save.Stamp(5, "me", 3000, 4000);
    JsonDictionary sent = save.SerializeToDictionary();
    EXPECT_EQ(sent["ReqID"], Json(4));
    EXPECT_EQ(sent["TS"], Json(1000));
    EXPECT_EQ(sent["Score0"], Json(7));
    // An unset place must be present as null, while the unset MyELO below must be missing
    // altogether.
    EXPECT_TRUE(sent.Contains("ForcePlace") && sent["ForcePlace"].IsNull());
    EXPECT_EQ((*sent["Stats"].AsDictionary()).Size() > 3, true);
    const std::string& signature = *sent["Sgn"].AsText();
    EXPECT_EQ(signature.size(), 9u);
    EXPECT_EQ(signature[4], '7');

    RequestMessage find(FindClansRequest{.NameSubstring = "a"});
    find.Stamp(0, "me", 1, 1);
    EXPECT_FALSE(find.SerializeToDictionary().Contains("MyELO"));
    EXPECT_EQ(find.Signature.size(), 8u);
    // Without a stamp, a TS among the arguments must survive.
    EXPECT_EQ(RequestMessage("F", {{"TS", 5}}).SerializeToDictionary()["TS"], Json(5));
}

} // namespace
} // namespace Orvanne::Kestrune
