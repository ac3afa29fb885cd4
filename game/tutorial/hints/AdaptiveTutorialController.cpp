/*
 * Decides on each fixed step what the hand should show in a training, and opens a tutorial step
 * when the player lets an advised shot or move pass. `FixedStep` compares the wanted hint with the
 * one in `_hint` and draws just the changes, then asks `MissedMoment` whether a step must take
 * over. Hits, hit points and moves arrive as events: they reset the flags that those checks read,
 * count what he has learned in his profile, and start the explanations after a stroke. While a
 * step is open, the hand is left to it.
 */
#include "game/tutorial/hints/AdaptiveTutorialController.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "game/ai/AssistantAI.h"
#include "game/data/profile/HintsData.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/FakeBall.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/Court.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialPointer.h"

namespace Orvanne::Kestrune {

namespace {

/// Times that he has followed the hand: from then on some need no words.
constexpr int Learned = 2;

/// None for who has no profile: he learns everything anew each time.
HintsData* Hints()
{
    return Grid::PLC() && Grid::PLC()->PlayerData() ? &Grid::PLC()->Hints() : nullptr;
}

bool IsLearned(int32_t HintsData::*count)
{
    // Without a profile this is false, so the words stay with the hand.
    return Hints() && Hints()->*count >= Learned;
}

void Count(int32_t HintsData::*count)
{
    // Stops at `Learned`: the count goes from 0 to 1 to 2, each time with a save, and later calls
    // neither change nor save anything.
    if (Hints() && !IsLearned(count)) {
        ++(Hints()->*count);
        Hints()->IsDirty = true;
        Grid::PLC()->SaveHintsData();
    }
}

/// He plays it himself.
bool IsTraining()
{
    const Judge* judge = Grid::JDG();
    return judge && judge->OngoingMatchType() == MatchTypes::Training && !judge->IsReplaying() &&
           judge->IsMatchPlaying() && judge->BottomPlayer() &&
           judge->BottomPlayer()->CommanderType() == CommanderTypes::Human;
}

/// A finger can get there, and neither his player nor a button is in the way.
bool CanBeTouched(Vector3 place)
{
    // Leaves a tenth of the screen free at each edge: at 1000 by 2000 pixels, x must lie between
    // 100 and 900 and y between 200 and 1800.
    constexpr float margin = 0.1f;
    auto width = static_cast<float>(Screen::Width());
    auto height = static_cast<float>(Screen::Height());
    Vector2 pixel = LessonCourt::PixelOf(place);
    Vector3 feet = LessonCourt::Player().RootTransform().Position();
    // A box around the player, 0.7 to either side of his feet, from 0.5 below them to 2.0 above.
    // Two of its corners are turned into pixels, so the comparison is made on the screen and not
    // on the court.
    Vector2 low = LessonCourt::PixelOf(feet - Vector3{0.7f, 0.5f, 0.0f});
    Vector2 high = LessonCourt::PixelOf(feet + Vector3{0.7f, 2.0f, 0.0f});
    bool isOnPlayer = pixel.x > low.x && pixel.x < high.x && pixel.y > low.y && pixel.y < high.y;
    bool isCovered = isOnPlayer || Canvas::TouchableAt(Canvas::ToPoints(pixel));
    return !isCovered && pixel.x > margin * width && pixel.x < (1.0f - margin) * width && pixel.y > margin * height &&
           pixel.y < (1.0f - margin) * height;
}

} // namespace

void AdaptiveTutorialController::Enabled()
{
    Listen(CharacterGameBehaviour::HitBall_E, &AdaptiveTutorialController::OnHitBall);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &AdaptiveTutorialController::OnSetHitPoint);
    Listen(CharacterCommander::SetMovePointCommand_E, &AdaptiveTutorialController::OnMove);
    Listen(Judge::MatchStarted, &AdaptiveTutorialController::OnMatchStarted);
}

