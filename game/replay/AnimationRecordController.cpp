/*
 * Turns what happens in a running match into entries of a shared `Record`. Each step appends one
 * animation frame, while events from animation, movement, shots, touches, the judge and the
 * cameras append to lists of their own, stamped with the recorder's current frame number. Sounds,
 * crowd and line umpire events have no list: they are written into the newest animation frame, so
 * `RecordStep` has to have run before them. A few entries are completed later, when a camera
 * sequence ends or when advice refers back to an earlier mark.
 */
#include "game/replay/AnimationRecordController.h"

#include "game/cameras/CameraMotionSequence.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/HeadIKController.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/Court.h"
#include "game/match/rules/Judge.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/InstantAnimationReplayController.h"

namespace Orvanne::Kestrune {

AnimationRecordController::AnimationRecordController(GameRecorder& recorder, std::shared_ptr<Record> record,
                                                     Character& bottom, Character& top)
    : _recorder(recorder), _record(std::move(record)), _bottom(bottom), _top(top)
{
    // Wraps a handler so that it is skipped while an instant replay is showing. The test is made
    // when the event fires, not when it is subscribed to, because a replay can begin and end many
    // times during one recording. The handlers capture `this`, so the subscriptions are kept as a
    // member.
    auto follow = [this](auto& event, auto handler) {
        _subscriptions.push_back(event.Add([this, handler](const auto& args) {
            const InstantAnimationReplayController* replay = _recorder.InstantReplay();
            if (!replay || !replay->IsInstantReplay()) {
                handler(args);
            }
        }));
    };
    follow(AnimatedMovementSystem::AnimationCrossfade_E, [this](const AnimationTransition& transition) {
        Add(_record->AnimationTransitions).Transition = transition;
    });
    follow(CharacterGameBehaviour::SetHitPoint_E, [this](const SetHitPointEventArgs& args) { OnSetHitPoint(args); });
    follow(CharacterMotion::SetMovePoint_E, [this](const SetMovePointEventArgs& args) { OnSetMovePoint(args); });
    follow(HeadIKController::CharacterHeadIKStateChange_E, [this](const CharacterHeadIKStateChangeEventArgs& args) {
        CharacterHeadIKAction& action = Add(_record->CharacterHeadIKActions);
        action.CourtSide = args.CourtSides;
        action.IsLookAtBallEnabled = args.IsLookAtBallEnabled;
        action.IsHardSet = args.IsHardSet;
    });
    follow(CharacterAutoAdjustment::AutoAdjustment_E,
           [this](const AutoAdjustmentEventArgs& args) { OnAutoAdjustment(args); });
    follow(Court::CourtTouchingDown, [this](const CourtTouchingEventArgs& args) { OnTouch(args); });
    follow(Court::CourtTouchingUp, [this](const CourtTouchingEventArgs& args) { OnTouch(args); });
    follow(Judge::LineUmpireStateChangeForRecord,
           [this](const LineUmpireEventFrame& event) { AddLineUmpireEvent(event); });
    follow(Judge::DebugRecord_E,
           [this](const DebugRecordingInfo& info) { Add(_record->DebugRecords, ActionsType::None).Info = info; });
    // The shots that show an instant replay are recorded themselves.
    _subscriptions.push_back(
        CameraAnimationController::CameraAnimationStart_E.Add([this](const auto& args) { OnCameraStarted(args); }));
    _subscriptions.push_back(
        CameraAnimationController::CameraAnimationEnd_E.Add([this](const auto& args) { OnCameraEnded(args); }));
}

template <class Action>
Action& AnimationRecordController::Add(std::vector<Action>& actions, ActionsType type)
{
    // The reference points into the vector and is good only until the next entry is added to the
    // same list. Callers fill it in at once and don't keep it.
    Action& action = actions.emplace_back();
    action.ActionType = type;
    action.FrameNumber = _recorder.CurrentFrameNumber();
    return action;
}

void AnimationRecordController::RecordStep()
{
    // Appends a new frame, which from here on is the one `LastFrame` returns. Sounds and events
    // that arrive before the next step go into it.
    _record->GameAnimationFrames.emplace_back(_bottom.AnimatedMovementSystem(), _top.AnimatedMovementSystem());
}

// What belongs to the last step.

void AnimationRecordController::AddSound(int32_t soundTypes)
{
    AnimationFrame* frame = LastFrame();
    if (frame && !_recorder.InstantReplay()->IsInstantReplay()) {
        // Flags are combined, so two sounds in one step are both kept: 1 and then 4 give 5. The
        // crowd and line umpire events below hold one value for a step, and a later one replaces
        // the earlier.
        frame->MatchSoundTypes |= soundTypes;
    }
}

void AnimationRecordController::AddCrowdEvent(const CrowdEventFrame& event)
{
    if (AnimationFrame* frame = LastFrame()) {
        frame->CrowdEvent = event;
    }
}

void AnimationRecordController::AddLineUmpireEvent(const LineUmpireEventFrame& event)
{
    if (AnimationFrame* frame = LastFrame()) {
        frame->LineUmpireEvent = event;
    }
}

// Marks on the court: only the local player sees his.

void AnimationRecordController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    if (IsTop(args.ShotSourceCourtSide)) {
        return;
    }
    IndicatorAction& mark = Add(_record->IndicatorActions);
    mark.IndicatorType =
        args.IsExecuted ? IndicatorActionType::ExecutedShotPoint : IndicatorActionType::PlannedShotPoint;
    mark.CourtSide = args.ShotSourceCourtSide;
    // For a shot mark this is the radius of the shot circle. `AddMatchReview` may later overwrite
    // it with a bounce time, so its meaning depends on `StartCameraForAdvice`.
    mark.Value = _bottom.GameBehaviour().ShotCircle().ShotCircleRadius();
    // A shot that was taken back still leaves a mark, without `IsExisted` being set. The replay's
    // `FindStroke` relies on such a planned mark to see that no stroke followed.
    if (!args.Position || !args.ShotPoint) {
        return;
    }
    const ShotPoint& point = *args.ShotPoint;
    const Ball* ball = Grid::BM()->CurrentBall();
    const Judge& judge = *Grid::JDG();
    mark.IsExisted = true;
    mark.PlannedPosition = *args.Position;
    // An executed shot is marked where it really went, if that is known, and otherwise where it
    // was aimed. A planned one has just its aim.
    mark.Position = args.IsExecuted ? args.ActualPosition.value_or(*args.Position) : *args.Position;
    mark.TimingState = point.ShotPointTiming;
    // The type the commander asked for goes before the shot point's own type, which is used when
    // nothing was asked for.
    mark.ShotType = point.CommanderInputShotType != ShotTypes::None ? point.CommanderInputShotType : point.ShotType;
    mark.IsInTargetArea =
        args.IsExecuted && judge.IsBallPosInTargetArea(mark.Position, args.ShotSourceCourtSide, judge.IsServing());
    mark.IsDynamicPosition = point.InputType == ShotInputType::Controller;
    // An executed shot counts as successful without a further test. A planned one needs a current
    // ball whose adjustment parameters report success; with no ball or no parameters it is false.
    // `AddMatchReview` and the replay's cameras both test this flag.
    mark.IsAdjustmentSuccessful = args.IsExecuted || (ball && ball->AdjustmentParameters() &&
                                                      ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful());
}

