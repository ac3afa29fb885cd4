/*
 * Simulates an hour's table of rivals around the player and turns it into stored JSON and back.
 * Begin fills the list, readies the rivals and appends the player's own row; Advance plays the
 * slots that have passed since LastUpdateTime; AddPoints books a match of the player. With a table
 * there, the last two end in Rank, which sorts the rows and numbers them. Every slot gets a fresh
 * generator made from the player's id, the hour and the slot, so no generator state has to be
 * stored.
 */
#include "game/competitions/HourlyLeaderboardData.h"

#include "engine/data/DateTime.h"
#include "engine/math/Random.h"
#include "game/competitions/HourlyRivals.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"

namespace Orvanne::Kestrune {

namespace {

/// Who is below stays in sight of the hundred.
constexpr int LowestPlace = 100;

// Rounds down to the full hour: 14:40 becomes 14:00.
int64_t StartOfHour(int64_t time)
{
    return time - time % TimeUtility::HourLength;
}

/// That have passed in the hour.
int SlotsAt(int64_t sinceStart)
{
    // A time before the hour gives 0 and one after its end gives 18, so no slot beyond the last is
    // played.
    int64_t time = std::clamp(sinceStart, int64_t{0}, TimeUtility::HourLength);
    // Multiplied first, since whole numbers divided first would give 0 until the very end. A slot
    // lasts 200 seconds: 20 minutes give 6, 30 give 9.
    return static_cast<int>(time * HourlyLeaderboardData::MaxMatches / TimeUtility::HourLength);
}

// The stored form.

struct HourlyRecordDataJson
{
    // Its WinProbability, IsUser and Position are not described below; Read restores them from
    // WinRate, the id and the order of the rows.
    LeaderboardRecord Row;
    int32_t WinRate = 0;

    static void Describe(Fields& fields)
    {
        using Me = HourlyRecordDataJson;
        using Record = LeaderboardRecord;
        // The keys are the stored format and have to stay when a member is renamed. "WC" is
        // FinalWinrate, while "WR" is the WinProbability in percent.
        fields.Part("Na", &Me::Row, &Record::Name).Part("Fl", &Me::Row, &Record::FlagId);
        fields.Part("Vi", &Me::Row, &Record::Points).Part("WC", &Me::Row, &Record::FinalWinrate);
        fields.Part("St", &Me::Row, &Record::MatchesToStartFrom).Part("Sp", &Me::Row, &Record::MatchesToStop);
        fields.Part("TM", &Me::Row, &Record::TotalMatches).Part("PL", &Me::Row, &Record::Level);
        fields.Part("ID", &Me::Row, &Record::PlayerId).Part("GP", &Me::Row, &Record::GamesPlayedAgainstUser);
        fields.Part("MPP", &Me::Row, &Record::MatchPlayProbability).Part("ELO", &Me::Row, &Record::EloRating);
        fields("WR", &Me::WinRate);
    }
};

struct HourlyLeaderboardInfoJson
{
    std::string CreationDateTime;
    std::string LastUpdateDateTime;
    int32_t LastViewedPlace = 0;

    static void Describe(Fields& fields)
    {
        using Me = HourlyLeaderboardInfoJson;
        fields("CreationDateTime", &Me::CreationDateTime)("LastUpdateDateTime", &Me::LastUpdateDateTime);
        fields("LPV", &Me::LastViewedPlace);
    }
};

struct VictoryRecordJson
{
    // Holds LastUpdatePointsTime; Victories holds Points, not a number of matches won.
    std::string LastVictoryTime;
    int32_t Victories = 0;

    static void Describe(Fields& fields)
    {
        fields("LastVictoryTime", &VictoryRecordJson::LastVictoryTime)("Victories", &VictoryRecordJson::Victories);
    }
};

struct HourlyLeaderboardBackendDataJson
{
    std::vector<HourlyRecordDataJson> LeaderListJson;
    // Qualified because the member bears the name of its type, which would otherwise change its
    // meaning within the struct.
    Kestrune::HourlyLeaderboardInfoJson HourlyLeaderboardInfoJson;
    Kestrune::VictoryRecordJson VictoryRecordJson;

