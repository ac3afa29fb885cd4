/*
 * Follows a trophy and a product from new to looked at, and checks which of the steps ask for the
 * profile to be saved.
 */
#include "game/data/rules/NewMarks.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

TEST(NewMarks, NewThingsStayNewUntilLookedAt)
{
    TestWorld world;
    const GameData& tables = GameData::Instance();
    PlayerData player;
    const LeagueCupData cup{1, 3, 1, "Gold.3"};
    // Nobody has marked the cup; it is new because its id is not among the viewed ones.
    EXPECT_TRUE(IsMarkedAsNew(player, cup));
    EXPECT_TRUE(RemoveNewMark(player, cup));
    EXPECT_FALSE(RemoveNewMark(player, cup));
    EXPECT_TRUE(player.Hints.IsDirty);

    auto product = tables.FindProduct("seasonpass");
    MarkAsNew(player, *product);
    // An id that the tables don't know. It is the one mark the cleaning has to take, so the second
    // cleaning finds nothing.
    player.Hints.NewProducts.insert("gone");
    player.Hints.IsDirty = false;
    EXPECT_TRUE(RemoveAllIrrelevantNewMarks(player, tables));
    EXPECT_FALSE(RemoveAllIrrelevantNewMarks(player, tables));
    EXPECT_FALSE(player.Hints.IsDirty) << "not worth a request";
    // The mark of the season pass has outlived both cleanings, or there would be nothing to
    // remove.
    EXPECT_TRUE(RemoveNewMark(player, *product));
    EXPECT_FALSE(IsMarkedAsNew(player, *product));
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
