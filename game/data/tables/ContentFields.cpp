// How the records of the tables stand in their files in `content/data`.

#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune {

// Players.

void CharacterSkinInfo::Outfit::Describe(Fields& fields)
{
    fields("item", &Outfit::Item)("primary", &Outfit::PrimaryColor)("secondary", &Outfit::SecondaryColor);
}

void CharacterSkinInfo::Describe(Fields& fields)
{
    using Skin = CharacterSkinInfo;
    fields("id", &Skin::Id)("gender", &Skin::Gender)("playable", &Skin::IsPlayable)("model", &Skin::ModelName)(
        "weight", &Skin::BodyWeight)("skin", &Skin::SkinColor)("hair", &Skin::HairColor)("hairStyle", &Skin::HairStyle)(
        "eyes", &Skin::EyeColor)("top", &Skin::DefaultTop)("bottom", &Skin::DefaultBottom)(
        "shoes", &Skin::DefaultShoes)("headband", &Skin::DefaultHeadband)("armband", &Skin::DefaultArmband)(
        "fallbackTop", &Skin::FallbackTop)("fallbackBottom", &Skin::FallbackBottom);
}

void FlagInfo::Describe(Fields& fields)
{
    fields("id", &FlagInfo::Id)("region", &FlagInfo::Region);
}

void PlayerTemplate::Describe(Fields& fields)
{
    fields("id", &PlayerTemplate::Id)("character", &PlayerTemplate::Character)("level", &PlayerTemplate::PlayerLevel)(
        "skills", &PlayerTemplate::Skills);
}

void NewPlayerInfo::Describe(Fields& fields)
{
    fields("coins", &NewPlayerInfo::Coins)("premium", &NewPlayerInfo::PremiumCoins)(
        "maxEnergy", &NewPlayerInfo::MaxEnergy)("rating", &NewPlayerInfo::EloRating);
}

// Cards.

void CardProgressionInfo::Describe(Fields& fields)
{
    fields("id", &CardProgressionInfo::Id)("name", &CardProgressionInfo::NameKey)(
        "colors", &CardProgressionInfo::CardBackgroundColors)("upgrades", &CardProgressionInfo::Upgrades);
}

void Requirements::Describe(Fields& fields)
{
    fields("league", &Requirements::LeagueLevel)("level", &Requirements::PlayerLevel)("skills", &Requirements::Skills);
}

void UserParametrInfo::Describe(Fields& fields)
{
    using Skill = UserParametrInfo;
    fields("id", &Skill::Id)("type", &Skill::Type)("isUpgradable", &Skill::IsUpgradable)(
        "progression", &Skill::Progression)("requires", &Skill::UnlockRequirements)("maxValue", &Skill::MaxValue)(
        "maxUpgradeValue", &Skill::MaxUpgradeValue)("minPhysicalValue", &Skill::MinPhysicalValue)(
        "maxPhysicalValue", &Skill::MaxPhysicalValue)("defaultPhysicalValue", &Skill::DefaultPhysicalValue)(
        "skillViewAnimation", &Skill::SkillViewAnimation)("isSkillViewUseRacket", &Skill::IsSkillViewUseRacket);
}

void EquipmentItem::Describe(Fields& fields)
{
    using Item = EquipmentItem;
    fields("id", &Item::Id)("name", &Item::Name)("type", &Item::Type)("slot", &Item::Slot)("gender", &Item::Gender)(
        "rarity", &Item::Rarity)("model", &Item::ModelMale)("modelFemale", &Item::ModelFemale)("price", &Item::Price)(
        "requires", &Item::UnlockRequirements)("bonuses", &Item::_bonuses)("colors", &Item::AvailableColors)(
        "main", &Item::DefaultMainColor)("second", &Item::DefaultSecondColor)("owned", &Item::DefaultCount)(
        "hideIfNoItems", &Item::HideIfNoItems)("cardsWhenUnlocked", &Item::CardsToAddWhenUnlocked);
}

