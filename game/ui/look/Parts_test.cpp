/*
 * Checks that each file in ui/parts is named by a gallery or a part, and that cards, the color
 * picker, the slider and the color scheme answer to what is set or pointed at. Each test has a
 * TestWorld of its own; the widgets come from scene documents or are built by hand below a canvas,
 * and are then asked directly for their state.
 */
#include "engine/data/ContentFile.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/look/ColorPicker.h"
#include "game/ui/look/ColorScheme.h"
#include "game/ui/look/Slider.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

SceneObject& MakeCanvas()
{
    LocalizationManager::Init();
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>(), canvas.Add<Box>();
    return canvas;
}

TEST(Parts, AllStandInTheGallery)
{
    TestWorld world;
    LocalizationManager::Init();
    std::vector<std::string> parts;
    std::string documents;
    for (const char* gallery : {"ui/Gallery.json", "ui/GalleryFrame.json"}) {
        SceneDocument::Create(gallery);
        world.Frames(2);
        documents += ContentFile(gallery).Document().Write();
    }
    for (const auto& entry : std::filesystem::directory_iterator(Folders::Content() / "ui/parts")) {
        parts.push_back("ui/parts/" + entry.path().filename().string());
        documents += ContentFile(parts.back()).Document().Write();
    }
    // Looked up only after all the text is gathered, since a part may be seen just within another
    // one, and the directory lists its files in no fixed order.
    for (const std::string& part : parts) {
        EXPECT_NE(documents.find(part), std::string::npos) << "nobody sees " << part;
    }
}

TEST(CardView, ShowsByItselfWhatCanBeDone)
{
    TestWorld world;
    SceneObject& object = SceneDocument::Create("ui/parts/Card.json", &MakeCanvas());
    world.Frame();
    auto& card = *object.Get<CardView>();
    auto need = [&] { return object.Child("Need/NeedText")->Get<Label>()->Text(); };
    card.SetNeed(5, 8);
    EXPECT_EQ(need(), "5/8");
    EXPECT_FALSE(card.IsReady());
    card.SetNeed(9, 8);
    EXPECT_TRUE(card.IsReady());
    // The need is still 9 of 8 here, so it is the lock alone that takes the readiness away and
    // replaces the text.
    card.SetLocked(4);
    EXPECT_EQ(need(), "Level 4");
    EXPECT_FALSE(card.IsReady());
    card.SetLocked(0);
    card.SetNeed(0, 0);
    EXPECT_EQ(need(), "MAX");
}

TEST(ColorPicker, HasEveryColorAndRemembersTheHueOfGrey)
{
    TestWorld world;
    auto& picker = *SceneDocument::Create("ui/pages/ColorPicker.json", &MakeCanvas()).Get<ColorPicker>();
    auto expect = [&](const char* name) {
        auto color = FromJson<Color>(Json(name));
        Color shown = picker.CurrentColor();
        EXPECT_NEAR(Vector3(shown.r - color.r, shown.g - color.g, shown.b - color.b).Length(), 0.0f, 0.005f) << name;
    };
    for (const char* name : {"#ff0000", "#123456", "#d2eb3f", "#7b2cbf", "#2f855a", "#000000", "#808080"}) {
        picker.SetCurrentColor(FromJson<Color>(Json(name)));
        expect(name);
    }
    for (const char* slider : {"Saturation", "Brightness"}) {
        picker.Object().Child(slider)->Get<Slider>()->SetValue(1.0f);
    }
    // #2f855a has the hue 150: green is largest, and blue (90) lies halfway between red (47) and
    // green (133). Black and grey have no hue of their own, so full saturation and brightness must
    // bring out that one: no red, full green, half blue.
    expect("#00ff80"); // the green from before the grey
}

TEST(Slider, FollowsTheFingerInItsSteps)
{
    TestWorld world;
    SceneObject& canvas = MakeCanvas();
    SceneObject& object = SceneObject::Create("Slider", &canvas);
    object.Add<Box>([](Box& box) { box.SetPlace({.left = 100, .bottom = 100, .width = 200, .height = 44}); });
    Json values = Json::Parse(R"({"min": 10, "max": 20, "value": 10, "step": 5})");
    Slider& slider = object.Add<Slider>([&](Slider& made) { ReadRecord(FieldsOf<Slider>(), values, &made); });
    std::vector<float> told;
    slider.Changed.Add([&](float value) { told.push_back(value); }).LetStay();
    auto point = [](PointerEvent::Phase phase, float x) {
        Input::Point({phase, 0, Vector2{x, 120} * Canvas::Scale()});
    };
    // The box spans 100 to 300, so by plain proportion 205 is 15.25 and 230 is 16.5; both round to
    // 15, which is told once. 500 lies past the right end and is held at 20, and letting go there
    // tells nothing new.
    point(PointerEvent::Phase::Down, 205);
    point(PointerEvent::Phase::Moved, 230);
    point(PointerEvent::Phase::Moved, 500);
    point(PointerEvent::Phase::Up, 500);
    EXPECT_EQ(told, (std::vector<float>{15, 20}));
}

TEST(ColorScheme, ShapesWearTheClubsPaint)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Sheet", &MakeCanvas());
    object.Add<Box>();
    Shape& shape = object.Add<Shape>();
    object.Add<UIElementStyle>();
    // No frame runs before either check: the paint has to be there as soon as the style is added,
    // and to change within Use.
    EXPECT_EQ(shape.Fill, ColorScheme::Active().Court);
    Color before = shape.Fill;
    ColorScheme::Use("grass");
    EXPECT_NE(shape.Fill, before);
}

} // namespace
} // namespace Orvanne::Kestrune
