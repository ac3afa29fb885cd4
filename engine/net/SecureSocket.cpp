#include "engine/net/SecureSocket.h"

#include "engine/data/Digest.h"
#include "engine/runtime/Workers.h"

#include <array>
#include <cerrno>
#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <openssl/ssl.h>
#include <stdexcept>
#include <sys/socket.h>
#include <sys/time.h>
#include <system_error>
#include <unistd.h>

namespace Orvanne {

namespace {

/// Seconds for each step until the other one has proved who he is.
constexpr int Patience = 5;

SSL_CTX* Context()
{
    static const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context = [] {
        std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> made(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
        SSL_CTX_set_min_proto_version(made.get(), TLS1_3_VERSION);
        // The key is compared instead of a certificate's signatures.
        SSL_CTX_set_verify(made.get(), SSL_VERIFY_NONE, nullptr);
        return made;
    }();
    return context.get();
}

} // namespace

std::shared_ptr<SecureSocket> SecureSocket::Connect(const std::string& host, uint16_t port, const std::string& key)
{
    addrinfo wanted{};
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found)) {
        throw std::system_error(EHOSTUNREACH, std::generic_category(), host + ": " + gai_strerror(error));
    }
    std::unique_ptr<addrinfo, void (*)(addrinfo*)> all(found, freeaddrinfo);
    int error = EHOSTUNREACH;
    for (const addrinfo* address = found; address; address = address->ai_next) {
        std::shared_ptr<SecureSocket> socket(
            new SecureSocket(::socket(address->ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0)));
        timeval patience{.tv_sec = Patience, .tv_usec = 0};
        ::setsockopt(socket->_handle, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        ::setsockopt(socket->_handle, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        if (socket->IsOpen() && ::connect(socket->_handle, address->ai_addr, address->ai_addrlen) == 0) {
            int isOn = 1;
            ::setsockopt(socket->_handle, IPPROTO_TCP, TCP_NODELAY, &isOn, sizeof isOn);
            socket->ShakeHands(key);
            ::fcntl(socket->_handle, F_SETFL, O_NONBLOCK);
            return socket;
        }
        error = errno;
    }
    throw std::system_error(error, std::generic_category(), host);
}

Task<std::shared_ptr<SecureSocket>> SecureSocket::Open(std::string host, uint16_t port, std::string key)
{
    return Workers::Run([host = std::move(host), port, key = std::move(key)] { return Connect(host, port, key); });
}

SecureSocket::~SecureSocket()
{
    Close();
    SSL_free(_tls);
}

void SecureSocket::Close()
{
    if (_handle >= 0) {
        ::close(std::exchange(_handle, -1));
    }
}

void SecureSocket::ShakeHands(const std::string& key)
{
    _tls = SSL_new(Context());
    // What is sealed passes through memory: so the socket stays ours, and a lost one is no signal that ends the game.
    SSL_set_bio(_tls, BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
    SSL_set_connect_state(_tls);
    while (SSL_do_handshake(_tls) != 1) {
        TakeSealed();
        Flush();
        if (!IsOpen() || SSL_get_error(_tls, -1) != SSL_ERROR_WANT_READ || Fetch() == 0) {
            throw std::runtime_error("Who answers there doesn't speak as he should");
        }
    }
    TakeSealed();
    Flush();
    if (KeyOfOther() != key) {
        throw std::runtime_error("Somebody else answers there");
    }
}

std::string SecureSocket::KeyOfOther() const
{
    std::unique_ptr<X509, void (*)(X509*)> certificate(SSL_get1_peer_certificate(_tls), X509_free);
    std::array<unsigned char, 32> bytes{};
    size_t length = bytes.size();
    EVP_PKEY* key = certificate ? X509_get0_pubkey(certificate.get()) : nullptr;
    if (!key || EVP_PKEY_get_id(key) != EVP_PKEY_ED25519 ||
        EVP_PKEY_get_raw_public_key(key, bytes.data(), &length) != 1) {
        return {};
    }
    return HexDigits(bytes);
}

void SecureSocket::Send(ByteView bytes)
{
    if (IsOpen() && !bytes.empty()) {
        SSL_write(_tls, bytes.data(), static_cast<int>(bytes.size()));
        TakeSealed();
    }
    Flush();
}

void SecureSocket::TakeSealed()
{
    std::array<uint8_t, 4096> part;
    for (int length; (length = BIO_read(SSL_get_wbio(_tls), part.data(), part.size())) > 0;) {
        _waiting.insert(_waiting.end(), part.begin(), part.begin() + length);
    }
}

void SecureSocket::Flush()
{
    while (IsOpen() && !_waiting.empty()) {
        ssize_t sent = ::send(_handle, _waiting.data(), _waiting.size(), MSG_NOSIGNAL);
        if (sent < 0) {
            if (errno != EAGAIN && errno != EINTR) {
                Close();
            }
            return;
        }
        _waiting.erase(_waiting.begin(), _waiting.begin() + sent);
    }
}

size_t SecureSocket::Fetch()
{
    std::array<uint8_t, 4096> part;
    while (IsOpen()) {
        ssize_t length = ::recv(_handle, part.data(), part.size(), 0);
        if (length > 0) {
            BIO_write(SSL_get_rbio(_tls), part.data(), static_cast<int>(length));
            return static_cast<size_t>(length);
        }
        if (length < 0 && errno == EINTR) {
            continue;
        }
        if (length == 0 || errno != EAGAIN) {
            Close();
        }
        break;
    }
    return 0;
}

Bytes SecureSocket::Receive()
{
    Flush();
    Bytes received;
    while (Fetch() > 0) {
    }
    std::array<uint8_t, 4096> part;
    int length;
    while ((length = SSL_read(_tls, part.data(), part.size())) > 0) {
        received.insert(received.end(), part.begin(), part.begin() + length);
    }
    // Forged on the way, or the other one has said good-bye.
    if (SSL_get_error(_tls, length) != SSL_ERROR_WANT_READ) {
        Close();
    }
    TakeSealed();
    return received;
}

} // namespace Orvanne
