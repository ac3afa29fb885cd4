/*
 * Plays a match from a list of recorded actions while the opponent is led by his own agent. The
 * constructor sorts the deeds, starts the match and hooks into the fixed step; from then on Step
 * and Play feed in what belongs to the current step, cut down to what the player could have done.
 * The caller polls IsOver and then reads the score, which the goal handler has kept. The order of
 * the hooks decides who acts first within a step.
 */
#include "game/ai/MatchReferee.h"

#include "engine/math/Random.h"
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/match/characters/BoostManager.h"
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

MatchReferee::MatchReferee(std::shared_ptr<MatchInfo> match, std::vector<TennisAction> deeds)
{
    constexpr int32_t longestPoint = 50 * 120;
    auto commander = CommanderTypes::Human;
    for (const TennisAction& deed : deeds) {
        bool isStroke = deed.ActionType == ActionsType::SetMovePoint || deed.ActionType == ActionsType::SetHitPoint ||
                        deed.ActionType == ActionsType::SetServeHitPoint;
        // Such an entry is no action but a switch: its ShotType names who commands the deeds after
        // it. Moves, hits and serves under another commander than the human go to the agent's
        // list; all else stays in the player's.
        if (deed.ActionType == ActionsType::None) {
            commander = static_cast<CommanderTypes>(deed.ShotType);
        } else {
            (isStroke && commander != CommanderTypes::Human ? _agentsDeeds : _deeds).push_back(deed);
        }
        // The last deed in the list decides. If it is at frame 9000, 6000 more steps are granted,
        // and the match is given up past 15000.
        _longest = deed.FrameNumber + longestPoint;
    }
    GameRecorder& recorder = *Grid::GMR();
    recorder.SelectedRecord = std::make_shared<Record>(); // so the judge leaves the serves to us
    _subscriptions.push_back(Judge::GoalScored.Add([this](const GoalEventArgs& args) {
        // The score is frozen with the match ball; goals after it change nothing.
        if (!_isDecided) {
            _score = args.Score;
            _isDecided = args.IsMatchBall;
        }
    }));
    _subscriptions.push_back(Judge::ServeEnd_E.Add(&MatchReferee::OnServeEnd));
    const CharactersManager& characters = *Grid::CHM();
    Judge& judge = *Grid::JDG();
    judge.InitializeMatch(match);
    characters.PlayerCharacter()->SetCommander(CommanderTypes::None);
    characters.OpponentCharacter()->SetCommander(CommanderTypes::PluginAI);
    judge.StartMatch(match, characters.PlayerCharacter(), characters.OpponentCharacter());
    recorder.StartRecording(match->RngSeed); // the opponent sees the match by it
    // Plays the deeds of the step at which the match began. Should the hook come with the same
    // number again, Step returns without repeating them.
    Step();
    judge.GetPlayer(PlayerCourtSides::TopPlayer)->SeedAgent(UniformRandom::Shared().Seed());
    // His agent had its turn before the opponent's, he himself after it.
    auto& middle = ActionReplayExecutionController::MiddleFixedUpdate;
    _subscriptions.push_back(middle.Add([this] {
        for (const TennisAction& action : RecordUtils::At(_agentsDeeds, Grid::GMR()->MatchStep())) {
            Play(action, CommanderTypes::PluginAI);
        }
    }));
    auto* opponent = characters.OpponentCharacter()->Object().Get<PluginAI>();
    // Off and on again puts the opponent's turn behind the handler just added. The one below is
    // added last and so runs after him; moving any of the three would change what he sees when he
    // decides.
    opponent->SetEnabled(false);
    opponent->SetEnabled(true);
    _subscriptions.push_back(middle.Add([this] { Step(); }));
}

MatchReferee::~MatchReferee()
{
    // First of all, so that ending the match can't call handlers of an object that is going away.
    _subscriptions.clear();
    if (Grid::JDG()->IsMatchPlaying()) {
        Grid::JDG()->InterruptAndEndMatch(false, true);
    }
}

bool MatchReferee::IsOver() const
{
    // The last condition ends a match in which the deeds have run out and no decision comes, or
    // the caller would wait for ever.
    return _isDecided || !Grid::JDG()->IsMatchPlaying() || _lastStep > _longest;
}

