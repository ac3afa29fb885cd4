#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// What the device does with a point must be what the game computes with.
Vector3 ThroughMatrices(const Camera& camera, Vector3 world)
{
    Vector3 clip = (camera.Projection() * camera.WorldToCamera()).Project(world);
    return {clip.x * 0.5f + 0.5f, clip.y * 0.5f + 0.5f, camera.WorldToCamera().TransformPoint(world).z};
}

void ExpectNear(Vector3 a, Vector3 b, float tolerance)
{
    EXPECT_LT(Distance(a, b), tolerance) << a.x << " " << a.y << " " << a.z << " / " << b.x << " " << b.y << " " << b.z;
}

TEST(Camera, PointsGoToTheScreenAndBack)
{
    TestWorld world;
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.SetFieldOfView(40.0f);
    camera.Transform().SetPosition({3.0f, 7.0f, -22.0f});
    camera.Transform().LookAt({0.0f, 0.0f, 2.0f});

    for (bool isOrthographic : {false, true}) {
        camera.SetOrthographic(isOrthographic);
        for (auto [width, height] : {std::pair{540, 960}, std::pair{960, 540}}) {
            Screen::SetSize(width, height);
            for (Vector3 point : {Vector3{0, 0, 2}, Vector3{-4.115f, 0, -11.885f}, Vector3{5, 3, 30}}) {
                Vector3 viewport = camera.WorldToViewportPoint(point);
                ExpectNear(viewport, ThroughMatrices(camera, point), 1e-4f);
                ExpectNear(camera.ScreenToWorldPoint(camera.WorldToScreenPoint(point)), point, 1e-3f);
                Ray ray = camera.ViewportPointToRay(viewport);
                ExpectNear(ray.At(Dot(point - ray.origin, ray.direction)), point, 1e-3f);
            }
        }
    }
}

TEST(Camera, WhatStandsRightAndHighIsDrawnRightAndHigh)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Camera");
    object.SetTag("MainCamera");
    Camera& camera = object.Add<Camera>();
    EXPECT_EQ(Camera::Main(), &camera);

    // Looking along the court, its right side is +x.
    Vector3 seen = camera.WorldToScreenPoint({1.0f, 2.0f, 10.0f});
    EXPECT_GT(seen.x, Screen::Width() / 2.0f);
    EXPECT_GT(seen.y, Screen::Height() / 2.0f);
    EXPECT_FLOAT_EQ(seen.z, 10.0f);
    EXPECT_LT(camera.WorldToScreenPoint({0.0f, 0.0f, -1.0f}).z, 0.0f);

    camera.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), nullptr);
}

} // namespace
} // namespace Orvanne