void AnimationRecordController::OnSetMovePoint(const SetMovePointEventArgs& args)
{
    // Moves that come from auto adjustment, moves of the top player and moves made while the serve
    // is awaited after a score leave no mark.
    if (args.IsAutoadjustment || IsTop(args.CourtSide) || Grid::JDG()->IsServeWaitAfterScore()) {
        return;
    }
    IndicatorAction& mark = Add(_record->IndicatorActions);
    mark.IndicatorType =
        args.IsExecuted ? IndicatorActionType::ExecutedMovePoint : IndicatorActionType::PlannedMovePoint;
    mark.CourtSide = args.CourtSide;
    mark.IsExisted = args.IsExist();
    // When a move is cancelled there is no position, and a default one is stored. Readers have to
    // look at `IsExisted` before they use it.
    mark.Position = args.Position.value_or(Vector3());
    mark.IsFastMotion = args.IsFastMotion;
    mark.IsDynamicPosition = args.IsContinuesMotion;
}

void AnimationRecordController::AddMatchReview(const MatchReviewAction& advice)
{
    // The advice is kept whatever its type. Just the two kinds of missed court tap go on to look
    // for a mark below.
    _record->MatchReviewActions.push_back(advice);
    if (advice.MatchAdvice != MatchReviewAdviceType::MissCourtTap &&
        advice.MatchAdvice != MatchReviewAdviceType::MissCourtTapStrong) {
        return;
    }
    auto isMet = [](const IndicatorAction& mark) {
        return IsBottom(mark.CourtSide) && mark.IsExisted && mark.IsAdjustmentSuccessful;
    };
    // Searches from the newest mark backwards, so the advice is tied to the bottom player's latest
    // mark that exists and was adjusted successfully. With suitable marks at frames 100 and 180,
    // the one at 180 is changed.
    auto mark = std::find_if(_record->IndicatorActions.rbegin(), _record->IndicatorActions.rend(), isMet);
    if (mark != _record->IndicatorActions.rend()) {
        mark->StartCameraForAdvice = true;
        if (const Ball* ball = Grid::BM()->CurrentBall()) {
            // The replay hands this value to the camera that shows the ball close to the mark, so
            // it has to be the bounce time by then and not the circle's radius.
            mark->Value = ball->BounceTime();
        }
    }
}

