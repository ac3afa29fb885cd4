#pragma once

#include "engine/data/Bytes.h"

#include <memory>

namespace Orvanne::Kestrune {

struct GameFrame;
class MatchInfo;

/// Reports frames that an agent could not answer: the first one of a match at once, all of them at its end.
class AgentCrashDiagnostics
{
public:
    static void OnMatchStarted(std::shared_ptr<const MatchInfo> match);
    /// `rawBytes`: as the agent got it, so that it can be asked again.
    static void OnAgentError(const GameFrame& frame, ByteView rawBytes);
    static void OnMatchEnded();
};

} // namespace Orvanne::Kestrune
