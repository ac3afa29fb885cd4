// An evening with the game, from the icon to the second match, at the server inside it.

#include "engine/net/Http.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/testing/TestWorld.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IConnectionScreens.h"
#include "game/cameras/CameraController.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/Judge.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/LookCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/ISessionScreens.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "server/LocalConnection.h"
#include "server/testing/PassFrame.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"

#include <gtest/gtest.h>

#include <malloc.h>

namespace Orvanne::Kestrune {
namespace {

/// Cuts the line when the test says so.
class Line final : public CloudConnection
{
public:
    explicit Line(std::shared_ptr<CloudConnection> way) : _way(std::move(way)) {}
    // Looked at when a request is sent: it fails at once with `ConnectionFailed`. Requests under
    // way are not touched.
    bool IsCut = false;
    /// Nothing comes back.
    bool IsDead = false;
    void Stop() override { _way->Stop(); }

    Task<CloudAnswer> Send(CloudRequest request) override
    {
        if (IsCut) {
            TaskSource<CloudAnswer> lost;
            lost.TrySetError(std::make_exception_ptr(CloudError(CloudError::ConnectionFailed, "The line is cut")));
            return lost.Task();
        }
        // The task stays open, and its source is kept in `_lost` as long as the line exists.
        // Setting `IsDead` back helps later requests, not these.
        return IsDead ? _lost.emplace_back().Task() : _way->Send(std::move(request));
    }

private:
    std::vector<TaskSource<CloudAnswer>> _lost;
    std::shared_ptr<CloudConnection> _way;
};

// Stands in for the screens and notes what would be seen. `Now` is the last screen; an error
// during play only raises `Errors` and leaves `Now`, while a failed loading sets `Now` and isn't
// counted.
struct Screens final : ISessionScreens
{
    std::string Now;
    int Errors = 0;
    int PolicyAskedFor = 0;
    void ShowLoading(std::string_view) override { Now = "loading"; }
    Task<> AskForPrivacy() override
    {
        PolicyAskedFor = GameConfig::Downloaded().PrivacyPolicyVersion;
        return CompletedTask<void>();
    }
    void ShowMainScreen() override { Now = "main"; }
    void ShowMatch(const std::shared_ptr<MatchInfo>&) override { Now = "match"; }
    void ShowError(ErrorCode, const std::string&) override { ++Errors; }
    void ShowLoadingError(ErrorCode, const std::string&) override { Now = "failed"; }
};

// Runs the whole client against a server within the program. Tests act through `Session`, disturb
// the connection through `Way`, and read from `Shown` what the player would see.
class LiveSession : public testing::Test
{
protected:
    LiveSession()
    {
        Server.Settings.IsDevelopment = true;
        Server.Start();
        // The line must be in place before the services start, so that every request of the game
        // passes through it.
        Way = std::make_shared<Line>(std::make_shared<LocalConnection>(Server.Settings));
        CloudClient::Current().SetBuiltInServer(Way);
        GameServices::Start();
        ISessionScreens::SetCurrent(Shown);
        Session = SessionController::Create();
    }
    ~LiveSession() override
    {
        World.TakeReports();
        // The members are destroyed after this body, so the services stop while server and line
        // still exist.
        GameServices::Stop();
    }
    /// Until that is shown.
    template <class Condition>
    bool WaitUntil(Condition isTrue)
    {
        // Gives up after 200'000 frames and returns false, so that a screen that doesn't come
        // fails the test instead of hanging it.
        for (int i = 0; i < 200'000 && !isTrue(); ++i) {
            PassFrame(World, Server);
        }
        return isTrue();
    }
    bool WaitFor(const std::string& screen)
    {
        // True at once when that screen is still shown from before. Whoever waits for "main" while
        // on "main" must first wait for "loading", or he has waited for nothing.
        return WaitUntil([&] { return Shown->Now == screen; });
    }
    template <class T>
    void Wait(const Task<T>& task)
    {
        EXPECT_TRUE(WaitUntil([&] { return task.IsCompleted(); }));
    }
    /// The server has answered to the last match.
    void WaitForSaving() { Wait(*Session->MatchSaving()); }
    /// Without a line he gives up at once, or waits until it is back.
    void BePatient(bool isPatient)
    {
        struct Asked final : IConnectionScreens
        {
            Task<bool> AskToRetry(ErrorCode, std::string, bool) override
            {
                // A patient player mends the line with his answer: `IsCut` becomes false, and the
                // retry gets through. An impatient one leaves it cut and declines. Holds until the
                // next `BePatient`.
                way->IsCut &= !isPatient;
                return CompletedTask<bool>(isPatient);
            }
            std::shared_ptr<Line> way;
            bool isPatient = false;
        };
        auto asked = std::make_shared<Asked>();
        asked->way = Way;
        asked->isPatient = isPatient;
        IConnectionScreens::SetCurrent(asked);
    }
    std::shared_ptr<LeagueFixtures> NextFixture()
    {
        // Taken from the client's profile, which may lag behind the server.
        const PlayerData& player = *Grid::PLC()->PlayerData();
        return player.CurrentLeague->GetNextFixture(player.ID);
    }

