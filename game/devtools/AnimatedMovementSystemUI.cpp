/*
 * Draws two rings around each player as an aid for tuning movement. SetIsShown creates or destroys
 * one object that outlasts scene changes; its component makes the rings once and in LateFrame lets
 * them follow the characters of the current match.
 */
#include "game/devtools/AnimatedMovementSystemUI.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/animation/MotionPlanner.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/CourtMark.h"

namespace Orvanne::Kestrune {

namespace {

Ref<SceneObject>& TheRings()
{
    static ProcessState<Ref<SceneObject>> rings;
    return *rings;
}

// Size and colour are given only when the ring appears; afterwards it just moves, so a changed
// radius shows after the next hiding. Size is a diameter: a radius of 1.5 gives 3.
void Surround(CourtMark& ring, const Character* character, float radius)
{
    if (!character) {
        ring.Hide();
    } else if (ring.IsShown()) {
        ring.MoveTo(character->RootTransform().Position());
    } else {
        ring.Show(character->RootTransform().Position(),
                  {.Shape = CourtMark::Shape::Ring, .Tint = {1.0f, 1.0f, 1.0f, 0.25f}, .Size = 2.0f * radius});
    }
}

} // namespace

bool AnimatedMovementSystemUI::IsShown()
{
    return static_cast<bool>(TheRings());
}

void AnimatedMovementSystemUI::SetIsShown(bool isShown)
{
    if (!isShown) {
        // The Ref is not reset here; IsShown relies on its turning empty with the destroyed
        // object.
        TheRings() ? TheRings()->Destroy() : void();
    } else if (!TheRings()) {
        TheRings() = SceneObject::Create("Rings");
        TheRings()->Add<AnimatedMovementSystemUI>();
        TheRings()->KeepAcrossScenes();
    }
}

void AnimatedMovementSystemUI::Created()
{
    for (PlayerCourtSides side : BothSides) {
        _rings[side] = {&CourtMark::Create(Object(), "Near"), &CourtMark::Create(Object(), "Mid")};
    }
}

void AnimatedMovementSystemUI::LateFrame()
{
    for (const auto& [side, rings] : _rings) {
        // Asked anew each time, since the object lives on between matches, when there may be no
        // judge. Null then hides both rings.
        const Character* character = Grid::JDG() ? Grid::JDG()->GetCharacter(side) : nullptr;
        Surround(*rings.Near, character, MotionPlanner::NEAR_DISTANCE_RADIUS);
        Surround(*rings.Mid, character, MotionPlanner::MID_DISTANCE_RADIUS);
    }
}

} // namespace Orvanne::Kestrune
