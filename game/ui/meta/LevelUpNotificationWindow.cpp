/*
 * Shows a new level in two parts. OnSetData writes the number, lays out the cards and starts
 * Celebrate, which drops the number, bursts the chalk and then opens the cards. A touch or a turn
 * of the screen ends that early through OnTouched, which brings everything to its final state at
 * once.
 */
#include "game/ui/meta/LevelUpNotificationWindow.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/text/Label.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/look/ChalkSpray.h"
#include "game/ui/meta/LevelUnlocks.h"
#include "game/ui/meta/RewardCards.h"
#include "game/ui/roads/DetailsWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LevelUpNotificationWindow> levelUpNotificationWindowType;

} // namespace

void LevelUpNotificationWindow::Describe(Fields& fields)
{
    using Me = LevelUpNotificationWindow;
    INotificationWindow::Describe(fields);
    fields("Fall", &Me::_fall)("LevelNumber", &Me::_level)("LevelShade", &Me::_shade)("Chalk", &Me::_chalk);
    fields("Panel", &Me::_panel)("New", &Me::_new)("Cards", &Me::_cards)("OnTouched", &Me::OnTouched);
    fields.FindByName();
}

void LevelUpNotificationWindow::Enabled()
{
    Listen(_cards->Touched, &LevelUpNotificationWindow::OnCardTouched);
    Listen(Screen::Resized_E, &LevelUpNotificationWindow::OnResized);
}

void LevelUpNotificationWindow::OnCardTouched(const RewardPart& part)
{
    DetailsWindow::Show(part, Data().Level);
}

void LevelUpNotificationWindow::OnSetData()
{
    _level->SetText(std::to_string(Data().Level));
    _shade->SetText(std::to_string(Data().Level));
    ShowCards();
    // Data may be set again while the last celebration runs; two routines would move the same box.
    _celebrating.Stop();
    _celebrating = StartRoutine(Celebrate());
}

/// Sideways there is room for one row only: a second one would push the button off the screen.
void LevelUpNotificationWindow::ShowCards()
{
    constexpr size_t inRow = 3;
    constexpr float narrowest = 520.0f;
    constexpr float widest = 880.0f;
    constexpr float forCard = 171.0f;
    constexpr float forEdges = 23.0f;
    std::vector<RewardPart> unlocked = GetLevelUnlocks(Player(), Data().Level, GameData::Instance());
    _isPortrait = Screen::IsPortrait();
    _new->SetActive(!unlocked.empty());
    // Upright, the cards wrap after three. Sideways five cards get five columns, and a single one
    // still gets three.
    _cards->SetColumns(static_cast<int>(_isPortrait ? inRow : std::max(unlocked.size(), inRow)));
    BoxPlace sideways;
    // Two cards would need 365 and get 520, four get 707, six would need 1049 and get 880.
    sideways.width = std::clamp(forEdges + forCard * static_cast<float>(unlocked.size()), narrowest, widest);
    _panel->SetSidewaysPlace(sideways);
    // This comes last because it moves the list away, and its size is needed above.
    _cards->Show(std::move(unlocked));
}

void LevelUpNotificationWindow::OnResized()
{
    // ShowCards remembers the new direction, so a resize that keeps it rebuilds nothing. After a
    // turn the new cards are opened at once, without a second celebration.
    if (_isPortrait != Screen::IsPortrait()) {
        ShowCards();
        OnTouched();
    }
}

Routine LevelUpNotificationWindow::Celebrate()
{
    Box::Appearance& fall = _fall->Look;
    fall.alpha = 0.0f;
    co_await RealSeconds(0.3f);
    // Halfway the number is at scale 1.3 and shifted by 30; at the end it has its own size and
    // place.
    auto land = [&fall](float part) {
        fall.alpha = part;
        fall.scale = Lerp(1.6f, 1.0f, part);
        fall.shift.y = 60.0f * (1.0f - part);
    };
    co_await Tween(0.18f, Ease::InQuad, land);
    _chalk->Burst();
    if (Grid::SND()) {
        Grid::SND()->PlayUISound(UISounds::CardActivation);
    }
    co_await RealSeconds(0.5f);
    co_await _cards->Open();
}

void LevelUpNotificationWindow::OnTouched()
{
    _celebrating.Stop();
    // Stopped early, the fall may have left the number transparent, enlarged or shifted, so its
    // look is set back as a whole.
    _fall->Look = {};
    _cards->OpenAll();
}

} // namespace Orvanne::Kestrune
