/*
 * Keeps each file's content on disk under a random key, and a row in the files table that says
 * whose it is, how large and what it is needed for. The row decides: without it Read finds
 * nothing. Save writes the content before the row, and forgetting removes the row before the
 * content, so an interruption leaves at worst content without a row, which RemoveLost sweeps up.
 * MakeRoom bounds what one owner may store.
 */
#include "server/files/StoredFiles.h"

#include "engine/data/Json.h"
#include "engine/storage/Files.h"
#include "game/core/DictionaryReader.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "server/accounts/Secrets.h"
#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int64_t Megabyte = 1024 * 1024;

} // namespace

StoredFiles::StoredFiles(SharedDatabase& database, std::filesystem::path folder, std::string address,
                         std::function<int64_t()> clock)
    : _database(database), _folder(std::move(folder)), _address(std::move(address)), _clock(std::move(clock))
{
}

std::string StoredFiles::Save(const std::string& ownerId, const std::string& name, ByteView content)
{
    constexpr int64_t largest = 8 * Megabyte;
    constexpr size_t longestName = 200;
    if (std::ssize(content) > largest) {
        throw CloudError(CloudError::FileTooLarge, "The file is larger than 8 MB");
    }
    // Until its row is written the file is nobody's, and goes with a later clean-up.
    std::string key = Secrets::NewToken().substr(0, 32);
    Files::Write(_folder / key, content);
    std::vector<std::string> old;
    {
        auto database = _database.Open();
        Transaction transaction(*database);
        old = MakeRoom(ownerId, std::ssize(content));
        int64_t now = _clock();
        database->Run("INSERT INTO files (key, owner_id, name, size, time, last_use, bound_to) "
                      "VALUES (?, ?, ?, ?, ?, ?, '')",
                      key, ownerId, name.substr(0, longestName), std::ssize(content), now, now);
        transaction.Commit();
    }
    // Only after the commit: had the transaction failed, the old rows would still be there and
    // need their content.
    for (const std::string& other : old) {
        RemoveContent(other);
    }
    return AddressOf(key);
}

std::vector<std::string> StoredFiles::MakeRoom(const std::string& ownerId, int64_t size)
{
    constexpr int64_t most = 200 * Megabyte;
    auto database = _database.Open();
    // SUM over no rows is NULL, hence COALESCE: a value comes back even for a new owner. The file
    // to come counts before it has a row.
    int64_t used =
        size + *database->Find<int64_t>("SELECT COALESCE(SUM(size), 0) FROM files WHERE owner_id = ?", ownerId);
    std::vector<std::string> removed;
    if (used > most) {
        // The condition sorts as 0 for unbound files and 1 for bound ones, so bound files go only
        // when the unbound ones were not enough. With 195 MB stored and 8 to come, 203 is too
        // much; dropping an oldest file of 4 MB leaves 199, and the rest stay.
        for (auto& [key, length] : database->List<std::string, int64_t>(
                 "SELECT key, size FROM files WHERE owner_id = ? ORDER BY bound_to <> '', time", ownerId)) {
            if (used > most) {
                database->Run("DELETE FROM files WHERE key = ?", key);
                used -= length;
                removed.push_back(std::move(key));
            }
        }
    }
    return removed;
}

void StoredFiles::RemoveContent(const std::string& key)
{
    std::error_code ignored;
    std::filesystem::remove(_folder / key, ignored);
}

std::optional<Bytes> StoredFiles::Read(const std::string& key)
{
    {
        auto database = _database.Open();
        int64_t now = _clock();
        auto lastUse = database->Find<int64_t>("SELECT last_use FROM files WHERE key = ?", key);
        // The key becomes part of a path only after the table has confirmed it, so "../world.db"
        // ends here.
        if (!lastUse) {
            return {};
        }
        if (now > *lastUse + TimeUtility::DayLength) {
            database->Run("UPDATE files SET last_use = ? WHERE key = ?", now, key);
        }
    }
    return Files::Read(_folder / key); // the key is one of ours
}

