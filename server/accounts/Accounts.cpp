/*
 * Keeps users, their sessions and their links to other services in the tables of one shared
 * database. Each way in, by sign-up, password or service, ends in StartSession, which hands out a
 * token and stores only its hash; FindSession later leads from that token back to the user. A user
 * has one salt and a list of password hashes, parted by spaces and newest first. Sign-up and
 * adding a password do the slow hashing before they open their transaction. Refusals are thrown as
 * CloudError.
 */
#include "server/accounts/Accounts.h"

#include "game/core/DictionaryReader.h"
#include "game/core/TimeUtility.h"
#include "server/accounts/Secrets.h"
#include "services/cloud/CloudConnection.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

constexpr size_t KeptPasswords = 5;

/// "1024:HASH", so that the cost can grow with the machines.
std::string StoredForm(const std::string& password, const std::string& salt, int cost)
{
    return std::to_string(cost) + ":" + Secrets::HashOfPassword(password, salt, cost);
}

std::vector<std::string> Split(const std::string& passwords)
{
    std::vector<std::string> parts;
    std::istringstream stream(passwords);
    for (std::string part; stream >> part;) {
        parts.push_back(part);
    }
    return parts;
}

// Hashes the password once for each cost in the list, not once for each entry: with entries of
// cost 1024, 1024 and 2048 it runs scrypt twice. Every entry is compared even after a match, so
// the time doesn't tell which one it was.
bool IsOneOf(const std::string& passwords, const std::string& password, const std::string& salt)
{
    std::map<int, std::string> hashes;
    bool isFound = false;
    for (const std::string& stored : Split(passwords)) {
        int cost = std::atoi(stored.c_str());
        std::string& hash = hashes[cost];
        if (hash.empty()) {
            hash = StoredForm(password, salt, cost);
        }
        isFound |= Secrets::AreEqual(hash, stored);
    }
    return isFound;
}

void CheckCredentials(const std::string& name, const std::string& password)
{
    constexpr size_t longest = 200;
    if (name.empty() || name.size() > longest) {
        throw CloudError(CloudError::UsernameMissing, "A user needs a name of at most 200 letters");
    }
    if (password.empty() || password.size() > longest) {
        throw CloudError(CloudError::PasswordMissing, "A user needs a password of at most 200 letters");
    }
}

// Leaves the check for a taken name to its caller, who also owns the transaction. The passwords
// may be empty: LogInWith makes such users, and IsOneOf finds nothing to match until AddPassword
// has run.
std::string AddUser(Database& database, const std::string& name, const std::string& salt, const std::string& passwords,
                    int64_t now)
{
    std::string id = Secrets::NewToken().substr(0, 20);
    database.Run("INSERT INTO users (id, name, salt, passwords, created) VALUES (?, ?, ?, ?, ?)", id, name, salt,
                 passwords, now);
    return id;
}

} // namespace

Accounts::Accounts(SharedDatabase& database, Rules rules, std::function<int64_t()> clock)
    : _database(database), _rules(rules), _clock(std::move(clock))
{
}

Accounts::LoggedIn Accounts::SignUp(const std::string& name, const std::string& password)
{
    CheckCredentials(name, password);
    std::string salt = Secrets::NewToken();
    // Hashed before the database is opened, so that no transaction is held open during the slow
    // part.
    std::string stored = StoredForm(password, salt, _rules.PasswordCost);
    auto database = _database.Open();
    Transaction transaction(*database);
    if (database->Find<int>("SELECT 1 FROM users WHERE name = ?", name)) {
        throw CloudError(CloudError::UsernameTaken, "There is a user of that name");
    }
    LoggedIn loggedIn = StartSession(*database, AddUser(*database, name, salt, stored, _clock()));
    transaction.Commit();
    return loggedIn;
}

// An unknown name and a wrong password give the same error, so the answer doesn't tell which names
// exist.
Accounts::LoggedIn Accounts::LogIn(const std::string& name, const std::string& password)
{
    auto user = _database.Open()->Find<std::string, std::string, std::string>(
        "SELECT id, salt, passwords FROM users WHERE name = ?", name);
    if (!user || !IsOneOf(std::get<2>(*user), password, std::get<1>(*user))) {
        throw CloudError(CloudError::ObjectNotFound, "The name or the password is wrong");
    }
    auto database = _database.Open();
    return StartSession(*database, std::get<0>(*user));
}

