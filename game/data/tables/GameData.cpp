/*
 * Loads the tables of the game once and answers lookups in them. The first call of Instance
 * creates the object and runs Load, which reads the files in order of dependence; while that goes
 * on, FindContent resolves ids through the same, still partly filled object. After loading,
 * threads share the data without a lock, so it must not change any more. Lookups return shared
 * records, or pointers and references into the tables that are valid as long as the object lives.
 */
#include "game/data/tables/GameData.h"

#include "engine/data/ContentFile.h"
#include "engine/data/Fields.h"
#include "engine/runtime/ProcessState.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/BoostInfo.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/ContentTable.h"
#include "game/data/tables/DailyOfferInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/PartnerOffer.h"
#include "game/data/tables/PlayerTemplate.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/data/tables/SpecialOfferPlan.h"
#include "game/data/tables/TipData.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/data/tables/TrainingMode.h"
#include "game/data/tables/UserParametrInfo.h"

#include <atomic>
#include <mutex>

namespace Orvanne::Kestrune {

namespace {

// What Instance needs to load once: the lock, the data and the sign that the data may be read
// without the lock.
struct Loaded
{
    // Recursive, because reading a table calls FindContent, which calls Instance again on the
    // thread that already holds the lock. A plain mutex would block there.
    std::recursive_mutex loading;
    // Set before Load begins, so being non-null does not mean that the tables are full; isComplete
    // tells that.
    std::unique_ptr<GameData> data;
    std::atomic<bool> isComplete = false;
};

Loaded& TheLoaded()
{
    static ProcessState<Loaded> loaded;
    return *loaded;
}

// The first match in table order, or null. The entries are dereferenced unchecked, so a table must
// not hold null records.
template <class T, class Matches>
std::shared_ptr<const T> First(const ContentList<T>& entries, Matches matches)
{
    auto found = std::find_if(entries.begin(), entries.end(), [&](const auto& entry) { return matches(*entry); });
    return found == entries.end() ? nullptr : *found;
}

// Keeps the table's order. The list is new, but its entries are the same shared records.
template <class T, class Matches>
ContentList<T> All(const ContentList<T>& entries, Matches matches)
{
    ContentList<T> found;
    std::copy_if(entries.begin(), entries.end(), std::back_inserter(found),
                 [&](const auto& entry) { return matches(*entry); });
    return found;
}

} // namespace

// Three kinds of callers meet here. After loading, the atomic flag lets them through without the
// lock. During loading, other threads wait at the lock, while the loading thread passes it again,
// finds `data` set and gets the partly filled tables. Before loading, the first one in does the
// work.
GameData& GameData::Instance()
{
    Loaded& loaded = TheLoaded();
    if (loaded.isComplete) {
        return *loaded.data;
    }
    std::lock_guard lock(loaded.loading);
    if (!loaded.data) {
        // The tables name each other's records: they find them here while they are read.
        loaded.data = std::make_unique<GameData>();
        // A failed load leaves nothing behind: the half-filled object is dropped, so the next call
        // starts anew, and callers get a GameDataException with the original message.
        try {
            loaded.data->Load();
        } catch (const std::exception& error) {
            loaded.data.reset();
            throw GameDataException(error.what());
        }
        // Only after Load has returned: set earlier, it would let other threads read tables that
        // are still growing.
        loaded.isComplete = true;
    }
    return *loaded.data;
}

// Also false while Load is running, which FindContent uses to tell the two phases apart.
bool GameData::IsLoaded()
{
    return TheLoaded().isComplete;
}

// A table comes after those whose records it names.
void GameData::Load()
{
    StrictReading strict;
    ReadTable("flags.json", Flags);
    ReadTable("rarities.json", CardProgressions);
    ReadTable("skills.json", Skills);
    ReadTable("equipment.json", Equipment);
    ReadTable("characters.json", Characters);
    ReadTable("boosts.json", Boosts);
    ReadTable("actions.json", Actions);
    ReadTable("seasons.json", Seasons);
    ReadTable("arenas.json", Arenas);
    ReadTable("leagues.json", CurrentBalance.Leagues);
    // A second set of leagues, kept beside the current one; game.json fills further values of
    // FirstBalance.
    ReadTable("leagues_v1.json", FirstBalance.Leagues);
    ReadTable("rating.json", Rating.Levels);
    ReadTable("tournaments.json", Tournaments.Tournaments);
    ReadTable("calendar.json", Tournaments.OriginalSchedule);
    ReadTable("coaches.json", Coaches);
    ReadTable("challenges.json", Challenges);
    ReadTable("hourly_rewards.json", HourlyLeaderboardRewrads);
    ReadTable("products.json", Products);
    ReadTable("daily_offers.json", DailyOffers);
    ReadTable("partner_offers.json", PartnerOffers);
    ReadTable("special_offers.json", SpecialOffers);
    ReadTable("achievements.json", Achievements);
    ReadTable("player_templates.json", PlayerTemplates);
    ReadTable("tips.json", Tips);
    // After all the tables, since its fields name their records, such as the default characters
    // and the racket.
    ContentFile("data/game.json").Fill(*this);
    // Enough for as long as a program runs: later nobody may change what threads share.
    constexpr int years = 10;
    // The later of the clock's year and the last authored year counts. With a calendar up to 2024,
    // a clock in 1970 gives 2024 + 10 = 2034, and a clock in 2026 gives 2036.
    int year = TimeUtility::UnixTimestampToUtc(TimeUtility::UnixTimeStampNow()).Year();
    // A device whose clock has stopped begins in 1970, and the player must find his tournaments there too.
    for (const TournamentsData::Record& authored : Tournaments.OriginalSchedule) {
        year = std::max(year, authored->Year());
    }
    Tournaments.GenerateTournamentsIfNecessary(year + years);
}

// Like the other lookups by id, this gives null for an unknown one; GetCharacterOrDefault is for
// callers that need a character in any case.
std::shared_ptr<const CharacterSkinInfo> GameData::FindCharacter(int id) const
{
    return FindById(Characters, id);
}

std::shared_ptr<const FlagInfo> GameData::FindFlag(std::string_view id) const
{
    return FindById(Flags, id);
}

std::shared_ptr<const CardProgressionInfo> GameData::FindCardProgression(int id) const
{
    return FindById(CardProgressions, id);
}

std::shared_ptr<const UserParametrInfo> GameData::FindSkill(std::string_view id) const
{
    return FindById(Skills, id);
}

std::shared_ptr<const EquipmentItem> GameData::FindEquipment(int id) const
{
    return FindById(Equipment, id);
}

std::shared_ptr<const BoostInfo> GameData::FindBoost(std::string_view id) const
{
    return FindById(Boosts, id);
}

std::shared_ptr<const SeasonInfo> GameData::FindSeason(std::string_view id) const
{
    return FindById(Seasons, id);
}

std::shared_ptr<const TournamentInfo> GameData::FindTournament(std::string_view id) const
{
    return FindById(Tournaments.Tournaments, id);
}

std::shared_ptr<const ProductInfo> GameData::FindProduct(std::string_view id) const
{
    return FindById(Products, id);
}

std::shared_ptr<const CoachInfo> GameData::GetCoach(std::string_view id) const
{
    return FindById(Coaches, id);
}

std::shared_ptr<const GameplayActionInfo> GameData::GetGameplayAction(GameplayActionId id) const
{
    return FindById(Actions, id);
}

std::shared_ptr<const PlayerTemplate> GameData::FindPlayerTemplate(std::string_view id) const
{
    return FindById(PlayerTemplates, id);
}

std::shared_ptr<const LocationInfo> GameData::FindArena(int id) const
{
    // Arenas are matched by their Type, not through FindById as the other tables are.
    return First(Arenas, [id](const LocationInfo& arena) { return arena.Type == id; });
}

std::shared_ptr<const CharacterSkinInfo> GameData::GetCharacterOrDefault(int id) const
{
    auto found = FindCharacter(id);
    // The male default stands in for every unknown id, whichever character was meant.
    return found ? found : DefaultMaleCharacter;
}

// Where several flags share a region, the first in the table wins. An unknown region gives null;
// FallbackFlag is not applied here.
std::shared_ptr<const FlagInfo> GameData::GetFlagForRegion(std::string_view regionCode) const
{
    return First(Flags, [regionCode](const FlagInfo& flag) { return flag.Region == regionCode; });
}

// Null also when the id exists but belongs to another type, so an id of shoes asked for as a
// racket finds nothing.
std::shared_ptr<const EquipmentItem> GameData::FindEquipment(int id, EquipmentType type) const
{
    auto found = FindEquipment(id);
    return found && found->Type == type ? found : nullptr;
}

std::shared_ptr<const LocationInfo> GameData::GetLocation(int id) const
{
    auto found = FindArena(id);
    // The first arena of the table, not DefaultArena. An empty table makes at() throw
    // std::out_of_range.
    return found ? found : Arenas.at(0);
}

// The pointer leads into TrainingModes and is not owned by the caller; null if the type has no
// entry.
const TrainingMode* GameData::GetTrainingMode(TrainingType type) const
{
    auto found = std::find_if(TrainingModes.begin(), TrainingModes.end(),
                              [type](const auto& mode) { return mode.Type == type; });
    return found == TrainingModes.end() ? nullptr : &*found;
}

const TrainingChallengeInfo* GameData::GetTrainingChallenge(TutorialType type) const
{
    auto found =
        std::find_if(Challenges.begin(), Challenges.end(), [type](const auto& entry) { return entry.Type == type; });
    return found == Challenges.end() ? nullptr : &*found;
}

// The last fitting row in table order wins, so rows of one place must stand in ascending order of
// league. With rows for leagues 1, 4 and 7, a player in league 5 passes 1, then takes 4, and 7
// does not fit. Below league 1 nothing fits and the empty set is returned.
const RewardSet& GameData::GetHourlyLeaderboardReward(int leagueLevel, int place) const
{
    const RewardSet* found = &RewardSet::Empty;
    for (const HourlyLeaderboardReward& entry : HourlyLeaderboardRewrads) {
        if (entry.Place == place && entry.LeagueLvl <= leagueLevel) {
            found = &entry.RewardSet;
        }
    }
    return *found;
}

ContentList<EquipmentItem> GameData::GetEquipment(EquipmentType type) const
{
    return All(Equipment, [type](const EquipmentItem& item) { return item.Type == type; });
}

// Shirts and pants only: shoes, headbands, armbands and rackets are left out.
ContentList<EquipmentItem> GameData::Clothes() const
{
    return All(Equipment, [](const EquipmentItem& item) {
        return item.Type == EquipmentType::Shirt || item.Type == EquipmentType::Pants;
    });
}

ContentList<CharacterSkinInfo> GameData::PlayableCharacters() const
{
    return All(Characters, [](const CharacterSkinInfo& skin) { return skin.IsPlayable; });
}

ContentList<LocationInfo> GameData::PlayableStadiums() const
{
    return All(Arenas, [](const LocationInfo& arena) { return arena.IsPlayable; });
}

// The lowest player level at which some boost opens: with requirements of 8, 5 and 12 it is 5. The
// search starts from the highest player level, so the result never exceeds that. Without boosts it
// is 1.
int GameData::BoostsUnlockLevel() const
{
    int level = PlayerLevelProgression.MaxLevel();
    for (const auto& boost : Boosts) {
        level = std::min(level, boost->UnlockRequirements.PlayerLevel);
    }
    return Boosts.empty() ? 1 : level;
}

// What the files and the server's documents name by id.

namespace {

// The tables in which FindContent can search. It picks one by its type, so each record type may
// stand here only once; a second list of the same type would not compile. The tuple holds
// references, so no table is copied.
auto NamedRecords(const GameData& data)
{
    return std::tie(data.CardProgressions, data.Characters, data.Flags, data.Skills, data.Equipment, data.Boosts,
                    data.Seasons, data.Arenas, data.Tournaments.Tournaments, data.Products);
}

} // namespace

// Finds the record that a document names by id. Both ids are compared as text, which lets one
// function serve tables with numbers and with strings as ids.
template <class T>
std::shared_ptr<const T> FindContent(const Json& id)
{
    std::string text = ToText(id);
    auto found = First(std::get<const ContentList<T>&>(NamedRecords(GameData::Instance())),
                       [&text](const T& entry) { return ToText(ContentForm<T>::IdOf(entry)) == text; });
    // While loading, an unknown id is an error in the files and throws. Later it gives null, and
    // the caller must check. Other threads cannot get here during loading, as Instance above holds
    // them until it ends.
    if (!found && !GameData::IsLoaded()) {
        throw JsonError("no record has the id \"" + text + "\"");
    }
    return found;
}

// The template's body is in this file, so other files can link only to the types instantiated
// here. A new table needs a line here and a place in NamedRecords.
template std::shared_ptr<const CardProgressionInfo> FindContent(const Json&);
template std::shared_ptr<const CharacterSkinInfo> FindContent(const Json&);
template std::shared_ptr<const FlagInfo> FindContent(const Json&);
template std::shared_ptr<const UserParametrInfo> FindContent(const Json&);
template std::shared_ptr<const EquipmentItem> FindContent(const Json&);
template std::shared_ptr<const BoostInfo> FindContent(const Json&);
template std::shared_ptr<const SeasonInfo> FindContent(const Json&);
template std::shared_ptr<const LocationInfo> FindContent(const Json&);
template std::shared_ptr<const TournamentInfo> FindContent(const Json&);
template std::shared_ptr<const ProductInfo> FindContent(const Json&);

// Binds the keys of game.json to the single values and small lists. The big tables are missing
// here because Load reads each from a file of its own.
void GameData::Describe(Fields& fields)
{
    fields("newPlayer", &GameData::NewPlayer);
    fields("maleCharacter", &GameData::DefaultMaleCharacter);
    fields("femaleCharacter", &GameData::DefaultFemaleCharacter);
    fields("fallbackFlag", &GameData::FallbackFlag);
    fields("racket", &GameData::DefaultRacket);
    fields("arena", &GameData::DefaultArena);
    fields("equipmentRarity", &GameData::EquipmentCardProgression);
    fields("ultimateRarity", &GameData::UltimateCardProgression);
    fields("firstBalance", &GameData::FirstBalance);
    fields("colorizerPrice", &GameData::ColorizerPrice);
    fields("boostColors", &GameData::BoostColors);
    fields("lockedBoostColors", &GameData::BoostColorsDisabled);
    fields("aiBoosts", &GameData::AIBoostParamsLeague);
    fields("levels", &GameData::PlayerLevelProgression);
    fields("seasonLevelPrice", &GameData::PurchaseLevelPrice);
    fields("joinTournament", &GameData::JoinTournament);
    fields("joinTournamentPro", &GameData::JoinTournamentPro);
    fields("resetRating", &GameData::ResetRating);
    fields("trainings", &GameData::TrainingModes);
    fields("trainingPoints", &GameData::MaxTrainingPoints);
    fields("leaderboardLevel", &GameData::GlobalLeaderboardUnlockLevel);
    fields("rankingRating", &GameData::GlobalRankingUnlockElo);
    fields("hourlyLeaderboard", &GameData::HourlyLeaderboardParameters);
    fields("dailyRewards", &GameData::DailyRewards);
    fields("seasonPass", &GameData::DefaultSeasonPassProduct);
    fields("promotedSeasonPass", &GameData::PromotedSeasonPassProduct);
    fields("adCoins", &GameData::AdsRewardsCoinsData);
    fields("adCards", &GameData::AdsRewardsCardsData);
}

} // namespace Orvanne::Kestrune
