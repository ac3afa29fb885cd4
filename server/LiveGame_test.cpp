// The game's own client at the game's own server, inside the program and over HTTP: what each promises the other.

#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/player/CardCommands.h"
#include "game/player/GetUserData.h"
#include "game/player/LookCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/player/ShopCommands.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/session/GameServices.h"
#include "server/LocalConnection.h"
#include "server/http/HttpServer.h"
#include "server/testing/TestPlayer.h"
#include "services/cloud/CloudClient.h"
#include "services/cloud/HttpConnection.h"

#include <gtest/gtest.h>

#include <chrono>
#include <deque>
#include <fstream>
#include <regex>
#include <sstream>
#include <thread>

namespace Orvanne::Kestrune {
namespace {

/// A way on which some answers come to grief.
class RoughWay final : public CloudConnection
{
public:
    enum class Fate { Fine, Lost, Garbled, Doubled };

    explicit RoughWay(std::shared_ptr<CloudConnection> way) : _way(std::move(way)) {}
    std::deque<Fate> Next;
    /// Some wait for lost answers for ever, and keep the way meanwhile.
    void End() { _way.reset(); }

    Task<CloudAnswer> Send(CloudRequest request) override
    {
        Fate fate = Fate::Fine;
        if (!Next.empty()) {
            fate = Next.front();
            Next.pop_front();
        }
        if (fate == Fate::Doubled) {
            _ignored.push_back(_way->Send(request));
        }
        Task<CloudAnswer> sent = _way->Send(std::move(request));
        if (fate == Fate::Lost) {
            _ignored.push_back(sent);
            return _lost.emplace_back().Task();
        }
        return fate == Fate::Garbled ? Tear(sent) : sent;
    }

private:
    static Task<CloudAnswer> Tear(Task<CloudAnswer> sent)
    {
        CloudAnswer answer = co_await sent;
        answer.body.resize(answer.body.size() / 2);
        co_return answer;
    }

    std::shared_ptr<CloudConnection> _way;
    std::vector<Task<CloudAnswer>> _ignored;
    std::vector<TaskSource<CloudAnswer>> _lost;
};

enum class Way { Inside, Http };

class LiveGame : public testing::TestWithParam<Way>
{
protected:
    LiveGame()
    {
        std::shared_ptr<CloudConnection> way;
        Server.Settings.IsDevelopment = true;
        Server.Start();
        if (GetParam() == Way::Http) {
            _http = std::make_unique<HttpServer>(*Server.Server, HttpServer::Settings());
            way = std::make_shared<HttpConnection>("http://127.0.0.1:" + std::to_string(_http->Port()), "", "");
        } else {
            way = std::make_shared<LocalConnection>(Server.Settings);
        }
        Road = std::make_shared<RoughWay>(way);
        CloudClient::Current().SetBuiltInServer(Road);
        GameServices::Start();
        Get(GameServices::LogIn());
    }
    ~LiveGame() override
    {
        GameServices::Stop();
        Road->End(); // the server reads the tables until it has ended
        CloudClient::SetCurrent(nullptr);
    }

    /// The server answers in real time; for the game it passes as `frame` says.
    template <class T>
    auto Get(const Task<T>& task, double frame = 0.0001) -> decltype(task.Result())
    {
        for (int i = 0; i < 20'000 && !task.IsCompleted(); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(500));
            World.Frame(frame);
        }
        return task.Result();
    }
    PlayerData& Player() { return *Grid::PLC()->PlayerData(); }

