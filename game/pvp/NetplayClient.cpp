/*
 * Speaks with the relay: agrees on matches, passes on rallies and keeps two devices at the same
 * serve. Receive runs at each gathering of input; it reads messages, which Handle sorts, releases
 * a serve that is due and lets Watch look at the clocks. At a new serve Compare sends the score
 * and the match is held until ServeStartGo comes back; OnGo then sets the moment of Release. When
 * the devices part ways or one falls silent, ReplayPoint goes back to a stored serve. LeaveMatch
 * clears the state of a match, so whatever starts something new calls it first.
 */
#include "game/pvp/NetplayClient.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/math/Random.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/GridController.h"
#include "game/core/RandomGenerator.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"

#include <numeric>

namespace Orvanne::Kestrune {

namespace {

const SceneType<NetplayClient> netplayClientType;
const GridController<NetplayClient> netplayClientOnGrid;

/// For the first serve the other device may still be loading.
constexpr double LoadingTime = 60.0;
/// So much later a point can end there: what flies away from a player is slowed on his own device.
constexpr double LongestLob = 2.5;
/// Until somebody wonders why nothing happens.
constexpr double Moment = 1.5;
/// Who doesn't serve by himself serves after ten seconds.
constexpr double LongestPreparation = 14.0;
/// The relay says something every second.
constexpr double LongestSilence = 2.5;
/// For the last point, which both must have seen.
constexpr double LastWordTime = 6.0;
/// Longer ones are no measurement.
constexpr float LongestWay = 1.0f;

int32_t SumOf(const Score::GamesList& games)
{
    int32_t sum = 0;
    for (size_t i = 0; i < games.Size(); ++i) {
        sum += games[i];
    }
    return sum;
}

/// One number for a side's games and points. A second serve counts too: who saw the first one in must not go on with
/// somebody who saw it out.
int32_t Said(int32_t points, const Score::GamesList& games, bool isSecondServe)
{
    // Three points, games of 6 and 2 and a second serve give 1008003. Points must stay below 1000,
    // since MatchWatcher takes them out again with a remainder.
    return points + 1'000 * SumOf(games) + (isSecondServe ? 1'000'000 : 0);
}

} // namespace

double NetplayClient::Now()
{
    return Time::RealtimeSinceStartup();
}

// False for a replay of such a match, and while there is no judge or no match.
bool NetplayClient::IsNetworkedMatch()
{
    const Judge* judge = Grid::JDG();
    const MatchInfo* match = judge ? judge->CurrentOrPreviousMatch().get() : nullptr;
    return match && match->IsNetworked && !match->IsNetworkedReplay;
}

void NetplayClient::Created()
{
    // Whatever of the match asks for the other device is answered here.
    struct Exchange final : IAdjustmentExchange
    {
        explicit Exchange(NetplayClient& client) : _client(client) {}
        void SendAdjustmentAction(Vector3 ballReturnPos, AdjustmentShotTypes shotType, bool isReachable,
                                  float ballHitTime) override
        {
            _client->Send(NetplayMessages::AdjustmentAction{ballReturnPos, static_cast<uint16_t>(shotType), isReachable,
                                                            ballHitTime});
        }
        // A round trip of 0.07 is too long for an adjustment, but still within the looser limit
        // below.
        bool IsLatestRttOverLimitForAdjustment() const override { return LatestRtt() > 0.05f; }
        bool IsLatestRttOverLimit() const override { return LatestRtt() > 0.1f; }
        bool IsConnected() const override { return _client && _client->IsConnected(); }
        float LastMessageDelay() const override { return _client->WayToOpponent(); }
        float LatestRtt() const override { return _client->LatestRtt(); }
        void PauseUntilAdjustment(const char* reason) override
        {
            // Held until the opponent's next rally message, at which Handle calls GoOn; if none
            // comes, Watch ends the hold.
            _client->AddToLog(reason);
            _client->Hold();
        }
        bool IsPaused() const override { return _client->IsHeld(); }

        Ref<NetplayClient> _client;
    };
    IAdjustmentExchange::SetCurrent(std::make_shared<Exchange>(*this));
}

void NetplayClient::Enabled()
{
    Listen(Loop::GatherInput_E, &NetplayClient::Receive);
    Listen(Loop::Paused_E, &NetplayClient::OnAppPaused);
    Listen(Judge::NewServeStarted, &NetplayClient::OnNewServe);
    Listen(Judge::MatchEndTransition_e, &NetplayClient::OnMatchEnding);
    Listen(Judge::MatchEnded, &NetplayClient::OnMatchEnded);
}

// The connection.

void NetplayClient::Connect(std::shared_ptr<IRelayLink> link, Player player, const std::string& ticket)
{
    _link = std::move(link);
    // The silence is counted from here, or Watch would charge the new link with the time since the
    // old one fell silent.
    _lastHeard = Now();
    // Half a message from the old link must not be joined to the first bytes of the new one.
    _stream = MessageStream();
    _player = std::move(player);
    _challenge.reset();
    Send(NetplayMessages::Ticket{ticket});
    // Names the opponent of a match that is still on; the name is empty when there is none.
    Send(NetplayMessages::Login{_player.Id, _opponentId, _player.Name});
    if (IsInMatch()) {
        ReplayPoint(ErrorCode::SelfConnectionTrouble, false);
    }
}

void NetplayClient::OnAppPaused(bool isPaused)
{
    // Acts just on the change from away to back; a second call with false does nothing.
    if (std::exchange(_isAway, isPaused) && !isPaused) {
        ReplayPoint(ErrorCode::SelfConnectionTrouble, false); // the opponent has played on without him
    }
}

void NetplayClient::Disconnect()
{
    // Before the link goes, since leaving may still send a Login.
    LeaveMatch();
    _link = nullptr;
}

void NetplayClient::Receive()
{
    // While he is away nothing is read and no clock is looked at; OnAppPaused replays the point
    // when he returns.
    if (_isAway) {
        return;
    }
    if (_link) {
        bool isSound = true;
        try {
            Read();
        } catch (const ByteError& error) {
            EngineLog::Warning(std::string("The relay can't be understood: ") + error.what());
            // Bytes that can't be read end the link just as a closed one does.
            isSound = false;
        }
        if (!isSound || !_link->IsOpen()) {
            // Dropped before the events, so that a listener who connects at once keeps his new
            // link.
            _link = nullptr;
            if (std::exchange(_challenge, std::nullopt)) {
                ChallengeWithdrawn_E.Invoke();
            }
            Disconnected_E.Invoke();
        }
    }
    // After Read, so that a go without a wait takes effect in the same call.
    if (_releaseAt && Now() >= *_releaseAt) {
        Release();
    }
    Watch();
}

void NetplayClient::Read()
{
    _stream.Add(_link->Receive());
    // What follows the start of a serve is about that serve.
    while (!_releaseAt) {
        // OnGo sets _releaseAt within Handle, which ends the loop. The rest stays in the stream
        // until Release has cleared _isAwaitingGo; read earlier, it would be dropped as part of
        // the old point.
        std::optional<RelayMessage> message = _stream.Next(Now());
        if (!message) {
            return;
        }
        _lastHeard = Now();
        if (message->Tag != MessageStream::Acknowledgement) {
            // Acknowledgements are not answered themselves, or the two ends could go on answering
            // each other.
            if (message->PingCode != 0) {
                _link->Send(MessageStream::Acknowledge(*message));
            }
            Handle(*message);
        }
    }
}

void NetplayClient::Handle(const RelayMessage& message)
{
    using Messages = NetplayMessages;
    using enum NetplayMsgTags;
    auto tag = static_cast<NetplayMsgTags>(message.Tag);
    // Pings are left out, as they would push the useful lines out of the short log.
    if (tag != Ping) {
        AddToLog("Received message " + EnumName(tag));
    }
    // The comparison relies on the order of the enum: tags from MoveAction on go to the watcher
    // unread. He shows them later, so they must not reach the cases below, which act at once.
    if (_isWatching && (tag >= MoveAction || tag == ServeStartAck || tag == ServeStartGo || tag == ChallengeResponse)) {
        return Watched_E.Invoke(message);
    }
    switch (tag) {
    case Ping:
    case ServeStartAckRsp:
        return;
    case UsersOnlineList:
        return RecivePlayersOnline.Invoke(Messages::Read<Messages::UsersOnlineList>(message.Body));
    case Challenge:
        return OnChallenge(Messages::Read<Messages::Challenge>(message.Body));
    case ChallengeResponse:
        return OnChallengeResponse(Messages::Read<Messages::ChallengeResponse>(message.Body));
    case ServeStartAck:
        // Kept for Result, should the match be over before this device has seen its end.
        _lastWord = Messages::Read<Messages::ServeStartAck>(message.Body);
        return;
    case ServeStartGo:
        return OnGo(Messages::Read<Messages::ServeStartGo>(message.Body));
    case OutOfSync:
        return ReplayPoint(ErrorCode::OutOfSync, true);
    case ChooseBoost:
        return IsInMatch() ? Rally_E.Invoke(message) : void(); // between the points too
    default:
        break;
    }
    // What is still on its way from the point before says nothing about this one.
    if (IsNetworkedMatch() && !_isAwaitingGo) {
        // The opponent is heard again, so a rally held for his word goes on before the word is
        // passed along.
        GoOn();
        Rally_E.Invoke(message);
    }
}

// Challenges.

void NetplayClient::SendChallenge(const Player& target, int32_t stadium)
{
    LeaveMatch();
    // The random id lets OnChallengeResponse tell an answer to this challenge from a late one to
    // an earlier challenge.
    _challenge = {_player.Id, _player.Name, target.Id, target.Name, UniformRandom::Shared().Range(0, 2147483647),
                  stadium};
    Send(*_challenge);
}

void NetplayClient::OnChallenge(NetplayMessages::Challenge challenge)
{
    // Not a challenge but the data of a match to watch. It must come before the answer with the
    // same id, which OnWatchAnswer joins to it.
    if (challenge.ChallengeID == NetplayMessages::WatchedMatch) {
        _watched = std::move(challenge);
        return;
    }
    _log.clear();
    _challenge = std::move(challenge);
    Challenged_E.Invoke(*_challenge);
}

void NetplayClient::SendChallengeResponse(bool isAccepted)
{
    // Taken out as it is answered, so a second answer does nothing.
    if (std::optional<NetplayMessages::Challenge> challenge = std::exchange(_challenge, std::nullopt)) {
        // Who accepts also draws the first serve. True here is sent as it is, and the challenger
        // turns it round to false.
        bool isMine = Grid::GameplayRandomGenerator().GetRandomBool();
        Send(NetplayMessages::ChallengeResponse{isAccepted, challenge->PlayerID, _player.Id, challenge->ChallengeID,
                                                isMine});
        if (isAccepted) {
            _opponentId = challenge->PlayerID;
            MatchAgreed_E.Invoke({_opponentId, isMine, challenge->StadiumID});
        }
    }
}

void NetplayClient::WithdrawChallenge()
{
    if (std::optional<NetplayMessages::Challenge> challenge = std::exchange(_challenge, std::nullopt)) {
        Send(NetplayMessages::ChallengeResponse{false, _player.Id, challenge->TargetPlayerID, challenge->ChallengeID,
                                                false});
    }
}

void NetplayClient::OnChallengeResponse(const NetplayMessages::ChallengeResponse& response)
{
    if (response.ChallengeID == NetplayMessages::MatchIsOver) {
        return OnMatchOver(response.SourcePlayerID);
    }
    if (response.ChallengeID == NetplayMessages::WatchedMatch) {
        return OnWatchAnswer(response);
    }
    // An answer to a challenge that was withdrawn or replaced meanwhile ends here.
    if (!_challenge || response.ChallengeID != _challenge->ChallengeID) {
        return;
    }
    _log.clear();
    bool isMine = _challenge->PlayerID == _player.Id;
    // Emptied before the events, so that a listener may send a new challenge at once.
    int32_t stadium = std::exchange(_challenge, std::nullopt)->StadiumID;
    // An answer to somebody else's challenge can only mean that he took it back, whatever it says
    // of acceptance.
    if (!isMine) {
        ChallengeWithdrawn_E.Invoke();
    } else if (response.IsAccepted) {
        _opponentId = response.TargetPlayerID;
        MatchAgreed_E.Invoke({_opponentId, !response.FirstServeIsMine, stadium});
    } else {
        ChallengeRefused_E.Invoke();
    }
}

// The result by the last score heard from the relay, or nothing if that score doesn't end the
// match.
std::optional<Score> NetplayClient::Result() const
{
    constexpr int32_t mostPoints = 999; // in what is said of a score, games and second serves follow
    if (!_lastWord || !IsNetworkedMatch() || !Grid::JDG()->IsTiebreakOnlyMacth()) {
        return std::nullopt;
    }
    auto [bottom, top] = *_lastWord;
    // 1000006 holds a second serve and 2003 holds games; neither is a plain count of points.
    bool isScore = std::min(bottom, top) >= 0 && std::max(bottom, top) <= mostPoints;
    auto logic = Grid::JDG()->CurrentOrPreviousMatch()->CreateMatchLogic();
    return isScore && logic->CheckScoreForMatchEnd({bottom, top}) ? std::optional<Score>({bottom, top}) : std::nullopt;
}

void NetplayClient::OnMatchOver(const std::string& leaver)
{
    // Taken out first: the match is over for the relay, and LeaveMatch then has no Login to send
    // for it.
    std::string opponent = std::exchange(_opponentId, {});
    if (opponent.empty()) {
        return; // here too
    }
    // If the match has already ended here, this also lets Watch leave without waiting for
    // _leaveAt.
    _isAwaitingGo = false;
    _releaseAt.reset();
    // The end was seen here too, so it may play on; otherwise the match stands still and the
    // listener is told why.
    if (_isDecided) {
        GoOn();
    } else {
        Hold(); // until he knows
        // An empty leaver means that nobody left but the two sides did not agree. A name other
        // than the opponent's means this player.
        MatchOver_E.Invoke({leaver == opponent ? ErrorCode::OpponentConnectionTrouble
                            : leaver.empty()   ? ErrorCode::OutOfSync
                                               : ErrorCode::SelfConnectionTrouble,
                            Result()});
    }
}

// With neither an opponent nor a watched match it sends nothing, so it may be called at any time.
void NetplayClient::LeaveMatch()
{
    _serve.reset();
    _begunServe.reset();
    _isAwaitingGo = false;
    _releaseAt.reset();
    _leaveAt.reset();
    _isDecided = false;
    _lastWord.reset();
    _isOpponentAwaited = false;
    GoOn();
    StopWatching();
    // The empty opponent in the Login says that he is in no match any more.
    if (!std::exchange(_opponentId, {}).empty()) {
        Send(NetplayMessages::Login{_player.Id, "", _player.Name});
    }
}

void NetplayClient::SendWatchRequest(const Player& target)
{
    LeaveMatch();
    Send(NetplayMessages::WatchRequest{_player.Id, _player.Name, target.Id, target.Name});
}

void NetplayClient::OnWatchAnswer(const NetplayMessages::ChallengeResponse& response)
{
    std::optional<NetplayMessages::Challenge> match = std::exchange(_watched, std::nullopt);
    // Without the data of the match an accepted request counts as refused.
    if (!response.IsAccepted || !match) {
        return ChallengeRefused_E.Invoke();
    }
    _isWatching = true;
    Speaker = PlayerCourtSides::TopPlayer;
    MatchAgreed_E.Invoke({match->TargetPlayerID, response.FirstServeIsMine, match->StadiumID, match->PlayerID});
}

void NetplayClient::StopWatching()
{
    // Just the first call does something, so MatchWatcher can call this at every end of a match.
    if (std::exchange(_isWatching, false)) {
        Speaker = PlayerCourtSides::TopPlayer;
        GoOn();
        Send(NetplayMessages::Login{_player.Id, "", _player.Name});
    }
}

// For developers.

NetplayClient::Switches& NetplayClient::Developer()
{
    static ProcessState<Switches> switches;
    return *switches;
}

void NetplayClient::AddToLog(std::string_view line)
{
    constexpr size_t longest = 200;
    // The number counts fixed steps since the last serve was released, which makes the logs of two
    // devices comparable.
    _log.push_back(Format("{0} {1}", CurrentFrame(), line));
    if (_log.size() > longest) {
        _log.pop_front();
    }
}

std::string NetplayClient::Log() const
{
    std::string text;
    for (const std::string& line : _log) {
        text += line + "\n";
    }
    return text;
}

// Serves.

void NetplayClient::OnNewServe(const NewServeEventArgs& args)
{
    if (!IsNetworkedMatch()) {
        return;
    }
    const MatchStatisticsData& counts = *Grid::JDG()->MatchStatistics();
    // The waiting serve, with copies of the counts before its point. _begunServe is still the
    // point before until Release, and ReplayPoint needs both.
    _serve = {args, counts.BottomPlayer, counts.TopPlayer};
    _isDecided = false;
    // Reached when the opponent is already gone: the serve is stored but not compared.
    if (!IsInMatch()) {
        return; // it ends in a moment
    }
    Compare(args.Score, args.BeforeNewServeJudgeState.IsSecondServeNow);
    Hold();
}

/// The other side must have seen the same end.
void NetplayClient::OnMatchEnding()
{
    if (IsNetworkedMatch()) {
        // Set before the answer can come, since OnMatchOver and OnMatchEnded go by it.
        _isDecided = true;
        Compare(Grid::JDG()->Score(), false);
    }
}

void NetplayClient::Compare(const Score& score, bool isSecondServe)
{
    _isAwaitingGo = true;
    // A release still due belongs to an earlier serve and must not start this one.
    _releaseAt.reset();
    Send(NetplayMessages::ServeStartAck{Said(score.BottomPlayerScore(), score.GameBottomPlayerScoreList, isSecondServe),
                                        Said(score.TopPlayerScore(), score.GameTopPlayerScoreList, isSecondServe)});
}

void NetplayClient::OnGo(const NetplayMessages::ServeStartGo& go)
{
    // Late or doubled: no serve is waiting for it.
    if (!_isAwaitingGo) {
        return;
    }
    // Who is nearer to the relay hears of it sooner, and waits for the other.
    float own = Clamp(go.MyPing, 0.0f, LongestWay);
    float other = Clamp(go.OppPing, 0.0f, LongestWay);
    // Messages pass through the relay, so the way to the opponent is the sum of both.
    _wayToOpponent = own + other;
    AddToLog(Format("My ping {0:0.000}, opp ping {1:0.000} s", own, other));
    // With 0.03 here and 0.08 there this device waits 0.05, and both begin 0.08 after the relay
    // spoke. The other one gets a negative difference and doesn't wait.
    _releaseAt = Now() + std::max(other - own, 0.0f);
}

void NetplayClient::Release()
{
    _releaseAt.reset();
    _isAwaitingGo = false;
    // From now on this is the serve that ReplayPoint returns to when the two sides are out of
    // step.
    _begunServe = _serve;
    BeginServe();
}

// Also called by MatchWatcher, for which no go is awaited and _begunServe stays as it is.
void NetplayClient::BeginServe()
{
    _releasedAt = Now();
    _releaseStep = Time::FixedStepCount();
    GoOn();
    TroubleOver_E.Invoke();
}

int32_t NetplayClient::CurrentFrame() const
{
    return Time::FixedStepCount() - _releaseStep;
}

void NetplayClient::Hold()
{
    // A second hold keeps the time of the first, so repeated calls don't stretch the patience in
    // Watch.
    if (!_heldSince) {
        _heldSince = Now();
        IMatchSession::Current().SetIsHeld(true);
    }
}

void NetplayClient::GoOn()
{
    // The session is told just when a hold really ends.
    if (std::exchange(_heldSince, std::nullopt)) {
        IMatchSession::Current().SetIsHeld(false);
    }
}

void NetplayClient::Watch()
{
    // In a rally the picture stands still at once. Between the points nobody sees the first half second.
    double unseen = IsInMatch() && IsRallyHeld() ? 0.0 : 0.5;
    double silence = Now() - _lastHeard;
    if ((_heldSince && Now() - *_heldSince >= unseen) || (IsInMatch() && silence > LongestSilence)) {
        IAdjustmentExchange::Current().ShowBadConnection();
    }
    // After the end of a match: leaves once the last point is confirmed or its time is up.
    if (_leaveAt && (!_isAwaitingGo || Now() > *_leaveAt)) {
        LeaveMatch();
    }
    // 60 seconds until the first serve has begun. Later it is the wait for an acknowledgement,
    // with 2.5 more between points, as the other device may still see the ball fly.
    double patience =
        !_begunServe ? LoadingTime : NetplayMessages::ServeAckWaitTime + (_isAwaitingGo ? LongestLob : 0.0);
    if (!IsInMatch()) {
        return;
    }
    // Told once in a match; LeaveMatch makes it ready for the next.
    if (!_begunServe && _heldSince && Now() - *_heldSince > Moment && !std::exchange(_isOpponentAwaited, true)) {
        OpponentAwaited_E.Invoke();
    }
    // A serve with its release already set is no longer waiting for anybody.
    bool isHeldTooLong = _heldSince && !_releaseAt && Now() - *_heldSince > patience;
    // Who is cut off has no serve to wait for.
    double preparation = IsConnected() ? Now() - _releasedAt : silence;
    double longest = IsConnected() ? LongestPreparation : NetplayMessages::ServeAckWaitTime;
    // The second case is a serve that has begun but that the opponent doesn't play: 14 seconds
    // while connected, or a shorter silence when this device is cut off.
    if (isHeldTooLong || (!_isAwaitingGo && IsOpponentServing() && preparation > longest)) {
        // ReplayPoint can return before its own GoOn, for instance with no serve stored, and the
        // match would then stay held.
        GoOn();
        ReplayPoint(IsConnected() ? ErrorCode::OpponentConnectionTrouble : ErrorCode::SelfConnectionTrouble, false);
    }
}

bool NetplayClient::IsOpponentServing() const
{
    const Judge* judge = Grid::JDG();
    // The opponent has the top side on this device.
    return _begunServe && judge && judge->IsMatchPlaying() && judge->IsServing() && IsTop(judge->ServeSide());
}

void NetplayClient::ReplayPoint(ErrorCode reason, bool isPrevious)
{
    // Out of step, the sides disagree on how the last begun point ended, so that one is repeated;
    // otherwise the latest serve is. It is a copy, because a new serve overwrites _serve.
    std::optional<Start> start = isPrevious ? _begunServe : _serve;
    if (!IsNetworkedMatch() || !start || !Grid::JDG()->IsMatchPlaying()) {
        return;
    }
    AddToLog("The point is played again: " + EnumName(reason));
    Trouble_E.Invoke(reason);
    GoOn();
    MatchStatisticsData& counts = *Grid::JDG()->MatchStatistics();
    // The counts go back to before the point, or it would be counted twice. This comes before
    // NewServeMatch, since OnNewServe stores them again with the new serve.
    counts.BottomPlayer = std::move(start->BottomCounts);
    counts.TopPlayer = std::move(start->TopCounts);
    Grid::JDG()->NewServeMatch(start->Serve.BeforeNewServeJudgeState, start->Serve.BeforeNewServeCharactersState);
}

void NetplayClient::OnMatchEnded()
{
    // The last point isn't confirmed yet. The match ends here at once, but the opponent is kept
    // for up to six seconds more, so that an objection can still arrive.
    if (_isAwaitingGo && _isDecided) {
        _leaveAt = Now() + LastWordTime;
        GoOn();
    } else {
        LeaveMatch();
    }
}

} // namespace Orvanne::Kestrune
