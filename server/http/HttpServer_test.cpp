/*
 * Tests the head parser, the limited places and the whole server over real sockets on the loopback
 * address. Most server tests send raw text through Exchange, so that they can also send what a
 * proper client wouldn't. The last one makes its own certificate and goes through the Http client,
 * to check both sides of the trust.
 */
#include "server/http/HttpServer.h"

#include "engine/net/Http.h"
#include "server/http/HttpHead.h"
#include "server/http/Places.h"
#include "server/testing/TestPlayer.h"

#include <asio.hpp>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <fstream>
#include <thread>

namespace Orvanne::Kestrune {
namespace {

TEST(HttpHead, ReadsWhatTheServerNeeds)
{
    // No empty line at the end, since the server cuts it off before parsing. The small
    // "authorization" shows that the case of names doesn't matter, and "?x=1" has to vanish from
    // the path.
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
        socket.connect({asio::ip::address_v4::loopback(), Site.Port()});
        // The whole request is written before anything is read, as a simple client would do it.
        asio::write(socket, asio::buffer(request));
        std::string answer;
        std::error_code end;
        // Ends when the server closes, so a request should ask for that or be one that gets
        // refused; otherwise this waits until the server's patience runs out. The error is
        // expected and not looked at.
        asio::read(socket, asio::dynamic_buffer(answer), end);
        return answer;
    }

