/*
 * Decides how strong and how busy the rivals are, then plays their matches slot by slot.
 * PrepareRivals writes the win rate, the chance to play and the limits into the rows, and PlaySlot
 * reads them and adds matches and points. Both draw from the given generator row by row, so
 * another number or order of draws changes the results that follow.
 */
#include "game/competitions/HourlyRivals.h"

#include "engine/math/Random.h"
#include "game/competitions/HourlyLeaderboardData.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

namespace {

constexpr size_t StartersCount = 100;

/// Beginners meet weaker ones.
float StrengthOf(const PlayerData& player)
{
    // Up to 10 matches the rate does not matter. A rate of 80 percent counts as 0.5 after 15
    // matches and as 0.8 after 30.
    int played = player.Statistics.MatchesPlayed();
    float strength = static_cast<float>(player.Statistics.WinRate().value_or(50)) / 100.0f;
    return played <= 10 ? 0.3f : played <= 20 ? Clamp(strength, 0.3f, 0.5f) : strength;
}

/// How often they win, the best first; the first three are not out of reach.
std::vector<float> DrawChances(size_t count, const Curve& curve, UniformRandom& random)
{
    std::vector<float> chances(count);
    for (float& chance : chances) {
        chance = curve.Evaluate(random.Value());
    }
    // The reverse iterators turn the ascending sort into a descending one.
    std::sort(chances.rbegin(), chances.rend());
    for (size_t i = 0; i < 3 && count > 10; ++i) {
        // May fall below 0, which PrepareRivals raises to 0 again, or below the chances that
        // follow.
        chances[i] -= random.Range(0.0f, 0.2f);
    }
    return chances;
}

/// Points that one wins in a match, on average.
float PointsOfMatch(float winChance)
{
    // A chance of 0.5 gives 5 points. From 0 to 1 the result is at least 3, so PrepareRivals can
    // divide by it.
    return 7.0f * winChance + 3.0f * (1.0f - winChance);
}

void SortByStrength(std::span<LeaderboardRecord> rivals)
{
    std::stable_sort(rivals.begin(), rivals.end(),
                     [](const auto& a, const auto& b) { return a.WinProbability > b.WinProbability; });
}

} // namespace

void PrepareRivals(std::vector<LeaderboardRecord>& rivals, const PlayerData& player, const GameData& data,
                   UniformRandom& random)
{
    const HourlyLeaderboardParameters& parameters = data.HourlyLeaderboardParameters;
    constexpr auto slots = static_cast<float>(HourlyLeaderboardData::MaxMatches);
    std::span<LeaderboardRecord> starters(rivals.data(), std::min(rivals.size(), StartersCount));
    std::span<LeaderboardRecord> later = std::span(rivals).subspan(starters.size());
    SortByStrength(starters);
    SortByStrength(later);

    std::vector<float> chances = DrawChances(starters.size(), parameters.WinChanceCurve, random);
    float strength = StrengthOf(player);
    // Of the first, in the whole hour: as if he won like the player and never rested. From the ninth on it is half of
    // that.
    float most = slots * PointsOfMatch(strength);
    // With a strength of 0.5 most is 18 * 5 = 90: the first should win 90 points, those from index
    // 8 on 45.
    Curve wanted({{0.0f, most, 0.0f, 0.0f}, {8.0f, most / 2, 0.0f, 0.0f}, {100.0f, most / 2, 0.0f, 0.0f}});

    for (size_t i = 0; i < starters.size(); ++i) {
        LeaderboardRecord& rival = starters[i];
        float chance = strength * std::max(chances[i], 0.0f);
        // The weaker the rival, the more matches he needs: with a chance of 0.4 a match brings 4.6
        // points, so 45 points take about 9.8 matches.
        float matches = wanted.Evaluate(static_cast<float>(i)) / PointsOfMatch(chance);
        rival.FinalWinrate = static_cast<int32_t>(std::nearbyint(100.0f * chance));
        // Those 9.8 matches become 51 percent. The first would need 19.6 for his 90 points, which
        // gives 102.
        rival.MatchPlayProbability = static_cast<int32_t>(matches * 100.0f / (slots + 1.0f));
        rival.MatchesToStartFrom = 0;
        rival.MatchesToStop = random.Value() <= parameters.StopPlayingChance
                                  ? random.Range(parameters.MinMatchesBeforeStop, parameters.MaxMatchesBeforeStop)
                                  : HourlyLeaderboardData::MaxMatches;
    }
    for (size_t i = 0; i < later.size(); ++i) {
        LeaderboardRecord& rival = later[i];
        // Uses the starters' chances again from the best on, so there must not be more later ones
        // than starters; 149 rivals make 100 and 49.
        rival.FinalWinrate = static_cast<int32_t>(std::nearbyint(100.0f * strength * std::max(chances[i], 0.0f)));
        rival.MatchPlayProbability = 100;
        rival.MatchesToStartFrom = random.Range(parameters.MinMatchesToStartPlay, parameters.MaxMatchesToStartPlay);
        rival.MatchesToStop = HourlyLeaderboardData::MaxMatches;
    }
}

void PlaySlot(std::vector<LeaderboardRecord>& rivals, int slot, UniformRandom& random)
{
    for (LeaderboardRecord& rival : rivals) {
        // The player's own points come through AddPoints. MatchesToStartFrom is compared with the
        // slot, MatchesToStop with the matches played.
        bool isPlaying = !rival.IsUser && slot >= rival.MatchesToStartFrom && rival.TotalMatches < rival.MatchesToStop;
        // Whoever is not playing takes no draw, as the right side is then skipped.
        if (!isPlaying || random.Range(0, 100) >= rival.MatchPlayProbability) {
            continue;
        }
        ++rival.TotalMatches;
        if (random.Range(0, 100) >= rival.FinalWinrate) {
            rival.Points += random.Range(0, 7);
        } else {
            // Some matches take more than seven points to win.
            rival.Points += random.Value() < 0.2f ? random.Range(7, 13) : 7;
        }
    }
}

} // namespace Orvanne::Kestrune
