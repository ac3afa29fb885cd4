/*
 * Paints gamepad keys at projected places in the club: over the league board, on the house, and on
 * the coach and the player. Paint runs through these four and asks KeyTo which key would open the
 * matching window at this moment. PaintKey brings the place onto the screen and leaves out what
 * has no key or lies behind the camera. Nothing is kept between calls, so the keys follow the
 * menu's state.
 */
#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/KeySelection.h"
#include "game/scene/club/ClubBuilding.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/ButtonKeyBinding.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/MainScreen.h"

namespace Orvanne::Kestrune {
namespace {

/// What would open that window of the menu now.
GamepadKey KeyTo(const MainScreen& screen, std::string_view window)
{
    const MainMenuToggle* entry = screen.FindMenuToggle(window);
    if (!entry) {
        return GamepadKey::None;
    }
    // A binding that is ready wins. Otherwise button A counts, but only while this entry is the
    // chosen one; for all others there is no key to show.
    auto* binding = entry->Object().GetInChildren<ButtonKeyBinding>();
    if (binding && binding->IsReady()) {
        return binding->Key();
    }
    return KeySelection::Chosen() == entry->Object().Get<Toggle>() ? GamepadKey::ButtonA : GamepadKey::None;
}

/// Who holds a gamepad sees over the things and people of his club the key that leads to each.
class ClubHotkeys final : public Graphic
{
    void Paint(Painter& painter, const Surface& surface) override
    {
        // The cast gives null on any other screen, and then nothing is painted.
        auto* screen = dynamic_cast<MainScreen*>(UIScreen::CurrentScreen());
        if (!screen || !Gamepad::IsInUse() || UIManager::IsAnyWindowOpened() ||
            TutorialManager::Instance().isOpenedStepsExist()) {
            return;
        }
        // Added to the house's position: for a house at (2, 0, 5) the key stands at (2, 6.4, 4).
        constexpr Vector3 gable{0.0f, 6.4f, -1.0f};
        if (const LeagueBoard* board = LeagueBoard::Instance()) {
            PaintKey(painter, surface.scale, KeyTo(*screen, "LeagueUI"), board->Transform().Position() + Vector3::Up());
        }
        if (const ClubBuilding* house = ClubBuilding::Instance()) {
            PaintKey(painter, surface.scale, KeyTo(*screen, "ClubWindow"), house->Transform().Position() + gable);
        }
        for (auto [person, window] :
             {std::pair(ClubPeople::Coach(), "CoachWindow"), {ClubPeople::Player(), "PlayerUI"}}) {
            if (person) { // on his chest, also while he sits
                PaintKey(painter, surface.scale, KeyTo(*screen, window), person->PlaceOfName() - Vector3::Up());
            }
        }
    }

    static void PaintKey(Painter& painter, float scale, GamepadKey key, Vector3 position)
    {
        const Camera* camera = Camera::Main();
        if (key == GamepadKey::None || !camera) {
            return;
        }
        Vector3 place = camera->WorldToScreenPoint(position);
        // A point behind the camera would still give x and y, and the key would appear where
        // nothing is.
        if (place.z > 0.0f) {
            ButtonKeyBinding::PaintKey(painter, key, {place.x, place.y}, scale);
        }
    }
};

const SceneType<ClubHotkeys> clubHotkeysType;

} // namespace
} // namespace Orvanne::Kestrune
