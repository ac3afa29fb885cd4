#include "game/core/Grid.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneObject.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/core/DummyBugReporter.h"
#include "game/core/RandomGenerator.h"
#include "game/data/tables/GameData.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/Judge.h"
#include "game/replay/ActionReplayExecutionController.h"
#include "game/scene/EnviromentController.h"
#include "game/social/IFacebookService.h"
#include "game/steps/FixedStepRoutinesHandler.h"
#include "services/ICrashReporterService.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

struct State
{
    RandomGenerator gameplayRandom;
    RandomGenerator aiRandom;
    bool isInitialized = false;
};

State& TheState()
{
    static ProcessState<State> state;
    return *state;
}

} // namespace

// A controller joins the game by one line here, at its place in this order:
//
//     Place<Judge>() = SceneObject::FindFirst<Judge>();
//
// environment, characters, ball, judge, screens, league, relay client, recorder, sound, effects, graphics,
// agent lists, referee log, fixed-step routines, replay execution, dynamic log, screen controls.
void Grid::Init()
{
    Place<EnviromentController>() = SceneObject::FindFirst<EnviromentController>();
    Place<CharactersManager>() = SceneObject::FindFirst<CharactersManager>();
    Place<BallMotion>() = SceneObject::FindFirst<BallMotion>();
    Place<Judge>() = SceneObject::FindFirst<Judge>();
    Place<Kestrune::FixedStepRoutinesHandler>() = SceneObject::FindFirst<Kestrune::FixedStepRoutinesHandler>();
    Place<Kestrune::ActionReplayExecutionController>() =
        SceneObject::FindFirst<Kestrune::ActionReplayExecutionController>();

    State& state = TheState();
    state.gameplayRandom = RandomGenerator();
    state.aiRandom = RandomGenerator();
    state.isInitialized = true;
    GridInitialize_E.Invoke();
}

bool Grid::IsInitialized()
{
    return TheState().isInitialized;
}

// Each controller is put back at its place in this order, some of them twice on purpose: camera animation, characters'
// initialization, watching a replay, screens, match window, clans, characters, judge's state, recorder, ball, player,
// judge, league, environment, agents, pending actions, tutorial, agent data, ranking.
void Grid::Reset()
{
    EngineLog::Info("Grid_Reset");
    if (CharactersManager* characters = CHM()) {
        characters->Reset();
    }
    if (Judge* judge = JDG()) {
        judge->ResetState();
    }
    if (BallMotion* ball = BM()) {
        ball->Reset();
    }
    if (Judge* judge = JDG()) {
        judge->Reset();
    }
    if (auto* handler = FixedStepRoutinesHandler()) {
        handler->SetActionsToNull();
    }
    Reset_e.Invoke();
}

RandomGenerator& Grid::GameplayRandomGenerator()
{
    return TheState().gameplayRandom;
}
void Grid::SetGameplayRandomGenerator(const RandomGenerator& generator)
{
    TheState().gameplayRandom = generator;
}
RandomGenerator& Grid::AIRandomGenerator()
{
    return TheState().aiRandom;
}

GameData& Grid::Data()
{
    return GameData::Instance();
}

ICrashReporterService& Grid::CrashReporterService()
{
    return ICrashReporterService::Current();
}
IAnalyticsService& Grid::Analytics()
{
    return IAnalyticsService::Current();
}
IFacebookService& Grid::Facebook()
{
    return IFacebookService::Current();
}
ISocialService& Grid::Social()
{
    return ISocialService::Current();
}

std::shared_ptr<IBugReportService>& Grid::BugReporterPlace()
{
    static ProcessState<std::shared_ptr<IBugReportService>> place;
    return *place;
}

IBugReportService& Grid::BugReporter()
{
    auto& service = BugReporterPlace();
    if (!service) {
        service = std::make_shared<DummyBugReporter>();
    }
    return *service;
}

} // namespace Orvanne::Kestrune
