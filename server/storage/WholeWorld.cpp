#include "server/storage/WholeWorld.h"

#include "server/storage/Database.h"

namespace Orvanne::Kestrune {

namespace {

std::filesystem::path With(std::filesystem::path file, const char* ending)
{
    return file += ending;
}

/// Not in a file that a crash has emptied: that opens like a new one.
bool HasTables(Database& world)
{
    return world.Find<int>("SELECT 1 FROM sqlite_master WHERE name = 'players'").has_value();
}

bool IsWhole(Database& world)
{
    // The check doesn't look into texts, and most of the file is what players have.
    return world.Find<std::string>("PRAGMA quick_check(1)") == "ok" && HasTables(world) &&
           !world.Find<int>("SELECT 1 FROM players WHERE NOT json_valid(document) OR NOT json_valid(notes) LIMIT 1");
}

bool IsWhole(const std::filesystem::path& file)
{
    try {
        Database world(file);
        return IsWhole(world);
    } catch (const DamagedDatabase&) {
        return false;
    }
}

void Copy(Database& world, const std::filesystem::path& copy)
{
    std::filesystem::path fresh = With(copy, ".new");
    try {
        std::filesystem::remove(fresh);
        world.Run("VACUUM INTO ?", fresh.string());
        std::filesystem::rename(fresh, copy);
    } catch (const std::exception&) {
        // The disk is full: the last one has to do.
        std::error_code none;
        std::filesystem::remove(fresh, none);
    }
}

void Remove(const std::filesystem::path& file)
{
    for (const char* part : {"", "-wal", "-shm"}) {
        std::filesystem::remove(With(file, part));
    }
}

std::string Replace(const std::filesystem::path& file, const std::filesystem::path& copy)
{
    std::filesystem::rename(file, With(file, ".damaged"));
    Remove(file);
    bool hasCopy = std::filesystem::exists(copy);
    if (hasCopy) {
        std::filesystem::copy_file(copy, file);
        hasCopy = IsWhole(file);
    }
    if (!hasCopy) { // the same disk has damaged both
        Remove(file);
    }
    return file.string() + " was damaged or lost; " +
           (hasCopy ? "its last copy has taken its place" : "a new world begins");
}

} // namespace

std::string KeepWorldWhole(const std::filesystem::path& file)
{
    std::filesystem::path copy = With(file, ".copy");
    bool hasCopy = std::filesystem::exists(copy);
    if (!hasCopy && !std::filesystem::exists(file)) {
        return {};
    }
    try {
        Database world(file);
        if (!hasCopy && !HasTables(world)) {
            return {}; // the very first start was broken off
        }
        if (IsWhole(world)) {
            Copy(world, copy);
            return {};
        }
    } catch (const DamagedDatabase&) {
    }
    return Replace(file, copy);
}

} // namespace Orvanne::Kestrune
