#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Markup.h"

#include <optional>

namespace Orvanne {
class Label;
struct PointerEvent;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct SetHitPointEventArgs;

/// The hint line: one sentence over the player's half, for whoever has something to tell him. It goes by itself when
/// play goes on.
class ScoreTextUIController final : public Component
{
public:
    static void Describe(Fields& fields);

    /// None without a match screen.
    static ScoreTextUIController* Instance();

    struct Stay
    {
        /// Until the hit after the opponent's next one.
        bool DontStopWhenHit = false;
        /// Goes as soon as the player has aimed a shot.
        bool IsHideOnPlayerInput = false;
        /// He is seen beside his words.
        bool IsCoachSpeaking = false;
        /// It stands over the spectators, and leaves the court to the ball, or a hand that shows something there.
        bool IsCourtFree = false;
    };
    void ShowBottomHint(const Markup& text, const Stay& stay);
    void ShowBottomHint(const Markup& text) { ShowBottomHint(text, Stay()); }
    void HideBottomHint(float seconds = 0.25f);
    /// What is shown, or fades; empty otherwise.
    const std::string& Text() const { return _text.Source(); }
    bool IsShown() const { return _target > 0.0f; }

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    void OnHitBall(const HitBallEventArgs& args);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnPointer(const PointerEvent& event);
    void OnLessonHint(const Markup& text);
    void Hide() { HideBottomHint(); }
    void HideAtOnce() { HideBottomHint(0.0f); }

    Ref<Label> _label;
    Ref<SceneObject> _coach;
    Markup _text;
    Stay _stay;
    BoxPlace _overCourt;
    float _alpha = 0.0f;
    float _target = 0.0f;
    float _speed = 1.0f;
};

} // namespace Orvanne::Kestrune