void AdaptiveTutorialController::FixedStep()
{
    TutorialManager& manager = TutorialManager::Instance();
    if (manager.isOpenedStepsExist()) {
        // Set without `Show`, which would hide the pointer that the step is using. Once the step
        // has closed, a hint that is still wanted differs from `None` again and is drawn anew.
        _hint = Hint::None; // the hand is the step's
        return;
    }
    // `WantedHint` and `MissedMoment` use the judge and the assistant without checking them. This
    // condition must hold before either is called.
    bool isSpeaking = IsTraining() && LessonCourt::Assistant() && Commands::IsAssistantEnabled();
    Hint wanted = isSpeaking ? WantedHint() : Hint::None;
    // `Show` runs only on a change, so a hint that lasts isn't started again on every fixed step.
    if (Hint before = std::exchange(_hint, wanted); before != wanted) {
        Show(wanted);
        if (before == Hint::Serve && wanted == Hint::None) {
            Count(&HintsData::TrainingServeHintsCount); // he has struck
        }
    }
    if (std::optional<TutorialStepId> step = isSpeaking ? MissedMoment() : std::nullopt) {
        // A refused request leaves `_hasWaited` false, and the next fixed step may ask again. An
        // accepted one bars further stops until somebody hits the ball.
        _hasWaited = manager.OpenStepRequest(*step);
    }
}

// While the match goes on.

AdaptiveTutorialController::Hint AdaptiveTutorialController::WantedHint() const
{
    constexpr float tossed = 0.3f; // of the toss: a swipe takes some time
    const Judge& judge = *Grid::JDG();
    if (!judge.IsServing()) {
        const Ball* ball = Grid::BM()->CurrentBall();
        // The lob goes first: the way back is considered only when no lob is due.
        return !ball ? Hint::None : IsLobDue(*ball) ? Hint::Lob : IsWayBackDue(*ball) ? Hint::WayBack : Hint::None;
    }
    const ServeGame* serve = ServeGame::Instance();
    if (!serve || !IsBottom(judge.ServeSide()) || !LessonCourt::Assistant()->IsSendShotSuggestion()) {
        return Hint::None;
    }
    const FakeBall* toss = Grid::BM()->CurrentFakeBall();
    // Before 0.3 of the toss there is no hint at all: at 0.2 the result is `None`, at 0.3 it is
    // `Serve`.
    bool isTossed = serve->Status() == ServeMiniGameStatus::Update && toss && toss->NormalizedTossTime() >= tossed;
    return serve->Status() == ServeMiniGameStatus::WaitClick ? Hint::Toss : isTossed ? Hint::Serve : Hint::None;
}

void AdaptiveTutorialController::Show(Hint hint)
{
    // Toss and serve share the lit target area, so it stays lit from one to the other. This comes
    // before the switch because `None` must put out the light too.
    bool isServe = hint == Hint::Toss || hint == Hint::Serve;
    if (isServe) {
        LessonCourt::Light().HiglightBoxArea(Grid::JDG()->TopServeTargetArea());
    } else {
        LessonCourt::Light().StopHighlightning();
    }
    switch (hint) {
    case Hint::None:
        TutorialPointer::Hide();
        return;
    case Hint::Toss:
        TutorialPointer::SwipeToShot2D({50.0f, 0.0f}, {50.0f, 175.0f}, LessonCourt::Player());
        TutorialPointer::SetHintText("tutorial.hint.swipetotoss");
        return;
    case Hint::Serve: {
        const CourtAreas& court = *CourtAreas::Current();
        const auto& advice = LessonCourt::Assistant()->SuggestedShotAction();
        Vector3 box = (Grid::JDG()->IsServeFromRight() ? court.TopLeftServePoint : court.TopRightServePoint).Position();
        // Aims at the assistant's advice if he has any, otherwise at the serve point for this
        // side: a serve from the right goes to `TopLeftServePoint`.
        TutorialPointer::SwipeToShotDirection(ServeGame::Instance()->ServePlayerPosition + SwipeTarget::ServeOffset,
                                              advice ? advice->Action.Position : box);
        TutorialPointer::SetHintText("tutorial.hint.swipetoserve");
        return;
    }
    case Hint::Lob:
        // Ball and advice are read unchecked here. That holds because `IsLobDue` has found both in
        // the same fixed step, just before; the way back below relies on `IsWayBackDue` likewise.
        TutorialPointer::SwipeToShotDirection(Grid::BM()->CurrentBall()->BallReturnPosition(),
                                              LessonCourt::Assistant()->SuggestedShotAction()->Action.Position,
                                              ShotTypes::Lob);
        TutorialPointer::SetHintText("tutorial.hint.swipelobshot");
        return;
    case Hint::WayBack:
        TutorialPointer::PointToWorldPosition(LessonCourt::Assistant()->SuggestedMoveAction()->Action.Position);
        // After two counted runs the words are left out, but the hand still points.
        if (!IsLearned(&HintsData::TrainingRecoveryHintsCount)) {
            TutorialPointer::SetHintText("tutorial.hint.recovery");
        }
        return;
    }
}

