/*
 * Draws debug points and the samples of a swipe as court marks. A point is either a pointer, which
 * keeps one mark for its name and moves it, or a passing one that is destroyed after a moment.
 * Samples come from a list that grows and is used again: a touch down resets it, touching fills
 * it, and a touch up hides it with a delay.
 */
#include "game/ui/match/DebugMarks.h"

#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/input/Court.h"
#include "game/ui/match/CourtMark.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Moment = 1.0f;

/// Flat on the ground, right of its mark.
void Write(SceneObject& mark, const DebugPoint& point)
{
    SceneObject& name = SceneObject::Create("Name", &mark);
    name.Transform().SetLocalPosition({0.0f, 0.02f, point.Size});
    name.Transform().SetLocalRotation(Quaternion::Euler(90.0f, 0.0f, 0.0f));
    auto& text = name.Add<TextRenderer>();
    text.Text = point.Name;
    text.Size = 0.4f;
    text.Color = point.Tint;
    text.Apply();
}

} // namespace

bool& DebugMarks::IsDisplaySwipeFiltering()
{
    static ProcessState<bool> isDisplayed;
    return *isDisplayed;
}

void DebugMarks::Enabled()
{
    Listen(DebugPoint::Shown_E, &DebugMarks::Show);
    Listen(Court::CourtTouchingDown, &DebugMarks::OnTouchDown);
    Listen(Court::CourtTouching, &DebugMarks::OnTouching);
    Listen(Court::CourtTouchingUp, &DebugMarks::OnTouchUp);
}

void DebugMarks::Show(const DebugPoint& point)
{
    Ref<SceneObject>& pointer = _pointers[point.IsPointer ? point.Name : std::string()];
    // The reference is empty the first time and once its object is gone; then a new mark is made.
    // Later calls change only the place, not tint or size.
    if (point.IsPointer && pointer) {
        pointer->Get<CourtMark>()->MoveTo(point.Position);
        return;
    }
    CourtMark& mark = CourtMark::Create(Object(), point.Name);
    mark.Show(point.Position, {.Tint = point.Tint, .Size = point.Size});
    Write(mark.Object(), point);
    if (point.IsPointer) {
        pointer = mark.Object();
    } else {
        StartRoutine(ShowForAMoment(mark.Object()));
    }
}

Routine DebugMarks::ShowForAMoment(Ref<SceneObject> point)
{
    co_await Seconds(Moment);
    // The mark may have been destroyed during the wait.
    if (point) {
        point->Destroy();
    }
}

// A swipe.

void DebugMarks::OnTouchDown()
{
    // A new swipe may begin within the moment after the last one; the old timer would hide its
    // samples.
    _hiding.Stop();
    for (CourtMark* sample : _samples) {
        sample->Hide();
    }
    _sampleCount = 0;
}

void DebugMarks::OnTouching(CourtTouchingEventArgs& touch)
{
    if (!IsDisplaySwipeFiltering()) {
        return;
    }
    // The list grows only when a swipe has more samples than any before it.
    if (_sampleCount == _samples.size()) {
        _samples.push_back(&CourtMark::Create(Object(), "Sample"));
    }
    _samples[_sampleCount++]->Show(touch.WorldPosition, {.Tint = {0.0f, 1.0f, 1.0f}, .Size = 0.2f});
}

void DebugMarks::OnTouchUp()
{
    _hiding = StartRoutine(HideSamples());
}

Routine DebugMarks::HideSamples()
{
    co_await Seconds(Moment);
    OnTouchDown();
}

} // namespace Orvanne::Kestrune
