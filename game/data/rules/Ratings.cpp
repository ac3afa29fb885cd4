#include "game/data/rules/Ratings.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

int GetShareOfSkill(SkillPointType skill)
{
    // Measured in 8000 tiebreaks at levels 5 and 8 between players who had 30 % more of some skills and less of others.
    // The last three are worth two or three times as much to those who like to play these shots.
    switch (skill) {
    case SkillPointType::Speed:
        return 22;
    case SkillPointType::Precision:
        return 17;
    case SkillPointType::Power:
        return 14;
    case SkillPointType::ServePower:
        return 13;
    case SkillPointType::Stamina:
        return 10;
    case SkillPointType::ServePrecision:
        return 9;
    case SkillPointType::BackhandPower:
        return 7;
    case SkillPointType::SmashShotSkill:
    case SkillPointType::LobShotSkill:
        return 3;
    case SkillPointType::VolleySkill:
        return 2;
    default:
        return 0;
    }
}

float GetWinChance(int rating, int opponentRating)
{
    // Measured with `simulate`: against a player with one more level in every skill one wins 27 % of the tiebreaks,
    // with two 12 %, with three 5 %. That is this curve.
    constexpr float tenTimesBetter = 2.3f * RatingOfSkillLevel;
    return 1.0f / (1.0f + std::pow(10.0f, static_cast<float>(opponentRating - rating) / tenTimesBetter));
}

int GetRatingChange(int rating, int opponentRating, bool isWon)
{
    constexpr float most = 32.0f;
    float chance = GetWinChance(rating, opponentRating);
    auto points = static_cast<int>(std::nearbyint(most * (isWon ? 1.0f - chance : chance)));
    return isWon ? std::max(points, 1) : -std::min(points, rating);
}

std::pair<int, int> GetOpponentRatings(int rating, bool isLastMatch)
{
    int width = rating < 1000 ? 100 : 200;
    return isLastMatch ? std::pair(rating, rating + width / 2) : std::pair(rating - width, rating);
}

void UpdateEloRating(PlayerData& player, int rating, const GameData& data)
{
    player.EloRating = rating;
    player.MaxEloRating = std::max(player.MaxEloRating, rating);
    PlayerSeason& season = player.Season;
    season.MaxRating = std::max(season.MaxRating, rating);
    season.RatingLevel = std::max(season.RatingLevel, data.Rating.RatingToLevel(rating));
    for (RatingLevel& level : season.RatingLevels) {
        level.IsUnlocked |= rating >= level.Rating;
    }
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
