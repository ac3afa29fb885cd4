#pragma once

#include "engine/runtime/Component.h"
#include "game/match/animation/IKExecutor.h"

#include <string_view>

namespace Orvanne::Kestrune {

/// What can be seen of a character, and what moves it: its animations. It also works without being drawn: matches need
/// its root, its hands and what its clips tell.
class CharacterBody final : public Component
{
public:
    /// Beside it on the same object.
    Orvanne::Animator& Animator() const { return *_animator; }
    Kestrune::IKExecutor& IKExecutor() { return _ikExecutor; }
    // What held things are children of.
    SceneObject& HandPivot() const;
    SceneObject& HandPivotLeft() const;
    /// The middle of the strings of a racket in the right hand. The same with and without a picture.
    Vector3 RacketCenter() const;

    /// Bends the knees for a low ball, and stays down for so many seconds.
    void Crouch(float time);

    // What the clips tell.
    Event<> ServeHitAnimation_E;
    Event<> EndHitAnimation_E;
    Event<> ShotAnimationImpact_E;
    /// The animations have moved the root.
    Event<> AnimatorMove_E;

    void Created() override;
    void Enabled() override;

private:
    void OnClipEvent(std::string_view name);
    void OnMove();
    void OnIK() { _ikExecutor.IKCallback(); }
    Routine CrouchFor(float time);

    Orvanne::Animator* _animator = nullptr;
    Kestrune::IKExecutor _ikExecutor;
};

} // namespace Orvanne::Kestrune
