#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

class Character;
struct MotionEndEventArgs;
struct SetHitPointEventArgs;

enum class ServeMiniGameStatus
{
    None,
    Start,
    Update,
    End,
    WaitClick
};

struct MiniGameUpdateEventArgs
{
    ServeMiniGameStatus Status = ServeMiniGameStatus::None;
    Vector3 Position;
    float Radius = 0.0f;
    float MiniGameValue = 0.0f;
    TimingState Timing = TimingState::None;
};

/// The serve of the local player: a touch tosses the ball, and the moment of the swipe that follows decides how hard
/// and how exact the serve will be.
class ServeGame final : public Component
{
public:
    static inline StaticEvent<> MiniGameStarted;
    static inline StaticEvent<const MiniGameUpdateEventArgs&> MiniGameUpdated;
    /// In every fixed step in which a swipe would be perfect.
    static inline StaticEvent<> ServeIdealPos_E;

    /// The one of the match; none without a match screen.
    static ServeGame* Instance();

    /// Waits for the player's touch: at every new serve, unless somebody else commands his character.
    void InitServe();
    /// Ends it and lets the player move and hit again.
    void CloseGame();

    /// A touch or swipe at a place on the court. False when the serve game has no use for it: a tap only tosses.
    bool OnInitialInput(Vector3 position, ShotInputType inputType);
    /// False while no ball is in the air.
    bool Strike(Vector3 target, ShotInputType inputType);
    void OnJoystickServeGameStart();
    void OnJoystickServeGameEnd() { OnInitialInput(ServeTargetPoint, ShotInputType::Controller); }
    void UpdateServeTargetPos(Vector3 position) { ServeTargetPoint = position; }

    ServeMiniGameStatus Status() const { return _status; }
    TimingState Timing() const { return _timing; }
    float Precision() const { return _precision; }
    /// How good the moment is, 0 to 1.
    float MiniGameValue() const { return _miniGameValue; }
    /// The last serve was ended by a swipe.
    bool IsSwipeInputServe() const { return _isSwipeInputServe; }

    Vector3 ServeTargetPoint;
    /// Where the server stood when he tossed.
    Vector3 ServePlayerPosition;
    /// The gamepad aims with a marker.
    bool IsDisplayShotMarker = false;

    /// How good that share of the toss is to strike at, and the timing that it counts as.
    static float CalcMiniGameValue(float normalizedTossTime, TimingState& timing);
    static float CalcServePowerForTiming(TimingState timing);
    /// How exact a serve is that was struck at so good a moment.
    static float PrecisionOf(float miniGameValue) { return 0.3f + 0.7f * Clamp01(miniGameValue); }

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::ServeGame)}; }

private:
    void StartGame();
    void EndGame(ShotInputType inputType);
    void ResetGame();
    void SetMoment(float value, TimingState timing);
    void Tell(ServeMiniGameStatus status, Vector3 position = {}, float radius = 0.0f) const;
    void Report(std::string_view subject) const;
    bool IsBottomServing() const;
    void SetCommandsSend(bool areHitsSent, bool areMovesSent) const;

    void OnSetHitPoint(SetHitPointEventArgs& args);
    void OnMotionEnd(const MotionEndEventArgs& args);
    void OnMatchEnd();

    ServeMiniGameStatus _status = ServeMiniGameStatus::None;
    TimingState _timing = TimingState::None;
    float _miniGameValue = 0.0f;
    float _power = 0.5f;
    float _precision = 0.5f;
    /// Fixed steps in which a gamepad can't start the toss yet: its button may still be down from the last point.
    int _startDelayFrames = 0;
    bool _isSwipeInputServe = false;
};

} // namespace Orvanne::Kestrune
