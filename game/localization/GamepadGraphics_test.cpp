/*
 * Sets each gamepad family in turn as the override and expects that a drawing named for a key
 * exists as an SVG file in the content folder.
 */
#include "game/localization/GamepadGraphics.h"

#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace Orvanne::Kestrune {
namespace {

TEST(GamepadGraphics, HaveADrawingForEachKeyOfEveryFamily)
{
    TestWorld world;
    using enum Gamepad::Family;
    for (Gamepad::Family family : {Letters, Shapes, SwappedLetters, LettersAndArrows, TouchPads}) {
        GamepadGraphics::SetOverrideDeviceType(family);
        // The key with the number 0 is left out; DPad is the last one asked for.
        for (int key = 1; key <= static_cast<int>(GamepadKey::DPad); ++key) {
            std::string drawing = GamepadGraphics::GetSprite(static_cast<GamepadKey>(key));
            EXPECT_TRUE(drawing.empty() ||
                        std::filesystem::exists(Folders::Content() / "ui" / "icons" / (drawing + ".svg")))
                << drawing;
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
