/*
 * Tells devices, each known by its push token, which tournaments have begun since they last heard
 * something. Take looks up the token's topics and its time in last_news, lets Begun pick what has
 * started after that time, and moves the time on. Repeat sets the time to just before a topic's
 * latest start, so that a later Take can find it again. Subscribe, Unsubscribe and Take accept a
 * user whose id is on the topic's row, or whom installations pairs with the token.
 */
#include "server/functions/TournamentNews.h"

#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "server/storage/Database.h"

namespace Orvanne::Kestrune {

namespace {

std::string TopicOf(const TournamentScheduleRecord& scheduled)
{
    return scheduled.Tournament->IsPro ? "tournaments_v3pro" : "tournaments_v3";
}

/// Those that are on, and have begun after `since`.
std::vector<TournamentsData::Record> Begun(const GameData& data, int64_t since, int64_t now)
{
    std::vector<TournamentsData::Record> begun;
    for (const auto& scheduled : data.Tournaments.Schedule()) {
        // The start must lie strictly after `since` but may equal `now`. With both the same
        // nothing fits, which is how a device without a stored time gets no old news at its first
        // Take.
        if (scheduled->StartTime > since && scheduled->StartTime <= now && scheduled->IsVisible(now)) {
            begun.push_back(scheduled);
        }
    }
    std::sort(begun.begin(), begun.end(), [](const auto& a, const auto& b) { return a->StartTime < b->StartTime; });
    return begun;
}

void SetLastNews(Database& database, const std::string& pushToken, int64_t time)
{
    database.Run("INSERT INTO last_news (push_token, time) VALUES (?, ?) "
                 "ON CONFLICT (push_token) DO UPDATE SET time = excluded.time",
                 pushToken, time);
}

} // namespace

bool TournamentNews::Subscribe(Database& database, const std::string& userId, const std::string& pushToken,
                               const std::string& topic)
{
    // A new pair of token and topic goes in unchecked. One that exists passes to this user if it
    // is his already or installations has him on that token; otherwise the row stays as it was.
    return database.Run(
               "INSERT INTO topics (push_token, topic, user_id) VALUES (?, ?, ?) "
               "ON CONFLICT (push_token, topic) DO UPDATE SET user_id = excluded.user_id "
               "WHERE topics.user_id = excluded.user_id OR EXISTS "
               "(SELECT 1 FROM installations WHERE push_token = excluded.push_token AND user_id = excluded.user_id)",
               pushToken, topic, userId) != 0;
}

bool TournamentNews::Unsubscribe(Database& database, const std::string& userId, const std::string& pushToken,
                                 const std::string& topic)
{
    database.Run("DELETE FROM topics WHERE push_token = ? AND topic = ? AND (user_id = ? OR EXISTS "
                 "(SELECT 1 FROM installations WHERE push_token = topics.push_token AND user_id = ?))",
                 pushToken, topic, userId, userId);
    // Asks whether the row is gone, not whether this call removed it: a topic never subscribed
    // gives true, a row the user may not delete gives false.
    return !database.Find<int>("SELECT 1 FROM topics WHERE push_token = ? AND topic = ?", pushToken, topic);
}

JsonList TournamentNews::Take(Database& database, const GameData& data, const std::string& userId,
                              const std::string& pushToken, int64_t now)
{
    JsonList news;
    auto topics = database.List<std::string>(
        "SELECT topic FROM topics WHERE push_token = ? AND (user_id = ? OR EXISTS "
        "(SELECT 1 FROM installations WHERE push_token = topics.push_token AND user_id = ?))",
        pushToken, userId, userId);
    if (topics.empty()) {
        return news;
    }
    auto last = database.Find<int64_t>("SELECT time FROM last_news WHERE push_token = ?", pushToken);
    for (const auto& scheduled : Begun(data, last.value_or(now), now)) {
        if (std::find(topics.begin(), topics.end(), TopicOf(*scheduled)) != topics.end()) {
            news.push_back(JsonDictionary{{"topic", TopicOf(*scheduled)}, {"tournament", scheduled->Id}});
        }
    }
    // Without news a known time stays, so what becomes visible late isn't lost: with 100 stored
    // and a start at 150, a Take at 160 that can't see it yet leaves 100, and one at 180 still
    // finds it.
    if (!last || !news.empty()) {
        SetLastNews(database, pushToken, now);
    }
    return news;
}

void TournamentNews::Repeat(Database& database, const GameData& data, const std::string& userId, int64_t now)
{
    auto begun = Begun(data, 0, now);
    for (const auto& [token, topic] :
         database.List<std::string, std::string>("SELECT push_token, topic FROM topics WHERE user_id = ?", userId)) {
        // The list is sorted by start, so the first match from its end is the latest.
        auto latest = std::find_if(begun.rbegin(), begun.rend(),
                                   [&topic = topic](const auto& scheduled) { return TopicOf(*scheduled) == topic; });
        if (latest != begun.rend()) {
            // One less than the start, because Begun leaves out a start equal to `since`: for 500
            // it stores 499.
            SetLastNews(database, token, (*latest)->StartTime - 1);
        }
    }
}

} // namespace Orvanne::Kestrune
