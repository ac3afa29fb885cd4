/*
 * Finds clans by name and filters, suggests some when nothing is asked, and lists the top clans on
 * a second page. Both pages load through a LoadingPane: one function makes the request, the other
 * fills the list and tells whether there was anything in it. A click on a row goes to the handler
 * they share, which opens that clan's page. Search reads the fields anew each time, so it keeps no
 * state of its own.
 */
#include "game/ui/social/ClanSearchPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/data/rules/Clans.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/social/ClanController.h"
#include "game/ui/fields/RangeField.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/social/ClanInfoPage.h"
#include "game/ui/social/ClanRows.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClanSearchPage> clanSearchPageType;
const SceneType<TopClansTabPage> topClansTabPageType;

} // namespace

void ClanListPage::OnClanClicked(ListItemBase& item)
{
    // The cast isn't checked. A list wired to this handler must have ClanSummaryListItem rows.
    ClanInfoPage::Show(static_cast<ClanSummaryListItem&>(item).Data());
}

void ClanSearchPage::Describe(Fields& fields)
{
    using Me = ClanSearchPage;
    fields("Input", &Me::_inputField)("Suggested", &Me::_title)("Loading", &Me::_loading)("Found", &Me::_searchList);
    fields("Advanced", &Me::_advancedSearchToggle)("AdvancedPanel", &Me::_advancedSearchPanel);
    fields("Ratings", &Me::_ratings)("Sizes", &Me::_members)("OnlyJoinable", &Me::_onlyClubsCanJoinToggle);
    fields("OnSearch", &Me::Search)("OnAdvanced", &Me::ShowAdvanced);
    fields.FindByName();
}

void ClanSearchPage::Enabled()
{
    Listen(_searchList->ItemClicked, &ClanSearchPage::OnClanClicked);
}

void ClanSearchPage::Show()
{
    // Name and toggles are reset without a notice, and the one Search at the end reads them
    // together. The ranges keep their values, but with the advanced toggle off they aren't read.
    _inputField->SetTextWithoutNotify("");
    _advancedSearchToggle->SetOnQuietly(false);
    _onlyClubsCanJoinToggle->SetOnQuietly(PlayerDataUtility::CanJoinClan(Player()));
    // The toggle was set quietly, so the panel has to be brought in line by hand.
    ShowAdvanced();
    Search();
}

void ClanSearchPage::ShowAdvanced()
{
    _advancedSearchPanel->SetActive(_advancedSearchToggle->IsOn());
}

void ClanSearchPage::Search()
{
    FindClansRequest search;
    search.NameSubstring = _inputField->Text();
    bool isAdvanced = _advancedSearchToggle->IsOn();
    if (isAdvanced) {
        // An open end is sent as -1. From 1200 upwards without a limit becomes MinRating 1200 and
        // MaxRating -1.
        search.MinRating = _ratings->Min().value_or(-1);
        search.MaxRating = _ratings->Max().value_or(-1);
        search.MinMembers = _members->Min().value_or(-1);
        search.MaxMembers = _members->Max().value_or(-1);
        search.OnlyClubsCanJoin = _onlyClubsCanJoinToggle->IsOn();
    }
    // An empty name alone isn't enough: with the advanced panel open it is a search by the
    // filters, and the title for suggestions is hidden.
    bool isSuggesting = search.NameSubstring.empty() && !isAdvanced;
    _title->Object().SetActive(isSuggesting);
    _loading->SetEmptyText(LocalizationManager::Text("club.search.empty"));
    _loading->Load(
        [search, isSuggesting] {
            // The request and the choice are captured by value, since they are locals of Search
            // and the pane may call this after it has returned.
            return isSuggesting ? Grid::CC().GetRecommendedClansAsync() : Grid::CC().FindClansAsync(search);
        },
        [this](const std::vector<ClanSummary>& clans) {
            _searchList->SetData(clans);
            // False for an empty answer, the case the empty text is meant for.
            return !clans.empty();
        });
}

void TopClansTabPage::Describe(Fields& fields)
{
    fields("Loading", &TopClansTabPage::_loading)("Table", &TopClansTabPage::_leaderboard);
    fields.FindByName();
}

void TopClansTabPage::Enabled()
{
    Listen(_leaderboard->ItemClicked, &TopClansTabPage::OnClanClicked);
}

void TopClansTabPage::Show()
{
    _loading->Load([] { return Grid::CC().GetTopClansAsync(); },
                   [this](const std::vector<ClanSummary>& clans) {
                       _leaderboard->SetData(clans);
                       return !clans.empty();
                   });
}

} // namespace Orvanne::Kestrune
