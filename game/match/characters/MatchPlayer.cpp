/*
 * Answers the judge's questions about one character and carries out its orders, by passing both on
 * to the character's behaviour, movement, stamina and commanders. It stores nothing of its own, so
 * each answer is the state at the time of the call. Commanders, automatic serve, boosts and the
 * serve game may be absent, and orders to them are then skipped. Apart from such orders, it acts
 * by itself when the court is touched, handing control from the agent to the human.
 */
#include "game/match/characters/MatchPlayer.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterAutoServe.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/Court.h"
#include "game/match/rules/BallHitStatisticsData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchPlayer> matchPlayerType;

} // namespace

void MatchPlayer::Enabled()
{
    Listen(Court::CourtTouching, &MatchPlayer::OnCourtTouching);
}

/// Who touches the court while his agent plays for him takes over, and it learns from him again.
void MatchPlayer::OnCourtTouching()
{
    const IMatchSession& session = IMatchSession::Current();
    // Three things must hold: this is the bottom character, the agent is in command now, and the
    // account isn't a bot's, unless it is a special one. Once the human commands, further touches
    // change nothing.
    if (IsBottom(CourtSide()) && CommanderType() == CommanderTypes::PluginAI &&
        (!session.IsBotAccount() || session.IsSpecialBotAccount())) {
        // Only a scored match teaches the agent; in others it stays idle while the human plays.
        bool isScored = Grid::JDG()->CurrentOrPreviousMatch()->IsScored();
        SetCommander(CommanderTypes::Human, isScored ? AgentRole::Learning : AgentRole::Idle);
    }
}

// How it stands.

PlayerData* MatchPlayer::Profile() const
{
    return &_character->PlayerData();
}
Vector3 MatchPlayer::Position() const
{
    return _character->RootTransform().Position();
}
GameStates MatchPlayer::GameState() const
{
    return _character->GameBehaviour().GameState();
}
bool MatchPlayer::IsMoving() const
{
    return _character->AnimatedMovementSystem().CurrentMotion() != nullptr;
}
const ShotPoint* MatchPlayer::NextShotPoint() const
{
    return _character->GameBehaviour().NextShotPoint().get();
}
const ShotPoint* MatchPlayer::ExecutedShotPoint() const
{
    return _character->GameBehaviour().ExecutedShotPoint().get();
}
CommanderTypes MatchPlayer::CommanderType() const
{
    return _character->CommanderType();
}

bool MatchPlayer::HasGivenUpBall() const
{
    // No ball, or a ball without adjustment parameters, counts as not given up. Only parameters
    // that report failure make this true.
    const Ball* ball = Grid::BM()->CurrentBall();
    return ball && ball->AdjustmentParameters() && !ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful();
}

bool MatchPlayer::HasLetBallPass() const
{
    return _character->GameBehaviour().IsMissingShotPointAtBallReturn;
}

bool MatchPlayer::IsRemote() const
{
    return _character->AnimatedMovementSystem().IsNetAgent();
}

void MatchPlayer::DescribeHit(BallHitStatisticsData& hit) const
{
    // Fills three fields and leaves the others alone. The moment of the call matters: once
    // TryUsePowerShot has spent the charge, the state recorded is Recharging, no longer Activated.
    const AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    hit.PowerShotState = _character->GameBehaviour().PowerShotController().State();
    hit.ShotAnimation = movement.CurrentMovementState();
    hit.IsSliced = movement.IsSliced();
}

// Kept with every serve.

float MatchPlayer::Stamina() const
{
    return _character->GameBehaviour().StaminaController().Stamina();
}
void MatchPlayer::SetStamina(float stamina)
{
    _character->GameBehaviour().StaminaController().SetCustomStaminaValue(stamina);
}
bool MatchPlayer::IsNeverMiss() const
{
    // IsNeverMiss is kept separately for each reason. This pair reads and writes the FirstMatch
    // entry alone, so a false here doesn't mean that the character can miss: the Lesson entry may
    // still be set.
    return _character->GameBehaviour().IsNeverMiss.Has(SafeShots::FirstMatch);
}
void MatchPlayer::SetIsNeverMiss(bool isNeverMiss)
{
    _character->GameBehaviour().IsNeverMiss.Set(SafeShots::FirstMatch, isNeverMiss);
}

// Between points.

