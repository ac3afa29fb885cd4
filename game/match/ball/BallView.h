#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "game/match/ball/BallDisplayType.h"
#include "game/match/characters/ShotTypes.h"

#include <array>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// How the flying ball looks. Its object stands where the ball is drawn: between two steps, and higher where the
/// receiver wants to meet it.
class BallView final : public Component
{
public:
    /// Authored in `content/ball/look.json`.
    struct Style
    {
        Color CommonTrail, PerfectTrail, LobTrail, SliceTrail;
        float TrailAlpha = 1.0f;
        float PowerShotTrailAlpha = 1.0f;
        /// In seconds.
        float ShortTrailTime = 0.0f;
        float LongTrailTime = 0.0f;

        static void Describe(Fields& fields);
    };
    struct Trail
    {
        /// At the ball, at a fifth of the way, and at the end.
        std::array<Color, 3> Colors;
        /// At the ball; it fades to nothing.
        float Alpha = 0.0f;
        /// In seconds.
        float Length = 0.0f;
        float WidthFactor = 1.0f;
        bool IsEnabled = true;
        /// Grows whenever the trail has to start anew.
        int Restarts = 0;
    };
    /// A soft disc that faces the camera and tells how well a swipe would be timed now.
    struct Highlight
    {
        Color Tint = Color::Clear();
        float Scale = 0.0f;
    };

    const Trail& CurrentTrail() const { return _trail; }
    const Highlight& CurrentHighlight() const { return _highlight; }
    bool IsBallShown() const { return _isBallShown; }
    bool IsBoostEffectShown() const { return _isBoostEffectShown; }
    bool IsDropShotBoostEffectShown() const { return _isDropShotBoostEffectShown; }

    void SetLook(BallDisplayType flags);
    void ShowTiming(TimingState timing);
    void HideTiming() { _highlight.Tint = Color::Clear(); }
    void ShowBall(bool isShown) { _isBallShown = isShown; }
    void ActivateBoostEffects(bool isShown) { _isBoostEffectShown = _isDropShotBoostEffectShown = isShown; }
    void SetUseTrail(bool isUsed) { _trail.IsEnabled = isUsed; }
    void ClearTrail();
    /// Of ball and trail.
    void SetScale(float scale);

    void Created() override;

private:
    Style _style;
    Trail _trail;
    Highlight _highlight;
    bool _isBallShown = true;
    bool _isBoostEffectShown = false;
    bool _isDropShotBoostEffectShown = false;
};

} // namespace Orvanne::Kestrune
