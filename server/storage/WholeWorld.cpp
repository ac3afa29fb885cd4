#include "server/storage/WholeWorld.h"

#include "engine/runtime/EngineLog.h"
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
    std::filesystem::remove(fresh);
    world.Run("VACUUM INTO ?", fresh.string());
    std::filesystem::rename(fresh, copy);
}

void Replace(const std::filesystem::path& file, const std::filesystem::path& copy)
{
    bool hasCopy = std::filesystem::exists(copy);
    EngineLog::Error(file.string() + " is damaged; " +
                     (hasCopy ? "its copy from the last start takes its place" : "a new world begins"));
    std::filesystem::rename(file, With(file, ".damaged"));
    for (const char* log : {"-wal", "-shm"}) {
        std::filesystem::remove(With(file, log));
    }
    if (hasCopy) {
        std::filesystem::copy_file(copy, file);
    }
}

} // namespace

void KeepWorldWhole(const std::filesystem::path& file)
{
    if (!std::filesystem::exists(file)) {
        return;
    }
    std::filesystem::path copy = With(file, ".copy");
    try {
        Database world(file);
        if (IsWhole(world)) {
            // On a full disk the last one has to do.
            Guarded("copying the world", [&] { Copy(world, copy); });
            return;
        }
    } catch (const DamagedDatabase&) {
    }
    Replace(file, copy);
}

} // namespace Orvanne::Kestrune