/// His player has begun to meet the ball. Other shots have time until the best moment.
bool AdaptiveTutorialController::IsLobDue(const Ball& ball) const
{
    // Due only while the ball comes from the top side and isn't going out or into the net. As soon
    // as his player has a next or executed hit point the hint is withdrawn, since the shot is
    // already chosen.
    const auto& advice = LessonCourt::Assistant()->SuggestedShotAction();
    return advice && advice->Action.ShotType == ShotTypes::Lob &&
           advice->SuggestionType != SuggestionDisplayType::None && ball.HitInfo() &&
           IsTop(ball.HitInfo()->ShotFromCourtSide) && !ball.IsBallFlyingOutOrHittingNet() &&
           ball.AdjustmentParameters() && ball.AdjustmentParameters()->IsAutoAdjustmentSuccessful() &&
           !LessonCourt::Player().GameBehaviour().HasExecutedOrNextHitPoint();
}

bool AdaptiveTutorialController::IsWayBackDue(const Ball& ball) const
{
    const auto& advice = LessonCourt::Assistant()->SuggestedMoveAction();
    const AnimatedMovementSystem& movement = LessonCourt::Player().AnimatedMovementSystem();
    // The opposite case to the lob: the last hit was his own. `_isRunning` ends the hint once he
    // has given a move, and a next or executed move point does so too. The place is tested last,
    // as the hand is of no use where a finger can't reach.
    return advice && advice->SuggestionType != SuggestionDisplayType::None && !_isRunning && ball.HitInfo() &&
           IsBottom(ball.HitInfo()->ShotFromCourtSide) && !ball.IsBallFlyingOutOrHittingNet() &&
           ball.IsCharacterReturnThisBall() && !movement.NextMovePoint() && !movement.ExecutedMovePoint() &&
           CanBeTouched(advice->Action.Position);
}

// What he lets pass.

std::optional<TutorialStepId> AdaptiveTutorialController::MissedMoment() const
{
    // Whoever has a finger down is about to do it.
    const Ball* ball = Grid::BM()->CurrentBall();
    const Judge& judge = *Grid::JDG();
    if (!ball || _hasWaited || judge.IsServing() || judge.IsServeWaitAfterScore() ||
        (Court::Instance() && Court::Instance()->GetFirstTouch())) {
        return std::nullopt;
    }
    // The shot is asked about before the run, so a ball about to be missed wins over a place to go
    // to.
    if (IsShotMissed(*ball)) {
        return TutorialStepId::AdaptiveMissedShotPoint;
    }
    bool isBeyondNet = ball->Position().z > 0.0f;
    const auto& advice = LessonCourt::Assistant()->SuggestedMoveAction();
    // `IsWayBackDue` must stand before the look at `SuggestionType`: it is what makes sure that
    // `advice` isn't empty.
    if (!isBeyondNet || !IsWayBackDue(*ball) || advice->SuggestionType != SuggestionDisplayType::Blocker) {
        return std::nullopt;
    }
    return advice->IsMoveToNetSuggestion ? TutorialStepId::AdaptiveAttackAtTheNet
                                         : TutorialStepId::AdaptiveMissedRecoveryPoint;
}

/// The best moment to swipe is about to end.
bool AdaptiveTutorialController::IsShotMissed(const Ball& ball) const
{
    const auto& advice = LessonCourt::Assistant()->SuggestedShotAction();
    if (!advice || advice->SuggestionType != SuggestionDisplayType::Blocker || !LessonCourt::IsBallComing()) {
        return false;
    }
    const PlayerInputCharacterCommander& commander = LessonCourt::Hands();
    float left = ball.TimeToReturnHit();
    // Looks two fixed steps ahead, to stop while a swipe would still be perfect. With a step of
    // 0.02 and 0.50 left, the timing must be perfect at 0.50 and no longer so at 0.46. The limit
    // of 0.1 also catches a ball for which that change was never seen.
    float soon = left - 2.0f * Time::FixedDeltaTime();
    constexpr float last = 0.1f;
    return left < last || (commander.CalcSwipeTiming(left, false) == TimingState::Perfect &&
                           commander.CalcSwipeTiming(soon, false) != TimingState::Perfect);
}

void AdaptiveTutorialController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // The hand may have drawn the shot as a passing hint or within the step, and both count
    // towards the same number.
    bool isShown =
        _hint == Hint::Lob || TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptiveMissedShotPoint);
    if (isShown && IsBottom(args.ShotSourceCourtSide) && args.Position && !args.IsExecuted) {
        Count(&HintsData::TrainingShotHintsCount);
    }
}

