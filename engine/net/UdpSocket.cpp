/*
 * Sends and receives single datagrams, either to one resolved address or on a local port. Finding
 * the address may block and so runs on a worker, while listening is set up at once on the caller's
 * thread. The handle is set at construction and stays the same until the destructor closes it, so
 * the other methods only read it.
 */
#include "engine/net/UdpSocket.h"

#include "engine/runtime/Workers.h"

#include <arpa/inet.h>
#include <cerrno>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace Orvanne {

std::shared_ptr<UdpSocket> UdpSocket::Resolve(const std::string& host, uint16_t port)
{
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_DGRAM;
    addrinfo* found = nullptr;
    if (int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found)) {
        throw std::system_error(EHOSTUNREACH, std::generic_category(), host + ": " + gai_strerror(error));
    }
    std::unique_ptr<addrinfo, void (*)(addrinfo*)> all(found, freeaddrinfo);
    // Connecting a datagram socket sends nothing; it only fixes where messages go. Success
    // therefore doesn't show that anybody listens there.
    for (const addrinfo* address = found; address; address = address->ai_next) {
        int handle = ::socket(address->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
        if (handle < 0) {
            continue;
        }
        // Owned before `connect`, so an address that fails has its handle closed before the next
        // is tried.
        std::shared_ptr<UdpSocket> socket(new UdpSocket(handle));
        if (::connect(handle, address->ai_addr, address->ai_addrlen) == 0) {
            return socket;
        }
    }
    throw std::system_error(errno, std::generic_category(), host);
}

Task<std::shared_ptr<UdpSocket>> UdpSocket::Open(std::string host, uint16_t port)
{
    return Workers::Run([host = std::move(host), port] { return Resolve(host, port); });
}

std::shared_ptr<UdpSocket> UdpSocket::Listen(uint16_t port, bool isForOthers)
{
    int handle = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    std::shared_ptr<UdpSocket> socket(new UdpSocket(handle));
    sockaddr_in address{};
    address.sin_family = AF_INET;
    // With port 0 the system picks a free one, which `Port` then tells.
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(isForOthers ? INADDR_ANY : INADDR_LOOPBACK);
    if (handle < 0 || ::bind(handle, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) {
        throw std::system_error(errno, std::generic_category(), "port " + std::to_string(port));
    }
    return socket;
}

UdpSocket::~UdpSocket()
{
    if (_handle >= 0) {
        ::close(_handle);
    }
}

bool UdpSocket::Send(std::string_view message) const
{
    ssize_t sent = ::send(_handle, message.data(), message.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (sent < 0 && errno == ECONNREFUSED) { // told of an earlier message: nobody listened then
        sent = ::send(_handle, message.data(), message.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    }
    // A full buffer gives -1 here instead of waiting, and so counts as not sent.
    return sent == static_cast<ssize_t>(message.size());
}

std::optional<std::string> UdpSocket::Receive(std::chrono::milliseconds patience) const
{
    pollfd waiting{_handle, POLLIN, 0};
    // Running out of time and failing both end in none. A negative patience would wait without
    // limit.
    if (::poll(&waiting, 1, static_cast<int>(patience.count())) <= 0) {
        return std::nullopt;
    }
    // Larger than any UDP message can be, since `recv` throws away what doesn't fit.
    std::string message(65536, '\0');
    ssize_t length = ::recv(_handle, message.data(), message.size(), 0);
    if (length < 0) {
        return std::nullopt;
    }
    // An empty message has length 0 and comes back as an empty string, not as none.
    message.resize(static_cast<size_t>(length));
    return message;
}

uint16_t UdpSocket::Port() const
{
    sockaddr_storage address{};
    socklen_t length = sizeof address;
    ::getsockname(_handle, reinterpret_cast<sockaddr*>(&address), &length);
    return ntohs(reinterpret_cast<const sockaddr_in&>(address).sin_port); // at the same place in both families
}

} // namespace Orvanne
