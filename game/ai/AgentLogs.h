#pragma once

#include "engine/data/Bytes.h"
#include "engine/data/DateTime.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

class Record;

/// What the agents of a match decided and why, as text on the server, for whoever wants to improve them. Only accounts
/// that the server asks for it keep them, beside their full recordings.
namespace AgentLogs {

/// By the local player's settings.
bool AreWanted();
/// Of both agents, as long as they stand on court. `recording`: the name of its file.
void Save(const Record& record, const std::string& recording, DateTime creationTime);
/// One of them. It ends without an error: telemetry tells of those that are lost.
Task<> Upload(std::string fileName, Bytes log, std::string type, DateTime creationTime);

} // namespace AgentLogs
} // namespace Orvanne::Kestrune