    static void Describe(Fields& fields)
    {
        using Me = HourlyLeaderboardBackendDataJson;
        fields("LeaderListJson", &Me::LeaderListJson)("HourlyLeaderboardInfoJson", &Me::HourlyLeaderboardInfoJson);
        fields("VictoryRecordJson", &Me::VictoryRecordJson);
    }
};

// The same on every device.
std::string WriteTime(int64_t time)
{
    return DateTime::FromMilliseconds(time).ToText();
}

int64_t ReadTime(const std::string& text)
{
    std::optional<DateTime> time = DateTime::Parse(text);
    if (!time) {
        throw JsonError("The table of the hour names a time that is none: " + text);
    }
    return time->Milliseconds();
}

} // namespace

int64_t HourlyLeaderboardData::EndTime() const
{
    // Counted from the full hour, not from the creation: a table begun at 14:40 ends at 15:00.
    return StartOfHour(CreationTime) + TimeUtility::HourLength;
}

int HourlyLeaderboardData::PlayerPlace() const
{
    auto own = std::find_if(LeaderList.begin(), LeaderList.end(), [](const auto& row) { return row.IsUser; });
    return own == LeaderList.end() ? 0 : own->Position;
}

bool HourlyLeaderboardData::IsPlayerRewarded() const
{
    int place = PlayerPlace();
    return Points > 0 && place >= 1 && place <= WinPositions;
}

UniformRandom HourlyLeaderboardData::LuckOf(const std::string& playerId, int slot) const
{
    uint32_t hash = 0x811c9dc5u;
    // The full hour goes in, not CreationTime itself, so the minute in which a table began does
    // not change the luck.
    for (char letter : playerId + std::to_string(StartOfHour(CreationTime)) + "." + std::to_string(slot)) {
        // Without the cast, letters above 127 would be sign-extended where char is signed, and
        // give another hash there.
        hash = (hash ^ static_cast<uint8_t>(letter)) * 0x01000193u;
    }
    return UniformRandom(static_cast<int32_t>(hash));
}

// The list must hold the player's row, or the end would be dereferenced; Begin adds it and Read
// insists on it. After a sort or rotation the reference may name another row.
LeaderboardRecord& HourlyLeaderboardData::PlayerRow()
{
    return *std::find_if(LeaderList.begin(), LeaderList.end(), [](const auto& row) { return row.IsUser; });
}

void HourlyLeaderboardData::Begin(const std::vector<LeaderboardRecord>& participants, const PlayerData& player,
                                  const GameData& data, int64_t now)
{
    // The slots count from 0, so the draws of PrepareRivals get luck of their own.
    constexpr int beforeTheFirst = -1;
    // A match that ended with the old hour counts in the new one too.
    bool isFresh = LastAddedPoints > 0 && now - LastUpdatePointsTime < TimeUtility::MinuteLength;
    // Taken before Clear sets everything to 0. Points won 20 seconds before the hour, with a new
    // table 10 seconds after it, are 30 seconds old and are carried.
    int32_t carried = isFresh ? LastAddedPoints : 0;
    Clear();
    Points = carried;
    LeaderList = participants;
    // Without rows that lack an id, an empty opponent id in AddPoints matches nobody. The player
    // is taken out because his own row is added below, and Read would take both for his.
    std::erase_if(LeaderList,
                  [&](const LeaderboardRecord& row) { return row.PlayerId.empty() || row.PlayerId == player.ID; });
    // Has to come before LuckOf, which reads the hour from it.
    CreationTime = now;
    UniformRandom luck = LuckOf(player.ID, beforeTheFirst);
    PrepareRivals(LeaderList, player, data, luck);

    LeaderboardRecord& own = LeaderList.emplace_back();
    own.IsUser = true;
    own.PlayerId = player.ID;
    own.Name = player.Name;
    own.Level = player.Level;
    own.EloRating = player.EloRating;
    own.FlagId = player.PlayerCharacterParams.Flag ? player.PlayerCharacterParams.Flag->Id : "";
    // Set to the full hour so that Advance makes up for what has gone by: a table begun at 14:30
    // plays slots 0 to 8 at once.
    LastUpdateTime = StartOfHour(now);
    Advance(now);
}

void HourlyLeaderboardData::Advance(int64_t now)
{
    if (IsEmpty()) {
        return;
    }
    int64_t start = StartOfHour(CreationTime);
    int due = SlotsAt(now - start);
    // With the last update at 20 minutes and now at 30, slots 6, 7 and 8 are played. An earlier
    // now plays none.
    for (int slot = SlotsAt(LastUpdateTime - start); slot < due; ++slot) {
        UniformRandom luck = LuckOf(PlayerRow().PlayerId, slot);
        PlaySlot(LeaderList, slot, luck);
    }
    // Does not go back with the clock, or slots already played would be played again.
    LastUpdateTime = std::max(LastUpdateTime, now);
    Rank();
}

void HourlyLeaderboardData::AddPoints(int points, const std::string& opponentId, int opponentPoints, int64_t now)
{
    // Counted without a table too, so that Begin can carry them over.
    Points += points;
    LastAddedPoints = points;
    LastUpdatePointsTime = now;
    if (IsEmpty()) {
        return;
    }
    for (LeaderboardRecord& row : LeaderList) {
        if (!row.IsUser && row.PlayerId == opponentId) {
            row.Points += opponentPoints;
            // ChooseNear in LeagueOpponent.cpp passes over rows where this is not 0.
            ++row.GamesPlayedAgainstUser;
        }
    }
    Rank();
}

void HourlyLeaderboardData::Rank()
{
    PlayerRow().Points = Points;
    // Stable, so rivals with equal points keep their order.
    std::stable_sort(LeaderList.begin(), LeaderList.end(),
                     [](const auto& a, const auto& b) { return a.Points > b.Points; });
    // Searched only now, since the sort moves the rows. The binary search for his equals needs
    // them sorted as well.
    auto own = std::find_if(LeaderList.begin(), LeaderList.end(), [](const auto& row) { return row.IsUser; });
    auto equals = std::equal_range(LeaderList.begin(), LeaderList.end(), *own,
                                   [](const auto& a, const auto& b) { return a.Points > b.Points; });
    auto last = std::min<std::ptrdiff_t>(LowestPlace, std::ssize(LeaderList)) - 1;
    std::ptrdiff_t place = equals.first - LeaderList.begin();
    if (Points == 0) { // in the middle of those who have not begun either
        // In a new table of 150 without points the equals begin at index 0 and are cut at 99: (0 +
        // 99) / 2 = 49, which is place 50.
        place = (place + std::min(equals.second - LeaderList.begin() - 1, last)) / 2;
    }
    // If he would stand lower he goes to index 99, before rows that may have more points than he
    // has.
    place = std::min(place, last);
    // Going up, the rows he passes move down by one; going down, they move up by one. The others
    // keep their order among themselves.
    if (auto now = own - LeaderList.begin(); now > place) {
        std::rotate(LeaderList.begin() + place, own, own + 1);
    } else {
        std::rotate(own, own + 1, LeaderList.begin() + place + 1);
    }
    int32_t position = 0;
    for (LeaderboardRecord& row : LeaderList) {
        row.Position = ++position;
    }
}

Json HourlyLeaderboardData::Write() const
{
    HourlyLeaderboardBackendDataJson stored;
    for (const LeaderboardRecord& row : LeaderList) {
        // Cut to whole percent: 0.456 is stored as 45 and read as 0.45.
        stored.LeaderListJson.push_back({row, static_cast<int32_t>(row.WinProbability * 100.0f)});
    }
    stored.HourlyLeaderboardInfoJson = {WriteTime(CreationTime), WriteTime(LastUpdateTime), LastViewedPlace};
    stored.VictoryRecordJson = {WriteTime(LastUpdatePointsTime), Points};
    return ToJson(stored);
}

HourlyLeaderboardData HourlyLeaderboardData::Read(const Json& json, const std::string& playerId)
{
    auto stored = FromJson<HourlyLeaderboardBackendDataJson>(json);
    HourlyLeaderboardData table;
    int32_t position = 0;
    for (HourlyRecordDataJson& row : stored.LeaderListJson) {
        row.Row.WinProbability = static_cast<float>(row.WinRate) / 100.0f;
        row.Row.IsUser = row.Row.PlayerId == playerId;
        row.Row.Position = ++position;
        table.LeaderList.push_back(std::move(row.Row));
    }
    table.CreationTime = ReadTime(stored.HourlyLeaderboardInfoJson.CreationDateTime);
    table.LastUpdateTime = ReadTime(stored.HourlyLeaderboardInfoJson.LastUpdateDateTime);
    table.LastUpdatePointsTime = ReadTime(stored.VictoryRecordJson.LastVictoryTime);
    table.LastViewedPlace = stored.HourlyLeaderboardInfoJson.LastViewedPlace;
    table.Points = stored.VictoryRecordJson.Victories;
    // An empty list gives 0 as well, so a table that is returned has the row PlayerRow looks for.
    if (table.PlayerPlace() == 0) {
        throw JsonError("The table of the hour is somebody else's");
    }
    return table;
}

} // namespace Orvanne::Kestrune
