#include "services/cloud/CloudClient.h"

#include "engine/data/Digest.h"
#include "engine/data/JsonForm.h"
#include "engine/net/Http.h"
#include "engine/runtime/EngineLog.h"
#include "services/SecretStorage.h"
#include "services/cloud/HttpConnection.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* sessionKey = "session";
constexpr const char* installationKey = "installation";
constexpr std::string_view inside = "app://";

/// Before there is a server.
struct NoConnection final : CloudConnection
{
    Task<CloudAnswer> Send(CloudRequest) override
    {
        TaskSource<CloudAnswer> source;
        source.TrySetError(std::make_exception_ptr(CloudError(CloudError::NotInitialized, "No server was chosen")));
        return source.Task();
    }
};

/// After the end: nobody is left who could be told that it has failed.
struct EndedConnection final : CloudConnection
{
    Task<CloudAnswer> Send(CloudRequest) override
    {
        TaskSource<CloudAnswer> source;
        source.TrySetCanceled();
        return source.Task();
    }
};

// A missing key, or a `json` that is no dictionary, gives a shared null value, so lookups need no
// check in between. What is found lies inside `json` and lives no longer than it.
const Json& Member(const Json& json, std::string_view key)
{
    static const Json none;
    const JsonDictionary* dictionary = json.AsDictionary();
    const Json* found = dictionary ? dictionary->Find(key) : nullptr;
    return found ? *found : none;
}

std::string TextMember(const Json& json, std::string_view key)
{
    const std::string* text = Member(json, key).AsText();
    return text ? *text : std::string();
}

// Takes code and text from the body if that is JSON with an integer "code". Anything else, such as
// a proxy's HTML page with status 502, becomes an InternalServerError that says "HTTP 502".
CloudError ErrorOf(const CloudAnswer& answer)
{
    try {
        Json body = Json::Parse(TextOf(answer.body));
        if (const int64_t* code = Member(body, "code").AsInteger()) {
            return {static_cast<int>(*code), TextMember(body, "error")};
        }
    } catch (const JsonError&) {
    }
    return {CloudError::InternalServerError, "HTTP " + std::to_string(answer.status)};
}

std::string NewGuid()
{
    Bytes bytes = SecureRandom(16);
    // Marks the number as a random UUID: version 4 in the upper half of byte 6, the variant in the
    // top two bits of byte 8. A byte of 0xff becomes 0x4f in the first place and 0xbf in the
    // second.
    bytes[6] = static_cast<uint8_t>((bytes[6] & 0x0f) | 0x40);
    bytes[8] = static_cast<uint8_t>((bytes[8] & 0x3f) | 0x80);
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        // Dashes before these bytes give groups of 8, 4, 4, 4 and 12 digits.
        if (i == 4 || i == 6 || i == 8 || i == 10) {
            text += '-';
        }
        text += {"0123456789abcdef"[bytes[i] >> 4], "0123456789abcdef"[bytes[i] & 15]};
    }
    return text;
}

} // namespace

// A connection is there from the start, so `Send` needs no null check, and a request before
// `Connect` fails with NotInitialized.
CloudClient::CloudClient() : _connection(std::make_shared<NoConnection>()) {}

void CloudClient::SetBuiltInServer(std::shared_ptr<CloudConnection> server)
{
    _builtIn = std::move(server);
    // Its files have addresses like all others, for as long as it is there.
    Http::Route(std::string(inside), [server = std::weak_ptr(_builtIn)](const HttpRequest& request) {
        // A coroutine that captures nothing: captures would lie in the lambda, which is gone while
        // the coroutine waits, whereas parameters move into its own frame. The `server` among them
        // also keeps the server alive until it has answered.
        auto get = [](std::shared_ptr<CloudConnection> server, CloudRequest request) -> Task<HttpAnswer> {
            if (!server) {
                co_return HttpAnswer{.error = "The server has gone"};
            }
            try {
                Task<CloudAnswer> sent = server->Send(std::move(request));
                CloudAnswer answer = co_await sent;
                co_return HttpAnswer{answer.status, std::move(answer.body), answer.status == 200 ? "" : "not found"};
            } catch (const CloudError& error) {
                co_return HttpAnswer{.error = error.what()};
            }
        };
        std::string path = Http::Unescape(std::string_view(request.url).substr(inside.size()));
        return get(server.lock(), {.method = request.method, .path = std::move(path), .canceled = request.canceled});
    });
}

