/*
 * Holds the people of the world for the whole server, and what matches with players have done to
 * their ratings. Prepare has the people made once on another thread, and whoever needs them waits
 * in GetReady. Rating changes live in the table people and are mirrored in a map under the mutex;
 * Update fetches what other servers wrote, ChangeRating writes both. A change fades with time, so
 * RatingOf works out what is left whenever it is asked.
 */
#include "server/world/World.h"

#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

namespace {

/// Many with one question.
People::PlayersNames FindPlayersNames(Database& database, const std::vector<std::string>& names)
{
    // Must equal the number of question marks in the query below.
    constexpr size_t together = 32;
    People::PlayersNames found;
    for (size_t first = 0; first < names.size(); first += together) {
        auto ask = [&]<size_t... place>(std::index_sequence<place...>)
        {
            // The last name fills up the places that are left: with 40 names the second question
            // has 8 names and 24 repetitions, which add no rows. No names means no question at
            // all.
            return database.List<std::string, int64_t>(
                "SELECT folded, since FROM names WHERE folded IN (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, "
                "?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                names[std::min(first + place, names.size() - 1)]...);
        };
        for (auto& [name, time] : ask(std::make_index_sequence<together>())) {
            found.emplace(std::move(name), People::DayOf(time));
        }
    }
    return found;
}

} // namespace

// Profiles keeps a reference to People, so People has to stay the first member.
World::Ready::Ready(const GameData& data, std::string agentAddress, People::FindPlayersNames findPlayersNames)
    : People(data, std::move(findPlayersNames)), Profiles(People, data, std::move(agentAddress))
{
}

// Limited first, then halved every 20 days: 100 points are 25 after 40 days, and 400 count as 300
// and are 150 after 20.
int World::Change::LeftAt(int64_t now) const
{
    constexpr double halfLife = 20.0 * TimeUtility::DayLength;
    constexpr int most = 300; // however many have beaten him
    // A time ahead of this server's clock counts as now; otherwise the change would grow.
    auto passed = static_cast<double>(std::max<int64_t>(now - Time, 0));
    return static_cast<int>(std::nearbyint(Clamp(Points, -most, most) * std::exp2(-passed / halfLife)));
}

World::World(const GameData& data, SharedDatabase& database, std::string agentAddress)
    : _data(data), _database(database), _agentAddress(std::move(agentAddress))
{
    // The flags are read here on their own, so HasRanking can answer before the people are made.
    constexpr int enough = 100;
    for (const WorldTables::Flag& flag : WorldTables::LoadFlags()) {
        if (flag.People >= enough) {
            _rankedFlags.insert(flag.Id);
        }
    }
}

void World::Prepare(std::optional<int64_t> now)
{
    if (_isStarted) {
        return;
    }
    // Who asks may hold the database already, so everybody takes it first; and the other thread must not wait for it.
    auto database = _database.Open();
    std::lock_guard lock(_mutex);
    // Somebody else may have started it while this thread waited for the lock.
    if (_isStarted) {
        return;
    }
    _nextUpdate = now.value_or(0);
    ReadRatings(*database, 0);
    // A connection of its own, for one at a time: who has the other one may be waiting for people.
    auto names = std::make_shared<Database>(_database.OpenAnother());
    auto find = [names](const std::vector<std::string>& wanted) { return FindPlayersNames(*names, wanted); };
    // The thread uses this object. When the world ends, the flag stops the loop, and the future
    // waits for the thread while the members that it needs still exist.
    _ready = std::async(std::launch::async, [this, find, now] {
        auto ready = std::make_shared<Ready>(_data, _agentAddress, find);
        // Without a time no day is made in advance.
        while (now && !_isOver) {
            try {
                ready->People.On(People::DayOf(*now));
                break;
            } catch (const TryAgain&) {
                std::this_thread::sleep_for(std::chrono::milliseconds(100)); // the database is away
            }
        }
        return ready;
    });
    // Set last, because those who see it without the lock go on to use the future.
    _isStarted = true;
}

void World::Update(int64_t now)
{
    if (!_isStarted || now < _nextUpdate) {
        return;
    }
    auto database = _database.Open();
    std::lock_guard lock(_mutex);
    if (now < _nextUpdate) {
        return;
    }
    // Servers' clocks differ a little, and some changes were still on their way the last time.
    ReadRatings(*database, _nextUpdate - 5 * TimeUtility::MinuteLength);
    _nextUpdate = now + TimeUtility::MinuteLength;
}

void World::ReadRatings(Database& database, int64_t since)
{
    for (auto& [id, points, time] :
         database.List<std::string, int, int64_t>("SELECT id, rating, time FROM people WHERE time > ?", since)) {
        // Replaces the entry instead of adding to it, so reading a row twice does no harm.
        _changes[id] = {points, time};
    }
}

World::Ready& World::GetReady()
{
    Prepare();
    // Each caller waits on a copy of its own, as threads mustn't share one future object. The
    // world's copy keeps the people alive behind the returned reference.
    auto ready = _ready;
    return *ready.get();
}

People& World::People()
{
    return GetReady().People;
}

std::shared_ptr<const PeopleOfDay> World::Today(int64_t now)
{
    return People().On(People::DayOf(now));
}

std::shared_ptr<PlayerData> World::FindProfile(const std::string& id, int64_t now)
{
    int day = People::DayOf(now);
    std::optional<Person> person = People().Find(id, day);
    if (!person) {
        return nullptr;
    }
    // Changed before the profile is made, so that cards, gear and opponents fit the rating that
    // players see.
    person->Rating = RatingOf(*person, now);
    return GetReady().Profiles.Make(*person, day);
}

int World::RatingOf(const Person& person, int64_t now)
{
    std::lock_guard lock(_mutex);
    auto change = _changes.find(person.Id);
    return std::max(person.Rating + (change == _changes.end() ? 0 : change->second.LeftAt(now)), 0);
}

void World::ChangeRating(Database& database, const std::string& id, int change, int64_t now)
{
    // What the table says counts: the request may be undone and come again.
    Change known;
    if (auto row = database.Find<int, int64_t>("SELECT rating, time FROM people WHERE id = ?", id)) {
        std::tie(known.Points, known.Time) = *row;
    }
    // What is left of the old change is the start of the new one: 60 points from 20 days ago and
    // 10 now are stored as 40, fading from now on.
    Change changed{known.LeftAt(now) + change, now};
    database.Run("INSERT INTO people (id, rating, time) VALUES (?, ?, ?) "
                 "ON CONFLICT (id) DO UPDATE SET rating = excluded.rating, time = excluded.time",
                 id, changed.Points, now);
    // Only after the table has taken it: if the query throws, the map stays as it was.
    std::lock_guard lock(_mutex);
    _changes[id] = changed;
}

} // namespace Orvanne::Kestrune
