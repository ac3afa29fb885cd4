/*
 * Holds the small rules on what is remembered about a player: one started match of each type,
 * times that can't lie in the future, and counts that last a day. The methods change the members
 * in place and store nothing, so the caller has to save the notes afterwards. The current time is
 * passed in by whoever calls.
 */
#include "server/players/PlayerNotes.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

void StartedMatch::Describe(Fields& fields)
{
    using Match = StartedMatch;
    fields("type", &Match::Type)("training", &Match::TrainingType)("fixture", &Match::Fixture)(
        "opponent", &Match::Opponent)("rating", &Match::OpponentRating)("time", &Match::Time);
}

void PlayerNotes::Describe(Fields& fields)
{
    using Notes = PlayerNotes;
    fields("version", &Notes::ClientVersion)("started", &Notes::Started)("leagueOpponent", &Notes::LeagueOpponent)(
        "tournamentOpponent", &Notes::TournamentOpponent)("met", &Notes::MetOpponents)("reward", &Notes::LastReward)(
        "rewardTime", &Notes::LastRewardTime)("rewardMatch", &Notes::LastRewardMatch)(
        "pointTime", &Notes::LastRatedPointTime)("points", &Notes::LastRatedPoints)("hour", &Notes::RewardedHour);
    fields("day", &Notes::Day)("adverts", &Notes::AdvertsToday)("entries", &Notes::EntriesToday)(
        "objects", &Notes::ObjectsToday)("strange", &Notes::StrangeToday)("advertTime", &Notes::LastAdvertTime);
    fields("futureSeason", &Notes::FutureSeasonSince)("partners", &Notes::Partners);
}

bool PlayerNotes::HasMet(const std::string& opponent) const
{
    return std::find(MetOpponents.begin(), MetOpponents.end(), opponent) != MetOpponents.end();
}

StartedMatch* PlayerNotes::FindStarted(MatchTypes type)
{
    // The pointer leads into the vector, so it is good only until the next `Start` or `Forget`.
    auto found = std::find_if(Started.begin(), Started.end(), [type](const auto& match) { return match.Type == type; });
    return found == Started.end() ? nullptr : &*found;
}

void PlayerNotes::Start(StartedMatch match)
{
    // Forgetting first keeps at most one match of a type, which is what lets `FindStarted` stop at
    // the first.
    Forget(match.Type);
    Started.push_back(std::move(match));
}

void PlayerNotes::Forget(MatchTypes type)
{
    std::erase_if(Started, [type](const auto& match) { return match.Type == type; });
}

bool PlayerNotes::ForgetFuture(int64_t now)
{
    // A time up to a minute ahead is left as it is. One further ahead becomes `now`, not `now`
    // plus the tolerance.
    constexpr int64_t tolerance = TimeUtility::MinuteLength; // servers' clocks differ a little
    // These point at the members themselves, so `Started` mustn't grow or shrink before the loop
    // below is done.
    std::vector<int64_t*> times{&LastRewardTime, &LastRatedPointTime, &LastAdvertTime};
    for (StartedMatch& match : Started) {
        times.push_back(&match.Time);
    }
    bool isMended = false;
    for (int64_t* time : times) {
        if (*time > now + tolerance) {
            *time = now;
            isMended = true;
        }
    }
    return isMended;
}

void PlayerNotes::BeginDay(int64_t now)
{
    // Whole days since 1970, so a day changes at midnight UTC. Any other day clears the counts, an
    // earlier one too, and a second call on the same day changes nothing.
    if (int64_t today = now / TimeUtility::DayLength; today != Day) {
        Day = today;
        AdvertsToday = EntriesToday = ObjectsToday = StrangeToday = 0;
    }
}

} // namespace Orvanne::Kestrune
