/*
 * Collects the figures of a match: totals, counters for each side, and a record for each serve
 * with its hits. OnNewServe opens a record, the shot and hit calls fill it, and AddScore completes
 * it with the result of the point, adds to the counters of the sides and reports the update. They
 * share CurrentServeStatistics, so their order matters: the start of a shot waits in the record
 * until the next hit picks it up.
 */
#include "game/match/rules/MatchStatisticsData.h"

#include "engine/data/Format.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IMatchRecorder.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne::Kestrune {

void MatchStatisticsData::OnNewServe(PlayerCourtSides serveSide, int32_t frame, bool isNetworked)
{
    CurrentServeStatistics = MakePooled<ServeStatisticsData>();
    CurrentServeStatistics->FrameNumber = frame;
    // The list and CurrentServeStatistics share one record, so what is filled in later shows in
    // both.
    ServesStatistics.push_back(CurrentServeStatistics);
    // A networked serve at frame 0 gets a record but isn't counted.
    if (!isNetworked || frame != 0) {
        ++TotalServeCount;
        ++GetStatisticsForSide(serveSide).ServesCount;
    }
}

void MatchStatisticsData::OnBallHit(const HitBallEventArgs& args, BallHitStatisticsData hit)
{
    // Counted even without a current serve, unlike the details below.
    ++TotalBallHitsCount;
    if (args.ShotType == ShotTypes::Lob) {
        ++GetStatisticsForSide(args.ShotFromSide).LobShots;
    }
    if (!CurrentServeStatistics) {
        return;
    }
    ServeStatisticsData& serve = *CurrentServeStatistics;
    // The count includes this hit. AddScore relies on it: a winner at a count of 2 is a return of
    // serve.
    hit.HitNumber = ++serve.ServeBallHitCount;
    if (const HitInfo* info = args.HitInfo.get()) {
        hit.ShotFromCourtSide = info->ShotFromCourtSide;
        hit.ShotType = info->ShotType;
        hit.Timing = info->ShotTiming;
        hit.IsPowerShot = info->IsPowerShot;
        hit.MissProbability = info->MissProbability;
        hit.BallStartPos = info->StartPos;
        hit.BallTargetPos = info->TargetPos;
        hit.BallToRacketVector = info->BallToRacketContactVector();
    }
    if (args.ShotPoint) {
        hit.BallPlannedPos = args.ShotPoint->PlannedPosition;
    }
    hit.ShotStartFrameNumber = serve.ShotStartFrameNumber;
    hit.ShotStartCharacterPos = serve.ShotStartCharacterPos;
    // Has to come before push_back, while back() is still the previous hit: whoever made that one
    // is receiving now.
    if (!serve.BallHitStatistics.empty()) {
        hit.ReceivingCharacterPos_RecoveryStart = serve.BallHitStatistics.back().HittingCharacterPos;
    }
    hit.ReceivingCharacterTargetRecoveryPos = args.ReceivingCharacterTargetRecoveryPos;
    hit.ReceivingCharacterRecoveryDelay = args.ReceivingCharacterRecoveryDelay;
    hit.IsReceivingCharacterMissingRecovery = args.IsReceivingCharacterMissingRecovery;
    hit.IsReceivingCharacterSetRecovery = args.IsReceivingCharacterSetRecovery;
    hit.IsReceivingCharacterSetFastRecovery = args.IsReceivingCharacterSetFastMotion;
    serve.BallHitStatistics.push_back(std::move(hit));
}

void MatchStatisticsData::OnShotAnimationStart(int32_t frame, Vector3 characterPos)
{
    if (CurrentServeStatistics) {
        CurrentServeStatistics->ShotStartFrameNumber = frame;
        CurrentServeStatistics->ShotStartCharacterPos = characterPos;
    }
}

void MatchStatisticsData::OnShotAnimationEnd(int32_t frame)
{
    // The end goes to the hit stored last, so it has to arrive after OnBallHit for its own shot
    // and before the next hit.
    if (CurrentServeStatistics && !CurrentServeStatistics->BallHitStatistics.empty()) {
        CurrentServeStatistics->BallHitStatistics.back().ShotEndFrameNumber = frame;
    }
}

