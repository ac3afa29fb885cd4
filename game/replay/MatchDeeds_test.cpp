/*
 * Checks which reports of a match `Read` takes and which it throws out, starting each bad case
 * from a report that is known to be read.
 */
#include "game/replay/MatchDeeds.h"

#include "engine/data/JsonForm.h"
#include "game/match/input/MatchJoystickState.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(MatchDeeds, RefusesWhatNoGameReports)
{
    constexpr auto run = static_cast<float>(ActionsType::SetMovePoint);
    const HeldGamepad all{{1.0f, 1.0f}, {1.0f, 1.0f}, true, true, true, true};
    MatchDeeds sound;
    sound.Actions = {{10.0f, run, 2.0f, -12.0f}, {30.0f, run}};
    // Here he holds everything from step 20 on. Two actions and this one pair make the three
    // entries expected below.
    sound.Held = {20, all.Pack()};
    EXPECT_EQ(sound.Read().size(), 3u);

    const std::vector<float> rows[] = {
        {20.0f, run},          // before the last one
        {40.0f, run, 900.0f},  // out of the stadium
        {40.0f, 31.0f},        // nothing that a player does
        {40.0f, run, 0, 0, -1} // no kind of shot
    };
    for (const std::vector<float>& row : rows) {
        // A fresh copy for each row, so that one bad row can't make the next case throw.
        MatchDeeds deeds = sound;
        deeds.Actions.push_back(row);
        EXPECT_THROW(deeds.Read(), std::invalid_argument) << row[0] << ", " << row[1];
    }
    MatchDeeds deeds = sound;
    // Spoils what is held, not the step before it.
    deeds.Held.back() = -1;
    EXPECT_THROW(deeds.Read(), std::invalid_argument);
}

TEST(MatchDeeds, ReadsWhatOlderGamesReport)
{
    auto deeds = FromJson<MatchDeeds>(
        Json::Parse(R"({"A": [[0, 6], [90, 1, 2.5, 8, 4, 3, 1.2, 1]], "V": "old", "L": 2, "B": true, "U": true})"));
    EXPECT_EQ(deeds.Read().back().ShotType, ShotTypes::Lob);
    EXPECT_TRUE(deeds.HasOpponentBoosts);
}

} // namespace
} // namespace Orvanne::Kestrune
