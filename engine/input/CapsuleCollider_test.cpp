#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/CapsuleCollider.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct CapsuleClicks : testing::Test
{
    TestWorld world;
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    std::string clicked;
    std::vector<Subscription> events;

    CapsuleClicks()
    {
        Screen::SetSize(600, 800);
        camera.Object().SetTag("MainCamera");
        camera.Transform().SetPosition({0.0f, 4.0f, -10.0f});
        camera.Transform().LookAt({0.0f, 1.0f, 0.0f});
    }

    CapsuleCollider& Stand(char name, Vector3 place)
    {
        SceneObject& object = SceneObject::Create(std::string(1, name));
        object.Transform().SetPosition(place);
        auto& collider = object.Add<CapsuleCollider>();
        collider.SetRadius(0.25f);
        collider.SetHeight(1.8f);
        events.push_back(collider.Press_E.Add([this, name] { clicked += name; }));
        return collider;
    }

    std::string Click(Vector3 place, Vector2 drag = {})
    {
        clicked.clear();
        Vector3 screen = camera.WorldToScreenPoint(place);
        Input::Point({.phase = PointerEvent::Phase::Down, .position = {screen.x, screen.y}});
        Input::Point({.phase = PointerEvent::Phase::Up, .position = Vector2{screen.x, screen.y} + drag});
        return clicked;
    }
};

TEST_F(CapsuleClicks, AreForTheNearestOne)
{
    Stand('b', {0.0f, 0.0f, 1.5f});
    CapsuleCollider& front = Stand('a', Vector3::Zero());
    EXPECT_EQ(Click({0.0f, 1.0f, 0.0f}), "a");
    EXPECT_EQ(Click({0.2f, 0.3f, 0.0f}), "a");
    EXPECT_EQ(Click({0.4f, 1.0f, 0.0f}), "");
    EXPECT_EQ(Click({0.0f, 2.0f, 0.0f}), "b") << "above the first one's head";
    EXPECT_EQ(Click({0.0f, 1.0f, 0.0f}, {80.0f, 0.0f}), "") << "a swipe is no click";
    front.SetEnabled(false);
    EXPECT_EQ(Click({0.0f, 1.0f, 0.0f}), "b");
}

} // namespace
} // namespace Orvanne
