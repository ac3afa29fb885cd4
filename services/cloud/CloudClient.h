#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/CurrentService.h"
#include "services/cloud/CloudConnection.h"

#include <map>
#include <optional>

namespace Orvanne::Kestrune {

/// The player at the server.
struct CloudUser
{
    std::string Id;
    std::string Name;
    /// What he signs in with at other services, by the service's name.
    std::map<std::string, JsonDictionary> Links;
};

/// Everything that the server offers below the game's own functions: users and their sessions, function calls, files.
/// Calls fail with a `CloudError`. The session outlasts the program. Main thread only.
class CloudClient : public CurrentService<CloudClient>, public std::enable_shared_from_this<CloudClient>
{
public:
    CloudClient();

    /// The server inside the game answers for addresses that begin with "app://".
    void SetBuiltInServer(std::shared_ptr<CloudConnection> server);
    /// From now on that server is asked. Who was logged in elsewhere isn't here.
    void Connect(std::string address, std::string applicationId, std::string clientKey);

    /// Nobody is asked any more: every call is canceled. A server inside the game ends its work before this returns.
    void Disconnect();

    /// Of this installation for ever, as GUID text.
    const std::string& InstallationId();
    Task<> SaveInstallation(std::string pushToken);
    /// What the server has for this device since it was last asked: [{ topic, tournament }].
    Task<Json> TakeNews(std::string pushToken);

    /// None when nobody is logged in.
    const CloudUser* CurrentUser() const { return _user ? &*_user : nullptr; }
    Task<> SignUp(std::string name, std::string password);
    Task<> LogIn(std::string name, std::string password);
    /// As the user who is linked to that account of a service, or a new one.
    Task<> LogInWith(std::string service);
    /// Here at once, whether the server hears of it or not.
    Task<> LogOut();
    /// Name and links as they are now.
    Task<> SyncUser();
    Task<> SetPassword(std::string password);
    /// Gives what the service told of its user, before it is known whether the server takes it.
    Task<> Link(std::string service);
    Task<> Unlink(std::string service);
    /// On this device only, until the next `SyncUser`.
    void ForgetLink(const std::string& service);

    /// How a service signs its user in and what it then says of him, `id` and whatever proves it.
    using SignIn = std::function<Task<JsonDictionary>()>;
    void RegisterService(std::string name, SignIn signIn) { _services[std::move(name)] = std::move(signIn); }
    bool IsServiceRegistered(const std::string& name) const { return _services.contains(name); }

    Task<Json> Call(std::string function, JsonDictionary arguments, CancellationToken canceled = {});
    Task<> SaveObject(std::string kind, JsonDictionary fields);
    /// Gives its address, which `Http` knows how to open.
    Task<std::string> SaveFile(std::string name, Bytes content, std::function<void(float)> progress = nullptr,
                               CancellationToken canceled = {});

private:
    Task<Json> Send(std::string method, std::string path, Json body);
    Task<Json> Send(CloudRequest request);
    Task<> Enter(std::string path, Json body);
    Task<> Update(std::string method, std::string path, Json body);
    Task<JsonDictionary> SignInTo(const std::string& service) const;
    void Remember(std::string session, const Json& user);
    void Forget();

    std::shared_ptr<CloudConnection> _builtIn;
    std::shared_ptr<CloudConnection> _connection;
    std::string _address;
    std::string _installationId;
    std::string _session;
    std::optional<CloudUser> _user;
    std::map<std::string, SignIn> _services;
};

} // namespace Orvanne::Kestrune
