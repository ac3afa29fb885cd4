#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "game/match/ball/BallDisplayType.h"
#include "game/match/characters/ShotTypes.h"

#include <array>

namespace Orvanne::Kestrune {

/// How the flying ball looks; the renderer draws what stands here. Its object is a child of the ball's and stands where
/// the ball is drawn: between two steps, and higher where the receiver wants to meet it.
class BallView final : public Component
{
public:
    struct Trail
    {
        struct Key
        {
            float time = 0.0f;
            Color color;
        };
        /// From the ball to the trail's end. Alpha fades from `alpha` to 0.
        std::array<Key, 3> colorKeys;
        float alpha = 0.0f;
        /// In seconds.
        float length = 0.0f;
        float widthFactor = 1.0f;
        bool isEnabled = true;
        /// Grows whenever the trail has to start anew.
        int restarts = 0;
    };
    /// A soft disc that faces the camera and tells how a swipe would be timed now.
    struct Highlight
    {
        Color color = Color::Clear();
        float scale = 0.0f;
    };

    const Trail& GetTrail() const { return _trail; }
    const Highlight& GetHighlight() const { return _highlight; }
    bool IsBallShown() const { return _isBallShown; }
    bool IsBoostEffectShown() const { return _isBoostEffectShown; }
    bool IsDropShotBoostEffectShown() const { return _isDropShotBoostEffectShown; }

    void SetLook(BallDisplayType flags);
    /// None hides the highlight.
    void SetTiming(const TimingState* timing);
    void ShowBall(bool isShown) { _isBallShown = isShown; }
    void ActivateBoostEffects(bool isShown) { _isBoostEffectShown = _isDropShotBoostEffectShown = isShown; }
    void SetUseTrail(bool isUsed) { _trail.isEnabled = isUsed; }
    void ClearTrail();
    void SetScale(float scale);

private:
    Trail _trail;
    Highlight _highlight;
    bool _isBallShown = true;
    bool _isBoostEffectShown = false;
    bool _isDropShotBoostEffectShown = false;
};

} // namespace Orvanne::Kestrune
