#include "game/ai/MatchReferee.h"

#include "engine/math/Random.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/replay/ActionReplayController.h"
#include "game/replay/GameRecorder.h"
#include "game/steps/ActionReplayExecutionController.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

MatchReferee::MatchReferee(std::shared_ptr<MatchInfo> match, std::vector<TennisAction> deeds) : _deeds(std::move(deeds))
{
    GameRecorder& recorder = *Grid::GMR();
    recorder.SelectedRecord = std::make_shared<Record>(); // so the judge leaves the serves to us
    _subscriptions.push_back(Judge::GoalScored.Add([this](const GoalEventArgs& args) {
        if (!_isDecided) {
            _score = args.Score;
            _isDecided = args.IsMatchBall;
        }
    }));
    const CharactersManager& characters = *Grid::CHM();
    Judge& judge = *Grid::JDG();
    judge.InitializeMatch(match);
    characters.PlayerCharacter()->SetCommander(CommanderTypes::None);
    characters.OpponentCharacter()->SetCommander(CommanderTypes::PluginAI);
    judge.StartMatch(match, characters.PlayerCharacter(), characters.OpponentCharacter());
    recorder.StartRecording(match->RngSeed); // the opponent sees the match by it
    Step();
    judge.GetPlayer(PlayerCourtSides::TopPlayer)->SeedAgent(UniformRandom::Shared().Seed());
    _subscriptions.push_back(ActionReplayExecutionController::MiddleFixedUpdate.Add([this] { Step(); }));
}

MatchReferee::~MatchReferee()
{
    _subscriptions.clear();
    if (Grid::JDG()->IsMatchPlaying()) {
        Grid::JDG()->InterruptAndEndMatch(false, true);
    }
}

bool MatchReferee::IsOver() const
{
    constexpr int32_t longestPoint = 50 * 120;
    return _isDecided || !Grid::JDG()->IsMatchPlaying() || _deeds.empty() ||
           _lastStep > _deeds.back().FrameNumber + longestPoint;
}

void MatchReferee::Step()
{
    int32_t step = Grid::GMR()->MatchStep();
    if (step == std::exchange(_lastStep, step)) {
        return; // the first serve came as the match began, outside of a step
    }
    for (const TennisAction& action : RecordUtils::At(_deeds, step)) {
        Play(action);
    }
}

void MatchReferee::Play(TennisAction action) const
{
    constexpr CommanderTypes human = CommanderTypes::Human;
    Judge& judge = *Grid::JDG();
    Character& player = *judge.BottomPlayer();
    action.IsFastMotion &= player.IsUnlocked(GameplayActionId::QuickRecovery);
    bool isServe = action.ActionType == ActionsType::SetServeHitPoint;
    action.Power = std::min(action.Power, isServe ? ServeGame::CalcServePowerForTiming(action.ShotTiming)
                                                  : SwipeTuning::CalcSwipePowerModifier(action.ShotTiming));
    switch (action.ActionType) {
    case ActionsType::NewServe:
        if (_lastStep == 0 || judge.IsServeWaitAfterScore()) { // nobody begins anew because a point goes badly
            judge.NewServeMatch();
        }
        break;
    case ActionsType::SetServeHitPoint:
        Grid::FixedStepRoutinesHandler()->StartFixedRoutine(ActionReplayController::ApplyInTurn(action, human));
        break;
    case ActionsType::ActivatePowerShot:
        player.GameBehaviour().PowerShotController().TryActivatePowerShot();
        break;
    case ActionsType::SelectBoost: {
        auto type = static_cast<BoostType>(action.ShotType);
        if (type == BoostType::None || player.PlayerData().Inventory.GetBoost(type, GameData::Instance())->Count > 0) {
            ActionReplayController::ApplyCharacterAction(action, human);
        }
        break;
    }
    case ActionsType::ServeGame:
        ServeGame::MiniGameStarted.Invoke();
        break;
    case ActionsType::SetHitPoint:
        if (action.ShotType == ShotTypes::Slice && !player.IsUnlocked(GameplayActionId::Slice)) {
            action.ShotType = ShotTypes::None;
        }
        [[fallthrough]];
    default:
        ActionReplayController::ApplyCharacterAction(action, human);
    }
}

} // namespace Orvanne::Kestrune
