#include "server/GameServer.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "game/core/DictionaryReader.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/Global.h"
#include "game/replay/MatchBuild.h"
#include "server/accounts/Secrets.h"
#include "server/functions/PartnerOffers.h"
#include "server/functions/ReportedMatches.h"
#include "server/functions/TournamentNews.h"
#include "server/storage/IdRange.h"
#include "server/storage/MoveWorld.h"
#include "server/storage/Tables.h"
#include "server/world/PeopleKnowledge.h"

namespace Orvanne::Kestrune {

namespace {

int HttpStatusOf(int code)
{
    switch (code) {
    case CloudError::ObjectNotFound:
        return 404;
    case CloudError::FileTooLarge:
        return 413;
    case CloudError::UsernameTaken:
    case CloudError::AccountAlreadyLinked:
        return 409;
    case CloudError::InvalidSessionToken:
        return 401;
    case CloudError::TooManyRequests:
        return 429;
    case CloudError::InternalServerError:
        return 500;
    default:
        return 400;
    }
}

Bytes Text(const std::string& text)
{
    return Bytes(text.begin(), text.end());
}

CloudAnswer Failure(int code, const std::string& why)
{
    return {HttpStatusOf(code), Text(Json(JsonDictionary{{"code", code}, {"error", why}}).Write())};
}

std::string Field(const Json& body, std::string_view key)
{
    return DictionaryReader::ReadString(ExpectDictionary(body), key);
}

[[noreturn]] void ThrowUnknownPath()
{
    throw CloudError(CloudError::ObjectNotFound, "There is nothing under this path");
}

} // namespace

GameServer::GameServer(ServerSettings settings)
    : _settings(std::move(settings)), _database(_settings.DatabaseAddress()),
      _accounts(_database, _settings.AccountRules, _settings.Clock),
      _files(_database, _settings.Folder / "files", _settings.FileAddress, _settings.Clock),
      _world(GameData::Instance(), _database, _files.AddressOf({})),
      _parts{_settings, _database, _accounts, _limits, _files, _world, GameData::Instance()}, _functions(_parts),
      _housekeeper(_parts)
{
    if (_settings.Database.empty()) {
        ExpectNotMoved(_settings.Folder / "world.db");
    }
    std::filesystem::create_directories(_settings.Folder / "files");
    Persist([this] { PrepareTables(*_database.Open()); });
    // Nobody may change the tables once they are shared: the calendar reaches further than any run of the program.
    constexpr int yearsAhead = 3;
    GameData::Instance().Tournaments.GenerateTournamentsIfNecessary(
        DateTime::FromMilliseconds(_settings.Clock()).Year() + yearsAhead);
}

void GameServer::ExpectOwners()
{
    std::filesystem::path files = _settings.Folder / "files";
    if (!std::filesystem::is_empty(files) && !_database.Open()->Find<int>("SELECT 1 FROM users LIMIT 1")) {
        throw std::runtime_error("There are files of players in " + files.string() +
                                 ", but no players in the tables. Put back the tables that belong to them, or begin a "
                                 "new world in another folder");
    }
}

void GameServer::Prepare() noexcept
{
    try {
        _world.Prepare(_settings.Clock());
        _housekeeper.Start();
    } catch (...) {
        EngineLog::Exception("Server", std::current_exception());
    }
}

int GameServer::TellEverybody(const std::string& text)
{
    Database database = _database.OpenAnother();
    std::string message = Json(JsonDictionary{{"Text", text}}).Write();
    int told = 0;
    for (const auto& [from, to] : IdRange::Split(*database.Find<int64_t>("SELECT COUNT(*) FROM players"))) {
        told += Persist([&, &from = from, &to = to] {
            return database.Run(
                "INSERT INTO messages (player_id, id, type, message, is_sent, is_read, time) "
                "SELECT id, COALESCE((SELECT MAX(id) FROM messages WHERE player_id = players.id), 0) + 1, 'Text', ?, "
                "0, 0, ? FROM players WHERE id >= ? AND id < ?",
                message, _settings.Clock(), from, to);
        });
    }
    return told;
}

std::optional<GameServer::ReportedMatch> GameServer::TakeReportedMatch()
{
    if (!_database.Open()->Find<int>("SELECT 1 FROM match_reports WHERE verdict = 'waiting' LIMIT 1")) {
        return std::nullopt; // nobody has to wait for this
    }
    ReportedMatch match;
    Persist([&] {
        _functions.Change({}, "Referee", [&](Call& call) { match.Report = TakeReport(call, MatchBuild::Id()); });
    });
    const JsonDictionary* fields = match.Report.AsDictionary();
    if (!fields) {
        return std::nullopt;
    }
    try {
        match.Configuration = TextOf(ReadConfiguration(Format("zorth20_conf_prod_{0}.txt", Global::VERSION)));
    } catch (const CloudError&) {
        // Games play with their own, too.
    }
    auto read = [this](const std::string& address) {
        std::string key = address.substr(address.rfind('/') + 1);
        std::optional<Bytes> content = key.empty() ? std::nullopt : _files.Read(key);
        return content ? std::move(*content) : PeopleKnowledge::Read(key).value_or(Bytes());
    };
    for (const Json& opponent : *DictionaryReader::ReadList(*fields, "Opponents")) {
        PlayerAgent agent = PlayerData::Parse(opponent, false, false, _parts.Tables)->Agent;
        match.Knowledge.push_back({read(agent.PrimaryAcDataUrl), read(agent.SecondaryAcDataUrl), {}, {}});
    }
    return match;
}

void GameServer::ReturnReportedMatch(const Json& report)
{
    Persist([&] {
        _functions.Change({}, "Referee",
                          [&](Call& call) { ReturnReport(call, Field(report, "PlayerID"), Field(report, "MatchID")); });
    });
}

void GameServer::SaveVerdict(const Json& report, const MatchVerdict& verdict)
{
    Persist([&] {
        _functions.Change({}, "Referee", [&](Call& call) {
            KeepVerdict(call, Field(report, "PlayerID"), Field(report, "MatchID"), verdict, MatchBuild::Id());
        });
    });
}

CloudAnswer GameServer::Handle(const CloudRequest& request) noexcept
{
    try {
        return Persist([&] { return AnswerOnce(request); });
    } catch (const TryAgain& error) {
        EngineLog::Warning(std::string("The server's database refuses: ") + error.what());
        CloudAnswer answer = Failure(CloudError::InternalServerError, "The server is busy");
        answer.status = CloudAnswer::Unavailable;
        return answer;
    } catch (const CloudError& error) {
        return Failure(error.code, error.what());
    } catch (const JsonError& error) {
        return Failure(CloudError::InvalidJson, error.what());
    } catch (const Refusal& refusal) {
        return Failure(CloudError::InvalidJson, refusal.what()); // there is no envelope to tell it in
    } catch (const std::system_error& error) {
        EngineLog::Warning(std::string("The server's disk refuses: ") + error.what());
        CloudAnswer answer = Failure(CloudError::InternalServerError, "The server has failed");
        answer.status = Files::IsDiskFull(error) ? CloudAnswer::InsufficientStorage : answer.status;
        return answer;
    } catch (...) {
        EngineLog::Exception("Server", std::current_exception());
        return Failure(CloudError::InternalServerError, "The server has failed");
    }
}

CloudAnswer GameServer::AnswerOnce(const CloudRequest& request)
{
    _world.Update(_settings.Clock());
    size_t slash = request.path.find('/');
    std::string what = request.path.substr(0, slash);
    std::string which = slash == request.path.npos ? std::string() : request.path.substr(slash + 1);
    if (request.method == "GET" && what == "files") {
        auto content = _files.Read(which);
        if (!content) {
            content = PeopleKnowledge::Read(which);
        }
        return content ? CloudAnswer{200, std::move(*content)} : Failure(CloudError::ObjectNotFound, "No such file");
    }
    if (request.method == "GET" && what == "config") {
        return {200, ReadConfiguration(which)};
    }
    if (request.method == "POST" && what == "functions") {
        UserSession session = _accounts.FindSession(request.session);
        session.Address = request.sender;
        std::string answer = _functions.Answer(which, session, TextOf(request.body));
        return {200, Text("{\"result\":" + answer + "}")};
    }
    return {200, Text(Answer(request, what, which).Write())};
}

Json GameServer::Answer(const CloudRequest& request, const std::string& what, const std::string& which)
{
    const std::string& method = request.method;
    auto withUser = [this](const Accounts::LoggedIn& loggedIn) {
        return JsonDictionary{{"session", loggedIn.Session}, {"user", _accounts.Describe(loggedIn.UserId)}};
    };
    if (method == "POST" && (what == "users" || what == "sessions") && which.empty()) {
        Json body = Json::Parse(TextOf(request.body));
        std::string name = Field(body, "name");
        std::string password = Field(body, "password");
        if (what == "users") {
            _limits.NewUsers.Count(request.sender, _settings.Clock());
            return withUser(_accounts.SignUp(name, password));
        }
        const Json* data = ExpectDictionary(body).Find("data");
        if (data) {
            return withUser(_accounts.LogInWith(Field(body, "service"), *data));
        }
        _limits.WrongPasswords.Count(request.sender, _settings.Clock());
        Accounts::LoggedIn loggedIn = _accounts.LogIn(name, password);
        _limits.WrongPasswords.Forgive(request.sender);
        return withUser(loggedIn);
    }
    if (method == "POST" && what == "offers" && which.empty()) {
        CompleteOffer(Json::Parse(TextOf(request.body)));
        return JsonDictionary();
    }
    std::string userId = _accounts.FindSession(request.session).UserId;
    if (method == "PUT" && what == "installations") {
        _accounts.SaveInstallation(userId, which, Field(Json::Parse(TextOf(request.body)), "pushToken"));
        return JsonDictionary();
    }
    if (userId.empty()) {
        throw CloudError(CloudError::InvalidSessionToken, "The session is over");
    }
    if (method == "GET" && what == "news") {
        return TournamentNews::Take(*_database.Open(), _parts.Tables, userId, which, _settings.Clock());
    }
    if (method == "DELETE" && what == "sessions") {
        _accounts.LogOut(request.session);
        return JsonDictionary();
    }
    if (what == "users") {
        return AnswerUser(request, which, userId);
    }
    if (method == "POST" && what == "files") {
        return JsonDictionary{{"url", _files.Save(userId, which, request.body)}};
    }
    if (method == "POST" && what == "objects") {
        constexpr size_t largest = 4096;
        constexpr int mostInADay = 200;
        if (request.body.size() > largest) {
            throw CloudError(116, "The object is too large");
        }
        std::string fields = Json::Parse(TextOf(request.body)).Write();
        _functions.Change(userId, "Object", [&](Call& call) {
            call.Notes().BeginDay(call.Now);
            if (++call.Notes().ObjectsToday > mostInADay) {
                throw CloudError(CloudError::TooManyRequests, "Enough for today");
            }
            call.Log(which.substr(0, 40), fields);
        });
        return JsonDictionary{{"id", Secrets::NewToken().substr(0, 20)}};
    }
    ThrowUnknownPath();
}

Json GameServer::AnswerUser(const CloudRequest& request, const std::string& which, const std::string& userId)
{
    constexpr std::string_view links = "me/links/";
    if (which == "me" && request.method == "PUT") {
        _accounts.AddPassword(userId, Field(Json::Parse(TextOf(request.body)), "password"));
    } else if (which.starts_with(links) && request.method == "PUT") {
        Link(userId, which.substr(links.size()), Json::Parse(TextOf(request.body)));
    } else if (which.starts_with(links) && request.method == "DELETE") {
        _accounts.Unlink(userId, which.substr(links.size()));
    } else if (which != "me" || request.method != "GET") {
        ThrowUnknownPath();
    }
    return _accounts.Describe(userId);
}

void GameServer::CompleteOffer(const Json& report)
{
    constexpr size_t longestTransaction = 200;
    constexpr int mostCoins = 10'000;
    if (_settings.OfferWallKey.empty() || !Secrets::AreEqual(Field(report, "key"), _settings.OfferWallKey)) {
        throw CloudError(CloudError::InvalidSessionToken, "This is no offer wall");
    }
    std::string player = Field(report, "player");
    OfferWallReward reward{Field(report, "transaction"),
                           DictionaryReader::ReadInt(ExpectDictionary(report), "premium")};
    if (reward.TransactionId.empty() || reward.TransactionId.size() > longestTransaction || reward.PremiumCoins < 1 ||
        reward.PremiumCoins > mostCoins) {
        throw CloudError(CloudError::InvalidJson, "An offer has a transaction, and brings some coins");
    }
    if (!_database.Open()->Find<int>("SELECT 1 FROM players WHERE id = ?", player)) {
        throw CloudError(CloudError::ObjectNotFound, "No such player");
    }
    _functions.Change(player, "OfferWall", [&](Call& call) { GrantOffer(call, reward); });
}

void GameServer::Link(const std::string& userId, const std::string& service, const Json& data)
{
    _accounts.Link(userId, service, data);
    if (service == "facebook") {
        // The game pays itself the same, and asks nobody.
        _functions.Change(userId, "LinkFacebook",
                          [](Call& call) { PlayerDataUtility::ClaimFacebookLink(call.Player()); });
    }
}

Bytes GameServer::ReadConfiguration(const std::string& name) const
{
    // The name is only compared: it leads to no other place.
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(_settings.Folder / "config", ignored)) {
        if (file.path().filename() == name && file.is_regular_file()) {
            return Files::Read(file.path()).value_or(Bytes());
        }
    }
    throw CloudError(CloudError::ObjectNotFound, "No such configuration");
}

} // namespace Orvanne::Kestrune