    // Made first and destroyed last, after the session and the server.
    TestWorld World;
    TestServer Server;
    std::shared_ptr<Line> Way;
    std::shared_ptr<Screens> Shown = std::make_shared<Screens>();
    Ref<SessionController> Session;
};

TEST_F(LiveSession, LeadsFromTheIconThroughMatchesAndHomeAgain)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main")) << Session->LoadStage();
    EXPECT_TRUE(Session->IsGameLoaded());
    // A long evening now and then, to see whether memory stays level: MATCHES=50.
    const char* wanted = std::getenv("MATCHES");
    // Without the variable two matches are played. `atoi` makes 0 of a text without a number, and
    // then none is.
    int matches = wanted ? std::atoi(wanted) : 2;
    for (int match = 1; match <= matches; ++match) {
        Server.Now += 3'600'000; // another ball
        Session->StartLeagueMatch(NextFixture());
        ASSERT_TRUE(WaitFor("match"));
        ASSERT_TRUE(Grid::JDG()->IsMatchPlaying());
        Server.Now += 120'000;
        Grid::JDG()->InterruptAndEndMatchWithScore(7, 2, false);
        ASSERT_TRUE(WaitFor("main"));
        EXPECT_EQ(Session->CurrentMatch(), nullptr);
        // The main screen comes before the server has answered, so the count is right only after
        // this.
        WaitForSaving();
        EXPECT_EQ(Grid::PLC()->PlayerData()->Statistics.LeagueMatchesPlayed, match);
        if (wanted) {
            std::printf("match %d: %.1f MB\n", match,
                        static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6);
        }
    }
}

TEST_F(LiveSession, WhoWaitsInVainForAnOpponentGoesHomeAndPlaysLater)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main")) << Session->LoadStage();
    int balls = Grid::PLC()->Energy();
    // The search gets no answer at all, neither an opponent nor an error, so it lasts until he
    // leaves it.
    Way->IsDead = true;
    Session->StartLeagueMatch(NextFixture());
    ASSERT_TRUE(WaitUntil([this] { return Session->IsSearchingOpponent(); }));
    Session->LeaveSearch();
    ASSERT_TRUE(WaitFor("main"));
    EXPECT_EQ(Session->CurrentMatch(), nullptr);
    EXPECT_EQ(Shown->Errors, 0) << "he has left it himself";
    // Leaving the search costs no ball.
    EXPECT_EQ(Grid::PLC()->Energy(), balls);
    Way->IsDead = false;
    // The earlier request is still open, and must not hinder a new one.
    Session->StartLeagueMatch(NextFixture());
    EXPECT_TRUE(WaitFor("match"));
}

