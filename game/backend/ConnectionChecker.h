#pragma once

#include "engine/net/WebRequest.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Routine.h"
#include "game/match/rules/JudgeEventArgs.h"

namespace Orvanne::Kestrune {

/// Rated matches need the server all the time, where its configuration says so: this one asks again and again whether
/// it is there. Who is losing when the connection stays away has lost; everybody else waits until it is back.
class ConnectionChecker final : public Component
{
public:
    void Enabled() override;
    void Disabled() override;

private:
    void OnMatchStarted(const MatchStartEventArgs& args);
    void OnMatchEnd() { StopWatching(); }
    void OnMatchEnded(const MatchEndEventArgs& args);
    void StopWatching();

    Routine Watch();
    Routine Ping(bool& isAnswered);
    void OnLost();
    void OnFound();

    RoutineHandle _watching;
    bool _isLost = false;
    /// Real time at which the message has counted down.
    float _patienceEnd = 0.0f;
    int _issues = 0;
    bool _wasGivenUp = false;
};

} // namespace Orvanne::Kestrune
