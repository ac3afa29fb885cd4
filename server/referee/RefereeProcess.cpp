/*
 * Judges matches in a child process and talks to it over a pair of connected sockets. On the
 * server's side `Judge` starts the child if needed, sends the match and waits for the verdict. On
 * the child's side `Run` reads the same blocks in the same order, plays the match and answers. A
 * child is kept for many matches, but after any failure it is killed and the next match starts
 * another. The order of the blocks in `Judge` and `Run` has to change together.
 */
#include "server/referee/RefereeProcess.h"

#include "engine/data/JsonForm.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "game/backend/DownloadConfigFile.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/match/MatchWorld.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/MatchBuild.h"
#include "server/referee/Referee.h"

#include <cstring>
#include <poll.h>
#include <sched.h>
#include <spawn.h>
#include <stdexcept>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Orvanne::Kestrune {

namespace {

// Both ends speak in blocks of bytes, each after its length.

void Send(int socket, ByteView block)
{
    // In the machine's own byte order, which will do because both ends run on the same machine.
    auto length = static_cast<uint32_t>(block.size());
    Bytes all(sizeof(length));
    std::memcpy(all.data(), &length, sizeof(length));
    all.insert(all.end(), block.begin(), block.end());
    for (size_t sent = 0; sent < all.size();) {
        // The kernel may take a part only, so the loop goes on from there. The flag turns a closed
        // other end into an error instead of a signal that would end the process.
        ssize_t count = ::send(socket, all.data() + sent, all.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) {
            throw std::runtime_error("the referee has gone");
        }
        sent += static_cast<size_t>(count);
    }
}

Bytes Receive(int socket)
{
    auto take = [&](uint8_t* to, size_t size) {
        for (size_t taken = 0; taken < size;) {
            ssize_t count = ::read(socket, to + taken, size - taken);
            // Zero means that the other end is closed, below zero that reading failed.
            if (count <= 0) {
                throw std::runtime_error("it has ended the referee");
            }
            taken += static_cast<size_t>(count);
        }
    };
    uint32_t length = 0;
    take(reinterpret_cast<uint8_t*>(&length), sizeof(length));
    Bytes block(length);
    take(block.data(), block.size());
    return block;
}

Bytes BytesOf(const std::string& text)
{
    return Bytes(text.begin(), text.end());
}

} // namespace

void RefereeProcess::Start()
{
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) {
        throw std::system_error(errno, std::generic_category(), "The referee can't be reached");
    }
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // The duplicate doesn't have the close-on-exec flag of the original, so the child keeps its
    // end as standard input. It both reads and writes there.
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    // Else it would hold the server's ports after that one's end, and the next couldn't have them.
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    std::string program = _program.string();
    std::string word(Word);
    char* words[] = {program.data(), word.data(), nullptr};
    int failure = posix_spawn(&_process, program.c_str(), &files, nullptr, words, environ);
    posix_spawn_file_actions_destroy(&files);
    // If the server kept this end open as well, it wouldn't see the stream end when the child
    // dies.
    close(ends[1]);
    _socket = ends[0];
    if (failure != 0) {
        // No child was started, so `End` must find no process to kill and has just the socket to
        // close.
        _process = 0;
        End();
        throw std::system_error(failure, std::generic_category(), "The referee doesn't start");
    }
}

void RefereeProcess::End()
{
    if (_socket >= 0) {
        // Resetting both fields while ending lets `End` be called again, as the destructor does
        // after a failed match.
        close(std::exchange(_socket, -1));
    }
    if (_process > 0) {
        kill(_process, SIGKILL);
        // Waiting for the killed child removes its entry from the process table.
        waitpid(std::exchange(_process, 0), nullptr, 0);
    }
}