TEST_F(LiveSession, WhoIsAwayFromAMatchThatCountsLosesItOnlyWhenHeIsBehind)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    // The game sees a pause, a clock that has moved on, and the return. No frame passes in
    // between.
    auto beAway = [&](int64_t milliseconds) {
        Loop::Paused_E.Invoke(true);
        Time::UseManualClock(Time::UtcMilliseconds() + milliseconds);
        Loop::Paused_E.Invoke(false);
    };
    std::string fixture = NextFixture()->id;
    Session->StartLeagueMatch(NextFixture());
    ASSERT_TRUE(WaitFor("match"));
    beAway(10'000);
    EXPECT_TRUE(Grid::JDG()->IsMatchPlaying());
    // Ten seconds are allowed and one millisecond more is not. The first absence isn't added to
    // this one.
    beAway(10'001);
    EXPECT_FALSE(Session->IsGameLoaded()) << "nobody was ahead: from the icon on";
    ASSERT_TRUE(WaitFor("main"));
    // The same fixture is next again, so the broken match was not counted.
    EXPECT_EQ(NextFixture()->id, fixture);

    Server.Now += 3'600'000;
    Session->StartLeagueMatch(NextFixture());
    ASSERT_TRUE(WaitFor("match"));
    // One point need not put him ahead, so points are added until the score says that the other
    // side leads.
    while (Grid::JDG()->Score().GetLeadingPlayer() != PlayerCourtSides::TopPlayer) {
        Grid::JDG()->DebugAddPoint(PlayerCourtSides::TopPlayer);
        World.Frame(0.02);
    }
    beAway(10'001);
    ASSERT_TRUE(WaitFor("main"));
    WaitForSaving();
    // Of the two matches only the second, in which he was behind, has counted.
    EXPECT_EQ(Grid::PLC()->PlayerData()->Statistics.LeagueMatchesPlayed, 1);
}

TEST_F(LiveSession, MayEndWhileItLogsInAgain)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main")) << Session->LoadStage();
    Session->ReloadGame();
    // Stops at the very frame in which the log-in is under way, so that the services end with a
    // request open.
    for (int i = 0; i < 20'000 && Session->LoadStage() != "login"; ++i) {
        World.Frame(0.02);
    }
    ASSERT_EQ(Session->LoadStage(), "login");
    // Clears what was reported before, so that the last check sees only what the ending brings
    // about.
    World.TakeReports();
    // The fixture's destructor stops the services once more, so `Stop` has to bear a second call.
    GameServices::Stop();
    SceneObject::DestroyAll();
    EXPECT_TRUE(World.TakeReports().empty());
}

TEST_F(LiveSession, AFailureIsToldAndTheNextTryWorks)
{
    Way->IsCut = true;
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("failed"));
    EXPECT_EQ(Session->LoadStage(), "login");
    EXPECT_FALSE(Session->IsLoggedIn());
    Way->IsCut = false;
    Session->ReloadGame();
    ASSERT_TRUE(WaitFor("main")) << Session->LoadStage();

    // No opponent, no match: he is in his club as if he had never asked.
    Grid::PLC()->PlayerData()->Currency.Energy = 0;
    // A copy, so that the fixture in the profile keeps its id.
    auto unknown = std::make_shared<LeagueFixtures>(*NextFixture());
    unknown->id = "nobody knows it";
    Session->StartLeagueMatch(unknown);
    // "main" is still shown from before; only after "loading" does the next "main" mean that he
    // has come back.
    EXPECT_TRUE(WaitFor("loading"));
    EXPECT_TRUE(WaitFor("main"));
    EXPECT_EQ(Shown->Errors, 1);
    EXPECT_EQ(Session->CurrentMatch(), nullptr);
    EXPECT_FALSE(Grid::JDG()->IsMatchPlaying());

    Session->WatchReplay("http://127.0.0.1:1/nothing");
    EXPECT_TRUE(WaitUntil([&] { return Shown->Errors == 2; }));
    EXPECT_TRUE(WaitFor("main"));
}

TEST_F(LiveSession, AMatchIsSavedWhenThereIsAWayAgain)
{
    BePatient(false);
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    Session->StartLeagueMatch(NextFixture());
    ASSERT_TRUE(WaitFor("match"));
    Server.Now += 120'000;
    // Cut after the start and before the end, so that it is the result that can't be sent.
    Way->IsCut = true;
    Grid::JDG()->InterruptAndEndMatchWithScore(7, 2, false);
    ASSERT_TRUE(WaitFor("main"));
    // Canceled rather than failed, since he declined to try again.
    EXPECT_TRUE(Session->MatchSaving()->IsCanceled());

    // Still without a line, the next start can't succeed either and leads back home.
    Session->StartLeagueMatch(NextFixture());
    ASSERT_TRUE(WaitFor("loading"));
    ASSERT_TRUE(WaitFor("main"));
    EXPECT_EQ(Shown->Errors, 0) << "he gave up himself";

    Way->IsCut = false;
    // Only frames pass here. The game has to notice by itself that the line is back and send the
    // kept result.
    EXPECT_TRUE(WaitUntil([] { return Grid::PLC()->PlayerData()->Statistics.LeagueMatchesPlayed == 1; }))
        << "he has done nothing for it";
}

