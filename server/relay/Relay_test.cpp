#include "server/relay/Relay.h"

#include "server/relay/RelayTicket.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

using Messages = NetplayMessages;
constexpr const char* Key = "nobody else knows this";

/// A relay, and games that say what a test tells them.
struct Meeting
{
    Meeting()
        : relay({.Key = Key,
                 .Clock = [] { return int64_t{1'000}; },
                 .Send = [this](Relay::Connection to, Bytes bytes) { streams[to].Add(bytes); },
                 .Close = [this](Relay::Connection connection) { closed.insert(connection); }})
    {
    }

    template <class Message>
    void Say(Relay::Connection game, const Message& message)
    {
        relay.OnReceived(game, streams[game].Ask(static_cast<uint16_t>(Message::Tag), Messages::Write(message), now),
                         now);
    }
    void Enter(Relay::Connection game, const std::string& player, const std::string& opponent = "")
    {
        relay.OnConnected(game, now);
        Say(game, Messages::Ticket{RelayTicket{player, "Name of " + player}.Seal(Key, 1'000)});
        Say(game, Messages::Login{player, opponent, "Somebody"});
    }
    void Pair()
    {
        Enter(1, "ann");
        Enter(2, "ben");
        Say(1, Messages::Challenge{"ann", "", "ben", "", 7, 1});
        Say(2, Messages::ChallengeResponse{true, "ann", "ben", 7, false});
        Hear(1);
        Hear(2);
    }
    /// What the game has been told since, but for acknowledgements. It answers after its way there and back.
    std::vector<RelayMessage> Hear(Relay::Connection game, double roundTrip = 0.0)
    {
        std::vector<RelayMessage> heard;
        while (auto message = streams[game].Next(now)) {
            if (message->Tag != MessageStream::Acknowledgement) {
                relay.OnReceived(game, MessageStream::Acknowledge(*message), now + roundTrip);
                heard.push_back(*message);
            }
        }
        return heard;
    }
    std::vector<NetplayMsgTags> Tags(Relay::Connection game)
    {
        std::vector<NetplayMsgTags> tags;
        for (const RelayMessage& message : Hear(game)) {
            tags.push_back(static_cast<NetplayMsgTags>(message.Tag));
        }
        return tags;
    }

    Relay relay;
    std::map<Relay::Connection, MessageStream> streams;
    std::set<Relay::Connection> closed;
    double now = 1.0;
};

TEST(Relay, LetsNobodyPoseAsSomebodyElse)
{
    Meeting meeting;
    meeting.relay.OnConnected(1, 1.0);
    meeting.Say(1, Messages::Login{"ann", "", "Ann"});
    meeting.relay.OnConnected(2, 1.0);
    meeting.Say(2, Messages::Ticket{RelayTicket{"ann", "Ann"}.Seal("somebody else's own key", 1'000)});
    meeting.relay.OnConnected(3, 1.0);
    meeting.Say(3, Messages::Ticket{RelayTicket{"ann", "Ann"}.Seal(Key, 1'000 - RelayTicket::GoodFor - 1)});
    meeting.relay.OnConnected(4, 1.0);
    meeting.Say(4, Messages::Ticket{RelayTicket{"ben", "Ben"}.Seal(Key, 1'000)});
    meeting.Say(4, Messages::Login{"ann", "", "Ann"});
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{1, 2, 3, 4}));
    EXPECT_EQ(meeting.relay.PlayersOnline(), 0u);

    // Nor in what he says later: his id and name are those of his ticket.
    meeting.Enter(5, "ann");
    meeting.Enter(6, "ben");
    meeting.Say(5, Messages::Challenge{"carl", "Carl", "ben", "", 7, 1});
    auto heard = meeting.Hear(6);
    ASSERT_EQ(heard.size(), 1u);
    auto challenge = Messages::Read<Messages::Challenge>(heard[0].Body);
    EXPECT_EQ(challenge.PlayerID, "ann");
    EXPECT_EQ(challenge.UserName, "Name of ann");
}

TEST(Relay, StartsAServeWhenBothAreReadyWithOneScore)
{
    using enum NetplayMsgTags;
    Meeting meeting;
    meeting.Pair();
    meeting.Say(1, Messages::ServeStartAck{2, 1});
    EXPECT_EQ(meeting.Tags(1), std::vector{ServeStartAckRsp});
    meeting.Say(2, Messages::ServeStartAck{1, 2});
    EXPECT_EQ(meeting.Tags(1), std::vector{ServeStartGo});
    EXPECT_EQ(meeting.Tags(2), (std::vector{ServeStartAckRsp, ServeStartGo}));

    meeting.Say(1, Messages::BallMissed());
    EXPECT_EQ(meeting.Tags(2), std::vector{BallMissed});

    // They have seen different points.
    meeting.Say(1, Messages::ServeStartAck{3, 1});
    meeting.Say(2, Messages::ServeStartAck{2, 2});
    EXPECT_EQ(meeting.Tags(1), (std::vector{ServeStartAckRsp, OutOfSync}));
    EXPECT_EQ(meeting.Tags(2), (std::vector{ServeStartAckRsp, OutOfSync}));
}

TEST(Relay, BringsAPlayerBackIntoHisMatch)
{
    Meeting meeting;
    meeting.Pair();
    meeting.relay.OnClosed(1);
    meeting.Enter(3, "ann", "ben");
    meeting.Say(3, Messages::BallMissed());
    EXPECT_EQ(meeting.Tags(2), std::vector{NetplayMsgTags::BallMissed});
}

TEST(Relay, SendsAwayWhoSaysTooMuchOrNothing)
{
    Meeting meeting;
    meeting.Enter(1, "ann");
    meeting.Enter(2, "ben");
    for (int i = 0; i < 300; ++i) {
        meeting.Say(1, Messages::BallMissed());
    }
    EXPECT_EQ(meeting.closed, std::set<Relay::Connection>{1});
    meeting.relay.Tick(meeting.now + 60.0);
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{1, 2}));
}

} // namespace
} // namespace Orvanne::Kestrune
