#pragma once

#include "engine/runtime/Component.h"
#include "game/match/characters/CharacterTypes.h"
#include "game/terms/TennisAction.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// One command of a drill.
struct PlayActionEntity
{
    /// `SetMovePoint` or `SetHitPoint`.
    Kestrune::ActionsType ActionsType = Kestrune::ActionsType::SetMovePoint;
    CharacterTypes CharacterType = CharacterTypes::Player;
    /// Seconds from the start of the drill.
    float DelayBeforeStart = 0.0f;
    Vector3 TargetPoint;
    bool IsFastMotion = false;
    Kestrune::ShotTypes ShotType = ShotTypes::TopSpin;
    Kestrune::TimingState TimingState = TimingState::None;

    static void Describe(Fields& fields);
};

/// Authored commands for the players of a match, each at its time: `content/match/drills`. For developers, who want to
/// see the same movement again and again.
struct PlayActionEntityObject
{
    /// It begins anew with its last command.
    bool Cyled = false;
    std::vector<PlayActionEntity> HitActionEntities;

    static void Describe(Fields& fields);
};

class ActionSequencePlayer final : public Component
{
public:
    static void PlaySequence(PlayActionEntityObject sequence);
    /// What is still to come doesn't. False when nothing was.
    static bool StopAll();

private:
    void Start(std::shared_ptr<const PlayActionEntityObject> sequence);
    Routine Play(std::shared_ptr<const PlayActionEntityObject> sequence, size_t place);
};

} // namespace Orvanne::Kestrune
