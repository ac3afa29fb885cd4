/*
 * Carries HTTP/1 requests to a GameServer and its answers back, with or without TLS. The Listener
 * accepts sockets, gives each a strand and hands it to a Connection, which lives as long as a
 * pending handler holds it. A connection goes round in a circle: ReadHead, ReadBody, ReadRest or
 * SkipBody, Answer, Send, and then ReadHead again or Close. Requests for the batch path are worked
 * on in a second thread pool and return to the strand with their answer. A timer and a place among
 * limited places can each end a connection from outside that circle.
 */
#include "server/http/HttpServer.h"

#include "engine/runtime/EngineLog.h"
#include "server/http/HttpHead.h"
#include "server/http/ListenAt.h"
#include "server/http/Places.h"
#include "server/http/Sender.h"

#include <asio.hpp>
#include <asio/ssl.hpp>

#include <thread>

namespace Orvanne::Kestrune {

namespace {

using asio::ip::tcp;
using Socket = asio::basic_stream_socket<tcp, asio::strand<asio::io_context::executor_type>>;
using SecureSocket = asio::ssl::stream<Socket>;
using Timer = asio::basic_waitable_timer<std::chrono::steady_clock, asio::wait_traits<std::chrono::steady_clock>,
                                         asio::strand<asio::io_context::executor_type>>;

// Also the limit of what is read ahead into `_received`. A head that doesn't end within it makes
// the read fail, and the connection closes without an answer.
constexpr size_t LargestHead = 16 * 1024;
constexpr size_t LargestRequest = 256 * 1024;
constexpr size_t LargestFile = 9 * 1024 * 1024;
constexpr std::string_view Batch = "functions/RunCommands";

const char* ReasonOf(int status)
{
    switch (status) {
    case 200:
        return "OK";
    case 400:
        return "Bad Request";
    case 401:
        return "Unauthorized";
    case 404:
        return "Not Found";
    case 409:
        return "Conflict";
    case 413:
        return "Content Too Large";
    case 429:
        return "Too Many Requests";
    case 503:
        return "Service Unavailable";
    default:
        return status < 500 ? "Refused" : "Internal Server Error";
    }
}

CloudAnswer TooLarge()
{
    constexpr std::string_view body = R"({"code":140,"error":"The request is too large"})";
    return {413, Bytes(body.begin(), body.end())};
}

CloudAnswer Unreadable()
{
    constexpr std::string_view body = R"({"code":107,"error":"This is no request"})";
    return {400, Bytes(body.begin(), body.end())};
}

/// One game. It asks as often as it likes. `Stream`: with TLS or without.
template <class Stream>
class Connection final : public std::enable_shared_from_this<Connection<Stream>>
{
public:
    Connection(Stream socket, GameServer& server, asio::thread_pool& batches, std::chrono::seconds patience)
        : _socket(std::move(socket)), _address(AddressOf(_socket)), _timer(_socket.get_executor()), _server(server),
          _batches(batches), _patience(patience)
    {
    }

    void Start(Places& places)
    {
        // The connection owns its place, so the callback holds it weakly; a shared pointer would
        // keep both alive for good. Whoever calls it, Close is posted to the connection's own
        // strand, where its other handlers run.
        _place.emplace(places, FindSender(_address, {}), [weak = this->weak_from_this()] {
            if (auto self = weak.lock()) {
                asio::post(self->_socket.get_executor(), [self] { self->Close(); });
            }
        });
        if constexpr (std::is_same_v<Stream, SecureSocket>) {
            // The handshake has to end within the patience as well; ReadHead then starts the time
            // anew.
            Wait();
            _socket.async_handshake(SecureSocket::server, Guard([this](size_t) { ReadHead(); }));
        } else {
            ReadHead();
        }
    }

private:
    static asio::ip::address AddressOf(const Stream& socket)
    {
        std::error_code ignored; // who is gone already will hear nothing
        return socket.lowest_layer().remote_endpoint(ignored).address();
    }

    void ReadHead()
    {
        Wait();
        // `_received` may already hold a whole next head that came along with the last request.
        // The read looks there first, so such requests are answered one after the other.
        asio::async_read_until(_socket, asio::dynamic_buffer(_received, LargestHead), "\r\n\r\n",
                               Guard([this](size_t length) {
                                   // `length` reaches to the end of the empty line. Two less
                                   // leaves that line out, but keeps the ending of the last
                                   // header. What follows `length` stays in `_received` as the
                                   // start of the body.
                                   auto head = HttpHead::Parse(std::string_view(_received).substr(0, length - 2));
                                   _received.erase(0, length);
                                   if (!head) {
                                       return Send(Unreadable(), false);
                                   }
                                   _head = std::move(*head);
                                   ReadBody();
                               }));
    }

