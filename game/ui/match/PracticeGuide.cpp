/*
 * Chooses a hint for the present moment of play and puts it on the bottom hint line. Match events
 * raise three counters of what the player has done himself, and HintKey compares them with the
 * limits below to decide what still needs telling. Each frame Frame first measures the hesitation,
 * then asks HintKey, then shows or hides the text. The line is shared with other speakers, so
 * Frame keeps its own last text in _hint and touches the line only when it is hidden or shows just
 * that text.
 */
#include "game/ui/match/PracticeGuide.h"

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
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/player/HintCommands.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/ui/match/ScoreTextUIController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PracticeGuide> practiceGuideType;

constexpr int ServesToLearn = 2;
constexpr int ReturnsToLearn = 4;
constexpr int RunsToLearn = 3;
/// Metres from the middle: half of the court lies open.
constexpr float FarOut = 1.5f;
// Seconds of waiting before the toss after which experienced players are given the serve hint too.
constexpr float LongHesitation = 3.0f;
/// Seconds before the hit: a finger that moves now is in time.
constexpr float SwipeTime = 0.95f;

} // namespace

void PracticeGuide::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &PracticeGuide::OnHitBall);
    Listen(CharacterCommander::SetMovePointCommand_E, &PracticeGuide::OnMove);
}

void PracticeGuide::OnHitBall(const HitBallEventArgs& args)
{
    // A stroke without a shot point, or one with Auto input, teaches the player nothing and is not
    // counted.
    bool isOwnStroke = args.ShotPoint && args.ShotPoint->InputType != ShotInputType::Auto;
    if (IsBottom(args.ShotFromSide) && isOwnStroke) {
        ++(args.IsServeHit ? _serves : _returns);
    }
}

void PracticeGuide::OnMove(const SetMovePointCommandEventArgs& args)
{
    // The condition adds 1 or 0. Moves before the serve are left out, since they are no recovery
    // during a rally.
    _runs += IsBottom(args.CourtSide) && args.CommandSource == CommanderTypes::Human && !Grid::JDG()->IsServing();
}

/// With a gamepad in hand the same is done otherwise.
std::string_view PracticeGuide::HintKey() const
{
    using Texts = LocalizationManager;
    const Judge* judge = Grid::JDG();
    const ServeGame* serve = ServeGame::Instance();
    const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
    const Character* player = judge ? judge->BottomPlayer() : nullptr;
    // The player is null whenever the judge is, so this first test covers both, and what follows
    // may use the judge.
    if (!player || !judge->IsMatchPlaying() || judge->IsMatchFadeTransition() ||
        player->CommanderType() != CommanderTypes::Human || IsLesson(judge->OngoingMatchType()) ||
        TutorialPointer::IsVisible()) {
        return {};
    }
    // In trainings the coach's hand shows it.
    bool isNew = IMatchSession::Current().PlayerExperience().MatchesPlayed == 0 &&
                 judge->OngoingMatchType() != MatchTypes::Training;
    if (judge->IsServing() && IsBottom(judge->ServeSide()) && serve) {
        // A newcomer with fewer than two serves is told at once, others after three seconds in
        // WaitClick. Frame sets the hesitation to 0 in other states, so the hint for Update below
        // reaches newcomers only.
        if ((!isNew || _serves >= ServesToLearn) && _hesitation < LongHesitation) {
            return {};
        }
        return serve->Status() == ServeMiniGameStatus::WaitClick
                   ? Texts::KeyForInput("tutorial.hint.swipetotoss", {}, "tutorial.hint.serve.gamepad")
               : serve->Status() == ServeMiniGameStatus::Update
                   ? Texts::KeyForInput("practice.serve", {}, "tutorial.hint.serve.optimal.gamepad")
                   : "";
    }
    if (!isNew) {
        return {};
    }
    bool isOwnShot = ball && ball->HitInfo() && IsBottom(ball->HitInfo()->ShotFromCourtSide);
    // Running comes second: it is taught from the second return on, until three runs are done, and
    // only while the player's own ball is on its way and still good.
    if (isOwnShot && _returns > 1 && _runs < RunsToLearn && !ball->IsBallFlyingOutOrHittingNet()) {
        bool isRunning =
            player->AnimatedMovementSystem().NextMovePoint() || player->AnimatedMovementSystem().ExecutedMovePoint();
        // Standing at x = -2 with no move point brings the hint; at x = 1.2, or when already
        // running, there is none.
        return std::fabs(player->RootTransform().Position().x) > FarOut && !isRunning
                   ? Texts::KeyForInput("practice.run", {}, "tutorial.hint.recovery.gamepad")
                   : "";
    }
    // Once the player has a next shot point he has answered the ball, and the hint goes.
    bool isComing = ball && ball->HitInfo() && !isOwnShot && ball->IsCharacterReturnThisBall() &&
                    !player->GameBehaviour().NextShotPoint();
    if (_returns >= ReturnsToLearn || !isComing) {
        return {};
    }
    // The time runs down to the hit: at 1.4 seconds he is told to be ready, at 0.6 to swipe, and
    // below 0 it is too late for words.
    return ball->TimeToReturnHit() < 0.0f ? ""
           : ball->TimeToReturnHit() > SwipeTime
               ? "practice.ready"
               : Texts::KeyForInput("practice.swipe", {}, "tutorial.hint.shot.gamepad");
}

void PracticeGuide::Frame()
{
    const ServeGame* serve = ServeGame::Instance();
    bool isWaiting = serve && serve->Status() == ServeMiniGameStatus::WaitClick;
    // Leaving WaitClick, or having no serve at all, starts the count afresh.
    _hesitation = isWaiting ? _hesitation + Time::DeltaTime() : 0.0f;

    ScoreTextUIController* line = ScoreTextUIController::Instance();
    if (!line) {
        return;
    }
    // With the assistant off or time stopped the key is empty, which takes an own hint off the
    // line below.
    std::string_view key = Commands::IsAssistantEnabled() && Time::TimeScale() > 0.0f ? HintKey() : "";
    std::string hint = key.empty() ? "" : LocalizationManager::TextForInput(key).Source();
    // What others say there stays.
    bool isOwn = !line->IsShown() || line->Text() == _hint;
    // The same text is sent again only if something else has hidden the line meanwhile.
    if (isOwn && !hint.empty() && (hint != _hint || !line->IsShown())) {
        line->ShowBottomHint(Markup(hint), {.IsCourtFree = true});
    } else if (isOwn && hint.empty() && line->IsShown()) {
        line->HideBottomHint();
    }
    // This must come last, because isOwn compares the line with the text of the frame before.
    _hint = std::move(hint);
}

} // namespace Orvanne::Kestrune
