#pragma once

#include "engine/runtime/Event.h"
#include "game/replay/Record.h"

namespace Orvanne::Kestrune {

class Character;
class GameRecorder;
struct AutoAdjustmentEventArgs;
struct CameraAnimationEventArgs;
struct CourtTouchingEventArgs;
struct SetHitPointEventArgs;
struct SetMovePointEventArgs;

/// Writes into a recording how a match looked: the state of both athletes' animations at each step, and everything else
/// that was seen and heard. An instant replay, which shows recorded steps again, is not recorded.
class AnimationRecordController
{
public:
    /// From now on, and for as long as it lives.
    AnimationRecordController(GameRecorder& recorder, std::shared_ptr<Record> record, Character& bottom,
                              Character& top);

    /// One step.
    void RecordStep();

    // Told by rooms that the recorder doesn't know. What belongs to a step is lost before the first one.

    /// Flags of `MatchSoundType`.
    void AddSound(int32_t soundTypes);
    void AddCrowdEvent(const CrowdEventFrame& event);
    void AddLineUmpireEvent(const LineUmpireEventFrame& event);
    void AddBoostEffect(BoostType type, Vector3 position);
    void AddBoostRecord(BoostType type, bool isParticleActivation, bool isBottomPlayer);
    void AddMatchReview(const MatchReviewAction& advice);

private:
    AnimationFrame* LastFrame()
    {
        return _record->GameAnimationFrames.empty() ? nullptr : &_record->GameAnimationFrames.back();
    }
    template <class Action>
    Action& Add(std::vector<Action>& actions, ActionsType type = ActionsType::SetMovePoint);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnSetMovePoint(const SetMovePointEventArgs& args);
    void OnAutoAdjustment(const AutoAdjustmentEventArgs& args);
    void OnTouch(const CourtTouchingEventArgs& args);
    void OnCameraStarted(const CameraAnimationEventArgs& args);
    void OnCameraEnded(const CameraAnimationEventArgs& args);

    GameRecorder& _recorder;
    std::shared_ptr<Record> _record;
    Character& _bottom;
    Character& _top;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
