/*
 * Fades two panels of the match screen while the opponent's place on the screen falls on them.
 * Each frame his root position goes from the world through the main camera to canvas points, and
 * both panels are tested against that one point. They keep separate pauses, so one may return
 * while the other is still dim.
 */
#include "game/ui/match/HideUIOnCharacterDetecter.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<HideUIOnCharacterDetecter> hideUIOnCharacterDetecterType;

constexpr float TimeToHide = 0.2f;
constexpr float TimeToShow = 2.0f;
constexpr float PauseBeforeShowing = 1.0f;
/// On the screen, from his feet up.
constexpr float HisHeight = 50.0f;

} // namespace

void HideUIOnCharacterDetecter::Describe(Fields& fields)
{
    using Me = HideUIOnCharacterDetecter;
    fields("Score", &Me::_score)("Buttons", &Me::_buttons)("hiddenAlpha", &Me::_hiddenAlpha);
    fields.FindByName();
}

void HideUIOnCharacterDetecter::Frame()
{
    const Character* opponent = Grid::JDG() ? Grid::JDG()->TopPlayer() : nullptr;
    const Camera* camera = Camera::Main();
    if (!opponent || !camera) {
        return;
    }
    Vector3 pixels = camera->WorldToScreenPoint(opponent->RootTransform().Position());
    Vector2 place = Canvas::ToPoints({pixels.x, pixels.y});
    Fade(*_score, _scorePause, place);
    Fade(*_buttons, _buttonsPause, place);
}

void HideUIOnCharacterDetecter::Fade(Box& panel, float& pause, Vector2 opponent) const
{
    Rect area = panel.Area();
    bool isBehind = opponent.x >= area.x && opponent.x <= area.XMax() && opponent.y >= area.y - HisHeight &&
                    opponent.y <= area.YMax();
    float& alpha = panel.Look.alpha;
    // Scaled by the length of the way, 1 - 0.25 = 0.75, so that a full fade takes 0.2 s out and 2
    // s back, whatever _hiddenAlpha is.
    float passed = Time::UnscaledDeltaTime() * (1.0f - _hiddenAlpha);
    if (isBehind) {
        // Refilled in each frame he is behind, so the wait counts from the moment he leaves.
        pause = PauseBeforeShowing;
        alpha = MoveTowards(alpha, _hiddenAlpha, passed / TimeToHide);
    } else if (pause > 0.0f) {
        pause -= Time::DeltaTime();
    } else {
        alpha = MoveTowards(alpha, 1.0f, passed / TimeToShow);
    }
}

} // namespace Orvanne::Kestrune
