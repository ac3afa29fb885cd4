#pragma once

#include <string>

namespace Orvanne::Kestrune {

class Call;

// Matches that the service account plays for two real players. Only their result counts.

/// One that is open, and asked for by who may save it.
bool IsSimulatedFixture(Call& call, const std::string& id);
void SaveSimulatedResult(Call& call, const std::string& id, bool isFirstWinner);

} // namespace Orvanne::Kestrune
