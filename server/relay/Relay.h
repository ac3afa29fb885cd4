#pragma once

#include "game/pvp/NetplayMessages.h"
#include "services/relay/MessageStream.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Stands between games that play against each other: it knows who is here, brings two together, passes on what they
/// say in their match, and lets both begin each serve at the same moment. It knows nothing of tennis but the score that
/// both must agree about.
///
/// Without sockets and clock of its own, so that tests need neither. One thread at a time.
class Relay
{
public:
    using Connection = uint64_t;
    struct Settings
    {
        /// The same as the game server's.
        std::string Key;
        std::function<int64_t()> Clock;
        std::function<void(Connection, Bytes)> Send;
        std::function<void(Connection)> Close;
    };
    explicit Relay(Settings settings) : _settings(std::move(settings)) {}

    // `now`: seconds on a clock that never goes back.

    void OnConnected(Connection connection, double now);
    void OnReceived(Connection connection, ByteView bytes, double now);
    void OnClosed(Connection connection);
    /// Several times a second.
    void Tick(double now);

    size_t PlayersOnline() const { return _players.size(); }
    size_t Matches() const;
    /// Points that had to be played again because the two sides had seen different ones.
    int OutOfSyncs() const { return _outOfSyncs; }

private:
    struct Match;
    struct Peer
    {
        Connection Id = 0;
        MessageStream Stream{LargestBody};
        std::string PlayerId; // empty until he has shown his ticket
        std::string Name;
        bool IsLoggedIn = false;
        std::shared_ptr<Relay::Match> Match;
        double LastHeard = 0.0;
        double LastAsked = 0.0;
        /// How much he may still say now.
        double Allowance = Burst;
    };
    /// Of two players, by their ids. It outlives a lost connection.
    struct Match
    {
        std::array<std::string, 2> Players;
        std::array<std::optional<NetplayMessages::ServeStartAck>, 2> Ready;
        double ReadySince = 0.0;
        bool HasBegun = false;
        size_t IndexOf(const std::string& player) const { return Players[0] == player ? 0 : 1; }
        const std::string& OpponentOf(const std::string& player) const { return Players[1 - IndexOf(player)]; }
    };

    static constexpr size_t LargestBody = 1024; // what games send is short
    static constexpr double Burst = 200.0;
    static constexpr double MessagesPerSecond = 100.0;

    void Handle(Peer& peer, const RelayMessage& message, double now);
    void ShowTicket(Peer& peer, const RelayMessage& message);
    void LogIn(Peer& peer, const RelayMessage& message);
    void PassChallenge(Peer& peer, const RelayMessage& message, double now);
    void PassResponse(Peer& peer, const RelayMessage& message, double now);
    void ListUsers(Peer& peer, double now);
    void OnReady(Peer& peer, const RelayMessage& message, double now);
    void Leave(Peer& peer);
    void Drop(Connection connection);
    Peer* Find(const std::string& player);

    template <class Message>
    void Tell(Peer& peer, const Message& message, double now)
    {
        _settings.Send(peer.Id,
                       peer.Stream.Ask(static_cast<uint16_t>(Message::Tag), NetplayMessages::Write(message), now));
    }

    Settings _settings;
    std::map<Connection, Peer> _peers;
    std::map<std::string, Connection> _players;
    /// Who asked, and whom, by the challenge's number.
    std::map<std::pair<std::string, std::string>, int32_t> _challenges;
    int _outOfSyncs = 0;
};

} // namespace Orvanne::Kestrune
