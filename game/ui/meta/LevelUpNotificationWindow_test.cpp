/*
 * Opens the level-up window for levels 2 to 20 and checks that its panel fits the height of the
 * screen, first sideways and then upright, so that both layouts of the same cards are measured.
 */
#include "game/ui/meta/LevelUpNotificationWindow.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Box.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

TEST_F(PlayerTest, WhateverALevelOpensTheButtonToGoOnIsSeen)
{
    LocalizationManager::Init();
    auto expectButton = [](int level) {
        // The panel is looked up anew for each measurement, and only its top and bottom are
        // compared.
        Rect panel = SceneObject::Find("Panel")->Get<Box>()->Area();
        EXPECT_TRUE(panel.y >= 0.0f && panel.YMax() <= static_cast<float>(Screen::Height()))
            << "level " << level << ", " << Screen::Width();
    };
    for (int level = 2; level <= 20; ++level) {
        Screen::SetSize(960, 540);
        auto news = std::make_shared<LevelUpNotification>();
        news->Level = level;
        UIManager::Open<LevelUpNotificationWindow>().Init(news);
        Backend.World.Advance(1.0f);
        expectButton(level);
        Screen::SetSize(540, 960); // he turns his phone meanwhile
        Backend.World.Advance(0.1f);
        expectButton(level);
        // The window is closed before the next level, because the panel is found by its name
        // alone.
        UIManager::CloseAllWindows();
        Backend.World.Advance(1.0f);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
