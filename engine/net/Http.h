#pragma once

#include "engine/data/Bytes.h"
#include "engine/runtime/Task.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {

struct HttpRequest
{
    std::string url;
    std::string method = "GET";
    /// "Name: value".
    std::vector<std::string> headers = {};
    Bytes body = {};
    /// Seconds for the whole exchange; 0 sets no limit.
    float timeout = 0.0f;
    /// It ends when nothing has passed for so many seconds; 0 waits for ever.
    int longestSilence = 0;
    /// How much of the larger direction has passed, from 0 to 1. Called on another thread.
    std::function<void(float)> progress = nullptr;
    CancellationToken canceled = {};
};

struct HttpAnswer
{
    /// -1 when there is none, and `error` says why.
    int status = -1;
    Bytes body = {};
    std::string error = {};

    bool IsThere() const { return status != -1; }
    bool IsFine() const { return status >= 200 && status < 300; }
};

/// Exchanges with servers, any number at once, on a thread of their own.
class Http
{
public:
    /// A server that cannot be reached, or refuses, is an answer too: the task ends otherwise only when it is canceled.
    static Task<HttpAnswer> Send(HttpRequest request);

    /// Servers prove who they are by a certificate that the machine trusts, or one of those in this file (PEM).
    static void Trust(std::string certificates);

    /// Who answers instead of the network for addresses that begin so: the server inside the game, or a test.
    using Responder = std::function<Task<HttpAnswer>(const HttpRequest&)>;
    static void Route(std::string start, Responder responder);

    /// As a part of an address; slashes stay when they part its steps.
    static std::string Escape(std::string_view text, bool areSlashesKept = false);
    static std::string Unescape(std::string_view text);
};

} // namespace Orvanne
