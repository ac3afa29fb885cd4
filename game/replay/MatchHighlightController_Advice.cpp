// What the local player could have done better in a point that he has lost.

#include "game/replay/MatchHighlightController.h"

#include "game/core/AdviceCountPrefsSaver.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/GameRecorder.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

using Type = MatchReviewAdviceType;

float ToBaseline(Vector3 position)
{
    return AutoAdjustmentUtils::CalcDistanceToBaseLine(position);
}
float ToMiddle(Vector3 position)
{
    return AutoAdjustmentUtils::CalcDistanceToCourtCenterAxis(position);
}
bool IsSameSide(Vector3 a, Vector3 b)
{
    return AutoAdjustmentUtils::IsPositionsOnSameCourtSide(a, b);
}

/// The ball went where a better place would have helped.
bool IsForRecovery(const BallHitStatisticsData& last)
{
    // In the recovery tests `last` is the opponent's stroke, so its receiver is the local player,
    // and `before` is the local player's own stroke. A lob is left out, since it is beaten
    // otherwise than by standing better to one side.
    return last.ShotType != ShotTypes::Lob &&
           (ToMiddle(last.BallTargetPos) >= 3.0f ||
            AutoAdjustmentUtils::CalcDistanceToNet(last.ReceivingCharacterPos_RecoveryEnd) >= 7.0f);
}

bool IsWrongRecovery(const BallHitStatisticsData& before, const BallHitStatisticsData& last)
{
    // He did choose a place, but well off the middle and on the side where the ball didn't go. If
    // his own stroke was a dive, he isn't blamed for the place he got to.
    Vector3 target = last.TargetOrEndReceivingCharacterRecoveryPosition();
    return last.IsReceivingCharacterSetRecovery && ToMiddle(last.ReceivingCharacterPos_RecoveryEnd) > 2.0f &&
           ToMiddle(target) > 2.5f && !IsSameSide(target, last.BallTargetPos) &&
           !AnimationUtils::IsDiveMovement(before.ShotAnimation);
}

bool IsMissingRecovery(const BallHitStatisticsData& last)
{
    // A recovery that was set still counts as missing when it came late and left him wide. A delay
    // of 0.6 with an end 2.5 from the middle is late; a delay of 0.4 is not, wherever he ended.
    bool isLate = last.ReceivingCharacterRecoveryDelay > 0.5f && last.IsReceivingCharacterSetRecovery &&
                  ToMiddle(last.ReceivingCharacterPos_RecoveryEnd) > 2.0f;
    return AutoAdjustmentUtils::CalcDistanceToNet(last.ReceivingCharacterPos_RecoveryEnd) >= 2.0f &&
           !IsSameSide(last.ReceivingCharacterPos_RecoveryEnd, last.BallTargetPos) &&
           (last.IsReceivingCharacterMissingRecovery || isLate);
}

/// After a cross-court stroke one stands a little to the side that it came from, after one down the line to the other.
bool IsOffCenter(const BallHitStatisticsData& before, const BallHitStatisticsData& last, bool isDiagonal)
{
    Vector3 recovery = last.TargetOrEndReceivingCharacterRecoveryPosition();
    // The comparison turns one test round for the two strokes: standing on the side he hit from is
    // right after a diagonal and wrong after a shot down the line. Standing within 0.5 of the
    // middle is a mistake on either side.
    bool isWrongSide = IsSameSide(recovery, before.HittingCharacterPos) != isDiagonal;
    return (isDiagonal ? before.IsDiagonalBaselineShot() : before.IsSideBaselineShot()) &&
           last.IsDiagonalBaselineShot() && ToBaseline(recovery) < 2.0f && (isWrongSide || ToMiddle(recovery) < 0.5f);
}

