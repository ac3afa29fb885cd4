#pragma once

#include "server/storage/Database.h"

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>

namespace Orvanne::Kestrune {

/// Who plays alone has his world in one file, and nobody else has a copy. So there is one beside it, as soon as there
/// is a player: some seconds old on the first evening, a minute or two after a year. Where a broken disk has damaged
/// the file, or a crash has taken what was written last, the copy takes its place, and the damaged one stays there as
/// "….damaged". When none can be read a new world begins, and both stay for good, as "….lost1". Who puts an older file
/// back by hand plays on with that.
class WorldCopy
{
public:
    explicit WorldCopy(std::filesystem::path file);

    /// Before anybody opens the file. Gives what there is to report, if anything: reports go to the server, which
    /// doesn't stand yet.
    std::string Restore();
    /// From now on it is made by itself, on another thread. Nobody waits for it.
    void Start();
    /// Now. When the disk is full or the file damaged it throws, and the last copy stays.
    void Make();

private:
    void Make(Database& world);
    /// Until the game ends, or the file is damaged.
    void KeepFresh(std::stop_token stop);

    const std::filesystem::path _file;
    const std::filesystem::path _copy;
    std::mutex _mutex;
    std::condition_variable_any _pause;
    std::jthread _thread; // last: it ends before what it uses
};

} // namespace Orvanne::Kestrune
