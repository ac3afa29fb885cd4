// Recordings of matches, and what players' agents have learned. The files themselves have come before: an argument
// names one by { name, url }.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "server/accounts/Secrets.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/SimulatedFixtures.h"

namespace Orvanne::Kestrune {

namespace {

/// Empty when the argument is missing, or names a file of somebody else.
std::string FindFile(Call& call, std::string_view key)
{
    return call.Server.Files.FindOwn(call.UserId, call.Asked<Json>(key, {}));
}

// Recordings.

std::shared_ptr<LeagueFixtures> FindPlayedFixture(Call& call, const std::string& id)
{
    // The fixture is handed out by shared pointer, so what SaveRecordingForFixture writes through
    // it reaches the copy that the player's data hold. The last matches are searched before
    // FindFixture is asked, and the caller tests the result for null.
    const auto& matches = call.Player().Statistics.LastMatches;
    auto found = std::find_if(matches.begin(), matches.end(), [&id](const auto& fixture) { return fixture->id == id; });
    return found != matches.end() ? *found : PlayerDataUtility::FindFixture(call.Player(), id);
}

/// His agent has played it: he may want to watch.
void ShowToOpponent(Call& call, const PlayerData& player, const LeagueFixtures& fixture)
{
    constexpr size_t shown = 10;
    MatchHighlightInfo match;
    match.Opponent.Id = player.ID;
    match.Opponent.Name = player.Name;
    match.Opponent.FacebookId = player.FacebookId;
    match.Opponent.EloRating = player.EloRating;
    match.Opponent.CharacterId =
        player.PlayerCharacterParams.Character ? player.PlayerCharacterParams.Character->Id : 0;
    // The sides are turned, because the opponent reads this from where his agent stood: a match
    // that ended 3 to 1 for the player is stored as AgentScore 1 and OpponentScore 3.
    match.AgentScore = fixture.score_1;
    match.OpponentScore = fixture.score_0;
    match.RecordUrl = fixture.replayUrl;
    match.HighlightRating = call.Asked<int32_t>("HR", 0);
    match.GameVersion = fixture.GameVersion.value_or(0);
    // The result isn't looked at. When no such opponent is found, nobody is shown the match, but
    // the recording is kept all the same.
    call.ChangePlayer(fixture.playerID_1, "Recording", [&](PlayerData& opponent) {
        auto& matches = opponent.AgentHighlights;
        matches.insert(matches.begin(), match);
        // The newest stands first, so with ten held the eleventh pushes out the oldest. Without
        // the minimum, a list of four would be padded with six empty matches.
        matches.resize(std::min(matches.size(), shown));
    });
}

/// For everybody, when the game thinks highly of it.
void AddHighlight(Call& call, const std::string& file, const PlayerData& player, const LeagueFixtures& fixture)
{
    auto opponent = call.FindPlayer(fixture.playerID_1);
    constexpr int best = 1000; // that a game has ever thought of
    // The number comes from the game, so it is capped: 5000 counts as 1000, 640 stays as it is.
    // SaveRecordingForFixture has already seen that it is above zero.
    int rating = std::min(call.Asked<int32_t>("HR"), best);
    // Bottom is the player who made the recording, with score_0, and top is his opponent, with
    // score_1. An opponent who can't be found has an empty name.
    JsonDictionary data{{"BottomScore", fixture.score_0},
                        {"TopScore", fixture.score_1},
                        {"GameVersion", fixture.GameVersion.value_or(0)},
                        {"BottomName", player.Name},
                        {"TopName", opponent ? opponent->Name : std::string()}};
    Json highlight = JsonDictionary{{"BottomElo", player.EloRating},
                                    {"TopElo", fixture.PlayerRating.value_or(0)},
                                    {"Rating", rating},
                                    {"RecordUrl", fixture.replayUrl},
                                    {"BottomPlayerId", player.ID},
                                    {"TopPlayerId", fixture.playerID_1},
                                    {"Timestamp", call.Now},
                                    {"Data", data}};
    // A file that is already in the table keeps its first row.
    call.Store().Run(
        "INSERT INTO highlights (file_key, rating, highlight, time) VALUES (?, ?, ?, ?) ON CONFLICT DO NOTHING", file,
        rating, highlight.Write(), call.Now);
    // There are others too.
    constexpr int most = 3;
    // Runs after the insert, so the new highlight competes with the player's older ones and may go
    // at once. With ratings 900, 700, 700 and 400 the 400 is deleted; among equals the newer ranks
    // higher. The owner is read from files, so a file recorded for somebody else has to be given
    // to him before this.
    call.Store().Run("DELETE FROM highlights WHERE file_key IN (SELECT highlights.file_key FROM files JOIN highlights "
                     "ON highlights.file_key = files.key WHERE files.owner_id = ? "
                     "ORDER BY highlights.rating DESC, highlights.time DESC LIMIT 1000 OFFSET ?)",
                     player.ID, most);
}

// Finds the match, then the file, and refuses before the file is bound or given away. After that
// the file is tied to the match, and a recording that can be watched is also entered in the
// fixture, shown to the opponent and perhaps listed as a highlight.
Json SaveRecordingForFixture(Call& call)
{
    constexpr int watchable = 1;
    constexpr int version = 98;
    auto id = call.Asked<std::string>("FixtureID");
    // Of his own, or played for two others, of whom the first takes his place.
    std::shared_ptr<LeagueFixtures> fixture = FindPlayedSimulation(call, id);
    // Stays null for a match of the caller's own, so from here on it also tells the two cases
    // apart.
    std::shared_ptr<PlayerData> absent = fixture ? call.FindPlayer(fixture->playerID_0) : nullptr;
    if (!fixture) {
        fixture = FindPlayedFixture(call, id);
    } else if (!absent) {
        // A match played for somebody who is no longer found is treated like an unknown one.
        fixture.reset();
    }
    if (!fixture) {
        throw Refusal(ResponseStatus::FixtureNotFound, "No such fixture");
    }
    std::string file = FindFile(call, "Recording");
    if (file.empty()) {
        throw Refusal(ResponseStatus::ParamsNotDefined, "The recording is no file of the player's");
    }
    call.Server.Files.Bind(file, "fixture");
    // The file was looked up as the caller's own, so it can change hands only now. The scores of a
    // match played for others come with the recording; a fixture of the caller's own keeps those
    // it has.
    if (absent) {
        call.Server.Files.Give(file, absent->ID);
        fixture->score_0 = call.Asked<int32_t>("score_0", 0);
        fixture->score_1 = call.Asked<int32_t>("score_1", 0);
    }
    // With another format, or none, the file stays bound, but the fixture gets no address and
    // nobody is shown anything.
    if (call.Asked<int32_t>("Format", 0) != watchable) {
        return {};
    }
    // Has to be read before the address is set below, or no recording would ever count as the
    // first.
    bool isFirst = fixture->replayUrl.empty(); // nobody is shown the same match again and again
    fixture->GameFileID = file;
    fixture->replayUrl = call.Server.Files.AddressOf(file);
    fixture->GameVersion = version;
    // The caller only stood in for the absent player, so such a match doesn't belong among the
    // caller's last ones.
    if (!absent) {
        PlayerDataUtility::RegisterLastMatch(call.Player(), fixture);
    }
    const PlayerData& player = absent ? *absent : call.Player();
    // NOOP spares only the opponent; the highlight below doesn't depend on it.
    if (isFirst && !call.Asked<bool>("NOOP", false)) {
        ShowToOpponent(call, player, *fixture);
    }
    if (isFirst && call.Asked<int32_t>("HR", 0) > 0) {
        AddHighlight(call, file, player, *fixture);
    }
    return {};
}

/// The bare list.
Json GetHighlights(Call& call)
{
    JsonList highlights;
    for (auto& [key, text] : call.Server.Database.Open()->List<std::string, std::string>(
             "SELECT file_key, highlight FROM highlights WHERE time > ? ORDER BY rating DESC LIMIT 50",
             call.Now - TimeUtility::MonthLength)) {
        // The address inside the stored text dates from the day of the recording, so it is
        // replaced by one made now from the file's key. AddHighlight writes a dictionary, and the
        // next line relies on that.
        Json highlight = Json::Parse(text);
        (*highlight.AsDictionary())["RecordUrl"] = call.Server.Files.AddressOf(key);
        highlights.push_back(std::move(highlight));
    }
    return highlights;
}

// The number asked for counts files, not people: somebody with three reports takes up three
// places. It is held between 0 and 1000.
Json UserReportRecordings(Call& call)
{
    JsonList links;
    for (auto& [name, key] : call.Store().List<std::string, std::string>(
             "SELECT players.name, files.key FROM files JOIN players ON players.id = files.owner_id "
             "WHERE files.bound_to = 'report' ORDER BY files.time DESC LIMIT ?",
             Clamp(call.Asked<int32_t>("NumberOfUsers"), 0, 1000))) {
        links.push_back(JsonDictionary{{"AccountName", name}, {"Link", call.Server.Files.AddressOf(key)}});
    }
    return links;
}

// Login goes before Name, and without either the caller gets his own files.
Json GetUserGameFiles(Call& call)
{
    auto login = call.Asked<std::string>("Login", {});
    auto name = call.Asked<std::string>("Name", {});
    Database& store = call.Store();
    std::string owner = call.UserId;
    if (!login.empty()) {
        owner = store.Find<std::string>("SELECT id FROM users WHERE id = ? OR name = ?", login, login)
                    .value_or(std::string());
    } else if (!name.empty()) {
        owner = store.Find<std::string>("SELECT id FROM players WHERE name = ?", name).value_or(std::string());
    }
    // A name that finds nobody leaves the owner empty, which isn't the caller's id either. So
    // whoever is no developer gets the same refusal whether or not such a player exists.
    if (owner != call.UserId && !call.IsDeveloper()) {
        throw Refusal(ResponseStatus::NoPermission, "The files are somebody else's");
    }
    JsonList files;
    for (auto& [key, fileName, time] : store.List<std::string, std::string, int64_t>(
             "SELECT key, name, time FROM files WHERE owner_id = ? ORDER BY time DESC LIMIT ?", owner,
             Clamp(call.Asked<int32_t>("Limit", 100), 0, 1000))) {
        files.push_back(
            JsonDictionary{{"FileName", fileName}, {"Url", call.Server.Files.AddressOf(key)}, {"DateUS", time}});
    }
    return files;
}

// Agents.

/// The file that an argument names takes the place of the last one. False when it names none.
bool Replace(Call& call, const std::string& ownerId, std::string& address, std::string_view key)
{
    // Looked up first, so that the old file stays in place when there is no new one. It must be
    // the caller's own, even if the agent is another's; Give hands it over afterwards.
    std::string file = FindFile(call, key);
    if (file.empty()) {
        return false;
    }
    // Needs the old address, so it comes before the assignment below.
    call.Server.Files.Release(address);
    call.Server.Files.Bind(file, "profile");
    call.Server.Files.Give(file, ownerId);
    address = call.Server.Files.AddressOf(file);
    return true;
}

std::optional<uint32_t> Checksum(Call& call, std::string_view key)
{
    // A checksum of 0 and a missing one are the same here: both give none.
    auto crc = call.Asked<uint32_t>(key, 0);
    return crc == 0 ? std::nullopt : std::optional(crc);
}

// Only the primary knowledge is required, and its absence is noticed before any field has changed.
void ReplaceAgent(Call& call, PlayerData& player)
{
    PlayerAgent& agent = player.Agent;
    auto replace = [&](std::string& address, std::string_view key) { return Replace(call, player.ID, address, key); };
    if (!replace(agent.PrimaryAcDataUrl, "ACData")) {
        throw Refusal(ResponseStatus::SavingUserDataFilesFailed, "The agent's knowledge is no file of the player's");
    }
    // Set even when none was sent, because the former checksum belonged to the file just replaced.
    agent.PrimaryAcDataCrc = Checksum(call, "ACDataCRC");
    if (!replace(agent.SecondaryAcDataUrl, "ACDataSec")) {
        agent.SecondaryAcDataUrl.clear(); // halves of two ages don't fit
    }
    agent.SecondaryAcDataCrc = Checksum(call, "ACDataSecCRC");
    agent.AcVersion = call.Asked<int32_t>("agentVersion", 0);
    // For these four the result is ignored: one that isn't sent keeps its former file.
    replace(agent.PrimaryAclsUrl, "ACLSData");
    replace(agent.SecondaryAclsUrl, "ACLSDataSec");
    replace(agent.PrimaryRefUrl, "RefData");
    replace(agent.SecondaryRefUrl, "RefDataSec");
}

Json SetUserDataFiles(Call& call)
{
    auto id = call.Asked<std::string>("PlayerID", {});
    id = id.empty() ? call.UserId : id;
    // The service account may set anybody's agent, since it plays for others.
    if (id != call.UserId && !call.IsServiceAccount()) {
        throw Refusal(ResponseStatus::NoPermission, "The agent is somebody else's");
    }
    if (!call.ChangePlayer(id, "Agent", [&call](PlayerData& player) { ReplaceAgent(call, player); })) {
        throw Refusal(ResponseStatus::UserDataNotFound, "No such player");
    }
    return {};
}

} // namespace

// Where no caller is given, any player may ask, so GetUserGameFiles and SetUserDataFiles check for
// themselves whose data are meant.
void AddFileFunctions(FunctionTable& table)
{
    table.Add("SaveRecordingForFixture", SaveRecordingForFixture);
    table.Add("GetHighlights", GetHighlights, Caller::Player, AnswerForm::Bare);
    table.Add("UserReportRecordings", UserReportRecordings, Caller::ServiceAccount);
    table.Add("GetUserGameFiles", GetUserGameFiles);
    table.Add("SetUserDataFiles", SetUserDataFiles);
}

} // namespace Orvanne::Kestrune
