/*
 * Passes messages between the two players of a match and decides when a serve may begin, who has
 * left and when a match is over. A connection becomes a peer, shows a ticket, logs in, and then
 * asks somebody for a match or comes back to one. `OnReceived` leads each message to `Handle`, and
 * `Tick` does what depends on time passing. `_peers` owns the connections, `_players` leads from a
 * player to his connection, and a `Match` is shared by its players, also through `_absent` while
 * one is away. Times are seconds that the caller passes in.
 */
#include "server/relay/Relay.h"

#include "engine/runtime/EngineLog.h"
#include "server/relay/RelayTicket.h"

#include <algorithm>
#include <set>

namespace Orvanne::Kestrune {

namespace {

// Seconds.
constexpr double AskEvery = 1.0;
// This limits two things: the time from connecting to being logged in, and any later silence.
constexpr double SilentFor = 10.0;
/// One side has finished the point, and the other still plays it.
constexpr double StuckFor = 6.0;

/// Who has made the other one wait for so long has no claim to a match that this one leaves then.
constexpr double LongestWait = 5.0;
// For so long an absent player's match is kept, counted from when he was last heard.
constexpr double AbsentFor = 3600.0;
/// Who has said no is left alone for so long.
constexpr double LeftAloneFor = 10.0;

constexpr size_t MostUsersListed = 200;
/// As many messages as a list of them counts for.
constexpr double ListCosts = 20.0;

/// Connections break, and then a point is played again. Who loses his connection whenever he loses a point doesn't win
/// that way.
constexpr int MostReturns = 3;
/// The longer a match, the more.
constexpr int MostRepeated = 8;
// The allowance is `MostRepeated` and one more for every five serves: after 20 serves it is 8 + 4
// = 12.
constexpr int ServesForOneMore = 5;

/// What the players of a match say to each other.
bool IsOfMatch(NetplayMsgTags tag)
{
    using enum NetplayMsgTags;
    // This relies on the order of the enum: any tag placed between these two is passed on as well.
    return (tag >= MoveAction && tag <= AdjustmentAction) || tag == ServeAnimation || tag == ChooseBoost;
}

} // namespace

void Relay::OnConnected(Connection connection, double now)
{
    Peer& peer = _peers[connection];
    peer.Id = connection;
    // Both clocks start now, so a connection that says nothing is closed by `Tick` like one that
    // falls silent.
    peer.ConnectedAt = peer.LastHeard = now;
}

void Relay::OnReceived(Connection connection, ByteView bytes, double now)
{
    auto found = _peers.find(connection);
    if (found == _peers.end()) {
        return;
    }
    Peer& peer = found->second;
    // The allowance grows with the time since the last bytes and stops at `Burst`, so a long
    // silence can't be saved up for a flood.
    peer.Allowance = std::min(peer.Allowance + (now - peer.LastHeard) * MessagesPerSecond, Burst);
    peer.LastHeard = now;
    peer.Stream.Add(bytes);
    try {
        while (auto message = peer.Stream.Next(now)) {
            // Each message costs one, acknowledgements too. With 1.0 left one more passes and
            // leaves 0.0. With 0.5 left it is refused.
            if (--peer.Allowance < 0.0) {
                throw ByteError("Somebody says more than a game has to say");
            }
            if (message->Tag == MessageStream::Acknowledgement) {
                // He has heard the latest verdict, so `OnReady` listens to him again. The
                // acknowledgement of an earlier one doesn't count.
                if (message->PingCode == peer.UnheardVerdict) {
                    peer.UnheardVerdict = 0;
                }
                continue;
            }
            Handle(peer, *message, now);
            // `peer` refers into the map, so the loop can't go on once the entry is gone.
            if (!_peers.contains(connection)) {
                return;
            }
        }
    } catch (const ByteError& error) {
        EngineLog::Info(std::string("The relay sends somebody away: ") + error.what());
        // Broken or forbidden input ends this connection alone. Other kinds of exceptions go on to
        // the caller.
        Drop(connection);
    }
}

void Relay::OnClosed(Connection connection)
{
    auto found = _peers.find(connection);
    if (found == _peers.end()) {
        return;
    }
    Peer& peer = found->second;
    // Before the peer is erased, because `End`, `Show` and `ShowServe` look up every watcher and
    // expect to find him.
    StopWatching(peer);
    auto online = _players.find(peer.PlayerId);
    // If the player's entry leads to another connection, he is online through that one, and
    // closing this one mustn't log him out.
    if (online != _players.end() && online->second == connection) {
        _players.erase(online);
        if (peer.Match) {
            // The match lives on here and isn't ended: `LogIn` takes it out again when he comes
            // back.
            _absent[peer.PlayerId] = {peer.Match, peer.LastHeard};
        }
    }
    _peers.erase(found);
}

// Gives up the first connection that has shown no ticket. When all have shown one, nobody goes.
void Relay::MakeRoom()
{
    auto stranger =
        std::find_if(_peers.begin(), _peers.end(), [](const auto& peer) { return peer.second.PlayerId.empty(); });
    if (stranger != _peers.end()) {
        Drop(stranger->first);
    }
}

void Relay::Drop(Connection connection)
{
    // The peer is removed first, so a later `OnClosed` for the same connection finds nothing and
    // returns.
    OnClosed(connection);
    _settings.Close(connection);
}

Relay::Peer* Relay::Find(const std::string& player)
{
    auto found = _players.find(player);
    // Every entry in `_players` must lead to a living peer, otherwise `at` throws. `OnClosed`
    // removes both together.
    return found == _players.end() ? nullptr : &_peers.at(found->second);
}

size_t Relay::Matches() const
{
    std::set<const Match*> matches;
    // Two players share one match, and the set counts it once. Peers without a match add a null
    // pointer, which is taken out below. A match whose players are both away isn't counted.
    for (const auto& [id, peer] : _peers) {
        matches.insert(peer.Match.get());
    }
    matches.erase(nullptr);
    return matches.size();
}

void Relay::Tick(double now)
{
    // They are collected first, because `Drop` erases from the map that the loop walks through.
    std::vector<Connection> silent;
    for (auto& [connection, peer] : _peers) {
        // Talking doesn't help a stranger: what counts is the time since he connected.
        bool isStranger = !peer.IsLoggedIn && now - peer.ConnectedAt > SilentFor;
        if (isStranger || now - peer.LastHeard > SilentFor) {
            silent.push_back(connection);
        } else if (peer.IsLoggedIn && now - peer.LastAsked > AskEvery) {
            peer.LastAsked = now;
            Tell(peer, NetplayMessages::Ping(), now);
        }
        // Who still plays a point that the other one has finished plays it anew: then the scores can be compared.
        Match* match = peer.Match.get();
        // This is for one who isn't ready while his opponent is. If the opponent was ready at 100,
        // he is told after 106 and, if nothing changes, again after 112, since `ToldAt` then takes
        // over from `ReadySince`.
        if (match && match->Begun && !match->Ready[match->IndexOf(peer.PlayerId)] &&
            match->Ready[1 - match->IndexOf(peer.PlayerId)] &&
            now - std::max(match->ReadySince, match->ToldAt) > StuckFor) {
            match->ToldAt = now;
            TellVerdict(peer, NetplayMessages::OutOfSync(), now);
        }
    }
    std::ranges::for_each(silent, [this](Connection connection) { Drop(connection); });
    // After the silent ones are dropped, so that the questions they leave open are answered in the
    // same tick.
    CleanQuestions(now);
    std::erase_if(_absent, [now](const auto& absent) { return now - absent.second.Since > AbsentFor; });
}

void Relay::Handle(Peer& peer, const RelayMessage& message, double now)
{
    using enum NetplayMsgTags;
    auto tag = static_cast<NetplayMsgTags>(message.Tag);
    // Acknowledged before it is looked at, so a message that is ignored further down isn't left
    // without an answer.
    if (message.PingCode != 0) {
        _settings.Send(peer.Id, MessageStream::Acknowledge(message));
    }
    if (tag == Ticket) {
        return ShowTicket(peer, message);
    }
    // This sets the order: first a ticket, then the login, then everything else.
    if (peer.PlayerId.empty() || (!peer.IsLoggedIn && tag != Login)) {
        throw ByteError("Nobody is known by his word alone");
    }
    if (IsOfMatch(tag)) {
        if (!NetplayMessages::IsPossible(message)) {
            throw ByteError("Somebody does what nobody can do: " + std::to_string(message.Tag));
        }
        Peer* opponent = peer.Match ? Find(peer.Match->OpponentOf(peer.PlayerId)) : nullptr;
        // The opponent may be online and in another match by now, or in none. Then the message
        // goes nowhere.
        if (opponent && opponent->Match == peer.Match) {
            _settings.Send(opponent->Id, opponent->Stream.Ask(message.Tag, message.Body, now));
            Show(*peer.Match, peer.Match->IndexOf(peer.PlayerId), message, now);
        }
        return;
    }
    switch (tag) {
    case Ping:
        return;
    case Login:
        return LogIn(peer, message, now);
    case Challenge:
        return PassChallenge(peer, message, now);
    case ChallengeResponse:
        return PassResponse(peer, message, now);
    case RequestUsersOnline:
        return ListUsers(peer, now);
    case ServeStartAck:
        return OnReady(peer, message, now);
    case WatchRequest:
        return Watch(peer, message, now);
    default:
        throw ByteError("No game says " + std::to_string(message.Tag));
    }
}

void Relay::ShowTicket(Peer& peer, const RelayMessage& message)
{
    auto text = NetplayMessages::Read<NetplayMessages::Ticket>(message.Body).Text;
    auto ticket = RelayTicket::Open(text, _settings.Key, _settings.Clock());
    // A second ticket on the same connection is refused as well, so who a peer is can't change
    // once it is set.
    if (!ticket || !peer.PlayerId.empty()) {
        throw ByteError("A ticket isn't good");
    }
    // Id and name come from the ticket. Later messages are checked against them or overwritten
    // with them.
    peer.PlayerId = ticket->PlayerId;
    peer.Name = ticket->Name;
    peer.IsDeveloper = ticket->IsDeveloper;
}

void Relay::LogIn(Peer& peer, const RelayMessage& message, double now)
{
    auto login = NetplayMessages::Read<NetplayMessages::Login>(message.Body);
    if (login.PlayerID != peer.PlayerId) {
        throw ByteError("Somebody poses as somebody else");
    }
    // Dropping the former connection files its match under `_absent`, and the lines below take it
    // from there. So this has to come before `_players` is set and `_absent` is searched.
    if (Peer* former = Find(peer.PlayerId); former && former != &peer) {
        Drop(former->Id); // his device has not noticed yet that this connection is lost
    }
    _players[peer.PlayerId] = peer.Id;
    peer.IsLoggedIn = true;
    StopWatching(peer);
    auto absence = _absent.extract(peer.PlayerId);
    if (!absence.empty()) {
        peer.Match = absence.mapped().Match;
        // Counted for this player alone. `ComeBack` compares it with `MostReturns`.
        ++peer.Match->Returns[peer.Match->IndexOf(peer.PlayerId)];
    }
    // A login without an opponent means that his game has no match to go on with. One that is
    // still kept for him here is ended.
    if (login.OpponentID.empty()) {
        Leave(peer, now);
    } else {
        // The match is taken off the peer first, and `ComeBack` gives it back only if it goes on.
        ComeBack(peer, login.OpponentID, std::exchange(peer.Match, nullptr), now);
    }
}

void Relay::ComeBack(Peer& peer, const std::string& opponentId, std::shared_ptr<Match> match, double now)
{
    Peer* opponent = Find(opponentId);
    if (!match || match->OpponentOf(peer.PlayerId) != opponentId) {
        // This relay knows of none: it has been started anew, and both come back.
        bool isAwaited = opponent && opponent->Match && opponent->Match->OpponentOf(opponentId) == peer.PlayerId;
        // Whoever comes back first makes the match, and the second finds it with his opponent and
        // joins.
        match = isAwaited ? opponent->Match : std::make_shared<Match>(Match{{peer.PlayerId, opponentId}});
        // The opponent is online but not in a match with him, so he counts as the one who left.
        if (opponent && !isAwaited) {
            match->Leaver = opponentId;
        }
    }
    // It ended while he was away, or has just been given up above.
    if (match->Leaver) {
        return TellEnd(peer, *match, now);
    }
    size_t index = match->IndexOf(peer.PlayerId);
    // What he said before the break no longer counts: he has to be ready anew before a serve
    // begins.
    match->Ready[index].reset();
    peer.Match = match;
    // Three returns are allowed. The fourth ends the match with him as the leaver.
    if (match->Returns[index] > MostReturns) {
        End(std::move(match), peer.PlayerId, now);
    }
}

void Relay::Leave(Peer& peer, double now)
{
    if (std::shared_ptr<Match> match = peer.Match) {
        size_t own = match->IndexOf(peer.PlayerId);
        // He was ready and the other wasn't. If that one is offline, or has kept him waiting for
        // more than five seconds, that one counts as the leaver. Ready at 100 and gone at 106, he
        // has not left. Gone at 104 with the other online, he has.
        bool isKeptWaiting = match->Begun && match->Ready[own] && !match->Ready[1 - own] &&
                             (!Find(match->Players[1 - own]) || now - match->ReadySince > LongestWait);
        // Cleared before `End`, which tells only those who still have this match.
        peer.Match = nullptr;
        if (isKeptWaiting) {
            // The score as the one who waited had it, which `TellEnd` passes on to the leaver.
            match->LastWord = match->Ready[own];
        }
        std::string leaver = match->Players[isKeptWaiting ? 1 - own : own];
        End(std::move(match), leaver, now);
    }
}

// Holds the match by value, so that it outlives the players' own pointers, which are cleared here.
// Who is absent isn't told now: `_absent` still has the match, and `ComeBack` finds its `Leaver`
// set.
void Relay::End(std::shared_ptr<Match> match, const std::string& leaver, double now)
{
    match->Leaver = leaver;
    for (const std::string& player : match->Players) {
        if (Peer* peer = Find(player); peer && peer->Match == match) {
            peer->Match = nullptr;
            TellEnd(*peer, *match, now);
        }
    }
    // The list is emptied at once, and each watcher is released before he is told.
    for (Connection watcher : std::exchange(match->Watchers, {})) {
        Peer& peer = _peers.at(watcher);
        peer.Watched = nullptr;
        TellEnd(peer, *match, now);
    }
}

// Watching others.

void Relay::Watch(Peer& peer, const RelayMessage& message, double now)
{
    // Also when the new request is refused: he then watches nothing.
    StopWatching(peer);
    Peer* near = Find(NetplayMessages::Read<NetplayMessages::WatchRequest>(message.Body).TargetPlayerID);
    Peer* far = near && near->Match ? Find(near->Match->OpponentOf(near->PlayerId)) : nullptr;
    if (!peer.IsDeveloper || peer.Match || !far) {
        return Tell(peer, NetplayMessages::ChallengeResponse{false, "", peer.PlayerId, NetplayMessages::WatchedMatch},
                    now);
    }
    Match& match = *near->Match;
    peer.Watched = near->Match;
    peer.NearPlayer = match.IndexOf(near->PlayerId);
    // He starts with the far player as speaker, so the first message from the near one is
    // announced by `SetActivePlayer`.
    peer.Speaker = 1 - peer.NearPlayer;
    match.Watchers.push_back(peer.Id);
    // The watcher gets the same two messages as a player gets before a match, a challenge and its
    // acceptance, with `WatchedMatch` as the number.
    Tell(peer,
         NetplayMessages::Challenge{near->PlayerId, near->Name, far->PlayerId, far->Name, NetplayMessages::WatchedMatch,
                                    match.Stadium},
         now);
    Tell(peer,
         NetplayMessages::ChallengeResponse{true, near->PlayerId, far->PlayerId, NetplayMessages::WatchedMatch,
                                            match.FirstServer == peer.NearPlayer},
         now);
}

void Relay::StopWatching(Peer& peer)
{
    if (std::shared_ptr<Match> match = std::exchange(peer.Watched, nullptr)) {
        std::erase(match->Watchers, peer.Id);
    }
}

void Relay::Show(const Match& match, size_t speaker, const RelayMessage& message, double now)
{
    for (Connection watcher : match.Watchers) {
        Peer& peer = _peers.at(watcher);
        // The change is told once, ahead of the message it applies to, and not again while the
        // same player goes on.
        if (std::exchange(peer.Speaker, speaker) != speaker) {
            Tell(peer, NetplayMessages::SetActivePlayer{speaker == peer.NearPlayer}, now);
        }
        _settings.Send(peer.Id, peer.Stream.Ask(message.Tag, message.Body, now));
    }
}

void Relay::ShowServe(const Match& match, double now)
{
    for (Connection watcher : match.Watchers) {
        Peer& peer = _peers.at(watcher);
        auto [first, second] = *match.Begun;
        // `Begun` holds player 0's bottom score, then his top score. If he says top 2 and bottom
        // 3, it is (3, 2). Who has him near gets top 3 and bottom 2, just what his opponent said.
        // With the other player near it is turned round.
        bool isFirstNear = peer.NearPlayer == 0;
        Tell(peer, NetplayMessages::ServeStartAck{isFirstNear ? first : second, isFirstNear ? second : first}, now);
        Tell(peer, NetplayMessages::ServeStartGo(), now);
    }
}

/// As when a question is taken back, but with no number.
void Relay::TellEnd(Peer& peer, const Match& match, double now)
{
    // The leaver may have missed the last point, so he gets the score before he hears of the end.
    if (match.LastWord && peer.PlayerId == *match.Leaver) {
        Tell(peer, NetplayMessages::ServeStartAck{match.LastWord->TopScore, match.LastWord->BottomScore}, now);
    }
    Tell(peer, NetplayMessages::ChallengeResponse{false, *match.Leaver, peer.PlayerId, NetplayMessages::MatchIsOver},
         now);
}

void Relay::CleanQuestions(double now)
{
    std::erase_if(_questions, [&](const auto& entry) {
        const Question& question = entry.second;
        // A refusal is kept for ten seconds, because `PassChallenge` looks it up to hold back the
        // one who was refused.
        if (question.RefusedAt) {
            return now - *question.RefusedAt > LeftAloneFor;
        }
        // They are looked up by connection, not by player. Who has connected again meanwhile
        // counts as gone, and his question is closed.
        auto from = _peers.find(question.From);
        auto to = _peers.find(question.To);
        if (from != _peers.end() && to != _peers.end()) {
            return false;
        }
        for (auto peer : {from, to}) {
            if (peer != _peers.end()) {
                Tell(peer->second,
                     NetplayMessages::ChallengeResponse{false, question.Challenger, question.Asked, question.Number},
                     now);
            }
        }
        return true;
    });
}

void Relay::PassChallenge(Peer& peer, const RelayMessage& message, double now)
{
    auto challenge = NetplayMessages::Read<NetplayMessages::Challenge>(message.Body);
    // Whatever the message claims, the one asked sees the id and name from the ticket.
    challenge.PlayerID = peer.PlayerId;
    challenge.UserName = peer.Name;
    Peer* target = Find(challenge.TargetPlayerID);
    auto asked = _questions.find(challenge.TargetPlayerID);
    // There is one open question for each player asked. A refusal holds back just the one who got
    // it: refused at 100, he may ask again at 110, while somebody else gets through at 101.
    bool isBusy = asked != _questions.end() &&
                  (!asked->second.RefusedAt ||
                   (asked->second.Challenger == peer.PlayerId && now - *asked->second.RefusedAt < LeftAloneFor));
    if (!target || target == &peer || target->Match || peer.Match || isBusy) {
        return Tell(
            peer,
            NetplayMessages::ChallengeResponse{false, peer.PlayerId, challenge.TargetPlayerID, challenge.ChallengeID},
            now);
    }
    // Filed under the one asked, in place of an earlier refusal. The two connections let
    // `CleanQuestions` notice when either is gone.
    _questions[target->PlayerId] = {peer.PlayerId,         target->PlayerId,    peer.Id,     target->Id,
                                    challenge.ChallengeID, challenge.StadiumID, std::nullopt};
    Tell(*target, challenge, now);
}

void Relay::PassResponse(Peer& peer, const RelayMessage& message, double now)
{
    auto response = NetplayMessages::Read<NetplayMessages::ChallengeResponse>(message.Body);
    auto asked = _questions.find(response.TargetPlayerID);
    // The same message serves both sides: the one asked says yes or no, and the one who asked may
    // take it back, but can't accept for the other.
    bool isAnswer = response.TargetPlayerID == peer.PlayerId;
    bool isWithdrawn = response.SourcePlayerID == peer.PlayerId && !response.IsAccepted;
    if (asked == _questions.end() || asked->second.RefusedAt || asked->second.Challenger != response.SourcePlayerID ||
        asked->second.Number != response.ChallengeID || (!isAnswer && !isWithdrawn)) {
        return; // answered already
    }
    Peer* other = Find(isAnswer ? response.SourcePlayerID : response.TargetPlayerID);
    int32_t stadium = asked->second.Stadium;
    // Only a refusal stays on file. An acceptance or a withdrawal leaves the way free for the next
    // question.
    if (isAnswer && !response.IsAccepted) {
        asked->second.RefusedAt = now;
    } else {
        _questions.erase(asked);
    }
    if (response.IsAccepted && (!other || other->Match || peer.Match)) {
        // The one who had asked has gone, or plays somebody else by now.
        return Tell(peer,
                    NetplayMessages::ChallengeResponse{false, response.SourcePlayerID, peer.PlayerId,
                                                       NetplayMessages::MatchIsOver},
                    now);
    }
    if (response.IsAccepted) {
        // The one who accepts becomes player 0, so `FirstServer` is 0 when he serves first and 1
        // otherwise.
        peer.Match = other->Match = std::make_shared<Match>(
            Match{{peer.PlayerId, other->PlayerId}, stadium, response.FirstServeIsMine ? 0u : 1u});
    }
    // After a refusal or a withdrawal the other may be offline, and then there is nobody to tell.
    if (other) {
        Tell(*other, response, now);
    }
}

void Relay::ListUsers(Peer& peer, double now)
{
    // This comes on top of the one that every message costs, 21 in all. It may fall below zero:
    // the list is still sent, but the next message is refused unless enough time has passed.
    peer.Allowance -= ListCosts;
    NetplayMessages::UsersOnlineList list;
    for (const auto& [player, connection] : _players) {
        if (list.Users.size() < MostUsersListed) {
            list.Users.push_back({player, _peers.at(connection).Name});
        }
    }
    Tell(peer, list, now);
}

void Relay::OnReady(Peer& peer, const RelayMessage& message, double now)
{
    auto ready = NetplayMessages::Read<NetplayMessages::ServeStartAck>(message.Body);
    Tell(peer, NetplayMessages::ServeStartAckRsp(), now);
    // While a verdict is unheard, his word belongs to the serve before it and would otherwise be
    // counted for the next one.
    if (!peer.Match || peer.UnheardVerdict != 0) {
        return; // he was tired of waiting, and the answer is on its way
    }
    Match& match = *peer.Match;
    // The waiting starts with the first of the two. If the same player says it again, the time
    // stays.
    if (!match.Ready[0] && !match.Ready[1]) {
        match.ReadySince = now;
    }
    match.Ready[match.IndexOf(peer.PlayerId)] = ready;
    Peer* opponent = Find(match.OpponentOf(peer.PlayerId));
    // If the opponent is away, the word is kept and the serve begins when he has come back and is
    // ready.
    if (!match.Ready[0] || !match.Ready[1] || !opponent || opponent->Match != peer.Match) {
        return;
    }
    // Each sees himself on his own side, so one's top is the other's bottom: top 2 and bottom 3
    // agrees with top 3 and bottom 2.
    bool isAgreed = match.Ready[0]->BottomScore == match.Ready[1]->TopScore &&
                    match.Ready[0]->TopScore == match.Ready[1]->BottomScore;
    std::pair score(match.Ready[0]->BottomScore, match.Ready[0]->TopScore);
    // Emptied for either outcome, so both have to be ready anew before the next decision.
    match.Ready = {};
    ++match.Serves;
    // A serve counts as repeated when the scores differ, or when the score is the same as at the
    // last serve, so that the point is played again.
    match.Repeated += !isAgreed || match.Begun == score;
    if (match.Repeated > MostRepeated + match.Serves / ServesForOneMore) {
        // An empty leaver still marks the match as over, for `ComeBack` too, but names neither
        // player.
        return End(peer.Match, "", now); // nobody can say whose fault it is
    }
    if (!isAgreed) {
        ++_outOfSyncs;
        TellVerdict(peer, NetplayMessages::OutOfSync(), now);
        TellVerdict(*opponent, NetplayMessages::OutOfSync(), now);
        return;
    }
    match.Begun = score;
    // Half a round trip is about the time one way. With 100 and 40 one gets {50, 20} and the other
    // {20, 50}, each with his own first.
    float own = peer.Stream.RoundTrip() / 2.0f;
    float other = opponent->Stream.RoundTrip() / 2.0f;
    TellVerdict(peer, NetplayMessages::ServeStartGo{own, other}, now);
    TellVerdict(*opponent, NetplayMessages::ServeStartGo{other, own}, now);
    ShowServe(match, now);
}

} // namespace Orvanne::Kestrune
