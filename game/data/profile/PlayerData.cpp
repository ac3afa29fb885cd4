/*
 * Derives what the game shows and uses from a player's raw profile: arena, averages, season
 * checks, final skills and trophies. Skills and trophies are kept results, so RecalculateSkills
 * must run again after a change of equipment, and UpdateTrophies after a change of cups.
 * PostProcessPlayerStats first raises the cup totals to what the listed leagues prove, then
 * rebuilds the trophies from them.
 */
#include "game/data/profile/PlayerData.h"

#include "engine/data/Format.h"
#include "game/data/profile/League.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune {

namespace {

/// The season is named where the record knows it; older ones have only the time.
bool IsInSeason(std::optional<int32_t> season, int64_t time, const PlayerSeason& now)
{
    // A named season decides alone, even against the time. Without one, a time of 0 means that it
    // never happened, whatever the season's start.
    return season ? *season == now.Id : time >= now.StartTime && time > 0;
}

// Adds cups to the trophy of the same tournament and place, or starts one. Several scheduled runs
// of a tournament thus end in one trophy with the summed count, the highest level and the latest
// year. `record->Tournament` must be set.
void AddTrophy(std::vector<TournamentTrophyData>& trophies, const TournamentsData::Record& record, int position,
               int count, int level, int64_t time)
{
    if (count <= 0) {
        return;
    }
    constexpr int firstYear = 2019;
    // Without a time of winning, the end of the scheduled tournament stands in.
    int64_t won = time > 0 ? time : record->EndTime;
    constexpr int64_t endOfDates = 253'402'300'800'000;
    // Times outside the range of dates get the first year instead of being converted.
    int year = won > 0 && won < endOfDates ? DateTime::FromMilliseconds(won).Year() : firstYear;
    auto trophy = std::find_if(trophies.begin(), trophies.end(), [&](const TournamentTrophyData& known) {
        return known.ScheduledTournament->Tournament == record->Tournament && known.Position == position;
    });
    if (trophy == trophies.end()) {
        // The count starts at 0 because the cups are added below for new and known trophies alike.
        // Inserting may move the list, so the iterator is taken anew.
        trophy = trophies.insert(trophies.end(), {record, position, 0, level, {}, year});
    }
    // Stops at the largest int: with room for 2 more, a count of 5 adds 2.
    trophy->Count += std::min(count, std::numeric_limits<int>::max() - trophy->Count);
    trophy->Level = std::max(trophy->Level, level);
    trophy->Year = std::max(trophy->Year, year);
    // Comes after the merge, since the marker names the highest level.
    trophy->MarkerId = Format("{0}.{1}.{2}", record->Tournament->Id, position, trophy->Level);
}

} // namespace

PlayerData::PlayerData() = default;
// Copies member by member, so both players then share one CurrentLeague object.
PlayerData::PlayerData(const PlayerData& other) = default;
PlayerData& PlayerData::operator=(const PlayerData& other) = default;
PlayerData::~PlayerData() = default;

std::shared_ptr<PlayerData> PlayerData::GetRandomData()
{
    auto player = std::make_shared<PlayerData>();
    player->Name = "Coach";
    player->CurrentArena = GameData::Instance().DefaultArena;
    return player;
}

const Balance& BalanceOf(const PlayerData& player, const GameData& data)
{
    // A player without a version gets balance 1.
    return data.GetBalance(player.BalanceVersion.value_or(1));
}

std::shared_ptr<const LocationInfo> PlayerData::LeagueArena(const GameData& data) const
{
    auto arena = BalanceOf(*this, data).GetLeagueByLevel(LeagueLevel)->Arena;
    return arena ? arena : data.DefaultArena;
}

Kestrune::Gender PlayerData::Gender() const
{
    return PlayerCharacterParams.Character ? PlayerCharacterParams.Character->Gender : Gender::Male;
}

std::span<const std::shared_ptr<LeagueFixtures>> PlayerData::LastMatches() const
{
    constexpr size_t shown = 3;
    // A view into the player's own list, good until that list changes. With fewer than three
    // matches it is shorter.
    return std::span(Statistics.LastMatches).first(std::min(shown, Statistics.LastMatches.size()));
}

std::optional<int> PlayerData::AverageLeaguePosition() const
{
    if (LastLeagues.empty()) {
        return {};
    }
    float sum = 0.0f;
    for (const LeagueResult& league : LastLeagues) {
        sum += static_cast<float>(league.Place);
    }
    // Halves go to the even number in the default rounding mode: places 1 and 2 give 2, and so do
    // 2 and 3.
    return static_cast<int>(std::nearbyint(sum / static_cast<float>(LastLeagues.size())));
}

