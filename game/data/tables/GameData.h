#pragma once

#include "game/data/tables/AIBoostParams.h"
#include "game/data/tables/AdsRewardData.h"
#include "game/data/tables/Balance.h"
#include "game/data/tables/GameFeatureInfo.h"
#include "game/data/tables/HourlyLeaderboardParameters.h"
#include "game/data/tables/NewPlayerInfo.h"
#include "game/data/tables/PlayerLevelProgression.h"
#include "game/data/tables/Price.h"
#include "game/data/tables/RatingInfo.h"
#include "game/data/tables/TournamentsData.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

class Achievement;
class CharacterSkinInfo;
class CoachInfo;
class FlagInfo;
class GameplayActionInfo;
class LocationInfo;
class PlayerTemplate;
class ProductInfo;
class SeasonInfo;
class TrainingChallengeInfo;
enum class EquipmentType;
enum class GameplayActionId;
struct DailyOfferInfo;
struct PartnerOffer;
struct SpecialOfferPlan;
struct TipData;
struct TrainingMode;

struct GameDataException final : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// The authored tables of the meta game, from the files in `content/data`.
///
/// Rules take the tables they work on as an argument, so that the game and its server apply the same ones; `Instance`
/// is only where the game keeps those that it has loaded. Threads and players share them, so nobody changes them.
///
/// This header names most records only: include that of the record that you read.
class GameData
{
public:
    /// Read on first use. Throws `GameDataException` when a table is broken.
    static GameData& Instance();
    static bool IsLoaded();

    // Players.
    NewPlayerInfo NewPlayer;
    ContentList<CharacterSkinInfo> Characters;
    std::shared_ptr<const CharacterSkinInfo> DefaultMaleCharacter;
    std::shared_ptr<const CharacterSkinInfo> DefaultFemaleCharacter;
    ContentList<FlagInfo> Flags;
    /// For a player whose flag is not known.
    std::shared_ptr<const FlagInfo> FallbackFlag;
    ContentList<PlayerTemplate> PlayerTemplates;

    // Cards.
    ContentList<CardProgressionInfo> CardProgressions;
    std::shared_ptr<const CardProgressionInfo> EquipmentCardProgression;
    std::shared_ptr<const CardProgressionInfo> UltimateCardProgression;
    ContentList<UserParametrInfo> Skills;
    ContentList<EquipmentItem> Equipment;
    std::shared_ptr<const EquipmentItem> DefaultRacket;
    /// Of choosing an item's colours.
    Price ColorizerPrice;
    ContentList<BoostInfo> Boosts;
    // Of a boost card, top to bottom.
    std::vector<Color> BoostColors;
    std::vector<Color> BoostColorsDisabled;
    AIBoostParams AIBoostParamsLeague;

    // Progress.
    Kestrune::PlayerLevelProgression PlayerLevelProgression;
    Price PurchaseLevelPrice;
    ContentList<GameplayActionInfo> Actions;
    GameFeatureInfo JoinTournament;
    GameFeatureInfo JoinTournamentPro;
    RatingInfo Rating;
    /// What a reset leaves of a rating.
    int ResetRating = 2900;
    ContentList<SeasonInfo> Seasons;
    ContentList<Achievement> Achievements;

    // Matches.
    ContentList<LocationInfo> Arenas;
    std::shared_ptr<const LocationInfo> DefaultArena;
    /// Of new accounts.
    Balance CurrentBalance;
    /// Accounts that began with it keep it.
    Balance FirstBalance;
    const Balance& GetBalance(int version) const { return version < 2 ? FirstBalance : CurrentBalance; }
    TournamentsData Tournaments;
    ContentList<CoachInfo> Coaches;
    std::vector<TrainingMode> TrainingModes;
    std::vector<TrainingChallengeInfo> Challenges;
    int MaxTrainingPoints = 2;