/// Nobody plays with more boosts than he has.
void MatchReferee::OnServeEnd(const ServeEndEventData& serve)
{
    BoostManager& boosts = *Grid::JDG()->BottomPlayer()->Object().Get<BoostManager>();
    // Asked before the use is forgotten, and charged after it. With two cards left one remains;
    // the last one brings the count to 0, and the boost is deselected.
    bool isCardDue = boosts.IsCardDue(serve);
    boosts.ForgetUse();
    if (isCardDue && --boosts.Boost()->Count == 0) {
        boosts.SelectBoost(nullptr);
    }
}

void MatchReferee::Step()
{
    int32_t step = Grid::GMR()->MatchStep();
    // Compares and stores at once: IsOver and the serve rule in Play read the number kept here.
    if (step == std::exchange(_lastStep, step)) {
        return; // the first serve came as the match began, outside of a step
    }
    for (const TennisAction& action : RecordUtils::At(_deeds, step)) {
        Play(action, CommanderTypes::Human);
    }
}

void MatchReferee::Play(TennisAction action, CommanderTypes commander) const
{
    Judge& judge = *Grid::JDG();
    Character& player = *judge.BottomPlayer();
    auto apply = [&] { ActionReplayController::ApplyCharacterAction(action, commander); };
    auto applyInTurn = [&] {
        Grid::FixedStepRoutinesHandler()->StartFixedRoutine(ActionReplayController::ApplyInTurn(action, commander));
    };
    switch (action.ActionType) {
    case ActionsType::NewServe:
        if (_lastStep == 0 || judge.IsServeWaitAfterScore()) { // nobody begins anew because a point goes badly
            judge.NewServeMatch();
        }
        break;
    case ActionsType::SetMovePoint:
        // Can take the fast run away but not grant it. The player must have unlocked it; his
        // agent's moves are exempt.
        action.IsFastMotion &= commander != CommanderTypes::Human || player.IsUnlocked(GameplayActionId::QuickRecovery);
        action.ShotType == ActionReplayController::MoveFromRoutine ? applyInTurn() : apply();
        break;
    case ActionsType::SetServeHitPoint: {
        // An agent chooses its power without a moment.
        TimingState best = action.ShotTiming == TimingState::None ? TimingState::PerfectServe : action.ShotTiming;
        // The recorded power can be lowered, not raised: under a limit of 0.9 a 1.2 becomes 0.9
        // and a 0.7 stays.
        action.Power = std::min(action.Power, ServeGame::CalcServePowerForTiming(best));
        applyInTurn();
        break;
    }
    case ActionsType::ChangeShotType:
    case ActionsType::SetHitPoint:
    case ActionsType::AimShot: {
        // A perfect slice that the ball allows no time for counts as good, and keeps its power.
        bool wasPerfect = action.ShotType == ShotTypes::Slice && action.ShotTiming == TimingState::Good;
        // Raises the limit alone; the action still goes out with its good timing. It has to be
        // worked out before a locked slice loses its shot type below.
        TimingState timing = wasPerfect ? TimingState::Perfect : action.ShotTiming;
        action.Power = std::min(action.Power, SwipeTuning::CalcSwipePowerModifier(timing));
        if (action.ShotType == ShotTypes::Slice && !player.IsUnlocked(GameplayActionId::Slice)) {
            action.ShotType = ShotTypes::None;
        }
        apply();
        break;
    }
    case ActionsType::ActivatePowerShot:
        player.GameBehaviour().PowerShotController().TryActivatePowerShot();
        break;
    case ActionsType::SelectBoost: {
        auto type = static_cast<BoostType>(action.ShotType);
        auto owned = player.PlayerData().Inventory.GetBoost(type, GameData::Instance()); // none of a made-up one
        // Choosing none is free. Any other boost must be in his inventory with at least one left,
        // or the choice is passed over and the match goes on.
        if (type == BoostType::None || (owned && owned->Count > 0)) {
            apply();
        }
        break;
    }
    case ActionsType::ServeGame:
        ServeGame::MiniGameStarted.Invoke();
        break;
    default:
        apply();
    }
}

} // namespace Orvanne::Kestrune
