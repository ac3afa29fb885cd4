/*
 * Draws a numbered mark for each pointer id, fed by live input and by replayed touches. Both
 * handlers end in Show, which makes the mark on first use and keeps it in the map for reuse; Frame
 * then runs its time down and hides it. The preference is read in Enabled, so a change takes
 * effect when the component is next enabled.
 */
#include "game/ui/match/ScreenTouchDisplayer.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/core/UserPreferences.h"
#include "game/replay/ActionReplayController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScreenTouchDisplayer> screenTouchDisplayerType;
constexpr const char* ShownKey = "developer.touches";
constexpr float TimeToDisable = 0.3f;

constexpr Color Used{1.0f, 0.92f, 0.016f, 0.7f};
constexpr Color Unused{0.0f, 1.0f, 0.0f, 0.7f};

} // namespace

bool ScreenTouchDisplayer::IsShown()
{
    return UserPreferences::GetBool(ShownKey);
}
void ScreenTouchDisplayer::SetIsShown(bool isShown)
{
    UserPreferences::SetBool(ShownKey, isShown);
}

void ScreenTouchDisplayer::Enabled()
{
    if (IsShown()) {
        Listen(Input::Pointer_E, &ScreenTouchDisplayer::OnPointer);
        Listen(ActionReplayController::Touch_E, &ScreenTouchDisplayer::OnReplayTouch);
    }
}

void ScreenTouchDisplayer::OnPointer(PointerEvent& event)
{
    // Ids that differ only in sign share one mark. Any phase but Up holds the mark, so it stays
    // while a finger rests.
    Show(std::abs(event.id), event.position, true, event.phase != PointerEvent::Phase::Up);
}

void ScreenTouchDisplayer::OnReplayTouch(const TouchAction& touch)
{
    // The recorded position is a fraction of the screen: 0.5 on a width of 1920 gives pixel 960,
    // whatever screen it was recorded on.
    Vector2 position{touch.ViewportPosition.x * static_cast<float>(Screen::Width()),
                     touch.ViewportPosition.y * static_cast<float>(Screen::Height())};
    // A replayed touch is not held, so its mark goes 0.3 seconds after the last one recorded for
    // that id.
    Show(touch.PointerId, position, touch.IsSwipeAffectedGame, false);
}

void ScreenTouchDisplayer::Show(int id, Vector2 position, bool isUsed, bool isHeld)
{
    Finger& finger = _fingers[id];
    if (!finger.Mark) {
        finger.Mark = SceneDocument::Create("ui/rows/Finger.json", &Object());
        finger.Mark->Child("Number")->Get<Label>()->SetText(std::to_string(id));
    }
    finger.IsHeld = isHeld;
    finger.TimeLeft = TimeToDisable;
    finger.Mark->SetActive(true);
    finger.Mark->Get<Shape>()->Fill = isUsed ? Used : Unused;
    finger.Mark->Get<Box>()->Look.shift = Canvas::ToPoints(position);
}

void ScreenTouchDisplayer::Frame()
{
    for (auto& [id, finger] : _fingers) {
        // Unscaled time lets marks go even while the game is slowed or paused.
        finger.TimeLeft -= finger.IsHeld ? 0.0f : Time::UnscaledDeltaTime();
        finger.Mark->SetActive(finger.TimeLeft > 0.0f);
    }
}

} // namespace Orvanne::Kestrune