void MatchStatisticsData::AddScore(PlayerCourtSides scoreOfSide, GoalReasonTypes reason, const HitInfo* lastShot,
                                   bool isFromNearNet)
{
    bool hasWinner = scoreOfSide != PlayerCourtSides::None;
    bool isWinner = IsWinner(reason);
    // Checked before anything is changed, so a reason that doesn't fit leaves the statistics as
    // they were. Without a winner, any reason is accepted.
    if (hasWinner && !isWinner && !IsUnforcedError(reason)) {
        throw std::invalid_argument(EnumName(reason) + " is invalid goal reason!");
    }
    LastGoalReason = reason;
    LastGoalSide = scoreOfSide;

    bool isServe = lastShot && lastShot->ShotType == ShotTypes::Serve;
    // The scorer must have hit the serve himself: when a missed serve gives the point to the other
    // side, that is no ace.
    bool isAce = isServe && hasWinner && scoreOfSide == lastShot->ShotFromCourtSide &&
                 reason != GoalReasonTypes::MissingShootPoint;
    // There must be a current serve by now, so OnNewServe has to come before the first score.
    ServeStatisticsData& serve = *CurrentServeStatistics;
    BallHitStatisticsData* lastHit = serve.BallHitStatistics.empty() ? nullptr : &serve.BallHitStatistics.back();
    serve.GoalOfSide = scoreOfSide;
    serve.GoalReason = reason;
    serve.IsGoalHappend = true;
    serve.IsAce = isAce;
    serve.IsServeReturnWinner = isWinner && serve.ServeBallHitCount == 2;
    if (lastHit) {
        lastHit->IsMatchWinnerHit = isWinner;
    }
    // Rated once the result and the last hit are filled in, but before ScoreType gets its flags
    // below.
    serve.HighlightRaiting = IMatchRecorder::Current().CalculateServeScore(serve);
    // A point without a winner ends here: the serve's record has it, but it counts for neither
    // side and isn't reported.
    if (!hasWinner) {
        return;
    }

    MatchSideData& winner = GetStatisticsForSide(scoreOfSide);
    MatchSideData& loser = GetStatisticsForSide(Invert(scoreOfSide));
    ++winner.Points;
    if (isWinner) {
        ++winner.WinnersCount;
        serve.ScoreType = serve.ScoreType | ScoreType::Winner;
    } else {
        ++loser.UnforcedErrors;
    }
    // These come on top of the counters above: a serve that ends in an error adds to the loser's
    // UnforcedErrors and also to his MissedServeShots.
    if (reason == GoalReasonTypes::MissingShootPoint) {
        ++loser.AbsencedShotPoints;
    } else if (isServe && !isWinner) {
        ++loser.MissedServeShots;
    }
    if (isAce) {
        ++winner.Aces;
        serve.ScoreType = serve.ScoreType | ScoreType::Ace;
    }
    if (isFromNearNet) {
        ++winner.NetPoints;
        serve.ScoreType = serve.ScoreType | ScoreType::Net;
    }
    MatchStatisticsUpdate_E.Invoke({*this, serve, lastHit});
}

const BallHitStatisticsData* MatchStatisticsData::GetLastBallHitStatistics() const
{
    size_t looked = 0;
    // Looks at two serves at most: a new one may have no hits yet, and then the last hit is in the
    // serve before.
    for (auto serve = ServesStatistics.rbegin(); serve != ServesStatistics.rend() && looked < 2; ++serve, ++looked) {
        if (!(*serve)->BallHitStatistics.empty()) {
            return &(*serve)->BallHitStatistics.back();
        }
    }
    return nullptr;
}

bool MatchStatisticsData::IsCharacterHavePowerShotsInMatch(PlayerCourtSides side) const
{
    return std::any_of(ServesStatistics.begin(), ServesStatistics.end(),
                       [side](const auto& serve) { return serve->IsServeContainsPowerShotForCharacter(side); });
}

bool ServeStatisticsData::IsServeContainsPowerShotForCharacter(PlayerCourtSides side) const
{
    return std::any_of(BallHitStatistics.begin(), BallHitStatistics.end(),
                       [side](const auto& hit) { return hit.IsPowerShot && hit.ShotFromCourtSide == side; });
}

std::string MatchStatisticsData::GetLog() const
{
    std::string log =
        Format("\nFull Duration: {0}\nDuration: {1}\nTotal Serves: {2}\nTotal Ball Hits: {3}\nTap Count: {4}"
               "\nSwipe Count: {5}\nTap For Shot Count: {6}",
               FullMatchDuration, Duration, TotalServeCount, TotalBallHitsCount, TapCount, SwipeCount, TapForShotCount);
    if (const ServeStatisticsData* serve = CurrentServeStatistics.get()) {
        log += Format("\nServe Ball Hits: {0}\nServe Duration: {1}\nGoal Of: {2}\nGoal Reason: {3}",
                      serve->ServeBallHitCount, serve->ServeDuration, serve->GoalOfSide, serve->GoalReason);
    }
    // Counts that aren't set are written as 0, just like real zeros.
    return log + Format("\nIs Full Game: {0}\nSets Count: {1}\nGames Count: {2}\nIs Canceled: {3}", FullGame,
                        SetsCount.value_or(0), GamesCount.value_or(0), IsCanceled);
}

} // namespace Orvanne::Kestrune
