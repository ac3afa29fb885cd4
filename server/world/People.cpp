/*
 * Makes the people of the world for a day out of the tables, the life curve and Fate. Each place
 * is held by one person after the other, and all but the name follows from place and day. Names
 * must differ from each other and from those of players, so NameArrivals hands them out in order
 * of arrival and keeps them by place and turn. On has the arrivals named, builds everybody and
 * keeps the result for one day; Find and IsNameFree rely on it.
 */
#include "server/world/People.h"

#include "game/core/TimeUtility.h"
#include "game/data/rules/Clans.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"

#include <charconv>
#include <numeric>

namespace Orvanne::Kestrune {

namespace {

/// Every so many places keep their rating.
constexpr int PlacesOfOneFixed = 4;
/// What a new season leaves of a higher rating.
constexpr double SeasonTop = 2900.0;
constexpr int SeasonDays = 30;

int64_t FirstDay()
{
    return DateTime(2026, 1, 1).Milliseconds();
}

} // namespace

// The person at index i of All has to be the one of place i, since the ranking and the clans use
// place numbers as indices. Clan members are gathered along the ranking, so they too stand with
// the best first.
PeopleOfDay::PeopleOfDay(int day, std::vector<Person> people, size_t clans)
    : Day(day), All(std::move(people)), _ranking(All.size()), _members(clans)
{
    std::iota(_ranking.begin(), _ranking.end(), 0);
    std::sort(_ranking.begin(), _ranking.end(), [this](int a, int b) {
        return std::pair(-All[static_cast<size_t>(a)].Rating, a) < std::pair(-All[static_cast<size_t>(b)].Rating, b);
    });
    for (int place : _ranking) {
        if (std::optional<int> clan = All[static_cast<size_t>(place)].Clan) {
            _members[static_cast<size_t>(*clan)].push_back(place);
        }
    }
    for (const Person& person : All) {
        _names.emplace_back(FoldName(person.Name), person.Place);
    }
    std::sort(_names.begin(), _names.end());
}

// Both bounds are included. The ranking falls, so the range is turned round to give the weakest
// first: of the ratings 900, 700 and 500, asking for 500 to 800 gives the places of 500 and 700.
std::vector<int> PeopleOfDay::FindByRating(int lowest, int highest) const
{
    auto rating = [this](int place) { return All[static_cast<size_t>(place)].Rating; };
    auto first =
        std::partition_point(_ranking.begin(), _ranking.end(), [&](int place) { return rating(place) > highest; });
    auto last = std::partition_point(first, _ranking.end(), [&](int place) { return rating(place) >= lowest; });
    return {std::make_reverse_iterator(last), std::make_reverse_iterator(first)};
}

// The start has to be folded as the names are. Names with the same start stand together, so the
// loop ends at the first that differs; an empty start gives everybody.
std::vector<int> PeopleOfDay::FindByName(std::string_view start) const
{
    std::vector<int> found;
    for (auto name = std::lower_bound(_names.begin(), _names.end(), start,
                                      [](const auto&known, std::string_view wanted) { return known.first < wanted; });
         name != _names.end() && name->first.starts_with(start); ++name) {
        found.push_back(name->second);
    }
    return found;
}

People::People(const GameData& data, FindPlayersNames findPlayersNames)
    : _tables(WorldTables::Load()), _forbidden(_tables.Forbidden), _names(_tables.Names, _forbidden),
      _findPlayersNames(std::move(findPlayersNames)), _life(data)
{
    for (const auto& league : data.CurrentBalance.Leagues) {
        _leagueRatings.push_back(league->Rating);
    }
    for (const WorldTables::Flag& flag : _tables.Flags) {
        // One entry for each place: changing the number of one flag shifts the places of all flags
        // after it.
        _flags.insert(_flags.end(), static_cast<size_t>(flag.People), &flag);
    }
    _namesOfPlaces.resize(_flags.size());
    SettleClans();
}

int People::DayOf(int64_t time)
{
    return static_cast<int>(std::max<int64_t>(time - FirstDay(), 0) / TimeUtility::DayLength);
}

int64_t People::TimeOf(int day)
{
    return FirstDay() + day * TimeUtility::DayLength;
}

std::optional<double> People::RatingOfPlace(int place) const
{
    constexpr double goldenShare = 0.6180339887;
    if (place % PlacesOfOneFixed != 0) {
        return {};
    }
    // Steps of the golden ratio spread the ratings evenly over the range: place 0 gets 30, place 4
    // about 2836 and place 8 about 1102.
    return 30.0 + 4540.0 * std::fmod(place / PlacesOfOneFixed * goldenShare, 1.0);
}

std::vector<int> People::FriendsOf(int place) const
{
    std::vector<int> friends;
    for (int step : {1, 2, 5, 11}) {
        // The step leads back as well, 6 ^ 5 being 3 and 3 ^ 5 being 6, and both sides ask the
        // same question, smaller number first. So friendship is mutual.
        int other = place ^ step;
        if (other < CountPlaces() && Fate(std::min(place, other))("friends", std::max(place, other)) < 0.6) {
            friends.push_back(other);
        }
    }
    return friends;
}

// All stays at a place have the same length, from 150 to 899 days. With length 200 and offset 50,
// day 160 falls into turn 1, which begins on day 150 and ends before day 350. Turn 0 may have
// begun before day 0.
People::Stay People::StayAt(int place, int day) const
{
    Fate fate(place);
    int length = static_cast<int>(150.0 + 750.0 * std::pow(fate("stay"), 1.5));
    int offset = static_cast<int>(length * fate("offset"));
    int turn = (day + offset) / length;
    return {turn, turn * length - offset, (turn + 1) * length - offset};
}

People::Origin People::OriginOf(int place, const Fate& fate) const
{
    const std::string& home = PickOne(_flags[static_cast<size_t>(place)]->Homes, fate("list"));
    return {&_tables.Names.Homes.at(home), fate("gender") < 0.6};
}

// Leaves the name empty: On and Find put it in from _namesOfPlaces.
Person People::MakePerson(int place, int day) const
{
    Stay stay = StayAt(place, day);
    Person person;
    person.Id = std::to_string(place) + "." + std::to_string(stay.Turn);
    person.Place = place;
    person.Flag = _flags[static_cast<size_t>(place)];
    person.Joined = stay.Joined;
    Fate fate(person.Id);
    Origin origin = OriginOf(place, fate);
    person.Home = origin.Home;
    person.IsMan = origin.IsMan;

    const WorldTables::LooksTable& looks = _tables.Names.Looks;
    const std::vector<int>& chances = looks.Chances.at(person.Home->Looks);
    double left = fate("look") * std::accumulate(chances.begin(), chances.end(), 0);
    size_t look = 0;
    // With chances of 3 and 1 and 3.2 left, taking 3 away leaves 0.2, so the second look is
    // chosen.
    while (look + 1 < chances.size() && (left -= chances[look]) >= 0.0) {
        ++look;
    }
    person.Look = (person.IsMan ? looks.Men : looks.Women).at(look);

    // How far he has come, and what he does with the racket whatever his cards.
    person.Diligence = 0.04 + 1.5 * std::pow(fate("diligence"), 2.5);
    double rating = 0.0;
    if (auto goal = RatingOfPlace(place)) {
        rating = *goal;
        // The weakest have not played much, but they have.
        person.Played = std::max(_life.DayOf(rating), 0.5 + 3.0 * fate("played"));
        if (rating > 2600.0) {
            person.Played = std::min(person.Played, 200.0 + 500.0 * fate("played"));
        }
    } else {
        // Nobody is seen before his first matches.
        person.Played = 0.6 + (day - stay.Joined) * person.Diligence;
        // Six answers less three lie around zero with a deviation of about 0.71, which 1.41 brings
        // to about one. Talent thus lies around 150 with a deviation of about 230.
        double sum = -3.0;
        for (int nth = 0; nth < 6; ++nth) {
            sum += fate("talent", nth);
        }
        double talent = 150.0 + 230.0 * 1.41 * sum;
        rating = _life.Rating(person.Played) + talent * std::min(person.Played / LifeCurve::TalentDays, 1.0);
    }
    // Good and bad weeks, and the season that begins anew for the best.
    rating += 28.0 * std::sin(day / (3.0 + 4.0 * fate("week")) + 9.0 * fate("mood")) +
              18.0 * std::sin(day / 17.0 + 9.0 * fate("month"));
    if (rating > SeasonTop) {
        // The part above SeasonTop comes back day by day, faster for the diligent. With a
        // diligence of 0.5, a rating of 3400 shows as about 3030 on the first day of a season and
        // 3375 on the tenth.
        double climbed = 1.0 - std::exp(-(day % SeasonDays + 1) * (0.2 + 0.2 * person.Diligence));
        rating = SeasonTop + (rating - SeasonTop) * climbed;
    }
    constexpr double lowest = 40.0;
    person.Rating = static_cast<int>(std::nearbyint(std::max(rating, lowest)));
    person.Level = static_cast<int>(_life.Level(person.Played));
    // Counts the leagues whose rating he has reached, which needs the list in rising order; below
    // the first it is still 1.
    person.League =
        std::max(static_cast<int>(std::upper_bound(_leagueRatings.begin(), _leagueRatings.end(), person.Rating) -
                                  _leagueRatings.begin()),
                 1);
    if (person.Level >= GameConfig::UnlockJoinClanPlayerLevel) {
        person.Clan = _clans[static_cast<size_t>(place)];
    }
    // In the evening, mostly, where he lives.
    person.Hour = std::fmod(
        24.0 + 19.5 + 7.0 * (fate("hour") + fate("hour", 1) - 1.0) - static_cast<double>(person.Flag->Utc), 24.0);
    return person;
}

std::shared_ptr<const PeopleOfDay> People::On(int day)
{
    std::lock_guard lock(_mutex);
    if (!_today || _today->Day != day) {
        // Names come first, since at() below needs one for each turn up to that day. Only one day
        // is kept, so going back and forth between days builds everybody anew.
        NameArrivals(day);
        std::vector<Person> people;
        people.reserve(_flags.size());
        for (int place = 0; place < CountPlaces(); ++place) {
            people.push_back(MakePerson(place, day));
            people.back().Name =
                _namesOfPlaces[static_cast<size_t>(place)].at(static_cast<size_t>(StayAt(place, day).Turn));
        }
        _today = std::make_shared<PeopleOfDay>(day, std::move(people), _clanNames.size());
    }
    return _today;
}

std::optional<Person> People::Find(std::string_view id, int day)
{
    int place = 0;
    int turn = 0;
    const char* end = id.data() + id.size();
    auto [dot, error] = std::from_chars(id.data(), end, place);
    // The last comparison turns away other spellings of the same numbers, such as "007.2".
    if (error != std::errc() || dot == end || *dot != '.' || std::from_chars(dot + 1, end, turn).ptr != end ||
        place < 0 || place >= CountPlaces() || id != std::to_string(place) + "." + std::to_string(turn)) {
        return {};
    }
    std::shared_ptr<const PeopleOfDay> today = On(day);
    const Person& present = today->All[static_cast<size_t>(place)];
    if (present.Id == id) {
        return present;
    }
    // Goes back stay by stay from the one before the present. Somebody yet to come is not met and
    // gives none.
    for (Stay stay = StayAt(place, present.Joined - 1); present.Joined > 0 && stay.Turn >= 0;
         stay = StayAt(place, stay.Joined - 1)) {
        if (stay.Turn == turn) {
            Person gone = MakePerson(place, stay.Leaves - 1);
            std::lock_guard lock(_mutex);
            gone.Name = _namesOfPlaces[static_cast<size_t>(place)].at(static_cast<size_t>(turn));
            return gone;
        }
        if (stay.Joined <= 0) {
            break;
        }
    }
    return {};
}

// Names.

void People::NameArrivals(int day)
{
    struct Arrival
    {
        int Day;
        int Place;
        int Turn;
        auto operator<=>(const Arrival&) const = default;
    };
    std::vector<Arrival> arrivals;
    for (int place = 0; place < CountPlaces(); ++place) {
        // Starts from day 0 the first time, later with the first change after the last day named.
        // Nobody is skipped or named twice, so a name's index is its turn.
        int next = _namedUntil < 0 ? 0 : StayAt(place, _namedUntil).Leaves;
        while (next <= day) {
            Stay stay = StayAt(place, next);
            arrivals.push_back({next, place, stay.Turn});
            next = stay.Leaves;
        }
    }
    // The order decides who gets a name first. Going by day, it stays the same whether days are
    // caught up one by one or at once.
    std::sort(arrivals.begin(), arrivals.end());
    // They choose as if there were no players, all at once: each question takes its time. When somebody has met a
    // player's name they begin again.
    PlayersNames players;
    std::unordered_set<std::string> asked;
    while (true) {
        auto namesOfPlaces = _namesOfPlaces;
        auto taken = _taken;
        std::vector<std::string> unknown;
        for (const Arrival& arrival : arrivals) {
            std::vector<std::string>& names = namesOfPlaces[static_cast<size_t>(arrival.Place)];
            // Whoever held the place before has left, so his name is free again.
            if (!names.empty()) {
                taken.erase(FoldName(names.back()));
            }
            Fate fate(std::to_string(arrival.Place) + "." + std::to_string(arrival.Turn));
            Origin origin = OriginOf(arrival.Place, fate);
            names.push_back(_names.Choose(fate, *origin.Home, origin.IsMan, [&](const std::string& folded) {
                auto player = players.find(folded);
                // A player's name stands in the way only of those who arrive on its day or later.
                return !taken.contains(folded) && (player == players.end() || player->second > arrival.Day);
            }));
            std::string folded = FoldName(names.back());
            // Each name is asked about once in all rounds, so the loop ends when a round has
            // nothing new to ask.
            if (asked.insert(folded).second) {
                unknown.push_back(folded);
            }
            taken.insert(std::move(folded));
        }
        PlayersNames found = unknown.empty() ? PlayersNames() : _findPlayersNames(unknown);
        if (found.empty()) {
            _namesOfPlaces = std::move(namesOfPlaces);
            _taken = std::move(taken);
            _namedUntil = std::max(_namedUntil, day);
            return;
        }
        players.merge(found);
    }
}

bool People::IsNameFree(const std::string& folded, int day)
{
    // Brings _taken up to that day. On takes the lock itself, so it comes before the lock below.
    On(day);
    std::lock_guard lock(_mutex);
    return !_taken.contains(folded);
}

std::string People::SuggestName(const std::string& wanted, const Fate& fate, const PersonNames::IsFree& isFree) const
{
    std::string like = wanted.empty() ? wanted : _names.SuggestLike(wanted, fate, isFree);
    return like.empty() ? _names.Suggest(fate, isFree) : like;
}

} // namespace Orvanne::Kestrune
