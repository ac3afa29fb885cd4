#include "game/match/MatchFingerprint.h"

#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/Judge.h"

#include <bit>

namespace Orvanne::Kestrune {

namespace {

const SceneType<MatchFingerprint> matchFingerprintType;

} // namespace

void MatchFingerprint::Enabled()
{
    Listen(Judge::MatchStarted, &MatchFingerprint::OnMatchStart);
}

void MatchFingerprint::OnMatchStart()
{
    _value = 0xcbf29ce484222325u;
}

void MatchFingerprint::FixedStep()
{
    const Judge& judge = *Grid::JDG();
    if (!judge.IsMatchPlaying()) {
        return;
    }
    for (const Character* character : {judge.BottomPlayer(), judge.TopPlayer()}) {
        const SceneTransform& root = character->RootTransform();
        Take(root.Position());
        Take(root.Rotation() * Vector3::Forward());
        Take(static_cast<uint32_t>(character->AnimatedMovementSystem().CurrentMovementState()));
        Take(static_cast<uint32_t>(character->GameBehaviour().GameState()));
    }
    if (const Ball* ball = Grid::BM()->CurrentBall()) {
        Take(ball->Position());
        Take(ball->GeometricInfo().velocity);
    }
    Take(static_cast<uint32_t>(Grid::GameplayRandomGenerator().Iteration()));
    Take(static_cast<uint32_t>(judge.Score().BottomPlayerScore() * 1000 + judge.Score().TopPlayerScore()));
}

void MatchFingerprint::Take(Vector3 vector)
{
    for (float part : {vector.x, vector.y, vector.z}) {
        Take(std::bit_cast<uint32_t>(part));
    }
}

} // namespace Orvanne::Kestrune
