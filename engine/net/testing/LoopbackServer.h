/*
 * Runs a small HTTP server on a thread of its own, with one more thread for each connection. The
 * constructor returns with the port already listening, so a test can connect at once. Each
 * connection is read up to the end of its request, handed to the test's function, answered and
 * closed.
 */
#pragma once

#include <arpa/inet.h>
#include <atomic>
#include <functional>
#include <netinet/in.h>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace Orvanne {

/// Answers HTTP on this machine as a test says, one request for each connection. What it is given is the whole request,
/// head and body; what it gives back goes out as it stands, nothing ends the connection without an answer.
class LoopbackServer
{
public:
    explicit LoopbackServer(std::function<std::string(const std::string&)> answer) : _answer(std::move(answer))
    {
        // The port stays 0, so the system picks a free one; it is read back below.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        ::bind(_listening, reinterpret_cast<sockaddr*>(&address), sizeof address);
        ::listen(_listening, 16);
        socklen_t length = sizeof address;
        ::getsockname(_listening, reinterpret_cast<sockaddr*>(&address), &length);
        _port = ntohs(address.sin_port);
        // Started last, since `Run` uses the listening handle.
        _thread = std::jthread([this](std::stop_token stop) { Run(stop); });
    }
    ~LoopbackServer()
    {
        _thread.request_stop();
        // `Run` joins its connection threads as it ends, so nobody uses the handle when it is
        // closed. A client that keeps its connection open without finishing its request holds this
        // up.
        _thread.join();
        ::close(_listening);
    }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }
    static std::string Page(const std::string& body, const char* status = "200 OK")
    {
        return std::string("HTTP/1.1 ") + status + "\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\nConnection: close\r\n\r\n" + body;
    }

private:
    void Run(std::stop_token stop)
    {
        std::vector<std::jthread> served;
        while (!stop.stop_requested()) {
            pollfd waiting{_listening, POLLIN, 0};
            // Wakes every 20 milliseconds to see whether it should stop.
            if (::poll(&waiting, 1, 20) > 0) {
                served.emplace_back([this, connection = ::accept(_listening, nullptr, nullptr)] { Serve(connection); });
            }
        }
    }
    void Serve(int connection)
    {
        std::string request;
        char part[4096];
        size_t wanted = std::string::npos;
        while (request.size() < wanted) {
            ssize_t length = ::recv(connection, part, sizeof part, 0);
            if (length <= 0) {
                break;
            }
            request.append(part, static_cast<size_t>(length));
            if (size_t head = request.find("\r\n\r\n"); wanted == std::string::npos && head != std::string::npos) {
                size_t at = request.find("Content-Length: ");
                // With the head's end found at 60 and a length of 5, reading goes on to 60 + 4 + 5
                // = 69 bytes. Without that header `at` is `npos`, and the body counts as empty.
                wanted = head + 4 + (at < head ? std::stoul(request.substr(at + 16)) : 0);
            }
        }
        // Connections that overlap call this from several threads at once.
        std::string answer = _answer(request);
        ::send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        ::close(connection);
    }

    std::function<std::string(const std::string&)> _answer;
    int _listening = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    uint16_t _port = 0;
    std::jthread _thread;
};

} // namespace Orvanne
