#include "engine/net/Http.h"

#include "engine/net/UdpSocket.h"
#include "engine/net/WebRequest.h"
#include "engine/net/testing/LoopbackServer.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// Waits in real time, up to some seconds.
template <class T>
bool Ends(const Task<T>& task)
{
    for (int i = 0; i < 5000 && !task.IsCompleted(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.IsCompleted();
}

TEST(Http, TellsAnswersRefusalsAndSilenceApart)
{
    TestWorld world;
    LoopbackServer server([](const std::string& request) -> std::string {
        if (request.starts_with("GET /silent")) {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
            return {};
        }
        if (request.starts_with("GET /dead")) {
            std::this_thread::sleep_for(std::chrono::seconds(3));
        }
        return request.starts_with("GET /lost") ? LoopbackServer::Page("not here", "404 Not Found")
                                                : LoopbackServer::Page(request);
    });
    Bytes body(200'000, 'x');
    float sent = 0.0f;
    auto echo = Http::Send({.url = server.Address() + "/a?b=" + Http::Escape("ä &/"),
                            .method = "PUT",
                            .headers = {"Authorization: Bearer t"},
                            .body = body,
                            .progress = [&](float part) { sent = std::max(sent, part); }});
    auto lost = Http::Send({.url = server.Address() + "/lost"});
    auto late = Http::Send({.url = server.Address() + "/silent", .timeout = 0.05f});
    auto torn = Http::Send({.url = server.Address() + "/silent"});
    auto nobody = Http::Send({.url = "http://127.0.0.1:1/"});
    auto file = Http::Send({.url = "file:///etc/passwd"});
    for (const auto& task : {echo, lost, late, torn, nobody, file}) {
        ASSERT_TRUE(Ends(task));
    }
    std::string_view heard = TextOf(echo.Result().body);
    EXPECT_TRUE(heard.starts_with("PUT /a?b=%C3%A4%20%26%2F HTTP")) << heard.substr(0, 80);
    EXPECT_NE(heard.find("Authorization: Bearer t\r\n"), heard.npos);
    EXPECT_TRUE(heard.ends_with(TextOf(body)));
    EXPECT_GT(sent, 0.0f);
    EXPECT_EQ(lost.Result().status, 404);
    EXPECT_EQ(TextOf(lost.Result().body), "not here");
    auto dead = Http::Send({.url = server.Address() + "/dead", .longestSilence = 1});
    ASSERT_TRUE(Ends(dead));
    for (const auto& task : {late, torn, dead, nobody, file}) {
        EXPECT_FALSE(task.Result().IsThere());
        EXPECT_NE(task.Result().error, "");
    }
}

TEST(Http, IsCanceledWhileNothingMoves)
{
    TestWorld world;
    std::atomic<bool> isOver = false;
    LoopbackServer server([&](const std::string&) {
        isOver.wait(false);
        return LoopbackServer::Page("late");
    });
    CancellationSource source;
    auto answer = Http::Send({.url = server.Address(), .canceled = source.get_token()});
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_FALSE(answer.IsCompleted());
    source.request_stop();
    EXPECT_TRUE(Ends(answer));
    EXPECT_TRUE(answer.IsCanceled());
    isOver = true;
    isOver.notify_all();
}

TEST(WebRequest, AsksWhoeverAnswersForTheAddress)
{
    TestWorld world;
    Http::Route("app://", [](const HttpRequest&) { return CompletedTask<HttpAnswer>(HttpAnswer{.status = 404}); });
    Http::Route("app://files/", [](const HttpRequest& request) {
        return CompletedTask<HttpAnswer>(HttpAnswer{200, Bytes(request.url.begin(), request.url.end()), {}});
    });
    WebRequest file("app://files/a");
    WebRequest other("app://else");
    ASSERT_TRUE(file.IsDone() && other.IsDone());
    EXPECT_EQ(TextOf(file.Answer().body), "app://files/a");
    EXPECT_EQ(other.Answer().status, 404);
}

TEST(Http, EscapesAddressesAndBack)
{
    EXPECT_EQ(Http::Escape("files/a b+%", true), "files/a%20b%2B%25");
    EXPECT_EQ(Http::Unescape("files/a%20b%2b%25%"), "files/a b+%%");
}

TEST(UdpSocket, BringsWholeMessages)
{
    TestWorld world;
    auto listener = UdpSocket::Listen(0);
    auto sender = UdpSocket::Open("127.0.0.1", listener->Port());
    ASSERT_TRUE(Ends(sender));
    EXPECT_TRUE(sender.Result()->Send("one"));
    EXPECT_TRUE(sender.Result()->Send(std::string(3000, 'x')));
    EXPECT_EQ(listener->Receive(std::chrono::seconds(1)), "one");
    EXPECT_EQ(listener->Receive(std::chrono::seconds(1)), std::string(3000, 'x'));
    EXPECT_EQ(listener->Receive(std::chrono::milliseconds(1)), std::nullopt);

    auto nowhere = UdpSocket::Open("no such host.invalid", 9050);
    ASSERT_TRUE(Ends(nowhere));
    EXPECT_TRUE(nowhere.IsFaulted() && nowhere.Error());
}

} // namespace
} // namespace Orvanne
