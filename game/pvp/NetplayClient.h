#pragma once

#include "engine/runtime/Component.h"
#include "game/data/profile/MatchSideData.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/pvp/NetplayMessages.h"
#include "game/terms/ErrorCode.h"
#include "services/relay/IRelayLink.h"
#include "services/relay/MessageStream.h"

#include <deque>
#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// The game's end of a match against another device. Each device plays the whole match; who hits a ball, or doesn't get
/// it, has the say about that, and the other device follows (`PlayerNetAgent`). Here is what both need for it: the
/// connection, the challenge, and a common start of every serve.
///
/// A serve is held until the relay says that both are ready with the same score. Where the sides have seen different
/// points, the last one is played again.
class NetplayClient final : public Component
{
public:
    struct Player
    {
        std::string Id;
        std::string Name;
    };
    /// `ticket`: the game server's word for who the player is.
    void Connect(std::shared_ptr<IRelayLink> link, Player player, const std::string& ticket);
    void Disconnect();
    bool IsConnected() const { return _link && _link->IsOpen(); }
    /// The way to the relay is lost: somebody has to make a new one.
    static inline StaticEvent<> Disconnected_E;

    template <class Message>
    void Send(const Message& message)
    {
        if (IsConnected()) {
            _link->Send(_stream.Ask(static_cast<uint16_t>(Message::Tag), NetplayMessages::Write(message), Now()));
        }
    }
    /// What the opponent does in a rally.
    static inline StaticEvent<const RelayMessage&> Rally_E;

    // Who else is here, and who wants to play.

    void SendRequestUsersOnline() { Send(NetplayMessages::RequestUsersOnline()); }
    static inline StaticEvent<const NetplayMessages::UsersOnlineList&> RecivePlayersOnline;
    void SendChallenge(const Player& target, int32_t stadium);
    void SendChallengeResponse(bool isAccepted);
    void WithdrawChallenge();
    static inline StaticEvent<const NetplayMessages::Challenge&> Challenged_E;
    /// He doesn't want to, plays already, or has left.
    static inline StaticEvent<> ChallengeRefused_E;
    /// Who had asked doesn't want to any more.
    static inline StaticEvent<> ChallengeWithdrawn_E;
    struct Agreement
    {
        std::string OpponentId;
        bool FirstServeIsMine = false;
        int32_t StadiumID = 0;
        /// Who plays in place of the player, where he only watches.
        std::string WatchedId;
    };
    static inline StaticEvent<const Agreement&> MatchAgreed_E;

    // A match.

    /// From the agreement until one of them has had enough.
    bool IsInMatch() const { return !_opponentId.empty(); }
    /// Free for another one. The opponent wins, unless he has kept the player waiting or the match is over.
    void LeaveMatch();
    struct MatchOver
    {
        /// The opponent has left it, this device has, or nobody can go on.
        ErrorCode Reason;
        /// When it was played to its end while this device was away.
        std::optional<Score> Result;
    };
    /// The relay has ended it.
    static inline StaticEvent<const MatchOver&> MatchOver_E;

    // A match between two others.

    /// For developers: others are refused, as who doesn't play can't be watched.
    void SendWatchRequest(const Player& target);
    bool IsWatching() const { return _isWatching; }
    void StopWatching();
    /// It stands still before it was decided, and why. Whoever tells the watcher ends it here.
    static inline StaticEvent<const std::string&> WatchingOver_E;
    /// All that is said in it; `MatchWatcher` brings it back when its time has come.
    static inline StaticEvent<const RelayMessage&> Watched_E;
    /// Whose word `Rally_E` brings: the opponent's, or that of one of two who are watched.
    PlayerCourtSides Speaker = PlayerCourtSides::TopPlayer;

    /// Seconds that what is said here needs to the opponent, and to the relay and back.
    float WayToOpponent() const { return _wayToOpponent; }
    float LatestRtt() const { return _stream.RoundTrip(); }
    /// The serve begins, on both devices at once.
    void BeginServe();
    /// Fixed steps since then.
    int32_t CurrentFrame() const;
    /// Holds the match until the opponent's next word.
    void Hold();
    void GoOn();
    bool IsHeld() const { return _heldSince.has_value(); }
    /// Not for the start of a serve, but in the midst of a rally.
    bool IsRallyHeld() const { return IsHeld() && !_isAwaitingGo; }
    /// The first serve waits: the opponent's device still loads.
    static inline StaticEvent<> OpponentAwaited_E;
    /// A point is played again, and why. The player has to be told.
    static inline StaticEvent<ErrorCode> Trouble_E;
    /// The match goes on.
    static inline StaticEvent<> TroubleOver_E;

    // For developers.

    struct Switches
    {
        /// The opponent's balls fly here as fast as there, however late they come. Otherwise they make up for it.
        bool NoUseTrajFaster = true;
        /// So do the player's own. Otherwise they fly slower, so that the opponent's answer comes in time.
        bool NoUseTrajSlower = false;
    };
    static Switches& Developer();
    /// What both sides have said in this match, and what was waited for; the newest is the last.
    std::string Log() const;
    void AddToLog(std::string_view line);

    void Created() override;
    void Enabled() override;

private:
    static double Now();
    static bool IsNetworkedMatch();
    void Receive();
    void Read();
    void Handle(const RelayMessage& message);
    void OnChallenge(NetplayMessages::Challenge challenge);
    void OnChallengeResponse(const NetplayMessages::ChallengeResponse& response);
    void OnMatchOver(const std::string& leaver);
    /// None when somebody has left before it was decided.
    std::optional<Score> Result() const;
    void OnWatchAnswer(const NetplayMessages::ChallengeResponse& response);
    /// The device does something else: nobody hears from it.
    void OnAppPaused(bool isPaused);
    void OnNewServe(const NewServeEventArgs& args);
    void OnMatchEnding();
    void Compare(const Score& score, bool isSecondServe);
    void OnMatchEnded();
    void OnGo(const NetplayMessages::ServeStartGo& go);
    void Release();
    void Watch();
    bool IsOpponentServing() const;
    void ReplayPoint(ErrorCode reason, bool isPrevious);

    std::shared_ptr<IRelayLink> _link;
    MessageStream _stream;
    Player _player;
    std::string _opponentId;
    std::optional<NetplayMessages::Challenge> _challenge;
    bool _isAway = false;
    bool _isWatching = false;
    std::optional<NetplayMessages::Challenge> _watched;

    /// Where a point begins that is played again, and what each player had done before it.
    struct Start
    {
        NewServeEventArgs Serve;
        MatchSideData BottomCounts;
        MatchSideData TopCounts;
    };
    /// Of the serve that is being played, and of the last one that both sides have begun.
    std::optional<Start> _serve;
    std::optional<Start> _begunServe;
    bool _isAwaitingGo = false;
    std::optional<double> _releaseAt;
    bool _isOpponentAwaited = false;
    /// The match is over here, and the opponent's device may still have a word to say.
    std::optional<double> _leaveAt;
    /// By the last point.
    bool _isDecided = false;
    /// What the opponent has told last of the score, when it ended without this device.
    std::optional<NetplayMessages::ServeStartAck> _lastWord;
    std::optional<double> _heldSince;
    double _lastHeard = 0.0;
    std::deque<std::string> _log;
    double _releasedAt = 0.0;
    int _releaseStep = 0;
    float _wayToOpponent = 0.0f;
};

} // namespace Orvanne::Kestrune
