#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne {
class Shape;
}

namespace Orvanne::Kestrune {

struct AutoAdjustmentEventArgs;
class Bar;
struct HitBallEventArgs;
struct StaminaEffectEventArgs;

/// How fresh a player is: the bar on its own element. The frame around it flashes when tiredness has just cost him a
/// ball.
class StaminaControllerUI final : public Component
{
public:
    static void Describe(Fields& fields);

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void OnAutoAdjustment(const AutoAdjustmentEventArgs& args);
    void OnHitBall(const HitBallEventArgs& args);
    void OnEffect(const StaminaEffectEventArgs& args);
    void Blink();

    PlayerCourtSides _side = PlayerCourtSides::None;
    Bar* _bar = nullptr;
    Ref<Shape> _frame;
    float _blinkTimeLeft = 0.0f;
};

} // namespace Orvanne::Kestrune
