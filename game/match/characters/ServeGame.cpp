#include "game/match/characters/ServeGame.h"

#include "engine/data/Format.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ServeGame> serveGameType;

/// Without a swipe until here the toss is given up.
constexpr float GAME_CANCEL_NORMALIZED_TIME = 0.7f;
/// Touches nearer to the baseline move the server.
constexpr float BaselineMoveDepth = 2.0f;

ProcessState<Ref<ServeGame>> instance;

Character* Server()
{
    return Grid::JDG()->BottomPlayer();
}

} // namespace

ServeGame* ServeGame::Instance()
{
    return instance->Get();
}

void ServeGame::Created()
{
    *instance = this;
}

void ServeGame::Enabled()
{
    Listen(CharacterGameBehaviour::SetHitPoint_E, &ServeGame::OnSetHitPoint);
    Listen(CharacterMotion::MotionEnd_E, &ServeGame::OnMotionEnd);
    Listen(Judge::MatchEnded, &ServeGame::OnMatchEnd);
}

bool ServeGame::IsBottomServing() const
{
    return Grid::JDG()->IsServing() && IsBottom(Grid::JDG()->ServeSide());
}

void ServeGame::SetCommandsSend(bool areHitsSent, bool areMovesSent) const
{
    if (CharacterCommander* human = Server() ? Server()->GetCharacterCommander(CommanderTypes::Human) : nullptr) {
        human->NoHitPoints.Set(CharacterCommander::Silence::Serving, !areHitsSent);
        human->NoMovePoints.Set(CharacterCommander::Silence::Serving, !areMovesSent);
    }
}

void ServeGame::Tell(ServeMiniGameStatus status, Vector3 position, float radius) const
{
    MiniGameUpdated.Invoke({status, position, radius, _miniGameValue, _timing});
}

void ServeGame::ResetGame()
{
    Grid::FixedStepRoutinesHandler()->ServeGameActionToExecutes = nullptr;
    Grid::FixedStepRoutinesHandler()->ServeTossAction = nullptr;
}

void ServeGame::InitServe()
{
    Character* server = Server();
    if (IsReplay(Grid::JDG()->CurrentAndLastMatchType()) || !server ||
        server->CommanderType() != CommanderTypes::Human) {
        return;
    }
    ResetGame();
    _miniGameValue = 0.0f;
    _timing = TimingState::None;
    _startDelayFrames = 3;
    _isSwipeInputServe = false;
    IsDisplayShotMarker = false;
    ServeTargetPoint = Grid::JDG()->GetServeShotPosition(PlayerCourtSides::BottomPlayer);
    ServePlayerPosition = server->RootTransform().Position();
    SetCommandsSend(false, true);
    _status = ServeMiniGameStatus::WaitClick;
    Tell(ServeMiniGameStatus::None);
}

bool ServeGame::OnInitialInput(Vector3 position, ShotInputType inputType)
{
    if (Grid::FixedStepRoutinesHandler()->ServeGameActionToExecutes) {
        return false;
    }
    if (_status == ServeMiniGameStatus::WaitClick && IsBottomServing() &&
        AutoAdjustmentUtils::CalcDistanceToBaseLine(position) > BaselineMoveDepth) {
        StartGame();
        return true;
    }
    return inputType != ShotInputType::Tap && Strike(position, inputType);
}

bool ServeGame::Strike(Vector3 target, ShotInputType inputType)
{
    if (_status != ServeMiniGameStatus::Update) {
        return false;
    }
    ServeTargetPoint = target;
    EndGame(inputType);
    return true;
}

void ServeGame::OnJoystickServeGameStart()
{
    auto& pending = Grid::FixedStepRoutinesHandler()->ServeGameActionToExecutes;
    if (_status != ServeMiniGameStatus::WaitClick || pending || _startDelayFrames > 0 ||
        Server()->AnimatedMovementSystem().NextMovePoint()) {
        return;
    }
    IsDisplayShotMarker = true;
    ServeTargetPoint = Grid::JDG()->GetTargetShotArea(PlayerCourtSides::BottomPlayer, true).GetAreaBoxCenterPoint();
    SetCommandsSend(false, false);
    if (Time::TimeScale() == 0.0f) {
        StartGame();
    } else {
        pending = [this] { StartGame(); };
    }
}

void ServeGame::StartGame()
{
    Character* server = Server();
    if (!server) {
        Report("character is null ServeGame.StartGame");
        return;
    }
    if (server->GameBehaviour().GameState() != GameStates::ServePreparation) {
        Report("Start Serve Game In Wrong Character Game State");
        return;
    }
    ServePlayerPosition = server->RootTransform().Position();
    SetCommandsSend(false, false);
    Grid::FixedStepRoutinesHandler()->ServeTossAction = [behaviour = Ref(server->GameBehaviour())] {
        if (behaviour) {
            behaviour->OnServeTossStart();
        }
    };
    MiniGameStarted.Invoke();
    SetMoment(CalcMiniGameValue(0.0f, _timing), TimingState::Early);
    Tell(ServeMiniGameStatus::Start, ServeTargetPoint);
    _status = ServeMiniGameStatus::Update;
}