std::string StoredFiles::FindOwn(const std::string& ownerId, const Json& reference)
{
    const JsonDictionary* fields = reference.AsDictionary();
    std::string key = fields ? KeyIn(DictionaryReader::ReadString(*fields, "url")) : std::string();
    bool isOwn =
        _database.Open()->Find<int>("SELECT 1 FROM files WHERE key = ? AND owner_id = ?", key, ownerId).has_value();
    return isOwn ? key : std::string();
}

// Binding moves the file behind the unbound ones in MakeRoom's order; only the purpose "profile"
// also exempts it from ForgetOld.
void StoredFiles::Bind(const std::string& key, std::string_view purpose)
{
    _database.Open()->Run("UPDATE files SET bound_to = ?, last_use = ? WHERE key = ?", purpose, _clock(), key);
}

void StoredFiles::Give(const std::string& key, const std::string& ownerId)
{
    _database.Open()->Run("UPDATE files SET owner_id = ? WHERE key = ?", ownerId, key);
}

// The file stays readable; it is just among the first to go in MakeRoom, and ForgetOld may take it
// once it is unused for long.
void StoredFiles::Release(const std::string& address)
{
    _database.Open()->Run("UPDATE files SET bound_to = '' WHERE key = ?", KeyIn(address));
}

bool StoredFiles::Readdress(PlayerData& player) const
{
    bool isOld = false;
    // An empty address means no file and stays empty. In others all up to the last slash is
    // replaced: with the prefix "new/", "old/files/k1" becomes "new/k1".
    auto readdress = [&](std::string& address) {
        if (!address.empty() && !address.starts_with(_address)) {
            address = AddressOf(KeyIn(address));
            isOld = true;
        }
    };
    PlayerAgent& agent = player.Agent;
    for (std::string* address : {&agent.PrimaryAcDataUrl, &agent.SecondaryAcDataUrl, &agent.PrimaryAclsUrl,
                                 &agent.SecondaryAclsUrl, &agent.PrimaryRefUrl, &agent.SecondaryRefUrl}) {
        readdress(*address);
    }
    for (MatchHighlightInfo& match : player.AgentHighlights) {
        readdress(match.RecordUrl);
    }
    auto readdressMatches = [&](const std::vector<std::shared_ptr<LeagueFixtures>>& matches) {
        for (const auto& match : matches) {
            readdress(match->replayUrl);
        }
    };
    readdressMatches(player.Statistics.LastMatches);
    readdressMatches(player.ActiveTournamentData.Fixtures);
    if (player.CurrentLeague) {
        readdressMatches(player.CurrentLeague->Fixtures);
    }
    return isOld;
}

// Takes the keys from the first bound up to but not including the second, so neighbouring ranges
// don't overlap. Only rows go; RemoveLost deletes the content.
void StoredFiles::ForgetOld(Database& database, const std::string& from, const std::string& to)
{
    // What people's agents know is wanted for as long as they can be met.
    database.Run("DELETE FROM files WHERE key >= ? AND key < ? AND last_use < ? AND bound_to <> 'profile'", from, to,
                 _clock() - 60 * TimeUtility::DayLength);
}

void StoredFiles::RemoveLost(Database& database, std::stop_token stop)
{
    // A fresh one may just be on its way into the table.
    auto old = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(_folder, ignored)) {
        if (stop.stop_requested()) {
            return;
        }
        std::string key = file.path().filename().string();
        // A time that can't be read comes back as the earliest possible and counts as old, but the
        // table still has the last word: content goes only when no row has its key.
        if (file.last_write_time(ignored) < old && !database.Find<int>("SELECT 1 FROM files WHERE key = ?", key)) {
            RemoveContent(key);
        }
    }
}

void StoredFiles::ForgetAllOf(const std::string& ownerId)
{
    _database.Open()->Run("DELETE FROM files WHERE owner_id = ?", ownerId);
}

} // namespace Orvanne::Kestrune
