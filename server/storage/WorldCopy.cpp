#include "server/storage/WorldCopy.h"

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "game/core/TimeUtility.h"

#include <sys/stat.h>

namespace Orvanne::Kestrune {

namespace {

std::filesystem::path With(std::filesystem::path file, const char* ending)
{
    return file += ending;
}

/// With what SQLite keeps beside it.
constexpr const char* Parts[] = {"", "-wal", "-shm", "-journal"};

void Remove(const std::filesystem::path& file)
{
    for (const char* part : Parts) {
        std::filesystem::remove(With(file, part));
    }
}

void Move(const std::filesystem::path& file, const std::filesystem::path& place)
{
    Remove(place);
    for (const char* part : Parts) {
        if (std::filesystem::exists(With(file, part))) {
            std::filesystem::rename(With(file, part), With(place, part));
        }
    }
}

/// Whatever date it bears: who puts an old file in its place touches it now.
int64_t LastTouched(const std::filesystem::path& file)
{
    struct stat state = {};
    ::stat(file.c_str(), &state);
    return state.st_ctim.tv_sec * int64_t(1'000'000'000) + state.st_ctim.tv_nsec;
}

int64_t LastCopyOf(Database& world)
{
    return world.Find<int64_t>("SELECT time FROM chores WHERE name = 'copy'").value_or(0);
}

/// A world knows when its last copy was made, and so does that copy. So a world that has lost what was written last is
/// known by a copy that is later. None when the file is damaged or missing.
std::optional<int64_t> LastCopyIn(const std::filesystem::path& file)
{
    if (!std::filesystem::exists(file)) {
        return std::nullopt;
    }
    try {
        Database world(file);
        if (world.Find<std::string>("PRAGMA quick_check(1)") != "ok") {
            return std::nullopt;
        }
        // The last table that a new world gets: its first start was broken off, or a crash has taken all but that.
        if (!world.Find<int>("SELECT 1 FROM sqlite_master WHERE name = 'chores'")) {
            return -1;
        }
        // The check doesn't look into texts, and most of the file is what players have.
        if (world.Find<int>("SELECT 1 FROM players WHERE NOT json_valid(document) OR NOT json_valid(notes) LIMIT 1")) {
            return std::nullopt;
        }
        return LastCopyOf(world);
    } catch (const DamagedDatabase&) {
        return std::nullopt;
    }
}

int64_t SizeOf(Database& world)
{
    return *world.Find<int64_t>("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
}

} // namespace

WorldCopy::WorldCopy(std::filesystem::path file) : _file(std::move(file)), _copy(With(_file, ".copy")) {}

std::string WorldCopy::Restore()
{
    FileLock lock(_copy); // another game may start too, or make the next copy
    // A crash leaves it as it was before the copy. Asked first: to open a file may write.
    bool isPutBack = LastTouched(_file) > LastTouched(_copy);
    auto copy = [this]() -> std::optional<int64_t> {
        try {
            return LastCopyIn(_copy);
        } catch (const DatabaseError&) {
            return std::nullopt; // whatever is wrong with it, a whole world opens without
        }
    }();
    std::optional<int64_t> world = LastCopyIn(_file);
    if (world && (world >= copy || (isPutBack && world >= 0))) {
        return {};
    }
    if (copy) {
        std::filesystem::path fresh = With(_file, ".new");
        std::filesystem::copy_file(_copy, fresh, std::filesystem::copy_options::overwrite_existing);
        Move(_file, With(_file, ".damaged"));
        std::filesystem::rename(fresh, _file);
        return _file.string() + " was damaged or lost; its last copy has taken its place";
    }
    if (!std::filesystem::exists(_file) && !std::filesystem::exists(_copy)) {
        return {};
    }
    // Perhaps the disk can read them another day: nothing ever takes their place.
    int number = 1;
    auto aside = [&](std::filesystem::path file) { return file += ".lost" + std::to_string(number); };
    while (std::filesystem::exists(aside(_file)) || std::filesystem::exists(aside(_copy))) {
        ++number;
    }
    Move(_copy, aside(_copy));
    Move(_file, aside(_file));
    return _file.string() + " can't be read, nor a copy; a new world begins, and the old one stays as " +
           aside(_file).string();
}

void WorldCopy::Start()
{
    _thread = std::jthread([this](std::stop_token stop) {
        try {
            KeepFresh(stop);
        } catch (...) {
            EngineLog::Exception("The world's copy", std::current_exception());
        }
    });
}

void WorldCopy::KeepFresh(std::stop_token stop)
{
    Database world(_file);
    std::optional<int64_t> copied;
    int64_t last = 0;
    while (!stop.stop_requested()) {
        std::chrono::nanoseconds pause = std::chrono::seconds(1);
        // It counts what others have changed.
        auto version = *world.Find<int64_t>("PRAGMA data_version");
        if (version != copied && copied && last != LastCopyOf(world)) {
            // Another game has made one: that is a change too. What comes after it, that game sees.
            last = LastCopyOf(world);
            copied = version;
        } else if (version != copied && world.Find<int>("SELECT 1 FROM players LIMIT 1")) {
            auto start = std::chrono::steady_clock::now();
            try {
                Make(world);
                last = LastCopyOf(world);
                copied = version;
            } catch (const TryAgain&) {
                // A request came between: there is time.
            } catch (const std::system_error&) {
                // The disk is full: the last one has to do.
            }
            // Each writes the whole world: no disk should wear out by it, and a slow one has more rest.
            constexpr int64_t bytesASecond = 200'000;
            pause = std::chrono::seconds(1 + SizeOf(world) / bytesASecond) +
                    100 * (std::chrono::steady_clock::now() - start);
        }
        std::unique_lock lock(_mutex);
        _pause.wait_for(lock, stop, pause, [] { return false; });
    }
}

void WorldCopy::Make()
{
    Database world(_file);
    Make(world);
}

void WorldCopy::Make(Database& world)
{
    FileLock lock(_copy); // another game may run
    // What the player does needs room too.
    if (std::filesystem::space(_file).available < 2 * static_cast<uintmax_t>(SizeOf(world))) {
        throw std::system_error(ENOSPC, std::generic_category(), _copy.string());
    }
    std::filesystem::path fresh = With(_copy, ".new");
    Remove(fresh);
    try {
        // Later than the last one, whatever the clock says.
        world.Run("INSERT INTO chores (name, time) VALUES ('copy', ?) "
                  "ON CONFLICT (name) DO UPDATE SET time = MAX(time + 1, excluded.time)",
                  TimeUtility::UnixTimeStampNow());
        world.Run("VACUUM INTO ?", fresh.string());
        if (!LastCopyIn(fresh)) {
            throw DamagedDatabase(_file.string() + " is damaged");
        }
        std::filesystem::rename(fresh, _copy);
    } catch (...) {
        Remove(fresh);
        throw;
    }
}

} // namespace Orvanne::Kestrune
