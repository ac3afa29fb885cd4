#pragma once

#include "game/pvp/NetplayMessages.h"
#include "services/relay/MessageStream.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Stands between games that play against each other: it knows who is here, brings two together, passes on what they
/// say in their match, and lets both begin each serve at the same moment. Of tennis it knows the score that both must
/// agree about, and what nobody can do (`NetplayMessages::IsPossible`).
///
/// It alone knows who was there, so it decides who has left a match: both hear the same.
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
    /// All places are taken. Who has kept one for longest without a ticket has to go; players stay.
    void MakeRoom();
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
        bool IsDeveloper = false;
        /// A match of others, which of them he sees at the near side, and who of them has spoken last.
        std::shared_ptr<Relay::Match> Watched;
        size_t NearPlayer = 0;
        size_t Speaker = 0;
        double ConnectedAt = 0.0;
        double LastHeard = 0.0;
        double LastAsked = 0.0;
        /// Of the last word on a serve, until he has heard it: what he says before then is about the serve before.
        uint16_t UnheardVerdict = 0;
        /// How much he may still say now.
        double Allowance = Burst;
    };
    /// Of two players, by their ids. It outlives a lost connection.
    struct Match
    {
        std::array<std::string, 2> Players;
        int32_t Stadium = 0;
        size_t FirstServer = 0;
        std::vector<Connection> Watchers;
        std::array<std::optional<NetplayMessages::ServeStartAck>, 2> Ready;
        /// Since one of them waits for the other, and since that one was last told.
        double ReadySince = 0.0;
        double ToldAt = 0.0;
        /// How it stood when they last began a serve.
        std::optional<std::pair<int32_t, int32_t>> Begun;
        int Serves = 0;
        /// Serves that were played again: a point can be lost, and not undone for ever.
        int Repeated = 0;
        std::array<int, 2> Returns{};
        /// Who has lost it by leaving; empty when nobody can go on. None while it lasts.
        std::optional<std::string> Leaver;
        /// The score, as the one who was kept waiting has told it: it may have been decided while the leaver was away.
        std::optional<NetplayMessages::ServeStartAck> LastWord;
        size_t IndexOf(const std::string& player) const { return Players[0] == player ? 0 : 1; }
        const std::string& OpponentOf(const std::string& player) const { return Players[1 - IndexOf(player)]; }
    };
    /// Whose connection is lost in a match: he may come back.
    struct Absence
    {
        std::shared_ptr<Relay::Match> Match;
        double Since = 0.0;
    };

    static constexpr size_t LargestBody = 1024; // what games send is short
    static constexpr double Burst = 200.0;
    static constexpr double MessagesPerSecond = 100.0;

    void Handle(Peer& peer, const RelayMessage& message, double now);
    void ShowTicket(Peer& peer, const RelayMessage& message);
    void LogIn(Peer& peer, const RelayMessage& message, double now);
    void ComeBack(Peer& peer, const std::string& opponent, std::shared_ptr<Relay::Match> match, double now);
    /// Who is asked, or has asked, has gone.
    void CleanQuestions(double now);
    void PassChallenge(Peer& peer, const RelayMessage& message, double now);
    void PassResponse(Peer& peer, const RelayMessage& message, double now);
    void ListUsers(Peer& peer, double now);
    void OnReady(Peer& peer, const RelayMessage& message, double now);
    void Watch(Peer& peer, const RelayMessage& message, double now);
    void StopWatching(Peer& peer);
    /// What one player says, and how a serve begins, to those who watch.
    void Show(const Match& match, size_t speaker, const RelayMessage& message, double now);
    void ShowServe(const Match& match, double now);
    /// He has had enough, or is kept waiting.
    void Leave(Peer& peer, double now);
    void End(std::shared_ptr<Relay::Match> match, const std::string& leaver, double now);
    void TellEnd(Peer& peer, const Relay::Match& match, double now);
    void Drop(Connection connection);
    Peer* Find(const std::string& player);

    template <class Message>
    void Tell(Peer& peer, const Message& message, double now)
    {
        _settings.Send(peer.Id,
                       peer.Stream.Ask(static_cast<uint16_t>(Message::Tag), NetplayMessages::Write(message), now));
    }

    /// Whether a serve begins.
    template <class Message>
    void TellVerdict(Peer& peer, const Message& message, double now)
    {
        Tell(peer, message, now);
        peer.UnheardVerdict = peer.Stream.LastPingCode();
    }

    Settings _settings;
    std::map<Connection, Peer> _peers;
    std::map<std::string, Connection> _players;
    std::map<std::string, Absence> _absent;
    /// Whoever is asked has one question to answer.
    struct Question
    {
        std::string Challenger;
        std::string Asked;
        Connection From = 0;
        Connection To = 0;
        int32_t Number = 0;
        int32_t Stadium = 0;
        /// He doesn't want to be asked again at once.
        std::optional<double> RefusedAt;
    };
    std::map<std::string, Question> _questions;
    int _outOfSyncs = 0;
};

} // namespace Orvanne::Kestrune
