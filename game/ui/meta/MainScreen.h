#pragma once

#include "engine/input/Gamepad.h"
#include "game/terms/TutorialStepId.h"
#include "game/ui/framework/UIScreen.h"

#include <optional>
#include <vector>

namespace Orvanne::Kestrune {

class MainMenuToggle;
struct CharacterClickEventArgs;

/// The player's club between matches: the scene, what he has, and the menu to everything else. While he does nothing,
/// it offers what waits for him (`IdleOffer`).
class MainScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    static MainScreen& Show();

    /// None when the menu has no entry for that window, or the window doesn't exist yet.
    MainMenuToggle* FindMenuToggle(std::string_view window) const;
    /// False in the same cases.
    bool OpenTab(std::string_view window);
    /// The coach shows how a card gets better. False when nothing can be upgraded, or the player knows how, or has left
    /// that lesson since he came here.
    bool TeachUpgrade();

    void Created() override;
    void Enabled() override;
    void Frame() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    /// The triggers go from one window of the menu to the next.
    void OnGamepad(Gamepad::Press& press);
    void OnBall();
    void OnHouse();
    /// What it opens only developers have.
    void OnMenuHeld();
    void OnCharacterClicked(const CharacterClickEventArgs& click);
    void OnWindowClosed();
    static bool IsIdle();
    static bool IsMenuOnTop();
    void Glow();

    Ref<SceneObject> _menu;
    Ref<SceneObject> _discs;
    Ref<SceneObject> _ball;
    Ref<SceneObject> _glow;
    Ref<SceneObject> _workshop;
    /// The lesson about upgrades that he has had since he came here.
    std::optional<TutorialStepId> _taught;
    /// Seconds since anything happened here.
    float _rest = 0.0f;
    std::vector<Ref<MainMenuToggle>> _toggles;
};

} // namespace Orvanne::Kestrune
