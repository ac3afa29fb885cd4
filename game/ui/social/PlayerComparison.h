#pragma once

#include "game/ui/meta/StatisticsRecord.h"

#include <vector>

namespace Orvanne::Kestrune {

class LeagueFixtures;
class PlayerData;

/// The player, left, beside somebody else.
namespace PlayerComparison {

std::vector<StatisticsRecord> Summary(const PlayerData& player, const PlayerData& other);
std::vector<StatisticsRecord> Statistics(const PlayerData& player, const PlayerData& other);
/// With what they wear.
std::vector<StatisticsRecord> Skills(const PlayerData& player, const PlayerData& other);
/// How they played a match against each other.
std::vector<StatisticsRecord> Match(const LeagueFixtures& match);

} // namespace PlayerComparison
} // namespace Orvanne::Kestrune
