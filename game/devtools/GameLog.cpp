/*
 * Copies the engine's log into a text file once the player data show a developer. The file and
 * both subscriptions live in one shared state, which the writing function and the start both
 * reach.
 */
#include "game/devtools/GameLog.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Folders.h"
#include "game/core/Grid.h"
#include "game/player/PlayerController.h"

#include <fstream>

namespace Orvanne::Kestrune {

namespace {

struct LogState
{
    std::ofstream file;
    Subscription players;
    Subscription entries;
};

LogState& TheLog()
{
    static ProcessState<LogState> state;
    return *state;
}

void Write(const LogEntry& entry)
{
    std::ofstream& file = TheLog().file;
    file << entry.message << '\n';
    if (entry.type >= LogType::Error) {
        file << "Stacktrace:\n" << entry.stack << "<<<<<<<\n";
    }
    file.flush(); // nobody does it after a crash
}

void Begin()
{
    LogState& log = TheLog();
    // The event may come again; an open file means that the log is already running.
    if (log.file.is_open() || !Grid::PLC()->IsDeveloper()) {
        return;
    }
    std::filesystem::path path = Folders::Data() / "GameLog.txt";
    std::error_code hasNone;
    std::filesystem::create_directories(Folders::Data(), hasNone);
    // On a first run there is nothing to rename, so the error is taken and ignored.
    std::filesystem::rename(path, Folders::Data() / "GameLog.old.txt", hasNone);
    log.file.open(path);
    // What was logged earlier goes in before the subscription, which keeps the file in order.
    for (const LogEntry& entry : EngineLog::Recent()) {
        Write(entry);
    }
    log.entries = EngineLog::Written_E().Add(Write);
}

} // namespace

void GameLog::Start()
{
    TheLog().players = PlayerController::PlayerDataInitialized.Add([](const auto&) { Begin(); });
}

} // namespace Orvanne::Kestrune
