#pragma once

#include "game/replay/Record.h"
#include "game/replay/RecordedMotion.h"

namespace Orvanne::Kestrune {

class GameRecorder;
class MatchHighlightController;

/// The score after a point that was shown.
struct AnimationReplayScoreEventArgs
{
    Kestrune::Score Score;
    /// Nothing comes after it.
    bool IsLastServe = false;
    /// Of a ball that was out or in the net; otherwise `Common`, and nobody's point.
    GoalReasonTypes GoalReason = GoalReasonTypes::Common;
    PlayerCourtSides GoalOfPlayer = PlayerCourtSides::None;
};

/// Shows a recording as it was seen: the athletes' animations, the ball, marks, cameras and sounds. Nothing is played.
/// Of most recordings only the best points are shown, or those with advice.
class AnimationReplayController
{
public:
    AnimationReplayController(GameRecorder& recorder, std::shared_ptr<const Record> record, Character& bottom,
                              Character& top);

    /// Any frame: one that doesn't follow the last one is shown at once as it was.
    void PlayFrame(int32_t frame);

    static inline StaticEvent<const AnimationReplayScoreEventArgs&> AnimationReplayScoreUpdated;
    /// A mark on the court, only in a review; with the stroke that a planned shot led to, if it did.
    static inline StaticEvent<const IndicatorAction&, const IndicatorAction*> Indicator_E;
    /// Of both players, chosen for the serve that begins.
    static inline StaticEvent<const BoostStatusViewAction&> OnBoostChoose;
    static inline StaticEvent<> PlayBoostStatusEffect;

    /// The place of the serve that is shown among all, or among those of a category; -1 when it is none of them.
    /// `isLastBallHit`: only the end of its point was kept.
    int GetCurrentServeId(bool& isLastBallHit, ServeCategory category) const;

private:
    bool IsWanted(const JudgeTennisAction& serve) const;
    void StartServe(const JudgeTennisAction& serve, int32_t frame);
    void AnnounceBoosts(const JudgeTennisAction& serve) const;
    void ShowCameras(int32_t frame);
    /// None when it was given up.
    const IndicatorAction* FindStroke(const IndicatorAction& planned) const;
    void ShowInstantReplay(const CameraAnimationAction& action);

    GameRecorder& _recorder;
    std::shared_ptr<const Record> _record;
    RecordedMotion _motion;
    int32_t _shownFrame = -2;
    const JudgeTennisAction* _serve = nullptr;
    bool _wasInstantReplayShown = false;
};

} // namespace Orvanne::Kestrune
