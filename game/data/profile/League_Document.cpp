// Leagues and tournaments as they stand in players' documents and in the answers to league matches.

#include "engine/data/Format.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune {

namespace {

using Fixtures = std::vector<std::shared_ptr<LeagueFixtures>>;

/// The others come with their own documents, which may name a league again. Its players are of no use to anybody, and a
/// document could go on like that for ever.
thread_local int memberDepth = 0;

// Held while a member is read or written. The destructor lowers the depth even when parsing
// throws, so a broken document doesn't leave later ones without players.
struct InsideMember
{
    InsideMember() { ++memberDepth; }
    ~InsideMember() { --memberDepth; }
};

Fixtures ReadFixtures(const JsonDictionary& keys)
{
    // A missing list is an error, an empty one is not.
    const Json* fixtures = keys.Find("Fixtures");
    if (!fixtures) {
        throw JsonError("there are no fixtures");
    }
    auto read = FromJson<Fixtures>(*fixtures);
    // Later loops dereference each fixture unchecked, so null entries must go here.
    std::erase(read, nullptr);
    return read;
}

// `entry` must be a dictionary, since it is dereferenced below unchecked; ReadMembers makes sure
// of that. The given id replaces whatever the parse left in the player.
std::shared_ptr<PlayerData> ReadMember(const Json& entry, const std::string& id, const GameData& data)
{
    InsideMember inside;
    std::shared_ptr<PlayerData> player = PlayerData::ParseMember(entry, data);
    player->ID = id;
    // These have other names in the answer to a match.
    const JsonDictionary& keys = *entry.AsDictionary();
    PlayerAgent& agent = player->Agent;
    // The present value is passed as the fallback, so an address that the parse has found survives
    // when this key is missing.
    agent.PrimaryAcDataUrl = DictionaryReader::ReadString(keys, "ACDataURL", agent.PrimaryAcDataUrl);
    agent.SecondaryAcDataUrl = DictionaryReader::ReadString(keys, "ACDataSecURL", agent.SecondaryAcDataUrl);
    return player;
}

std::vector<LeaguePlayer> ReadMembers(const JsonDictionary& keys, const GameData& data)
{
    std::vector<LeaguePlayer> members;
    // Inside a member there is no list, so a nested league gets its fixtures but no players.
    const JsonList* entries = memberDepth == 0 ? DictionaryReader::ReadList(keys, "Players") : nullptr;
    // The conditional makes a temporary list, a copy when there are entries, and the loop keeps it
    // alive until it ends.
    for (const Json& entry : entries ? *entries : JsonList()) {
        const JsonDictionary* member = entry.AsDictionary();
        // An entry without "UserData" is left out, and fixtures against that player then get no
        // TopPlayer from NameOpponents.
        if (member && member->Contains("UserData")) {
            LeaguePlayer& player = members.emplace_back();
            player.ID = DictionaryReader::ReadString(*member, "Player");
            player.PlayerData = ReadMember(entry, player.ID, data);
        }
    }
    return members;
}

Json WriteMember(const std::string& id, const PlayerData& player)
{
    // While this lives, League::Write and PlayerTournamentsData::Write leave their "Players"
    // empty, which ends the recursion.
    InsideMember inside;
    Json document = player.Write();
    (*document.AsDictionary())["Player"] = id;
    return document;
}

/// Days count from 1, whatever the document says.
void NameOpponents(Fixtures& fixtures, const std::vector<LeaguePlayer>& members)
{
    int day = 0;
    for (const auto& fixture : fixtures) {
        fixture->day = ++day;
        // The first member with the id is taken. Fixtures against the same opponent share one
        // PlayerData, so a change made through one shows in the others.
        auto opponent = std::find_if(members.begin(), members.end(),
                                     [&](const LeaguePlayer& member) { return member.ID == fixture->playerID_1; });
        if (opponent != members.end()) {
            fixture->TopPlayer = opponent->PlayerData;
        }
    }
}

/// Times that a league can have, so that a broken one doesn't overflow.
int64_t ReadTime(const JsonDictionary& keys, std::string_view key, int64_t max)
{
    const Json* value = keys.Find(key);
    // A missing key counts as 0.
    return value ? ToInteger(*value, 0, max) : 0;
}

/// `level`: the player's. He is never in a lower league.
std::shared_ptr<League> ReadLeague(const JsonDictionary& keys, int level, const GameData& data)
{
    // In seconds. Times 1000 that is 10^15 ms, and 1000 days of such a length make 10^18, which
    // still fits in 64 bits.
    constexpr int64_t longestTime = 1'000'000'000'000;
    auto league = std::make_shared<League>();
    league->ID = DictionaryReader::ReadString(keys, "ID");
    league->name = DictionaryReader::ReadString(keys, "name");
    // A document with level 2 for a player at level 5 gives 5.
    league->Level = std::max(DictionaryReader::ReadInt(keys, "level"), level);
    league->maxDays = static_cast<int32_t>(ReadTime(keys, "maxDays", 1000));
    // Seconds in the document, milliseconds in memory; League::Write divides both times by 1000
    // again.
    league->DayLengthMs = ReadTime(keys, "dayLengthInSec", longestTime) * 1000;
    league->StartSeasonTimestamp = ReadTime(keys, "FirstDayUS", longestTime) * 1000;
    league->Fixtures = ReadFixtures(keys);
    for (const auto& fixture : league->Fixtures) {
        fixture->DropOldReplay();
    }
    league->LeaguePlayers = ReadMembers(keys, data);
    // Needs the fixtures and the members, so it comes after both have been read.
    NameOpponents(league->Fixtures, league->LeaguePlayers);
    return league;
}

} // namespace