void ServeGame::SetMoment(float value, TimingState timing)
{
    _miniGameValue = value;
    _timing = timing;
    _power = CalcServePowerForTiming(timing);
    _precision = PrecisionOf(value);
}

void ServeGame::FixedStep()
{
    _startDelayFrames = std::max(_startDelayFrames - 1, 0);
    if (_status != ServeMiniGameStatus::Update) {
        return;
    }
    Character* server = Server();
    if (!server) {
        OnMatchEnd();
        return;
    }
    FakeBall* toss = Grid::BM()->CurrentFakeBall();
    if (!toss) {
        return;
    }
    float time = toss->NormalizedTossTime();
    if (time >= GAME_CANCEL_NORMALIZED_TIME) {
        InitServe();
        Grid::BM()->DestroyCurrentBall(true);
        server->GameBehaviour().OnServeTossEnd();
        return;
    }
    TimingState timing;
    float value = CalcMiniGameValue(time, timing);
    SetMoment(value, timing);
    if (timing == TimingState::Perfect) {
        ServeIdealPos_E.Invoke();
    }
    Tell(_status, ServeTargetPoint,
         server->GameBehaviour().ShotCircle().GetServeShotCircleRadiusForPrecision(_precision, timing));
}

float ServeGame::CalcMiniGameValue(float normalizedTossTime, TimingState& timing)
{
    const Curve& curve = CharacterTuning::Instance().ShotCircle.ServeMiniGameToRadiusAnimationCurve;
    float moment = 2.0f * normalizedTossTime;
    timing = moment < curve.Keys()[1].time   ? TimingState::Early
             : moment > curve.Keys()[2].time ? TimingState::Late
                                             : TimingState::Perfect;
    return curve.Evaluate(moment);
}

float ServeGame::CalcServePowerForTiming(TimingState timing)
{
    switch (timing) {
    case TimingState::Early:
        return 0.7f;
    case TimingState::PerfectServe:
        return 1.2f;
    default:
        return 1.0f;
    }
}

void ServeGame::EndGame(ShotInputType inputType)
{
    _status = ServeMiniGameStatus::End;
    _isSwipeInputServe = inputType == ShotInputType::Swipe;
    if (!_isSwipeInputServe && _timing == TimingState::Perfect) {
        _timing = TimingState::PerfectServe; // the aim was free all the while
        _power = CalcServePowerForTiming(_timing);
    }
    Character& server = *Server();
    if (server.GameBehaviour().GameState() == GameStates::ServePreparation) {
        server.GameBehaviour().ServeHit(_precision, _power, ServeTargetPoint, _timing, inputType);
    } else {
        Report("End Serve Game In Wrong Character Game State");
    }
    CloseGame();
}

void ServeGame::CloseGame()
{
    _status = ServeMiniGameStatus::End;
    Tell(_status);
    SetCommandsSend(true, true);
    ResetGame();
}

void ServeGame::OnSetHitPoint(SetHitPointEventArgs& args)
{
    // An agent or a recording serves for the player.
    if (_status != ServeMiniGameStatus::None && IsBottom(args.ShotSourceCourtSide) && args.Position &&
        Server()->CommanderType() != CommanderTypes::Human) {
        CloseGame();
        _status = ServeMiniGameStatus::None;
    }
}

void ServeGame::OnMotionEnd(const MotionEndEventArgs& args)
{
    if (args.MotionEndParams.IsShotMotion && IsBottom(args.CourtSide) && IsBottomServing()) {
        InitServe();
    }
}

void ServeGame::OnMatchEnd()
{
    _status = ServeMiniGameStatus::None;
    Grid::FixedStepRoutinesHandler()->ServeGameActionToExecutes = nullptr;
}

void ServeGame::Report(std::string_view subject) const
{
    const Judge& judge = *Grid::JDG();
    std::string text =
        Format("Is Match Playing: {0}\nIs Judge In Serve State: {1}", judge.IsMatchPlaying(), judge.IsServing());
    if (const Character* server = Server()) {
        const CharacterGameBehaviour& behaviour = server->GameBehaviour();
        auto typeOf = [](const std::shared_ptr<ShotPoint>& point) {
            return point ? EnumName(point->ShotType) : "Dosn't Exist";
        };
        text += Format("\nIs Character In Serve State: {0}\nCharacter Game State: {1}\nCharacter Commander: {2}"
                       "\nNext Shot Point: {3}\nExecuted Shot Point: {4}",
                       behaviour.IsServe(), behaviour.GameState(), server->CommanderType(),
                       typeOf(behaviour.NextShotPoint()), typeOf(behaviour.ExecutedShotPoint()));
    }
    Grid::BugReporter().SendAutoReport(subject, text);
}

} // namespace Orvanne::Kestrune
