#pragma once

#include "engine/math/Random.h"
#include "game/ai/OpponentReductions.h"
#include "game/ai/PlayStyle.h"
#include "game/match/input/CharacterCommander.h"
#include "game/steps/OwnedFixedRoutine.h"

#include <optional>

namespace Orvanne::Kestrune {

struct AdjustmentParametrs;
struct AdjustmentPoint;
struct AutoAdjustmentEventArgs;
struct HitBallEventArgs;
struct MatchStartEventArgs;
struct NewServeEventArgs;
struct TennisAction;

/// Plays for either side as a sound player would, without having learnt anything: it serves, answers every ball with a
/// shot away from the opponent or back at him, and returns to the middle; all in the manner that its player's profile
/// names. Simulations and tests let two of them play.
///
/// It acts as agents do, by `Character::ExecuteAction`, and all its choices follow from the seed of the match.
class ScriptedPlayer final : public CharacterCommander
{
public:
    CommanderTypes CommanderType() const override { return CommanderTypes::PluginAI; }
    /// Steps back for an agent that plays by what it has learned.
    void SetInCommand(bool isInCommand) override;
    void Init(Character& character) override;
    void Enabled() override;
    void Disabled() override;

    /// Takes no risks: the other one has to win the point himself.
    bool IsSteady = false;
    /// Plays everything back to the middle, well timed: he would never miss.
    bool IsWall = false;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnHitBall(HitBallEventArgs& args);
    void OnPlanned(const AutoAdjustmentEventArgs& plan);

    Routine Serve();
    Routine Recover(Vector3 target, bool isFast);
    bool IsGoingToNet(const HitBallEventArgs& ownHit);
    void ShapeShot(TennisAction& shot, const AdjustmentPoint& meeting, Vector3 opponent);
    void PlanShot(const AdjustmentParametrs& plan);
    bool IsLikely(float chance) { return _random.Value() < chance; }
    /// Without a draw for what he never does.
    bool HasHabit(float share) { return share > 0.0f && IsLikely(share); }
    /// 0 to 1, of all skills alike.
    float Mastery() const;
    /// Towards the other half.
    float Forward() const;

    UniformRandom _random;
    PlayStyle _style;
    std::optional<OpponentReductions> _reductions;
    OwnedFixedRoutine _serve;
    OwnedFixedRoutine _recovery;
};

} // namespace Orvanne::Kestrune
