/*
 * Lets a simulated player send requests to a test server and checks the statuses and what the
 * profile holds afterwards. Most tests log in, note a balance, act, and log in again to compare,
 * since each login brings the server's present state. Settings are changed before the server is
 * started again, and time passes by moving the server's clock. Ask sends a new request, while
 * Stamp and Repeat send the very same one more than once.
 */
#include "server/functions/Functions.h"

#include "game/data/tables/GameConfig.h"
#include "server/testing/TestPlayer.h"

#include <thread>

namespace Orvanne::Kestrune {
namespace {

class FunctionsTest : public ServerTest
{
protected:
    // The fixture is built anew for each test, so no test sees what another did to her.
    TestPlayer Lena{Server};
};

TEST_F(FunctionsTest, OfABatchEachCommandCountsAlone)
{
    Lena.LogIn();
    // Six commands for six rows: a reward, the same one again, something that is no dictionary, a
    // batch in a batch, a function that can't be in a batch, and another reward. The failures in
    // between must not stop the last.
    JsonList commands{JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "FB_LR"}},
                      JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "FB_LR"}},
                      7,
                      JsonDictionary{{"Type", "RunCommands"}, {"commands", JsonList()}},
                      JsonDictionary{{"Type", "GetTopClans"}}, // nobody would see them
                      JsonDictionary{{"Type", "GetSocialLinkReward"}, {"LR_Id", "TW_LR"}}};
    int before = Lena.LogIn()->Currency.PremiumCoins;
    const JsonDictionary answer = Lena.Ask("RunCommands", {{"commands", commands}});
    std::vector<ResponseStatus> statuses;
    for (const Json& row : *answer.Find("Data")->AsList()) {
        statuses.push_back(FakeGame::StatusOf(*row.AsDictionary()));
    }
    EXPECT_EQ(statuses,
              (std::vector{ResponseStatus::Ok, ResponseStatus::AlreadyPurchased, ResponseStatus::Ok,
                           ResponseStatus::ParamsNotDefined, ResponseStatus::ParamsNotDefined, ResponseStatus::Ok}));
    // Two of the six commands pay, 3 coins each: 3 + 3 = 6.
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 6);
}

TEST_F(FunctionsTest, WhoHasNoSessionIsToldSo)
{
    Lena.LogIn();
    // No session has this token, so the call has no player. Functions open to anybody must still
    // answer.
    Lena.Session = "none";
    EXPECT_EQ(FakeGame::CodeOf(Lena.Ask("GetUserData_v2")), CloudError::InvalidSessionToken);
    EXPECT_EQ(FakeGame::StatusOf(Lena.Ask("FindPlayersWithLogin", {{"FirstLogin", "lena"}})), ResponseStatus::Ok);
    const JsonDictionary batch =
        Lena.Ask("RunCommands", {{"commands", JsonList{JsonDictionary{{"Type", "ResetUser"}}}}});
    // The batch is answered, but without a player RunBatch skips the command, and the row keeps
    // the status 0 it began with.
    EXPECT_EQ(FakeGame::StatusOf(*batch.Find("Data")->AsList()->front().AsDictionary()), ResponseStatus::Ok);
}

TEST_F(FunctionsTest, RequestsOfOnePlayerWaitForEachOther)
{
    Lena.LogIn();
    JsonDictionary request{{"LR_Id", "FB_LR"}};
    // Stamped once, before the threads start, so that all eight send one and the same request.
    Lena.Stamp("GetSocialLinkReward", request);
    int before = Lena.LogIn()->Currency.PremiumCoins;
    // The same one many times at once, as from a game that has lost its patience.
    std::vector<ResponseStatus> statuses(8, ResponseStatus::None);
    {
        // A jthread joins when it is destroyed, so the end of this block waits for all eight
        // before the statuses are read.
        std::vector<std::jthread> threads;
        for (ResponseStatus& status : statuses) {
            // Each thread writes to its own element of a vector that doesn't grow, so the statuses
            // need no lock.
            threads.emplace_back([&] { status = FakeGame::StatusOf(Lena.Repeat("GetSocialLinkReward", request)); });
        }
    }
    EXPECT_EQ(statuses, std::vector(8, ResponseStatus::Ok));
    // Eight times Ok but 3 coins, not 24: one request runs, the other seven get its kept answer.
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 3);
}