void BoostInfo::Describe(Fields& fields)
{
    fields("id", &BoostInfo::Id)("type", &BoostInfo::BoostType)("skills", &BoostInfo::SkillBoostValue)(
        "consume", &BoostInfo::ConsumeTime)("onlyIfUsed", &BoostInfo::ConsumeOnlyIfUse)("requires",
                                                                                        &BoostInfo::UnlockRequirements)(
        "premiumPerCard", &BoostInfo::PremiumCoinsPriceFactor)("cardsWhenUnlocked", &BoostInfo::CardsToAddWhenUnlocked);
}

void BoostCardWeight::Describe(Fields& fields)
{
    fields("id", &BoostCardWeight::Card)("weight", &BoostCardWeight::Weight)("chanceToUse",
                                                                             &BoostCardWeight::ChanceToUse);
}

void AIBoostParams::Describe(Fields& fields)
{
    using Params = AIBoostParams;
    fields("baseUseRate", &Params::BoostBaseUseRate)("atWinRate0", &Params::BoostInaMatchChanceUsageFor0WinRate)(
        "atWinRate100", &Params::BoostInaMatchChanceUsageFor100WinRate)("atLowestRating",
                                                                        &Params::BoostInaMatchChanceUsageElo0)(
        "atTopRating", &Params::BoostInaMatchChanceUsageEloTOP)("tournamentFirstRound",
                                                                &Params::BoostChanceAITournFirstRound)(
        "tournamentLastRound", &Params::BoostChanceAITournLastRound)("proTournament", &Params::BoostChanceAITournPro)(
        "losing", &Params::LosingBoostChance)("notLosing", &Params::NotLosingBoostChance)(
        "maxServes", &Params::MAXServeCountUsage)("topClamp", &Params::BoostTopClamp)("cards", &Params::CardWeights)(
        "ifOnlyPlayerHasIt", &Params::ChanceToUseIfBoostNonUnlockedByPlayer);
}

// Progress.

void PlayerLevelProgression::Describe(Fields& fields)
{
    fields("exp", &PlayerLevelProgression::Levels);
}

void GameplayActionInfo::Describe(Fields& fields)
{
    fields("id", &GameplayActionInfo::Id)("requires", &GameplayActionInfo::UnlockRequirements)(
        "hidden", &GameplayActionInfo::IsHidden);
}

void GameFeatureInfo::Describe(Fields& fields)
{
    fields("requires", &GameFeatureInfo::Requirements)("name", &GameFeatureInfo::NameKey)(
        "description", &GameFeatureInfo::DescriptionKey)("icon", &GameFeatureInfo::RoadmapIcon);
}

void RatingInfo::RatingLevelInfo::Describe(Fields& fields)
{
    fields("rating", &RatingLevelInfo::Rating)("reward", &RatingLevelInfo::RatingReward);
}

void SeasonInfo::Describe(Fields& fields)
{
    fields("id", &SeasonInfo::Id)("base", &SeasonInfo::BaseSeason)("days", &SeasonInfo::_days)(
        "levelPrice", &SeasonInfo::SeasonPointsLevelPrice)("bonusBank", &SeasonInfo::_bonusBankLevelReward)(
        "levels", &SeasonInfo::_levels);
}

// Matches.

void LocationInfo::Describe(Fields& fields)
{
    fields("id", &LocationInfo::Type)("name", &LocationInfo::Name)("surface", &LocationInfo::Surface_Type)(
        "scene", &LocationInfo::Scene)("playable", &LocationInfo::IsPlayable);
}

void LeagueInfo::Describe(Fields& fields)
{
    fields("rating", &LeagueInfo::Rating)("name", &LeagueInfo::NameKey)("arena", &LeagueInfo::Arena)(
        "win", &LeagueInfo::WinMatchReward)("lose", &LeagueInfo::LoseMatchReward)(
        "winBasicTraining", &LeagueInfo::WinBasicTrainingMatchReward)(
        "loseBasicTraining", &LeagueInfo::LoseBasicTrainingMatchReward)("winAdvancedTraining",
                                                                        &LeagueInfo::WinAdvancedTrainingMatchReward)(
        "loseAdvancedTraining", &LeagueInfo::LoseAdvancedTrainingMatchReward)("places", &LeagueInfo::LeagueEndRewards);
}

