/*
 * Puts one trophy under its object, either the one named in the document or the best the local
 * player has won. Started and Init both end in Show, which replaces the trophy and hides the whole
 * object when the tournament is not found.
 */
#include "game/scene/ceremony/PrintLogoWinCupScenario.h"

#include "engine/runtime/SceneDocument.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/IMatchSession.h"
#include "game/scene/ceremony/Trophy.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PrintLogoWinCupScenario> printLogoWinCupScenarioType;

} // namespace

void PrintLogoWinCupScenario::Describe(Fields& fields)
{
    using Me = PrintLogoWinCupScenario;
    fields("tournament", &Me::_tournament)("level", &Me::_level)("place", &Me::_place);
}

void PrintLogoWinCupScenario::Started()
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    if (_tournament.empty() && player && !player->TournamentTrophies.empty()) {
        const TournamentTrophyData& finest =
            *std::ranges::min_element(player->TournamentTrophies, {}, [](const TournamentTrophyData& cup) {
                // The smallest tuple wins: first the better place, then the higher level, then the
                // later year. A first place at level 2 comes before a second place at level 5.
                return std::tuple(cup.Position, -cup.Level, -cup.Year);
            });
        // Set before Init, because Init shows the trophy at once and the year is engraved on it.
        _year = finest.Year;
        Init(finest.ScheduledTournament->Tournament->Id, std::max(finest.Level, 1), finest.Position);
    } else {
        Show();
    }
}

void PrintLogoWinCupScenario::Init(std::string tournament, int level, int place)
{
    _tournament = std::move(tournament);
    _level = level;
    _place = place;
    Show();
}

void PrintLogoWinCupScenario::Show()
{
    // The former trophy goes first, otherwise a second Init would leave two standing in one
    // another.
    if (_trophy) {
        _trophy->Destroy();
    }
    auto tournament = GameData::Instance().FindTournament(_tournament);
    Object().SetActive(tournament != nullptr);
    if (tournament) {
        std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
        int year = _year.value_or(DateTime::FromMilliseconds(TimeUtility::UnixTimeStampNow()).Year());
        _trophy = Trophy::Create(*tournament, _place, {player ? player->Name : "", _level, year}, &Object());
    }
}

} // namespace Orvanne::Kestrune