void CloudClient::Connect(std::string address, std::string applicationId, std::string clientKey)
{
    if (!address.starts_with(inside)) {
        _connection = std::make_shared<HttpConnection>(address, std::move(applicationId), std::move(clientKey));
    } else if (_builtIn) {
        _connection = _builtIn;
    } else {
        _connection = std::make_shared<NoConnection>();
    }
    // The same address again replaces only the connection, perhaps with new keys; session and user
    // stay.
    if (address == _address) {
        return;
    }
    _address = std::move(address);
    _session.clear();
    _user.reset();
    if (auto kept = SecretStorage::Get(sessionKey)) {
        Guarded("reading the session", [&] {
            Json session = Json::Parse(*kept);
            // A session counts only at the server that gave it. One kept for another address isn't
            // used, and stays stored until the next `Remember` or `Forget`.
            if (TextMember(session, "address") == _address) {
                Remember(TextMember(session, "session"), Member(session, "user"));
            }
        });
    }
}

void CloudClient::Disconnect()
{
    // Comes before `Stop`, so that whatever is sent while the server stops is canceled and doesn't
    // reach it. `_builtIn` is emptied as well, so a second call stops nothing twice.
    _connection = std::make_shared<EndedConnection>();
    if (auto server = std::exchange(_builtIn, nullptr)) {
        server->Stop();
    }
}

const std::string& CloudClient::InstallationId()
{
    if (_installationId.empty()) {
        _installationId = SecretStorage::Get(installationKey).value_or("");
    }
    if (_installationId.empty()) {
        std::string fresh = NewGuid();
        // Throws when the disk refuses. The member is set only afterwards, so no id is handed out
        // that would be a different one after a restart.
        SecretStorage::Keep(installationKey, fresh);
        _installationId = std::move(fresh);
    }
    return _installationId;
}

Task<> CloudClient::SaveInstallation(std::string pushToken)
{
    JsonDictionary fields{{"pushToken", pushToken}};
    co_await Send("PUT", "installations/" + InstallationId(), std::move(fields));
}

Task<Json> CloudClient::TakeNews(std::string pushToken)
{
    return Send("GET", "news/" + pushToken, nullptr);
}

Task<> CloudClient::SignUp(std::string name, std::string password)
{
    return Enter("users", JsonDictionary{{"name", name}, {"password", password}});
}

Task<> CloudClient::LogIn(std::string name, std::string password)
{
    return Enter("sessions", JsonDictionary{{"name", name}, {"password", password}});
}

Task<> CloudClient::LogInWith(std::string service)
{
    JsonDictionary data = co_await SignInTo(service);
    JsonDictionary body{{"service", service}, {"data", data}};
    co_await Enter("sessions", std::move(body));
}

Task<> CloudClient::LogOut()
{
    // Has to start before `Forget`: `Send` puts `_session` into the request before its first wait,
    // and afterwards there would be none. As the result is awaited last, the player is logged out
    // here even if the server can't be reached.
    Task<Json> ended = Send("DELETE", "sessions", nullptr);
    Forget();
    co_await ended;
}

Task<> CloudClient::SyncUser()
{
    return Update("GET", "users/me", nullptr);
}

Task<> CloudClient::SetPassword(std::string password)
{
    return Update("PUT", "users/me", JsonDictionary{{"password", password}});
}

Task<> CloudClient::Link(std::string service)
{
    JsonDictionary data = co_await SignInTo(service);
    if (_user) {
        // Shown at once, before the server has agreed; its answer then replaces the whole user. If
        // it refuses, the link stays until `ForgetLink` or the next successful update.
        _user->Links[service] = data;
    }
    co_await Update("PUT", "users/me/links/" + service, std::move(data));
}

Task<> CloudClient::Unlink(std::string service)
{
    return Update("DELETE", "users/me/links/" + service, nullptr);
}

// Changes the user in memory alone. Neither the server nor the stored session hears of it, unlike
// with `Unlink`.
void CloudClient::ForgetLink(const std::string& service)
{
    if (_user) {
        _user->Links.erase(service);
    }
}

// No coroutine itself, so an unknown service throws right here; inside `LogInWith` and `Link` that
// becomes the failure of their task, before anything is sent.
Task<JsonDictionary> CloudClient::SignInTo(const std::string& service) const
{
    auto found = _services.find(service);
    if (found == _services.end()) {
        throw CloudError(CloudError::UnsupportedService, "No sign-in for " + service);
    }
    return found->second();
}