// Finds the user by service and account alone; what else the data hold is stored when the link is
// made and not renewed here. A new user gets a random name, and a salt at once because AddPassword
// hashes with the stored one.
Accounts::LoggedIn Accounts::LogInWith(const std::string& service, const Json& data)
{
    std::string account = CheckService(service, data);
    auto database = _database.Open();
    Transaction transaction(*database);
    auto linked =
        database->Find<std::string>("SELECT user_id FROM links WHERE service = ? AND account = ?", service, account);
    if (!linked) {
        // Without a password: the device gives him one next.
        linked = AddUser(*database, Secrets::NewToken(), Secrets::NewToken(), {}, _clock());
        database->Run("INSERT INTO links (service, account, user_id, data) VALUES (?, ?, ?, ?)", service, account,
                      *linked, data.Write());
    }
    LoggedIn loggedIn = StartSession(*database, *linked);
    transaction.Commit();
    return loggedIn;
}

// The plain token leaves only in the return value; later requests are matched by hashing it again.
Accounts::LoggedIn Accounts::StartSession(Database& database, const std::string& userId)
{
    std::string token = Secrets::NewToken();
    database.Run("INSERT INTO sessions (token_hash, user_id, last_use, knows_player) VALUES (?, ?, ?, 0)",
                 Secrets::HashOfToken(token), userId, _clock());
    // Devices that never log out must not fill the table.
    constexpr int most = 20;
    // The session just added has the newest last_use and so is among those kept; a twenty-first
    // log-in removes the one unused for longest. FindSession renews last_use about once a day, so
    // the order is that coarse.
    database.Run("DELETE FROM sessions WHERE user_id = ? AND token_hash NOT IN "
                 "(SELECT token_hash FROM sessions WHERE user_id = ? ORDER BY last_use DESC LIMIT ?)",
                 userId, userId, most);
    return {token, userId};
}

void Accounts::LogOut(const std::string& session)
{
    _database.Open()->Run("DELETE FROM sessions WHERE token_hash = ?", Secrets::HashOfToken(session));
}

UserSession Accounts::FindSession(const std::string& token)
{
    if (token.empty()) {
        return {};
    }
    std::string hash = Secrets::HashOfToken(token);
    auto database = _database.Open();
    auto found = database->Find<std::string, int64_t, bool>(
        "SELECT user_id, last_use, knows_player FROM sessions WHERE token_hash = ?", hash);
    if (!found) {
        return {};
    }
    auto& [userId, lastUse, knowsPlayer] = *found;
    int64_t now = _clock();
    if (now > lastUse + SessionLength) {
        return {};
    }
    // Writes about once a day for a session instead of at every request. A use 23 hours after the
    // last noted one isn't recorded, so a session may end up to a day short of a full
    // SessionLength after its real last use.
    if (now > lastUse + TimeUtility::DayLength) {
        // A user who is gone only finishes what he has begun.
        database->Run("UPDATE sessions SET last_use = ? WHERE token_hash = ? AND user_id IN (SELECT id FROM users)",
                      now, hash);
    }
    return {hash, userId, knowsPlayer, {}};
}

// The user may be gone while his session still works: DeleteUserAccount leaves that one session
// for an hour.
Json Accounts::Describe(const std::string& userId)
{
    auto database = _database.Open();
    auto name = database->Find<std::string>("SELECT name FROM users WHERE id = ?", userId);
    if (!name) {
        throw CloudError(CloudError::InvalidSessionToken, "The user is gone");
    }
    JsonDictionary links;
    for (const auto& [service, data] :
         database->List<std::string, std::string>("SELECT service, data FROM links WHERE user_id = ?", userId)) {
        links[service] = Json::Parse(data);
    }
    return JsonDictionary{{"id", userId}, {"name", *name}, {"links", links}};
}

