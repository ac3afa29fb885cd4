/*
 * Fills a row in the list of the player's cups from a record that is either a tournament's or a
 * league's. OnSetData picks the Show that fits, and both end in ShowCount for the number and the
 * mark of a new cup. OnSelected changes only how the row looks.
 */
#include "game/ui/player/CupListItem.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/rules/Leagues.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CupView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CupListItem> cupListItemType;

} // namespace

void CupListItem::Describe(Fields& fields)
{
    using Me = CupListItem;
    Button::Describe(fields);
    fields("Art", &Me::_cup)("Name", &Me::_name)("Level", &Me::_level);
    fields("Count", &Me::_count)("CountText", &Me::_countText)("New", &Me::_new);
    fields.FindByName();
}

void CupListItem::OnSetData()
{
    // The overload is chosen by the type held in the record, so another type in CupRecord needs a
    // Show of its own to compile.
    std::visit([this](const auto& cup) { Show(cup); }, Data());
}

void CupListItem::Show(const TournamentTrophyData& cup)
{
    const std::shared_ptr<const TournamentInfo>& tournament = cup.ScheduledTournament->Tournament;
    // A cup without a level takes the player's present league level: 0 in league 7 gives 7, while
    // 3 stays 3.
    int level = cup.Level > 0 ? cup.Level : Player().LeagueLevel;
    _cup->ShowTournament(tournament, cup.Position, level, cup.Year);
    _name->SetText(tournament->LocalizedName());
    _level->SetText(PlayerDataUtility::GetLocalizedLeagueLevelName(level));
    ShowCount(cup.Count, PlayerDataUtility::IsMarkedAsNew(Player(), cup));
}

void CupListItem::Show(const LeagueCupData& cup)
{
    _cup->ShowLeague(cup.Place);
    _name->SetText(PlayerDataUtility::GetLocalizedPlace(cup.Place));
    std::string league =
        PlayerDataUtility::GetLocalizedLeagueLevelName(PlayerDataUtility::GetLeagueCupLevel(Player(), cup.Place));
    // All cups of a place stand here together, and only one of them need come from there.
    _level->SetText(cup.Count > 1 ? LocalizationManager::Format("trophies.best.format", league) : league);
    ShowCount(cup.Count, PlayerDataUtility::IsMarkedAsNew(Player(), cup));
}

void CupListItem::ShowCount(int count, bool isNew)
{
    // The number appears from two cups on; three give "×3".
    _count->SetActive(count > 1);
    _countText->SetText(Format("×{0}", count));
    _new->SetActive(isNew);
}

void CupListItem::OnSelected(bool isSelected)
{
    // Both states set every value, so a row that is no longer chosen loses its size and its line
    // again.
    Object().Get<Box>()->Look.scale = isSelected ? 1.05f : 1.0f;
    auto* paper = Object().Get<Shape>();
    paper->Line = Palette::Get("night");
    paper->LineWidth = isSelected ? 4.0f : 0.0f;
    _cup->SetTurning(isSelected);
    if (isSelected) {
        // Hides the mark in this row only. Leaving the row does not bring it back, but setting the
        // data again does as long as the cup is still marked as new.
        _new->SetActive(false);
    }
}

} // namespace Orvanne::Kestrune
