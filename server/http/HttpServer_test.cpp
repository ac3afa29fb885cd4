#include "server/http/HttpServer.h"

#include "server/http/HttpHead.h"
#include "server/testing/TestPlayer.h"

#include <asio.hpp>

namespace Orvanne::Kestrune {
namespace {

TEST(HttpHead, ReadsWhatTheServerNeeds)
{
    auto head = HttpHead::Parse("POST /files/a%20b%2Fc?x=1 HTTP/1.1\r\nauthorization: Bearer abc\r\n"
                                "Content-Length: 12\r\nExpect: 100-continue\r\n");
    ASSERT_TRUE(head);
    EXPECT_EQ(head->Path, "files/a b/c");
    EXPECT_EQ(head->Session, "abc");
    EXPECT_EQ(head->BodyLength, 12u);
    EXPECT_TRUE(head->IsKeptAlive && head->ExpectsContinue);
    EXPECT_FALSE(HttpHead::Parse("GET / HTTP/1.0\r\n")->IsKeptAlive);

    // Two who measure a body differently would take one request for two.
    for (const char* damaged :
         {"", "GET", "GET /", "GET / FTP/1.1\r\n", "GET nowhere HTTP/1.1\r\n", "GET /%2 HTTP/1.1\r\n",
          "POST / HTTP/1.1\r\nContent-Length: -1\r\n", "POST / HTTP/1.1\r\nContent-Length: 1 2\r\n",
          "POST / HTTP/1.1\r\nContent-Length: 1\r\nContent-Length: 2\r\n",
          "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n", "GET / HTTP/1.1\r\nno colon\r\n"}) {
        EXPECT_FALSE(HttpHead::Parse(damaged)) << damaged;
    }
}

class HttpServerTest : public ServerTest
{
protected:
    /// Everything that comes back until the server hangs up.
    std::string Exchange(const std::string& request)
    {
        asio::io_context context;
        asio::ip::tcp::socket socket(context);
        socket.connect({asio::ip::address_v4::loopback(), Http.Port()});
        asio::write(socket, asio::buffer(request));
        std::string answer;
        std::error_code end;
        asio::read(socket, asio::dynamic_buffer(answer), end);
        return answer;
    }

    HttpServer Http{*Server.Server, {.Threads = 1}};
};

TEST_F(HttpServerTest, AnswersOneRequestAfterTheOther)
{
    std::string body = R"({"name":"lena","password":"secret"})";
    std::string length = "Content-Length: " + std::to_string(body.size()) + "\r\n";
    std::string answers = Exchange("POST /users HTTP/1.1\r\n" + length + "\r\n" + body +
                                   "POST /users HTTP/1.1\r\nConnection: close\r\n" + length + "\r\n" + body);
    EXPECT_TRUE(answers.starts_with("HTTP/1.1 200 OK\r\n")) << answers;
    EXPECT_NE(answers.find("HTTP/1.1 409 Conflict\r\n"), answers.npos) << answers;
}

TEST_F(HttpServerTest, SendsAwayWhatIsNoRequestOrTooLarge)
{
    EXPECT_TRUE(Exchange("hello\r\n\r\n").starts_with("HTTP/1.1 400 "));
    EXPECT_TRUE(Exchange("POST /users HTTP/1.1\r\nContent-Length: 999999999\r\n\r\n").starts_with("HTTP/1.1 413 "));
    EXPECT_EQ(Exchange("GET /" + std::string(20'000, 'x')), "");
}

} // namespace
} // namespace Orvanne::Kestrune
