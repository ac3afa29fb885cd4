#pragma once

#include "server/storage/SharedDatabase.h"
#include "server/world/ListOfClans.h"
#include "server/world/Overview.h"
#include "server/world/PersonProfiles.h"
#include "server/world/Standings.h"

#include <future>

namespace Orvanne::Kestrune {

/// The people whom players meet, with what players have changed about them.
class World
{
public:
    World(const GameData& data, SharedDatabase& database, std::string agentAddress);
    ~World() { _isOver = true; }

    /// It takes a moment to make the people. Who doesn't want to wait calls this before: they are made on another
    /// thread. `now`: and those of that day.
    void Prepare(std::optional<int64_t> now = {});
    /// What players have changed about people at other servers with the same tables. Looks once in a minute.
    void Update(int64_t now);
    Kestrune::People& People();

    /// Where enough people live they have a ranking of their own.
    bool HasRanking(const std::string& flag) const { return _rankedFlags.contains(flag); }
    /// Ids of people look different from those of players.
    static bool IsPerson(std::string_view id) { return id.find('.') != id.npos; }
    std::shared_ptr<const PeopleOfDay> Today(int64_t now);
    /// None when there never was one.
    std::shared_ptr<PlayerData> FindProfile(const std::string& id, int64_t now);

    /// With what he has won from players and lost to them lately. He gets it back elsewhere.
    int RatingOf(const Person& person, int64_t now);
    void ChangeRating(Database& database, const std::string& id, int change, int64_t now);

    Overview<Kestrune::Standings> Standings;
    Overview<ListOfClans> Clans;

private:
    struct Ready
    {
        Ready(const GameData& data, std::string agentAddress, Kestrune::People::FindPlayersNames findPlayersNames);

        Kestrune::People People;
        PersonProfiles Profiles;
    };
    /// Of a rating, at that time.
    struct Change
    {
        int Points = 0;
        int64_t Time = 0;

        int LeftAt(int64_t now) const;
    };

    Ready& GetReady();
    /// Those that players have changed since then.
    void ReadRatings(Database& database, int64_t since);

    const GameData& _data;
    SharedDatabase& _database;
    const std::string _agentAddress;
    std::unordered_set<std::string> _rankedFlags;
    std::atomic<bool> _isStarted = false;
    std::atomic<bool> _isOver = false;
    std::shared_future<std::shared_ptr<Ready>> _ready;
    std::atomic<int64_t> _nextUpdate = 0;
    /// Locked after the database, never before it.
    std::mutex _mutex;
    std::unordered_map<std::string, Change> _changes;
};

} // namespace Orvanne::Kestrune
