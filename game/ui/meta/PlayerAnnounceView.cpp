/*
 * Fills the card of one player as measured against his opponent, and slides it in and out.
 * SetPlayers writes all of it: CompareSkills picks the skills worth showing, WriteRow and
 * WriteDifference write values and coloured differences, and the type of the match decides whether
 * rating and level appear. ShowAsync and HideAsync run the same shift in opposite directions, so
 * one ends where the other begins. Describe ties the fields to the names of their elements, and
 * SetPlayers needs them in place.
 */
#include "game/ui/meta/PlayerAnnounceView.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/ui/look/CardView.h"
#include "game/ui/look/FlagView.h"
#include "game/ui/look/NetworkPicture.h"

#include <algorithm>
#include <cstdlib>

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerAnnounceView> playerAnnounceViewType;

constexpr float SlideSeconds = 0.5f;

/// Over the edge at which it stands: below, or beside the player on a screen that lies. All of it at 1.
void PutAside(Box& card, float part)
{
    // A fifth more than its own size, so that a gap between card and edge is crossed too: a card
    // 300 high is shifted by 360 at 1, and by 180 at 0.5.
    float way = part * 1.2f;
    card.Look.shift = Screen::IsPortrait() ? Vector2{0.0f, -way * card.Size().y} : Vector2{way * card.Size().x, 0.0f};
}

void ShowGear(CardView& card, const std::shared_ptr<const Brisquell::EquipmentCardInstance>& item)
{
    // Switched both ways, so that a card hidden for somebody without gear comes back for the next
    // one who has some.
    card.Object().SetActive(item != nullptr);
    if (item) {
        card.SetGear(*item);
        card.SetLevel(item->Level);
        card.HideNeed();
    }
}

} // namespace

void PlayerAnnounceView::Describe(Fields& fields)
{
    using Me = PlayerAnnounceView;
    fields("Name", &Me::_name)("Rating", &Me::_ratingGroup)("RatingText", &Me::_rating)("RatingChange",
                                                                                        &Me::_ratingChange);
    fields("Level", &Me::_levelGroup)("LevelText", &Me::_level)("LevelChange", &Me::_levelChange);
    fields("Racket", &Me::_racket)("Shoes", &Me::_shoes)("Rows", &Me::_rows)("Flag", &Me::_flag)("Club", &Me::_club)(
        "ClubName", &Me::_clubName);
    fields("ClubLeader", &Me::_clubLeader)("Portrait", &Me::_portrait);
    fields.FindByName();
}

bool PlayerAnnounceView::ShouldDisplayRating(const MatchInfo& match)
{
    bool isAtStake = IsRatedMatchType(match.Type) || match.Type == MatchTypes::Friendly;
    // A rating of 0 counts as unknown, and one such on either side hides the group for both.
    return isAtStake && match.PlayerData->EloRating != 0 && match.OpponentData->EloRating != 0;
}

bool PlayerAnnounceView::ShouldDisplayLevel(const MatchInfo& match)
{
    return match.Type != MatchTypes::Tutorial && match.Type != MatchTypes::Training;
}

std::vector<PlayerAnnounceView::Comparison> PlayerAnnounceView::CompareSkills(const PlayerData& player,
                                                                              const PlayerData& opponent)
{
    std::vector<Comparison> rows;
    for (const auto& skill : UserParametrInfo::UserVisualParams()) {
        if (skill->IsUpgradable) {
            rows.push_back({skill->NameKey(), player.Skills.GetSkillValue(skill->Type),
                            opponent.Skills.GetSkillValue(skill->Type)});
        }
    }
    // Reads both values without asking whether they are known. Rows that may lack one must stay
    // out of this list, and SetPlayers adds the statistics only afterwards.
    auto difference = [](const Comparison& row) { return *row.Own - *row.Other; };
    // By size of the difference, whoever it favours; equal ones keep the order of the skill list.
    std::stable_sort(rows.begin(), rows.end(), [&](const Comparison& a, const Comparison& b) {
        return std::abs(difference(a)) > std::abs(difference(b));
    });
    auto best = std::max_element(rows.begin(), rows.end(), [&](const Comparison& a, const Comparison& b) {
        return difference(a) < difference(b);
    });
    // Brings the best row to the front and keeps the order of the others. Differences of +2, -9,
    // +5 and -4 are sorted to -9, +5, -4, +2, then turned to +5, -9, -4, +2, of which the first
    // three are shown. If he is behind in everything, the smallest gap leads. With no rows, `best`
    // is the end, and stepping past it would be invalid.
    std::rotate(rows.begin(), best, best == rows.end() ? best : std::next(best));
    constexpr size_t shown = 3;
    // The minimum matters with fewer than three skills, where resizing to three would add empty
    // rows.
    rows.resize(std::min(rows.size(), shown));
    return rows;
}

