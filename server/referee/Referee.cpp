/*
 * Takes reported matches from the server one at a time, has them judged and saves the verdicts. A
 * verdict stays in `_judged` until it is saved, so a failed save costs no second judging. `Start`
 * repeats this on a thread of its own and rests only when nothing was judged.
 */
#include "server/referee/Referee.h"

#include "engine/runtime/EngineLog.h"

#include <condition_variable>
#include <mutex>

namespace Orvanne::Kestrune {

bool Referee::JudgeNext()
{
    // What is left from a failed save goes first. If it fails again, the exception leaves here
    // before another match is taken.
    if (_judged) {
        SaveVerdict();
    }
    std::optional<GameServer::ReportedMatch> match = _server.TakeReportedMatch();
    if (!match) {
        return false;
    }
    MatchVerdict verdict;
    try {
        verdict = _judge(*match);
    } catch (const Interrupted&) {
        // An interruption says nothing about the match, so it goes back to wait.
        _server.ReturnReportedMatch(match->Report);
        return false;
    } catch (const std::exception& error) {
        verdict = {false, false, error.what()};
    }
    _judged.emplace(std::move(match->Report), std::move(verdict));
    SaveVerdict();
    return true;
}

void Referee::SaveVerdict()
{
    _server.SaveVerdict(_judged->first, _judged->second);
    // Reached only when the save didn't throw.
    _judged.reset();
}

void Referee::Start()
{
    _thread = std::jthread([this](std::stop_token stop) {
        constexpr std::chrono::seconds pause(10);
        std::mutex lock;
        std::condition_variable_any waits;
        while (!stop.stop_requested()) {
            bool hasJudged = false;
            try {
                hasJudged = JudgeNext();
            } catch (...) { // the database is away
                EngineLog::Exception("Referee", std::current_exception());
            }
            if (!hasJudged) {
                std::unique_lock held(lock);
                // The condition is never true, so the wait ends after ten seconds or at once when
                // a stop is asked for.
                waits.wait_for(held, stop, pause, [] { return false; });
            }
        }
    });
}

} // namespace Orvanne::Kestrune
