#pragma once

#include "engine/runtime/Event.h"
#include "game/replay/Record.h"

#include <map>
#include <string>

namespace Orvanne::Kestrune {

struct BallHitStatisticsData;
class GameRecorder;

/// Rates points by how much they are worth seeing, and keeps of a recording only those: the best one of each player,
/// and short scenes from which the local player can learn. It also finds what he can learn.
class MatchHighlightController
{
public:
    explicit MatchHighlightController(GameRecorder& recorder) : _recorder(recorder) {}

    /// Above 40 it deserves a close-up, above 130 an ovation. Gifts are far below 0.
    static int32_t CalculateServeScore(const ServeStatisticsData& serve);

    // The judge tells how far the match is.

    void OnMatchStart() { _givenAdvice.clear(); }
    void AnalyzeGoalForMatchReview(const GoalEventArgs& goal);
    void OnBeforeNewServe();
    /// The rating of the local player's best point; none when the recording is not for showing.
    std::optional<int32_t> OnMatchEnd(MatchTypes type, const MatchStatisticsData& statistics);

    // Advice.

    static inline StaticEvent<const MatchReviewAction&> MatchReviewAdvice_E;
    /// It shall be read now. `textKey` is empty when there is nothing to say.
    static inline StaticEvent<const MatchReviewAction&, const std::string&> AdviceShown_E;
    void ApplyMatchReviewAdvice(const MatchReviewAction& advice);
    static std::string TextKeyOf(const MatchReviewAction& advice);

private:
    Record& CurrentRecord() const;
    bool IsCutHighlightsFromRecording(MatchTypes type) const;
    void SelectAndCut(std::optional<int32_t> cutFrame, bool isFullServe);
    void CutHighlights(std::optional<int32_t> cutFrame, bool isFullServe);
    void CutMatchReview();

    int AdviceCount(MatchReviewAdviceType type) const;
    /// In this match. The record can't tell: it forgets what isn't kept for showing.
    std::map<MatchReviewAdviceType, int> _givenAdvice;
    bool IsMatchReviewAdviceOfTypeNeeded(MatchReviewAdviceType type) const;
    struct Advice
    {
        MatchReviewAdviceType Type = MatchReviewAdviceType::None;
        int32_t Frame = 0;
    };
    Advice FindAdvice(const ServeStatisticsData& serve) const;
    bool CouldHaveSprinted(const BallHitStatisticsData& before, const BallHitStatisticsData& last) const;
    void InvokeMatchReviewAdvice(Advice advice, const ServeStatisticsData& serve);

    GameRecorder& _recorder;
};

} // namespace Orvanne::Kestrune
