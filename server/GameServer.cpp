/*
 * Answers the game's requests and hands out reported matches to be judged. A request enters at
 * Handle, goes through Persist to AnswerOnce, and whatever is thrown on the way becomes an answer
 * with a fitting status back in Handle. A reported match is fetched with TakeReportedMatch,
 * together with what is needed to play it again, and is then settled by SaveVerdict or given back
 * by ReturnReportedMatch; these changes run as calls of "Referee" inside Persist. The constructor
 * makes the folder and the tables that the other methods rely on.
 */
#include "server/GameServer.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "game/core/DictionaryReader.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/Global.h"
#include "game/replay/MatchBuild.h"
#include "server/Paths.h"
#include "server/functions/ReportedMatches.h"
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
    // Codes without a case of their own, InvalidJson among them, become 400.
    default:
        return 400;
    }
}

// The body repeats the code because the status is coarser: UsernameTaken and AccountAlreadyLinked
// both arrive as 409.
CloudAnswer Failure(int code, const std::string& why)
{
    std::string text = Json(JsonDictionary{{"code", code}, {"error", why}}).Write();
    return {HttpStatusOf(code), Bytes(text.begin(), text.end())};
}

std::string Field(const Json& body, std::string_view key)
{
    return DictionaryReader::ReadString(ExpectDictionary(body), key);
}

} // namespace

// The parameter is moved from at once, so everything after it reads _settings. Members are
// initialised in the order of their declaration, so _settings has to be declared before those that
// use it, and _parts after what it gathers.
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
    // With the clock in 2030 the calendar is asked for up to 2033.
    GameData::Instance().Tournaments.GenerateTournamentsIfNecessary(
        DateTime::FromMilliseconds(_settings.Clock()).Year() + yearsAhead);
}

void GameServer::ExpectOwners()
{
    std::filesystem::path files = _settings.Folder / "files";
    // is_empty throws for a missing folder, so this relies on the constructor having made it. With
    // an empty folder the database isn't asked.
    if (!std::filesystem::is_empty(files) && !_database.Open()->Find<int>("SELECT 1 FROM users LIMIT 1")) {
        throw std::runtime_error("There are files of players in " + files.string() +
                                 ", but no players in the tables. Put back the tables that belong to them, or begin a "
                                 "new world in another folder");
    }
}

void GameServer::Prepare() noexcept
{
    try {
        // If this throws, the error is logged and the housekeeper isn't started.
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
            // The upper bound is left out, so neighbouring ranges can share a border without
            // telling a player twice. Message ids count per player: after a highest id of 4 comes
            // 5, and without messages COALESCE gives 0 + 1 = 1.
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
    // Looking and taking are separate steps, so the taking can still come back without a report.
    if (!fields) {
        return std::nullopt;
    }
    try {
        match.Configuration =
            TextOf(ReadConfiguration(_settings, Format("zorth20_conf_prod_{0}.txt", Global::VERSION)));
    } catch (const CloudError&) {
        // Games play with their own, too.
    }
    auto read = [this](const std::string& address) {
        // "a/b/key" gives "key"; without a slash, npos + 1 wraps to 0 and the whole address is the
        // key. What the files don't have is looked for in PeopleKnowledge, and failing that the
        // result is empty.
        std::string key = address.substr(address.rfind('/') + 1);
        std::optional<Bytes> content = key.empty() ? std::nullopt : _files.Read(key);
        return content ? std::move(*content) : PeopleKnowledge::Read(key).value_or(Bytes());
    };
    for (const Json& opponent : *DictionaryReader::ReadList(*fields, "Opponents")) {
        PlayerAgent agent = PlayerData::Parse(opponent, false, false, _parts.Tables)->Agent;
        // One entry for each opponent, in the order of the report.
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

// Nothing may be thrown out of a noexcept method without ending the program, so the last catch
// takes whatever the others leave.
CloudAnswer GameServer::Handle(const CloudRequest& request) noexcept
{
    try {
        return Persist([&] { return AnswerOnce(request); });
    } catch (const TryAgain& error) {
        EngineLog::Warning(std::string("The server's database refuses: ") + error.what());
        CloudAnswer answer = Failure(CloudError::InternalServerError, "The server is busy");
        // Failure has set 500 from the code; the status is replaced, while the body keeps the
        // code.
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
        // Only a full disk gets a status of its own, other disk errors stay at 500.
        answer.status = Files::IsDiskFull(error) ? CloudAnswer::InsufficientStorage : answer.status;
        return answer;
    } catch (...) {
        EngineLog::Exception("Server", std::current_exception());
        return Failure(CloudError::InternalServerError, "The server has failed");
    }
}

CloudAnswer GameServer::AnswerOnce(const CloudRequest& request)
{
    // The world is brought up to the present time before the request is answered from it.
    _world.Update(_settings.Clock());
    return {200, AnswerPath(_parts, _functions, request)};
}

} // namespace Orvanne::Kestrune