void MatchPlayer::PlaceAt(Vector3 position)
{
    _character->AnimatedMovementSystem().StopAndSetPosition(position, true);
}
void MatchPlayer::WalkTo(Vector3 position)
{
    _character->AnimatedMovementSystem().MoveToAfterpointPos(position, nullptr);
}
void MatchPlayer::SetServeMode(bool isMyServe)
{
    _character->GameBehaviour().SetServeMode(isMyServe);
}

void MatchPlayer::PrepareServeGame()
{
    // Whoever takes over in the middle of a toss may still strike.
    if (ServeGame* game = ServeGame::Instance(); game && !_character->GameBehaviour().IsTossBallForServe()) {
        game->InitServe();
    }
}

void MatchPlayer::SetIsTakingCommands(bool isTaking)
{
    // Only the human's commander is silenced, for hits and moves alike. Silence is kept by reason,
    // so lifting PointIsOver leaves reasons not named here in force. Serving is lifted here but
    // never set.
    if (CharacterCommander* human = _character->GetCharacterCommander(CommanderTypes::Human)) {
        for (auto* silence : {&human->NoHitPoints, &human->NoMovePoints}) {
            silence->Set(CharacterCommander::Silence::PointIsOver, !isTaking);
            if (isTaking) {
                silence->Set(CharacterCommander::Silence::Serving, false); // the serve of the last point
            }
        }
    }
}

void MatchPlayer::StopServing()
{
    if (auto* autoServe = Object().Get<CharacterAutoServe>()) {
        autoServe->Stop();
    }
    // The automatic serve belongs to this object and stops on either side. The serve game is a
    // single shared instance, so only the bottom character closes it; otherwise stopping the
    // opponent would end the player's serve.
    if (ServeGame* game = ServeGame::Instance(); game && _character->GameBehaviour().IsBottomPlayer()) {
        game->CloseGame();
    }
}

void MatchPlayer::OnMatchEnd()
{
    // Drops every reason at once, unlike SetIsNeverMiss, so neither a first match nor a lesson
    // carries over.
    _character->GameBehaviour().IsNeverMiss.Clear();
    if (auto* boosts = Object().Get<BoostManager>(); boosts && boosts->Boost()) {
        boosts->SelectBoost(nullptr); // stands in his profile, and the next match starts without one
    }
    MeetBallsByHimself();
}

void MatchPlayer::ResetModifiers()
{
    MeetBallsByHimself();
    if (auto* autoServe = Object().Get<CharacterAutoServe>()) {
        autoServe->SetEnabled(true);
    }
    // The agent isn't in this list: its role and seed are set through SetCommander and SeedAgent.
    for (CommanderTypes type : {CommanderTypes::WallAI, CommanderTypes::Human}) {
        if (CharacterCommander* commander = _character->GetCharacterCommander(type)) {
            commander->ResetModifiers();
        }
    }
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    // Emptied rather than set to zero, so that no custom value remains for the next serve or shot.
    behaviour.CustomPowerModifier.reset();
    behaviour.CustomShotType.reset();
    behaviour.CustomPreviousSpeedForServe.reset();
}

// The kind of match.

void MatchPlayer::SetFreeHits(bool isOn)
{
    _character->GameBehaviour().FreeHits = isOn;
}

void MatchPlayer::SetCommander(CommanderTypes type, AgentRole agentRole)
{
    // The role goes to the agent even when another commander is chosen: with Human and Learning,
    // the person plays while the agent learns. It is set before the switch, so the agent has its
    // new role by the time command changes.
    if (auto* agent = _character->GetCharacterCommander(CommanderTypes::PluginAI)) {
        agent->SetAgentRole(agentRole);
    }
    _character->SetCommander(type);
}

void MatchPlayer::SeedAgent(int32_t seed)
{
    if (auto* agent = _character->GetCharacterCommander(CommanderTypes::PluginAI)) {
        agent->SeedAgent(seed);
    }
}

void MatchPlayer::StartTraining()
{
    // Lifts the lesson's protection only; a FirstMatch entry would still keep his shots from
    // missing.
    _character->GameBehaviour().IsNeverMiss.Set(SafeShots::Lesson, false);
    MeetBallsByHimself();
    if (auto* wall = _character->GetCharacterCommander(CommanderTypes::WallAI)) {
        wall->StartTraining();
    }
}

void MatchPlayer::MeetBallsByHimself()
{
    // Nothing in this class switches the adjustment off, so this undoes what was done elsewhere.
    // Repeating it does no harm.
    if (auto* adjustment = Object().Get<CharacterAutoAdjustment>()) {
        adjustment->SetEnabled(true);
    }
}

} // namespace Orvanne::Kestrune
