/*
 * Fills three windows that tell how a competition ended: a league, a tournament, and the move to
 * another league. Each one gets its notification's data in OnSetData, puts it into texts and
 * views, and shows the player's figure above the sheet. The first two hand place, details and
 * reward to a CompetitionRewardView together with a callback that takes the reward. The third has
 * no reward to take: it shows the prizes of the new league and lets its name drop into place.
 */
#include "game/ui/competitions/CompetitionResultWindows.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Leagues.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/competitions/CompetitionRewardView.h"
#include "game/ui/competitions/LeaguePrizesView.h"
#include "game/ui/look/ChalkSpray.h"
#include "game/ui/meta/PersonView.h"
#include "game/ui/shop/PremiumMembershipTimerView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueEndedNotificationWindow> leagueEndedNotificationWindowType;
const SceneType<TournamentResultWindow> tournamentResultWindowType;
const SceneType<PromotionNotificationWindow> promotionNotificationWindowType;

/// "Gold cup!"
std::string CupText(int place)
{
    constexpr const char* cups[] = {"none", "gold", "silver", "bronze"};
    // Place 2 picks "silver". Places outside 1 to 3 fall back to entry 0, which keeps the index
    // within the array and gives them a text of their own.
    return LocalizationManager::Text(std::string("leagueended.place.") + cups[place >= 1 && place <= 3 ? place : 0]);
}

/// Above the sheet: who has won something waves to everybody.
void ShowPlayer(bool hasWon)
{
    PersonView{.Offset = {0.4f, 1.3f, -4.6f}, .Height = 1.5f, .Place = {0.5f, 0.77f}}.ShowPlayer();
    // There may be no figure of the player, and then nobody waves.
    if (ClubPerson* player = ClubPeople::Player(); player && hasWon) {
        player->ShowMove("WinMatchHandWaving");
    }
}

} // namespace

void LeagueEndedNotificationWindow::Describe(Fields& fields)
{
    // The base window adds its own fields first; FindByName comes last, when the names of both are
    // known.
    INotificationWindow::Describe(fields);
    fields("Title", &LeagueEndedNotificationWindow::_title)("Result", &LeagueEndedNotificationWindow::_result);
    fields.FindByName();
}

void LeagueEndedNotificationWindow::OnSetData()
{
    const LeagueResult& result = Data().Statistics;
    _title->SetText(CupText(result.Place));
    std::string won = LocalizationManager::Text("leagueended.won") + " " + std::to_string(result.Wins);
    std::string lost = LocalizationManager::Text("leagueended.lost") + " " + std::to_string(result.Loses);
    // The callback copies _notification and doesn't capture the window, so taking the reward needs
    // nothing from the window itself.
    _result->Show({.Place = result.Place,
                   .Competition = PlayerDataUtility::GetLocalizedLeagueLevelName(Data().Level),
                   .Details = won + " · " + lost,
                   .Reward = Data().Reward()},
                  [news = _notification] { news->TakeReward(); });
    // The same limit as in CupText: whoever gets a cup waves, and from place 4 on the player just
    // stands there.
    ShowPlayer(result.Place <= 3);
}

void TournamentResultWindow::Describe(Fields& fields)
{
    INotificationWindow::Describe(fields);
    fields("Title", &TournamentResultWindow::_title)("Result", &TournamentResultWindow::_result);
    fields.FindByName();
}

void TournamentResultWindow::OnSetData()
{
    const TournamentResult& result = Data().Stats;
    // The schedule may not know the tournament. The view then gets no tournament and an empty
    // name, but place, level and both rewards still come from the notification.
    auto scheduled = GameData::Instance().Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
    // Position 1 is the winner; everyone else who gets this window is greeted as a finalist.
    _title->SetText(
        LocalizationManager::Text(result.Position == 1 ? "league.tournament.winner" : "league.tournament.finalist"));
    _result->Show({.Place = result.Position,
                   .Tournament = scheduled ? scheduled->Tournament : nullptr,
                   .Level = result.Level,
                   .Competition = scheduled ? scheduled->Tournament->LocalizedHeader() : "",
                   .Reward = Data().Reward(),
                   .RatingReward = Data().RatingReward()},
                  [news = _notification] { news->TakeReward(); });
    // Waves without a look at the position, because the loser of a final has won something too.
    ShowPlayer(true);
}

void PromotionNotificationWindow::Describe(Fields& fields)
{
    using Me = PromotionNotificationWindow;
    INotificationWindow::Describe(fields);
    fields("Title", &Me::_title)("PromotionText", &Me::_promotionText)("LeagueLevelText", &Me::_leagueLevelText);
    fields("LeagueResetText", &Me::_leagueResetText)("Chalk", &Me::_chalk);
    fields("Prizes", &Me::_prizes)("Membership", &Me::_membership);
    fields.FindByName();
}

void PromotionNotificationWindow::OnSetData()
{
    int level = Data().LeagueLevel;
    // Compared with >=, so a level above the champions' league would count as the highest as well.
    bool isHighest = level >= GameConfig::ChampionsLeague;
    std::string name = PlayerDataUtility::GetLocalizedLeagueLevelName(level);
    _leagueLevelText->SetText(name);
    bool isDown = Data().IsDown;
    _title->SetText(LocalizationManager::Text(isDown ? "promotion.down.title" : "promotion.title"));
    // Going down is asked first, so its message wins even where the new league is the highest.
    _promotionText->SetText(LocalizationManager::Text(isDown      ? "promotion.down.message"
                                                      : isHighest ? "promotion.message.champions"
                                                                  : "promotion.message"));
    // Ratings are reset in the highest league alone, so the line about it is hidden in the others.
    // Its text is set either way, with the league's name and the rating that everybody returns to.
    _leagueResetText->Object().SetActive(isHighest);
    _leagueResetText->SetText(LocalizationManager::Format(
        "seasonresult.resetrating.shared.format", name, LocalizationManager::Number(GameData::Instance().ResetRating)));
    _membership->Refresh();
    // The prizes belong to the league he is in from now on, not to the one he has left.
    _prizes->Show(*BalanceOf(Player(), GameData::Instance()).GetLeagueByLevel(level));
    // Starts after the name has been set, since Play animates that label.
    StartRoutine(Play());
    ShowPlayer(!isDown);
}

Routine PromotionNotificationWindow::Play()
{
    Box::Appearance& name = _leagueLevelText->Element().Look;
    // Hidden before the wait; otherwise the name would stand in its place for 0.3 seconds and then
    // jump away to fall.
    name.alpha = 0.0f;
    co_await RealSeconds(0.3f); // the window comes
    // The name shrinks from 1.6 to 1 while its shift goes from 60 to 0, and it is fully visible
    // halfway. At part 0.25 the scale is 1.45, the shift 45 and the alpha 0.5.
    co_await Tween(0.2f, Ease::InQuad, [&name](float part) {
        name.scale = Lerp(1.6f, 1.0f, part);
        name.shift.y = 60.0f * (1.0f - part);
        name.alpha = Clamp01(part * 2.0f);
    });
    // Waits for the tween to end, so the chalk flies up when the name lands.
    _chalk->Burst();
}

} // namespace Orvanne::Kestrune
