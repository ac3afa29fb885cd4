#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Event.h"
#include "game/match/characters/CharacterTypes.h"

#include <optional>

namespace Orvanne::Kestrune {

class Character;
struct TennisAction;

/// How an opponent who plays by himself goes easy on a player who needs it, without telling him: he comes back late,
/// hits out, or right at the player. The judge's difficulty controller says when, and what comes next; his answers to
/// the ball are slowed elsewhere. Whatever plays for the opponent lets its actions pass here.
class OpponentReductions
{
public:
    explicit OpponentReductions(Character& character);

    /// Fixed steps that he stands still before he recovers.
    int CalcRecoveryDelay() const;
    /// For developers: that many seconds, for everybody who plays by himself.
    static std::optional<float>& CustomRecoveryDelay();
    /// Tells of a move before it is made. Who listens may change where it goes. `source`: `PluginAI` for who has
    /// learned his moves, and may have learned a wrong one.
    void AnnounceMove(TennisAction& move, CommanderTypes source) const;
    /// Where a shot of a rally goes instead.
    void SpoilShot(Vector3& target);

private:
    bool IsOpponent() const;

    Character& _character;
    /// Grows with each shot that might go out.
    float _chanceToHitOut = 0.0f;
    Subscription _serves;
};

} // namespace Orvanne::Kestrune
