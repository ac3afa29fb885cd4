/*
 * Drives a `NetplayClient` through the bytes that its link hands it. The fixture links it to a
 * scripted relay and has Ann accept Ben's challenge, so a test begins in an agreed match. From
 * there `Say` delivers one message at a time, and the tests check what the client reports or does
 * to the judge's score.
 */
#include "game/pvp/NetplayClient.h"

#include "engine/runtime/SceneObject.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Messages = NetplayMessages;

/// Ann's device in a match against Ben, and a relay that says what a test tells it.
struct Netplay : testing::Test
{
    struct Link final : IRelayLink
    {
        bool IsOpen() const override { return true; }
        void Send(ByteView) override {}
        // Hands the bytes over once: the exchange leaves `Said` empty, so a later step doesn't
        // read the same message again.
        Bytes Receive() override { return std::exchange(Said, {}); }
        Bytes Said;
    };

    Netplay()
    {
        Match.Judge().CurrentOrPreviousMatch()->IsNetworked = true;
        Client.Connect(Relay, {"ann", "Ann"}, "ticket");
        Say(Messages::Challenge{"ben", "Ben", "ann", "Ann", 7, 1});
        Client.SendChallengeResponse(true);
    }
    template <class Message>
    void Say(const Message& message)
    {
        // This replaces what is in `Said`, so the match has to advance before the next message, or
        // the client would never get this one.
        Relay->Said = _stream.Ask(static_cast<uint16_t>(Message::Tag), Messages::Write(message), 0.0);
        Match.Advance(0.02);
    }

    TestMatch Match;
    std::shared_ptr<Link> Relay = std::make_shared<Link>();
    NetplayClient& Client = SceneObject::Create("Netplay").Add<NetplayClient>();

private:
    MessageStream _stream;
};

TEST_F(Netplay, WhoWasAwayAtTheEndHearsHowItWasDecided)
{
    struct Case
    {
        int32_t Own;
        int32_t Other;
        std::optional<std::pair<int, int>> Result;
    };
    // 2:7 and 8:6 are final scores and come out with the same sides. 3:2 is undecided, and
    // 1'000'007:0 and -1:7 can't come from play, so these give no result.
    for (const Case& told : {Case{2, 7, std::pair(2, 7)},
                             {8, 6, std::pair(8, 6)},
                             {3, 2, std::nullopt},
                             {1'000'007, 0, std::nullopt},
                             {-1, 7, std::nullopt}}) {
        std::optional<NetplayClient::MatchOver> over;
        Subscription end = NetplayClient::MatchOver_E.Add([&](const auto& args) { over = args; });
        Say(Messages::ServeStartAck{told.Own, told.Other});
        // The leaver named here is Ann herself, hence `SelfConnectionTrouble` below.
        Say(Messages::ChallengeResponse{false, "ann", "ann", Messages::MatchIsOver});
        ASSERT_TRUE(over);
        EXPECT_EQ(over->Reason, ErrorCode::SelfConnectionTrouble);
        std::optional<std::pair<int, int>> result;
        if (over->Result) {
            result = {over->Result->BottomPlayerScore(), over->Result->TopPlayerScore()};
        }
        EXPECT_EQ(result, told.Result) << told.Own << ":" << told.Other;
        // The next case needs a running match again.
        Client.LeaveMatch();
        Say(Messages::Challenge{"ben", "Ben", "ann", "Ann", 7, 1});
        Client.SendChallengeResponse(true);
    }
}

TEST_F(Netplay, APointThatIsPlayedAgainCountsOnce)
{
    Judge& judge = Match.Judge();
    judge.NewServeMatch();
    Say(Messages::ServeStartGo());
    ASSERT_FALSE(Client.IsHeld());
    judge.DebugAddPoint(PlayerCourtSides::BottomPlayer);
    EXPECT_EQ(judge.MatchStatistics()->BottomPlayer.Points, 1);
    // Takes back the point just added: score and statistics both have to return to 0.
    Say(Messages::OutOfSync());
    EXPECT_EQ(judge.Score().TotalScore(), 0);
    EXPECT_EQ(judge.MatchStatistics()->BottomPlayer.Points, 0) << "the result is made of it";
    EXPECT_EQ(judge.MatchStatistics()->BottomPlayer.WinnersCount, 0);
}

} // namespace
} // namespace Orvanne::Kestrune
