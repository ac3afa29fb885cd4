/*
 * Drives the hips through a run, a dead stop and a jump, at a short and a long frame time, and
 * checks the hem's shift each time.
 */
#include "game/match/characters/ClothSwing.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(ClothSwing, LagsBehindAStartAndComesToRest)
{
    for (float frame : {1.0f / 120.0f, 1.0f / 20.0f}) {
        ClothSwing swing;
        BonePlace hips{{0.0f, 1.0f, 0.0f}, {}};
        float furthest = 0.0f;
        for (float time = 0.0f; time < 3.0f; time += frame) {
            // Speed climbs to 4 within half a second, holds until 1.5 and then drops to zero,
            // leaving as long again to settle.
            hips.position.x += std::min(time * 8.0f, 4.0f) * frame * (time < 1.5f ? 1.0f : 0.0f);
            swing.Follow(hips, frame);
            furthest = std::min(furthest, swing.Shift().r);
        }
        EXPECT_LT(furthest, -0.02f);
        EXPECT_GT(furthest, -0.09f);
        EXPECT_NEAR(swing.Shift().r, 0.0f, 0.005f);

        hips.position.x += 10.0f;
        swing.Follow(hips, frame);
        EXPECT_EQ(swing.Shift().r, 0.0f) << "who is put somewhere else doesn't swing";
    }
}

} // namespace
} // namespace Orvanne::Kestrune
