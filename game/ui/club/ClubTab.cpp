/*
 * Lets the player look through the playable courts and make one his home. Enabled fills the list
 * and starts at the present home; each change of selection goes through OnSelected to Refresh,
 * which sets the description and the button. The cards draw themselves from their own data.
 * Choosing stores the court, closes the windows and returns to the club.
 */
#include "game/ui/club/ClubTab.h"

#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HomeCourt.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/ColorScheme.h"
#include "game/ui/look/CourtPicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ClubTab> clubTabType;
const SceneType<ClubCardItem> clubCardItemType;

} // namespace

void ClubCardItem::Describe(Fields& fields)
{
    using Me = ClubCardItem;
    Button::Describe(fields);
    fields("Court", &Me::_picture)("CourtName", &Me::_name)("Mark", &Me::_mark)("Home", &Me::_home);
    fields.FindByName();
}

void ClubCardItem::OnSetData()
{
    ColorScheme paint = ColorScheme::Of(*Data());
    _picture->SetPaint(std::vector{paint.Court, paint.Out});
    _name->SetText(Data()->LocalizedName());
    // Compares the pointers, not the contents: the card and the player must share the same
    // LocationInfo object for the mark to show.
    _home->SetActive(Data() == Player().CurrentArena);
}

void ClubCardItem::OnSelected(bool isSelected)
{
    _mark->SetActive(isSelected);
}

void ClubTab::Describe(Fields& fields)
{
    using Me = ClubTab;
    fields("Clubs", &Me::_clubs)("Description", &Me::_description)("Apply", &Me::_apply)("OnChooseClicked",
                                                                                         &Me::OnChooseClicked);
    fields.FindByName();
}

void ClubTab::Enabled()
{
    Listen(_clubs->SelectionChanged, &ClubTab::OnSelected);
    _locations = GameData::Instance().PlayableStadiums();
    auto home = std::find(_locations.begin(), _locations.end(), Player().CurrentArena);
    // A home that isn't among the playable courts gives index 0, the first card.
    int index = home == _locations.end() ? 0 : static_cast<int>(home - _locations.begin());
    _clubs->SetData(_locations);
    // The list needs its data before an index can be selected or scrolled to.
    _clubs->SetSelectedIndex(index);
    _clubs->ScrollToItem(index, true);
    Refresh();
}

const std::shared_ptr<const LocationInfo>& ClubTab::Selected() const
{
    // A negative index, when nothing is selected, becomes 0. The reference points into _locations
    // and holds until that list is filled anew.
    return _locations[static_cast<size_t>(std::max(_clubs->SelectedIndex(), 0))];
}

void ClubTab::OnSelected()
{
    AnalyticsHelper::ViewItem(Selected()->Name);
    Refresh();
}

void ClubTab::Refresh()
{
    bool isHome = Selected() == Player().CurrentArena;
    bool isAllowed = PlayerDataUtility::CanSelectLocaltion(Player(), *Selected());
    // When the court is not allowed, the text names the player's clan instead of describing the
    // court.
    _description->SetText(isAllowed
                              ? LocalizationManager::Text(Selected()->DescriptionKey())
                              : LocalizationManager::Format("club.location.leavehint.format", Player().Clan.Name));
    _apply->SetInteractable(isAllowed && !isHome);
}

void ClubTab::OnChooseClicked()
{
    // Selected() reads the list, so the choice is made before the windows close.
    HomeCourt::Choose(Player(), Selected());
    UIManager::CloseAllWindows();
    Grid::SEC()->ReturnToClub();
}

} // namespace Orvanne::Kestrune
