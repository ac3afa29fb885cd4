#pragma once

#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/ads/AdsSystem.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/shop/HouseOfferWall.h"
#include "server/LocalConnection.h"
#include "services/LocalStore.h"
#include "services/cloud/CloudClient.h"
#include "tools/viewing/Line.h"

#include <fstream>
#include <sstream>
#include <unistd.h>

namespace Orvanne::Tools {

using namespace Kestrune;

/// Screens tell about somebody's game: that of a player in the middle of a league, or of one who has lived with
/// `evenings`, in a world that is gone afterwards. The player of this machine keeps his own.
class Guest
{
public:
    /// `matches`: of his league, that he has played. `life`: a folder that `evenings` has kept, or none.
    Guest(int matches, const std::filesystem::path& life)
    {
        // Before anything reads a setting. What takes long to make is shared.
        std::filesystem::path kept = Folders::Data() / "cache";
        std::filesystem::create_directories(kept);
        std::filesystem::remove_all(_folder); // somebody with this number was killed
        std::filesystem::create_directories(_folder);
        int64_t now = 1'781'353'200'000; // 13 June 2026, in the midst of the calendar
        if (!life.empty()) {
            std::ifstream(life / "clock") >> now;
            std::filesystem::copy(life, _folder, std::filesystem::copy_options::recursive);
            std::filesystem::remove_all(_folder / "cache");
        }
        std::filesystem::create_directory_symlink(kept, _folder / "cache");
        Folders::SetData(_folder);
        MainThreadDispatcher::Initialize();
        Time::UseManualClock(now);
        ServerSettings world{.Folder = _folder / "server"};
        world.AccountRules.TrustsServices = true;
        world.IsPaid = [](const std::string&, const std::string&) { return true; };
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
        AdsSystem::Start();
        IOfferWallService::SetCurrent(std::make_shared<HouseOfferWall>());
        world.IsDevelopment = true;
        _line = std::make_shared<Line>(std::make_shared<LocalConnection>(std::move(world)));
        CloudClient::Current().SetBuiltInServer(_line);
        GameServices::Start();
        SessionController::Create();
        Wait(GameServices::LogIn());
        if (!life.empty()) {
            return;
        }
        BecomeSomebody();
        TutorialManager::Instance().SkipTutorial();
        for (int match = 1; match <= matches; ++match) {
            match == 2 ? PlayLeagueMatch(5, 7) : PlayLeagueMatch(7, match % 6);
        }
    }
    /// "Debug_SetPlayerLevel {"level": 20}; Dev_SetCoins {"count": 0}": what the server lets developers do. "Match 7:3"
    /// plays one of the league.
    static void Prepare(const std::string& requests)
    {
        std::stringstream list(requests);
        for (std::string request; std::getline(list, request, ';');) {
            std::stringstream parts(request);
            std::string name;
            std::string arguments;
            parts >> name;
            std::getline(parts, arguments);
            if (int own = 0, other = 0; name == "Match" && std::sscanf(arguments.c_str(), "%d:%d", &own, &other) == 2) {
                PlayLeagueMatch(own, other);
                continue;
            }
            try {
                Wait(Grid::PLC()->Ask({name, *Json::Parse(arguments).AsDictionary()}));
            } catch (const std::exception& refusal) {
                std::fprintf(stderr, "%s: %s\n", name.c_str(), refusal.what()); // it may be so already
            }
            Wait(Grid::PLC()->Restore());
        }
    }
    void SetConnection(Connection connection) { _line->State = connection; }
    ~Guest()
    {
        GameServices::Stop();
        ProcessStateBase::ResetAll();
        std::error_code kept;
        std::filesystem::remove_all(_folder, kept);
    }

private:
    template <class T>
    static T Wait(const Task<T>& task)
    {
        while (!task.IsCompleted()) {
            Loop::Frame(1.0 / 30.0);
            usleep(500);
        }
        return task.Result(); // throws what went wrong
    }

    static void BecomeSomebody()
    {
        PlayerController& player = *Grid::PLC();
        Wait(player.Ask({"SetPlayerName", {{"Name", "Lena Vogel"}, {"Region", "DE"}, {"tutorial", true}}}));
        Wait(player.Ask({"Dev_SetLeagueLevel", {{"level", 4}}}));
        Wait(player.Ask({"Debug_SetEloRating", {{"rating", 1284}}}));
        Wait(player.Ask({"Debug_SetPlayerLevel", {{"level", 7}}}));
        Wait(player.Ask({"Dev_SetCoins", {{"count", 12'450}}}));
        Wait(player.Ask({"Dev_SetPremiumCoins", {{"count", 85}}}));
        Wait(player.Ask({"CollectDailyReward", {}}));
        Wait(player.Restore());
        Wait(Commands::ResetLeague());
    }

    static void PlayLeagueMatch(int own, int other)
    {
        const PlayerData& player = *Grid::PLC()->PlayerData();
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = MatchTypes::League;
        result.MatchInfo->OpponentData = Wait(Commands::FindLeagueOpponent());
        result.Fixture = player.CurrentLeague->GetNextFixture(player.ID);
        Wait(Commands::StartMatch(result.MatchInfo, result.Fixture));
        constexpr int64_t duration = 120'000;
        Time::Sleep(duration);
        result.Statistics = std::make_shared<MatchStatisticsData>();
        result.Statistics->BottomPlayer.Points = own;
        result.Statistics->TopPlayer.Points = other;
        result.Statistics->Duration = 60.0f;
        result.WinnerSide = own > other ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        Wait(Commands::SaveMatch(result));
    }

    std::shared_ptr<Line> _line;
    std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("tennis-view-" + std::to_string(getpid()));
};

} // namespace Orvanne::Tools