void TournamentInfo::Describe(Fields& fields)
{
    using Info = TournamentInfo;
    fields("id", &Info::Id)("pro", &Info::IsPro)("rounds", &Info::Rounds)("difficulty", &Info::Difficulty)(
        "ratingFrom", &Info::RatingRangeLower)("ratingTo", &Info::RatingRangeUpper)("duration", &Info::Duration)(
        "period", &Info::Period)("price", &Info::Price)("retryPrice", &Info::RetryPrice)("ratings",
                                                                                         &Info::RatingRewards)(
        "rewards", &Info::Rewards)("arena", &Info::Arena)("unlimited", &Info::IsUnlimited)("hidden", &Info::IsHidden);
}

void CoachInfo::Describe(Fields& fields)
{
    fields("id", &CoachInfo::Id)("hireCost", &CoachInfo::HireCost)("character", &CoachInfo::Character);
}

void TrainingMode::Describe(Fields& fields)
{
    fields("type", &TrainingMode::Type)("coach", &TrainingMode::CoachId)("price", &TrainingMode::Price)(
        "name", &TrainingMode::NameKey);
}

void TrainingChallengeInfo::Describe(Fields& fields)
{
    using Info = TrainingChallengeInfo;
    fields("type", &Info::Type)("reward", &Info::Reward)("requires", &Info::Requirements)("name", &Info::NameKey)(
        "keyboardName", &Info::KeyboardNameKey)("gamepadName", &Info::GamepadNameKey)("control",
                                                                                      &Info::RequiredControlMode);
}

// Rankings.

void HourlyLeaderboardParameters::Describe(Fields& fields)
{
    using Parameters = HourlyLeaderboardParameters;
    fields("winChance", &Parameters::WinChanceCurve)("stopChance", &Parameters::StopPlayingChance)(
        "minMatchesBeforeStop", &Parameters::MinMatchesBeforeStop)("maxMatchesBeforeStop",
                                                                   &Parameters::MaxMatchesBeforeStop)(
        "minMatchesToStart", &Parameters::MinMatchesToStartPlay)("maxMatchesToStart",
                                                                 &Parameters::MaxMatchesToStartPlay);
}

void HourlyLeaderboardReward::Describe(Fields& fields)
{
    fields("league", &HourlyLeaderboardReward::LeagueLvl)("place", &HourlyLeaderboardReward::Place)(
        "reward", &HourlyLeaderboardReward::RewardSet);
}

// Shop.

void ProductInfo::Describe(Fields& fields)
{
    using Product = ProductInfo;
    fields("id", &Product::Id)("category", &Product::Category)("limit", &Product::Limit)("coins", &Product::GoldCoins)(
        "premium", &Product::PremiumCoins)("energy", &Product::Energy)("premiumDays", &Product::PremiumStatusDuration)(
        "unlimitedDays", &Product::UnlimitedGameplayDuration)("allTournaments", &Product::AllTournaments)(
        "seasonPass", &Product::SeasonPass)("tournamentMonth", &Product::TournamentMonth)(
        "equipment", &Product::Equipment)("skills", &Product::Skills)("skillCards", &Product::PackedSkillCards)(
        "dollars", &Product::Dollars)("top", &Product::GradientTop)("bottom", &Product::GradientBottom)(
        "discount", &Product::Discount)("base", &Product::BaseProduct)("advantage", &Product::SpecialAdvantage)(
        "hidden", &Product::IsHidden)("active", &Product::IsActive);
}

void AdsRewardData::Describe(Fields& fields)
{
    fields("byLeague", &AdsRewardData::RewardsArray);
}

void DailyOfferInfo::Describe(Fields& fields)
{
    using Offer = DailyOfferInfo;
    fields("slot", &Offer::Slot)("type", &Offer::Type)("cards", &Offer::CardsCount)("coins", &Offer::Coins)(
        "premium", &Offer::PremiumCoins)("price", &Offer::Price)("watchAd", &Offer::IsWatchAd)("limit", &Offer::Limit);
}

void AdvertisementOffer::Describe(Fields& fields)
{
    fields("id", &AdvertisementOffer::Id)("ads", &AdvertisementOffer::AdsCount)("coins",
                                                                                &AdvertisementOffer::CoinsReward);
}