bool IsShotToOpponent(const BallHitStatisticsData& before, const BallHitStatisticsData& last)
{
    // The opponent hardly had to move: he stood within 1.5 of the planned line of the ball, and
    // struck it less than 2.5 from there. Close to his baseline it isn't held against the player.
    Vector3 opponent = before.ReceivingCharacterPos_RecoveryEnd;
    return before.ShotType != ShotTypes::Lob &&
           AutoAdjustmentUtils::CalcDistanceToVector_XZPlane(before.BallStartPos, before.BallPlannedPos, opponent) <=
               1.5f &&
           Distance(opponent, last.HittingCharacterPos) < 2.5f && ToBaseline(opponent) > 1.0f;
}

} // namespace

int MatchHighlightController::AdviceCount(Type type) const
{
    // Looks up without `[]`, which would add an entry and isn't possible in a const method.
    auto given = _givenAdvice.find(type);
    return given == _givenAdvice.end() ? 0 : given->second;
}

bool MatchHighlightController::IsMatchReviewAdviceOfTypeNeeded(Type type) const
{
    constexpr int most = 3;
    // Both tap advices share one allowance: once either has been given, neither is needed again in
    // this match. The other types have three each, counted apart.
    bool isTap = type == Type::MissCourtTap || type == Type::MissCourtTapStrong;
    return isTap ? AdviceCount(Type::MissCourtTap) + AdviceCount(Type::MissCourtTapStrong) == 0
                 : AdviceCount(type) < most;
}

void MatchHighlightController::AnalyzeGoalForMatchReview(const GoalEventArgs& goal)
{
    const Record& record = CurrentRecord();
    // Only points that the top player wins are looked at, so the loser is the local player at the
    // bottom. The checks for empty lists also guard the calls of `back()` here and in
    // `FindAdvice`.
    if (record.FormatMode != RecordFormatMode::Animation ||
        Grid::JDG()->CurrentAndLastMatchType() == MatchTypes::Server || !goal.ServeStatistics ||
        goal.ServeStatistics->BallHitStatistics.empty() || !IsTop(goal.GoalOfPlayer) ||
        goal.GoalReason == GoalReasonTypes::NetShot || record.JudgeTennisActions.empty()) {
        return;
    }
    // One piece of advice for a point is enough. Advice from the frame of the last serve or later
    // means that this point has had its own.
    bool wasGiven = !record.MatchReviewActions.empty() &&
                    record.MatchReviewActions.back().FrameNumber >= record.JudgeTennisActions.back().FrameNumber;
    if (!wasGiven) {
        InvokeMatchReviewAdvice(FindAdvice(*goal.ServeStatistics), *goal.ServeStatistics);
    }
}

