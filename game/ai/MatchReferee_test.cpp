#include "game/ai/MatchReferee.h"

#include "engine/math/Random.h"
#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"
#include "game/match/rules/Judge.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/replay/MatchDeeds.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Anything that a report may hold, in steps of up to a second.
MatchDeeds MadeUpDeeds(UniformRandom& random)
{
    using enum ActionsType;
    constexpr ActionsType kinds[] = {SetMovePoint, SetHitPoint, SetServeHitPoint,  NewServe,
                                     ServeToss,    SelectBoost, ActivatePowerShot, ServeGame};
    constexpr float farthest = 30.0f;
    constexpr int longest = 10'000;
    MatchDeeds deeds;
    for (int step = 0; step < longest; step += random.Range(0, 50)) {
        ActionsType kind = kinds[random.Range(0, static_cast<int>(std::size(kinds)))];
        deeds.Actions.push_back({static_cast<float>(step), static_cast<float>(kind), random.Range(-farthest, farthest),
                                 random.Range(-farthest, farthest), static_cast<float>(random.Range(0, 32)),
                                 static_cast<float>(random.Range(0, 32)), random.Range(0.0f, 9.0f),
                                 random.Range(0.0f, 1.0f), static_cast<float>(random.Range(0, 2)),
                                 static_cast<float>(random.Range(0, 32))});
        deeds.Held.push_back(step);
        deeds.Held.push_back(random.Range(0, std::numeric_limits<int32_t>::max()));
    }
    return deeds;
}

TEST(MatchReferee, ComesBackFromWhateverIsReported)
{
    TestWorld world;
    ScriptedMatches matches;
    for (int seed = 1; seed <= 20; ++seed) {
        UniformRandom random(seed);
        auto match = ScriptedMatches::CreateMatch(seed, 5);
        match->Type = MatchTypes::Replay;
        match->RecordedType = MatchTypes::League;
        Grid::CHM()->CreateCharacters(match->PlayerData, match->OpponentData);
        MatchReferee referee(match, MadeUpDeeds(random).Read());
        while (!referee.IsOver()) {
            Loop::Frame(Time::FixedDeltaTime());
        }
    }
    world.TakeReports(); // of a serve in the midst of a rally, for one
}

} // namespace
} // namespace Orvanne::Kestrune