void Accounts::AddPassword(const std::string& userId, const std::string& password)
{
    auto known = _database.Open()->Find<std::string, std::string>("SELECT name, salt FROM users WHERE id = ?", userId);
    if (!known) {
        throw CloudError(CloudError::InvalidSessionToken, "The user is gone");
    }
    auto& [name, salt] = *known;
    CheckCredentials(name, password);
    std::string passwords = StoredForm(password, salt, _rules.PasswordCost);
    auto database = _database.Open();
    Transaction transaction(*database);
    // Read only now, inside the transaction: another device may have added its password during the
    // hashing, and an older copy of the list would lose it.
    auto stored = database->Find<std::string>("SELECT passwords FROM users WHERE id = ?", userId);
    // Counts the new password already. Four older ones bring it to 5 and are kept; a fifth makes 6
    // and is left out. The list is newest first, so the oldest go.
    size_t count = 1;
    for (const std::string& other : Split(stored.value_or(std::string()))) {
        if (++count <= KeptPasswords) {
            passwords += " " + other;
        }
    }
    database->Run("UPDATE users SET passwords = ? WHERE id = ?", passwords, userId);
    transaction.Commit();
}

// Without TrustsServices every service is refused, known or not. Data that are no record give an
// empty account and end in LinkedIdMissing. The length is that of the whole data, since all of it
// gets stored with the link.
std::string Accounts::CheckService(const std::string& service, const Json& data) const
{
    static constexpr std::string_view known[] = {"gpgames", "apple", "facebook"};
    if (!_rules.TrustsServices || std::find(std::begin(known), std::end(known), service) == std::end(known)) {
        throw CloudError(CloudError::UnsupportedService, "No sign-in with this service");
    }
    const JsonDictionary* fields = data.AsDictionary();
    std::string account = fields ? DictionaryReader::ReadString(*fields, "id") : std::string();
    constexpr size_t longest = 4000;
    if (account.empty() || data.Write().size() > longest) {
        throw CloudError(CloudError::LinkedIdMissing, "The service's data name no account");
    }
    return account;
}

void Accounts::Link(const std::string& userId, const std::string& service, const Json& data)
{
    std::string account = CheckService(service, data);
    auto database = _database.Open();
    Transaction transaction(*database);
    auto linked =
        database->Find<std::string>("SELECT user_id FROM links WHERE service = ? AND account = ?", service, account);
    if (linked && *linked != userId) {
        throw CloudError(CloudError::AccountAlreadyLinked, "The account is linked to another user");
    }
    // Keeps one account per service and user: a link to account A makes way when B is linked.
    // Linking A again clears its old row before the insert, which renews the data.
    database->Run("DELETE FROM links WHERE user_id = ? AND service = ?", userId, service);
    database->Run("INSERT INTO links (service, account, user_id, data) VALUES (?, ?, ?, ?)", service, account, userId,
                  data.Write());
    transaction.Commit();
}

void Accounts::Unlink(const std::string& userId, const std::string& service)
{
    _database.Open()->Run("DELETE FROM links WHERE user_id = ? AND service = ?", userId, service);
}

std::string Accounts::FindLink(const std::string& userId, const std::string& service)
{
    return _database.Open()
        ->Find<std::string>("SELECT account FROM links WHERE user_id = ? AND service = ?", userId, service)
        .value_or(std::string());
}

void Accounts::SaveInstallation(const std::string& userId, const std::string& id, const std::string& pushToken)
{
    constexpr size_t longest = 4000;
    if (id.empty() || id.size() > longest || pushToken.size() > longest) {
        throw CloudError(CloudError::OtherCause, "An installation needs an id");
    }
    // When another installation holds this push token, the row gets '' in its place: A saves "t",
    // then B saves "t" and stores ''. A may save "t" again, because its own id is left out of the
    // search. A known installation passes to the user who saves it now.
    _database.Open()->Run(
        "INSERT INTO installations (id, push_token, user_id, last_use) VALUES (?, CASE WHEN EXISTS "
        "(SELECT 1 FROM installations WHERE push_token = ? AND id <> ?) THEN '' ELSE ? END, ?, ?) "
        "ON CONFLICT (id) DO UPDATE SET push_token = excluded.push_token, user_id = excluded.user_id, "
        "last_use = excluded.last_use",
        id, pushToken, id, pushToken, userId, _clock());
}

} // namespace Orvanne::Kestrune