    /// What both sides believe of the player.
    void ExpectAgreement(const char* when)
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

private:
    std::unique_ptr<HttpServer> _http;
};

INSTANTIATE_TEST_SUITE_P(, LiveGame, testing::Values(Way::Inside, Way::Http),
                         [](const auto& way) { return way.param == Way::Http ? "Http" : "Inside"; });

TEST_P(LiveGame, PlaysALeagueAndAgreesWithTheServerAfterEachMatch)
{
    EXPECT_EQ(Player().ID, CloudClient::Current().CurrentUser()->Id);
    std::string league = Player().CurrentLeague->ID;
    for (int match = 0; match < 9; ++match) {
        Server.Now += 3'600'000; // another ball
        MatchEndEventArgs result = StartLeagueMatch();
        ExpectAgreement("after a start");
        match % 3 == 2 ? Finish(result, 5, 7) : Finish(result, 7, 5);
        Get(Commands::SaveMatch(result));
        if (match < 8) {
            ExpectAgreement("after a match");
        }
    }
    EXPECT_NE(Player().CurrentLeague->ID, league);
}

TEST_P(LiveGame, CountsAMatchOnceWhateverHappensToItsAnswers)
{
    using Fate = RoughWay::Fate;
    for (auto fates : {std::deque{Fate::Lost}, std::deque{Fate::Garbled}, std::deque{Fate::Doubled},
                       std::deque{Fate::Lost, Fate::Garbled, Fate::Lost}}) {
        Server.Now += 3'600'000;
        int played = Player().Statistics.LeagueMatchesPlayed;
        MatchEndEventArgs result = StartLeagueMatch();
        Finish(result, 7, 5);
        Road->Next = fates;
        Get(Commands::SaveMatch(result), 0.5);
        EXPECT_EQ(Player().Statistics.LeagueMatchesPlayed, played + 1);
        ExpectAgreement("after a rough way");
    }
    World.TakeReports(); // of long requests
}

TEST_P(LiveGame, AgreesWithTheServerAfterEveryCommand)
{
    GameData& tables = GameData::Instance();
    PlayerController& controller = *Grid::PLC();
    for (const RequestMessage& gift : {RequestMessage("Dev_SetCoins", {{"count", 100'000}}),
                                       RequestMessage("Dev_SetPremiumCoins", {{"count", 10'000}}),
                                       RequestMessage("Debug_SetSeasonPoints", {{"seasonPoints", 500}}),
                                       RequestMessage("Debug_SetEloRating", {{"rating", 900}}),
                                       RequestMessage("Debug_AddSkillCards", {{"skillId", "power"}, {"count", 50}})}) {
        Get(controller.Ask(gift));
    }
    Get(controller.Restore());
    ASSERT_EQ(Player().Currency.GoldCoins, 100'000);

    const auto& look = Player().PlayerCharacterParams;
    auto boost = tables.Boosts.front();
    auto coach = *std::find_if(tables.Coaches.begin(), tables.Coaches.end(), [](const auto& one) { return !one->HireCost.IsFree(); });
    const std::pair<const char*, std::function<void()>> commands[] = {
        {"UpgradeSkill", [&] { Get(Commands::UpgradeSkill(SkillPointType::Power)); }},
        {"SetPlayerName", [&] { Get(Commands::SetPlayerName("Lena Live", true)); }},
        {"SetFlag", [&] { Get(Commands::SetFlag(tables.FindFlag("FRA"))); }},
        {"SetEquipment", [&] { Get(Commands::SetEquipment(look.Racket->Id())); }},
        {"SetEquipmentColors", [&] { Get(Commands::SetEquipmentColors(look.Racket->Id(), Color::White(), Color{0, 1, 0, 1})); }},
        {"SetCharacterSkin", [&] { Get(Commands::SetCharacterSkin(tables.DefaultMaleCharacter)); }},
        {"CollectDailyReward", [&] { Get(Commands::CollectDailyReward()); }},
        {"GetDailyOffers", [&] { Get(Commands::GetDailyOffers()); }},
        {"PurchaseDailyOffer",
         [&] {
             const auto& offers = Player().Offers.DailyOffers;
             auto sold = std::find_if(offers.begin(), offers.end(), [](const auto& offer) { return !offer.IsWatchAd; });
             Get(Commands::PurchaseDailyOffer(sold->Id));
         }},
        {"PurchaseBoosts", [&] { Get(Commands::PurchaseBoosts(boost, 10)); }},
        {"ConsumeBoost", [&] { Get(Commands::ConsumeBoost(boost->Id)); }},
        {"HireCoach", [&] { Get(Commands::HireCoach(coach)); }},
        {"CollectRatingReward", [&] { Get(Commands::CollectRatingReward(1)); }},
        {"CollectSeasonLevelReward", [&] { Get(Commands::CollectSeasonLevelReward(1, false)); }},
        {"PurchaseSeasonLevel", [&] { Get(Commands::PurchaseSeasonLevel()); }},
        {"WatchAdForLeague", [&] { Get(Commands::WatchAdForLeague()); }},
    };
    for (const auto& [name, run] : commands) {
        Server.Now += 60'000;
        EXPECT_NO_THROW(run()) << name;
        ExpectAgreement(name);
    }
}

TEST(GameRequests, AskForNothingThatTheServerLacks)
{
    std::regex asked(R"re((?:Function = |(?:RequestMessage \w+|RequestMessage|Ask|Do|Tell|Call|SendRequest|SendRequestAsync|SendLightRequestAsync)(?:<[^>]*>)?\(\{?)"(\w+)")re");
    FunctionTable table;
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folders::Content().parent_path() / "game")) {
        std::string name = entry.path().string();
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
    EXPECT_GT(count, 50);
}

} // namespace
} // namespace Orvanne::Kestrune
