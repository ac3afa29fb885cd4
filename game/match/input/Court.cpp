/*
 * Turns fingers and mouse buttons on the court into taps and swipes. A press makes a SwipeState
 * that the touch map, the events and the last-touch pointer share, so later movement shows for
 * whoever holds it. Movement past a threshold starts the swipe, and the distance between press and
 * release decides whether it ends in OnSwipe or OnTap. Listeners to CourtTouching can veto that
 * end first; what is left goes to the judge and, through DelayAction, into a queue for the fixed
 * step.
 */
#include "game/match/input/Court.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/UserPreferences.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Court> courtType;

// Inches where the device tells its density, pixels where it doesn't.
constexpr float MIN_SWIPE_DELTA_POS_INCHES = 0.2f;
constexpr float MIN_SWIPE_DELTA_POS_PIXELS = 72.0f;
constexpr const char* SwipeMinDistanceKey = "SwipeMinDistance";
constexpr float DoubleClickMaxDeltaPosInches = 0.5f;
constexpr float DoubleClickMaxDeltaPosPixels = 48.0f;
constexpr float DoubleClickTimeTreshhold = 0.3f;

// At 160 dots per inch 0.2 inches are 32 pixels; when the density is reported as zero, the second
// number is taken as it is.
float Pixels(float inches, float otherwise)
{
    float density = Input::DotsPerInch();
    return density > 0.0f ? inches * density : otherwise;
}

/// Where the camera shows that pixel on the ground; none above the horizon.
std::optional<Vector3> GroundAt(Vector2 screen)
{
    const Camera* camera = Camera::Main();
    float distance = 0.0f;
    if (!camera) {
        return std::nullopt;
    }
    Ray ray = camera->ScreenPointToRay({screen.x, screen.y, 0.0f});
    return Plane().Raycast(ray, distance) ? std::optional(ray.At(distance)) : std::nullopt;
}

ProcessState<Ref<Court>> instance;

bool IsReplay()
{
    return Grid::JDG()->IsReplaying();
}

} // namespace

Court* Court::Instance()
{
    return instance->Get();
}

float Court::SwipeMinPositionTreshold()
{
    return Pixels(MIN_SWIPE_DELTA_POS_INCHES, MIN_SWIPE_DELTA_POS_PIXELS);
}

void Court::CheckMinSwipeLength()
{
    // With a known density the 0.2 inches and the 0.2 share cancel out: the condition holds when
    // the dots per inch exceed the diagonal in pixels, about 2203 at 1920 by 1080. With the
    // fallback of 72 pixels it holds for diagonals under 360.
    constexpr float longestShare = 0.2f;
    float diagonal = std::hypot(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
    Grid::BugReporter().AutobugAssertion(SwipeMinPositionTreshold() > longestShare * diagonal,
                                         "Incorrect Swipe Length");
}

float Court::SwipeMinDeltaPosInches()
{
    return UserPreferences::GetFloat(SwipeMinDistanceKey, 0.4f);
}

void Court::SetSwipeMinDeltaPosInches(float inches)
{
    UserPreferences::SetFloat(SwipeMinDistanceKey, inches);
}

void Court::Created()
{
    *instance = this;
}

void Court::Enabled()
{
    _touches.clear();
    Listen(Judge::MatchStarted, &Court::OnMatchStart);
    Listen(Input::Pointer_E, &Court::OnPointer);
    Listen(Loop::Paused_E, &Court::OnPause);
}

/// Nobody tells any more that they go up: each later tap would count as one of a second finger.
void Court::OnPause(bool isPaused)
{
    if (!isPaused) {
        return;
    }
    // The map is emptied before the first Cancel, since DelayAction may call listeners right away
    // and those then find no finger down.
    for (const auto& [id, touch] : std::exchange(_touches, {})) {
        touch.swipe->IsSwipeStarted ? Cancel(touch.swipe) : void();
    }
}

void Court::OnPointer(PointerEvent& pointer)
{
    bool isMatch = Grid::JDG() && Grid::JDG()->OngoingMatchType() != MatchTypes::None;
    if (pointer.phase == PointerEvent::Phase::Down) {
        if (!pointer.isTaken && isMatch) {
            OnPointerDown(pointer);
        }
        return;
    }
    auto touch = _touches.find(pointer.id);
    if (touch == _touches.end()) {
        return;
    }
    if (pointer.phase == PointerEvent::Phase::Moved) {
        OnDrag(pointer, touch->second);
    } else if (isMatch) {
        OnPointerUp(pointer);
    } else {
        _touches.erase(touch);
    }
}

void Court::OnPointerDown(const PointerEvent& pointer)
{
    auto swipe = std::make_shared<SwipeState>();
    Vector3 ground = GroundAt(pointer.position).value_or(Vector3::Zero());
    swipe->SwipeStartPos = swipe->SwipeEndPos = ground;
    swipe->SwipeStartScreenPos = swipe->SwipeEndScreenPos = pointer.position;
    if (const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
        ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) && ball->AdjustmentParameters()) {
        swipe->SwipeStartTime = ball->TimeToReturnHit();
    }
    _touches[pointer.id] = {pointer.position, swipe};
    _lastTouch = swipe;
    // A second finger marks the first one too, and the mark stays when one of them lifts. OnTap
    // drops such touches, so two fingers resting on the court make no tap. Shift does the same for
    // a single pointer.
    if (_touches.size() > 1 || Input::IsKeyHeld(Key::Shift)) {
        for (auto& [id, touch] : _touches) {
            touch.swipe->IsDoubleSwipe = true;
        }
    }
    CourtTouchingEventArgs args{GestureType::Click, pointer.position, pointer.position, ground, ground};
    CourtTouchingDown.Invoke(args);
}

