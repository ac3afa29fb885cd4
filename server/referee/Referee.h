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

    /// False when none waits.
    bool JudgeNext();
    /// From now on, on a thread of its own, for as long as it lives.
    void Start();

private:
    GameServer& _server;
    Judge _judge;
    std::jthread _thread;
};

} // namespace Orvanne::Kestrune
