#pragma once

#include "game/ai/JudgeReport.h"
#include "server/GameServer.h"

#include <functional>
#include <thread>

namespace Orvanne::Kestrune {

/// Has the rated matches that players report played again, one after the other. Of several servers with one world each
/// takes what no other has taken.
class Referee
{
public:
    using Judge = std::function<MatchVerdict(const GameServer::ReportedMatch&)>;
    /// What `judge` throws when the server ends: the match waits on.
    struct Interrupted
    {
    };
    /// `judge`: plays it; `RefereeProcess`. An error is no verdict.
    Referee(GameServer& server, Judge judge) : _server(server), _judge(std::move(judge)) {}

    /// False when none waits. Where the database is away, the next call saves the verdict.
    bool JudgeNext();
    /// From now on, on a thread of its own, for as long as it lives.
    void Start();

private:
    void SaveVerdict();

    GameServer& _server;
    Judge _judge;
    /// A match and its verdict that aren't saved yet.
    std::optional<std::pair<Json, MatchVerdict>> _judged;
    std::jthread _thread;
};

} // namespace Orvanne::Kestrune