void Court::OnDrag(const PointerEvent& pointer, TouchInfo& touch)
{
    SwipeState& swipe = *touch.swipe;
    Vector2 position = pointer.position;
    // Some touch screens report the corner for a moment.
    bool isGlitch = swipe.IsSwipeStarted && position.SquaredLength() < 9.0f &&
                    Distance(position, swipe.SwipeEndScreenPos) > 0.1f * static_cast<float>(Screen::Height());
    // A jump to within 3 pixels of the corner, by more than a tenth of the screen's height, keeps
    // the last end: on a screen 1080 high, from (600, 500) to (1, 1).
    if (!isGlitch) {
        swipe.SwipeEndScreenPos = position;
    }
    // Both ends anew: the camera has moved on meanwhile.
    swipe.SwipeStartPos = GroundAt(swipe.SwipeStartScreenPos).value_or(swipe.SwipeStartPos);
    swipe.SwipeEndPos = GroundAt(swipe.SwipeEndScreenPos).value_or(swipe.SwipeEndPos);
    swipe.LastUpdateTime = Time::UnscaledNow();
    if (!IsUseSwipe || swipe.IsSwipeStarted || Distance(position, touch.downPosition) <= SwipeMinPositionTreshold()) {
        return;
    }
    swipe.IsDoubleSwipe |= pointer.id == PointerEvent::RightButton;
    // In a two-finger gesture the first swipe to start bars the others. The bar sits in the
    // SwipeState, so it outlasts that first swipe and this finger can't start one later.
    for (auto& [id, other] : _touches) {
        swipe.NoStartableSwipe |= swipe.IsDoubleSwipe && other.swipe != touch.swipe && other.swipe->IsSwipeStarted;
    }
    if (swipe.NoStartableSwipe) {
        return;
    }
    // Keeps at most one started swipe among the fingers that are down, so GetCurrentUnusedSwipe
    // has no choice to make.
    for (auto& [id, other] : _touches) {
        other.swipe->IsSwipeStarted = false;
    }
    swipe.IsSwipeStarted = true;
    DelayAction([started = touch.swipe] { SwipeStarted.Invoke(started); });
}

void Court::OnPointerUp(const PointerEvent& pointer)
{
    // A copy, because the entry is erased before OnSwipe or OnTap runs and their listeners no
    // longer count this finger. The SwipeState inside is shared, so OnDrag below still updates the
    // one that others hold.
    TouchInfo touch = _touches[pointer.id];
    Vector3 ground = GroundAt(pointer.position).value_or(touch.swipe->SwipeEndPos);
    CourtTouchingEventArgs args{GestureType::Swipe, pointer.position, pointer.position, ground, ground};
    CourtTouchingUp.Invoke(args);
    if (Distance(pointer.position, touch.downPosition) > SwipeMinPositionTreshold()) {
        // A quick flick may lift without a movement in between: it has to start before it ends.
        OnDrag(pointer, touch);
        _touches.erase(pointer.id);
        IsUseSwipe ? OnSwipe(touch, pointer.position) : void();
    } else {
        _touches.erase(pointer.id);
        OnTap(pointer, touch);
    }
}

void Court::OnSwipe(const TouchInfo& touch, Vector2 position)
{
    const SwipeState& swipe = *touch.swipe;
    CourtTouchingEventArgs args{GestureType::Swipe,  position,           touch.downPosition, swipe.SwipeEndPos,
                                swipe.SwipeStartPos, swipe.IsDoubleSwipe};
    if (IsReplay()) {
        ReplayTouch_E.Invoke(args);
        return;
    }
    CourtTouching.Invoke(args);
    if (args.Cancel) {
        Cancel(touch.swipe);
        return;
    }
    Grid::JDG()->OnCourtInput(Judge::CourtTouch::Swipe);
    DelayAction([ended = touch.swipe] { SwipeEnded.Invoke(ended); });
}