TEST_F(LiveSession, TheNextMatchFollowsThoughTheServerHasntHeardOfTheLastOne)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    // Plays a match whose result doesn't get through. It leaves the line cut and the player
    // impatient, so whoever calls it must mend one or the other before going on.
    auto playUnheard = [&](auto start, int own, int other) {
        BePatient(false);
        start();
        ASSERT_TRUE(WaitFor("match"));
        Server.Now += 120'000;
        Way->IsCut = true;
        Grid::JDG()->InterruptAndEndMatchWithScore(own, other, false);
        ASSERT_TRUE(WaitFor("main"));
    };
    // What the club offers then is the match that he has played.
    auto startLeague = [&] { Session->StartLeagueMatch(NextFixture()); };
    playUnheard(startLeague, 7, 2);
    Way->IsCut = false;
    startLeague();
    ASSERT_TRUE(WaitFor("match"));
    // He asked for the match of day 1 again, as his club still offered it. The first result is
    // delivered before the start, and so he gets day 2.
    EXPECT_EQ(Session->CurrentFixture()->day, 2);
    Session->LeaveMatch();
    ASSERT_TRUE(WaitFor("main"));
    WaitForSaving();

    for (auto& [function, arguments] : {std::pair("Debug_SetPlayerLevel", JsonDictionary{{"level", 12}}),
                                        std::pair("Dev_SetCoins", JsonDictionary{{"count", 1000}})}) {
        Wait(Grid::PLC()->Ask({function, arguments}));
    }
    Wait(Grid::PLC()->Restore());
    Wait(Commands::JoinTournament(GameData::Instance().Tournaments.FindScheduledTournament("qtnormal")));
    // Looks for the fixture when it is called, not here, so each start asks for what the profile
    // offers then.
    auto startTournament = [&] {
        Session->StartTournamentMatch(PlayerDataUtility::GetNextTournamentFixture(Player()));
    };
    playUnheard(startTournament, 7, 2);
    // Here nobody mends the line beforehand: it comes back when he agrees to try again during the
    // start.
    BePatient(true);
    startTournament();
    ASSERT_TRUE(WaitFor("match"));
    EXPECT_EQ(Session->CurrentFixture()->day, 2);
    Grid::JDG()->InterruptAndEndMatchWithScore(7, 2, false);
    ASSERT_TRUE(WaitFor("main"));
    WaitForSaving();

    // A lost round puts him out. The start that follows finds no match left, and he must come home
    // without an error.
    playUnheard(startTournament, 2, 7);
    BePatient(true);
    startTournament();
    EXPECT_TRUE(WaitFor("loading"));
    EXPECT_TRUE(WaitFor("main"));
    EXPECT_FALSE(PlayerDataUtility::IsJoinedTournament(Player())) << "that was the last one there";
    EXPECT_EQ(Shown->Errors, 0);
}

/// Only the first lesson tells the server how far he is, and much can happen before.
TEST_F(LiveSession, WhoHasOnlyHisNameIsStillTaught)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    Wait(Commands::SetPlayerName("Lena Anew", true));
    Session->ReloadGame();
    // Makes sure that the reload has begun, as "main" is still shown from before.
    ASSERT_TRUE(WaitFor("loading"));
    ASSERT_TRUE(WaitFor("main"));
    EXPECT_EQ(Player().Name, "Lena Anew");
    EXPECT_FALSE(TutorialManager::Instance().IsTutorialComplete());
}

TEST_F(LiveSession, AsksAboutThePolicyThatTheServerNames)
{
    // Answers the request for the configuration within the test. `PolicyAskedFor` begins at 0, so
    // a 7 can only come from here.
    Http::Route("http://config", [](const HttpRequest&) {
        constexpr std::string_view config =
            R"({"BU": ["app://"], "Stats": [{"Addr": "127.0.0.1"}], "PrivacyPolicy_Ver": 7})";
        return CompletedTask<HttpAnswer>(HttpAnswer{200, Bytes(config.begin(), config.end())});
    });
    // Set before the loading, which fetches the configuration from this address.
    BackendManager::GetServerInfo(BackendManager::ProdServerId)->ConfigUrlFormat = "http://config";
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    EXPECT_EQ(Shown->PolicyAskedFor, 7);
}

/// What the device had counted once came back with the next load.
TEST_F(LiveSession, AResetAccountHasAchievedNothing)
{
    Session->LoadGame();
    ASSERT_TRUE(WaitFor("main"));
    auto achieved = [] {
        const Achievement& director = *FindById(GameData::Instance().Achievements, std::string_view("director"));
        return PlayerDataUtility::GetAchievementProgress(*Grid::PLC()->PlayerData(), director);
    };
    // One change of camera, raised by hand, is enough to give this achievement a progress of 1.
    CameraController::CameraChanged.Invoke({CameraTypes::CentreCourtCamera});
    EXPECT_EQ(achieved(), 1);
    Task<> resetting = Session->ResetAccount();
    // A word that no screen sets. Otherwise the old "main" would end the wait before the account
    // is reset.
    Shown->Now = "resetting";
    ASSERT_TRUE(WaitFor("main"));
    EXPECT_EQ(achieved(), 0);
}

} // namespace
} // namespace Orvanne::Kestrune
