// The game's own client at the game's own server, inside the program and over HTTP: what each promises the other.

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/backend/FileManager.h"
#include "game/core/IBugReportService.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/NotificationManager.h"
#include "game/notifications/ServerNotifications.h"
#include "game/player/AccountCommands.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/ShopCommands.h"
#include "game/replay/Record.h"
#include "game/replay/SaveRecordingTask.h"
#include "game/session/PlayerMatchSession.h"
#include "game/social/FriendsController.h"
#include "server/http/HttpServer.h"
#include "server/storage/Database.h"
#include "server/testing/LiveGame.h"
#include "services/LocalPlatform.h"
#include "services/cloud/HttpConnection.h"

#include <fstream>
#include <optional>
#include <regex>
#include <sstream>

namespace Orvanne::Kestrune {
namespace {

// How the client reaches the server: within the program, or through a port of this machine.
enum class Way
{
    Inside,
    Http
};

// Each test runs once for each `Way`, with the same expectations, so a difference between the two
// connections shows as a failure of one of them.
class LiveGameTest : public testing::TestWithParam<Way>, public LiveGame
{
protected:
    LiveGameTest()
    {
        // `Enter` asks for the port, so the HTTP server has to be there first. It wraps the same
        // `GameServer` that the other way uses.
        if (GetParam() == Way::Http) {
            _http = std::make_unique<HttpServer>(*Server.Server, HttpServer::Settings());
        }
        Enter();
    }

    // `_http` is destroyed after this body, so the client has left before its server goes.
    ~LiveGameTest() override { Leave(); }

    /// As when the program is started.
    void Enter()
    {
        // The way is chosen anew at each start, so a test that leaves and enters comes back by the
        // same one.
        Connect(_http ? std::make_shared<HttpConnection>("http://127.0.0.1:" + std::to_string(_http->Port()), "", "")
                      : nullptr);
    }

