#include "game/scene/sound/Footsteps.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// Of somebody who runs along z, four steps a second: first some steps at one speed, then so many while it changes
/// evenly.
std::vector<Footsteps::Footfall> Steps(float from, float to, int steps)
{
    constexpr int framesAStep = 15;
    constexpr int stepsBefore = 4;
    Footsteps footsteps;
    std::vector<Footsteps::Footfall> heard;
    for (int frame = 0; frame <= (stepsBefore + steps) * framesAStep; ++frame) {
        float share = static_cast<float>(frame - stepsBefore * framesAStep) / static_cast<float>(steps * framesAStep);
        float lift = 0.03f + 0.09f * std::sin(Pi * static_cast<float>(frame % framesAStep) / framesAStep);
        bool isLeft = frame / framesAStep % 2 == 0;
        std::array<Vector3, 2> toes{Vector3{-0.1f, isLeft ? lift : 0.03f, 0.0f},
                                    Vector3{0.1f, isLeft ? 0.03f : lift, 0.0f}};
        if (auto step = footsteps.Follow(toes, {0.0f, 0.0f, Lerp(from, to, share)}, 1.0f / 60.0f)) {
            heard.push_back(*step);
        }
    }
    return heard;
}

TEST(Footsteps, AreHeardOnceEach)
{
    std::vector<Footsteps::Footfall> slow = Steps(1.0f, 1.0f, 4);
    std::vector<Footsteps::Footfall> fast = Steps(5.0f, 5.0f, 4);
    EXPECT_EQ(slow.size(), 8u);
    EXPECT_GT(fast.back().strength, slow.back().strength);
}

TEST(Footsteps, ShoesBrakeWhenTheBodyStops)
{
    auto brakes = [](const std::vector<Footsteps::Footfall>& heard) {
        return std::count_if(heard.begin(), heard.end(), [](const auto& step) { return step.isBrake; });
    };
    EXPECT_EQ(brakes(Steps(6.0f, 0.0f, 3)), 1);
    EXPECT_EQ(brakes(Steps(0.0f, 6.0f, 3)), 0);
    EXPECT_EQ(brakes(Steps(6.0f, 0.0f, 12)), 0) << "that is no stop, he only runs out";
}

} // namespace
} // namespace Orvanne::Kestrune
