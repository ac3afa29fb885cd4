#pragma once

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class Call;
class LeagueFixtures;

// Matches that the service account plays for two real players. Only their result counts.

/// One that is open, and asked for by who may save it.
bool IsSimulatedFixture(Call& call, const std::string& id);
void SaveSimulatedResult(Call& call, const std::string& id, bool isFirstWinner);
/// One that he has played; none for everybody else.
std::shared_ptr<LeagueFixtures> FindPlayedSimulation(Call& call, const std::string& id);

} // namespace Orvanne::Kestrune