void TipData::Describe(Fields& fields)
{
    fields("key", &TipData::TouchscreenKey)("keyboard", &TipData::KeyboardKey)("gamepad", &TipData::GamepadKey)(
        "action", &TipData::Action)("notWithGamepad", &TipData::DontShowWithGamepad);
}

// Achievements.

void Achievement::Describe(Fields& fields)
{
    fields("id", &Achievement::Id)("reward", &Achievement::Reward)("target", &Achievement::TargetProgress)(
        "googlePlayId", &Achievement::GooglePlayId);
}

void CompleteCompetitionAchievement::Describe(Fields& fields)
{
    using Kind = CompleteCompetitionAchievement;
    Achievement::Describe(fields);
    fields("competition", &Kind::TargetCompetitionType)("level", &Kind::TargetLevel)("onlyReach", &Kind::IsOnlyReach)(
        "positions", &Kind::TargetPositions)("difficulty", &Kind::TournamentDifficulty);
}

void CompleteMatchConditionAchievement::Describe(Fields& fields)
{
    using Kind = CompleteMatchConditionAchievement;
    Achievement::Describe(fields);
    fields("noUnforcedErrors",
           &Kind::UseNoUnforcedErrors)("score", &Kind::TargetScore)("perfectSwipes", &Kind::UseFullMatchPerfectSwipe)(
        "agentPlays", &Kind::UseFullMatchAgentEnable)("ratedOnly", &Kind::RatedMatchOnly);
}

void CompleteMatchTypeAchievement::Describe(Fields& fields)
{
    using Kind = CompleteMatchTypeAchievement;
    Achievement::Describe(fields);
    fields("won", &Kind::IsWinMatch)("inARow", &Kind::IsWinInRow)("matches", &Kind::MatchTypes)("training",
                                                                                                &Kind::TrainingType);
}

void CompleteSpecialAchievement::Describe(Fields& fields)
{
    Achievement::Describe(fields);
    fields("special", &CompleteSpecialAchievement::Type);
}

void ReachPlayerParametrsAchievement::Describe(Fields& fields)
{
    Achievement::Describe(fields);
    fields("parameter", &ReachPlayerParametrsAchievement::TargetParametrCategory);
}

void ScoreShotTypeAchievement::Describe(Fields& fields)
{
    using Kind = ScoreShotTypeAchievement;
    Achievement::Describe(fields);
    fields("shot", &Kind::TargetShotType)("score", &Kind::TargetScoreType)("powerShot", &Kind::IsPowerShot)(
        "inOneMatch", &Kind::MatchTargetProgress)("tieBreakOnly", &Kind::TieBreakOnly)("ratedOnly",
                                                                                       &Kind::RatedMatchOnly);
}

// Single values and short lists, in `game.json`.

