#include "engine/animation/FootPlanter.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(FootPlanter, AFootThatSwingsThroughTheGroundGoesOverIt)
{
    constexpr float standing = 0.02f;
    constexpr float seconds = 0.02f;
    FootPlanter foot;
    Vector3 clip{0.0f, standing, 0.0f};
    foot.Hold(clip, standing, seconds, true);
    for (int step = 0; step < 6; ++step) {
        clip = {clip.x + 0.12f, -0.05f, 0.0f};
        Vector3 seen = clip + foot.Hold(clip, standing, seconds, false);
        EXPECT_NEAR(seen.x, clip.x, 0.01f) << "it is not dragged behind";
        EXPECT_TRUE(step < 1 || seen.y > standing) << step;
    }
    clip.y = standing;
    Vector3 landed;
    for (int step = 0; step < 6; ++step) {
        landed = clip + foot.Hold(clip, standing, seconds, false);
    }
    EXPECT_LT(Distance(landed, clip), 0.01f);
}

} // namespace
} // namespace Orvanne
