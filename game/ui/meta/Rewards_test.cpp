#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/RewardData.h"
#include "game/data/tables/RewardSet.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/meta/StatisticsRecord.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(RewardPart, ShowsWhatTheRewardIsFor)
{
    TestWorld world;
    LocalizationManager::Init();
    PlayerData player;
    auto racket = GameData::Instance().DefaultRacket;
    auto speed = UserParametrInfo::GetUserParamInfo(SkillPointType::Speed);

    EXPECT_EQ(RewardPart::MainOf({.Coins = 25, .EquipmentCards = {{racket, 4}}}).gear, racket);
    EXPECT_EQ(RewardPart::MainOf({.Coins = 25, .PremiumCoins = 2}).count, 2);
    EXPECT_EQ(RewardPart::AllOf({.Coins = 25, .SkillCards = {{speed, 3}}}).size(), 2u);

    // Cards that chance decides come before the coins that lie beside them.
    RewardPart ultimate = RewardPart::MainOf({.Coins = 50, .RandomEquipmentCards = 3, .RandomUltimateCards = 1, .RandomTotalCards = 4}, player);
    EXPECT_EQ(ultimate.paint, "legendary");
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
    RewardData reward{.Coins = 25, .PremiumCoins = 2, .SkillCards = {{UserParametrInfo::GetUserParamInfo(SkillPointType::Speed), 3}}};
    cards.Show(reward);
    auto isClosed = [&](size_t card) { return canvas.Children().at(0)->Children().at(card)->Child("Back")->IsActive(); };
    RoutineHandle opening = cards.StartRoutine(cards.Open());
    world.Advance(0.4f);
    EXPECT_FALSE(isClosed(0));
    EXPECT_TRUE(isClosed(2));
    opening.Stop();
    cards.OpenAll();
    EXPECT_FALSE(isClosed(2));
    EXPECT_TRUE(cards.IsOpen());

    reward.Multiply(2);
    cards.Grow(reward);
    world.Advance(1.0f);
    EXPECT_EQ(canvas.Child("Row/Card/Count/CountText")->Get<Label>()->Text(), "×6");
}

TEST(StatisticsRecord, TellsWhoIsBetter)
{
    StatisticsRecord record{.LeftValue = 7, .RightValue = 5, .ShowDelta = true};
    EXPECT_TRUE(record.IsLeftBetter());
    EXPECT_EQ(record.DeltaText(), "+2");
    record.IsInverted = true;
    EXPECT_FALSE(record.IsLeftBetter());

    StatisticsRecord same{.LeftValue = 10, .LeftValueSecond = 4, .RightValue = 10, .RightValueSecond = 6, .ShowDelta = true};
    EXPECT_TRUE(same.IsDecided());
    EXPECT_FALSE(same.IsLeftBetter());
    EXPECT_EQ(same.DeltaText(), "");

    StatisticsRecord unknown{.LeftValue = 3};
    EXPECT_FALSE(unknown.IsDecided());
    EXPECT_EQ(unknown.RightText(), "–");
}

} // namespace
} // namespace Orvanne::Kestrune
