/*
 * Carries a byte stream over a connected TCP handle that doesn't block once it is open. Looking up
 * the host and connecting do block, so they run on a worker, and the finished socket comes back
 * through the task. After that, sending and receiving share one queue of unsent bytes, and both
 * try to empty it first. A broken or ended connection closes the handle, which is how the caller
 * learns of it.
 */
#include "engine/net/TcpSocket.h"

#include "engine/runtime/Workers.h"

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace Orvanne {

std::shared_ptr<TcpSocket> TcpSocket::Connect(const std::string& host, uint16_t port)
{
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found)) {
        throw std::system_error(EHOSTUNREACH, std::generic_category(), host + ": " + gai_strerror(error));
    }
    std::unique_ptr<addrinfo, void (*)(addrinfo*)> all(found, freeaddrinfo);
    int error = EHOSTUNREACH;
    // A host can have several addresses; the first that accepts the connection wins. A failed one
    // is closed when its `socket` goes out of scope at the end of the round.
    for (const addrinfo* address = found; address; address = address->ai_next) {
        std::shared_ptr<TcpSocket> socket(new TcpSocket(::socket(address->ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0)));
        if (socket->IsOpen() && ::connect(socket->_handle, address->ai_addr, address->ai_addrlen) == 0) {
            // Small messages leave at once instead of being gathered. The handle stops blocking
            // only now, because `connect` above has to wait for its result.
            int isOn = 1;
            ::setsockopt(socket->_handle, IPPROTO_TCP, TCP_NODELAY, &isOn, sizeof isOn);
            ::fcntl(socket->_handle, F_SETFL, O_NONBLOCK);
            return socket;
        }
        error = errno;
    }
    throw std::system_error(error, std::generic_category(), host);
}

Task<std::shared_ptr<TcpSocket>> TcpSocket::Open(std::string host, uint16_t port)
{
    return Workers::Run([host = std::move(host), port] { return Connect(host, port); });
}

TcpSocket::~TcpSocket()
{
    Close();
}

void TcpSocket::Close()
{
    if (_handle >= 0) {
        ::close(std::exchange(_handle, -1));
    }
}

void TcpSocket::Send(ByteView bytes)
{
    _waiting.insert(_waiting.end(), bytes.begin(), bytes.end());
    Flush();
}

void TcpSocket::Flush()
{
    while (IsOpen() && !_waiting.empty()) {
        ssize_t sent = ::send(_handle, _waiting.data(), _waiting.size(), MSG_NOSIGNAL);
        if (sent < 0) {
            if (errno != EAGAIN && errno != EINTR) {
                Close();
            }
            return;
        }
        // Only part may have gone: of 10000 bytes with 6000 taken, 4000 move to the front and are
        // tried again.
        _waiting.erase(_waiting.begin(), _waiting.begin() + sent);
    }
}

Bytes TcpSocket::Receive()
{
    // A caller who only receives still gets his queued bytes sent.
    Flush();
    Bytes received;
    std::array<uint8_t, 4096> part;
    while (IsOpen()) {
        ssize_t length = ::recv(_handle, part.data(), part.size(), 0);
        if (length > 0) {
            received.insert(received.end(), part.begin(), part.begin() + length);
        } else if (length == 0 || (errno != EAGAIN && errno != EINTR)) {
            // Length 0 means the other side has finished. What was read before it is still
            // returned.
            Close();
        } else {
            break;
        }
    }
    return received;
}

} // namespace Orvanne
