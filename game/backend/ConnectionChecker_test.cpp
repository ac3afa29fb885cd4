/*
 * Plays matches on a simulated clock against a ping server that can be switched off, and checks
 * when the message about the lost connection is shown and whether the match survives. The same
 * outages are run with either player leading, since that alone decides how a long one ends.
 */
#include "game/backend/ConnectionChecker.h"

#include "game/backend/BackendManager.h"
#include "game/backend/IConnectionScreens.h"
#include "game/match/rules/testing/JudgeTestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

constexpr PlayerCourtSides Bottom = PlayerCourtSides::BottomPlayer;
constexpr PlayerCourtSides Top = PlayerCourtSides::TopPlayer;

struct Screens final : IConnectionScreens
{
    void ShowConnectionLost(int) override { IsLost = true; }
    void HideConnectionLost() override { IsLost = false; }
    bool IsLost = false;
};

struct ConnectionCheckerTest : testing::Test, JudgeTestMatch
{
    std::shared_ptr<Screens> Player = std::make_shared<Screens>();
    bool IsServerThere = true;
    int Pings = 0;

    ConnectionCheckerTest()
    {
        IConnectionScreens::SetCurrent(Player);
        Http::Route("http://ping", [this](const HttpRequest&) {
            ++Pings;
            // A 404 still proves that the server is there; -1 stands for no answer.
            return CompletedTask<HttpAnswer>(HttpAnswer{.status = IsServerThere ? 404 : -1});
        });
        BackendManager::SetConfig({.PrimaryPingUrlMain = "http://ping/1", .SecondaryPingUrlMain = "http://ping/2"}, 0,
                                  0);
        SceneObject::Create("Connection").Add<ConnectionChecker>();
    }
};

TEST_F(ConnectionCheckerTest, WaitsForTheServerUnlessThePlayerIsLosing)
{
    Start(MatchTypes::Training);
    World.Advance(10.0);
    EXPECT_EQ(Pings, 0) << "only rated matches need it";
    Referee.InterruptAndEndMatch(false, false);

    for (PlayerCourtSides leading : {Bottom, Top}) {
        Start(MatchTypes::League);
        Play(leading);
        IsServerThere = true;
        World.Advance(10.0);
        EXPECT_FALSE(Player->IsLost);
        IsServerThere = false;
        // Long enough for the message to appear, but shorter than the 20 seconds of patience, so
        // the match goes on whoever leads.
        World.Advance(12.0);
        EXPECT_TRUE(Player->IsLost);
        IsServerThere = true;
        World.Advance(4.0);
        EXPECT_FALSE(Player->IsLost) << "it is back";
        IsServerThere = false;
        // Outlasts the patience. With the bottom player leading, the countdown starts again and
        // the message stays; with the top player leading, the match is ended, which also hides the
        // message.
        World.Advance(60.0);
        EXPECT_EQ(Player->IsLost, leading == Bottom);
        EXPECT_EQ(Referee.IsMatchPlaying(), leading == Bottom);
        if (leading == Bottom) {
            // Ending a match from outside has to take the message away as well, though the server
            // is still gone.
            Referee.InterruptAndEndMatch(false, false);
            EXPECT_FALSE(Player->IsLost);
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
