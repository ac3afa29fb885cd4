/*
 * Plays back the relay messages of a match between two others, some time after they arrive.
 * NetplayClient hands them over through Watched_E, Keep queues them with their arrival time, and
 * Play passes those that are old enough to Tell, which turns them into score, speaker or rally. A
 * ServeStartGo must first get through Begin, which can stop the queue until the point here is over
 * and then sets the delay anew. OnNewServe holds the match at each new serve and stores the state
 * from which StateAtServe builds the next one.
 */
#include "game/pvp/MatchWatcher.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchLogicType.h"
#include "game/pvp/NetplayClient.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchWatcher> matchWatcherType;

/// Seconds for a ball that still flies here when the next serve begins there.
constexpr double LastBall = 3.0;

bool Is(const RelayMessage& message, NetplayMsgTags tag)
{
    return message.Tag == static_cast<uint16_t>(tag);
}

} // namespace

void MatchWatcher::Enabled()
{
    _client = Object().Get<NetplayClient>();
    Listen(NetplayClient::Watched_E, &MatchWatcher::Keep);
    Listen(Loop::GatherInput_E, &MatchWatcher::Play);
    Listen(Judge::NewServeStarted, &MatchWatcher::OnNewServe);
    Listen(NetplayClient::Disconnected_E, &MatchWatcher::OnDisconnected);
    Listen(Judge::MatchEnded, &MatchWatcher::OnMatchEnded);
}

void MatchWatcher::Keep(const RelayMessage& message)
{
    // Another serve before the last one was shown: that one is left out. Only who speaks must be known.
    if (Is(message, NetplayMsgTags::ServeStartAck) &&
        std::ranges::any_of(_words, [](const Word& word) { return Is(word.Message, NetplayMsgTags::ServeStartAck); })) {
        // With serve 4 still queued when the word for serve 5 comes, the whole of serve 4 goes,
        // its rally included. SetActivePlayer stays, or the rally of serve 5 could be given to the
        // wrong side.
        std::erase_if(_words, [](const Word& word) { return !Is(word.Message, NetplayMsgTags::SetActivePlayer); });
    }
    _words.push_back({Time::RealtimeSinceStartup(), message});
}

void MatchWatcher::Play()
{
    if (!_client->IsWatching()) {
        // What is left of a match that is over, or never began here, says nothing about the next one.
        _words.clear();
        _isPlaced = false;
        _delay = 0.0;
    }
    // With a delay of 2.0 a word that came at 10.0 is heard at 12.0. The delay is read again for
    // each word, since Begin may just have changed it.
    while (!_words.empty() && Time::RealtimeSinceStartup() >= _words.front().Time + _delay) {
        // On false the word stays at the front and is tried again at the next input; all behind it
        // waits too.
        if (Is(_words.front().Message, NetplayMsgTags::ServeStartGo) && !Begin(_words.front())) {
            return;
        }
        Word word = std::move(_words.front());
        _words.pop_front();
        Tell(word.Message);
    }
}

void MatchWatcher::Tell(const RelayMessage& message)
{
    using Messages = NetplayMessages;
    using enum NetplayMsgTags;
    switch (static_cast<NetplayMsgTags>(message.Tag)) {
    case ServeStartGo:
        return;
    case ServeStartAck:
        _score = Messages::Read<Messages::ServeStartAck>(message.Body);
        return;
    case SetActivePlayer: {
        bool isFar = Messages::Read<Messages::SetActivePlayer>(message.Body).ClientID == 0;
        _client->Speaker = isFar ? PlayerCourtSides::TopPlayer : PlayerCourtSides::BottomPlayer;
        return;
    }
    case ChallengeResponse:
        return End("One of the players has left the match.");
    case ChooseBoost:
        return NetplayClient::Rally_E.Invoke(message); // between the points too
    default:
        // Once the next serve is placed here, the rest of the old rally is dropped, for it would
        // move the players of a serve that waits.
        if (!_isPlaced) {
            _client->GoOn();
            NetplayClient::Rally_E.Invoke(message);
        }
    }
}

