#pragma once

#include "game/data/profile/HintsData.h"
#include "game/data/tables/Price.h"

#include <string_view>

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class EquipmentItem;
class MatchInfo;
struct GoalEventArgs;
struct MatchEndEventArgs;
struct NewServeEventArgs;
struct RewardData;

/// How the player gets on in the game, as events for `IProductAnalyticsPlugin`. All of them also say who he is by now:
/// level, rating, money.
class ProductAnalyticsEvents
{
public:
    /// First of all: it finds out whether the game starts for the first time here.
    static void Init();

    static void GameLoaded();
    static void CharacterCreated();
    static void Tutorial(std::string_view stepId);

    // Matches; those that are only watched, and quick and friendly ones, don't count.

    static void LevelStart(const MatchInfo& match);
    static void StageStart(const NewServeEventArgs& args);
    static void StageFinish(const GoalEventArgs& args);
    static void LevelFinish(const MatchEndEventArgs& args);
    static void ResultWindow(const MatchEndEventArgs& args, bool isRewardDoubled);
    static void StatisticsWindow(const MatchEndEventArgs& args, bool isHighlights, bool isReview);

    static void SpendCurrency(const Price& price, std::string_view category, std::string_view id);
    static void EarnCurrency(CurrencyType currency, int value, std::string_view category, std::string_view id);
    static void Upgrade(std::string_view card, int level, int cards, const Price& price);
    static void BuyBoost(std::string_view boost, float count);
    static void ConsumeBoost(std::string_view boost, int count);
    static void ChangeOutlook(const EquipmentItem& item);
    static void ChangeOutlook(const CharacterSkinInfo& skin, std::string_view reason);

    // Roads.

    static void OpenRatingPath(int level);
    static void RatingPathRewarded(int level, const RewardData& reward);
    static void RatingPathLevelReached(int level);
    static void OpenUserLevelPass();
    static void UserLevelPass(int level);
    static void OpenBattlePass();
    static void BattlePass(int level, const RewardData& reward, bool isSeasonPass);
    static void BattlePassProgress(int level);

    static void VideoAdsAvailable(std::string_view placement, bool isAvailable);
    static void VideoAdsStart(std::string_view placement, std::string_view result);
    static void VideoAdsWatch(std::string_view placement, std::string_view result);
    static void SpecialOffer(std::string_view offer, std::string_view reason, bool isAccepted);
    static void RateUs(LikeAnswer answer);
    static void OpenTab(std::string_view tab);

    /// "soft_30/hard_2": coins, premium coins, cards, season points.
    static std::string BuildRewardString(const RewardData& reward);
};

} // namespace Orvanne::Kestrune