void PlayerAnnounceView::WriteDifference(Label& label, int difference)
{
    label.Object().SetActive(difference != 0);
    std::string number = LocalizationManager::Number(difference);
    // Only the plus is added by hand. Zero takes the same path as a negative number, which doesn't
    // show, as the label is hidden then.
    label.SetText(difference > 0 ? "+" + number : number);
    label.SetColor(Palette::Get(difference > 0 ? "good-night" : "bad-night"));
}

void PlayerAnnounceView::WriteRow(SceneObject& row, const Comparison& comparison)
{
    row.Child("Text")->Get<Label>()->SetText(LocalizationManager::Text(comparison.NameKey));
    row.Child("Value")->Get<Label>()->SetText(comparison.Own ? LocalizationManager::Number(*comparison.Own) + " %"
                                                             : "–");
    Label& change = *row.Child("Change")->Get<Label>();
    // An unknown value is passed on as no difference, for which WriteDifference hides the label.
    // The lines below show it again and empty its text. With 40 against 55 the row says -15 in the
    // colour for worse.
    WriteDifference(change, comparison.Own && comparison.Other ? *comparison.Own - *comparison.Other : 0);
    change.Object().SetActive(true); // its room stays
    if (!comparison.Own || !comparison.Other || *comparison.Own == *comparison.Other) {
        change.SetText("");
    }
}

void PlayerAnnounceView::SetPlayers(const PlayerData& player, const PlayerData& opponent, const MatchInfo& match)
{
    _name->SetText(player.Name);
    _ratingGroup->SetActive(ShouldDisplayRating(match));
    _rating->SetText(LocalizationManager::Number(player.EloRating));
    WriteDifference(*_ratingChange, player.EloRating - opponent.EloRating);
    _levelGroup->SetActive(ShouldDisplayLevel(match));
    _level->SetText(LocalizationManager::Number(player.Level));
    WriteDifference(*_levelChange, player.Level - opponent.Level);
    _flag->SetFlag(player.PlayerCharacterParams.Flag.get());
    _portrait->Show(player);
    ShowGear(*_racket, player.PlayerCharacterParams.Racket);
    ShowGear(*_shoes, player.PlayerCharacterParams.Shoes);

    std::vector<Comparison> rows = CompareSkills(player, opponent);
    // The statistics come after the choice of skills, so they are listed however small their
    // difference is, and at most five rows result.
    rows.push_back({"statistics.compare.aces", player.Statistics.AcesPercent(), opponent.Statistics.AcesPercent()});
    rows.push_back({"statistics.compare.avg.netpoints", player.Statistics.NetPointsPercent(),
                    opponent.Statistics.NetPointsPercent()});
    // Goes by the row elements of the card: those without a comparison are hidden, and comparisons
    // beyond the last element are not written.
    for (size_t i = 0; i < _rows->Children().size(); ++i) {
        SceneObject& row = *_rows->Children()[i];
        row.SetActive(i < rows.size());
        if (i < rows.size()) {
            WriteRow(row, rows[i]);
        }
    }
    _club->SetActive(!player.Clan.ClanId.empty());
    _clubName->SetText(player.Clan.Name);
    _clubLeader->SetActive(player.Clan.Role == ClanRole::Leader);
}

Routine PlayerAnnounceView::ShowAsync()
{
    Object().SetActive(true);
    Box& card = *Object().Get<Box>();
    auto arrive = [&card](float part) { PutAside(card, 1.0f - part); };
    // Puts the card out of sight at once, before the tween's first step, or it could be seen in
    // its final place for a moment.
    arrive(0.0f);
    co_await Tween(SlideSeconds, Ease::OutCubic, arrive);
}

Routine PlayerAnnounceView::HideAsync()
{
    Box& card = *Object().Get<Box>();
    auto leave = [&card](float part) { PutAside(card, part); };
    co_await Tween(SlideSeconds, Ease::InQuad, leave);
    // Only after the slide has ended, since an inactive card would vanish instead of leaving.
    // ShowAsync switches it on again.
    Object().SetActive(false);
}

} // namespace Orvanne::Kestrune
