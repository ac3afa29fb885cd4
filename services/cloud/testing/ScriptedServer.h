/*
 * Answers requests in memory and decides apart from that whether the answer gets through. Send
 * takes the next fate, logs the request and lets Handle work on the tables; a CloudError thrown
 * there becomes a 400 answer with its code. The fate then delivers the answer, spoils it, or puts
 * it aside. Nothing is locked, so client and test have to share one thread.
 */
#pragma once

#include "engine/data/Json.h"
#include "services/cloud/CloudClient.h"

#include <deque>
#include <map>

namespace Orvanne::Kestrune {

/// A server for tests: users and files as in life, functions as the test says, and a way there on which answers get
/// lost.
///
///     auto server = ScriptedServer::Install();
///     server->Answer("Ping", [](const JsonDictionary&) { return Json(); });
///     server->Next({Fate::Lost, Fate::Garbled});
class ScriptedServer final : public CloudConnection
{
public:
    /// What happens to an answer. The server has done its work in any case, but for `Unreached`.
    enum class Fate
    {
        Fine,
        /// Never comes.
        Lost,
        // Arrives with its status, but the body isn't JSON.
        Garbled,
        /// The connection breaks at once, before the server hears of it.
        Unreached,
        /// Waits for `Release`.
        Held
    };

    /// Behind "app://", to which the client is connected.
    static std::shared_ptr<ScriptedServer> Install()
    {
        auto server = std::make_shared<ScriptedServer>();
        CloudClient::Current().SetBuiltInServer(server);
        CloudClient::Current().Connect("app://", {}, {});
        return server;
    }

    /// Gives the function's result; may throw a `CloudError`.
    using Function = std::function<Json(const JsonDictionary& arguments)>;
    void Answer(std::string function, Function answer) { _functions[std::move(function)] = std::move(answer); }
    /// Those of the next requests, one after the other; later ones are fine.
    void Next(std::initializer_list<Fate> fates) { _fates.assign(fates); }
    void Release()
    {
        // The list is emptied before the first result is set: code that goes on at once may send
        // again, and a newly held answer then lands in the fresh list, not in the one being
        // walked.
        for (auto& [source, answer] : std::exchange(_held, {})) {
            source.TrySetResult(std::move(answer));
        }
    }

    struct Called
    {
        std::string Function;
        JsonDictionary Arguments;
    };
    // Calls of functions without an answer are here too.
    std::vector<Called> Calls;
    /// All requests, "POST users" and the like.
    std::vector<std::string> Log;
    /// Passwords by user name.
    std::map<std::string, std::string> Users;
    // By what follows "files/" in the path. A test may put files here itself.
    std::map<std::string, Bytes> Files;