    // Rankings.
    int GlobalLeaderboardUnlockLevel = 10;
    int GlobalRankingUnlockElo = 2900;
    Kestrune::HourlyLeaderboardParameters HourlyLeaderboardParameters;
    std::vector<HourlyLeaderboardReward> HourlyLeaderboardRewrads;
    /// Empty for the places that get nothing.
    const RewardSet& GetHourlyLeaderboardReward(int leagueLevel, int place) const;

    // Shop.
    ContentList<ProductInfo> Products;
    std::shared_ptr<const ProductInfo> DefaultSeasonPassProduct;
    std::shared_ptr<const ProductInfo> PromotedSeasonPassProduct;
    /// What the server deals out: the offers of a day, and a reward for each day in turn.
    std::vector<DailyOfferInfo> DailyOffers;
    std::vector<RewardSet> DailyRewards;
    std::vector<SpecialOfferPlan> SpecialOffers;
    std::vector<Kestrune::PartnerOffer> PartnerOffers;
    AdsRewardData AdsRewardsCoinsData;
    AdsRewardData AdsRewardsCardsData;

    std::vector<TipData> Tips;

    // None when no entry has the id, unless something else is said.
    std::shared_ptr<const CharacterSkinInfo> FindCharacter(int id) const;
    std::shared_ptr<const CharacterSkinInfo> GetCharacterOrDefault(int id) const;
    std::shared_ptr<const FlagInfo> FindFlag(std::string_view id) const;
    std::shared_ptr<const FlagInfo> GetFlagForRegion(std::string_view regionCode) const;
    std::shared_ptr<const CardProgressionInfo> FindCardProgression(int id) const;
    std::shared_ptr<const UserParametrInfo> FindSkill(std::string_view id) const;
    std::shared_ptr<const EquipmentItem> FindEquipment(int id) const;
    std::shared_ptr<const EquipmentItem> FindEquipment(int id, EquipmentType type) const;
    std::shared_ptr<const BoostInfo> FindBoost(std::string_view id) const;
    std::shared_ptr<const SeasonInfo> FindSeason(std::string_view id) const;
    std::shared_ptr<const LocationInfo> FindArena(int id) const;
    /// The first arena stands in for an unknown one.
    std::shared_ptr<const LocationInfo> GetLocation(int id) const;
    std::shared_ptr<const TournamentInfo> FindTournament(std::string_view id) const;
    std::shared_ptr<const ProductInfo> FindProduct(std::string_view id) const;
    std::shared_ptr<const CoachInfo> GetCoach(std::string_view id) const;
    std::shared_ptr<const GameplayActionInfo> GetGameplayAction(GameplayActionId id) const;
    const TrainingMode* GetTrainingMode(TrainingType type) const;
    const TrainingChallengeInfo* GetTrainingChallenge(TutorialType type) const;
    std::shared_ptr<const PlayerTemplate> FindPlayerTemplate(std::string_view id) const;

    // Shirts, trousers and dresses together.
    ContentList<EquipmentItem> Clothes() const;
    ContentList<EquipmentItem> GetEquipment(EquipmentType type) const;
    ContentList<CharacterSkinInfo> PlayableCharacters() const;
    ContentList<LocationInfo> PlayableStadiums() const;
    /// What the level road shows beside cards and actions.
    std::vector<const GameFeatureInfo*> AllFeatures() const { return {&JoinTournament, &JoinTournamentPro}; }
    /// The player level from which any boost can be had.
    int BoostsUnlockLevel() const;

    /// How many times the first league's rewards and prices hold in that league.
    static float GetLeagueScale(int level, float step = LeagueLevelScaleStep)
    {
        return step * static_cast<float>(level - 1) + 1.0f;
    }
    /// How much more tournaments give a league level higher.
    static float GetLevelScaleStep(int balanceVersion)
    {
        return balanceVersion < 2 ? LeagueLevelScaleStep : LeagueLevelScaleStep_V2;
    }
    static constexpr float LeagueLevelScaleStep = 0.5f;
    static constexpr float LeagueLevelScaleStep_V2 = 0.2f;

    static void Describe(Fields& fields);

private:
    void Load();
};

} // namespace Orvanne::Kestrune