// The order of the tests is their priority: the first mistake that fits and is still needed is
// taken. When a type is used up, the search goes on, so a fourth wrong recovery may still be
// reported as a missing one or as a shot to the opponent.
MatchHighlightController::Advice MatchHighlightController::FindAdvice(const ServeStatisticsData& serve) const
{
    const auto& hits = serve.BallHitStatistics;
    const BallHitStatisticsData& last = hits.back();
    auto isNeeded = [this](Type type) { return IsMatchReviewAdviceOfTypeNeeded(type); };
    // Stands before the check for two hits, because a ball that was missed right after the serve
    // deserves this advice too.
    if (serve.GoalReason == GoalReasonTypes::MissingShootPoint && isNeeded(Type::MissingShotPoint)) {
        return {Type::MissingShotPoint, last.FrameNumber};
    }
    if (hits.size() < 2 || last.ShotType == ShotTypes::Serve) {
        return {};
    }
    const BallHitStatisticsData& before = hits[hits.size() - 2];
    if (serve.GoalReason == GoalReasonTypes::BounceOutOfCourt) {
        // A miss chance of 0.1 gives the plain advice and 0.5 the strong one; from 0.99 on there
        // is none. A ball out of court returns here in any case, since the tests below take the
        // last stroke for the opponent's.
        Type type = last.MissProbability < 0.2f    ? Type::MissCourtTap
                    : last.MissProbability < 0.99f ? Type::MissCourtTapStrong
                                                   : Type::None;
        return type != Type::None && isNeeded(type) ? Advice{type, _recorder.CurrentFrameNumber()} : Advice();
    }

    constexpr int32_t afterHisStroke = 20;
    // The scene should show where he went, so it is set a little after his stroke: an end at frame
    // 480 gives 500. A negative end means that there is none, and the frame of the stroke serves
    // instead.
    int32_t recovery = before.ShotEndFrameNumber >= 0 ? before.ShotEndFrameNumber + afterHisStroke : before.FrameNumber;
    bool isForRecovery = IsForRecovery(last);
    if (isForRecovery && isNeeded(Type::WrongRecovery) && IsWrongRecovery(before, last)) {
        return {Type::WrongRecovery, recovery};
    }
    if (isForRecovery && isNeeded(Type::MissingRecovery) && IsMissingRecovery(last)) {
        return {Type::MissingRecovery, recovery};
    }
    if (isForRecovery && isNeeded(Type::DiagonalOffCenterRecovery) && IsOffCenter(before, last, true)) {
        return {Type::DiagonalOffCenterRecovery, recovery};
    }
    if (isForRecovery && isNeeded(Type::SidelineOffCenterRecovery) && IsOffCenter(before, last, false)) {
        return {Type::SidelineOffCenterRecovery, recovery};
    }
    // Here the receiver is the opponent, who stood near the net, where a lob would have passed
    // over him. The frame is that of the stroke, as the choice of shot was the mistake and not the
    // way back.
    if (isNeeded(Type::LobShot) && before.ShotType != ShotTypes::Lob &&
        AutoAdjustmentUtils::CalcDistanceToNet(before.ReceivingCharacterPos_RecoveryEnd) < 5.0f) {
        return {Type::LobShot, before.FrameNumber};
    }
    if (isNeeded(Type::ShotToOpponent) && IsShotToOpponent(before, last)) {
        return {Type::ShotToOpponent, before.FrameNumber};
    }
    // Comes last because it supposes that he ran the right way and was only too slow; the mistakes
    // of place have to be ruled out first.
    if (isForRecovery && isNeeded(Type::MissingQuickRecovery) && CouldHaveSprinted(before, last)) {
        return {Type::MissingQuickRecovery, recovery};
    }
    return {};
}

bool MatchHighlightController::CouldHaveSprinted(const BallHitStatisticsData& before,
                                                 const BallHitStatisticsData& last) const
{
    Character& player = *Grid::JDG()->BottomPlayer();
    Vector3 end = last.ReceivingCharacterPos_RecoveryEnd;
    Vector3 target = last.TargetOrEndReceivingCharacterRecoveryPosition();
    // True when his target and the ball lie to the same hand of where he ended, so that running on
    // would have brought him nearer to the ball.
    bool isOnTheWay = AutoAdjustmentUtils::IsPosition2IsRightToPosition1(target, end) ==
                      AutoAdjustmentUtils::IsPosition2IsRightToPosition1(last.BallTargetPos, end);
    // The advice must be one he could have followed: a target was set, no sprint was used, and the
    // sprint is unlocked. Stamina is asked of the live character at the time of this call, not
    // taken from the statistics of the stroke.
    return !last.IsReceivingCharacterMissingRecovery && !last.IsReceivingCharacterSetFastRecovery &&
           AutoAdjustmentUtils::CalcDistanceToNet(end) >= 3.0f && ToMiddle(before.HittingCharacterPos) > 3.5f &&
           !IsSameSide(before.HittingCharacterPos, last.BallTargetPos) && last.ReceivingCharacterTargetRecoveryPos &&
           isOnTheWay && target.z - last.ReceivingCharacterPos_RecoveryStart.z < 2.0f &&
           PlayerDataUtility::IsActionUnlocked(player.PlayerData(), GameplayActionId::QuickRecovery,
                                               GameData::Instance()) &&
           player.GameBehaviour().StaminaController().IsEnoughStaminaForFastRecovey();
}

