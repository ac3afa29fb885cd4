#pragma once

#include "server/world/LifeCurve.h"
#include "server/world/PersonNames.h"

#include <map>
#include <memory>
#include <mutex>
#include <optional>

namespace Orvanne::Kestrune {

/// Somebody who lives in the world, as he is on one day.
struct Person
{
    /// Place and turn: "417.2".
    std::string Id;
    int Place = 0;
    std::string Name;
    const WorldTables::Flag* Flag = nullptr;
    const WorldTables::Home* Home = nullptr;
    bool IsMan = true;
    /// Id of his character.
    int Look = 0;
    int Joined = 0;
    /// How much he plays: a share of five matches a day.
    double Diligence = 0.0;
    /// In days with five matches.
    double Played = 0.0;
    int Rating = 0;
    int Level = 1;
    int League = 1;
    /// His place's clan, if he is good enough.
    std::optional<int> Clan;
    /// When he likes to play, in UTC.
    double Hour = 0.0;
};

/// Everybody of one day.
class PeopleOfDay
{
public:
    PeopleOfDay(int day, std::vector<Person> people, size_t clans);

    const int Day;
    /// By place.
    const std::vector<Person> All;

    /// Places of the people with such ratings, the lowest first.
    std::vector<int> FindByRating(int lowest, int highest) const;
    /// Places of the people whose folded names begin so.
    std::vector<int> FindByName(std::string_view start) const;
    /// Places, the best first.
    const std::vector<int>& Ranking() const { return _ranking; }
    /// Places of a clan's people, the best first.
    const std::vector<int>& MembersOf(int clan) const { return _members.at(static_cast<size_t>(clan)); }

private:
    std::vector<int> _ranking;
    /// Folded, in order.
    std::vector<std::pair<std::string, int>> _names;
    std::vector<std::vector<int>> _members;
};

/// The people of the world. Nobody is stored: each is a function of his id and the day, from `content/world` and from
/// what a life brings by the game's tables.
///
/// The world has places, and each holds one person after the other. Flag and clan stay with the place, and every fourth
/// place also keeps its rating: together these fill every rating there is.
class People
{
public:
    /// Those of the folded names that players have, and since which day.
    using PlayersNames = std::unordered_map<std::string, int>;
    using FindPlayersNames = std::function<PlayersNames(const std::vector<std::string>& names)>;

    explicit People(
        const GameData& data, FindPlayersNames findPlayersNames = [](const auto&) { return PlayersNames(); });

    /// From 1 January 2026.
    static int DayOf(int64_t time);
    static int64_t TimeOf(int day);

    /// Any thread may ask. The first time on a day takes some milliseconds.
    std::shared_ptr<const PeopleOfDay> On(int day);
    /// None when nobody ever had the id. Somebody who has left is as on his last day.
    std::optional<Person> Find(std::string_view id, int day);

    const WorldTables& Tables() const { return _tables; }
    const ForbiddenNames& Forbidden() const { return _forbidden; }
    const LifeCurve& Life() const { return _life; }
    int CountPlaces() const { return static_cast<int>(_flags.size()); }
    /// Of people who keep their strength, whoever is there.
    std::optional<double> RatingOfPlace(int place) const;
    /// They stand side by side, so it holds both ways.
    std::vector<int> FriendsOf(int place) const;

    // Clans of the world: each place has one or none.

    const std::vector<std::string>& ClanNames() const { return _clanNames; }
    std::string TextOfClan(int clan) const;
    /// Homes of most of its people; none is anywhere.
    const std::vector<std::string>& HomesOfClan(int clan) const;
    /// Of most people under that flag.
    const std::string& HomeOf(std::string_view flag) const;

    // Names: nobody bears one that somebody else has. Newcomers leave those of players alone.

    bool IsNameFree(const std::string& folded, int day);
    /// A free one, like the one that he wants and somebody else has; any when he wants none.
    std::string SuggestName(const std::string& wanted, const Fate& fate, const PersonNames::IsFree& isFree) const;

private:
    struct Stay
    {
        int Turn = 0;
        int Joined = 0;
        /// When the next one comes.
        int Leaves = 0;
    };
    struct Origin
    {
        const WorldTables::Home* Home;
        bool IsMan;
    };

    Stay StayAt(int place, int day) const;
    Origin OriginOf(int place, const Fate& fate) const;
    Person MakePerson(int place, int day) const;
    void SettleClans();
    /// Those who have come since then get their names, one after the other.
    void NameArrivals(int day);

    const WorldTables _tables;
    const ForbiddenNames _forbidden;
    const PersonNames _names;
    const FindPlayersNames _findPlayersNames;
    const LifeCurve _life;
    std::vector<int> _leagueRatings;
    /// By place.
    std::vector<const WorldTables::Flag*> _flags;
    std::vector<std::optional<int>> _clans;
    std::vector<std::string> _clanNames;
    std::vector<const WorldTables::ClanGroup*> _clanGroups;

    std::mutex _mutex;
    std::shared_ptr<const PeopleOfDay> _today;
    int _namedUntil = -1;
    /// By place and turn.
    std::vector<std::vector<std::string>> _namesOfPlaces;
    /// Folded, of those who are there.
    std::unordered_set<std::string> _taken;
};

} // namespace Orvanne::Kestrune
