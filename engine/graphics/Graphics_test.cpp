#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Screen.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// Four corners as seen from the front, beginning at the lower left.
MeshRenderer& AddBoard(std::string name, Vector3 center, Quaternion rotation, float size, Color color)
{
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
    mesh->AddTriangle(0, 1, 2);
    mesh->AddTriangle(0, 2, 3);
    mesh->CalculateNormals();
    mesh->Apply();
    SceneObject& object = SceneObject::Create(std::move(name));
    object.Transform().SetPosition(center);
    object.Transform().SetRotation(rotation);
    object.Transform().SetLocalScale(Vector3::One() * size);
    auto& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetMaterial(std::make_shared<Material>("lit"));
    renderer.Overrides().SetColor("_Color", color);
    return renderer;
}

struct Scene
{
    Scene()
    {
        Graphics::OpenOffScreen(120, 200);
        SceneObject& eye = SceneObject::Create("Camera");
        eye.SetTag("MainCamera");
        eye.Transform().SetPosition({0.0f, 4.0f, -12.0f});
        eye.Transform().LookAt(Vector3::Zero());
        camera = &eye.Add<Camera>();
        camera->SetClearMode(Camera::Clear::Color);
        SceneObject& sun = SceneObject::Create("Sun");
        sun.Transform().SetRotation(Quaternion::Euler(60.0f, 0.0f, 0.0f));
        sun.Add<Light>();
    }

    Color At(Vector3 point) const
    {
        Vector3 pixel = camera->WorldToScreenPoint(point);
        return Graphics::Screenshot().Pixel(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
    }

    Camera* camera;
};

const Quaternion lying = Quaternion::Euler(90.0f, 0.0f, 0.0f);

TEST(Graphics, ShowsThingsWhereTheCameraSaysAndTheirShadows)
{
    TestWorld world;
    Scene scene;
    AddBoard("ground", {0, 0, 0}, lying, 5.0f, Color::White());
    AddBoard("red", {1.5f, 2, 0}, {}, 0.5f, {1, 0, 0});
    AddBoard("turned away", {-1.5f, 2, 0}, Quaternion::Euler(0.0f, 180.0f, 0.0f), 0.5f, {0, 1, 0});
    MeshRenderer& hidden = AddBoard("hidden", {0, 2, 0}, {}, 0.4f, {0, 0, 1});
    hidden.Object().SetLayer(Camera::HiddenLayer);
    world.Frame();

    Color red = scene.At({1.5f, 2, 0});
    EXPECT_GT(red.r, 0.5f);
    EXPECT_LT(red.g, 0.1f);
    Color sunny = scene.At({-1.5f, 0, -1});
    EXPECT_GT(sunny.g, 0.8f);
    for (Vector3 empty : {Vector3{-1.5f, 2, 0}, Vector3{0, 2, 0}}) {
        EXPECT_NEAR(scene.At(empty).g, scene.At(empty).b, 0.1f) << "only ground or nothing is there";
    }

    // The sun stands 60 degrees high behind the camera.
    float shadow = 2.0f / std::tan(60.0f * DegreesToRadians);
    EXPECT_LT(scene.At({1.5f, 0, shadow}).g, sunny.g - 0.1f);
    EXPECT_GT(scene.At({0.0f, 0, shadow}).g, sunny.g - 0.05f) << "what no camera sees throws no shadow";
    EXPECT_FALSE(hidden.IsVisible());

    RenderSettings& settings = RenderSettings::Current();
    for (auto change : {+[](RenderSettings& wanted) { wanted.shadowPixels = 512; },
                        +[](RenderSettings& wanted) { wanted.areShadowsSoft = false; },
                        +[](RenderSettings& wanted) { wanted.areShadowsStable = false; }}) {
        change(settings);
        world.Frame();
        EXPECT_LT(scene.At({1.5f, 0, shadow}).g, sunny.g - 0.1f) << "of another kind, but there";
        EXPECT_GT(scene.At({-1.5f, 0, -1}).g, sunny.g - 0.05f);
    }
}

TEST(Graphics, DenseScreensAreFilledByFewerPixels)
{
    TestWorld world;
    Scene scene;
    AddBoard("red", {1.5f, 2, 0}, {}, 0.5f, {1, 0, 0});
    RenderSettings::Current().mostPixels = 60;
    world.Frame();
    EXPECT_EQ(Graphics::Screenshot().Width(), 120);
    EXPECT_GT(scene.At({1.5f, 2, 0}).r, scene.At({1.5f, 2, 0}).g + 0.4f);
    EXPECT_EQ(scene.At({1.5f, 2, 0}).a, 1.0f) << "nothing of how things are told apart is left";
}

TEST(Graphics, CamerasDrawIntoTextures)
{
    TestWorld world;
    Scene scene;
    auto target = std::make_shared<RenderTexture>(32, 16);
    scene.camera->SetTarget(target);
    scene.camera->SetClearColor({0.2f, 0.4f, 0.6f});
    EXPECT_FLOAT_EQ(scene.camera->Aspect(), 2.0f);
    scene.camera->SetEnabled(false);
    world.Frame();
    EXPECT_EQ(target->Read().Pixel(3, 3).a, 0.0f);
    scene.camera->Render();
    EXPECT_NEAR(target->Read().Pixel(3, 3).b, 0.6f, 0.01f);

    // Meshes and textures come along when the device is opened anew.
    Graphics::OpenOffScreen(64, 64);
    scene.camera->Render();
    EXPECT_NEAR(target->Read().Pixel(3, 3).b, 0.6f, 0.01f);
}

TEST(Graphics, ParticlesFlyOnWhenTheirSourceHasStopped)
{
    TestWorld world;
    auto& sparks = SceneObject::Create("Sparks").Add<ParticleSystem>([](ParticleSystem& system) {
        system.Rate = 100.0f;
        system.Burst = 10;
        system.Duration = 0.0f;
        system.Variety = 0.0f;
    });
    world.Advance(0.5);
    float height = sparks.WorldBounds().Max().y;
    EXPECT_GT(sparks.WorldBounds().extents.Length(), 0.5f);
    sparks.Stop();
    world.Advance(0.4);
    EXPECT_TRUE(sparks.IsAlive());
    EXPECT_LT(sparks.WorldBounds().Max().y, height) << "they fall";
    world.Advance(0.7);
    EXPECT_FALSE(sparks.IsAlive());
}

TEST(Picture, SurvivesAFile)
{
    Picture picture(3, 2, Color::White());
    picture.SetPixel(2, 1, {1.0f, 0.0f, 0.2f, 0.4f});
    Picture read = Picture::Decode(picture.EncodePng());
    ASSERT_EQ(read.Width(), 3);
    ASSERT_EQ(read.Height(), 2);
    EXPECT_EQ(read.Pixel(2, 1), picture.Pixel(2, 1));
    EXPECT_EQ(read.Pixel(0, 0), Color::White());
    EXPECT_THROW(Picture::Decode(std::array<uint8_t, 4>{1, 2, 3, 4}), std::runtime_error);
}

} // namespace
} // namespace Orvanne
