#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class UIWindow;

/// The player's club between matches: the scene, what he has, and the menu to everything else.
class MainScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnLeague() { Open("LeagueUI"); }
    void OnPlayer() { Open("PlayerUI"); }
    void OnCoach();
    /// The window of a menu entry; again, it closes it.
    void Open(const std::string& window);
    /// Entries follow the windows, whoever opens and closes them.
    void ShowOpenEntry();

    Ref<Toggle> _coach;
    Ref<Toggle> _player;
    Ref<Toggle> _league;
    Ref<SceneObject> _ball;
};

} // namespace Orvanne::Kestrune
