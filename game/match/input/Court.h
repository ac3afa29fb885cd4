#pragma once

#include "engine/runtime/Component.h"
#include "game/match/input/SwipeState.h"

#include <functional>
#include <map>
#include <memory>

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

enum class GestureType
{
    None,
    Click,
    Swipe
};

/// A touch before anybody acts on it. A listener may cancel it, or move it.
struct CourtTouchingEventArgs
{
    GestureType Gesture = GestureType::None;
    Vector2 ScreenPosition;
    Vector2 ScreenPositionStart;
    Vector3 WorldPosition;
    Vector3 WorldPositionStart;
    bool IsMultitouchSwipe = false;
    bool Cancel = false;
};

struct CourtTouchEventArgs
{
    Vector3 Position;
    /// False for the second tap of a double tap.
    bool IsSingleTouch = true;
    std::shared_ptr<Kestrune::SwipeState> SwipeState;
};

/// What the player touches in a match: it turns fingers on the court into taps and swipes. The events below are acted
/// on in the next fixed step, so that replays repeat; the ones about touching come at once.
class Court final : public Component
{
public:
    static Court* Instance();
    using Swipe = std::shared_ptr<SwipeState>;

    // At once.
    static inline StaticEvent<CourtTouchingEventArgs&> CourtTouching;
    static inline StaticEvent<CourtTouchingEventArgs&> CourtTouchingDown;
    static inline StaticEvent<CourtTouchingEventArgs&> CourtTouchingUp;
    /// Instead of all others while a recording plays.
    static inline StaticEvent<CourtTouchingEventArgs&> ReplayTouch_E;
    static inline StaticEvent<const Swipe&> SwipeCanceled;
    /// It has done its part.
    static inline StaticEvent<const Swipe&> SwipeUsed;

    // With the next fixed step.
    static inline StaticEvent<const CourtTouchEventArgs&> BottomSideTouched;
    static inline StaticEvent<const CourtTouchEventArgs&> TopSideTouched;
    /// With another button than the first.
    static inline StaticEvent<const CourtTouchEventArgs&> BottomSideAlternativeTouch_E;
    static inline StaticEvent<const CourtTouchEventArgs&> TopSideAlternativeTouch_E;
    static inline StaticEvent<const Swipe&> SwipeStarted;
    static inline StaticEvent<const Swipe&> SwipeEnded;

    /// The one that is long enough and has not become a shot yet; none otherwise.
    Swipe GetCurrentUnusedSwipe() const;
    /// Any finger that is down.
    Swipe GetFirstTouch() const;
    /// Of the last finger that went down, even when it is up again.
    const Swipe& LastTouch() const { return _lastTouch; }
    /// All fingers that are down, by their numbers.
    template <class Visitor>
    void ForEachTouch(Visitor visit) const
    {
        for (const auto& [id, touch] : _touches) {
            visit(id, *touch.swipe);
        }
    }
    /// All fingers that are down have done their part.
    void UseSwipes() const;

    /// The match stands still for the player's next gesture: it counts at once.
    bool IsGestureAwaited = false;

    /// Pixels that tell a swipe from a tap.
    static float SwipeMinPositionTreshold();
    /// Reports a screen that tells its density wrongly: nobody could swipe so far.
    static void CheckMinSwipeLength();

    // For developers.

    /// Off: only taps count.
    static inline bool IsUseSwipe = true;
    /// Inches that a swipe should have on this device, noted in the preferences. No gesture is measured by it.
    static float SwipeMinDeltaPosInches();
    static void SetSwipeMinDeltaPosInches(float inches);

    void Created() override;
    void Enabled() override;

private:
    struct TouchInfo
    {
        Vector2 downPosition;
        Swipe swipe;
    };
    struct Click
    {
        float time = -1.0f;
        Vector2 position;
    };

    void OnMatchStart() { CheckMinSwipeLength(); }
    void OnPause(bool isPaused);
    void OnPointer(PointerEvent& pointer);
    void OnPointerDown(const PointerEvent& pointer);
    void OnDrag(const PointerEvent& pointer, TouchInfo& touch);
    void OnPointerUp(const PointerEvent& pointer);
    void OnTap(const PointerEvent& pointer, const TouchInfo& touch);
    void OnSwipe(const TouchInfo& touch, Vector2 position);
    bool IsDoubleClick(const PointerEvent& pointer);
    static void DelayAction(std::function<void()> action);
    static void Cancel(const Swipe& swipe);

    std::map<int, TouchInfo> _touches;
    std::map<int, Click> _lastClicks;
    Swipe _lastTouch;
};

} // namespace Orvanne::Kestrune
