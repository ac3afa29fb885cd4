#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "game/terms/ShotTypes.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct SwipeState;

/// Says how well a shot was timed, beside the place where the racket meets the ball, for a second: the label on its own
/// element, which stands in the lower left corner of the screen.
class SwipeTimingView final : public Component
{
public:
    void DisplayTiming(TimingState timing, Vector3 worldPosition, float scale, bool isFromRight);
    /// Nothing for a shot that needed none.
    void DisplayTimingForShot(const HitBallEventArgs& shot, float scale);
    /// Throws for no timing.
    static std::string GetStatusText(TimingState timing);

    void Enabled() override;
    void LateFrame() override;

private:
    void OnSwipeTimed(const std::shared_ptr<SwipeState>& swipe, TimingState timing);
    void OnHitBall(const HitBallEventArgs& args);
    void OnLessonHit(const HitBallEventArgs& args);
    void OnMatchEnd() { _timeLeft = 0.0f; }

    Vector3 _position;
    float _scale = 1.0f;
    float _timeLeft = 0.0f;
    /// Above what the coach says; it stays there when he has finished.
    float _lift = 0.0f;
    bool _isFromRight = false;
    bool _isServe = false;
};

} // namespace Orvanne::Kestrune
