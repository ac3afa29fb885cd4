#include "game/player/DeveloperCommands.h"

#include "game/core/Log.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/LeagueMatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune::Commands {

namespace {

Task<> Change(std::string function, JsonDictionary arguments = {})
{
    PlayerController& controller = *Grid::PLC();
    Task<ResponseMessage<>> asked = controller.Ask(RequestMessage(std::move(function), std::move(arguments)));
    co_await asked;
    Task<> restoring = controller.Restore();
    co_await restoring;
}

Task<> PlayDay(std::shared_ptr<LeagueFixtures> fixture, bool isWon)
{
    std::shared_ptr<PlayerData> player = Grid::PLC()->PlayerData();
    if (!fixture->TopPlayer) {
        Task<std::shared_ptr<PlayerData>> finding = FindLeagueOpponent();
        co_await finding;
    }
    MatchEndEventArgs result;
    result.MatchInfo = std::make_shared<LeagueMatchInfo>(player->CurrentLeague,
                                                         static_cast<int>(player->CurrentLeague->Fixtures.size()));
    result.MatchInfo->Type = MatchTypes::League;
    result.MatchInfo->PlayerData = player;
    result.MatchInfo->OpponentData = fixture->TopPlayer;
    result.Fixture = fixture;
    Log::Write(LogCategory::General, "[League console] Start league match {0}", fixture->day);
    Task<> starting = StartMatch(result.MatchInfo, fixture);
    co_await starting;

    constexpr int winnersPoints = 7;
    constexpr int losersPoints = 4;
    result.Statistics = std::make_shared<MatchStatisticsData>();
    result.Statistics->BottomPlayer.Points = isWon ? winnersPoints : losersPoints;
    result.Statistics->TopPlayer.Points = isWon ? losersPoints : winnersPoints;
    result.WinnerSide = isWon ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    Task<SaveMatchResponse> saving = SaveMatch(result);
    co_await saving;
    Log::Write(LogCategory::General, "[League console] League match ended {0}", fixture->day);
}

} // namespace

Task<> DebugSetCoins(int count)
{
    return Change("Dev_SetCoins", {{"count", count}});
}
Task<> DebugSetPremiumCoins(int count)
{
    return Change("Dev_SetPremiumCoins", {{"count", count}});
}
Task<> DebugSetEnergy(int balls)
{
    return Change("Dev_SetEnergy", {{"energy", balls}});
}
Task<> DebugSetSeasonPoints(int count)
{
    return Change("Debug_SetSeasonPoints", {{"seasonPoints", count}});
}
Task<> DebugSetEloRating(int rating)
{
    return Change("Debug_SetEloRating", {{"rating", rating}});
}

Task<> DebugSetPlayerLevel(int level)
{
    if (level < 1) {
        throw std::invalid_argument("Player level value must be a positive number.");
    }
    return Change("Debug_SetPlayerLevel", {{"level", level}});
}

Task<> DebugSetLeagueLevel(int level)
{
    return Change("Dev_SetLeagueLevel", {{"level", level}});
}
Task<> DebugSetPlayerWinRate(float rate)
{
    return Change("Dev_SetUserWinRate", {{"winrate", rate}});
}

Task<> DebugAddEquipmentCards(const EquipmentItem& item, int count)
{
    return Change("Debug_AddEquipmentCards", {{"equipmentId", item.Id}, {"count", count}});
}

Task<> DebugAddSkillCards(const UserParametrInfo& skill, int count)
{
    return Change("Debug_AddSkillCards", {{"skillId", skill.Id}, {"count", count}});
}

Task<> DebugAddBoostCards(const BoostInfo* boost, int count)
{
    JsonDictionary arguments{{"count", count}};
    if (boost) {
        arguments["boostId"] = boost->Id;
    }
    return Change("Dev_AddBoostCards", std::move(arguments));
}

Task<> DebugSetSkillsLevel(int level)
{
    return Change("Dev_SetSkillsLevel", {{"level", level}});
}
Task<> DebugResetUpgrades()
{
    return Change("Debug_ResetUpgrades");
}
Task<> DebugResetInventory()
{
    return Change("Dev_ResetInventory");
}
Task<> DebugExpireDailyOffers()
{
    return Change("Debug_ExpireDailyOffers");
}
Task<> DebugResetDailyOffers()
{
    return Change("Debug_ResetDailyOffers");
}
Task<> DebugResetDailyRewards()
{
    return Change("Dev_ResetDailyRewards");
}
Task<> DebugExpireSeason()
{
    return Change("Debug_ExpireSeason");
}

Task<> DebugCompleteLeague(int matchesToWin, bool playFinals)
{
    std::string league = Grid::PLC()->PlayerData()->CurrentLeague->ID;
    for (int match = 0;; ++match) {
        const PlayerData& player = *Grid::PLC()->PlayerData();
        auto fixture = player.CurrentLeague->GetNextFixture(player.ID);
        bool isOver = !fixture || player.CurrentLeague->ID != league;
        if (isOver || (fixture->day == player.CurrentLeague->maxDays && !playFinals)) {
            co_return;
        }
        Task<> playing = PlayDay(fixture, match < matchesToWin);
        co_await playing;
    }
}

Task<> DevEnableAgentLogs(bool isOn)
{
    if (Grid::PLC()->PlayerData()->Settings.SaveAgentLogs == isOn) {
        return CompletedTask<void>();
    }
    return Change("Dev_EnableAgentLogs", {{"enable", isOn}});
}

Task<> DevForceSaveAgentKnowledge(bool isOn)
{
    return Change("Dev_ForceSaveAgentKnowledge", {{"enable", isOn}});
}

void DebugSetGameRecordMode(GameRecordMode mode)
{
    Grid::PLC()->PlayerData()->Settings.RecordMode = mode;
}

void DebugSetLocation(std::shared_ptr<const LocationInfo> location)
{
    Grid::PLC()->PlayerData()->CurrentArena = std::move(location);
}

} // namespace Orvanne::Kestrune::Commands
