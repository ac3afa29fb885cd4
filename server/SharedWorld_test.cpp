// Two servers with the same tables, as behind a load balancer. Each request comes to either of them, or to both at
// once.

#include "game/data/profile/ClanInfo.h"
#include "game/data/tables/GameConfig.h"
#include "server/testing/TestPlayer.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

// Lets eight players ask two servers that share one database, and checks that the servers act as
// one. Players with even numbers ask the first server, those with odd numbers the second.
// `CountAccepted` sends a request from all eight at once and counts the answers that are `Ok`; the
// tests then compare this count, or what was stored, with what a single server would allow. All
// players take their time from `Server.Now`.
class SharedWorldTest : public ServerTest
{
protected:
    SharedWorldTest()
    {
        Server.Settings.IsDevelopment = true;
        Server.Start();
        // Made after `IsDevelopment` is set, so both servers allow the `Dev_` and `Debug_`
        // functions.
        Other = std::make_unique<GameServer>(Server.Settings);
        for (int i = 0; i < 8; ++i) {
            GameServer& server = i % 2 == 0 ? *Server.Server : *Other;
            Players.push_back(
                std::make_unique<FakeGame>([&server](const CloudRequest& request) { return server.Handle(request); },
                                           [this] { return Server.Now.load(); }));
            Players.back()->SignUp("player " + std::to_string(i));
            // Asked once so that the profile exists before a test begins.
            Players.back()->Ask("GetUserData_v2");
        }
    }

    /// All at the same time. Gives how many were not refused.
    int CountAccepted(const std::function<JsonDictionary(FakeGame&)>& ask)
    {
        std::atomic<int> accepted = 0;
        std::vector<std::jthread> threads;
        for (const auto& player : Players) {
            threads.emplace_back([&] { accepted += FakeGame::StatusOf(ask(*player)) == ResponseStatus::Ok; });
        }
        // Clearing joins the threads. Without it the result would be read while requests are still
        // running, since the vector is destroyed only after the return value is taken.
        threads.clear();
        return accepted;
    }

    // Declared before `Players` and thus destroyed after them, because half of them hold a
    // reference to this server.
    std::unique_ptr<GameServer> Other;
    /// Every other one asks the other server.
    std::vector<std::unique_ptr<FakeGame>> Players;
};

TEST_F(SharedWorldTest, ARequestThatComesToBothCountsOnce)
{
    TestPlayer lena(Server);
    EXPECT_EQ(CountAccepted([&](FakeGame& way) {
                  // All eight take on Lena's session and id and keep them for the rest of the
                  // test, so each request below comes from one player over two servers.
                  way.Session = lena.Session;
                  way.Id = lena.Id;
                  return way.Ask("GetUserData_v2");
              }),
              8)
        << "there was no profile yet";
    lena.Ask("Dev_SetPremiumCoins", {{"count", 1000}});
    auto boost = GameData::Instance().FindBoost("forehandpower");
    for (int bought = 10; bought <= 100; bought += 10) {
        JsonDictionary request{{"boostId", boost->Id}, {"count", 10}};
        // Stamped once and then repeated unchanged by all eight. Each gets `Ok`, but the purchase
        // counts once: the first round leaves 10 boosts and not 80. The next round has a new stamp
        // and leads to 20.
        lena.Stamp("PurchaseBoost", request);
        EXPECT_EQ(CountAccepted([&](FakeGame& way) { return way.Repeat("PurchaseBoost", request); }), 8);
        EXPECT_EQ(lena.LogIn()->Inventory.FindBoost(*boost)->Count, bought);
    }
}

TEST_F(SharedWorldTest, OneNameIsForOnePlayer)
{
    for (const char* name : {"Lena One", "Lena Two", "Lena Three"}) {
        EXPECT_EQ(CountAccepted([&](FakeGame& player) { return player.Ask("SetPlayerName", {{"Name", name}}); }), 1);
    }
}

TEST_F(SharedWorldTest, TheLastPlaceOfAClanIsForOne)
{
    // Only prepares the players, so the count isn't looked at.
    CountAccepted([](FakeGame& player) {
        player.Ask("Debug_SetPlayerLevel", {{"level", 12}});
        return player.Ask("Dev_SetPremiumCoins", {{"count", 1000}});
    });
    // A copy that uses the same server but signs up as somebody new. The eight stay as they are
    // and can all ask to join.
    FakeGame leader = *Players.front();
    leader.SignUp("leader");
    leader.Ask("Debug_SetPlayerLevel", {{"level", 12}});
    leader.Ask("Dev_SetPremiumCoins", {{"count", 1000}});
    const JsonDictionary founded = leader.Ask("CreateClan", {{"ClanName", "Ours"}, {"ClanDesc", ""}, {"MinRating", 0}});
    auto clan = FromJson<ClanInfo>(*founded.Find("Data"));
    // Leaves exactly one place: a clan with one member gets a limit of 2, for which eight players
    // then ask.
    Database(Server.Settings.DatabaseAddress())
        .Run("UPDATE clans SET max_members = ? WHERE id = ?", std::ssize(clan.Members) + 1, clan.Id);
    EXPECT_EQ(CountAccepted([&](FakeGame& player) { return player.Ask("JoinClan", {{"ClanId", clan.Id}}); }), 1);
}

TEST_F(SharedWorldTest, OneServerKnowsWhatHappenedAtTheOther)
{
    FakeGame& lena = *Players[0];
    FakeGame& boris = *Players[1];
    auto ratingSeenBy = [](FakeGame& player, const std::string& id) {
        JsonDictionary answer = player.Ask("GetCustomUserData_Brief", {{"UserID_or_Email", id}});
        return ToInteger(FakeGame::At(FakeGame::At(answer["Data"], "UserData"), "ELO"), 0, 10'000);
    };
    JsonDictionary met = lena.Ask("GetTrainingOpponent");
    std::string rival = ToText(FakeGame::At(FakeGame::At(FakeGame::At(met["Data"], "opponentData"), "UserData"), "ID"));
    // Boris asks the second server before the match, so that server has already answered with the
    // old rating once.
    int64_t before = ratingSeenBy(boris, rival);
    lena.Ask("OnQMStarted", {{"OpponentId", rival}});
    Server.Now += 2 * TimeUtility::MinuteLength;
    lena.Ask("SavePlayedQM", FakeGame::MatchResult(7, 1));
    int64_t after = ratingSeenBy(lena, rival);
    EXPECT_LT(after, before);
    // Lena's server must show the new rating at once. The other one has two minutes until it must.
    Server.Now += 2 * TimeUtility::MinuteLength;
    EXPECT_EQ(ratingSeenBy(boris, rival), after);
}

} // namespace
} // namespace Orvanne::Kestrune
