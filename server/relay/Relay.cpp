#include "server/relay/Relay.h"

#include "engine/runtime/EngineLog.h"
#include "server/relay/RelayTicket.h"

#include <algorithm>
#include <set>

namespace Orvanne::Kestrune {

namespace {

// Seconds.
constexpr double AskEvery = 1.0;
constexpr double SilentFor = 10.0;
/// One side has finished the point, and the other still plays it.
constexpr double StuckFor = 6.0;

constexpr size_t MostUsersListed = 200;

/// What the players of a match say to each other.
bool IsOfMatch(NetplayMsgTags tag)
{
    using enum NetplayMsgTags;
    return (tag >= MoveAction && tag <= AdjustmentAction) || tag == ServeAnimation || tag == ChooseBoost;
}

} // namespace

void Relay::OnConnected(Connection connection, double now)
{
    Peer& peer = _peers[connection];
    peer.Id = connection;
    peer.LastHeard = now;
}

void Relay::OnReceived(Connection connection, ByteView bytes, double now)
{
    auto found = _peers.find(connection);
    if (found == _peers.end()) {
        return;
    }
    Peer& peer = found->second;
    peer.Allowance = std::min(peer.Allowance + (now - peer.LastHeard) * MessagesPerSecond, Burst);
    peer.LastHeard = now;
    peer.Stream.Add(bytes);
    try {
        while (auto message = peer.Stream.Next(now)) {
            if (message->Tag == MessageStream::Acknowledgement) {
                continue;
            }
            if (--peer.Allowance < 0.0) {
                throw ByteError("Somebody says more than a game has to say");
            }
            Handle(peer, *message, now);
            if (!_peers.contains(connection)) {
                return;
            }
        }
    } catch (const ByteError& error) {
        EngineLog::Info(std::string("The relay sends somebody away: ") + error.what());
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
    auto online = _players.find(peer.PlayerId);
    if (online != _players.end() && online->second == connection) {
        _players.erase(online);
        std::erase_if(_challenges, [&](const auto& challenge) {
            return challenge.first.first == peer.PlayerId || challenge.first.second == peer.PlayerId;
        });
    }
    _peers.erase(found);
}

void Relay::Drop(Connection connection)
{
    OnClosed(connection);
    _settings.Close(connection);
}

Relay::Peer* Relay::Find(const std::string& player)
{
    auto found = _players.find(player);
    return found == _players.end() ? nullptr : &_peers.at(found->second);
}

size_t Relay::Matches() const
{
    std::set<const Match*> matches;
    for (const auto& [id, peer] : _peers) {
        matches.insert(peer.Match.get());
    }
    matches.erase(nullptr);
    return matches.size();
}

void Relay::Tick(double now)
{
    std::vector<Connection> silent;
    for (auto& [connection, peer] : _peers) {
        if (now - peer.LastHeard > SilentFor) {
            silent.push_back(connection);
        } else if (peer.IsLoggedIn && now - peer.LastAsked > AskEvery) {
            peer.LastAsked = now;
            Tell(peer, NetplayMessages::Ping(), now);
        }
        // Who still plays a point that the other one has finished plays it anew: then the scores can be compared.
        Match* match = peer.Match.get();
        if (match && match->HasBegun && !match->Ready[match->IndexOf(peer.PlayerId)] &&
            match->Ready[1 - match->IndexOf(peer.PlayerId)] && now - match->ReadySince > StuckFor) {
            match->ReadySince = now;
            Tell(peer, NetplayMessages::OutOfSync(), now);
        }
    }
    std::ranges::for_each(silent, [this](Connection connection) { Drop(connection); });
}

void Relay::Handle(Peer& peer, const RelayMessage& message, double now)
{
    using enum NetplayMsgTags;
    auto tag = static_cast<NetplayMsgTags>(message.Tag);
    if (message.PingCode != 0) {
        _settings.Send(peer.Id, MessageStream::Acknowledge(message));
    }
    if (tag == Ticket) {
        return ShowTicket(peer, message);
    }
    if (peer.PlayerId.empty() || (!peer.IsLoggedIn && tag != Login)) {
        throw ByteError("Nobody is known by his word alone");
    }
    if (IsOfMatch(tag)) {
        Peer* opponent = peer.Match ? Find(peer.Match->OpponentOf(peer.PlayerId)) : nullptr;
        if (opponent && opponent->Match == peer.Match) {
            _settings.Send(opponent->Id, opponent->Stream.Ask(message.Tag, message.Body, now));
        }
        return;
    }
    switch (tag) {
    case Ping:
        return;
    case Login:
        return LogIn(peer, message);
    case Challenge:
        return PassChallenge(peer, message, now);
    case ChallengeResponse:
        return PassResponse(peer, message, now);
    case RequestUsersOnline:
        return ListUsers(peer, now);
    case ServeStartAck:
        return OnReady(peer, message, now);
    default:
        throw ByteError("No game says " + std::to_string(message.Tag));
    }
}

void Relay::ShowTicket(Peer& peer, const RelayMessage& message)
{
    auto text = NetplayMessages::Read<NetplayMessages::Ticket>(message.Body).Text;
    auto ticket = RelayTicket::Open(text, _settings.Key, _settings.Clock());
    if (!ticket || !peer.PlayerId.empty()) {
        throw ByteError("A ticket isn't good");
    }
    peer.PlayerId = ticket->PlayerId;
    peer.Name = ticket->Name;
}

void Relay::LogIn(Peer& peer, const RelayMessage& message)
{
    auto login = NetplayMessages::Read<NetplayMessages::Login>(message.Body);
    if (login.PlayerID != peer.PlayerId) {
        throw ByteError("Somebody poses as somebody else");
    }
    Peer* former = Find(peer.PlayerId);
    std::shared_ptr<Match> left = former ? former->Match : nullptr;
    if (former && former != &peer) {
        Drop(former->Id); // his device has not noticed yet that this connection is lost
    }
    _players[peer.PlayerId] = peer.Id;
    peer.IsLoggedIn = true;
    peer.Match = nullptr;
    if (login.OpponentID.empty()) {
        return;
    }
    // Back into his match, if the other one still plays it.
    Peer* opponent = Find(login.OpponentID);
    bool isAwaited = opponent && opponent->Match && opponent->Match->OpponentOf(login.OpponentID) == peer.PlayerId;
    peer.Match = isAwaited ? opponent->Match : left;
    if (peer.Match) {
        peer.Match->Ready[peer.Match->IndexOf(peer.PlayerId)].reset();
    }
}

void Relay::PassChallenge(Peer& peer, const RelayMessage& message, double now)
{
    auto challenge = NetplayMessages::Read<NetplayMessages::Challenge>(message.Body);
    challenge.PlayerID = peer.PlayerId;
    challenge.UserName = peer.Name;
    Leave(peer);
    Peer* target = Find(challenge.TargetPlayerID);
    if (!target || target == &peer || target->Match) {
        // Nobody is there to answer, or he plays.
        return Tell(peer,
                    NetplayMessages::ChallengeResponse{false, peer.PlayerId, challenge.TargetPlayerID,
                                                       challenge.ChallengeID, false},
                    now);
    }
    _challenges[{peer.PlayerId, challenge.TargetPlayerID}] = challenge.ChallengeID;
    Tell(*target, challenge, now);
}

void Relay::PassResponse(Peer& peer, const RelayMessage& message, double now)
{
    auto response = NetplayMessages::Read<NetplayMessages::ChallengeResponse>(message.Body);
    auto asked = _challenges.find({response.SourcePlayerID, response.TargetPlayerID});
    bool isAnswer = response.TargetPlayerID == peer.PlayerId;
    bool isWithdrawn = response.SourcePlayerID == peer.PlayerId && !response.IsAccepted;
    if (asked == _challenges.end() || asked->second != response.ChallengeID || (!isAnswer && !isWithdrawn)) {
        return; // answered already
    }
    _challenges.erase(asked);
    Peer* other = Find(isAnswer ? response.SourcePlayerID : response.TargetPlayerID);
    if (!other) {
        return;
    }
    if (response.IsAccepted) {
        Leave(peer);
        Leave(*other);
        peer.Match = other->Match = std::make_shared<Match>(Match{{peer.PlayerId, other->PlayerId}});
    }
    Tell(*other, response, now);
}

void Relay::Leave(Peer& peer)
{
    peer.Match = nullptr;
}

void Relay::ListUsers(Peer& peer, double now)
{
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
    if (!peer.Match) {
        return;
    }
    Match& match = *peer.Match;
    if (!match.Ready[0] && !match.Ready[1]) {
        match.ReadySince = now;
    }
    match.Ready[match.IndexOf(peer.PlayerId)] = ready;
    Peer* opponent = Find(match.OpponentOf(peer.PlayerId));
    if (!match.Ready[0] || !match.Ready[1] || !opponent) {
        return;
    }
    bool isAgreed = match.Ready[0]->BottomScore == match.Ready[1]->TopScore &&
                    match.Ready[0]->TopScore == match.Ready[1]->BottomScore;
    match.Ready = {};
    if (!isAgreed) {
        ++_outOfSyncs;
        Tell(peer, NetplayMessages::OutOfSync(), now);
        Tell(*opponent, NetplayMessages::OutOfSync(), now);
        return;
    }
    match.HasBegun = true;
    float own = peer.Stream.RoundTrip() / 2.0f;
    float other = opponent->Stream.RoundTrip() / 2.0f;
    Tell(peer, NetplayMessages::ServeStartGo{own, other}, now);
    Tell(*opponent, NetplayMessages::ServeStartGo{other, own}, now);
}

} // namespace Orvanne::Kestrune
