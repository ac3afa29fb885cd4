/*
 * Turns a request's method and path into a call of the function that answers it. AnswerPath looks
 * the path up in a table, finds the user of the session, refuses those who may not come here, and
 * hands a Visit with all of this to the function from the table. These functions read the JSON
 * body, work through the accounts, files or game functions of the server, and return the bytes of
 * the answer. What goes wrong leaves as an exception, mostly a CloudError, and isn't caught here.
 */
#include "server/Paths.h"

#include "engine/storage/Files.h"
#include "game/core/DictionaryReader.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "server/accounts/Secrets.h"
#include "server/functions/PartnerOffers.h"
#include "server/functions/TournamentNews.h"
#include "server/world/PeopleKnowledge.h"

namespace Orvanne::Kestrune {

namespace {

/// A request under one of the paths below.
struct Visit
{
    // Only references: a Visit lives as long as the one call of AnswerPath that made it, and must
    // not be kept beyond.
    const ServerParts& Server;
    Kestrune::Functions& Functions;
    const CloudRequest& Request;
    /// What follows the path that the table names.
    std::string Rest;
    // The UserId is empty when the session belongs to nobody. Functions that the table opens to
    // Caller::Player never see that, those for Caller::Anybody may.
    UserSession User;

    Json Body() const { return Json::Parse(TextOf(Request.body)); }
    int64_t Now() const { return Server.Settings.Clock(); }
};

std::string TextIn(const Json& body, std::string_view key)
{
    return DictionaryReader::ReadString(ExpectDictionary(body), key);
}

Bytes Written(const Json& answer)
{
    std::string text = answer.Write();
    return Bytes(text.begin(), text.end());
}

Bytes WelcomeUser(Visit& visit, const Accounts::LoggedIn& loggedIn)
{
    return Written(
        JsonDictionary{{"session", loggedIn.Session}, {"user", visit.Server.Accounts.Describe(loggedIn.UserId)}});
}

Bytes SignUp(Visit& visit)
{
    Json body = visit.Body();
    std::string name = TextIn(body, "name");
    std::string password = TextIn(body, "password");
    // Counted before the account is made, so an attempt that SignUp refuses counts as well.
    visit.Server.Limits.NewUsers.Count(visit.Request.sender, visit.Now());
    return WelcomeUser(visit, visit.Server.Accounts.SignUp(name, password));
}

Bytes LogIn(Visit& visit)
{
    Json body = visit.Body();
    // A body with "data" logs in through the service it names, and any other by name and password.
    if (const Json* data = ExpectDictionary(body).Find("data")) {
        return WelcomeUser(visit, visit.Server.Accounts.LogInWith(TextIn(body, "service"), *data));
    }
    std::string name = TextIn(body, "name");
    std::string password = TextIn(body, "password");
    Limit& wrongPasswords = visit.Server.Limits.WrongPasswords;
    // Each attempt counts as a wrong password beforehand and is forgiven once LogIn has returned.
    // If LogIn throws, Forgive isn't reached and the count stands.
    wrongPasswords.Count(visit.Request.sender, visit.Now());
    Accounts::LoggedIn loggedIn = visit.Server.Accounts.LogIn(name, password);
    wrongPasswords.Forgive(visit.Request.sender);
    return WelcomeUser(visit, loggedIn);
}

Bytes LogOut(Visit& visit)
{
    visit.Server.Accounts.LogOut(visit.Request.session);
    return Written(JsonDictionary());
}

Bytes DescribeUser(Visit& visit)
{
    return Written(visit.Server.Accounts.Describe(visit.User.UserId));
}

Bytes AddPassword(Visit& visit)
{
    visit.Server.Accounts.AddPassword(visit.User.UserId, TextIn(visit.Body(), "password"));
    return DescribeUser(visit);
}

Bytes LinkAccount(Visit& visit)
{
    visit.Server.Accounts.Link(visit.User.UserId, visit.Rest, visit.Body());
    // Reached only when Link hasn't thrown, so a link that failed brings no reward.
    if (visit.Rest == "facebook") {
        // The game pays itself the same, and asks nobody.
        visit.Functions.Change(visit.User.UserId, "LinkFacebook",
                               [](Call& call) { PlayerDataUtility::ClaimFacebookLink(call.Player()); });
    }
    return DescribeUser(visit);
}

Bytes UnlinkAccount(Visit& visit)
{
    visit.Server.Accounts.Unlink(visit.User.UserId, visit.Rest);
    return DescribeUser(visit);
}

Bytes SaveInstallation(Visit& visit)
{
    // Open to anybody, so the UserId may be empty here.
    visit.Server.Accounts.SaveInstallation(visit.User.UserId, visit.Rest, TextIn(visit.Body(), "pushToken"));
    return Written(JsonDictionary());
}

Bytes CallFunction(Visit& visit)
{
    visit.User.Address = visit.Request.sender;
    std::string answer = visit.Functions.Answer(visit.Rest, visit.User, TextOf(visit.Request.body));
    // The answer is put in as it is, without quotes, so it has to be JSON already: [1,2] becomes
    // {"result":[1,2]}.
    std::string text = "{\"result\":" + answer + "}";
    return Bytes(text.begin(), text.end());
}

Bytes SaveObject(Visit& visit)
{
    constexpr size_t largest = 4096;
    constexpr int mostInADay = 200;
    // Checked before the body is parsed, so a large one costs no more than this look. Exactly 4096
    // bytes still pass.
    if (visit.Request.body.size() > largest) {
        throw CloudError(CloudError::ObjectTooLarge, "The object is too large");
    }
    // Parsed and written anew, so the log gets JSON in our own writing and not the bytes that were
    // sent.
    std::string fields = visit.Body().Write();
    visit.Functions.Change(visit.User.UserId, "Object", [&](Call& call) {
        call.Notes().BeginDay(call.Now);
        // The count goes up before it is compared: the step from 199 to 200 passes, the one from
        // 200 to 201 throws. BeginDay has to come first, because the count is meant for one day.
        if (++call.Notes().ObjectsToday > mostInADay) {
            throw CloudError(CloudError::TooManyRequests, "Enough for today");
        }
        call.LogForGame(visit.Rest.substr(0, 40), fields);
    });
    // The id is made for this answer alone and isn't logged with the object.
    return Written(JsonDictionary{{"id", Secrets::NewToken().substr(0, 20)}});
}

Bytes SaveFile(Visit& visit)
{
    return Written(JsonDictionary{{"url", visit.Server.Files.Save(visit.User.UserId, visit.Rest, visit.Request.body)}});
}

Bytes ReadFile(Visit& visit)
{
    std::optional<Bytes> content = visit.Server.Files.Read(visit.Rest);
    // Saved files come first, so one of the same name hides what PeopleKnowledge would give.
    if (!content) {
        content = PeopleKnowledge::Read(visit.Rest);
    }
    if (!content) {
        throw CloudError(CloudError::ObjectNotFound, "No such file");
    }
    // The optional's content is no local variable of its own, so without the move the whole file
    // would be copied.
    return std::move(*content);
}

Bytes ReadNamedConfiguration(Visit& visit)
{
    return ReadConfiguration(visit.Server.Settings, visit.Rest);
}

Bytes TakeNews(Visit& visit)
{
    return Written(TournamentNews::Take(*visit.Server.Database.Open(), visit.Server.Tables, visit.User.UserId,
                                        visit.Rest, visit.Now()));
}

/// Somebody has done what the offer wall asked for. It reports until it hears that we know.
Bytes CompleteOffer(Visit& visit)
{
    constexpr size_t longestTransaction = 200;
    constexpr int mostCoins = 10'000;
    Json report = visit.Body();
    const std::string& key = visit.Server.Settings.OfferWallKey;
    // Without a key in the settings every report is refused. Otherwise one with an empty "key"
    // would match.
    if (key.empty() || !Secrets::AreEqual(TextIn(report, "key"), key)) {
        throw CloudError(CloudError::InvalidSessionToken, "This is no offer wall");
    }
    std::string player = TextIn(report, "player");
    OfferWallReward reward{TextIn(report, "transaction"),
                           DictionaryReader::ReadInt(ExpectDictionary(report), "premium")};
    // From 1 to 200 characters and from 1 to 10,000 coins are taken, the ends included.
    if (reward.TransactionId.empty() || reward.TransactionId.size() > longestTransaction || reward.PremiumCoins < 1 ||
        reward.PremiumCoins > mostCoins) {
        throw CloudError(CloudError::InvalidJson, "An offer has a transaction, and brings some coins");
    }
    // Asked before Change, so that an unknown player is answered with ObjectNotFound and nothing
    // is begun for him.
    if (!visit.Server.Database.Open()->Find<int>("SELECT 1 FROM players WHERE id = ?", player)) {
        throw CloudError(CloudError::ObjectNotFound, "No such player");
    }
    // The answer goes out only after Change has returned. If it throws, the offer wall hears an
    // error and will report the same transaction again.
    visit.Functions.Change(player, "OfferWall", [&](Call& call) { GrantOffer(call, reward); });
    return Written(JsonDictionary());
}

struct Path
{
    std::string_view Method;
    /// One that ends with "/" stands for all that begin so.
    std::string_view Begin;
    /// `Player` or `Anybody`.
    Kestrune::Caller Caller;
    Bytes (*Answer)(Visit&);