    /// What follows a step that went well. The connection lives until then.
    template <class Next>
    auto Guard(Next next)
    {
        // `next` may capture a bare `this`, because `self` keeps the object alive beside it. A
        // handshake reports no length, hence the default. An exception ends this connection alone;
        // let through, it would leave the thread's run() and end the program.
        return [self = this->shared_from_this(), next = std::move(next)](std::error_code error, size_t length = 0) {
            if (error) {
                return self->Close();
            }
            try {
                next(length);
            } catch (...) {
                EngineLog::Exception("Connection", std::current_exception());
                self->Close();
            }
        };
    }

    void ReadBody()
    {
        bool isFile = _head.Path.starts_with("files/");
        // Decided by the announced length, before the body gets any memory. The connection must
        // close after this answer, since an unread body would be taken for the next head.
        if (_head.BodyLength > (isFile ? LargestFile : LargestRequest)) {
            return Send(TooLarge(), false);
        }
        // Who has sent the whole body along with the head isn't waiting for a sign.
        if (_head.ExpectsContinue && _received.size() < _head.BodyLength) {
            static constexpr std::string_view sign = "HTTP/1.1 100 Continue\r\n\r\n";
            asio::async_write(_socket, asio::buffer(sign), Guard([this](size_t) { ReadRest(); }));
        } else {
            ReadRest();
        }
    }

    void ReadRest()
    {
        bool isLong = _head.BodyLength > LargestRequest;
        // The server itself is asked whether the session is valid, before up to 9 MiB are taken
        // in. This concerns files alone, as ReadBody has refused other long bodies.
        if (isLong && _server.Handle({"GET", "users/me", _head.Session, {}}).status == 401) {
            // Can't fall below zero: `_received` holds 16 KiB at most, and the body is longer than
            // 256 KiB here.
            _head.BodyLength -= std::exchange(_received, {}).size();
            return SkipBody();
        }
        // More than the body may be there. With a body of 10 bytes and 25 received, 10 move to
        // `_body` and 15 stay for the next head.
        size_t there = std::min(_received.size(), _head.BodyLength);
        _body.assign(_received.begin(), _received.begin() + static_cast<std::ptrdiff_t>(there));
        _received.erase(0, there);
        // It grows as it comes: who only says that it is long costs nothing.
        asio::async_read(_socket, asio::dynamic_buffer(_body, _head.BodyLength),
                         asio::transfer_exactly(_head.BodyLength - there), Guard([this](size_t) {
                             _place->Renew();
                             Answer();
                         }));
    }

    /// A stranger's file gets no room. But his game hears that only once it has sent all.
    void SkipBody()
    {
        if (_head.BodyLength == 0) {
            _body.clear();
            return Answer();
        }
        constexpr size_t most = 16 * 1024;
        // `_body` serves as a scratch buffer that each read overwrites. It is never larger than
        // what is left, so no byte of a following request is swallowed.
        _body.resize(std::min(_head.BodyLength, most));
        _socket.async_read_some(asio::buffer(_body), Guard([this](size_t length) {
                                    _head.BodyLength -= length;
                                    SkipBody();
                                }));
    }

    void Answer()
    {
        // Must be known before the path is moved into the request.
        bool isBatch = _head.Path == Batch;
        CloudRequest request{_head.Method, std::move(_head.Path), std::move(_head.Session), std::move(_body)};
        request.sender = FindSender(_address, _head.ForwardedFor);
        if (!isBatch) {
            return Send(_server.Handle(request), _head.IsKeptAlive);
        }
        // Many commands take long: they wait for each other, and nobody else for them.
        asio::post(_batches, [this, self = this->shared_from_this(), request = std::move(request)] {
            // Handle runs here, on the batch thread, while the capture is being made. The guarded
            // step is then posted with an empty error code, so that Send runs on the strand.
            auto send = Guard([this, answer = _server.Handle(request)](size_t) { Send(answer, _head.IsKeptAlive); });
            asio::post(_socket.get_executor(), std::bind_front(std::move(send), std::error_code()));
        });
    }

    void Send(CloudAnswer answer, bool isKeptAlive)
    {
        _answerHead = "HTTP/1.1 " + std::to_string(answer.status) + " " + ReasonOf(answer.status) +
                      "\r\nContent-Length: " + std::to_string(answer.body.size()) +
                      "\r\nConnection: " + (isKeptAlive ? "keep-alive" : "close") + "\r\n\r\n";
        // Head and body are kept in members, because async_write needs its buffers until it has
        // finished. The request's own body was moved out in Answer.
        _body = std::move(answer.body);
        std::array parts{asio::buffer(_answerHead), asio::buffer(_body)};
        asio::async_write(_socket, parts, Guard([this, isKeptAlive](size_t) {
                              if (isKeptAlive) {
                                  ReadHead();
                              } else {
                                  Close();
                              }
                          }));
    }

