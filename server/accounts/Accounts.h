#pragma once

#include "engine/data/Json.h"
#include "game/core/TimeUtility.h"
#include "server/storage/SharedDatabase.h"

#include <functional>
#include <string>

namespace Orvanne::Kestrune {

/// Whose requests they are.
struct UserSession
{
    /// Of its token: that itself is kept nowhere.
    std::string TokenHash;
    /// Also his player's id. Empty when there is no such session.
    std::string UserId;
    /// The game signs its requests with the player's id.
    bool KnowsPlayer = false;
    /// `CloudRequest::sender`.
    std::string Address;
};

/// Who may use the server: users with their passwords, sessions and links to accounts of other services. Refuses with
/// `CloudError`.
class Accounts
{
public:
    /// Without being used.
    static constexpr int64_t SessionLength = 365 * TimeUtility::DayLength;

    struct Rules
    {
        /// Of `Secrets::HashOfPassword`. The game's passwords are random and long, so that little is enough.
        int PasswordCost = 1024;
        /// Who comes with the account of another service is believed. Only for games on this machine: nothing proves
        /// it.
        bool TrustsServices = false;
    };

    Accounts(SharedDatabase& database, Rules rules, std::function<int64_t()> clock);

    struct LoggedIn
    {
        std::string Session;
        std::string UserId;
    };
    LoggedIn SignUp(const std::string& name, const std::string& password);
    LoggedIn LogIn(const std::string& name, const std::string& password);
    /// Makes the user when nobody is linked to that account.
    LoggedIn LogInWith(const std::string& service, const Json& data);
    void LogOut(const std::string& session);

    UserSession FindSession(const std::string& token);

    /// { id, name, links: { service: data } }
    Json Describe(const std::string& userId);
    /// Beside the last ones: each of his devices has its own.
    void AddPassword(const std::string& userId, const std::string& password);
    void Link(const std::string& userId, const std::string& service, const Json& data);
    void Unlink(const std::string& userId, const std::string& service);
    /// The service's account; empty when none is linked.
    std::string FindLink(const std::string& userId, const std::string& service);
    /// A push token stays with the installation that has named it first.
    void SaveInstallation(const std::string& userId, const std::string& id, const std::string& pushToken);

    /// The account in a service's data. Throws when the service is unknown or the data name none.
    std::string CheckService(const std::string& service, const Json& data) const;

private:
    LoggedIn StartSession(Database& database, const std::string& userId);

    SharedDatabase& _database;
    Rules _rules;
    std::function<int64_t()> _clock;
};

} // namespace Orvanne::Kestrune
