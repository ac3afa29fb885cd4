/*
 * Weighs counters in the profile and the run of recent wins to decide whether now is the time to
 * ask. The refusals that need only counters come first, and the match history is read when none of
 * them applies.
 */
#include "game/data/rules/Opinion.h"

#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

bool IsOpinionWanted(const PlayerData& player, const LeagueFixtures& match, int64_t now)
{
    constexpr int mostMatches = 500;
    constexpr int mostRefusals = 2;
    constexpr int winsInARow = 2;
    const HintsData& hints = player.Hints;
    const RateData& answers = hints.RateData;
    int matches = player.Statistics.MatchesPlayed();
    // Holds only while a dislike is the last answer: one dislike and one unsure answer make 2 and
    // stop the asking, but a later like lifts this.
    bool isRefused =
        answers.LastAnswer == LikeAnswer::Dislike && answers.DislikesCount + answers.NotSureCount >= mostRefusals;
    if (matches > mostMatches || isRefused || hints.IsAdvancedRateComplete || matches < hints.MatchesCountToRate ||
        now < answers.NextRateTime) {
        return false;
    }
    int wins = 0;
    // The newest match has to be at the front. Unrated types neither add to the run nor break it.
    for (const auto& played : player.Statistics.LastMatches) {
        if (IsRatedMatchType(played->MType)) {
            if (!played->IsVictory()) {
                break;
            }
            ++wins;
        }
    }
    int firstDay = match.MType == MatchTypes::League ? 6 : match.MType == MatchTypes::Tournament ? 2 : 0;
    return IsRatedMatchType(match.MType) && wins >= winsInARow && match.day >= firstDay;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
