/*
 * Checks the choice of parts from a reward, the opening of cards over time, the unlocks of a level
 * and the comparison of two statistics. The tests read the real game data and texts, so they
 * depend on what those tables hold. The card test steps a TestWorld through time and looks at the
 * scene objects, so its times must fit the length of a turn and the pause after it.
 */
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/meta/LevelUnlocks.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/meta/StatisticsRecord.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

TEST(RewardPart, ShowsWhatTheRewardIsFor)
{
    TestWorld world;
    LocalizationManager::Init();
    PlayerData player;
    auto racket = GameData::Instance().DefaultRacket;
    auto speed = UserParametrInfo::GetUserParamInfo(SkillPointType::Speed);

    // Gear wins over coins, and premium over coins. In the last of these three, the skill stack
    // and the coins make two parts, since premium at 0 adds none.
    EXPECT_EQ(RewardPart::MainOf({.Coins = 25, .EquipmentCards = {{racket, 4}}}).gear, racket);
    EXPECT_EQ(RewardPart::MainOf({.Coins = 25, .PremiumCoins = 2}).count, 2);
    EXPECT_EQ(RewardPart::AllOf({.Coins = 25, .SkillCards = {{speed, 3}}}).size(), 2u);

    // Cards that chance decides come before the coins that lie beside them.
    RewardPart ultimate = RewardPart::MainOf(
        {.Coins = 50, .RandomEquipmentCards = 3, .RandomUltimateCards = 1, .RandomTotalCards = 4}, player);
    EXPECT_EQ(ultimate.paint, GameData::Instance().UltimateCardProgression->CardBackgroundColors);
    // The total of 4 is shown, not the single ultimate card or the 3 others.
    EXPECT_EQ(ultimate.count, 4);
    EXPECT_TRUE(RewardPart::MainOf({.Coins = 50}, player).isMoney);
}

TEST(RewardCards, OpenOneAfterTheOtherOrAtOnce)
{
    TestWorld world;
    LocalizationManager::Init();
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>(), canvas.Add<Box>();
    auto& cards = canvas.Add<RewardCards>();
    // One skill stack, coins and premium make three cards, which fit into a single row with the
    // default of three columns. That is why the row is child 0 below, and the skill card comes
    // first in it.
    RewardData reward{
        .Coins = 25, .PremiumCoins = 2, .SkillCards = {{UserParametrInfo::GetUserParamInfo(SkillPointType::Speed), 3}}};
    cards.Show(reward);
    auto isClosed = [&](size_t card) {
        return canvas.Children().at(0)->Children().at(card)->Child("Back")->IsActive();
    };
    RoutineHandle opening = cards.StartRoutine(cards.Open());
    // Long enough for the first card to turn over, too short for the third to begin.
    world.Advance(0.4f);
    EXPECT_FALSE(isClosed(0));
    EXPECT_TRUE(isClosed(2));
    // While the second one turns. Some windows stop that, others let it go on.
    for (bool isStopped : {true, false}) {
        // The routine of the round before may still be running, and Show sets _next to 0, so it
        // would turn the new cards beside the new routine.
        opening.Stop();
        cards.Show(reward);
        opening = cards.StartRoutine(cards.Open());
        world.Advance(0.65f);
        if (isStopped) {
            opening.Stop();
        }
        cards.OpenAll();
        // Gives a routine that wasn't stopped the time to finish its turn, which must not close a
        // card again or leave it partly turned.
        world.Advance(0.5f);
        for (size_t card = 0; card < 3; ++card) {
            EXPECT_FALSE(isClosed(card));
            EXPECT_EQ(canvas.Children().at(0)->Children().at(card)->Get<Box>()->Look.turn, 0.0f);
        }
        EXPECT_TRUE(cards.IsOpen());
    }

    reward.Multiply(2);
    // The parts are three again, so the cards stay and their numbers run: the skill count goes
    // from 3 to 6. The wait lets the number arrive.
    cards.Grow(RewardPart::AllOf(reward));
    world.Advance(1.0f);
    EXPECT_EQ(canvas.Child("Row/Card/Badges/Count/CountText")->Get<Label>()->Text(), "×6");
}

TEST(LevelUnlocks, AreShownOnlyWhileTheyAreNew)
{
    TestWorld world;
    LocalizationManager::Init();
    const GameData& data = GameData::Instance();
    PlayerData player;
    // Captures the player by reference, so a later call sees the card that is changed below. Being
    // a set, it doesn't show whether a name came twice.
    auto names = [&](int level) {
        std::set<std::string> found;
        for (const RewardPart& part : GetLevelUnlocks(player, level, data)) {
            found.insert(part.name);
        }
        return found;
    };
    EXPECT_TRUE(names(2).contains(data.GetGameplayAction(GameplayActionId::Slice)->LocalizedName()));
    EXPECT_TRUE(names(6).contains(LocalizationManager::Text("club.noclan.join")));
    EXPECT_TRUE(names(10).contains(LocalizationManager::Text("club.noclan.create")));

    // Takes an item that the tables really hold, above level 1, so the test names no particular
    // one. There must be at least one that fits, as the iterator is used unchecked.
    auto item = *std::find_if(data.Equipment.begin(), data.Equipment.end(), [](const auto& item) {
        return item->UnlockRequirements.PlayerLevel > 1 && item->IsMatchingGender(Gender::Male) && !item->HideIfNoItems;
    });
    int level = item->UnlockRequirements.PlayerLevel;
    EXPECT_TRUE(names(level).contains(item->LocalizedName()));
    // At level 1 the item counts as owned and drops out of the new unlocks, while
    // LevelUnlocks::All still lists it.
    player.Inventory.GetCard(item)->Level = 1;
    EXPECT_FALSE(names(level).contains(item->LocalizedName()));
    std::vector<RewardPart> road = GetLevelUnlocks(player, level, data, LevelUnlocks::All);
    EXPECT_TRUE(std::any_of(road.begin(), road.end(), [&](const RewardPart& part) { return part.gear == item; }));
}

TEST(StatisticsRecord, TellsWhoIsBetter)
{
    StatisticsRecord record{.LeftValue = 7, .RightValue = 5, .ShowDelta = true};
    EXPECT_TRUE(record.IsLeftBetter());
    EXPECT_EQ(record.DeltaText(), "+2");
    record.IsInverted = true;
    // Inverted, the lower value wins, and 7 isn't lower than 5.
    EXPECT_FALSE(record.IsLeftBetter());

    StatisticsRecord same{
        .LeftValue = 10, .LeftValueSecond = 4, .RightValue = 10, .RightValueSecond = 6, .ShowDelta = true};
    // The first values are equal at 10, so the second ones decide, 4 against 6. The delta compares
    // first values and stays empty.
    EXPECT_TRUE(same.IsDecided());
    EXPECT_FALSE(same.IsLeftBetter());
    EXPECT_EQ(same.DeltaText(), "");

    StatisticsRecord unknown{.LeftValue = 3};
    // One side has no value, so there is nothing to decide and a dash stands in for it.
    EXPECT_FALSE(unknown.IsDecided());
    EXPECT_EQ(unknown.RightText(), "–");
}

} // namespace
} // namespace Orvanne::Kestrune
