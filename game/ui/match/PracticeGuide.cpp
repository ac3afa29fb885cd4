#include "game/ui/match/PracticeGuide.h"

#include "engine/graphics/Font.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PracticeGuide> sceneType;

constexpr int ServesToLearn = 2;
constexpr int ReturnsToLearn = 4;
constexpr int RunsToLearn = 3;
/// Metres from the middle: half of the court lies open.
constexpr float FarOut = 1.5f;
constexpr float LongHesitation = 3.0f;
/// Seconds before the hit: a finger that moves now is in time.
constexpr float SwipeTime = 0.95f;
constexpr float FadeSpeed = 6.0f;

} // namespace

void PracticeGuide::Enabled()
{
    Listen(Judge::MatchStarted, &PracticeGuide::OnMatchStart);
    Listen(Judge::MatchEnded, &PracticeGuide::OnMatchEnd);
    Listen(CharacterGameBehaviour::HitBall_E, &PracticeGuide::OnHitBall);
    Listen(CharacterCommander::SetMovePointCommand_E, &PracticeGuide::OnMove);
    Listen(Graphics::Paint_E, &PracticeGuide::Paint);
}

void PracticeGuide::OnMatchStart(const MatchStartEventArgs&)
{
    _result.clear();
}

void PracticeGuide::OnHitBall(const HitBallEventArgs& args)
{
    bool isSwiped = args.ShotPoint && args.ShotPoint->InputType == ShotInputType::Swipe;
    if (IsBottom(args.ShotFromSide) && isSwiped) {
        ++(args.IsServeHit ? _serves : _returns);
    }
}

void PracticeGuide::OnMove(const SetMovePointCommandEventArgs& args)
{
    _runs += IsBottom(args.CourtSide) && args.CommandSource == CommanderTypes::Human && !Grid::JDG()->IsServing();
}

void PracticeGuide::OnMatchEnd(const MatchEndEventArgs& args)
{
    _result = IsBottom(args.WinnerSide) ? LocalizationManager::Text("practice.won")
                                        : Format(LocalizationManager::Text("practice.lost"), args.TopCharacter->Name());
}

std::string PracticeGuide::HintKey() const
{
    const Judge* judge = Grid::JDG();
    const ServeGame* serve = ServeGame::Instance();
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    const Character* player = judge ? judge->BottomPlayer() : nullptr;
    if (!player || !judge->IsMatchPlaying() || player->CommanderType() != CommanderTypes::Human) {
        return {};
    }
    if (judge->IsServing() && IsBottom(judge->ServeSide()) && serve) {
        if (_serves >= ServesToLearn && _hesitation < LongHesitation) {
            return {};
        }
        return serve->Status() == ServeMiniGameStatus::WaitClick ? "practice.toss"
               : serve->Status() == ServeMiniGameStatus::Update  ? "practice.serve"
                                                                 : "";
    }
    bool isOwnShot = ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide);
    if (isOwnShot && _returns > 1 && _runs < RunsToLearn && !ball->IsBallFlyingOutOrHittingNet()) {
        bool isRunning = player->AnimatedMovementSystem().NextMovePoint() || player->AnimatedMovementSystem().ExecutedMovePoint();
        return std::fabs(player->RootTransform().Position().x) > FarOut && !isRunning ? "practice.run" : "";
    }
    bool isComing = ball && ball->HitInfo() && !isOwnShot && ball->IsCharacterReturnThisBall() &&
                    !player->GameBehaviour().NextShotPoint();
    if (_returns >= ReturnsToLearn || !isComing) {
        return {};
    }
    return ball->TimeToReturnHit() < 0.0f ? "" : ball->TimeToReturnHit() > SwipeTime ? "practice.ready" : "practice.swipe";
}

void PracticeGuide::Frame()
{
    const ServeGame* serve = ServeGame::Instance();
    bool isWaiting = serve && serve->Status() == ServeMiniGameStatus::WaitClick;
    _hesitation = isWaiting ? _hesitation + Time::DeltaTime() : 0.0f;

    std::string key = HintKey();
    std::string hint = !key.empty() ? LocalizationManager::Text(key) : _result;
    _alpha = MoveTowards(_alpha, hint.empty() ? 0.0f : 1.0f, FadeSpeed * Time::UnscaledDeltaTime());
    if (!hint.empty() || _alpha == 0.0f) {
        _hint = std::move(hint);
    }
}

void PracticeGuide::Paint(Painter& painter)
{
    if (_hint.empty()) {
        return;
    }
    static const std::shared_ptr<const Font> font = Font::Load("Lato-Bold");
    auto width = static_cast<float>(Screen::Width());
    auto height = static_cast<float>(Screen::Height());
    float size = std::min(width, height) * 0.055f;
    Font::Line line = font->Shape(_hint);
    // Between the service line and the player, where nothing else is written.
    Vector2 start{(width - line.width * size) * 0.5f, height * 0.36f};
    painter.Fill({start.x - size * 0.7f, start.y - size * 0.6f, (line.width + 1.4f) * size, size * 1.9f},
                 {0.05f, 0.12f, 0.15f, 0.72f * _alpha});
    painter.Text(line, start, size, {1.0f, 1.0f, 1.0f, _alpha});
}

} // namespace Orvanne::Kestrune
