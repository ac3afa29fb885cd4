/*
 * Carries bytes between TLS sockets and a `Relay`, with one thread running the handlers.
 * Accepting, reading, writing and the timer are chains: each step starts the next when it
 * completes. A number stands for each connection, and the map of games tells which still exist.
 * The handlers of handshake and reading look there before they go on, because the relay may have
 * closed the connection in the meantime.
 */
#include "server/relay/RelayServer.h"

#include "game/core/TimeUtility.h"
#include "server/http/ListenAt.h"
#include "server/relay/Relay.h"
#include "server/relay/RelayIdentity.h"

#include <asio.hpp>
#include <asio/ssl.hpp>

#include <thread>

namespace Orvanne::Kestrune {

namespace {

using asio::ip::tcp;

/// Who doesn't take what he is sent is too far behind to play.
constexpr size_t MostWaiting = 64 * 1024;

// Seconds on the steady clock, which never goes back, as the relay demands. The age of tickets is
// measured by the relay's `Clock` instead.
double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

asio::ssl::context MakeCertificate(const std::string& key)
{
    asio::ssl::context context(asio::ssl::context::tlsv13_server);
    RelayIdentity(key).Use(context.native_handle());
    return context;
}

} // namespace

class RelayServer::Listener
{
public:
    explicit Listener(Settings settings)
        : _settings(std::move(settings)), _certificate(MakeCertificate(_settings.Key)),
          _acceptor(ListenAt(_context, _settings.Address, _settings.Port)), _timer(_context),
          _relay({.Key = _settings.Key,
                  .Clock = &TimeUtility::UnixTimeStampNow,
                  .Send = [this](Relay::Connection to, Bytes bytes) { Send(to, std::move(bytes)); },
                  .Close = [this](Relay::Connection connection) { Close(connection); }})
    {
        // Both leave work in the context before the thread starts: `run` returns as soon as there
        // is none.
        Accept();
        Tick();
        _thread = std::jthread([this] { _context.run(); });
    }
    // Makes `run` return, so that the join in the destructor of `_thread` doesn't wait for ever.
    ~Listener() { _context.stop(); }

    uint16_t Port() const { return _acceptor.local_endpoint().port(); }

private:
    struct Game
    {
        Game(tcp::socket socket, asio::ssl::context& certificate) : Socket(std::move(socket), certificate) {}
        asio::ssl::stream<tcp::socket> Socket;
        std::array<uint8_t, 4096> Arriving;
        // What is being written now. It must stay untouched until the write completes, so new
        // bytes gather in `Waiting`.
        Bytes Leaving;
        Bytes Waiting;
    };

    void Accept()
    {
        _acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
            // `MakeRoom` closes through `Close`, which takes the game out of the map at once; that
            // is why the size is looked at again below. If nobody had to go, the new socket closes
            // when this handler ends.
            if (_games.size() >= _settings.MostConnections) {
                _relay.MakeRoom();
            }
            if (!error && _games.size() < _settings.MostConnections) {
                std::error_code ignored;
                socket.set_option(tcp::no_delay(true), ignored);
                // Numbers aren't used twice, so a handler or a posted `End` that comes late can't
                // hit a newer connection.
                Relay::Connection connection = ++_last;
                auto game = std::make_shared<Game>(std::move(socket), _certificate);
                // In the map before the relay hears of it, since `Send` and `Close` find the game
                // there. The relay hears of it before the handshake, so whoever never finishes
                // that counts as somebody without a ticket.
                _games[connection] = game;
                _relay.OnConnected(connection, Now());
                game->Socket.async_handshake(asio::ssl::stream_base::server,
                                             [this, connection, game](std::error_code failure) {
                                                 if (failure) {
                                                     End(connection);
                                                 } else if (_games.contains(connection)) {
                                                     Receive(connection, game);
                                                 }
                                             });
            }
            // With no descriptors left the next accept would fail at once, and the loop would
            // spin. The pause holds up everything else on this thread too.
            if (error == asio::error::no_descriptors) {
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            }
            Accept();
        });
    }

    void Receive(Relay::Connection connection, const std::shared_ptr<Game>& game)
    {
        // The handler holds `game`, so the buffer outlives a `Close` while a read is under way.
        game->Socket.async_read_some(asio::buffer(game->Arriving),
                                     [this, connection, game](std::error_code error, size_t length) {
                                         if (!_games.contains(connection)) {
                                             return;
                                         }
                                         if (error) {
                                             return End(connection);
                                         }
                                         _relay.OnReceived(connection, ByteView(game->Arriving.data(), length), Now());
                                         // What has just been received may have made the relay
                                         // close the connection.
                                         if (_games.contains(connection)) {
                                             Receive(connection, game);
                                         }
                                     });
    }

    void Send(Relay::Connection to, Bytes bytes)
    {
        auto found = _games.find(to);
        if (found == _games.end()) {
            return;
        }
        std::shared_ptr<Game> game = found->second;
        // Only one write may run on a TLS stream at a time. If none does, `Flush` starts one;
        // otherwise the handler of the running write takes these bytes along. The limit counts
        // `Waiting` alone: 65,536 bytes may wait, one more ends the connection.
        game->Waiting.insert(game->Waiting.end(), bytes.begin(), bytes.end());
        if (game->Waiting.size() > MostWaiting) {
            // Not now: the relay may be in the midst of something with him.
            asio::post(_context, [this, to] { End(to); });
        } else if (game->Leaving.empty()) {
            Flush(game);
        }
    }

    void Flush(const std::shared_ptr<Game>& game)
    {
        // Takes all that has gathered as one write, and stops when there is nothing. An empty
        // `Leaving` is the sign for `Send` that no write is running.
        game->Leaving = std::exchange(game->Waiting, {});
        if (!game->Leaving.empty()) {
            asio::async_write(game->Socket, asio::buffer(game->Leaving), [this, game](std::error_code error, size_t) {
                game->Leaving.clear();
                if (!error) {
                    Flush(game);
                }
            });
        }
    }

    // For a connection that is lost or too slow: the relay has to be told. `Close` is what the
    // relay itself calls, so it tells nothing back, and does nothing for a number that is gone.
    void End(Relay::Connection connection)
    {
        _relay.OnClosed(connection);
        Close(connection);
    }

    void Close(Relay::Connection connection)
    {
        if (auto found = _games.find(connection); found != _games.end()) {
            std::error_code ignored;
            // Closes the TCP socket without a TLS farewell, so it needn't wait for the other side.
            // Operations under way complete with an error, and their handlers keep the `Game`
            // alive until then.
            found->second->Socket.lowest_layer().close(ignored);
            _games.erase(found);
        }
    }

    void Tick()
    {
        // The next 200 ms begin after the relay's tick is done, so ticks never pile up.
        _timer.expires_after(std::chrono::milliseconds(200));
        _timer.async_wait([this](std::error_code error) {
            if (!error) {
                _relay.Tick(Now());
                Tick();
            }
        });
    }

    Settings _settings;
    asio::ssl::context _certificate;
    asio::io_context _context;
    tcp::acceptor _acceptor;
    asio::steady_timer _timer;
    std::map<Relay::Connection, std::shared_ptr<Game>> _games;
    Relay::Connection _last = 0;
    Relay _relay;
    std::jthread _thread; // last: it ends before what it uses
};

RelayServer::RelayServer(Settings settings) : _listener(std::make_unique<Listener>(std::move(settings))) {}
RelayServer::~RelayServer() = default;
uint16_t RelayServer::Port() const
{
    return _listener->Port();
}

} // namespace Orvanne::Kestrune
