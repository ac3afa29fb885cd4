#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class LeagueInfo;
class LeaguePrizesView;

/// One of the leagues: where it is played, and what it pays.
class LeagueLevelWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static void Show(const LeagueInfo& league);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    Ref<Label> _title;
    Ref<Label> _arena;
    Ref<LeaguePrizesView> _prizes;
};

} // namespace Orvanne::Kestrune
