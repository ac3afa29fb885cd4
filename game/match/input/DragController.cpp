/*
 * Moves or turns an object by hand while IsUpdatePosition is on. A press on the object makes that
 * pointer its holder; from then on each movement is measured against the pointer and ground
 * positions noted at the last event, and applied to the character or the plain transform. While
 * somebody holds it, taps and swipes on the court are cancelled, so a drag doesn't also count as a
 * shot.
 */
#include "game/match/input/DragController.h"

#include "engine/graphics/Camera.h"
#include "engine/input/CapsuleCollider.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/input/Court.h"

namespace Orvanne::Kestrune {

namespace {

std::optional<Ray> RayAt(Vector2 pointer)
{
    const Camera* camera = Camera::Main();
    return camera ? std::optional(camera->ScreenPointToRay({pointer.x, pointer.y, 0.0f})) : std::nullopt;
}

std::optional<Vector3> GroundOn(const Ray& ray)
{
    float distance = 0.0f;
    return Plane().Raycast(ray, distance) ? std::optional(ray.At(distance)) : std::nullopt;
}

} // namespace

bool& DragController::IsUpdatePosition()
{
    static ProcessState<bool> isOn;
    return *isOn;
}

void DragController::Enabled()
{
    Listen(Input::Pointer_E, &DragController::OnPointer);
    Listen(Court::CourtTouching, &DragController::OnCourtTouching);
}

/// Whoever hears of the same finger later in this frame still finds it taken.
void DragController::Frame()
{
    if (std::exchange(_isReleased, false)) {
        _holder.reset();
    }
}

SceneTransform& DragController::Place() const
{
    const auto* character = Object().Get<Character>();
    return character ? character->RootTransform() : Transform();
}

// With a body its collider has to be hit; otherwise the ray must meet the ground within half a
// unit of the object.
bool DragController::IsMeant(const Ray& ray) const
{
    constexpr float reach = 0.5f;
    if (const auto* character = Object().Get<Character>(); character && character->Body()) {
        return character->Body()->Collider().Raycast(ray).has_value();
    }
    std::optional<Vector3> ground = GroundOn(ray);
    return ground && Distance(*ground, Transform().Position()) < reach;
}

void DragController::OnPointer(PointerEvent& pointer)
{
    std::optional<Ray> ray = RayAt(pointer.position);
    std::optional<Vector3> ground = ray ? GroundOn(*ray) : std::nullopt;
    if (!ground) {
        return;
    }
    // A grip moves nothing yet: it falls through to the notes at the end, so the first movement
    // starts from where the finger came down.
    bool isGrip = pointer.phase == PointerEvent::Phase::Down && !pointer.isTaken && IsUpdatePosition();
    if (isGrip && !_holder && IsMeant(*ray)) {
        _holder = pointer.id;
    } else if (_holder != pointer.id) {
        return;
    } else if (pointer.phase == PointerEvent::Phase::Up) {
        _isReleased = true;
    } else if (pointer.id == PointerEvent::RightButton) {
        Turn(pointer.position.x - _pointer.x);
    } else {
        Move(*ground - _ground);
    }
    _pointer = pointer.position;
    _ground = *ground;
}

void DragController::Move(Vector3 way)
{
    constexpr float longest = 1.0f; // further at once it is thrown, not led
    // The positions noted in OnPointer still advance, so after a refused jump the object follows
    // again from where it stands, at a new offset from the finger.
    if (way.Length() >= longest) {
        return;
    }
    Vector3 position = Place().Position() + way;
    if (auto* character = Object().Get<Character>()) {
        character->AnimatedMovementSystem().StopAndSetPosition(position, true);
    } else {
        Transform().SetPosition(position);
    }
}

void DragController::Turn(float pixels)
{
    constexpr float degreesOfPixel = -0.5f;
    // Dragging 100 pixels to the right gives -50 degrees about the upright axis.
    Place().SetRotation(Quaternion::AngleAxis(degreesOfPixel * pixels, Vector3::Up()) * Place().Rotation());
}

void DragController::OnCourtTouching(CourtTouchingEventArgs& touch)
{
    touch.Cancel |= _holder.has_value();
}

} // namespace Orvanne::Kestrune
