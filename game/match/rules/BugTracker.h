#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"

namespace Orvanne::Kestrune {

/// Watches the score: it starts at zero and grows by one point from serve to serve. Anything else is reported.
class BugTracker final : public Component
{
public:
    void Enabled() override;

private:
    void OnMatchStarted(const MatchStartEventArgs& args);
    void OnMatchRestarted(const MatchStartEventArgs& args) { _lastScore = args.Score; }
    void OnNewServe(const NewServeEventArgs& args);
    void Report(std::string_view subject, const Score& score) const;

    Score _lastScore;
};

} // namespace Orvanne::Kestrune
