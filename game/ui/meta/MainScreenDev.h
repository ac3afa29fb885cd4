#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

/// The club as developers see it when they hold the menu: matches that no player can start.
class MainScreenDev final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    static void Show();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnFreeHits();
    /// As long as one likes.
    void OnMatch();
    /// Through the club, to see it from everywhere.
    void OnFly();
    void Back();
};

} // namespace Orvanne::Kestrune