// True means that the word is used up, even where no serve was begun.
bool MatchWatcher::Begin(const Word& go)
{
    Judge& judge = *Grid::JDG();
    if (!judge.IsMatchPlaying()) {
        return false; // it still loads
    }
    JudgeFrameFullScore state = StateAtServe();
    bool isOver = judge.CurrentOrPreviousMatch()->CreateMatchLogic()->CheckScoreForMatchEnd(state.Score);
    // The match is already ending here by itself.
    if (isOver && judge.IsMatchEndTransition()) {
        return true;
    }
    // The point here is still on. With a go from 20.0 and a delay of 1.0 it has until 24.0 to end;
    // then the agreed score cuts it off.
    if (!_isPlaced && Time::RealtimeSinceStartup() < go.Time + _delay + LastBall) {
        return false;
    }
    if (isOver) {
        judge.InterruptAndEndMatchWithScore(state.Score.BottomPlayerScore(), state.Score.TopPlayerScore(), false);
        return true;
    }
    // A waiting serve with the agreed score is kept. If the point ended otherwise here, or not at
    // all, the serve is set up anew from what the two players agreed on.
    if (!_isPlaced || !judge.Score().Equals(state.Score) || judge.IsSecondServeNow() != state.IsSecondServeNow) {
        judge.NewServeMatch(state, _players);
    }
    // Cleared after NewServeMatch, as a NewServeStarted raised by it would set this again.
    _isPlaced = false;
    // A go from 20.0 that begins at 22.5 makes the delay 2.5, so the rally keeps the rhythm in
    // which it arrived.
    _delay = Time::RealtimeSinceStartup() - go.Time;
    _client->BeginServe();
    return true;
}

void MatchWatcher::OnDisconnected()
{
    End("The connection to the relay is lost.");
}

void MatchWatcher::End(const std::string& why)
{
    Judge* judge = Grid::JDG();
    if (!judge || !judge->IsMatchPlaying()) {
        _client->StopWatching(); // it has not begun here: its start fails
    } else if (_client->IsWatching() && !judge->IsMatchEndTransition()) {
        _client->StopWatching();
        // Must follow StopWatching, which lets a held match go on.
        _client->Hold();
        NetplayClient::WatchingOver_E.Invoke(why);
    }
}

JudgeFrameFullScore MatchWatcher::StateAtServe() const
{
    // Players on two devices play a tiebreak: points tell all.
    constexpr int32_t secondServe = 1'000'000;
    constexpr int32_t game = 1'000;
    int bottom = _score.BottomScore % game;
    int top = _score.TopScore % game;
    auto logic = Grid::JDG()->CurrentOrPreviousMatch()->CreateMatchLogic();
    Score score;
    // The points are replayed one by one to bring the logic to the right serve side and phase. For
    // 1000005 and 1000003 that is five for the bottom, then three for the top, and a second serve.
    while (score.TotalScore() < bottom + top) {
        score.AddPointPlayerScore(score.BottomPlayerScore() < bottom ? PlayerCourtSides::BottomPlayer
                                                                     : PlayerCourtSides::TopPlayer);
        logic->AdvanceToNextServe(score);
    }
    // What the points don't tell is taken from the last serve that was placed here.
    JudgeFrameFullScore state = _lastServe;
    state.TieBreakPhase = logic->TiebreakPhase();
    state.ServeSide = logic->ServeSide();
    state.LastScore = ScoreFullSerializable(logic->LastScore());
    state.Score = ScoreFullSerializable(score);
    // Both sides' numbers carry the second serve, so one of them is enough.
    state.IsSecondServeNow = _score.BottomScore >= secondServe;
    return state;
}

void MatchWatcher::OnNewServe(const NewServeEventArgs& args)
{
    if (_client->IsWatching()) {
        _isPlaced = true;
        _lastServe = args.BeforeNewServeJudgeState;
        _players = args.BeforeNewServeCharactersState;
        _client->Hold();
    }
}

void MatchWatcher::OnMatchEnded()
{
    _client->StopWatching();
}

} // namespace Orvanne::Kestrune