    /// Of three rounds.
    std::shared_ptr<const TournamentScheduleRecord> JoinTournament()
    {
        for (auto& [function, arguments] : {std::pair("Debug_SetPlayerLevel", JsonDictionary{{"level", 12}}),
                                            std::pair("Dev_SetCoins", JsonDictionary{{"count", 1000}})}) {
            Get(Grid::PLC()->Ask({function, arguments}));
        }
        // Level and coins were changed at the server only. The client must load them before it can
        // join by them.
        Get(Grid::PLC()->Restore());
        auto cup = GameData::Instance().Tournaments.FindScheduledTournament("qtnormal");
        Get(Commands::JoinTournament(cup));
        return cup;
    }
    // No ball is played: the result is put together by hand and takes the usual way of opponent,
    // start and save. Gives the reward that the server's answer names. Needs a tournament that he
    // has joined and is still in.
    RewardData PlayNextRound(int own, int other)
    {
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = MatchTypes::Tournament;
        result.MatchInfo->OpponentData = Get(Commands::FindTournamentOpponent());
        // Read from the profile at each call, so that calls in a row go on from round to round.
        result.Fixture = PlayerDataUtility::GetNextTournamentFixture(Player());
        Get(Commands::StartMatch(result.MatchInfo, result.Fixture));
        Finish(result, own, other);
        return Get(Commands::SaveMatch(result)).Reward;
    }

private:
    std::unique_ptr<HttpServer> _http;
};

INSTANTIATE_TEST_SUITE_P(, LiveGameTest, testing::Values(Way::Inside, Way::Http),
                         [](const auto& way) { return way.param == Way::Http ? "Http" : "Inside"; });

TEST_P(LiveGameTest, PlaysALeagueAndAgreesWithTheServerAfterEachMatch)
{
    EXPECT_EQ(Player().ID, CloudClient::Current().CurrentUser()->Id);
    std::string league = Player().CurrentLeague->ID;
    for (int match = 0; match < 9; ++match) {
        Server.Now += 3'600'000; // another ball
        MatchEndEventArgs result = StartLeagueMatch();
        ExpectAgreement("after a start");
        // Matches 2, 5 and 8 are lost and the other six won, so both outcomes are compared with
        // the server.
        match % 3 == 2 ? Finish(result, 5, 7) : Finish(result, 7, 5);
        Get(Commands::SaveMatch(result));
        // The ninth match ends the league. What is checked after it is that another one has begun.
        if (match < 8) {
            ExpectAgreement("after a match");
        }
    }
    EXPECT_NE(Player().CurrentLeague->ID, league);
}

TEST_P(LiveGameTest, HasAllThatATournamentBringsWhenItsTimeIsUp)
{
    auto cup = JoinTournament();
    PlayNextRound(7, 5);
    // Taken after the reward for the round, so that whatever is added later comes from the
    // tournament.
    int coins = Player().Currency.GoldCoins;
    // Twice its length, so that it is over by the server's clock wherever in it he joined.
    Server.Now += 2 * cup->Tournament->Duration;
    Get(Grid::PLC()->Ask("GetMessages"));
    while (!NotificationManager::Waiting().empty()) { // in his club, where nothing else is open
        NotificationManager::RemoveNotification(NotificationManager::Waiting().front());
    }
    // The client was told nothing directly: it has to learn of the end from the answer to
    // `GetMessages` and what that sets off.
    EXPECT_FALSE(PlayerDataUtility::IsJoinedTournament(Player()));
    EXPECT_GT(Player().Currency.GoldCoins, coins) << "of three rounds he has won one";
    ExpectAgreement("after a tournament");
}

TEST_P(LiveGameTest, TakesThePrizeThatComesWithItsLastMatchForRight)
{
    // While this subscription lives, any report that the game files fails the test, also one about
    // a prize that it didn't expect.
    Subscription reports = IBugReportService::Filed_E.Add([](const auto& report) { ADD_FAILURE() << report.Text; });
    JoinTournament();
    PlayNextRound(7, 5);
    // A lost round puts him out, so this one answer brings the end of the match and of the
    // tournament.
    RewardData reward = PlayNextRound(5, 7);
    World.Advance(0.5); // reports take their time
    EXPECT_FALSE(PlayerDataUtility::IsJoinedTournament(Player()));
    ExpectAgreement("after a tournament");
    Get(Commands::DoubleMatchReward(reward));
    ExpectAgreement("after an advert for all that he saw");
}

/// Lists of matches look in different places for it.
TEST_P(LiveGameTest, CanWatchAMatchAtOnceAndAfterTheNextLoad)
{
    IMatchSession::SetCurrent(std::make_shared<PlayerMatchSession>());
    // Filled when the upload is done. If it is still empty after the saving, nothing was uploaded,
    // and the rest would prove nothing.
    std::optional<Task<>> loading;
    // A profile that was asked for just before the server knew of the recording.
    Subscription sent = FileManager::UploadCompleted.Add([&](bool) { loading = Grid::PLC()->Restore(); });
    MatchEndEventArgs result = StartLeagueMatch();
    Finish(result, 7, 5);
    Get(Commands::SaveMatch(result));
    // Made by hand, as no match was seen: format, statistics, arena and looks are all that is
    // filled in.
    auto record = std::make_shared<Record>();
    record->FormatMode = RecordFormatMode::Animation;
    record->Statistics = result.Statistics;
    record->Arena = GameData::Instance().DefaultArena;
    record->BottomPlayer.Look = record->TopPlayer.Look = Player().PlayerCharacterParams;
    auto saving =
        SaveRecordingTask::Start(record, {result.Fixture, "match", DateTime::FromMilliseconds(Server.Now), {}, false});
    Get(saving->WaitAsync());
    ASSERT_TRUE(loading);
    // The older profile arrives last. It must not take away what the client has learned about the
    // recording in the meantime.
    Get(*loading);
    // The first pass looks at the profile as the late answer left it, the second at one loaded
    // after the server knew of the recording. Both the league's fixtures and the last matches must
    // have it each time.
    for (const char* when : {"at once", "after a load"}) {
        auto fixture = Player().CurrentLeague->FindFixture(result.Fixture->id);
        EXPECT_TRUE(fixture && fixture->IsRecordingAvailable()) << when;
        EXPECT_TRUE(Player().Statistics.LastMatches.front()->IsRecordingAvailable()) << when;
        Get(Grid::PLC()->Restore());
    }
}

TEST_P(LiveGameTest, CountsAMatchOnceWhateverHappensToItsAnswers)
{
    using Fate = RoughWay::Fate;
    // Each list is what happens to the next requests, in this order; the last one spoils three in
    // a row.
    for (auto fates : {std::deque{Fate::Lost}, std::deque{Fate::Garbled}, std::deque{Fate::Doubled},
                       std::deque{Fate::Lost, Fate::Garbled, Fate::Lost}}) {
        Server.Now += 3'600'000;
        int played = Player().Statistics.LeagueMatchesPlayed;
        MatchEndEventArgs result = StartLeagueMatch();
        Finish(result, 7, 5);
        // Set only after the start, so that the trouble hits the saving and not the requests
        // before it.
        Road->Next = fates;
        Get(Commands::SaveMatch(result), 0.5);
        // The server may get the same result several times, and the count must still go up by one.
        EXPECT_EQ(Player().Statistics.LeagueMatchesPlayed, played + 1);
        ExpectAgreement("after a rough way");
    }
    World.TakeReports(); // of long requests
}

TEST_P(LiveGameTest, CountsAMatchOnceWhenTheGameIsKilledBeforeItsAnswer)
{
    using Fate = RoughWay::Fate;
    std::string player = Player().ID;
    int played = 0;
    // By either fate the game has no answer when it ends, and can't tell whether the server knows
    // the result.
    for (Fate fate : {Fate::Unsent, Fate::Lost}) {
        Server.Now += 3'600'000;
        MatchEndEventArgs result = StartLeagueMatch();
        Finish(result, 7, 5);
        Road->Next = {fate};
        Task<SaveMatchResponse> saving = Commands::SaveMatch(result);
        // Sleeps as well as passing frames, because a request over HTTP takes real time. After
        // 20'000 rounds it gives up.
        for (int i = 0; i < 20'000 && !Road->IsOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            World.Frame(0.001);
        }
        // Had the saving finished, the game would not be ended in the middle of it, and the test
        // would show nothing.
        ASSERT_FALSE(saving.IsCompleted());
        Leave();

        Enter();
        EXPECT_EQ(Player().ID, player);
        // Runs on through both fates: 1 and 2 with the first, 3 and 4 with the second. All four
        // were 7:5, so the matches won must be as many.
        EXPECT_EQ(Player().Statistics.LeagueMatchesPlayed, ++played);
        ExpectAgreement("after the next start");

        // So does the next one.
        Server.Now += 3'600'000;
        result = StartLeagueMatch();
        Finish(result, 7, 5);
        Get(Commands::SaveMatch(result));
        EXPECT_EQ(Player().Statistics.LeagueMatchesPlayed, ++played);
        EXPECT_EQ(Player().Statistics.LeagueMatchesWon, played);
        ExpectAgreement("after the next match");
    }
}

TEST_P(LiveGameTest, TellsOnceWhatBecameOfAMatchInWhichTheGameWasEnded)
{
    // Restarts the game and gives the text that waits for the player, or an empty one. The message
    // is taken away, so that the next call shows only what the server tells anew.
    auto told = [this] {
        World.Advance(1.0); // the same request in the same moment would get its first answer again
        Leave();
        Enter();
        std::string text;
        if (NotificationManager::HasNotification("Text")) {
            auto news = NotificationManager::Waiting().front();
            // A cast to a reference throws when something else waits in front, and so fails the
            // test.
            text = dynamic_cast<const TextMessageNotification&>(*news).Text;
            NotificationManager::RemoveNotification(news);
        }
        return text;
    };
    StartLeagueMatch();
    // No point was noted, so he is told of another try; below, at 0:1, the match is cut off for
    // good.
    EXPECT_EQ(told(), LocalizationManager::Text("match.cutoff.again.energy"));
    EXPECT_EQ(told(), "");
    MatchEndEventArgs left = StartLeagueMatch();
    Commands::NoteMatchState(left.Fixture->id, Score(0, 1));
    EXPECT_EQ(told(), LocalizationManager::Text("match.cutoff"));
    EXPECT_EQ(told(), "");
    // Two matches were left, and only the one in which he was behind counts.
    EXPECT_EQ(Player().Statistics.LeagueMatchesPlayed, 1);
}

/// So often that it would hide what players write.
TEST_P(LiveGameTest, TellsAtItsNextStartHowItWasEndedAndOnlyTheLastTimeIsKept)
{
    for (int start = 0; start < 2; ++start) {
        Leave();
        Enter();
        Get(Grid::PLC()->Ask("GetMessages"));
    }
    auto log = Database(Server.Settings.DatabaseAddress()).List<std::string, std::string>("SELECT kind, text FROM log");
    // Two ends of the game have been told by now, and one row is left of them.
    ASSERT_EQ(log.size(), 1u);
    EXPECT_EQ(std::get<0>(log[0]), "Exit");
    EXPECT_NE(std::get<1>(log[0]).find("App paused = False"), std::string::npos) << std::get<1>(log[0]);
}

TEST(LiveFriends, AreThoseOfALinkedAccountWhoPlayToo)
{
    LiveGame game;
    // The first friend is linked to Mia's account below. Nobody in the game has the second, so he
    // must not appear.
    Files::WriteText(Folders::Data() / "friends.json",
                     R"([{"id": "mia there", "name": "Mia"}, {"id": "somebody", "name": "Bo"}])");
    LocalPlatform::Start();
    TestPlayer mia(game.Server, "mia");
    mia.LogIn();
    mia.Send("PUT", "users/me/links/facebook", JsonDictionary{{"id", "mia there"}});
    game.Connect();
    // Empty although Mia is linked already: the player's own account isn't yet.
    EXPECT_TRUE(game.Get(FriendsController::GetFriends()).empty());
    int coins = game.Player().Currency.GoldCoins;
    EXPECT_EQ(game.Get(Commands::LinkAccount("facebook")), ErrorCode::NoError);
    EXPECT_EQ(game.Player().Currency.GoldCoins, coins + GameConfig::LinkFacebookReward);
    game.ExpectAgreement("after the link");
    auto friends = game.Get(FriendsController::GetFriends());
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends.front()->ID, mia.Id);
    game.Get(Commands::UnlinkAccount("facebook"));
    EXPECT_TRUE(game.Get(FriendsController::GetFriends()).empty());
}

TEST(GameRequests, AskForNothingThatTheServerLacks)
{
    // Finds calls such as `Ask("GetMessages"` or `Ask({"GetMessages"`, with or without template
    // arguments, and captures the name. A name that is passed in a variable is not seen.
    std::regex asked(
        R"re((?:Function = |(?:RequestMessage \w+|RequestMessage|Ask|Do|Tell|Call|SendRequest|SendRequestAsync|SendLightRequestAsync)(?:<[^>]*>)?\(\{?)"(\w+)")re");
    FunctionTable table;
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folders::Content().parent_path() / "game")) {
        std::string name = entry.path().string();
        // Tests and their helpers are left out: what they ask for is not what the game asks for.
        if (!entry.is_regular_file() || name.find("_test.cpp") != name.npos || name.find("/testing/") != name.npos) {
            continue;
        }
        std::ostringstream text;
        text << std::ifstream(entry.path()).rdbuf();
        std::string code = text.str();
        for (std::sregex_iterator found(code.begin(), code.end(), asked), end; found != end; ++found, ++count) {
            EXPECT_TRUE(table.Find(found->str(1))) << name << " asks for " << found->str(1);
        }
    }
    // If the pattern no longer fitted the code, nothing would be found and every check above would
    // pass. This notices it.
    EXPECT_GT(count, 50);
}

} // namespace
} // namespace Orvanne::Kestrune