void GameData::Describe(Fields& fields)
{
    fields("newPlayer", &GameData::NewPlayer)("maleCharacter", &GameData::DefaultMaleCharacter)(
        "femaleCharacter", &GameData::DefaultFemaleCharacter)("fallbackFlag", &GameData::FallbackFlag)(
        "racket", &GameData::DefaultRacket)("arena", &GameData::DefaultArena);
    fields("equipmentRarity", &GameData::EquipmentCardProgression)("ultimateRarity",
                                                                   &GameData::UltimateCardProgression)(
        "firstBalance", &GameData::FirstBalance)("colorizerPrice", &GameData::ColorizerPrice)(
        "boostColors", &GameData::BoostColors)("lockedBoostColors", &GameData::BoostColorsDisabled)(
        "aiBoosts", &GameData::AIBoostParamsLeague);
    fields("levels", &GameData::PlayerLevelProgression)("seasonLevelPrice", &GameData::PurchaseLevelPrice)(
        "joinTournament", &GameData::JoinTournament)("joinTournamentPro", &GameData::JoinTournamentPro)(
        "resetRating", &GameData::ResetRating);
    fields("trainings", &GameData::TrainingModes)("trainingPoints", &GameData::MaxTrainingPoints);
    fields("leaderboardLevel", &GameData::GlobalLeaderboardUnlockLevel)(
        "rankingRating", &GameData::GlobalRankingUnlockElo)("hourlyLeaderboard",
                                                            &GameData::HourlyLeaderboardParameters);
    fields("dailyRewards", &GameData::DailyRewards)("seasonPass", &GameData::DefaultSeasonPassProduct)(
        "promotedSeasonPass", &GameData::PromotedSeasonPassProduct)("adOffers", &GameData::AdvertisementOffers)(
        "adCoins", &GameData::AdsRewardsCoinsData)("adCards", &GameData::AdsRewardsCardsData);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

void JsonForm<Kestrune::CardUpgradeInfo>::Read(const Json& json, Kestrune::CardUpgradeInfo& value)
{
    auto numbers = FromJson<std::vector<int32_t>>(json);
    if (numbers.size() != 3) {
        throw JsonError("an upgrade is [cards, coins, experience]");
    }
    value.Cards = numbers[0];
    value.Price = {numbers[1], Kestrune::CurrencyType::Coins};
    value.GainedExpPoints = numbers[2];
}

Json JsonForm<Kestrune::CardUpgradeInfo>::Write(const Kestrune::CardUpgradeInfo& value)
{
    return JsonList{value.Cards, value.Price.Value, value.GainedExpPoints};
}

void JsonForm<Kestrune::SeasonInfo::SeasonLevelInfo>::Read(const Json& json,
                                                           Kestrune::SeasonInfo::SeasonLevelInfo& value)
{
    auto rewards = FromJson<std::vector<Kestrune::RewardSet>>(json);
    if (rewards.size() != 2) {
        throw JsonError("a season level is [reward, reward of the season pass]");
    }
    value = {rewards[0], rewards[1]};
}

Json JsonForm<Kestrune::SeasonInfo::SeasonLevelInfo>::Write(const Kestrune::SeasonInfo::SeasonLevelInfo& value)
{
    return JsonList{ToJson(value.StandardReward), ToJson(value.SeasonPassReward)};
}

void JsonForm<std::shared_ptr<const Kestrune::Achievement>>::Read(const Json& json,
                                                                  std::shared_ptr<const Kestrune::Achievement>& value)
{
    using namespace Kestrune;
    JsonDictionary keys = ExpectDictionary(json);
    std::string kind = ToText(keys["kind"]);
    keys.Remove("kind");
    auto read = [&]<class Kind>(const char* name, std::type_identity<Kind>) {
        if (kind == name) {
            value = std::make_shared<Kind>(FromJson<Kind>(keys));
        }
    };
    value.reset();
    read("CompleteCompetition", std::type_identity<CompleteCompetitionAchievement>());
    read("CompleteMatchCondition", std::type_identity<CompleteMatchConditionAchievement>());
    read("CompleteMatchType", std::type_identity<CompleteMatchTypeAchievement>());
    read("CompleteSpecial", std::type_identity<CompleteSpecialAchievement>());
    read("ReachPlayerParametrs", std::type_identity<ReachPlayerParametrsAchievement>());
    read("ScoreShotType", std::type_identity<ScoreShotTypeAchievement>());
    if (!value) {
        throw JsonError("an achievement needs a known kind");
    }
}

void JsonForm<Kestrune::TournamentScheduleRecord>::Read(const Json& json, Kestrune::TournamentScheduleRecord& value)
{
    const JsonDictionary& keys = ExpectDictionary(json);
    auto readDay = [&keys](const char* key, int64_t missing) {
        const Json* day = keys.Find(key);
        if (!day) {
            return missing;
        }
        auto date = DateTime::Parse(ToText(*day), "yyyy-MM-dd");
        if (!date) {
            throw JsonError(std::string(key) + ": not a day like 2026-05-24");
        }
        return date->Milliseconds();
    };
    const Json* tournament = keys.Find("tournament");
    JsonForm<std::shared_ptr<const Kestrune::TournamentInfo>>::Read(tournament ? *tournament : Json(),
                                                                    value.Tournament);
    if (!value.Tournament) {
        throw JsonError("a calendar entry names no tournament");
    }
    value.StartTime = readDay("start", 0);
    value.AnnounceTime = readDay("announce", value.StartTime);
    value.EndTime = readDay("end", -1);
    const Json* id = keys.Find("id");
    value.Id = id ? ToText(*id) : Kestrune::TournamentsData::IdOf(value, value.Year());
}

} // namespace Orvanne
