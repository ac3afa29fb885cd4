#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <array>

namespace Orvanne::Kestrune {

struct CharacterMoveToEventArgs;
struct HitBallEventArgs;
struct MotionEndEventArgs;

/// Sparks where a power shot is struck, and dust behind the shoes of who sprints.
class VFXController final : public Component
{
public:
    void DisableAllEffects();

    void Enabled() override;

private:
    void OnHitBall(const HitBallEventArgs& args);
    void OnMoveTo(const CharacterMoveToEventArgs& args);
    void OnMotionEnd(const MotionEndEventArgs& args);

    /// Made when it is first needed.
    SceneObject& Take(Ref<SceneObject>& effect, const char* document);
    void DisplayEffectAtPosition(Ref<SceneObject>& effect, const char* document, Vector3 position);
    void DisplayEffectAtTransform(Ref<SceneObject>& effect, const char* document, SceneObject& target);
    void DisableEffect(const Ref<SceneObject>& effect);

    Ref<SceneObject> _powerShot;
    /// The player's and the opponent's.
    std::array<Ref<SceneObject>, 2> _sprints;
};

} // namespace Orvanne::Kestrune