// All the rest.

void AnimationRecordController::OnAutoAdjustment(const AutoAdjustmentEventArgs& args)
{
    const AdjustmentPoint& point = *args.AdjustmentParametrs->AdjustmentPoint;
    // Zero stands for a point that can't be reached; otherwise it is the number of the
    // adjustment's shot type.
    Add(_record->AutoAdjustmentActions, ActionsType::None).Shot_id =
        point.IsReachable() ? static_cast<int32_t>(point.AdjustmentShotType) : 0;
}

void AnimationRecordController::OnTouch(const CourtTouchingEventArgs& args)
{
    if (args.Gesture == GestureType::None) {
        return;
    }
    int32_t swipes = 0;
    if (const Court* court = Court::Instance()) {
        court->ForEachTouch([&](int, const SwipeState&) { ++swipes; });
    }
    // `swipes` counts the touches the court holds at this moment, whatever their gesture. The last
    // argument is true just when there is at least one and this event is a swipe: two touches and
    // a swipe give 2 and true, no touches and a swipe give 0 and false.
    _record->TouchActions.push_back(
        _recorder.CreateTouch(swipes, args.ScreenPosition, swipes > 0 && args.Gesture == GestureType::Swipe));
}

void AnimationRecordController::OnCameraStarted(const CameraAnimationEventArgs& args)
{
    const CameraMotionSequence& sequence = args.CameraMotionSequence;
    if (!sequence.IsRecord) {
        return;
    }
    CameraAnimationAction& action = Add(_record->CameraAnimations);
    action.CameraAnimationType = sequence.AnimationType;
    action.StartFrame = sequence.StartFrame;
    action.EndFrame = sequence.EndFrame;
    action.MotionInitializer = sequence.MotionInitializer;
    for (const auto& motion : sequence.Sequnce) {
        // The lengths are stored because the replay builds the sequence anew. `ShowInstantReplay`
        // puts the first two back onto its parts, so that the cameras keep the recorded pace.
        action.AnimationPartsDurations.push_back(motion->Duration());
    }
}

void AnimationRecordController::OnCameraEnded(const CameraAnimationEventArgs& args)
{
    if (args.CameraMotionSequence.IsRecord && !_record->CameraAnimations.empty()) {
        // The count goes to the newest camera entry; it isn't looked up by sequence. That entry
        // was added when the sequence started, and the replay passes the count on when it plays
        // the sequence again.
        _record->CameraAnimations.back().PlayedPartsCount =
            static_cast<int32_t>(args.CameraMotionSequence.Sequnce.size());
    }
}

void AnimationRecordController::AddBoostEffect(BoostType type, Vector3 position)
{
    BoostEffectAction& action = Add(_record->EffectActions, ActionsType::None);
    action.BoostType = type;
    action.BoostActivationPosition = position;
}

void AnimationRecordController::AddBoostRecord(BoostType type, bool isParticleActivation, bool isBottomPlayer)
{
    // The replay reads this list in two ways: entries with `isParticleActivation` play the effect
    // on their frame, and the first entry of each player after a serve announces the chosen boost.
    BoostStatusViewAction& action = Add(_record->BoostStatusViewActions, ActionsType::None);
    action.BoostType = type;
    action.IsParticleActivation = isParticleActivation;
    action.IsBottomPlayer = isBottomPlayer;
}

} // namespace Orvanne::Kestrune
