#pragma once

#include "game/match/input/CharacterCommander.h"

#include <memory>

namespace Orvanne::Kestrune {

class Area;
class Court;
struct CourtTouchEventArgs;
struct HitBallEventArgs;
struct ShotPoint;
struct SwipeState;

/// The player's fingers as a commander: a tap on his own half sends the character there, a swipe aims the next shot.
/// When the finger goes down decides how well the shot is timed.
class PlayerInputCharacterCommander final : public CharacterCommander
{
public:
    CommanderTypes CommanderType() const override { return CommanderTypes::Human; }
    ShotTypes LastShotType() const override { return _lastShotType; }
    void ProvideShotPoint(float sinceLastHit) override;
    void ResetModifiers() override;
    /// In a match that is played again: what `ShotTypeDrawn_E` told.
    void ReplayShotType(ShotTypes type);

    /// Of two people at one mouse, the bottom player has the left button and the top player the right one, or the other
    /// way round.
    void SetInputMode(bool isInverted) { _isInverted = isInverted; }
    bool IsInputInverted() const { return _isInverted; }

    /// In a lesson with taps, one on the far half hits the ball there. In practice it always does.
    bool AreTapsShots = false;
    /// What the gamepad says now. Otherwise it is heard in every step: a lesson that stands still waits for it.
    void ListenToGamepad();

    /// Seconds before the hit at which the finger should go down.
    static constexpr float OptimalSwipeStartTime = 0.6f;
    /// The same, unless developers have it follow the swing.
    static float CalcOptimalSwipeStartTime();
    /// How well a swipe is timed that began with so much time left to the hit. `isBallReturnTime`: the hit is due now.
    TimingState CalcSwipeTiming(float swipeStartTime, bool isBallReturnTime) const;
    /// What the swipe would make now. For previews; nothing is told to the character.
    ShotPoint CalcShotPoint(const SwipeState& swipe) const;
    TimingState Timing() const { return _timing; }
    /// A ball comes towards the player.
    bool IsSwipeAffectingGame() const;

    /// The local player's swipe has begun, with its timing, has become a shot, or has come to nothing.
    static inline StaticEvent<const std::shared_ptr<SwipeState>&, TimingState> SwipeTimed_E;
    static inline StaticEvent<const SwipeState&, const ShotPoint&> SwipeReleased_E;
    static inline StaticEvent<> SwipeCleared_E;
    /// `LastShotType` has changed. `Undefined`: the swipe has come to nothing, or is over.
    static inline StaticEvent<ShotTypes> ShotTypeDrawn_E;

    void Init(Character& character) override;
    void Enabled() override;
    void Frame() override;
    HookOrder Order() const override { return OrderIn(StepRow::Adjustment); }

private:
    template <bool isBottomHalf, bool isAlternative>
    void OnTouched(const CourtTouchEventArgs& touch);
    void OnOwnHalfTouched(const CourtTouchEventArgs& touch);
    void OnFarHalfTouched(const CourtTouchEventArgs& touch);
    void OnSwipeStarted(const std::shared_ptr<SwipeState>& swipe);
    void OnSwipeEnded(const std::shared_ptr<SwipeState>& swipe);
    void OnSwipeCanceled();
    void OnHitBall(const HitBallEventArgs& args);
    void ClearSwipe();

    void ServeInPractice() const;
    bool IsOwnServe() const;
    /// The serve game takes the touch.
    bool TossFor(const CourtTouchEventArgs& touch) const;
    void Serve(const std::shared_ptr<SwipeState>& swipe);
    void UseSwipe(SwipeState& swipe, bool isBallReturnTime);
    ShotTypes CalcSwipeShotType(const SwipeState& swipe) const;
    const Area& TargetArea(ShotTypes type) const;
    void AnnounceShotType(const ShotPoint& point);
    void ForgetShotType();
    void FollowSwipe();
    std::shared_ptr<SwipeState> SwipeBeingDrawn() const;

    TimingState _timing = TimingState::None;
    /// The finger went down when the character had begun its stroke.
    bool _isTooLate = false;
    ShotTypes _lastShotType = ShotTypes::None;
    /// A serve is aimed until the finger lifts.
    std::shared_ptr<SwipeState> _servingSwipe;
    bool _isInverted = false;
    Subscription _hits;
};

} // namespace Orvanne::Kestrune
