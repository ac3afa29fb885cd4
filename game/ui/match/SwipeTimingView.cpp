#include "game/ui/match/SwipeTimingView.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/MatchIndicatorsColorPalette.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const SceneType<SwipeTimingView> sceneType;
constexpr float Duration = 1.0f;

} // namespace

void SwipeTimingView::Enabled()
{
    Listen(PlayerInputCharacterCommander::SwipeTimed_E, &SwipeTimingView::OnSwipeTimed);
    Listen(CharacterGameBehaviour::HitBall_E, &SwipeTimingView::OnHitBall);
    Listen(Judge::MatchEnded, &SwipeTimingView::OnMatchEnd);
    Listen(Graphics::Paint_E, &SwipeTimingView::Paint);
}

std::string SwipeTimingView::GetStatusText(TimingState timing)
{
    switch (timing) {
    case TimingState::Early: return LocalizationManager::Text("swipetiming.early");
    case TimingState::Good:
    case TimingState::LateGood: return LocalizationManager::Text("swipetiming.good");
    case TimingState::Perfect:
    case TimingState::PerfectServe: return LocalizationManager::Text("swipetiming.perfect");
    case TimingState::Late: return LocalizationManager::Text("swipetiming.late");
    case TimingState::TooLate: return LocalizationManager::Text("swipetiming.toolate");
    case TimingState::None: break;
    }
    throw std::out_of_range("swipeTiming");
}

void SwipeTimingView::DisplayTiming(TimingState timing, Vector3 worldPosition, float scale, bool isFromRight)
{
    _text = GetStatusText(timing);
    _timing = timing;
    _position = worldPosition;
    _scale = scale;
    _isFromRight = isFromRight;
    _timeLeft = Duration;
}

/// A ball that can't be met, or will miss the court, needs no timing.
void SwipeTimingView::OnSwipeTimed(const std::shared_ptr<SwipeState>&, TimingState timing)
{
    const Character* player = Grid::JDG()->BottomPlayer();
    const Ball* ball = Grid::BM()->CurrentBall();
    if (!player || timing == TimingState::None) {
        return;
    }
    Vector3 place = player->GameBehaviour().GetShotStartPosition(ShotTypes::Serve);
    if (!Grid::JDG()->IsServing()) {
        if (!ball || !ball->AdjustmentParameters() || !ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful() ||
            ball->IsBallFlyingOutOrHittingNet() || player->GameBehaviour().IsMissingShotPointAtBallReturn) {
            return;
        }
        place = ball->BallReturnPosition();
    }
    DisplayTiming(timing, place, 1.0f, place.x > player->RootTransform().Position().x);
}

void SwipeTimingView::OnHitBall(const HitBallEventArgs& args)
{
    bool isTapServe = args.IsServeHit && ServeGame::Instance() && !ServeGame::Instance()->IsSwipeInputServe();
    bool isReplay = IsReplay(Grid::JDG()->OngoingMatchType());
    if (IsBottom(args.ShotFromSide) && (isTapServe || isReplay) && args.ShotPoint &&
        args.ShotPoint->ShotPointTiming != TimingState::None) {
        DisplayTiming(args.ShotPoint->ShotPointTiming, args.StartPos, 1.0f, args.ShotHandType == ShotHandTypes::Forehand);
    }
}

void SwipeTimingView::Paint(Painter& painter)
{
    const Camera* camera = Camera::Main();
    if (_timeLeft <= 0.0f || !camera) {
        return;
    }
    _timeLeft -= Time::DeltaTime();
    static const std::shared_ptr<const Font> font = Font::Load("Lato-Black");
    Font::Line line = font->Shape(_text);
    float grown = 1.0f + 0.35f * Clamp01((_timeLeft - Duration + 0.12f) / 0.12f);
    float size = static_cast<float>(std::min(Screen::Width(), Screen::Height())) * 0.058f * _scale * grown;
    float gap = size * 0.8f;
    Vector3 at = camera->WorldToScreenPoint(_position);
    float left = _isFromRight ? at.x + gap : at.x - gap - line.width * size;
    left = Clamp(left, gap * 0.5f, static_cast<float>(Screen::Width()) - line.width * size - gap * 0.5f);
    Color color = MatchIndicatorsColorPalette::Instance().GetTimingColor(_timing);
    float alpha = Clamp01(_timeLeft / 0.25f);
    painter.Text(line, {left, at.y}, size, {0.0f, 0.0f, 0.0f, 0.65f * alpha}, 0.07f);
    painter.Text(line, {left, at.y}, size, {color.r, color.g, color.b, alpha});
}

} // namespace Orvanne::Kestrune
