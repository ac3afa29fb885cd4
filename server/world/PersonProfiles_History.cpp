// What people of the world have played. Nothing of it happened, but it fits their days and their rating.

#include "engine/math/Math.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/History.h"
#include "game/data/tables/GameData.h"
#include "server/world/PersonProfiles.h"

namespace Orvanne::Kestrune {

namespace {

// Matches of every kind on a day he plays. With the league's share that makes 3.1 league matches a
// day, so a league of nine takes about 2.9 such days.
constexpr double MatchesOfDay = 5.0;
constexpr int MatchesOfLeague = 9;
/// Of all matches.
constexpr double LeagueShare = 0.62;

// Halves go to the even neighbour in the usual rounding mode: 2.5 becomes 2, and 3.5 becomes 4.
int Count(double number)
{
    return static_cast<int>(std::nearbyint(number));
}

// Doubling the match's number and adding the winner's bit gives both sides draws of their own: in
// match 7 the winner asks with 15, the loser with 14.
MatchSideData MakeSide(int points, const Fate& fate, int nth, bool isWinner)
{
    auto part = [&](std::string_view what, double least, double most) {
        return static_cast<int32_t>(points * (least + (most - least) * fate(what, nth * 2 + isWinner)));
    };
    MatchSideData side;
    side.Points = points;
    side.Aces = part("aces", 0.0, 0.35);
    side.NetPoints = part("net", 0.0, 0.45);
    // Aces are winners too, so there can't be fewer winners. Of 7 points up to 2 may be aces,
    // while the draw for winners can give just 1.
    side.WinnersCount = std::max(side.Aces, part("winners", 0.2, 0.7));
    return side;
}

} // namespace

/// Beginners rise, and who rises wins.
double PersonProfiles::WinRateOf(const Person& person)
{
    // Starts between 0.76 and 0.81 and sinks to between 0.56 and 0.61 with the days played. After
    // 30 days a bit more than a third of the beginner's bonus is left.
    return 0.56 + 0.2 * std::exp(-person.Played / 30.0) + 0.05 * Fate(person.Id)("win rate");
}

// The numbers of matches come first, for the totals and both lists below are worked out from them.
void PersonProfiles::WriteHistory(PlayerData& player, const Person& person, int day) const
{
    Fate fate(person.Id);
    PlayerStatistics& statistics = player.Statistics;
    // Who joined before day 0 counts as having come on day 0. Milliseconds become seconds.
    statistics.FirstLoginTimestamp = People::TimeOf(std::max(person.Joined, 0)) / 1000;
    double winRate = WinRateOf(person);
    double matches = person.Played * MatchesOfDay;
    // Wins are taken from the rounded number of matches, so they can't exceed it. Ten days are 50
    // matches, 31 of them in leagues; at a win rate of 0.6 he has won 19.
    auto play = [&](int32_t& played, int32_t& won, double share) {
        played = Count(matches * share);
        won = Count(played * winRate);
    };
    play(statistics.LeagueMatchesPlayed, statistics.LeagueMatchesWon, LeagueShare);
    // No tournaments below level 5. The four shares add up to 1 from there on, and to 0.86 before.
    play(statistics.TournamentMatchesPlayed, statistics.TournamentMatchesWon, person.Level >= 5 ? 0.14 : 0.0);
    play(statistics.QuickMatchesPlayed, statistics.QuickMatchesWon, 0.14);
    play(statistics.TrainingMatchesPlayed, statistics.TrainingMatchesWon, 0.1);

    int rated = statistics.RatedMatchesPlayed();
    // Points won and lost add up to about 12 a match. At a win rate of 0.5 both are 6; at 0.6 they
    // are 6.32 and 5.68.
    statistics.TotalPointsLeague = Count(rated * (4.4 + 3.2 * winRate));
    statistics.TotalLostPointsLeague = Count(rated * (7.6 - 3.2 * winRate));
    statistics.AcePointsLeague = Count(statistics.TotalPointsLeague * (0.04 + 0.16 * fate("aces")));
    statistics.TotalNetPointsLeague = Count(statistics.TotalPointsLeague * (0.05 + 0.25 * fate("net")));
    statistics.TotalWinnersLeague = Count(statistics.TotalPointsLeague * (0.3 + 0.3 * fate("winners")));
    statistics.TotalUnforcedErrorsLeague = Count(statistics.TotalLostPointsLeague * (0.25 + 0.3 * fate("errors")));

    AddLastLeagues(player, person, day, winRate);
    AddLastMatches(player, person, day, winRate);
    PlayerDataUtility::PostProcessPlayerStats(player, _data);
}

/// Every defeat costs a place.
void PersonProfiles::AddLastLeagues(PlayerData& player, const Person& person, int day, double winRate) const
{
    constexpr int kept = 10;
    Fate fate(person.Id);
    PlayerStatistics& statistics = player.Statistics;
    // Calendar days for one league: who plays on half of the days needs 5.8 instead of 2.9.
    // Diligence must be above zero.
    double days = MatchesOfLeague / (MatchesOfDay * LeagueShare * person.Diligence);
    // Whole leagues only, the running one is left out: 31 matches make 3.
    int finished = statistics.LeagueMatchesPlayed / MatchesOfLeague;
    const LifeCurve& life = _people.Life();
    for (int league = std::max(finished - kept, 0); league < finished; ++league) {
        LeagueResult result;
        result.ID = person.Id + ".league" + std::to_string(league);
        // In days played, without diligence, because the life curve is asked with days played too.
        double ago = (finished - league) * MatchesOfLeague / (MatchesOfDay * LeagueShare);
        // Whose place has a rating of its own hasn't climbed the curve, so his past leagues get
        // the level of today's rating.
        bool isSteady = _people.RatingOfPlace(person.Place).has_value();
        double risen = isSteady ? 0.0 : life.Rating(person.Played) - life.Rating(person.Played - ago);
        result.Level = _data.CurrentBalance.GetLeagueLevel(person.Rating - static_cast<int>(risen));
        result.Games = result.MaxDays = MatchesOfLeague;
        for (int match = 0; match < MatchesOfLeague; ++match) {
            // The draw hangs on the match's number since his first league, so a league keeps its
            // draws while newer ones are added.
            result.Loses += fate("league", league * MatchesOfLeague + match) > winRate;
        }
        // Three defeats in nine matches make 6 wins, 42 points and fourth place.
        result.Wins = result.Games - result.Loses;
        result.Points = 7 * result.Wins;
        result.Place = result.Loses + 1;
        result.DayLengthInSec = TimeUtility::DayLength / 1000;
        result.FirstDayUS =
            (People::TimeOf(day) - static_cast<int64_t>((finished - league) * days * TimeUtility::DayLength)) / 1000;
        player.LastLeagues.push_back(std::move(result));
    }
    // Of ten leagues one is won or nearly so.
    statistics.TotalGoldCups = Count(finished * 0.03 * (0.5 + fate("gold")));
    // The draw moves the share between half and one and a half times: 40 leagues give 2 to 5
    // silver cups. They are reckoned from all finished leagues, not from the ten listed at most.
    statistics.TotalSilverCups = Count(finished * 0.09 * (0.5 + fate("silver")));
    statistics.TotalBronzeCups = Count(finished * 0.18 * (0.5 + fate("bronze")));
    // Gold was won one league below his own, but not below the first. No cups means level 0.
    auto cupLevel = [&](int cups, int below) { return cups > 0 ? std::max(person.League - below, 1) : 0; };
    statistics.GoldCupLevel = cupLevel(statistics.TotalGoldCups, 1);
    statistics.SilverCupLevel = cupLevel(statistics.TotalSilverCups, 0);
    statistics.BronzeCupLevel = cupLevel(statistics.TotalBronzeCups, 0);
}

/// Against people of about his strength, the last one yesterday or today.
void PersonProfiles::AddLastMatches(PlayerData& player, const Person& person, int day, double winRate) const
{
    constexpr int shown = 3;
    constexpr int width = 120;
    // Held until the end, as the opponents below are references into this day's list.
    std::shared_ptr<const PeopleOfDay> today = _people.On(day);
    std::vector<int> others = today->FindByRating(person.Rating - width, person.Rating + width);
    // His own rating lies in the range, so without this he could meet himself.
    std::erase(others, person.Place);
    Fate fate(person.Id);
    int played = std::min(player.Statistics.LeagueMatchesPlayed, shown);
    // PickOne can't choose from an empty list, so without opponents there are no matches.
    for (int match = 0; match < played && !others.empty(); ++match) {
        // Counts back from the latest: after 31 matches these are 31, 30 and 29, and the list has
        // the newest first.
        int nth = player.Statistics.LeagueMatchesPlayed - match;
        const Person& other = today->All[static_cast<size_t>(PickOne(others, fate("opponent", nth)))];
        bool isWon = fate("result", nth) < winRate;
        // The loser's points. The root favours close matches: a draw of 0.25 gives 3, and 0.5
        // already gives 4.
        int less = static_cast<int>(6.0 * std::sqrt(fate("points", nth)));
        int more = less < 6 ? 7 : 8;
        auto fixture = std::make_shared<LeagueFixtures>(person.Id, other.Id, MatchTypes::League);
        fixture->id = person.Id + ".match" + std::to_string(nth);
        // The day within its league, from 1 to 9: match 31 is the fourth of its league.
        fixture->day = 1 + (nth - 1) % MatchesOfLeague;
        fixture->status = FixtureState::Played;
        StoredMatchStatistics& stats = fixture->Stats;
        // The owner of the profile is at the bottom, whether he won or not.
        stats.BottomPlayer = MakeSide(isWon ? more : less, fate, nth, isWon);
        stats.TopPlayer = MakeSide(isWon ? less : more, fate, nth, !isWon);
        // One side's errors are part of the other side's points, so both sides must be made
        // before. Of 7 points at most 4 are errors.
        stats.BottomPlayer.UnforcedErrors =
            static_cast<int32_t>(stats.TopPlayer.Points * 0.6 * fate("own errors", nth));
        stats.TopPlayer.UnforcedErrors =
            static_cast<int32_t>(stats.BottomPlayer.Points * 0.6 * fate("other errors", nth));
        stats.Duration = static_cast<float>((more + less) * (7.0 + 6.0 * fate("duration", nth)));
        fixture->score_0 = stats.BottomPlayer.Points;
        fixture->score_1 = stats.TopPlayer.Points;
        fixture->matchTime = static_cast<int32_t>(stats.Duration);
        fixture->PlayerRating = other.Rating;
        player.Statistics.LastMatches.push_back(std::move(fixture));
    }
}

} // namespace Orvanne::Kestrune