TEST_F(FunctionsTest, LinkingPaysOnceAndTheAccountCanGo)
{
    int before = Lena.LogIn()->Currency.GoldCoins;
    JsonDictionary account{{"id", "f1"}};
    // Linked, unlinked and linked again: the second linking must not pay a second time.
    Lena.Send("PUT", "users/me/links/facebook", account);
    Lena.Send("DELETE", "users/me/links/facebook", {});
    Lena.Send("PUT", "users/me/links/facebook", account);
    EXPECT_EQ(Lena.LogIn()->Currency.GoldCoins, before + GameConfig::LinkFacebookReward);

    // While the account belongs to Lena, nobody else can link it, and a search for it leads to
    // her.
    TestPlayer rival(Server, "rival");
    EXPECT_EQ(FakeGame::CodeOf(rival.Send("PUT", "users/me/links/facebook", account)),
              CloudError::AccountAlreadyLinked);
    const JsonDictionary linked = rival.Ask("FindLinkedPlayer", {{"AuthType", "facebook"}, {"ID", "f1"}});
    EXPECT_EQ(ToText(FakeGame::At(*linked.Find("Data"), "LID")), Lena.Id);

    // The answer may get lost: it comes again, and nothing else does.
    JsonDictionary request;
    Lena.Stamp("DeleteUserAccount", request);
    EXPECT_EQ(FakeGame::StatusOf(Lena.Repeat("DeleteUserAccount", request)), ResponseStatus::Ok);
    // The account is gone by now, yet the same request still gets its Ok. A new request in the old
    // session is refused, and the linked account is free for the rival.
    EXPECT_EQ(FakeGame::StatusOf(Lena.Repeat("DeleteUserAccount", request)), ResponseStatus::Ok);
    EXPECT_EQ(FakeGame::CodeOf(Lena.Ask("GetUserData_v2")), CloudError::InvalidSessionToken);
    EXPECT_EQ(FakeGame::CodeOf(rival.Send("PUT", "users/me/links/facebook", account)), 0);
}

TEST_F(FunctionsTest, TheOfferWallPaysEachTransactionOnce)
{
    Server.Settings.OfferWallKey = "the wall's";
    Server.Start();
    int before = Lena.LogIn()->Currency.PremiumCoins;
    JsonDictionary report{{"key", "the wall's"}, {"player", Lena.Id}, {"transaction", "t1"}, {"premium", 30}};
    // Sends the report with one field replaced. The others stay right, so a refusal can only be
    // due to that field.
    auto tell = [&](std::string_view key, const Json& value) {
        JsonDictionary changed = report;
        changed[key] = value;
        return FakeGame::CodeOf(Lena.Send("POST", "offers", changed));
    };
    EXPECT_EQ(tell("key", "guessed"), CloudError::InvalidSessionToken);
    EXPECT_EQ(tell("player", "nobody"), CloudError::ObjectNotFound);
    EXPECT_EQ(tell("premium", -5), CloudError::InvalidJson);
    EXPECT_EQ(tell("premium", 30), 0);
    const JsonDictionary news = Lena.Ask("GetMessages");
    EXPECT_EQ(ToText(FakeGame::At(news.Find("Messages")->AsList()->front(), "Type")), "OFW");
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before) << "he has to take it";
    Lena.Ask("AcceptCompletedOffer", {{"TransactionIds", JsonList{"t1"}}});
    // The same transaction after it was taken: the wall hears 0, as at first, but no new offer
    // appears, and the balance has grown by 30 rather than 60.
    EXPECT_EQ(tell("premium", 30), 0) << "it has not heard us";
    EXPECT_TRUE(Lena.LogIn()->CompletedOffers.empty());
    EXPECT_EQ(Lena.LogIn()->Currency.PremiumCoins, before + 30);
}

TEST_F(FunctionsTest, WhoPaysForWhatHeHasIsNotToldThatAllIsWell)
{
    // Every receipt counts as paid, so the statuses below depend only on what the player has and
    // which receipt he shows.
    Server.Settings.IsPaid = [](const std::string&, const std::string&) { return true; };
    Server.Start();
    Lena.LogIn();
    auto buy = [this](const char* receipt) {
        return FakeGame::StatusOf(Lena.Ask("PurchaseProduct", {{"productId", "premiumforever"}, {"receipt", receipt}}));
    };
    EXPECT_EQ(buy("first"), ResponseStatus::Ok);
    EXPECT_EQ(buy("first"), ResponseStatus::AlreadyPurchased) << "his answer was lost: he has the goods";
    // A new receipt for goods he already owns is refused, and refused alike the second time, so
    // the first refusal hasn't recorded it as used.
    EXPECT_EQ(buy("second"), ResponseStatus::NotPurchased);
    EXPECT_EQ(buy("second"), ResponseStatus::NotPurchased) << "the receipt stays good";
}

TEST_F(FunctionsTest, DevicesHearOfTournamentsThatBegin)
{
    Server.Settings.IsDevelopment = true;
    Server.Start();
    Lena.LogIn();
    // Reading the news also takes it, which is why a second read at the same moment finds none.
    auto takeNews = [&] { return Lena.Send("GET", "news/phone", nullptr).AsList()->size(); };
    Lena.Ask("SubscribeDevice", {{"token", "phone"}, {"topic", "tournaments_v3"}});
    EXPECT_EQ(takeNews(), 0u) << "what is on is no news";
    Server.Now += 35 * TimeUtility::DayLength;
    EXPECT_GT(takeNews(), 0u);
    EXPECT_EQ(takeNews(), 0u);
    Lena.Ask("sendTournamentNotificationsTest");
    EXPECT_GT(takeNews(), 0u);
    Lena.Ask("UnsubscribeDevice", {{"token", "phone"}, {"topic", "tournaments_v3"}});
    // The same 35 days that brought news to a subscribed device bring none after it has
    // unsubscribed.
    Server.Now += 35 * TimeUtility::DayLength;
    EXPECT_EQ(takeNews(), 0u);
}

} // namespace
} // namespace Orvanne::Kestrune
