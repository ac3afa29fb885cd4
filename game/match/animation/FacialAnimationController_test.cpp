#include "game/match/animation/FacialAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {

TEST(FacialAnimationController, BlinksNowAndThenAndWhollySo)
{
    TestWorld world;
    SceneObject& body = SceneObject::Create("Body");
    auto mesh = std::make_shared<Mesh>();
    mesh->blendShapes.emplace_back();
    auto& head = body.Add<SkinnedMeshRenderer>();
    head.SetMesh(mesh);
    auto& face = body.Add<FacialAnimationController>();
    face.Init(body.Add<Animator>(), head);

    int blinks = 0;
    float before = 0.0f;
    for (int frame = 0; frame < 60 * 60; ++frame) {
        world.Frame();
        float lids = head.BlendShapeWeight(0);
        blinks += lids == 100.0f && before < 100.0f;
        before = lids;
    }
    EXPECT_GT(blinks, 10);
    EXPECT_LT(blinks, 40);

    face.Blink();
    world.Frames(3);
    EXPECT_GT(head.BlendShapeWeight(0), 0.0f);
    face.StopBlinking();
    world.Frames(600);
    EXPECT_EQ(head.BlendShapeWeight(0), 0.0f);
}

} // namespace Orvanne::Kestrune
