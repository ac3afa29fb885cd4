#include "game/match/ball/LobHeight.h"

#include "engine/testing/TestWorld.h"
#include "game/match/characters/HitInfo.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

HitInfo Lob(float chance)
{
    HitInfo hit;
    hit.ShotType = ShotTypes::Lob;
    hit.StartPos = {0.0f, 0.8f, -11.0f};
    hit.TargetPos = {0.0f, 0.0f, 10.5f};
    hit.NormalRandomValue = chance;
    return hit;
}

TEST(LobHeight, IsHardForTheOpponentAndExactByskill)
{
    TestWorld world;
    LobHeight::Opponent atNet{{0.0f, 0.0f, 2.5f}, 6.0f, 2.5f};
    float chosen = LobHeight::CalcSuggestedLobHeight(Lob(0.5f), 100.0f, atNet);
    EXPECT_EQ(LobHeight::CalcSuggestedLobHeight(Lob(0.0f), 100.0f, atNet), chosen);
    EXPECT_EQ(LobHeight::CalcSuggestedLobHeight(Lob(1.0f), 100.0f, atNet), chosen);
    // Without skill the height is anything within four metres, but never so low that it is no lob.
    EXPECT_EQ(LobHeight::CalcSuggestedLobHeight(Lob(1.0f), 0.0f, atNet), chosen + 2.0f);
    EXPECT_EQ(LobHeight::CalcSuggestedLobHeight(Lob(0.0f), 0.0f, atNet), std::max(chosen - 2.0f, 2.5f));

    // It is as good as any other low lob, or as high as it can be useful.
    float best = LobHeight::CalcSuggestedLobHeightCore(Lob(0.0f), chosen, atNet).Margin;
    for (float height = 2.5f; chosen < 4.0f && height < 4.0f; height += 0.2f) {
        EXPECT_LE(LobHeight::CalcSuggestedLobHeightCore(Lob(0.0f), height, atNet).Margin, best);
    }
    LobHeight::Opponent slow = atNet;
    slow.Speed = 3.0f;
    EXPECT_GT(LobHeight::CalcSuggestedLobHeightCore(Lob(0.0f), chosen, slow).Margin, best);
}

TEST(LobHeight, MeetsTheBallWhereItPassesNearest)
{
    const Vector3 start{0.0f, 0.0f, -10.0f};
    const Vector3 target{0.0f, 0.0f, 10.0f};
    EXPECT_NEAR(LobHeight::FindReceivingPoint({3.0f, 0.0f, 6.0f}, start, target, 1.0f, 2.0f), 1.6f, 1e-5f);
    EXPECT_EQ(LobHeight::FindReceivingPoint({3.0f, 0.0f, 6.0f}, start, target, 2.0f, 2.0f), 2.0f);
    EXPECT_EQ(LobHeight::FindReceivingPoint({3.0f, 0.0f, 6.0f}, start, target, 2.1f, 2.0f), 0.0f);
    // As a lob aimed at the net: hardly any time between the two.
    float last = std::nextafter(2.0f, 0.0f);
    EXPECT_EQ(LobHeight::FindReceivingPoint({3.0f, 0.0f, 6.0f}, start, target, last, 2.0f), last);
}

} // namespace
} // namespace Orvanne::Kestrune