/// He may have run to meet the ball for its shot.
void Court::Cancel(const Swipe& swipe)
{
    // Goes through the queue like the rest, so it can't overtake a SwipeStarted of the same swipe
    // that still waits there.
    DelayAction([swipe] { SwipeCanceled.Invoke(swipe); });
}

bool Court::IsDoubleClick(const PointerEvent& pointer)
{
    Click& last = _lastClicks[pointer.IsPrimary() ? PointerEvent::LeftButton : pointer.id]; // any finger may tap again
    float now = Time::RealtimeSinceStartup();
    bool isDouble =
        last.time >= 0.0f && now - last.time <= DoubleClickTimeTreshhold &&
        Distance(last.position, pointer.position) <= Pixels(DoubleClickMaxDeltaPosInches, DoubleClickMaxDeltaPosPixels);
    last = {now, pointer.position};
    return isDouble;
}

void Court::OnTap(const PointerEvent& pointer, const TouchInfo& touch)
{
    std::optional<Vector3> ground = GroundAt(pointer.position);
    if (!ground) {
        return;
    }
    CourtTouchingEventArgs args{GestureType::Click, pointer.position, pointer.position, *ground, *ground};
    if (IsReplay()) {
        ReplayTouch_E.Invoke(args);
        return;
    }
    CourtTouching.Invoke(args);
    if (args.Cancel) {
        return;
    }
    // Asked even when the tap is dropped below: it still counts as the first of a double tap. The
    // position comes from args, where a listener may have moved it.
    CourtTouchEventArgs tap{args.WorldPosition, !IsDoubleClick(pointer), touch.swipe};
    if (touch.swipe->IsSwipedUsed || touch.swipe->IsDoubleSwipe) {
        return;
    }
    bool isBottom = tap.Position.z < 0.0f;
    Grid::JDG()->OnCourtInput(isBottom ? Judge::CourtTouch::Tap : Judge::CourtTouch::TapForShot);
    auto& event = pointer.IsPrimary() ? (isBottom ? BottomSideTouched : TopSideTouched)
                                      : (isBottom ? BottomSideAlternativeTouch_E : TopSideAlternativeTouch_E);
    DelayAction([&event, tap] { event.Invoke(tap); });
}

/// In the order of the player's fingers: two gestures between two steps both count. What he does while the match is
/// paused waits for it to go on, unless it was stopped for the gesture itself.
void Court::DelayAction(std::function<void()> action)
{
    FixedStepRoutinesHandler* steps = Grid::FixedStepRoutinesHandler();
    // With the time scale at zero an awaited gesture doesn't wait for a fixed step: it runs here,
    // after whatever was queued before it.
    if (!steps || (Time::TimeScale() == 0.0f && Instance()->IsGestureAwaited)) {
        // The match may have stopped in the midst of a gesture.
        if (auto earlier = steps ? std::exchange(steps->CourtTouchEventToExecute, nullptr) : nullptr) {
            earlier();
        }
        action();
        return;
    }
    auto& pending = steps->CourtTouchEventToExecute;
    if (pending) {
        // Each new action wraps the queue so far: A, then B, then C becomes ((A, B), C) and runs
        // in that order.
        pending = [earlier = std::move(pending), action = std::move(action)] {
            earlier();
            action();
        };
    } else {
        pending = std::move(action);
    }
}

Court::Swipe Court::GetCurrentUnusedSwipe() const
{
    for (const auto& [id, touch] : _touches) {
        if (touch.swipe->IsSwipeStarted && !touch.swipe->IsSwipedUsed) {
            return touch.swipe;
        }
    }
    return nullptr;
}

Court::Swipe Court::GetFirstTouch() const
{
    // The map is sorted by id: with 1 and 3 down it gives 1, even when 3 came first.
    return _touches.empty() ? nullptr : _touches.begin()->second.swipe;
}

void Court::UseSwipes() const
{
    // Marks the fingers that are down, started or not. They stay in the map until they lift, and a
    // short lift then gives no tap. Listeners are called in the midst of the loop, so they must
    // not add or remove touches.
    for (const auto& [id, touch] : _touches) {
        touch.swipe->IsSwipedUsed = true;
        SwipeUsed.Invoke(touch.swipe);
    }
}

} // namespace Orvanne::Kestrune
