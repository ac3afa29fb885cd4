/*
 * Turns each point into games, sets and the end of the match, and keeps track of whose serve it
 * is. AddPlayerScore changes the caller's score and hands a won game to EndGame, which may go on
 * to EndSet. AdvanceToNextServe then compares that score with its own copy from the call before,
 * to see whether a game has ended, and stores the new one. The serve announcement reads that copy
 * too, so it is only up to date after AdvanceToNextServe. In a match of one tiebreak,
 * AddPlayerScore leaves games and sets alone.
 */
#include "game/match/rules/MatchLogicType.h"

#include "engine/data/Format.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/JudgeFrameFullScore.h"

#include <cstdlib>

namespace Orvanne::Kestrune {

MatchLogicType::MatchLogicType(bool tiebreakOnly, PlayerCourtSides serveSide, const MatchFormat& format,
                               bool shouldServeFromRight)
    : _tiebreakOnly(tiebreakOnly), _format(format),
      _matchPhase(tiebreakOnly ? MatchPhaseType::Tiebreak : MatchPhaseType::Game), _serveSide(serveSide),
      _shouldServeFromRight(shouldServeFromRight)
{
}

void MatchLogicType::AddPlayerScore(PlayerCourtSides player, GoalReasonTypes, TimingState, Score& score)
{
    score.AddPointPlayerScore(player);
    SetLastBall(LastBallStatusType::None, player);
    if (!_tiebreakOnly && IsGameEnd(score)) {
        EndGame(player, score);
    }
    // Asked last: the point has perhaps just been marked as GameWon or SetWon, and MatchWon has to
    // replace that.
    if (CheckScoreForMatchEnd(score)) {
        _lastBallStatus = LastBallStatusType::MatchWon;
    }
}

void MatchLogicType::EndGame(PlayerCourtSides winner, Score& score)
{
    _lastBallStatus = LastBallStatusType::GameWon;
    score.AddGamePlayerScore(winner);
    score.ResetPointScore();
    _matchPhase = MatchPhaseType::Game;
    if (IsSetEnd(score)) {
        EndSet(score);
    } else if (score.GameBottomPlayerScore() == _format.GamesInSet &&
               score.GameTopPlayerScore() == _format.GamesInSet) {
        _matchPhase = MatchPhaseType::Tiebreak;
        // From phase 0 the next two calls of AdvanceToNextServe both change the server, and then
        // every second one does: A, BB, AA, BB. A match of one tiebreak starts at 1, so its first
        // call is already the change after the first point.
        _tiebreakPhase = 0;
    }
}

void MatchLogicType::EndSet(Score& score)
{
    _lastBallStatus = LastBallStatusType::SetWon;
    score.AdvanceToNextSet();
    score.ResetPointScore();
    _matchPhase = MatchPhaseType::Game;
}

bool MatchLogicType::IsPointsLeadEnough(const Score& score, int target) const
{
    int bottom = score.PointBottomPlayerScore;
    int top = score.PointTopPlayerScore;
    return std::abs(bottom - top) >= 2 && (bottom >= target || top >= target);
}

bool MatchLogicType::IsGameEnd(const Score& score) const
{
    return IsPointsLeadEnough(score, _matchPhase == MatchPhaseType::Game ? _format.GamePoints : _format.TieBreakPoints);
}

bool MatchLogicType::IsSetEnd(const Score& score) const
{
    int bottom = score.GameBottomPlayerScore();
    int top = score.GameTopPlayerScore();
    int most = bottom > top ? bottom : top;
    // With six games to a set, 6-4 and 7-5 end it by the lead, 6-5 goes on, and 7-6 ends it by the
    // second condition.
    return (std::abs(bottom - top) >= 2 && most >= _format.GamesInSet) || most > _format.GamesInSet;
}

bool MatchLogicType::CheckScoreForMatchEnd(const Score& score) const
{
    if (_tiebreakOnly) {
        return IsPointsLeadEnough(score, _format.TieBreakPoints);
    }
    int bottom = score.SetBottomPlayerScore();
    int top = score.SetTopPlayerScore();
    int setsLeft = _format.TotalSets - bottom - top;
    // Over when the other player can't catch up even with all the sets left. Of three sets, 2-0
    // leaves one, and 0 + 1 < 2 ends the match; at 1-0 two are left, so it goes on.
    return bottom > top ? top + setsLeft < bottom : bottom + setsLeft < top;
}

void MatchLogicType::AdvanceToNextServe(const Score& score)
{
    if (_matchPhase == MatchPhaseType::Tiebreak) {
        if (_tiebreakPhase != 2) {
            _serveSide = Invert(_serveSide);
        }
        _tiebreakPhase = _tiebreakPhase == 1 ? 2 : 1;
        _shouldServeFromRight = score.TotalScore() % 2 == 0;
    } else if (score.GameBottomPlayerScore() == _lastScore.GameBottomPlayerScore() &&
               score.GameTopPlayerScore() == _lastScore.GameTopPlayerScore()) {
        _shouldServeFromRight = !_shouldServeFromRight;
    } else {
        _shouldServeFromRight = true;
        bool wasTiebreak = _lastScore.GameBottomPlayerScore() == _format.GamesInSet &&
                           _lastScore.GameTopPlayerScore() == _format.GamesInSet;
        // Who served first in the tiebreak receives first in the next set. He served its last point too when that was
        // the 1st, 4th, 5th, 8th, 9th, …
        bool hasFirstServerServedLast = !wasTiebreak || (_lastScore.TotalScore() + 1) / 2 % 2 == 0;
        // After 7-5 the copy still says 6-5: (11 + 1) / 2 is 6, even, so the first server served
        // last and the serve changes. After 7-0 it says 6-0: 7 / 2 is 3, odd, so the other player
        // served last and goes on serving.
        if (hasFirstServerServedLast) {
            _serveSide = Invert(_serveSide);
        }
    }
    // Comes last, since the comparisons above need the score from before the point.
    _lastScore = score;
}

PreServeAnnouncementType MatchLogicType::GetServeAnnouncement() const
{
    int bottom = _lastScore.PointBottomPlayerScore;
    int top = _lastScore.PointTopPlayerScore;
    if (!_tiebreakOnly && _matchPhase == MatchPhaseType::Tiebreak && bottom == 0 && top == 0) {
        return PreServeAnnouncementType::Tiebreak;
    }
    PlayerCourtSides leader = bottom > top ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    // Only the leader can win a game with the next point, as it takes a lead of two. The point is
    // tried on a copy: 3-2 becomes 4-2, which is a game.
    Score next = _lastScore;
    next.AddPointPlayerScore(leader);
    if (bottom == top || !IsGameEnd(next)) {
        return PreServeAnnouncementType::None;
    }
    if (_tiebreakOnly) {
        return PreServeAnnouncementType::MatchPoint;
    }
    next.AddGamePlayerScore(leader);
    if (!IsSetEnd(next)) {
        return PreServeAnnouncementType::GamePoint;
    }
    // Closes the set as EndSet does, because CheckScoreForMatchEnd goes by sets.
    next.AdvanceToNextSet();
    return CheckScoreForMatchEnd(next) ? PreServeAnnouncementType::MatchPoint : PreServeAnnouncementType::SetPoint;
}

void MatchLogicType::SetLastBall(LastBallStatusType status, PlayerCourtSides player)
{
    _lastBallStatus = status;
    _lastBallPlayer = player;
}

// The format and the kind of match aren't restored, so the object has to be built with those of
// the stored match.
void MatchLogicType::SetMatchLogisState(const JudgeFrameFullScore& frame)
{
    _tiebreakPhase = frame.TieBreakPhase;
    _serveSide = frame.ServeSide;
    _shouldServeFromRight = frame.Score.TotalScore() % 2 == 0;
    _lastBallStatus = frame.LastBallStatus;
    _lastBallPlayer = frame.LastBallPlayer;
    _matchPhase = frame.MatchPhase;
    _lastScore = frame.LastScore;
}

std::string MatchLogicType::GetAnnouncementAsString(PreServeAnnouncementType announcement)
{
    switch (announcement) {
    case PreServeAnnouncementType::GamePoint:
        return IMatchSession::Current().Text("match.preserve.gamepoint");
    case PreServeAnnouncementType::SetPoint:
        return IMatchSession::Current().Text("match.preserve.setpoint");
    case PreServeAnnouncementType::MatchPoint:
        return IMatchSession::Current().Text("match.preserve.matchpoint");
    case PreServeAnnouncementType::Tiebreak:
        return IMatchSession::Current().Text("match.preserve.tiebreak");
    case PreServeAnnouncementType::None:
        break;
    }
    return {};
}

std::string MatchLogicType::GetScoreAsString(std::string_view topPlayerName, std::string_view bottomPlayerName) const
{
    const char* key = nullptr;
    switch (_lastBallStatus) {
    case LastBallStatusType::None:
        return {};
    case LastBallStatusType::GameWon:
        key = "match.scoregame.format";
        break;
    case LastBallStatusType::SetWon:
        key = "match.scoreset.format";
        break;
    case LastBallStatusType::MatchWon:
        key = "match.scorematch.format";
        break;
    }
    return Format(IMatchSession::Current().Text(key), IsBottom(_lastBallPlayer) ? bottomPlayerName : topPlayerName);
}

// Takes the games as given, without asking IsSetEnd.
void MatchLogicType::DebugEndSet(Score& score, int bottomGames, int topGames)
{
    score.GameBottomPlayerScoreList.Last() = bottomGames;
    score.GameTopPlayerScoreList.Last() = topGames;
    EndSet(score);
}

void MatchLogicType::DebugEndGame(Score& score, PlayerCourtSides winner)
{
    EndGame(winner, score);
}

} // namespace Orvanne::Kestrune
