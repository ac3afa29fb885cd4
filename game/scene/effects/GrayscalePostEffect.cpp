/*
 * Fades the view to grey around a four-cornered part of the court. On creates the one shared
 * object when there is none, and Off only clears its flag. LateFrame then moves the amount, passes
 * the corners to the material as the camera sees them, and destroys the object once the colours
 * are back.
 */
#include "game/scene/effects/GrayscalePostEffect.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/match/ball/Area.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float GreyingSeconds = 0.3f;

ProcessState<Ref<GrayscalePostEffect>> theGrey;

} // namespace

void GrayscalePostEffect::On(const Area& area)
{
    if (!*theGrey) {
        *theGrey = SceneObject::Create("Grayscale").Add<GrayscalePostEffect>();
    }
    GrayscalePostEffect& grey = **theGrey;
    grey._corners = {area.BottomLeftPos(), area.BottomRightPos(), area.TopRightPos(), area.TopLeftPos()};
    // If the last one is still fading out, it turns back from its present amount without a jump.
    grey._isOn = true;
}

void GrayscalePostEffect::Off()
{
    if (*theGrey) {
        (*theGrey)->_isOn = false;
    }
}

/// After the camera has moved.
void GrayscalePostEffect::LateFrame()
{
    // Unscaled time lets the fade run on while the game is slowed or paused. At 60 frames a second
    // each step is about 0.056.
    _amount = MoveTowards(_amount, _isOn ? 1.0f : 0.0f, Time::UnscaledDeltaTime() / GreyingSeconds);
    if (!_isOn && _amount <= 0.0f) {
        Object().Destroy();
        return;
    }
    const Camera* camera = Camera::Main();
    if (!camera) {
        return;
    }
    std::array<Vector3, 4> seen;
    std::transform(_corners.begin(), _corners.end(), seen.begin(),
                   [camera](Vector3 corner) { return camera->WorldToViewportPoint(corner); });
    if (!_effect) {
        _effect = std::make_shared<Material>("grayscale");
        RenderSettings::Current().effect = _effect;
    }
    _effect->SetFloat("_Amount", _amount);
    // Each vector carries the x and y of two corners.
    _effect->SetVector("_Near", {seen[0].x, seen[0].y, seen[1].x, seen[1].y});
    _effect->SetVector("_Far", {seen[2].x, seen[2].y, seen[3].x, seen[3].y});
}

void GrayscalePostEffect::Disabled()
{
    RenderSettings::Current().effect = nullptr;
    _effect = nullptr;
}

} // namespace Orvanne::Kestrune
