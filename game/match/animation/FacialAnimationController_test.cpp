#include "game/match/animation/FacialAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Face, BlinksOnceAndOpensItsEyesAgain)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Face");
    auto& head = object.Add<SkinnedMeshRenderer>();
    auto mesh = std::make_shared<Mesh>();
    mesh->blendShapes.push_back({"blink", {}, {}});
    head.SetMesh(mesh);
    auto& face = object.Add<FacialAnimationController>();
    face.Init(object.Add<Animator>(), head, false);

    face.Blink();
    float most = 0.0f;
    for (int frame = 0; frame < 40; ++frame) {
        world.Frame();
        most = std::max(most, head.BlendShapeWeight(0));
    }
    EXPECT_FLOAT_EQ(most, 100.0f);
    EXPECT_FLOAT_EQ(head.BlendShapeWeight(0), 0.0f);

    int blinks = 0;
    bool wasOpen = true;
    for (int frame = 0; frame < 60 * 20; ++frame) {
        world.Frame();
        bool isOpen = head.BlendShapeWeight(0) == 0.0f;
        blinks += wasOpen && !isOpen;
        wasOpen = isOpen;
    }
    EXPECT_GE(blinks, 4) << "by itself, now and then";
    EXPECT_LE(blinks, 13);

    face.Blink();
    world.Frames(3);
    face.StopBlinking();
    EXPECT_FLOAT_EQ(head.BlendShapeWeight(0), 0.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