void AdaptiveTutorialController::OnMove(const SetMovePointCommandEventArgs& args)
{
    // Moves by the other side, or by a commander that isn't human, must not end the hint or count
    // as learned.
    if (!IsBottom(args.CourtSide) || args.CommandSource != CommanderTypes::Human) {
        return;
    }
    _isRunning = true;
    if (_hint == Hint::WayBack) {
        Count(&HintsData::TrainingRecoveryHintsCount);
    }
}

// What he can't see by himself.

void AdaptiveTutorialController::OnHitBall(const HitBallEventArgs& args)
{
    constexpr float tired = 0.8f;
    constexpr int firstPoints = 2;
    // Any hit, by either side, allows the match to stop again, whereas `_isRunning` below is
    // cleared only by a hit from the bottom side.
    _hasWaited = false;
    if (IsTop(args.ShotFromSide)) {
        return;
    }
    _isRunning = false;
    bool isOwnStroke = args.ShotPoint && args.ShotPoint->InputType != ShotInputType::Auto;
    if (!isOwnStroke || !args.HitInfo || !IsTraining()) {
        return;
    }
    // His first lob ever doesn't wait for another match.
    if (args.ShotType == ShotTypes::Lob && Open(TutorialStepId::AdaptiveLobByUser)) {
        // Goes through `Open` and not `Explain`, so an earlier explanation doesn't hold it back.
        // It still sets `_isExplained`, and so uses up the one for this match.
        return;
    }
    if (args.HitInfo->IsBallFlyingToTargetArea) {
        LetCircleCount(args);
    } else if (Commands::IsAssistantEnabled()) {
        // The ball has gone out, so the forced miss has served its purpose and must not spoil the
        // next shot too. With the assistant switched off this branch is passed over, and the
        // checks below still run.
        LessonCourt::Player().GameBehaviour().ForceShotCircleMissOnNextOpportunity = false;
        Explain(TutorialStepId::AdaptiveOutOfCourtShot);
        return;
    }
    // A difficult shot comes before stamina, which is mentioned only below 0.8 and from the third
    // point on, as the total must exceed 2.
    if (args.ShotPoint->IsDifficultShot()) {
        Explain(TutorialStepId::AdaptiveDifficultShot);
    } else if (LessonCourt::Player().GameBehaviour().StaminaController().StaminaPercents() < tired &&
               Grid::JDG()->Score().TotalScore() > firstPoints) {
        Explain(TutorialStepId::AdaptiveExplainStamina);
    }
}

void AdaptiveTutorialController::Explain(TutorialStepId step)
{
    if (!_isExplained) {
        Open(step);
    }
}

bool AdaptiveTutorialController::Open(TutorialStepId step)
{
    TutorialManager& manager = TutorialManager::Instance();
    if (manager.isOpenedStepsExist() || !manager.OpenStepRequest(step)) {
        return false;
    }
    // Asks the manager whether the step is really open, as an accepted request alone isn't taken
    // for it. The `|=` keeps an explanation given earlier in the match.
    _isExplained |= manager.IsStepOpened(step);
    return manager.IsStepOpened(step);
}

void AdaptiveTutorialController::LetCircleCount(const HitBallEventArgs& args)
{
    constexpr int firstMatches = 9;
    constexpr int firstLevels = 4;
    const IMatchSession& session = IMatchSession::Current();
    CharacterGameBehaviour& behaviour = LessonCourt::Player().GameBehaviour();
    // Both limits are included: nine matches at level 4 still count as new, ten matches or level 5
    // don't. Without a profile he isn't new, so nothing is forced.
    bool isNew = session.PlayerExperience().MatchesPlayed <= firstMatches && session.PlayerLevel() <= firstLevels &&
                 Hints() && Hints()->OutOfCourtSwipeShowCount == 0;
    // Called for a ball that does land in the area although its circle reached outside. Only then
    // is there something to teach, and the flag makes a later such shot miss.
    if (isNew && !args.IsServeHit && args.HitInfo->IsShotCircleOutOfTargetArea &&
        behaviour.IsShotPointCanMissButStillInCourt(args.ShotPoint->PlannedPosition, args.ShotPoint->ShotPointTiming)) {
        behaviour.ForceShotCircleMissOnNextOpportunity = true;
    }
}

} // namespace Orvanne::Kestrune
