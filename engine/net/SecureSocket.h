#pragma once

#include "engine/data/Bytes.h"
#include "engine/runtime/Task.h"

#include <memory>
#include <string>

struct ssl_st;

namespace Orvanne {

/// Bytes to another program and back, in order, each at once; nobody on the way can read or change them. Never waits,
/// but to find the other one.
class SecureSocket
{
public:
    /// `key`: who answers must prove that it is his, 64 hexadecimal digits (Ed25519). Whoever opens the connection has
    /// heard it from somebody he trusts, so no certificate has to vouch for anybody. The task fails with
    /// `std::system_error` when nobody answers, and with `std::runtime_error` when it is somebody else.
    static Task<std::shared_ptr<SecureSocket>> Open(std::string host, uint16_t port, std::string key);

    ~SecureSocket();
    SecureSocket(const SecureSocket&) = delete;
    SecureSocket& operator=(const SecureSocket&) = delete;

    bool IsOpen() const { return _handle >= 0; }
    /// What finds no room leaves with the next call.
    void Send(ByteView bytes);
    /// All that has arrived since; often nothing.
    Bytes Receive();

private:
    explicit SecureSocket(int handle) : _handle(handle) {}
    static std::shared_ptr<SecureSocket> Connect(const std::string& host, uint16_t port, const std::string& key);
    void ShakeHands(const std::string& key);
    std::string KeyOfOther() const;
    void TakeSealed();
    void Flush();
    /// Gives how much has come; 0 when there is nothing now, or the connection has ended.
    size_t Fetch();
    void Close();

    int _handle;
    ssl_st* _tls = nullptr;
    /// Sealed, and not sent yet.
    Bytes _waiting;
};

} // namespace Orvanne
