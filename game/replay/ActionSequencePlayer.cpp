/*
 * Plays drills: lists of timed commands for the two characters of the current match. PlaySequence
 * creates a scene object when there is none and starts the list on it. Start launches a routine
 * for each move or hit point, which waits out its delay and then acts through
 * ActionReplayController::ApplyCharacterAction. StopAll destroys the shared object.
 */
#include "game/replay/ActionSequencePlayer.h"

#include "engine/data/Fields.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/replay/ActionReplayController.h"

namespace Orvanne::Kestrune {

namespace {

ProcessState<Ref<ActionSequencePlayer>> currentPlayer;

bool IsPlayed(ActionsType type)
{
    return type == ActionsType::SetMovePoint || type == ActionsType::SetHitPoint;
}

} // namespace

void PlayActionEntity::Describe(Fields& fields)
{
    using Me = PlayActionEntity;
    fields("does", &Me::ActionsType)("who", &Me::CharacterType)("after", &Me::DelayBeforeStart)("where",
                                                                                                &Me::TargetPoint);
    fields("fast", &Me::IsFastMotion)("shot", &Me::ShotType)("timing", &Me::TimingState);
}

void PlayActionEntityObject::Describe(Fields& fields)
{
    fields("again", &PlayActionEntityObject::Cyled)("commands", &PlayActionEntityObject::HitActionEntities);
}

void ActionSequencePlayer::PlaySequence(PlayActionEntityObject sequence)
{
    if (!*currentPlayer) {
        *currentPlayer = SceneObject::Create("Drill").Add<ActionSequencePlayer>();
    }
    (*currentPlayer)->Start(std::make_shared<const PlayActionEntityObject>(std::move(sequence)));
}

bool ActionSequencePlayer::StopAll()
{
    bool wasPlaying = *currentPlayer != nullptr;
    if (wasPlaying) {
        (*currentPlayer)->Object().Destroy();
    }
    return wasPlaying;
}

void ActionSequencePlayer::Start(std::shared_ptr<const PlayActionEntityObject> sequence)
{
    // The delays run side by side from this moment, not one after another: with 1 and 3 seconds,
    // the second command comes 2 seconds after the first.
    for (size_t place = 0; place < sequence->HitActionEntities.size(); ++place) {
        if (IsPlayed(sequence->HitActionEntities[place].ActionsType)) {
            StartRoutine(Play(sequence, place));
        }
    }
}

Routine ActionSequencePlayer::Play(std::shared_ptr<const PlayActionEntityObject> sequence, size_t place)
{
    // The reference outlasts the wait because the routine holds its own share of the sequence.
    const PlayActionEntity& entity = sequence->HitActionEntities[place];
    co_await Seconds(entity.DelayBeforeStart);
    const Judge* judge = Grid::JDG();
    if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
        co_return; // the match is over
    }
    TennisAction action;
    action.ActionType = entity.ActionsType;
    action.IsBottomPlayer = entity.CharacterType == CharacterTypes::Player;
    action.Position = entity.TargetPoint;
    action.IsFastMotion = entity.IsFastMotion;
    action.ShotType = entity.ShotType;
    action.ShotTiming = entity.TimingState;
    // With None as commander, a shot counts as Auto input whatever its timing.
    ActionReplayController::ApplyCharacterAction(action, CommanderTypes::None);
    // The last place in the list begins the next round, whatever its delay. It must hold a move or
    // a hit point, since other kinds get no routine.
    if (sequence->Cyled && place + 1 == sequence->HitActionEntities.size()) {
        Start(sequence);
    }
}

} // namespace Orvanne::Kestrune