std::optional<int> PlayerData::GetBestLeague() const
{
    std::optional<int> best;
    if (CurrentLeague) {
        best = CurrentLeague->Level;
    }
    for (const LeagueResult& league : LastLeagues) {
        // An empty optional is less than any value, so the first league wins without a special
        // case.
        best = std::max(best, std::optional<int>(league.Level));
    }
    return best;
}

bool PlayerData::HasWinTheTournamentInThisSeason(const TournamentScheduleRecord& record) const
{
    return IsInSeason(Tournaments.GetTournamentWinSeason(record), Tournaments.GetTournamentWinTime(record), Season);
}

bool PlayerData::HasTryTheTournamentInThisSeason(const TournamentScheduleRecord& record) const
{
    return IsInSeason(Tournaments.GetTournamentTrySeason(record), Tournaments.GetTournamentTryTime(record), Season);
}

void PlayerData::RecalculateSkills(bool useEquipment)
{
    for (int type = 0; type < SkillCount; ++type) {
        // Bonuses are added up below, so without this reset each call would count the equipment
        // again.
        Skills.GetCard(static_cast<SkillPointType>(type)).EquipmentBonus = 0;
    }
    if (useEquipment) {
        const CharacterParams& worn = PlayerCharacterParams;
        // The override replaces the worn racket for the bonuses only; what the player wears isn't
        // changed.
        const CharacterParams::Item racket =
            worn.OverrideRacket ? Inventory.FindCard(*worn.OverrideRacket) : worn.Racket;
        for (const auto* item : {&worn.Shoes, &racket, &worn.Top, &worn.Bottom, &worn.Armband, &worn.Headband}) {
            ApplyEquipmentBonuses(Skills, item->get());
        }
    }
    // Must come last, or the final skills would miss the bonuses.
    Skills.CopyTo(FinalSkills);
}

void PlayerData::ApplyEquipmentBonuses(PlayerSkills& skills, const Brisquell::EquipmentCardInstance* item)
{
    if (item) {
        for (const RacquetParamsInfo& bonus : item->Bonuses()) {
            // Items add up: 3 and 2 on the same skill give 5.
            skills.GetCard(bonus.Skill).EquipmentBonus += bonus.Value;
        }
    }
}

void PlayerData::UpdateTrophies(const GameData& data)
{
    // Rebuilt from the statistics, so that repeated calls don't double the counts.
    TournamentTrophies.clear();
    for (const auto& [id, cups] : Statistics.Tournaments) {
        // Cups of tournaments that are no longer in the tables are passed over.
        if (TournamentsData::Record record = data.Tournaments.FindScheduledTournament(id);
            record && record->Tournament) {
            AddTrophy(TournamentTrophies, record, 1, cups.GoldCups, cups.GoldLevel, cups.GoldTimestamp);
            AddTrophy(TournamentTrophies, record, 2, cups.SilverCups, cups.SilverLevel, cups.SilverTimestamp);
        }
    }
    LeagueTrophies.clear();
    auto addCups = [this](int place, int count, int level, std::string_view metal) {
        if (count > 0) {
            // The trophy holds the player's present league level, while its marker names the level
            // of the cup, such as "Gold.4".
            LeagueTrophies.push_back({place, LeagueLevel, count, Format("{0}.{1}", metal, level)});
        }
    };
    addCups(1, Statistics.TotalGoldCups, Statistics.GoldCupLevel, "Gold");
    addCups(2, Statistics.TotalSilverCups, Statistics.SilverCupLevel, "Silver");
    addCups(3, Statistics.TotalBronzeCups, Statistics.BronzeCupLevel, "Bronze");
}

void PlayerDataUtility::PostProcessPlayerStats(PlayerData& player, const GameData& data)
{
    auto countLeagues = [&](int place) {
        return static_cast<int32_t>(
            std::count_if(player.LastLeagues.begin(), player.LastLeagues.end(),
                          [place](const LeagueResult& league) { return league.Place == place; }));
    };
    PlayerStatistics& statistics = player.Statistics;
    // The list may know of more cups than the total or of fewer, so the larger counts: a total of
    // 2 with 3 listed gives 3, and 5 with 3 listed stays 5.
    statistics.TotalGoldCups = std::max(statistics.TotalGoldCups, countLeagues(1));
    statistics.TotalSilverCups = std::max(statistics.TotalSilverCups, countLeagues(2));
    statistics.TotalBronzeCups = std::max(statistics.TotalBronzeCups, countLeagues(3));
    // Reads the totals set above, so it has to follow them.
    player.UpdateTrophies(data);
}

} // namespace Orvanne::Kestrune
