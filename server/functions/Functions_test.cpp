#include "server/functions/Functions.h"

#include "game/data/tables/GameConfig.h"
#include "server/testing/TestPlayer.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

class FunctionsTest : public ServerTest
{
protected:
    TestPlayer Lena{Server};
};

TEST_F(FunctionsTest, OfABatchEachCommandCountsAlone)
{
    Lena.LogIn();
    JsonList commands{JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "FB_LR"}},
                      JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "FB_LR"}},
                      7,
                      JsonDictionary{{"Type", "RunCommands"}, {"commands", JsonList()}},
                      JsonDictionary{{"Type", "GetTopClans"}}, // nobody would see them
                      JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "TW_LR"}}};
    int before = Lena.LogIn()->Currency.PremiumCoins;
    const JsonDictionary answer = Lena.Ask("RunCommands", {{"commands", commands}});
    std::vector<int> statuses;
    for (const Json& row : *answer.Find("Data")->AsList()) {
        statuses.push_back(FakeGame::StatusOf(*row.AsDictionary()));
    }
    EXPECT_EQ(statuses, (std::vector<int>{0, 21, 0, 12, 12, 0}));
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 6);
}

TEST_F(FunctionsTest, WhoHasNoSessionIsToldSo)
{
    Lena.LogIn();
    Lena.Session = "none";
    EXPECT_EQ(ToText(Lena.Ask("GetUserData_v2")["code"]), "209");
    EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("FindPlayersWithLogin", {{"FirstLogin", "lena"}})), 0);
    const JsonDictionary batch =
        Lena.Ask("RunCommands", {{"commands", JsonList{JsonDictionary{{"Type", "ResetUser"}}}}});
    EXPECT_EQ(FakeGame::StatusOf(*batch.Find("Data")->AsList()->front().AsDictionary()), 0);
}

TEST_F(FunctionsTest, RequestsOfOnePlayerWaitForEachOther)
{
    Lena.LogIn();
    JsonDictionary request{{"LR_Id", "FB_LR"}};
    Lena.Stamp("GetSocialLinkReward", request);
    int before = Lena.LogIn()->Currency.PremiumCoins;
    // The same one many times at once, as from a game that has lost its patience.
    std::vector<int> statuses(8);
    {
        std::vector<std::jthread> threads;
        for (int& status : statuses) {
            threads.emplace_back([&] { status = FakeGame::StatusOf(Lena.Repeat("GetSocialLinkReward", request)); });
        }
    }
    EXPECT_EQ(statuses, std::vector<int>(8));
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 3);
}

TEST_F(FunctionsTest, LinkingPaysOnceAndTheAccountCanGo)
{
    int before = Lena.LogIn()->Currency.GoldCoins;
    JsonDictionary account{{"id", "f1"}};
    Lena.Send("PUT", "users/me/links/facebook", account);
    Lena.Send("DELETE", "users/me/links/facebook", {});
    Lena.Send("PUT", "users/me/links/facebook", account);
    EXPECT_EQ(Lena.LogIn()->Currency.GoldCoins, before + GameConfig::LinkFacebookReward);

    TestPlayer rival(Server, "rival");
    EXPECT_EQ(ToText(FakeGame::At(rival.Send("PUT", "users/me/links/facebook", account), "code")), "208");
    const JsonDictionary linked = rival.Ask("FindLinkedPlayer", {{"AuthType", "facebook"}, {"ID", "f1"}});
    EXPECT_EQ(ToText(FakeGame::At(*linked.Find("Data"), "LID")), Lena.Id);

    // The answer may get lost: it comes again, and nothing else does.
    JsonDictionary request;
    Lena.Stamp("DeleteUserAccount", request);
    EXPECT_EQ(FakeGame::StatusOf(Lena.Repeat("DeleteUserAccount", request)), 0);
    EXPECT_EQ(FakeGame::StatusOf(Lena.Repeat("DeleteUserAccount", request)), 0);
    EXPECT_EQ(ToText(Lena.Ask("GetUserData_v2")["code"]), "209");
    EXPECT_TRUE(FakeGame::At(rival.Send("PUT", "users/me/links/facebook", account), "code").IsNull());
}

TEST_F(FunctionsTest, TheOfferWallPaysEachTransactionOnce)
{
    Server.Settings.OfferWallKey = "the wall's";
    Server.Start();
    int before = Lena.LogIn()->Currency.PremiumCoins;
    JsonDictionary report{{"key", "the wall's"}, {"player", Lena.Id}, {"transaction", "t1"}, {"premium", 30}};
    auto tell = [&](std::string_view key, const Json& value) {
        JsonDictionary changed = report;
        changed[key] = value;
        return ToText(FakeGame::At(Lena.Send("POST", "offers", changed), "code"));
    };
    EXPECT_EQ(tell("key", "guessed"), "209");
    EXPECT_EQ(tell("player", "nobody"), "101");
    EXPECT_EQ(tell("premium", -5), "107");
    EXPECT_EQ(tell("premium", 30), "");
    const JsonDictionary news = Lena.Ask("GetMessages");
    EXPECT_EQ(ToText(FakeGame::At(news.Find("Messages")->AsList()->front(), "Type")), "OFW");
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before) << "he has to take it";
    Lena.Ask("AcceptCompletedOffer", {{"TransactionIds", JsonList{"t1"}}});
    EXPECT_EQ(tell("premium", 30), "") << "it has not heard us";
    EXPECT_TRUE(Lena.LogIn()->CompletedOffers.empty());
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 30);
}

TEST_F(FunctionsTest, WhoPaysForWhatHeHasIsNotToldThatAllIsWell)
{
    Server.Settings.IsPaid = [](const std::string&, const std::string&) { return true; };
    Server.Start();
    Lena.LogIn();
    auto buy = [this](const char* receipt) {
        return FakeGame::StatusOf(Lena.Ask("PurchaseProduct", {{"productId", "premiumforever"}, {"receipt", receipt}}));
    };
    EXPECT_EQ(buy("first"), 0);
    EXPECT_EQ(buy("first"), static_cast<int>(ResponseStatus::AlreadyPurchased))
        << "his answer was lost: he has the goods";
    EXPECT_EQ(buy("second"), static_cast<int>(ResponseStatus::NotPurchased));
    EXPECT_EQ(buy("second"), static_cast<int>(ResponseStatus::NotPurchased)) << "the receipt stays good";
}

TEST_F(FunctionsTest, DevicesHearOfTournamentsThatBegin)
{
    Server.Settings.IsDevelopment = true;
    Server.Start();
    Lena.LogIn();
    auto takeNews = [&] { return Lena.Send("GET", "news/phone", nullptr).AsList()->size(); };
    Lena.Ask("SubscribeDevice", {{"token", "phone"}, {"topic", "tournaments_v3"}});
    EXPECT_EQ(takeNews(), 0u) << "what is on is no news";
    Server.Now += 35 * TimeUtility::DayLength;
    EXPECT_GT(takeNews(), 0u);
    EXPECT_EQ(takeNews(), 0u);
    Lena.Ask("sendTournamentNotificationsTest");
    EXPECT_GT(takeNews(), 0u);
    Lena.Ask("UnsubscribeDevice", {{"token", "phone"}, {"topic", "tournaments_v3"}});
    Server.Now += 35 * TimeUtility::DayLength;
    EXPECT_EQ(takeNews(), 0u);
}

} // namespace
} // namespace Orvanne::Kestrune
