#pragma once

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/player/GetUserData.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "server/LocalConnection.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <chrono>
#include <deque>
#include <thread>

namespace Orvanne::Kestrune {

/// A way on which some requests and answers come to grief.
class RoughWay final : public CloudConnection
{
public:
    enum class Fate
    {
        Fine,
        /// The server refuses it, as a damaged one.
        Refused,
        /// Its answer is.
        Lost,
        /// After the game has lost its patience for the first time.
        Late,
        Garbled,
        Doubled,
        /// It never gets there, and nobody hears of that.
        Unsent
    };

    explicit RoughWay(std::shared_ptr<CloudConnection> way) : _way(std::move(way)) {}
    /// Of the next things that the player does; those after them are fine, and so is what the game does by itself.
    std::deque<Fate> Next;
    void Stop() override { _way->Stop(); }
    /// All that was to happen has, and the server has done what reached it.
    bool IsOver() const
    {
        return Next.empty() && std::ranges::all_of(_ignored, [](const auto& sent) { return sent.IsCompleted(); });
    }

    Task<CloudAnswer> Send(CloudRequest request) override
    {
        Fate fate = Fate::Fine;
        if (!Next.empty() && IsDeed(request.path)) {
            fate = Next.front();
            Next.pop_front();
        }
        if (fate == Fate::Unsent) {
            return _lost.emplace_back().Task();
        }
        if (fate == Fate::Refused) {
            Damage(request);
        }
        if (fate == Fate::Doubled) {
            _ignored.push_back(_way->Send(request));
        }
        Task<CloudAnswer> sent = _way->Send(std::move(request));
        switch (fate) {
        case Fate::Lost:
            _ignored.push_back(sent);
            return _lost.emplace_back().Task();
        case Fate::Late:
            return Delay(sent);
        case Fate::Garbled:
            return Tear(sent);
        default:
            return sent;
        }
    }

private:
    static bool IsDeed(std::string_view path)
    {
        constexpr std::string_view functions = "functions/";
        constexpr std::string_view byItself[] = {"RunCommands", "SetHints", "GetUserData_v2"};
        return path.starts_with(functions) &&
               std::find(std::begin(byItself), std::end(byItself), path.substr(functions.size())) == std::end(byItself);
    }
    static void Damage(CloudRequest& request)
    {
        Json body = Json::Parse(TextOf(request.body));
        (*body.AsDictionary())["Sgn"] = "damaged";
        std::string text = body.Write();
        request.body.assign(text.begin(), text.end());
    }
    static Task<CloudAnswer> Tear(Task<CloudAnswer> sent)
    {
        CloudAnswer answer = co_await sent;
        answer.body.resize(answer.body.size() / 2);
        co_return answer;
    }
    static Task<CloudAnswer> Delay(Task<CloudAnswer> sent)
    {
        constexpr float late = 30.0f;
        CloudAnswer answer = co_await sent;
        co_await RealSeconds(late);
        co_return answer;
    }

    std::shared_ptr<CloudConnection> _way;
    std::vector<Task<CloudAnswer>> _ignored;
    std::vector<TaskSource<CloudAnswer>> _lost;
};

/// The game's own client at the game's own server, without a window. `Connect`, then play.
class LiveGame
{
public:
    LiveGame()
    {
        Server.Settings.IsDevelopment = true;
        Server.Start();
    }
    ~LiveGame() { Leave(); }

    /// `way`: another one than that inside the program.
    void Connect(std::shared_ptr<CloudConnection> way = nullptr)
    {
        // Nobody starts it twice in a millisecond: the server would take the second start's requests for the first
        // one's.
        Time::UseManualClock(Time::UtcMilliseconds() + 1000);
        Road = std::make_shared<RoughWay>(way ? way : std::make_shared<LocalConnection>(Server.Settings));
        CloudClient::Current().SetBuiltInServer(Road);
        GameServices::Start();
        Get(GameServices::LogIn());
    }

    /// As when the program is closed.
    void Leave()
    {
        if (std::exchange(Road, nullptr)) {
            GameServices::Stop();
        }
    }

    /// The server answers in real time; for the game it passes as `frame` says.
    template <class T>
    T Get(const Task<T>& task, double frame = 0.0001)
    {
        for (int i = 0; i < 20'000 && !task.IsCompleted(); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(500));
            World.Frame(frame);
        }
        return task.Result();
    }
    PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

    /// What both sides believe of the player.
    void ExpectAgreement(const std::string& when)
    {
        Json here = Player().Write();
        Json there = Get(GetUserData({}))->Write();
        for (const char* section : {"Currency", "ELO", "level", "Skills", "Inventory", "Statistics"}) {
            const Json& own = TestPlayer::At(TestPlayer::At(here, "UserData"), section);
            const Json& other = TestPlayer::At(TestPlayer::At(there, "UserData"), section);
            EXPECT_EQ(own.Write(), other.Write()) << when << ": " << section;
        }
    }

    MatchEndEventArgs StartLeagueMatch()
    {
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = MatchTypes::League;
        result.Fixture = Player().CurrentLeague->GetNextFixture(Player().ID);
        Get(Commands::StartMatch(result.MatchInfo, result.Fixture));
        return result;
    }
    void Finish(MatchEndEventArgs& result, int own, int other)
    {
        Server.Now += 120'000;
        result.Statistics = std::make_shared<MatchStatisticsData>();
        result.Statistics->BottomPlayer.Points = own;
        result.Statistics->TopPlayer.Points = other;
        result.Statistics->Duration = 60.0f;
        result.WinnerSide = own > other ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    }

    TestWorld World;
    TestServer Server;
    std::shared_ptr<RoughWay> Road;
};

} // namespace Orvanne::Kestrune
