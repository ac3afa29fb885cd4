#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne::Kestrune {

struct ClanInfo;
class ClanSearchPage;
class MyClanPage;
class NoClanPage;
class TabPages;
class TopClansTabPage;

/// The player's clan, and all others.
class ClubWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void OnOpened() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    /// One of his clan who is there; without any, himself.
    static void ShowMate();
    void ShowPage(int tab);
    void SearchClan();
    void OnClanChanged(const ClanInfo* clan);
    void Move();
    /// That lie over this window.
    static void ClosePages();

    Ref<TabPages> _tabs;
    Ref<NoClanPage> _noClanPage;
    Ref<MyClanPage> _myClanPage;
    Ref<ClanSearchPage> _searchPage;
    Ref<TopClansTabPage> _topPage;
    /// Of the clan that he is in, as it is shown.
    std::string _clanId;
};

} // namespace Orvanne::Kestrune
