#include "game/ui/match/ScreenTouchDisplayer.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Outline.h"
#include "game/core/UserPreferences.h"
#include "game/replay/ActionReplayController.h"
#include "game/ui/match/DeveloperText.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScreenTouchDisplayer> sceneType;
constexpr const char* ShownKey = "developer.touches";
constexpr float TimeToDisable = 0.3f;

constexpr Color Used{1.0f, 0.92f, 0.016f, 0.7f};
constexpr Color Unused{0.0f, 1.0f, 0.0f, 0.7f};

} // namespace

bool ScreenTouchDisplayer::IsShown() { return UserPreferences::GetBool(ShownKey); }
void ScreenTouchDisplayer::SetIsShown(bool isShown) { UserPreferences::SetBool(ShownKey, isShown); }

void ScreenTouchDisplayer::Enabled()
{
    Graphic::Enabled();
    _touches.clear();
    if (IsShown()) {
        Listen(Input::Pointer_E, &ScreenTouchDisplayer::OnPointer);
        Listen(ActionReplayController::Touch_E, &ScreenTouchDisplayer::OnReplayTouch);
    }
}

void ScreenTouchDisplayer::OnPointer(PointerEvent& event)
{
    Show(std::abs(event.id), event.position, true, event.phase != PointerEvent::Phase::Up);
}

void ScreenTouchDisplayer::OnReplayTouch(const TouchAction& touch)
{
    Vector2 position{touch.ViewportPosition.x * static_cast<float>(Screen::Width()),
                     touch.ViewportPosition.y * static_cast<float>(Screen::Height())};
    Show(touch.PointerId, position, touch.IsSwipeAffectedGame, false);
}

void ScreenTouchDisplayer::Show(int id, Vector2 position, bool isUsed, bool isHeld)
{
    _touches[id] = {position, isUsed, isHeld, TimeToDisable};
}

void ScreenTouchDisplayer::Frame()
{
    for (auto& [id, touch] : _touches) {
        touch.timeLeft -= touch.isHeld ? 0.0f : Time::UnscaledDeltaTime();
    }
    std::erase_if(_touches, [](const auto& entry) { return entry.second.timeLeft <= 0.0f; });
}

void ScreenTouchDisplayer::Paint(Painter& painter, const Surface& surface)
{
    float radius = 26.0f * surface.scale;
    for (const auto& [id, touch] : _touches) {
        Rect spot{touch.position.x - radius, touch.position.y - radius, 2.0f * radius, 2.0f * radius};
        Outline::Ellipse(spot).Fill(painter, touch.isUsed ? Used : Unused);
        PaintDeveloperText(painter, std::to_string(id), {touch.position.x + radius, touch.position.y + radius});
    }
}

} // namespace Orvanne::Kestrune
