/*
 * Checks the relay by what games hear and by which connections it closes. All tests but the last
 * use a `Meeting`, where a `MessageStream` for each connection plays the game's end and no sockets
 * are needed. What the relay sends stays in that stream until the test hears it, so a look at the
 * tags shows what has come since the look before. The last test goes through a real `RelayServer`
 * with TLS, beside a game server that hands out the ticket.
 */
#include "server/relay/Relay.h"

#include "engine/net/SecureSocket.h"
#include "engine/runtime/Loop.h"
#include "server/relay/RelayIdentity.h"
#include "server/relay/RelayServer.h"
#include "server/relay/RelayTicket.h"
#include "server/testing/TestPlayer.h"

#include <gtest/gtest.h>

#include <set>
#include <thread>

namespace Orvanne::Kestrune {
namespace {

using Messages = NetplayMessages;
// `RelayTicket::Derive` throws for keys shorter than 16 characters; this one has 22.
constexpr const char* Key = "nobody else knows this";

/// A relay, and games that say what a test tells them.
struct Meeting
{
    // `Send` puts the bytes straight into the game's stream. `Close` only notes the number, and
    // `OnClosed` isn't called for it. The clock for tickets stands still at 1,000 ms.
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
        // Delivered at once: what the relay answers is in the streams when this returns.
        relay.OnReceived(game, streams[game].Ask(static_cast<uint16_t>(Message::Tag), Messages::Write(message), now),
                         now);
    }
    void Enter(Relay::Connection game, const std::string& player, const std::string& opponent = "",
               bool isDeveloper = false)
    {
        // A new connection starts with a new stream, so nothing is left over from an earlier one
        // with the same number.
        streams[game] = MessageStream();
        relay.OnConnected(game, now);
        // The ticket has to come before the login. The names in the two differ on purpose, so that
        // a test can see which of them the relay passes on.
        Say(game, Messages::Ticket{RelayTicket{player, "Name of " + player, isDeveloper}.Seal(Key, 1'000)});
        Say(game, Messages::Login{player, opponent, "Somebody"});
    }
    void Pair()
    {
        // The answer names the challenge by its number, 7. Both hear everything at the end, so a
        // test begins with empty streams and nothing unacknowledged.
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
                // The relay needs this for more than delivery: until a game has acknowledged the
                // last verdict on a serve, what it says is taken to be about the serve before. The
                // loop also picks up whatever the relay sends in return.
                relay.OnReceived(game, MessageStream::Acknowledge(*message), now + roundTrip);
                heard.push_back(*message);
            }
        }
        return heard;
    }
    /// Who has left the match, as the game is told; "?" when it hears nothing of an end.
    std::string Leaver(Relay::Connection game)
    {
        // Takes everything out of the stream, whatever it finds. An empty id is an answer too: the
        // match is over and nobody is to blame, which is not the same as "?".
        for (const RelayMessage& message : Hear(game)) {
            if (message.Tag == static_cast<uint16_t>(NetplayMsgTags::ChallengeResponse)) {
                auto end = Messages::Read<Messages::ChallengeResponse>(message.Body);
                return end.ChallengeID == Messages::MatchIsOver ? end.SourcePlayerID : "?";
            }
        }
        return "?";
    }
    /// Both begin a serve with that score.
    void Serve(int ann, int ben)
    {
        // Each tells his own score first, so one score arrives as two mirrored pairs. Both then
        // hear, and so acknowledge, that the serve begins; only after that do their next words
        // count for the next serve.
        Say(1, Messages::ServeStartAck{ann, ben});
        Say(2, Messages::ServeStartAck{ben, ann});
        Hear(1);
        Hear(2);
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
    // Seconds for the relay's waiting and limits. It moves only when a test moves it, and has
    // nothing to do with the clock for tickets.
    double now = 1.0;
};

TEST(Relay, LetsNobodyPoseAsSomebodyElse)
{
    // Four ways to fail: no ticket, one sealed with another key, one that is too old, and a good
    // one used to log in as somebody else.
    Meeting meeting;
    meeting.relay.OnConnected(1, 1.0);
    meeting.Say(1, Messages::Login{"ann", "", "Ann"});
    meeting.relay.OnConnected(2, 1.0);
    meeting.Say(2, Messages::Ticket{RelayTicket{"ann", "Ann"}.Seal("somebody else's own key", 1'000)});
    meeting.relay.OnConnected(3, 1.0);
    // Sealed at -59,001, it is good until 999. The clock says 1,000, so it is one millisecond
    // late.
    meeting.Say(3, Messages::Ticket{RelayTicket{"ann", "Ann"}.Seal(Key, 1'000 - RelayTicket::GoodFor - 1)});
    meeting.relay.OnConnected(4, 1.0);
    meeting.Say(4, Messages::Ticket{RelayTicket{"ben", "Ben"}.Seal(Key, 1'000)});
    meeting.Say(4, Messages::Login{"ann", "", "Ann"});
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{1, 2, 3, 4}));
    EXPECT_EQ(meeting.relay.PlayersOnline(), 0u);

    // Nor in what he says later: his id and name are those of his ticket.
    meeting.Enter(5, "ann");
    meeting.Enter(6, "ben");
    // Ann calls herself Carl here, but Ben must hear of Ann.
    meeting.Say(5, Messages::Challenge{"carl", "Carl", "ben", "", 7, 1});
    auto heard = meeting.Hear(6);
    ASSERT_EQ(heard.size(), 1u);
    auto challenge = Messages::Read<Messages::Challenge>(heard[0].Body);
    EXPECT_EQ(challenge.PlayerID, "ann");
    EXPECT_EQ(challenge.UserName, "Name of ann");
}

TEST(Relay, StrangersMakeRoomForPlayers)
{
    Meeting meeting;
    meeting.Enter(1, "ann");
    // Both strangers came at the same moment; the lower number goes first. The third call finds
    // only Ann, who has shown a ticket, and closes nobody.
    meeting.relay.OnConnected(2, 1.0);
    meeting.relay.OnConnected(3, 1.0);
    meeting.relay.MakeRoom();
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{2}));
    meeting.relay.MakeRoom();
    meeting.relay.MakeRoom();
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{2, 3}));
}

TEST(Relay, StartsAServeWhenBothAreReadyWithOneScore)
{
    using enum NetplayMsgTags;
    Meeting meeting;
    meeting.Pair();
    // Ann's 2 to 1 and Ben's 1 to 2 are one score. Whoever is ready first hears only that he has
    // been understood; the serve begins for both with the second.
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

TEST(Relay, TakesImpatienceForNoOtherServe)
{
    using enum NetplayMsgTags;
    Meeting meeting;
    meeting.Pair();
    meeting.Say(1, Messages::ServeStartAck{2, 1});
    meeting.Say(2, Messages::ServeStartAck{1, 2});
    // Ann asks again before she hears that it begins. When the point is over, that doesn't count.
    meeting.Say(1, Messages::ServeStartAck{2, 1});
    EXPECT_EQ(meeting.Tags(1), (std::vector{ServeStartAckRsp, ServeStartGo, ServeStartAckRsp}));
    EXPECT_EQ(meeting.Tags(2), (std::vector{ServeStartAckRsp, ServeStartGo}));
    // Had Ann's repeated 2 to 1 been kept, it would meet Ben's 1 to 3 here and both would hear
    // OutOfSync. Instead he is the first who is ready, and waits for her 3 to 1.
    meeting.Say(2, Messages::ServeStartAck{1, 3});
    EXPECT_EQ(meeting.Tags(2), std::vector{ServeStartAckRsp});
    meeting.Say(1, Messages::ServeStartAck{3, 1});
    EXPECT_EQ(meeting.Tags(1), (std::vector{ServeStartAckRsp, ServeStartGo}));
}

TEST(Relay, BringsAPlayerBackIntoHisMatch)
{
    Meeting meeting;
    meeting.Pair();
    meeting.relay.OnClosed(1);
    // A new connection with a new number: the match belongs to the ids, and naming Ben as the
    // opponent leads back into it. Ben then hears the missed ball and nothing else, neither of her
    // absence nor of her return.
    meeting.Enter(3, "ann", "ben");
    meeting.Say(3, Messages::BallMissed());
    EXPECT_EQ(meeting.Tags(2), std::vector{NetplayMsgTags::BallMissed});
}

TEST(Relay, BringsBothBackAfterItWasStartedAnew)
{
    Meeting meeting;
    // This relay has never heard of the match. That each names the other at login is enough to
    // have one again, and the score comes from the games. Only the last tags are compared, since
    // all that has come since the login is still in the streams.
    meeting.Enter(1, "ann", "ben");
    meeting.Enter(2, "ben", "ann");
    meeting.Say(1, Messages::ServeStartAck{3, 2});
    meeting.Say(2, Messages::ServeStartAck{2, 3});
    EXPECT_EQ(meeting.Tags(1).back(), NetplayMsgTags::ServeStartGo);
    EXPECT_EQ(meeting.Tags(2).back(), NetplayMsgTags::ServeStartGo);
}

TEST(Relay, TellsBothTheSameOfWhoHasLeft)
{
    {
        Meeting meeting;
        meeting.Pair();
        meeting.Serve(0, 0);
        // A login without an opponent, in the midst of a match, means that she leaves it. She
        // hasn't been kept waiting, so it is she who has left.
        meeting.Say(1, Messages::Login{"ann"});
        EXPECT_EQ(meeting.Leaver(2), "ann");
    }
    {
        // Ben's device does something else: Ann has waited, and gives up.
        Meeting meeting;
        meeting.Pair();
        meeting.Serve(0, 0);
        // Ann is ready for the next serve and Ben isn't. After 20 seconds the same login as above
        // makes him the leaver and not her.
        meeting.Say(1, Messages::ServeStartAck{1, 0});
        meeting.now += 20.0;
        meeting.Say(1, Messages::Login{"ann"});
        EXPECT_EQ(meeting.Leaver(2), "ben");
    }
    {
        // Ben has lost his connection, and comes back too late.
        Meeting meeting;
        meeting.Pair();
        meeting.Serve(0, 0);
        meeting.relay.OnClosed(2);
        // Said while Ben is away, so the relay has to keep it for him. No time passes before she
        // gives up: an opponent who is absent counts as the leaver even so.
        meeting.Say(1, Messages::ServeStartAck{7, 2});
        meeting.Say(1, Messages::Login{"ann"});
        meeting.Enter(3, "ben", "ann");
        // Before that he hears how it stood: it may have been decided.
        auto heard = meeting.Hear(3);
        ASSERT_EQ(heard.size(), 2u);
        auto score = Messages::Read<Messages::ServeStartAck>(heard[0].Body);
        // Ann's 7 to 2 is turned round for Ben, whose own score stands at the bottom.
        EXPECT_EQ(std::pair(score.BottomScore, score.TopScore), std::pair(2, 7));
        EXPECT_EQ(Messages::Read<Messages::ChallengeResponse>(heard[1].Body).SourcePlayerID, "ben");
    }
}

TEST(Relay, LetsNobodyUndoThePointsThatHeLoses)
{
    // Ann pulls the plug whenever Ben is about to win the point.
    Meeting meeting;
    meeting.Pair();
    meeting.Serve(0, 0);
    std::string leaver = "?";
    Relay::Connection ann = 1;
    // The relay allows some returns, but not without end. The limit of ten keeps the test from
    // running on if it never decides.
    for (int i = 0; i < 10 && leaver == "?"; ++i) {
        meeting.relay.OnClosed(ann);
        ann = static_cast<Relay::Connection>(10 + i);
        meeting.Enter(ann, "ann", "ben");
        leaver = meeting.Leaver(2);
    }
    EXPECT_EQ(leaver, "ann");

    // Or she says that she has won it: then nobody can tell who is right, and nobody wins.
    Meeting other;
    other.Pair();
    leaver = "?";
    for (int i = 0; i < 50 && leaver == "?"; ++i) {
        other.Serve(0, 0);
        // Both claim the point: turned round, Ann's 1 to 0 would be 0 to 1 for Ben. So it is
        // played again from 0 to 0, until the relay has had enough of it.
        other.Say(1, Messages::ServeStartAck{1, 0});
        other.Say(2, Messages::ServeStartAck{1, 0});
        // Ann has to acknowledge the verdict as well, or her word on the next serve would not
        // count. `Leaver` does the same for Ben.
        other.Hear(1);
        leaver = other.Leaver(2);
    }
    // Empty and not "?": the match was ended, with nobody named as the leaver.
    EXPECT_EQ(leaver, "");
}

TEST(Relay, ShowsDevelopersTheMatchesOfOthers)
{
    using enum NetplayMsgTags;
    Meeting meeting;
    meeting.Pair();
    meeting.Enter(3, "cid");
    meeting.Enter(4, "dora", "", true);
    auto watch = [&](Relay::Connection game, const std::string& whom) {
        meeting.Say(game, Messages::WatchRequest{"", "", whom, ""});
        // The answer is the last thing heard; messages from before may still lie in front of it.
        auto answer = Messages::Read<Messages::ChallengeResponse>(meeting.Hear(game).back().Body);
        EXPECT_EQ(answer.ChallengeID, Messages::WatchedMatch);
        return answer.IsAccepted;
    };
    // Cid is no developer, so he is refused although Ben is in a match.
    EXPECT_FALSE(watch(3, "ben"));
    EXPECT_FALSE(watch(4, "cid")) << "who plays with nobody";
    EXPECT_TRUE(watch(4, "ben"));

    meeting.Serve(2, 1);
    auto heard = meeting.Hear(4);
    ASSERT_EQ(heard.size(), 2u);
    // The score is 2 to 1 for Ann. Dora asked for Ben, who is therefore at the near side, and his
    // 1 is the bottom score.
    EXPECT_EQ(Messages::Read<Messages::ServeStartAck>(heard[0].Body).BottomScore, 1) << "as Ben sees it";
    meeting.Say(1, Messages::ServeGameAction()); // the far one, as who speaks first
    meeting.Say(2, Messages::BallMissed());
    // Ann's action needs no announcement, since a serve begins with the far player as the speaker.
    // Before Ben's word the relay puts SetActivePlayer, so that the watcher knows that it is now
    // the other one who speaks.
    EXPECT_EQ(meeting.Tags(4), (std::vector{ServeGameAction, SetActivePlayer, BallMissed}));
    meeting.Say(1, Messages::Login{"ann"});
    EXPECT_EQ(meeting.Leaver(4), "ann");
    // Once the match is over, what the players still say no longer reaches who watched it.
    meeting.Say(2, Messages::BallMissed());
    EXPECT_TRUE(meeting.Tags(4).empty());
}

TEST(Relay, AsksAPlayerOneQuestionAtATime)
{
    using enum NetplayMsgTags;
    Meeting meeting;
    for (auto [game, player] : {std::pair(1, "ann"), {2, "ben"}, {3, "carl"}}) {
        meeting.Enter(static_cast<Relay::Connection>(game), player);
    }
    meeting.Say(1, Messages::Challenge{"ann", "", "ben", "", 7, 1});
    EXPECT_EQ(meeting.Tags(2), std::vector{Challenge});
    // The relay answers this by itself, because Ann's question to Ben is still open.
    meeting.Say(3, Messages::Challenge{"carl", "", "ben", "", 8, 1});
    EXPECT_EQ(meeting.Tags(3), std::vector{ChallengeResponse}) << "he is being asked";
    meeting.Say(2, Messages::ChallengeResponse{false, "ann", "ben", 7});
    EXPECT_EQ(meeting.Tags(1), std::vector{ChallengeResponse});
    // Turned down by the relay without asking Ben. His refusal holds only for Ann: Carl may ask
    // straight afterwards.
    meeting.Say(1, Messages::Challenge{"ann", "", "ben", "", 9, 1});
    EXPECT_EQ(meeting.Tags(1), std::vector{ChallengeResponse}) << "he has just said no";
    meeting.Say(3, Messages::Challenge{"carl", "", "ben", "", 10, 1});
    // Exactly one challenge: neither Carl's first nor Ann's second has ever reached Ben.
    EXPECT_EQ(meeting.Tags(2), std::vector{Challenge});
    meeting.relay.OnClosed(3);
    // The question is withdrawn at the next tick after Carl's connection is lost, so Ben isn't
    // left with a question from nobody.
    meeting.relay.Tick(meeting.now);
    EXPECT_EQ(meeting.Tags(2), std::vector{ChallengeResponse}) << "who asked has gone";
}

TEST(Relay, SendsAwayWhoDoesWhatNobodyCan)
{
    // Each bad hit below differs from this one in a single value, so a failure points to that
    // value.
    Messages::HitAction fair;
    fair.Trajectory.synthetic_ball_speed_modifier = 1.0f;
    auto change = [&](auto damage) {
        Messages::HitAction hit = fair;
        damage(hit.Trajectory);
        return Messages::Write(hit);
    };
    // Passed means that Ben hears exactly this message and nobody is sent away. It takes a new
    // `Meeting` each time, because a sender who was closed would spoil the next check. The body is
    // given as bytes, so that one that is no proper message can be sent too.
    auto isPassed = [](NetplayMsgTags tag, Bytes body) {
        Meeting meeting;
        meeting.Pair();
        Bytes message = meeting.streams[1].Ask(static_cast<uint16_t>(tag), body, meeting.now);
        meeting.relay.OnReceived(1, message, meeting.now);
        return meeting.Tags(2) == std::vector{tag} && meeting.closed.empty();
    };
    using enum NetplayMsgTags;
    // The unchanged hit has to get through, or the refusals below would prove nothing.
    EXPECT_TRUE(isPassed(HitAction, Messages::Write(fair)));
    EXPECT_FALSE(isPassed(HitAction, change([](auto& hit) { hit.start_pos.x = 200.0f; })));
    EXPECT_FALSE(isPassed(HitAction, change([](auto& hit) { hit.power = 50.0f; })));
    EXPECT_FALSE(isPassed(HitAction, change([](auto& hit) { hit.synthetic_ball_speed_modifier = 4.0f; })));
    EXPECT_FALSE(isPassed(HitAction, change([](auto& hit) { hit.shot_type = static_cast<ShotTypes>(900); })));
    EXPECT_FALSE(isPassed(HitAction, change([](auto& hit) { hit.last_geometric_ball_info.velocity.z = 1e6f; })));
    // Seven zero bytes in place of a hit.
    EXPECT_FALSE(isPassed(HitAction, Bytes(7)));
    EXPECT_TRUE(isPassed(MoveAction, Messages::Write(Messages::MoveAction{true, 3.0f, -12.0f})));
    EXPECT_FALSE(isPassed(MoveAction, Messages::Write(Messages::MoveAction{true, 3.0f, -1e9f})));
    EXPECT_FALSE(isPassed(ChooseBoost, Messages::Write(Messages::ChooseBoost{77, 1})));
}

TEST(Relay, SendsAwayWhoSaysTooMuchOrNothing)
{
    Meeting meeting;
    meeting.Enter(1, "ann");
    meeting.Enter(2, "ben");
    // `now` stands still, so nothing is added to the allowance of 200 and it is used up well
    // before the 300th message.
    for (int i = 0; i < 300; ++i) {
        meeting.Say(1, Messages::BallMissed());
    }
    EXPECT_EQ(meeting.closed, std::set<Relay::Connection>{1});
    // Ben has been silent for 60 seconds and has to go as well. Ann is in the set from before.
    meeting.relay.Tick(meeting.now + 60.0);
    EXPECT_EQ(meeting.closed, (std::set<Relay::Connection>{1, 2}));
}

/// Goes on with frames until the task is done.
template <class T>
void Finish(const Task<T>& task)
{
    // The sleep lets the network threads get on, and `Loop::Frame` brings the waiting task forward
    // in this thread.
    while (!task.IsCompleted()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Loop::Frame(0.0);
    }
}

TEST_F(ServerTest, LetsPlayersMeetWhereNobodyElseListens)
{
    // Without a port in the settings it takes a free one, which is then told to the game server.
    RelayServer relay({.Key = Key});
    Server.Settings.RelayAddress = ":" + std::to_string(relay.Port());
    Server.Settings.RelayKey = Key;
    Server.Start();
    TestPlayer lena(Server);
    std::string id = lena.LogIn()->ID;
    Json answer = lena.Ask("GetRelayTicket")["Data"];
    const JsonDictionary& pass = *answer.AsDictionary();
    // Opened with the time of the test's own server, by which it was sealed.
    auto ticket = RelayTicket::Open(FromJson<std::string>(*pass.Find("Ticket")), Key, Server.Now);
    ASSERT_TRUE(ticket);
    EXPECT_EQ(ticket->PlayerId, id);

    auto key = FromJson<std::string>(*pass.Find("Key"));
    Task<std::shared_ptr<SecureSocket>> opening = SecureSocket::Open("127.0.0.1", relay.Port(), key);
    Finish(opening);
    MessageStream stream;
    // `RelayServer` gives its relay the system's clock and not `Server.Now`, so the relay gets a
    // ticket that is sealed by that same clock.
    std::string mine = RelayTicket{id, "Lena"}.Seal(Key, TimeUtility::UnixTimeStampNow());
    auto say = [&](const auto& message) {
        opening.Result()->Send(stream.Ask(static_cast<uint16_t>(message.Tag), Messages::Write(message), 0.0));
    };
    say(Messages::Ticket{mine});
    say(Messages::Login{id});
    say(Messages::RequestUsersOnline());
    std::optional<RelayMessage> heard;
    // Other messages may come before the list, and a call may bring nothing yet. Should the relay
    // hang up instead, the check on the socket ends the test.
    while (!heard || heard->Tag != static_cast<uint16_t>(NetplayMsgTags::UsersOnlineList)) {
        ASSERT_TRUE(opening.Result()->IsOpen());
        stream.Add(opening.Result()->Receive());
        heard = stream.Next(0.0);
    }
    EXPECT_EQ(Messages::Read<Messages::UsersOnlineList>(heard->Body).Users.at(0).Id, id);

    // Somebody else at that address, who would like to know what is said.
    Task<std::shared_ptr<SecureSocket>> deceived =
        SecureSocket::Open("127.0.0.1", relay.Port(), RelayIdentity("quite another secret").PublicKey());
    Finish(deceived);
    EXPECT_THROW(deceived.Result(), std::runtime_error);
}

} // namespace
} // namespace Orvanne::Kestrune
