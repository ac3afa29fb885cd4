#pragma once

#include "engine/runtime/CurrentService.h"
#include "game/match/rules/Score.h"
#include "game/terms/MatchTypes.h"

#include <cstdint>
#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

class MatchStatisticsData;
class Record;
struct GoalEventArgs;
struct ServeStatisticsData;

/// Recording, replay and highlights as the judge sees them. By default nothing is recorded.
class IMatchRecorder : public CurrentService<IMatchRecorder>
{
public:
    virtual ~IMatchRecorder() = default;

    /// Of the recording in progress.
    virtual int32_t CurrentFrameNumber() const { return 0; }
    virtual void StartRecording(int32_t seed) {}
    virtual void StopRecording() {}
    /// Of the match that is played or, in a replay, shown.
    virtual std::shared_ptr<Record> GameplayRecord(bool isReplay) const { return nullptr; }

    // Replays.

    /// A recording gives the players' actions, serves included.
    virtual bool IsPlayingActions() const { return false; }
    /// A recording moves the players themselves.
    virtual bool IsPlayingAnimations() const { return false; }
    /// A slow-motion replay sets the length of the fixed steps.
    virtual bool IsSettingStepLength() const { return false; }
    /// The point that has just ended was shown again.
    virtual bool IsInstantReplayWasInThisServe() const { return false; }
    virtual void StopPlayback() {}
    /// The replay is over: its recording may go.
    virtual void ReleaseSelectedRecord() {}
    /// How the recorded match ended.
    struct RecordedResult
    {
        Kestrune::Score Score;
        std::shared_ptr<MatchStatisticsData> Statistics;
    };
    virtual std::optional<RecordedResult> SelectedResult() const { return std::nullopt; }

    // Highlights.

    virtual void OnBeforeNewServe() {}
    /// How much a point is worth seeing again.
    virtual int32_t CalculateServeScore(const ServeStatisticsData& serve) const { return 0; }
    virtual void AnalyzeGoalForMatchReview(const GoalEventArgs& goal) {}
    virtual std::optional<int32_t> CalculateMatchScore(MatchTypes type, const MatchStatisticsData& statistics) const
    {
        return std::nullopt;
    }
};

} // namespace Orvanne::Kestrune
