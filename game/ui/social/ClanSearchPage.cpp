#include "game/ui/social/ClanSearchPage.h"

#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/social/ClanController.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/social/ClanInfoPage.h"
#include "game/ui/social/ClanRows.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClanSearchPage> searchType;
const SceneType<TopClansTabPage> topType;

} // namespace

void ClanListPage::OnClanClicked(ListItemBase& item)
{
    ClanInfoPage::Show(static_cast<ClanSummaryListItem&>(item).Data());
}

void ClanSearchPage::Describe(Fields& fields)
{
    using Me = ClanSearchPage;
    fields("Input", &Me::_inputField)("Suggested", &Me::_title)("Loading", &Me::_loading)("Found", &Me::_searchList);
    fields("OnSearch", &Me::Search);
    fields.FindByName();
}

void ClanSearchPage::Enabled()
{
    Listen(_searchList->ItemClicked, &ClanSearchPage::OnClanClicked);
}

void ClanSearchPage::Show()
{
    _inputField->SetTextWithoutNotify("");
    Search();
}

void ClanSearchPage::Search()
{
    FindClansRequest search;
    search.NameSubstring = _inputField->Text();
    bool isSuggesting = search.NameSubstring.empty();
    _title->Object().SetActive(isSuggesting);
    _loading->SetEmptyText(LocalizationManager::Text("club.search.empty"));
    _loading->Load(
        [search, isSuggesting] {
            return isSuggesting ? Grid::CC().GetRecommendedClansAsync() : Grid::CC().FindClansAsync(search);
        },
        [this](const std::vector<ClanSummary>& clans) {
            _searchList->SetData(clans);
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
