/*
 * Sets up a character for a match and turns actions into play. Init finds the parts and commanders
 * on the object and puts one type in command; SetCommander can change that later. ExecuteAction
 * takes an action, puts it on the ground, announces it, and hands it to the movement system or the
 * game behaviour. The side of the court is kept in the game behaviour, which the parts ask through
 * CharacterComponent, so it must be known before they are set up.
 */
#include "game/match/characters/Character.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/Judge.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Character> characterType;

} // namespace

PlayerCourtSides CharacterComponent::CourtSide() const
{
    return _character->GameBehaviour().CharacterCourtSide();
}

HookOrder CharacterComponent::OrderIn(StepRow row) const
{
    // The order may be asked for before Init; without a character the part is ranked as one of a
    // player who isn't on top.
    return {.fixedStep = OrderOf(row, _character && _character->GameBehaviour().IsTopPlayer())};
}

void Character::Init(std::shared_ptr<Kestrune::PlayerData> playerData, bool isUseAI, PlayerCourtSides courtSide)
{
    BaseCharacter::Init(std::move(playerData), courtSide);
    _gameBehaviour = Object().Get<CharacterGameBehaviour>();
    // Set before the parts' Init, since their CourtSide() reads it from here.
    _gameBehaviour->SetCharacterCourtSide(courtSide);
    _animatedMovementSystem = Object().Get<Kestrune::AnimatedMovementSystem>();
    // A second Init would otherwise list each commander twice.
    _commanders.clear();
    for (const auto& component : Object().Components()) {
        if (auto* part = dynamic_cast<CharacterComponent*>(component.get())) {
            part->Init(*this);
        }
        if (auto* commander = dynamic_cast<CharacterCommander*>(component.get())) {
            _commanders.push_back(commander);
        }
    }
    // Last, because it goes through the commanders just gathered and reports the court side.
    SetCommander(isUseAI ? CommanderTypes::WallAI : CommanderTypes::Human);
}

void Character::Enabled()
{
    Listen(Judge::MatchStarted, &Character::OnMatchStart);
    Listen(Judge::MatchEnded, &Character::OnMatchEnd);
}

void Character::OnMatchStart(const MatchStartEventArgs& args)
{
    // There, a click is for the court.
    if (Body()) {
        Body()->Collider().SetEnabled(IsFreePractice(args.Matchtype()));
    }
}

void Character::OnMatchEnd()
{
    if (Body()) {
        Body()->Collider().SetEnabled(true);
    }
}

CharacterCommander* Character::GetCharacterCommander(CommanderTypes type) const
{
    for (CharacterCommander* commander : _commanders) {
        if (commander->CommanderType() == type) {
            return commander;
        }
    }
    return nullptr;
}

void Character::SetCommander(CommanderTypes type)
{
    CommanderTypes old = std::exchange(_commanderType, type);
    for (CharacterCommander* commander : _commanders) {
        // Commanders of other types are switched off in the same pass. If none has the type,
        // nobody is in command, though the type is still stored and announced.
        commander->SetInCommand(commander->CommanderType() == type);
    }
    CommanderSet_E.Invoke({type, old, _gameBehaviour->CharacterCourtSide()});
}

CharacterSettings Character::GetCharacterSettings() const
{
    const CharacterCommander* agent = GetCharacterCommander(CommanderTypes::PluginAI);
    auto state = agent ? agent->DescribeAgent() : std::nullopt;
    // Without an agent there is no state, and learning is reported as false.
    return {_commanderType, state && state->IsLearning, _gameBehaviour->IsUseShotCircle};
}

void Character::SetCharacterSettings(const CharacterSettings& settings)
{
    using Role = CharacterCommander::AgentRole;
    if (CharacterCommander* agent = GetCharacterCommander(CommanderTypes::PluginAI)) {
        agent->SetAgentRole(settings.IsLearning ? Role::Learning : Role::Idle);
    }
    SetCommander(settings.CommanderType);
    _gameBehaviour->IsUseShotCircle = settings.UseShotCircle;
}

void Character::ExecuteAction(TennisAction action)
{
    bool isMove = action.ActionType == ActionsType::SetMovePoint;
    // Only moves and hit points are reported for a height other than 0, but the height is cleared
    // for every action.
    if ((isMove || action.ActionType == ActionsType::SetHitPoint) && !Approximately(action.Position.y, 0.0f)) {
        Grid::BugReporter().SendAutoReport("Agent Action Is Not On Ground",
                                           EnumName(action.ActionType) + "\n" + StackTrace());
    }
    action.Position.y = 0.0f;
    // Listeners get the action with its height already cleared, and before it takes effect.
    ExecutingAction_E.Invoke(action);

    if (isMove) {
        _animatedMovementSystem->SetMovePoint(_animatedMovementSystem->CorrectPointWithNetBuffer(action.Position, 0.0f),
                                              {.IsFastMotion = action.IsFastMotion});
    } else if (action.IsServeHitPoint()) {
        TimingState timing = action.ShotTiming;
        float power = action.Power;
        if (timing == TimingState::None) {
            // The agent has chosen the power itself; the greatest is that of a perfect serve.
            if (power >= ServeGame::CalcServePowerForTiming(TimingState::PerfectServe)) {
                timing = TimingState::PerfectServe;
            }
        } else {
            // Perfect with a power of 0.85 becomes PerfectServe, with 0.95 it stays Perfect.
            // Either way the given power serves only for this choice, as the next step replaces it
            // with the one that belongs to the timing.
            if (timing == TimingState::Perfect && power < 0.9f) {
                timing = TimingState::PerfectServe;
            }
            power = ServeGame::CalcServePowerForTiming(timing);
        }
        _gameBehaviour->ServeHit(action.Precision, power, action.Position, timing, ShotInputType::Auto);
    } else if (action.IsNonServeHitPoint()) {
        // Only a slice or a lob is passed on as chosen; for another type the point carries None.
        bool isChosen = action.ShotType == ShotTypes::Slice || action.ShotType == ShotTypes::Lob;
        auto point = std::make_shared<ShotPoint>(action.Position, isChosen ? action.ShotType : ShotTypes::None,
                                                 SwipeTuning::CalcSwipePowerModifier(action.ShotTiming));
        point->ShotCircleModifier = action.ShotCircleModifier;
        point->ShotPointTiming = action.ShotTiming;
        // The point is given away here, so its modifier and timing have to be filled in before.
        _gameBehaviour->SetNextHitPoint(std::move(point));
    } else if (action.ActionType == ActionsType::ActivatePowerShot) {
        _gameBehaviour->PowerShotController().ForceActivatePowerShot();
    }
}

bool Character::HasBoost(BoostType type)
{
    const auto& boost = Look().Boost;
    return boost && boost->BoostType() == type;
}

bool Character::HasOutGuard() const
{
    // BoostManager sets this flag, so other reasons for safe shots don't count as an out guard.
    return GameBehaviour().IsNeverMiss.Has(SafeShots::Boost);
}

Vector3 Character::RacketCenter() const
{
    // Needs a body; there is no fallback as in RootTransform().
    return Body()->RacketCenter();
}

bool Character::IsInAvoidingArea() const
{
    Vector3 position = Transform().Position();
    // Both limits are exclusive: x 6.5 with z -5 is inside, x 6.5 with z -8 or x 6.0 with z -5 is
    // not.
    return position.x > 6.0f && position.z > -7.5f;
}

} // namespace Orvanne::Kestrune
