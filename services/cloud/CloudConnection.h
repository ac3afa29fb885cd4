#pragma once

#include "engine/data/Bytes.h"
#include "engine/runtime/Task.h"

#include <functional>
#include <stdexcept>
#include <string>

namespace Orvanne::Kestrune {

/// One request to the game's server, the same over the network and inside the game. Bodies and answers are JSON, but
/// for the bytes of files:
///
///     POST users                  { name, password }                  sign up          -> { session, user }
///     POST sessions               { name, password } | { service, data }  log in       -> { session, user }
///     DELETE sessions                                                 log out
///     GET users/me                                                    sync             -> user
///     PUT users/me                { password }                        save user        -> user
///     PUT users/me/links/SERVICE  its data                            link             -> user
///     DELETE users/me/links/SERVICE                                   unlink           -> user
///     PUT installations/ID        { pushToken }
///     POST functions/NAME         arguments                           call             -> { result }
///     POST objects/CLASS          fields                              save an object   -> { id }
///     POST files/NAME             bytes                               save a file      -> { url }
///     GET files/KEY                                                                    -> bytes
///     GET config/NAME                                                                  -> text
///     GET news/PUSHTOKEN          what the device has asked for       -> [{ topic, tournament }]
///     POST offers                 { key, player, transaction, premium }  an offer wall's report
///
/// `user` is { id, name, links: { service: data } }; its id is the player's too.
///
/// Over HTTP the path follows the server's address, and the headers are `Authorization: Bearer SESSION` (none before
/// the log-in), `X-Application-Id` and `X-Client-Key`.
struct CloudRequest
{
    std::string method = "POST";
    std::string path;
    /// The token that the log-in gave; empty before.
    std::string session;
    Bytes body;
    /// How much of a large body is on its way, from 0 to 1. Called on any thread.
    std::function<void(float)> progress = nullptr;
    /// Nobody waits for the answer any more: the task may end as canceled.
    CancellationToken canceled = {};
    /// The network address that a server got it from. Empty: this machine.
    std::string sender = {};
};

struct CloudAnswer
{
    /// As HTTP has it. Other than 2xx, the body is { code, error }, with a number of `CloudError`.
    int status = 200;
    Bytes body;

    /// The server can't reach its tables now; who asks again may get an answer.
    static constexpr int Unavailable = 503;
    /// The server's disk is full; nothing was changed.
    static constexpr int InsufficientStorage = 507;
};

/// What the server, or the way to it, refused. The numbers are those that `ErrorCode` maps.
struct CloudError final : std::runtime_error
{
    CloudError(int code, const std::string& message) : std::runtime_error(message), code(code) {}

    int code;

    static constexpr int OtherCause = -1;
    static constexpr int InternalServerError = 1;
    static constexpr int ConnectionFailed = 100;
    static constexpr int ObjectNotFound = 101; // also a wrong password
    static constexpr int InvalidJson = 107;
    static constexpr int NotInitialized = 109;
    static constexpr int ObjectTooLarge = 116;
    static constexpr int Timeout = 124;
    static constexpr int FileTooLarge = 140;
    static constexpr int ScriptFailed = 141;
    static constexpr int TooManyRequests = 155;
    static constexpr int UsernameMissing = 200;
    static constexpr int PasswordMissing = 201;
    static constexpr int UsernameTaken = 202;
    static constexpr int AccountAlreadyLinked = 208;
    static constexpr int InvalidSessionToken = 209;
    static constexpr int LinkedIdMissing = 250;
    static constexpr int UnsupportedService = 252;
    static constexpr int NoFreeSpace = 20002; // for the server inside the game
};

/// The way to the server: over HTTP, or straight to the one inside the game.
class CloudConnection
{
public:
    /// Seconds without a byte: then the way is taken for lost. Longer than any call is given.
    static constexpr int LongestSilence = 40;

    virtual ~CloudConnection() = default;
    /// Ends on any thread. Fails with `CloudError::ConnectionFailed` when no answer came.
    virtual Task<CloudAnswer> Send(CloudRequest request) = 0;
    /// The program ends: nothing works on afterwards, even when somebody still waits for an answer.
    virtual void Stop() {}
};

} // namespace Orvanne::Kestrune