void MatchHighlightController::InvokeMatchReviewAdvice(Advice advice, const ServeStatisticsData& serve)
{
    if (advice.Type == Type::None || IMatchSession::Current().IsPlayerTaught()) {
        return;
    }
    // Who has dived for a ball needs no advice on where to stand.
    bool isOnPlace = advice.Type != Type::MissCourtTap && advice.Type != Type::MissCourtTapStrong &&
                     advice.Type != Type::ShotToOpponent && advice.Type != Type::LobShot;
    const auto& hits = serve.BallHitStatistics;
    // Needs more than two hits; in a shorter point a dive doesn't hold the advice back.
    if (isOnPlace && hits.size() > 2 && std::any_of(hits.begin(), hits.end(), [](const BallHitStatisticsData& hit) {
            return AnimationUtils::IsDiveMovement(hit.ShotAnimation);
        })) {
        return;
    }
    // Counted only after both ways out above, so advice that was held back uses up nothing of its
    // allowance.
    ++_givenAdvice[advice.Type];
    MatchReviewAction action;
    action.FrameNumber = advice.Frame;
    action.MatchAdvice = advice.Type;
    // The device is kept with the advice, because `TextKeyOf` picks the text by it and may be
    // asked later, when another one is in use.
    action.AdviceInputType = ActiveInputType();
    MatchTypes type = Grid::JDG()->CurrentAndLastMatchType();
    // In these two types it is shown at once. In all others it is only recorded and announced, and
    // `ApplyMatchReviewAdvice` is left to whoever shows it.
    if (type == MatchTypes::Training || type == MatchTypes::Free) {
        ApplyMatchReviewAdvice(action);
    }
    // There may be no animation recorder; the advice is counted and announced all the same.
    if (AnimationRecordController* recorder = _recorder.AnimationRecorder()) {
        recorder->AddMatchReview(action);
    }
    MatchReviewAdvice_E.Invoke(action);
}

void MatchHighlightController::ApplyMatchReviewAdvice(const MatchReviewAction& advice)
{
    AdviceShown_E.Invoke(advice, TextKeyOf(advice));
    // Without a local player the advice is shown but not remembered as viewed.
    if (std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer()) {
        player->Hints.ViewedMatchReviewAdvices.insert(static_cast<int32_t>(advice.MatchAdvice));
        AdviceCountPrefsSaver::Save(player->Hints.ViewedMatchReviewAdvices);
    }
}

std::string MatchHighlightController::TextKeyOf(const MatchReviewAction& advice)
{
    // Texts that name a control differ by device: a missing recovery on a gamepad gives
    // `match.matchreview.missedrecovery.gamepad`. Only these need a known input type and throw
    // without one; the other advices ignore it.
    auto forInput = [&](std::string key) {
        switch (advice.AdviceInputType) {
        case InputType::Touch:
            return key + ".touch";
        case InputType::KeyboardAndMouse:
            return key + ".keyboardandmouse";
        case InputType::Gamepad:
            return key + ".gamepad";
        case InputType::None:
            break;
        }
        throw std::invalid_argument("Unsupported input type: " + EnumName(advice.AdviceInputType));
    };
    switch (advice.MatchAdvice) {
    case Type::MissCourtTap:
        return "match.matchreview.misscourt.placeshot";
    case Type::MissCourtTapStrong:
        return "match.matchreview.misscourt.placeshot.strong";
    case Type::MissCourtSwipe:
        return forInput("match.matchreview.misscourt.manualshot");
    case Type::MissingRecovery:
        return forInput("match.matchreview.missedrecovery");
    case Type::MissingQuickRecovery:
        return forInput("match.matchreview.missedquickrecovery");
    case Type::ShotToOpponent:
        return "match.matchreview.shottoopponent";
    case Type::LobShot:
        return "match.matchreview.lob";
    case Type::MissingShotPoint:
        return "match.matchreview.missshot";
    case Type::WrongRecovery:
        return "match.matchreview.wrongrecovery";
    case Type::DiagonalOffCenterRecovery:
        return "match.matchreview.offcenterrecovery.diagonal";
    case Type::SidelineOffCenterRecovery:
        return "match.matchreview.offcenterrecovery.sideline";
    // Both end in an empty key, which tells the listeners of `AdviceShown_E` that there is nothing
    // to say.
    case Type::None:
    case Type::PowerShot:
        break;
    }
    return {};
}

} // namespace Orvanne::Kestrune
