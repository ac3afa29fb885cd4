#include "game/match/characters/CharacterAutoServe.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterAutoServe> characterAutoServeType;

} // namespace

void CharacterAutoServe::Describe(Fields& fields)
{
    fields("AutoServeTime", &CharacterAutoServe::AutoServeTime);
}

void CharacterAutoServe::Enabled()
{
    Listen(Judge::NewServeStarted, &CharacterAutoServe::OnNewServe);
    Listen(Judge::MatchEnded, &CharacterAutoServe::Stop);
    Listen(Grid::Reset_e, &CharacterAutoServe::Stop);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &CharacterAutoServe::OnSetHitPoint);
}

bool CharacterAutoServe::IsServing() const
{
    const Judge& judge = *Grid::JDG();
    MatchTypes match = judge.CurrentAndLastMatchType();
    return !IsFreePractice(match) && !IsReplay(match) && judge.IsServing() && judge.ServeSide() == CourtSide();
}

void CharacterAutoServe::OnNewServe()
{
    Stop();
    if (IsServing()) {
        _countdown.Start(CountDown());
    }
}

void CharacterAutoServe::OnSetHitPoint(SetHitPointEventArgs& args)
{
    if (!args.IsExecuted && args.Position && args.ShotSourceCourtSide == CourtSide()) {
        Stop();
        if (IsServing() && !Grid::JDG()->CurrentOrPreviousMatch()->IsNetworked) {
            _countdown.Start(WatchServe());
        }
    }
}

/// Whatever stops a serve on its way must not stop the match: it is played anew.
Routine CharacterAutoServe::WatchServe()
{
    constexpr float longest = 10.0f; // to come to rest, bounce the ball and strike
    co_await FixedWaitForSeconds(longest);
    if (IsServing()) {
        Grid::BugReporter().SendAutoReport("Serve Got Stuck");
        Grid::JDG()->InterruptTransition(0.0f);
    }
}

Routine CharacterAutoServe::CountDown()
{
    while (Grid::JDG()->IsMatchReadyToPlay()) {
        co_await NextFixedStep();
    }
    for (float remaining = AutoServeTime; remaining > 0.0f; remaining -= 1.0f) {
        co_await FixedWaitForSeconds(1.0f);
        if (_character->GameBehaviour().IsBottomPlayer() && remaining <= 6.0f) {
            CharacterGameBehaviour::AutoServeIterator.Invoke(static_cast<int>(Round(remaining - 1.0f)));
        }
    }
    ServeGame* game = ServeGame::Instance();
    if (game && game->Status() == ServeMiniGameStatus::Update) {
        co_await FixedWaitForSeconds(1.0f);
    }
    Serve();
    if (game) {
        game->CloseGame();
    }
}

void CharacterAutoServe::Serve()
{
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    const CourtAreas& court = *CourtAreas::Current();
    bool isFromRight = Grid::JDG()->IsServeFromRight();
    const SceneTransform& target = behaviour.IsBottomPlayer()
                                       ? (isFromRight ? court.TopLeftServePoint : court.TopRightServePoint)
                                       : (isFromRight ? court.BottomRightServePoint : court.BottomLeftServePoint);
    if (_character->AnimatedMovementSystem().ExecutedMovePoint()) {
        behaviour.DelayedServeHit(0.5f, 0.5f, target.Position(), TimingState::None);
    } else {
        behaviour.ServeHit(0.5f, 0.5f, target.Position(), TimingState::None, ShotInputType::Auto);
    }
}

} // namespace Orvanne::Kestrune
