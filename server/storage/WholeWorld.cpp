#include "server/storage/WholeWorld.h"

#include "server/storage/Database.h"

namespace Orvanne::Kestrune {

namespace {

std::filesystem::path With(std::filesystem::path file, const char* ending)
{
    return file += ending;
}

bool IsWhole(Database& world)
{
    return world.Find<std::string>("PRAGMA quick_check(1)") == "ok";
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

std::string Replace(const std::filesystem::path& file, const std::filesystem::path& copy)
{
    bool hasCopy = std::filesystem::exists(copy);
    std::filesystem::rename(file, With(file, ".damaged"));
    for (const char* log : {"-wal", "-shm"}) {
        std::filesystem::remove(With(file, log));
    }
    if (hasCopy) {
        std::filesystem::copy_file(copy, file);
    }
    return file.string() + " was damaged; " + (hasCopy ? "its last copy has taken its place" : "a new world begins");
}

} // namespace

std::string KeepWorldWhole(const std::filesystem::path& file)
{
    if (!std::filesystem::exists(file)) {
        return {};
    }
    std::filesystem::path copy = With(file, ".copy");
    try {
        Database world(file);
        if (IsWhole(world)) {
            Copy(world, copy);
            return {};
        }
    } catch (const DamagedDatabase&) {
    }
    return Replace(file, copy);
}

} // namespace Orvanne::Kestrune
