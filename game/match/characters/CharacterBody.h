#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

/// What can be seen of a character, and what moves it: its animations. It also works without being drawn: matches need
/// its root, its hands and what its clips tell.
class CharacterBody final : public Component
{
public:
    SceneObject& HandPivot() const { return *_handPivot; }
    SceneObject& HandPivotLeft() const { return *_handPivotLeft; }
    void SetHandPivots(SceneObject& right, SceneObject& left);

    // Called by name from the events of the clips.
    void ServeHit() { ServeHitAnimation_E.Invoke(); }
    void OnHitEnd() { EndHitAnimation_E.Invoke(); }
    void OnShotAnimationImpact() { ShotAnimationImpact_E.Invoke(); }
    /// The animations have moved the root.
    void OnAnimatorMove() { AnimatorMove_E.Invoke(); }

    Event<> ServeHitAnimation_E;
    Event<> EndHitAnimation_E;
    Event<> ShotAnimationImpact_E;
    Event<> AnimatorMove_E;

private:
    Ref<SceneObject> _handPivot;
    Ref<SceneObject> _handPivotLeft;
};

} // namespace Orvanne::Kestrune
