/*
 * Plays and stops particle effects in answer to hits, moves and serves. The handlers pick a slot,
 * and the display methods have Take fill it on first use, place the effect and play the particle
 * systems in its tree. Effects are stopped rather than destroyed, so a filled slot can be played
 * again. A sprint effect hangs under the runner's body while it plays and comes back under this
 * object when it is stopped.
 */
#include "game/scene/effects/VFXController.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/runtime/SceneDocument.h"
#include "game/core/Grid.h"
#include "game/match/animation/CharacterMotion.h"
#include "game/match/animation/CharacterMotionEvents.h"
#include "game/match/animation/MoveParams.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<VFXController> vfxControllerType;

// Calls for the object's own particle system, if it has one, and then goes down through the
// children, so systems may be nested to whatever depth.
template <class Call>
void Each(const SceneObject& effect, Call call)
{
    if (auto* particles = effect.Get<ParticleSystem>()) {
        call(*particles);
    }
    for (const auto& child : effect.Children()) {
        Each(*child, call);
    }
}

} // namespace

void VFXController::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &VFXController::OnHitBall);
    Listen(CharacterMotion::CharacterMoveTo_E, &VFXController::OnMoveTo);
    Listen(CharacterMotion::MotionEnd_E, &VFXController::OnMotionEnd);
    Listen(Judge::NewServeStarted, &VFXController::DisableAllEffects);
}

void VFXController::OnHitBall(const HitBallEventArgs& args)
{
    if (args.HitInfo && args.HitInfo->IsPowerShot) {
        DisplayEffectAtPosition(_powerShot, "effects/PowerShot.json", args.StartPos);
    }
}

void VFXController::OnMoveTo(const CharacterMoveToEventArgs& args)
{
    Ref<SceneObject>& sprint = _sprints[IsTop(args.PlayerCourtSide)];
    // Comes before the check, so that a slow move also ends the dust of a fast one before it.
    DisableEffect(sprint);
    const Character* character = Grid::JDG()->GetCharacter(args.PlayerCourtSide);
    if (args.MoveParams.IsFastMotion && character && character->Body()) {
        DisplayEffectAtTransform(sprint, "effects/Sprint.json", character->Body()->Object());
    }
}

void VFXController::OnMotionEnd(const MotionEndEventArgs& args)
{
    DisableEffect(_sprints[IsTop(args.CourtSide)]);
}

void VFXController::DisableAllEffects()
{
    DisableEffect(_powerShot);
    for (const Ref<SceneObject>& sprint : _sprints) {
        DisableEffect(sprint);
    }
}

SceneObject& VFXController::Take(Ref<SceneObject>& effect, const char* document)
{
    if (!effect) {
        effect = SceneDocument::Create(document, &Object());
    }
    return *effect;
}

void VFXController::DisplayEffectAtPosition(Ref<SceneObject>& effect, const char* document, Vector3 position)
{
    // While graphics are not open, nothing is created either and the slot stays as it was.
    if (Graphics::IsOpen()) {
        Take(effect, document).Transform().SetPosition(position);
        Each(*effect, [](ParticleSystem& particles) { particles.Play(); });
    }
}

void VFXController::DisplayEffectAtTransform(Ref<SceneObject>& effect, const char* document, SceneObject& target)
{
    if (Graphics::IsOpen()) {
        Take(effect, document).SetParent(&target, false);
        // Puts the effect at the origin of its new parent, wherever the last stop left it.
        effect->Transform().SetLocalPosition({});
        Each(*effect, [](ParticleSystem& particles) { particles.Play(); });
    }
}

void VFXController::DisableEffect(const Ref<SceneObject>& effect)
{
    if (effect) {
        Each(*effect, [](ParticleSystem& particles) { particles.Stop(); });
        // Takes the effect off the runner's body, so that it no longer follows him.
        effect->SetParent(&Object(), true);
    }
}

} // namespace Orvanne::Kestrune
