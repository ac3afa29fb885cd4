#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "game/match/ball/BallDisplayType.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne {
class Fields;
class MeshRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class BallGlow;
class BallTrail;

/// How the flying ball looks: ball, trail, the glow of a boost, and how well a swipe would be timed now. Its object
/// stands where the ball is drawn: between two steps, and higher where the receiver wants to meet it.
class BallView final : public Component
{
public:
    void SetLook(BallDisplayType flags);
    void ShowTiming(TimingState timing);
    void HideTiming();
    void ShowBall(bool isShown);
    void HideBoost();
    void SetUseTrail(bool isUsed);
    void ClearTrail();
    /// Of ball and trail.
    void SetScale(float scale);

    const BallTrail& Trail() const { return *_trail; }
    const BallGlow& Highlight() const { return *_highlight; }
    const BallGlow& Boost() const { return *_boost; }

    void Created() override;

private:
    /// Authored in `content/ball/look.json`.
    struct Style
    {
        Color CommonTrail = Color::White();
        Color PerfectTrail = Color::White();
        Color LobTrail = Color::White();
        Color SliceTrail = Color::White();
        Color BoostGlow = Color::White();
        Color DropShotBoostGlow = Color::White();
        float TrailAlpha = 0.5f;
        float PowerShotTrailAlpha = 0.8f;
        /// In seconds.
        float ShortTrailTime = 0.25f;
        float LongTrailTime = 0.45f;

        static void Describe(Fields& fields);
    };

    Style _style;
    MeshRenderer* _ball = nullptr;
    BallTrail* _trail = nullptr;
    BallGlow* _highlight = nullptr;
    BallGlow* _boost = nullptr;
};

} // namespace Orvanne::Kestrune
