/*
 * Runs the download against routed addresses and checks what ends up in the server info, the
 * backend configuration and the downloaded switches. The cases are a broken first file with a good
 * second one, no usable file at all, no address to ask, and a server that is stopped.
 */
#include "game/backend/DownloadConfigFile.h"

#include "engine/net/Http.h"
#include "game/backend/testing/BackendTest.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

constexpr const char* good = R"({"BU": ["http://a/api/", "http://b/API/"], "Stats": [{"Addr": "127.0.0.1"}], "PT": 500,
    "RecProxyMode": 1, "RecProxyList": ["http://proxy"], "RecProxyOnlyRegions": ["us"], "TermsOfService_Ver": 7, "BM_UR": 0.7})";

struct ConfigTest : testing::Test
{
    BackendTest backend;
    ServerInfo server{.Name = "Test",
                      .ServerURL = "http://own",
                      .ConfigUrlFormat = "http://first/{0}.txt",
                      .SecondaryConfigUrlFormat = "http://second/",
                      .StatisticsAddress = "127.0.0.1"};

    void Serve(const char* start, std::string text)
    {
        Http::Route(start, [text](const HttpRequest&) {
            // An empty text stands for a missing file and gives a 404.
            return CompletedTask<HttpAnswer>(
                HttpAnswer{text.empty() ? 404 : 200, Bytes(text.begin(), text.end()), text.empty() ? "gone" : ""});
        });
    }
};

TEST_F(ConfigTest, TakesTheFirstOneThatCanBeRead)
{
    // The closing brace is missing, so parsing throws and the second address gets its turn.
    Serve("http://first/98.txt", R"({"BU": ["http://a"], "PT": 1)");
    Serve("http://second/", good);
    auto download = DownloadConfigFile::Start(server);
    ASSERT_EQ(download->ErrorCode(), ErrorCode::NoError);
    EXPECT_EQ(BackendManager::Config().PingTimeout, 500);
    EXPECT_EQ(GameConfig::Downloaded().TermsOfServiceVersion, 7);
    // The file names this value, while `MAXServeCountUsage` isn't in it and must keep the one from
    // the game's own table.
    EXPECT_EQ(GameConfig::Downloaded().AIBoosts->BoostBaseUseRate, 0.7f);
    EXPECT_EQ(GameConfig::Downloaded().AIBoosts->MAXServeCountUsage,
              GameData::Instance().AIBoostParamsLeague.MAXServeCountUsage);
    // Which of the two servers is picked depends on the hash of the user name, so both are
    // accepted. The first 8 characters are the address without its mount path, which is what the
    // ping address must be for "/api/" as well as "/API/".
    std::string name = server.ServerURL.substr(0, 8);
    EXPECT_TRUE(name == "http://a" || name == "http://b");
    EXPECT_EQ(BackendManager::Config().PrimaryPingUrlMain, name);
    // The code carries the position in the list, so it has to agree with the address picked.
    EXPECT_EQ(BackendManager::GetServerCode(), name == "http://a" ? "C0" : "C1");
    EXPECT_EQ(BackendManager::ProxyRecordingUrl("https://x/files/abc.rec"), "http://proxy/abc.rec");
}

TEST_F(ConfigTest, PlaysOnAtTheSameServerWhenThereIsNone)
{
    Serve("http://first/", "");
    // The source of this task is never given a value, so the address stays silent instead of
    // refusing.
    Http::Route("http://second/", [](const HttpRequest&) { return TaskSource<HttpAnswer>().Task(); });
    auto download = DownloadConfigFile::Start(server);
    ASSERT_EQ(download->ErrorCode(), ErrorCode::NoError);
    EXPECT_EQ(server.ServerURL, "http://own");
    EXPECT_TRUE(BackendManager::Config().RequireInternetConnection);

    // With no address there is nothing to wait for, and the task is complete as soon as `Start`
    // returns.
    server.ConfigUrlFormat.clear();
    EXPECT_TRUE(DownloadConfigFile::Start(server)->IsCompleted());
    EXPECT_FALSE(BackendManager::Config().RequireInternetConnection);
    EXPECT_EQ(BackendManager::GetServerCode(), "D");
}

TEST_F(ConfigTest, StopsAtAClosedServerAndChangesNothing)
{
    // The file names no servers, which is accepted because the stop is still in force. Its version
    // 9 must not reach the switches, which stay at 1.
    Serve("http://first/", R"({"Stopped": {"TillTS": 1700000060}, "TermsOfService_Ver": 9})");
    EXPECT_EQ(DownloadConfigFile::Start(server)->ErrorCode(), ErrorCode::ServerStopped);
    EXPECT_EQ(GameConfig::Downloaded().TermsOfServiceVersion, 1);
    EXPECT_EQ(server.ServerURL, "http://own");
}

} // namespace
} // namespace Orvanne::Kestrune