    Task<CloudAnswer> Send(CloudRequest request) override
    {
        Fate fate = Fate::Fine;
        if (!_fates.empty()) {
            fate = _fates.front();
            _fates.pop_front();
        }
        // Comes before the fate is looked at, so unreached requests are logged as well.
        Log.push_back(request.method + " " + request.path);
        TaskSource<CloudAnswer> source;
        if (fate == Fate::Unreached) {
            source.TrySetError(std::make_exception_ptr(CloudError(CloudError::ConnectionFailed, "No way there")));
            return source.Task();
        }
        CloudAnswer answer;
        try {
            // Reads don't go through Handle, because their answer is raw bytes and not JSON. The 6
            // skips "files/".
            if (request.method == "GET" && request.path.starts_with("files/")) {
                auto file = Files.find(request.path.substr(6));
                answer = file == Files.end() ? CloudAnswer{404, {}} : CloudAnswer{200, file->second};
            } else if (std::string text = Handle(request).Write(); text != "null") {
                // A result that is written as "null" leaves the body empty, as after a log-out.
                answer.body.assign(text.begin(), text.end());
            }
        } catch (const CloudError& error) {
            std::string text = Json(JsonDictionary{{"code", error.code}, {"error", error.what()}}).Write();
            answer = {400, Bytes(text.begin(), text.end())};
        }
        if (fate == Fate::Garbled) {
            // An object and a string are opened and never closed, and 0xff can't occur in UTF-8.
            answer.body.assign({'{', '"', 0xff});
        }
        // An answer put aside keeps its source with it, and the task handed out below stays
        // unfinished.
        if (fate == Fate::Fine || fate == Fate::Garbled) {
            source.TrySetResult(std::move(answer));
        } else {
            (fate == Fate::Lost ? _lost : _held).emplace_back(source, std::move(answer));
        }
        return source.Task();
    }

private:
    Json Handle(const CloudRequest& request)
    {
        // "functions/Add" gives "Add". Without a slash, npos + 1 wraps to 0 and the whole path is
        // the name.
        std::string name = request.path.substr(request.path.find('/') + 1);
        // Has to come before the parsing below, since a file's bytes needn't be JSON. A second
        // file of the same name replaces the first.
        if (request.path.starts_with("files/")) {
            Files[name] = request.body;
            return JsonDictionary{{"url", "app://files/" + name}};
        }
        Json body = request.body.empty() ? Json() : Json::Parse(TextOf(request.body));
        // Nothing is checked here: the body must be an object that has the key, with text in it.
        auto text = [&](const char* key) { return *body.AsDictionary()->Find(key)->AsText(); };
        if (request.path.starts_with("functions/")) {
            Calls.push_back({name, *body.AsDictionary()});
            auto function = _functions.find(name);
            // A function without an answer gives null and no error.
            return JsonDictionary{
                {"result", function == _functions.end() ? Json() : function->second(Calls.back().Arguments)}};
        }
        if (request.path == "users") {
            if (Users.contains(text("name"))) {
                throw CloudError(CloudError::UsernameTaken, "The name is taken");
            }
            Users[text("name")] = text("password");
            return Session(text("name"));
        }
        if (request.path == "sessions" && request.method == "POST") {
            if (body.AsDictionary()->Contains("service")) {
                // The service's data isn't looked at and Users stays as it is. For "apple" the
                // name is "of apple", and so the id is "id of of apple".
                return Session("of " + text("service"));
            }
            auto user = Users.find(text("name"));
            if (user == Users.end() || user->second != text("password")) {
                throw CloudError(CloudError::ObjectNotFound, "No such user or password");
            }
            return Session(text("name"));
        }
        if (request.path.starts_with("users/me")) {
            // The token itself carries the name: the prefix has 11 characters, so "session of ann"
            // gives "ann" below. No list of sessions is kept, so a token is still taken after the
            // log-out.
            if (!request.session.starts_with("session of ")) {
                throw CloudError(CloudError::InvalidSessionToken, "No such session");
            }
            if (size_t at = request.path.find("/links/"); at != std::string::npos) {
                // "/links/" has 7 characters: in "users/me/links/apple" it is found at 8, and the
                // service starts at 15.
                std::string service = request.path.substr(at + 7);
                if (request.method == "PUT") {
                    _links[service] = body;
                } else {
                    _links.Remove(service);
                }
            } else if (request.method == "PUT") {
                Users[request.session.substr(11)] = text("password");
            }
            return User(request.session.substr(11));
        }
        return {};
    }
    Json User(const std::string& name) const
    {
        return JsonDictionary{{"id", "id of " + name}, {"name", name}, {"links", _links}};
    }
    Json Session(const std::string& name) const
    {
        return JsonDictionary{{"session", "session of " + name}, {"user", User(name)}};
    }

    using Waiting = std::vector<std::pair<TaskSource<CloudAnswer>, CloudAnswer>>;
    std::map<std::string, Function> _functions;
    std::deque<Fate> _fates;
    Waiting _held;
    // Nothing takes answers out of here, so their tasks never get a result.
    Waiting _lost;
    // One set for all users: what one links, the others have too.
    JsonDictionary _links;
};

} // namespace Orvanne::Kestrune
