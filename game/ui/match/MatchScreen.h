#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

/// Around the court while a match is played: score, calls, power shot, and the way out.
class MatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void AskToLeave();
    void UsePowerShot();
};

} // namespace Orvanne::Kestrune