    // "files/" leads from "files/a/b" too, but "users/me" only from just that, so
    // "users/me/links/x" doesn't end up there. The method has to fit as well, which lets one path
    // stand in the table several times.
    bool Leads(const CloudRequest& request) const
    {
        return request.method == Method &&
               (Begin.ends_with('/') ? request.path.starts_with(Begin) : request.path == Begin);
    }
};

/// All that can be asked for. `CloudRequest` tells what comes and goes.
constexpr Path paths[] = {
    {"POST", "users", Caller::Anybody, SignUp},
    {"POST", "sessions", Caller::Anybody, LogIn},
    {"DELETE", "sessions", Caller::Player, LogOut},
    {"GET", "users/me", Caller::Player, DescribeUser},
    {"PUT", "users/me", Caller::Player, AddPassword},
    {"PUT", "users/me/links/", Caller::Player, LinkAccount},
    {"DELETE", "users/me/links/", Caller::Player, UnlinkAccount},
    {"PUT", "installations/", Caller::Anybody, SaveInstallation},
    {"POST", "functions/", Caller::Anybody, CallFunction}, // `FunctionTable` says who may call which
    {"POST", "objects/", Caller::Player, SaveObject},
    {"POST", "files/", Caller::Player, SaveFile},
    {"GET", "files/", Caller::Anybody, ReadFile},
    {"GET", "config/", Caller::Anybody, ReadNamedConfiguration},
    {"GET", "news/", Caller::Player, TakeNews},
    {"POST", "offers", Caller::Anybody, CompleteOffer}, // who has the offer wall's key
};

} // namespace

Bytes AnswerPath(const ServerParts& server, Functions& functions, const CloudRequest& request)
{
    auto path = std::find_if(std::begin(paths), std::end(paths),
                             [&request](const Path& known) { return known.Leads(request); });
    if (path == std::end(paths)) {
        throw CloudError(CloudError::ObjectNotFound, "There is nothing under this path");
    }
    // Rest is what remains after Begin: "files/abc" under "files/" leaves "abc", and a path that
    // had to be equal leaves nothing. The session is looked up for open paths too, since their
    // functions may want to know the user.
    Visit visit{server, functions, request, request.path.substr(path->Begin.size()),
                server.Accounts.FindSession(request.session)};
    // Comes after the search, so an unknown path is "not found" for everybody, with a session or
    // without.
    if (visit.User.UserId.empty() && path->Caller != Caller::Anybody) {
        throw CloudError(CloudError::InvalidSessionToken, "The session is over");
    }
    return path->Answer(visit);
}

Bytes ReadConfiguration(const ServerSettings& settings, const std::string& name)
{
    // The name is only compared: it leads to no other place.
    std::error_code ignored;
    // With the error code a missing folder doesn't throw. The loop then has nothing to go through,
    // and the name ends as ObjectNotFound like any unknown one.
    for (const auto& file : std::filesystem::directory_iterator(settings.Folder / "config", ignored)) {
        if (file.path().filename() == name && file.is_regular_file()) {
            // A file that is there but can't be read gives an empty answer, not an error.
            return Files::Read(file.path()).value_or(Bytes());
        }
    }
    throw CloudError(CloudError::ObjectNotFound, "No such configuration");
}

} // namespace Orvanne::Kestrune