MatchVerdict RefereeProcess::AwaitVerdict() const
{
    // Ten minutes in milliseconds, counted below in steps of `moment`.
    constexpr int longest = 10 * 60'000; // it may have to wait for a core
    constexpr int moment = 100;
    pollfd waiting{_socket, POLLIN, 0};
    // Zero means that a tenth of a second went by without an answer, and so an interruption is
    // noticed about that soon. Data or a closed socket ends the loop, and then `Receive` reads or
    // throws.
    for (int waited = 0; poll(&waiting, 1, moment) == 0; waited += moment) {
        if (_isInterrupted) {
            throw Referee::Interrupted();
        }
        if (waited > longest) {
            throw std::runtime_error("the referee doesn't come back from it");
        }
    }
    Json answer = Json::Parse(std::string(TextOf(Receive(_socket))));
    // The child works out its id when it starts, which may be long after the server did. A verdict
    // from other content isn't accepted.
    if (DictionaryReader::ReadString(ExpectDictionary(answer), "Build") != MatchBuild::Id()) {
        throw std::runtime_error("the game's content has changed since the server started: start it anew");
    }
    return FromJson<MatchVerdict>(answer);
}

MatchVerdict RefereeProcess::Judge(const GameServer::ReportedMatch& match)
{
    if (_isInterrupted) {
        throw Referee::Interrupted();
    }
    if (_process == 0) {
        Start();
    }
    try {
        Send(_socket, BytesOf(match.Report.Write()));
        Send(_socket, BytesOf(match.Configuration));
        // The count goes ahead of the pairs, because `Run` has to know how many to read.
        Send(_socket, BytesOf(std::to_string(match.Knowledge.size())));
        for (const KnowledgeData& knowledge : match.Knowledge) {
            Send(_socket, knowledge.Primary);
            Send(_socket, knowledge.Secondary);
        }
        return AwaitVerdict();
    } catch (...) {
        // The child may be halfway through a block or still at work on this match, and its late
        // answer would be taken for that of the next. So it is ended after an interruption too.
        End();
        throw;
    }
}

int RefereeProcess::Run()
{
    constexpr int leastUrgent = 19;
    // Lowest priority and the idle policy, both set for this process alone.
    setpriority(PRIO_PROCESS, 0, leastUrgent);
    sched_param none{};
    sched_setscheduler(0, SCHED_IDLE, &none);

    EngineLog::SetPrintedFrom(LogType::Error);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock(Time::UtcMilliseconds());
    GameRecorder::RecorderFormat().Mode = RecordFormatMode::Disabled;
    std::string build = MatchBuild::Id();
    MatchWorld::Create();
    while (true) {
        Bytes report;
        try {
            // Between two matches the end of the stream is the normal end. Further down, in the
            // middle of a match, the exception leaves `Run`.
            report = Receive(STDIN_FILENO);
        } catch (const std::exception&) {
            return EXIT_SUCCESS; // the server has gone
        }
        Bytes configuration = Receive(STDIN_FILENO);
        // With an empty block the configuration stays as it was after the match before.
        if (!configuration.empty()) {
            Guarded("The games' configuration",
                    [&] { DownloadConfigFile::ApplyToMatches(std::string(TextOf(configuration))); });
        }
        std::vector<KnowledgeData> knowledge(std::stoul(std::string(TextOf(Receive(STDIN_FILENO)))));
        for (KnowledgeData& one : knowledge) {
            one.Primary = Receive(STDIN_FILENO);
            one.Secondary = Receive(STDIN_FILENO);
        }
        Task<MatchVerdict> judging = JudgeReport(Json::Parse(std::string(TextOf(report))), std::move(knowledge));
        // The judging moves on as frames are run, so this thread has to drive them itself, with
        // the same fixed step each time.
        while (!judging.IsCompleted()) {
            Loop::Frame(Time::FixedDeltaTime());
        }
        Json answer = ToJson(judging.Result());
        (*answer.AsDictionary())["Build"] = build;
        // Standard input is the socket, so the answer goes back the way the match came.
        Send(STDIN_FILENO, BytesOf(answer.Write()));
    }
}

} // namespace Orvanne::Kestrune
