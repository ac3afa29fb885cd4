#pragma once

#include "game/terms/SkillPointType.h"

#include <utility>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

// How strong a player is, in points.
namespace PlayerDataUtility {

/// What a level in every skill is worth.
inline constexpr int RatingOfSkillLevel = 260;
/// How much a skill counts in that, in percent.
int GetShareOfSkill(SkillPointType skill);

float GetWinChance(int rating, int opponentRating);
/// A win always brings something, and a loss never does.
int GetRatingChange(int rating, int opponentRating, bool isWon);
/// The lowest and the highest of the opponents that suit the player: a little weaker ones, so that he wins more often
/// than not. The last match of a league is a hard one.
std::pair<int, int> GetOpponentRatings(int rating, bool isLastMatch);
/// From this day of a league on a game may choose the opponent itself, somebody whom the player knows from a table.
inline constexpr int FirstDayOfRivals = 3;
/// Also opens the steps of the rating road that the player reaches for the first time.
void UpdateEloRating(PlayerData& player, int rating, const GameData& data);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