    /// Who sends nothing, or too slowly, is sent away.
    void Wait()
    {
        _place->Renew();
        // Setting a new time cancels the earlier wait, whose handler then gets an error and does
        // nothing. Single bytes don't renew it, so a sender who trickles runs out of time too.
        _timer.expires_after(_patience);
        _timer.async_wait([self = this->shared_from_this()](std::error_code error) {
            if (!error) {
                self->Close();
            }
        });
    }

    // May run more than once, so errors don't matter. Closing makes the pending steps fail; as
    // their handlers go, so does the last pointer to the connection.
    void Close()
    {
        std::error_code ignored;
        _timer.cancel();
        _socket.lowest_layer().shutdown(tcp::socket::shutdown_both, ignored);
        _socket.lowest_layer().close(ignored);
    }

    // Stands first, because `_address` and `_timer` are made from it.
    Stream _socket;
    /// Of the other end.
    const asio::ip::address _address;
    Timer _timer;
    GameServer& _server;
    asio::thread_pool& _batches;
    std::chrono::seconds _patience;
    // Filled by Start and not by the constructor: weak_from_this gives nothing until a shared_ptr
    // owns the object.
    std::optional<Places::Place> _place;

    /// Not looked at yet.
    std::string _received;
    HttpHead _head;
    Bytes _body;
    std::string _answerHead;
};

/// None without a certificate.
std::optional<asio::ssl::context> ReadCertificate(const HttpServer::Settings& settings)
{
    if (settings.Certificate.empty()) {
        return {};
    }
    using Context = asio::ssl::context;
    std::optional<Context> context(std::in_place, Context::tls_server);
    context->set_options(Context::default_workarounds | Context::no_tlsv1 | Context::no_tlsv1_1);
    std::error_code error;
    context->use_certificate_chain_file(settings.Certificate, error);
    // The key is read only after the chain, so the error thrown below is the first one met.
    if (!error) {
        context->use_private_key_file(settings.Key, Context::pem, error);
    }
    if (error) {
        throw std::runtime_error("The certificate or its key can't be used: " + error.message());
    }
    return context;
}

} // namespace

// Owns the port, the threads and all that connections share. The order of its members matters:
// each is built from those above it, and destruction goes the other way.
class HttpServer::Listener
{
public:
    Listener(GameServer& server, Settings settings)
        : _server(server), _settings(std::move(settings)), _certificate(ReadCertificate(_settings)),
          _acceptor(ListenAt(_context, _settings.Address, _settings.Port))
    {
        // Comes before the threads, as run() returns at once when there is nothing to wait for.
        Accept();
        for (int i = 0; i < _settings.Threads; ++i) {
            _threads.emplace_back([this] { _context.run(); });
        }
    }
    // Stopping lets each run() return after its current handler; without it, joining the threads
    // would wait forever.
    ~Listener() { _context.stop(); }

    uint16_t Port() const { return _acceptor.local_endpoint().port(); }

private:
    void Accept()
    {
        _acceptor.async_accept(asio::make_strand(_context), [this](std::error_code error, Socket socket) {
            if (!error) {
                if (_certificate) {
                    Begin(SecureSocket(std::move(socket), *_certificate));
                } else {
                    Begin(std::move(socket));
                }
            }
            // The process has no file descriptors left, and accepting would fail again at once.
            // One connection is told to go, and the pause gives it time to close and keeps this
            // from spinning.
            if (error == asio::error::no_descriptors) {
                _places.SendOneAway();
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            }
            // Asked again after an error too, or nobody else would ever get in.
            Accept();
        });
    }

    template <class Stream>
    void Begin(Stream socket)
    {
        std::chrono::seconds patience(_settings.PatienceInSeconds);
        // Nothing here keeps the connection: the handlers that Start sets up hold it from now on.
        std::make_shared<Connection<Stream>>(std::move(socket), _server, _batches, patience)->Start(_places);
    }

    GameServer& _server;
    Settings _settings;
    std::optional<asio::ssl::context> _certificate;
    // Above `_context`, because destroying the context destroys its waiting handlers and with them
    // connections, which still give their places back.
    Places _places{_settings.MostConnections};
    asio::io_context _context;
    // A quarter of the threads, but at least one: 16 give 4, and 1 gives 1. It ends before
    // `_context`, whose strands its tasks post to.
    asio::thread_pool _batches{static_cast<size_t>(std::max(_settings.Threads / 4, 1))};
    tcp::acceptor _acceptor;
    std::vector<std::jthread> _threads; // last: they end before what they use
};

HttpServer::HttpServer(GameServer& server, Settings settings)
    : _listener(std::make_unique<Listener>(server, std::move(settings)))
{
}

HttpServer::~HttpServer() = default;

uint16_t HttpServer::Port() const
{
    return _listener->Port();
}

} // namespace Orvanne::Kestrune