Task<Json> CloudClient::Call(std::string function, JsonDictionary arguments, CancellationToken canceled)
{
    std::string body = Json(std::move(arguments)).Write();
    CloudRequest request{
        .path = "functions/" + function, .body = Bytes(body.begin(), body.end()), .canceled = canceled};
    Json answer = co_await Send(std::move(request));
    // Null if the answer has no "result". The value is copied out before `answer` goes.
    co_return Member(answer, "result");
}

Task<> CloudClient::SaveObject(std::string kind, JsonDictionary fields)
{
    co_await Send("POST", "objects/" + kind, std::move(fields));
}

Task<std::string> CloudClient::SaveFile(std::string name, Bytes content, std::function<void(float)> progress,
                                        CancellationToken canceled)
{
    CloudRequest request{.path = "files/" + name,
                         .body = std::move(content),
                         .progress = std::move(progress),
                         .canceled = std::move(canceled)};
    Json answer = co_await Send(std::move(request));
    std::string url = TextMember(answer, "url");
    if (url.empty()) {
        throw CloudError(CloudError::InvalidJson, "The file has no address");
    }
    co_return url;
}

Task<Json> CloudClient::Send(std::string method, std::string path, Json body)
{
    // Null means a request without a body; written out, it would be the text "null".
    std::string text = body.IsNull() ? std::string() : body.Write();
    return Send(
        CloudRequest{.method = std::move(method), .path = std::move(path), .body = Bytes(text.begin(), text.end())});
}

Task<Json> CloudClient::Send(CloudRequest request)
{
    request.session = _session;
    Task<CloudAnswer> sent = _connection->Send(std::move(request));
    CloudAnswer answer = co_await sent;
    if (answer.status < 200 || answer.status > 299) {
        throw ErrorOf(answer);
    }
    // Success may come without a body, which wouldn't parse; callers get null for it.
    if (answer.body.empty()) {
        co_return nullptr;
    }
    try {
        co_return Json::Parse(TextOf(answer.body));
    } catch (const JsonError& error) {
        // It was torn on its way: the server gives it once more when it is asked again.
        throw CloudError(CloudError::ConnectionFailed, error.what());
    }
}

Task<> CloudClient::Enter(std::string path, Json body)
{
    // Copied because `Connect` may run during the wait. Otherwise the old server's session would
    // be stored under the new address.
    std::string address = _address;
    Json answer = co_await Send("POST", std::move(path), std::move(body));
    std::string session = TextMember(answer, "session");
    if (session.empty()) {
        throw CloudError(CloudError::InvalidJson, "The answer holds no session");
    }
    if (address != _address) {
        throw TaskCanceled(); // another server was chosen meanwhile
    }
    Remember(std::move(session), Member(answer, "user"));
}

Task<> CloudClient::Update(std::string method, std::string path, Json body)
{
    std::string session = _session;
    Json user = co_await Send(std::move(method), std::move(path), std::move(body));
    // After a logout or another login meanwhile, the answer belongs to a session that is over and
    // is dropped without an error. Otherwise a `SyncUser` that ends after `LogOut` would bring the
    // player back.
    if (session == _session) {
        Remember(std::move(session), user);
    }
}

// Session and user change together here, in memory and on the disk. A link whose data is no
// dictionary is left out of `_user`.
void CloudClient::Remember(std::string session, const Json& user)
{
    CloudUser known{TextMember(user, "id"), TextMember(user, "name"), {}};
    if (const JsonDictionary* links = Member(user, "links").AsDictionary()) {
        for (const auto& [service, data] : *links) {
            if (const JsonDictionary* fields = data.AsDictionary()) {
                known.Links[service] = *fields;
            }
        }
    }
    _session = std::move(session);
    _user = std::move(known);
    // Holds `user` as the server sent it, not the reduced `known`, so `Connect` can pass it
    // through this same method.
    JsonDictionary kept{{"address", _address}, {"session", _session}, {"user", user}};
    SecretStorage::Set(sessionKey, Json(std::move(kept)).Write());
}

// The address and the installation's id stay, so the player can log in again at the same server
// without another `Connect`.
void CloudClient::Forget()
{
    _session.clear();
    _user.reset();
    SecretStorage::Remove(sessionKey);
}

} // namespace Orvanne::Kestrune
