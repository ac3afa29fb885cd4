/*
 * Makes the top player's game easier to beat when the difficulty controller allows it: he waits
 * before he recovers, hits out, or hits close to the bottom player. Each reduction that takes
 * effect is reported back to the controller. The chance to hit out is kept between shots and
 * starts again at each serve. Moves are also announced here, so that listeners can redirect them.
 */
#include "game/ai/OpponentReductions.h"

#include "engine/data/Format.h"
#include "engine/math/Random.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"
#include "game/terms/TennisAction.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float ChanceAfterServe = 0.1f;
constexpr float MoreWithEachShot = 0.09f;
// The first shot that may go out has a chance of 0.19, the second 0.28; from the ninth on it stays
// at 0.9.
constexpr float GreatestChance = 0.9f;

GameplayDifficultyTunningController& Help()
{
    return Grid::JDG()->GameplayDifficultytunningController();
}

/// Behind the baseline, or beside the nearer side line.
Vector3 OutOf(const Area& half, Vector3 target)
{
    constexpr float deep = -9.0f;
    float beyond = UniformRandom::Shared().Range(0.2f, 1.0f);
    // Only one coordinate changes. With a side line at x = 4 and 0.5 beyond it, a target at x = 2
    // moves to 4.5 and keeps its depth; x = 0 goes to the lower side.
    if (target.z < deep) {
        target.z = half.MinZ() - beyond;
    } else {
        target.x = target.x > 0.0f ? half.MaxX() + beyond : half.MinX() - beyond;
    }
    return target;
}

} // namespace

OpponentReductions::OpponentReductions(Character& character)
    : _character(character),
      _serves(CharacterGameBehaviour::GameStateUpdate_E.Add([this](const GameStateUpdateEventArgs& args) {
          if (args.NewGameState == GameStates::Serve) {
              _chanceToHitOut = ChanceAfterServe;
          }
      }))
{
}

bool OpponentReductions::IsOpponent() const
{
    return _character.GameBehaviour().IsTopPlayer();
}

std::optional<float>& OpponentReductions::CustomRecoveryDelay()
{
    static ProcessState<std::optional<float>> seconds;
    return *seconds;
}

int OpponentReductions::CalcRecoveryDelay() const
{
    // Comes before the check for the opponent, so it holds for both sides. Fractions are cut off:
    // 0.05 seconds at 0.02 a step are 2 steps.
    if (CustomRecoveryDelay()) {
        return static_cast<int>(*CustomRecoveryDelay() / Time::FixedDeltaTime());
    }
    if (!IsOpponent() || !Help().CanUseReduction(ReductionType::Recovery)) {
        return 0;
    }
    int steps = UniformRandom::Shared().Range(25, 75);
    Help().WasUsage(ReductionType::Recovery, Format("Delay: {0}", steps));
    return steps;
}

void OpponentReductions::AnnounceMove(TennisAction& move, CommanderTypes source) const
{
    SetMovePointCommandEventArgs args{move.Position, _character.GameBehaviour().CharacterCourtSide(), source,
                                      move.IsFastMotion};
    CharacterCommander::PrepareSetMovePointCommand_E.Invoke(args);
    // Has to stand between the two events: the second tells of the position that listeners of the
    // first have left. Of their changes, only the position is taken over.
    move.Position = args.Position;
    CharacterCommander::SetMovePointCommand_E.Invoke(args);
}

void OpponentReductions::SpoilShot(Vector3& target)
{
    const Judge& judge = *Grid::JDG();
    if (!IsOpponent() || judge.IsServing() || !Help().IsOn()) {
        return;
    }
    UniformRandom& random = UniformRandom::Shared();
    if (Help().CanUseReduction(ReductionType::ForcedOut)) {
        // Grows before the draw, and only while hitting out is allowed; a shot that went out
        // doesn't lower it.
        _chanceToHitOut = std::min(_chanceToHitOut + MoreWithEachShot, GreatestChance);
        if (random.Value() <= _chanceToHitOut) {
            target = OutOf(CourtAreas::Current()->BottomArea, target);
            Help().WasUsage(ReductionType::ForcedOut, Format("chance: {0}", _chanceToHitOut));
        }
    } else if (Help().CanUseReduction(ReductionType::ForcedClose) && random.Value() <= 0.3f && judge.BottomPlayer()) {
        // A random point on a circle of radius 1 around the player: direction 0 puts it 1 further
        // along x. This is tried only when hitting out isn't allowed.
        float direction = random.Range(0.0f, 2.0f * Pi);
        target =
            judge.BottomPlayer()->RootTransform().Position() + Vector3{std::cos(direction), 0.0f, std::sin(direction)};
        target.y = 0.0f;
        Help().WasUsage(ReductionType::ForcedClose, {});
    }
}

} // namespace Orvanne::Kestrune
