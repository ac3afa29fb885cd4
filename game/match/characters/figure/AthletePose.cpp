/*
 * Sets up an animated athlete from a few described fields: once created, the component adds an
 * Animator to its own object, starts the chosen state and may hang a racket on the right grip.
 */
#include "game/match/characters/figure/AthletePose.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneType.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/characters/Racket.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AthletePose> athletePoseType;

} // namespace

void AthletePose::Describe(Fields& fields)
{
    fields("state", &AthletePose::State)("at", &AthletePose::At)("speed", &AthletePose::Speed);
    fields("woman", &AthletePose::IsWoman)("racket", &AthletePose::HasRacket);
}

// The fields are read just once, here, so a later change of State, Speed or HasRacket has no
// effect on the figure.
void AthletePose::Created()
{
    auto& animator = Object().Add<Animator>();
    animator.SetFigure(IsWoman ? Skeleton::Woman() : Skeleton::Man());
    animator.SetController(AthleteAnimations::Controller());
    animator.SetApplyRootMotion(false);
    animator.SetPosed(true);
    animator.SetSpeed(Speed);
    animator.Play(NameHash(State), 0, At);
    if (HasRacket) {
        // As a child of the grip bone, the racket follows the hand.
        SceneObject& racket = SceneObject::Create("Racket", &animator.BoneObject(HumanBone::RightGrip));
        racket.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
        racket.Transform().SetLocalPosition({});
        racket.Add<Racket>();
    }
}

} // namespace Orvanne::Kestrune