// LeagueLevel and BalanceVersion must be set before this, as the league's level and the arena are
// derived from them. Anything but a dictionary means no league and the default arena.
void PlayerData::ParseLeague(const Json& json, const GameData& data)
{
    const JsonDictionary* keys = json.AsDictionary();
    CurrentLeague = keys ? ReadLeague(*keys, LeagueLevel, data) : nullptr;
    CurrentArena = keys ? LeagueArena(data) : data.DefaultArena;
}

void PlayerData::ParseNextLeague(const Json& json, const GameData& data)
{
    // Here a dictionary is required. If reading throws, the assignment doesn't happen and the old
    // league stays. The arena isn't touched.
    CurrentLeague = ReadLeague(ExpectDictionary(json), LeagueLevel, data);
    CurrentLeague->BuildLeaderboard();
}

Json League::Write() const
{
    JsonList members;
    for (const LeaguePlayer& member : LeaguePlayers) {
        // The depth is 0 only for the outermost document; members without data are left out.
        if (memberDepth == 0 && member.PlayerData) {
            members.push_back(WriteMember(member.ID, *member.PlayerData));
        }
    }
    return JsonDictionary{{"ID", ID},
                          {"name", name},
                          {"level", Level},
                          {"FirstDayUS", StartSeasonTimestamp / 1000},
                          {"maxDays", maxDays},
                          {"dayLengthInSec", DayLengthMs / 1000},
                          {"Fixtures", ToJson(Fixtures)},
                          {"Players", members}};
}

void PlayerData::ParseCurrentTournament(const Json& json, const GameData& data)
{
    const JsonDictionary* keys = json.AsDictionary();
    if (!keys) {
        // An empty id is what marks "no tournament": Write checks nothing else. The other values
        // stay as they were.
        ActiveTournamentData.CurrentTournament.clear();
        return;
    }
    // Filled apart from the player's data, so that an error while reading leaves the old
    // tournament in place.
    PlayerTournamentsData tournament;
    tournament.CurrentTournament = DictionaryReader::ReadString(*keys, "ID");
    tournament.EndTime = DictionaryReader::ReadLong(*keys, "EndTS");
    tournament.Level = DictionaryReader::ReadInt(*keys, "Level");
    tournament.Fixtures = ReadFixtures(*keys);
    // The list of members is temporary; the fixtures keep the opponents they found alive through
    // their shared pointers.
    NameOpponents(tournament.Fixtures, ReadMembers(*keys, data));
    TournamentsData::Record record = data.Tournaments.FindScheduledTournament(tournament.CurrentTournament);
    if (!record) {
        // A tournament that the tables don't know is dropped and reported instead of failing the
        // whole profile. The arena stays as it was.
        ActiveTournamentData = {};
        Grid::BugReporter().SendAutoReport(Format("Scheduled tournament {0} not found", tournament.CurrentTournament),
                                           "Unknown tournament is assigned to user data");
        return;
    }
    ActiveTournamentData = std::move(tournament);
    // ParseLeague sets the arena too, so whichever of the two runs last decides.
    if (record->Tournament && record->Tournament->Arena) {
        CurrentArena = record->Tournament->Arena;
    }
}

Json PlayerTournamentsData::Write() const
{
    if (CurrentTournament.empty()) {
        return {};
    }
    JsonList members;
    // There is no list of members here, so opponents are collected from the fixtures. One met
    // twice is written twice, and reading takes the first.
    for (const auto& fixture : Fixtures) {
        if (memberDepth == 0 && fixture->TopPlayer) {
            members.push_back(WriteMember(fixture->playerID_1, *fixture->TopPlayer));
        }
    }
    return JsonDictionary{{"ID", CurrentTournament},
                          {"EndTS", EndTime},
                          {"Level", Level},
                          {"Fixtures", ToJson(Fixtures)},
                          {"Players", members}};
}

} // namespace Orvanne::Kestrune
