#pragma once

#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Where the player competes: his league, his results, tournaments, the table of the hour and the ranking, a page each.
class LeagueWindow final : public UIWindow
{
public:
    enum class Tab
    {
        League,
        Results,
        Tournaments,
        Hourly,
        Ranking
    };

    static void Describe(Fields& fields);

    /// On the page where the player has something to play.
    static LeagueWindow& Show();
    static LeagueWindow& Show(Tab tab);
    /// For the news that the hour is over.
    static LeagueWindow& ShowLeaderboard() { return Show(Tab::Hourly); }

    Tab CurrentTab() const;

    /// For a match or a journey; it is there again when the player comes home.
    static void MakeRoom();

    void OnOpened() override;
    /// From another page it leads back to the first.
    void OnMenuClickedAgain() override;
    void OnScreenOrientationChanged(bool isPortrait) override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void SelectFirstTab();

    Ref<Label> _title;
    Ref<TabPages> _tabs;
};

} // namespace Orvanne::Kestrune