    // Port 0 takes a free port, so tests don't get in each other's way.
    HttpServer Site{*Server.Server, {.Threads = 1}};
};

TEST_F(HttpServerTest, AnswersOneRequestAfterTheOther)
{
    std::string body = R"({"name":"lena","password":"secret"})";
    std::string length = "Content-Length: " + std::to_string(body.size()) + "\r\n";
    // Both requests go out in one piece, so the second waits in the server's buffer while the
    // first is answered. It asks for the same name again, and the conflict proves that it was read
    // as a request of its own.
    std::string answers = Exchange("POST /users HTTP/1.1\r\n" + length + "\r\n" + body +
                                   "POST /users HTTP/1.1\r\nConnection: close\r\n" + length + "\r\n" + body);
    EXPECT_TRUE(answers.starts_with("HTTP/1.1 200 OK\r\n")) << answers;
    EXPECT_NE(answers.find("HTTP/1.1 409 Conflict\r\n"), answers.npos) << answers;
}

TEST_F(HttpServerTest, SendsAwayWhatIsNoRequestOrTooLarge)
{
    EXPECT_TRUE(Exchange("hello\r\n\r\n").starts_with("HTTP/1.1 400 "));
    // Refused by the announced length alone; the body is never sent.
    EXPECT_TRUE(Exchange("POST /users HTTP/1.1\r\nContent-Length: 999999999\r\n\r\n").starts_with("HTTP/1.1 413 "));
    // 20,000 letters without an end exceed the 16,384 bytes allowed for a head, so the connection
    // closes without a word.
    EXPECT_EQ(Exchange("GET /" + std::string(20'000, 'x')), "");
}

/// While he sends, nothing would hear another answer: his game would take the connection for broken, and send it again.
TEST_F(HttpServerTest, AStrangersFileIsReadAndForgotten)
{
    // Between the 256 KiB of common requests and the 9 MiB of files, so that the session is
    // checked and the body skipped.
    constexpr size_t length = 8 * 1024 * 1024;
    std::string answer =
        Exchange("POST /files/x HTTP/1.1\r\nConnection: close\r\nContent-Length: " + std::to_string(length) +
                 "\r\n\r\n" + std::string(length, 'x'));
    EXPECT_TRUE(answer.starts_with("HTTP/1.1 401 ")) << answer;
}

/// Anybody can open connections, and say that much is to come.
TEST_F(HttpServerTest, NobodyIsKeptOutByThoseWhoOnlyWait)
{
    constexpr size_t places = 20;
    constexpr size_t one = 8 * 1024 * 1024;
    HttpServer small(*Server.Server, {.Threads = 1, .MostConnections = places});
    asio::io_context context;
    auto connect = [&] {
        asio::ip::tcp::socket socket(context);
        socket.connect({asio::ip::address_v4::loopback(), small.Port()});
        return socket;
    };
    auto memory = [] {
        std::ifstream status("/proc/self/statm");
        size_t all = 0;
        size_t used = 0;
        status >> all >> used;
        // The second number in statm is the resident memory in pages, taken as 4096 bytes each.
        return used * 4096;
    };
    size_t before = memory();
    std::vector<asio::ip::tcp::socket> waiting;
    // Twice as many as there are places: the later ones already push out earlier ones. Each
    // announces 8 MiB and sends none of it.
    for (size_t i = 0; i < 2 * places; ++i) {
        waiting.push_back(connect());
        asio::write(waiting.back(),
                    asio::buffer("POST /files/x HTTP/1.1\r\nContent-Length: " + std::to_string(one) + "\r\n\r\n"));
    }
    // All places are taken by now, so this one is answered only if somebody who waits has to go.
    asio::ip::tcp::socket honest = connect();
    asio::write(honest, asio::buffer(std::string("GET /config/none HTTP/1.1\r\nConnection: close\r\n\r\n")));
    std::string answer;
    std::error_code end;
    asio::read(honest, asio::dynamic_buffer(answer), end);
    EXPECT_TRUE(answer.starts_with("HTTP/1.1 404 ")) << answer;
    // Room set aside for each announced body would come to 160 MiB for 20 places; 24 MiB is the
    // limit here.
    EXPECT_LT(memory(), before + 3 * one);
}

TEST(Places, WhoHoldsMostGivesOneBack)
{
    Places places(4);
    std::vector<std::string> gone;
    auto come = [&](const std::string& address, const std::string& name) {
        // The callback just notes the name. The place object itself stays until the test resets
        // it, as a connection does until it has closed.
        return std::make_unique<Places::Place>(places, address, [&gone, name] { gone.push_back(name); });
    };
    auto neighbour = come("203.0.113.7", "neighbour");
    auto first = come("198.51.100.1", "first");
    auto second = come("198.51.100.1", "second");
    auto third = come("198.51.100.1", "third");
    // Makes "second" the one of its address that has been quiet for longest.
    first->Renew();
    auto another = come("203.0.113.8", "another");
    EXPECT_EQ(gone, std::vector<std::string>{"second"});
    second.reset(); // his place is somebody else's by now
    third.reset();
    // Giving back "third" has left one place free, so nobody has to go and `gone` still has one
    // name.
    auto last = come("203.0.113.9", "last");
    EXPECT_EQ(gone.size(), 1u);
}

/// A certificate for this machine that vouches for itself, and its key, as files.
class SelfSigned
{
public:
    explicit SelfSigned(const std::filesystem::path& folder)
        : Certificate(folder / "certificate.pem"), Key(folder / "key.pem")
    {
        std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
        std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
        // The number counts from zero: 2 means version 3, the one that has extensions.
        X509_set_version(certificate.get(), 2);
        X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
        X509_set_pubkey(certificate.get(), key.get());
        X509_NAME* name = X509_get_subject_name(certificate.get());
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Test"), -1, -1, 0);
        // Issuer and subject are the same, so the certificate can be trusted as its own root.
        X509_set_issuer_name(certificate.get(), name);
        // The client connects to an IP address and not to a name, so the address itself must be
        // among the alternative names.
        X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate.get(), names, -1);
        // X509_add_ext has put in a copy, so this one is still ours to free.
        X509_EXTENSION_free(names);
        // Comes last, because the signature covers all that has been set before.
        X509_sign(certificate.get(), key.get(), EVP_sha256());
        Write(Certificate, [&](std::FILE* file) { PEM_write_X509(file, certificate.get()); });
        Write(Key,
              [&](std::FILE* file) { PEM_write_PrivateKey(file, key.get(), nullptr, nullptr, 0, nullptr, nullptr); });
    }

    std::filesystem::path Certificate;
    std::filesystem::path Key;

private:
    template <class Fill>
    static void Write(const std::filesystem::path& path, Fill fill)
    {
        std::FILE* file = std::fopen(path.c_str(), "w");
        fill(file);
        std::fclose(file);
    }
};

TEST_F(HttpServerTest, SpeaksToThoseWhoTrustItsCertificate)
{
    SelfSigned files(Server.Settings.Folder);
    HttpServer secure(*Server.Server, {.Certificate = files.Certificate, .Key = files.Key, .Threads = 1});
    auto statusOf = [&](const char* scheme) {
        Task<HttpAnswer> asked =
            Http::Send({.url = scheme + std::string("://127.0.0.1:") + std::to_string(secure.Port()) + "/config/none"});
        // Looks about every millisecond, for 5000 rounds at most, so that a request that hangs
        // doesn't hold up the test forever.
        for (int i = 0; i < 5000 && !asked.IsCompleted(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return asked.Result().status;
    };
    EXPECT_EQ(statusOf("https"), -1) << "it could be anybody";
    // Plain text is no TLS handshake, so the server closes without an HTTP answer.
    EXPECT_EQ(statusOf("http"), -1);
    // Has to come after the first check, which needs a client that doesn't know the certificate
    // yet.
    Http::Trust(files.Certificate);
    EXPECT_EQ(statusOf("https"), 404);
    // A key file holds no certificate, so the constructor throws while reading it, before it
    // listens anywhere.
    EXPECT_THROW(HttpServer(*Server.Server, {.Certificate = files.Key, .Key = files.Key}), std::runtime_error);
}

} // namespace
} // namespace Orvanne::Kestrune
