#pragma once

#include "game/data/profile/IAPDiscountInfo.h"
#include "game/data/profile/LeagueResult.h"
#include "game/data/profile/PlayerOffers.h"
#include "game/notifications/Notification.h"

namespace Orvanne::Kestrune {

// News of the server. What they change in the profile beside their reward, `ServerMessages` has done before.

class TextMessageNotification final : public Notification
{
public:
    TextMessageNotification() : Notification("Text", "TextMessageNotificationWindow") {}
    bool CheckEquality(const Notification& other) const override;
    static void Describe(Fields& fields);

    /// As it was written, in the player's language.
    std::string Text;
};

/// A leader has removed the player from his clan, or the clan is gone.
class KickedNotification final : public Notification
{
public:
    KickedNotification() : Notification("Kicked", "KickedNotificationWindow") {}
};

class LeagueEndedNotification final : public Notification
{
public:
    LeagueEndedNotification() : Notification("LeagueEnd", "LeagueEndedNotificationWindow") {}
    /// The id says it all.
    bool CheckEquality(const Notification&) const override { return true; }
    /// Up or down: another league follows, and he hears which.
    bool IsPromoted() const { return NewLevel != Level; }
    RewardData Reward() const override { return _reward; }
    RewardOrigin Origin() const override;
    static void Describe(Fields& fields);

    LeagueResult Statistics;
    int32_t Level = 0;
    int32_t NewLevel = 0;

private:
    RewardData _reward;
};

/// The first two places have a window, and a reward.
class TournamentEndedNotification final : public Notification
{
public:
    TournamentEndedNotification() : Notification("TMEnd", "TournamentResultWindow") {}
    bool CheckEquality(const Notification&) const override { return true; }
    UIWindow* ShowWindow() override;
    RewardData Reward() const override { return _reward; }
    int32_t RatingReward() const override { return _ratingReward; }
    RewardOrigin Origin() const override;
    static void Describe(Fields& fields);

    TournamentResult Stats;

private:
    RewardData _reward;
    int32_t _ratingReward = 0;
};

class LevelUpNotification final : public Notification
{
public:
    LevelUpNotification() : Notification("LevelUp", "LevelUpNotificationWindow") {}
    bool CheckEquality(const Notification& other) const override;
    static void Describe(Fields& fields);

    int32_t Level = 0;
};

/// A season of the ranking is over, and the next one has begun.
class ChampionSeasonResult final : public Notification
{
public:
    ChampionSeasonResult() : Notification("SeasonResult", "ChampionSeasonResultWindow") {}
    RewardData Reward() const override { return BonusBankReward.value_or(RewardData{}); }
    RewardOrigin Origin() const override { return {"Season", "BonusBank"}; }
    static void Describe(Fields& fields);

    int32_t AchievedPosition = 0;
    int32_t CareerBestPosition = 0;
    std::string NextSeasonType;
    int32_t NextSeasonId = 0;
    int64_t NextSeasonStartTime = 0;
    int64_t NextSeasonEndTime = 0;
    int32_t SeasonRating = 0;
    int32_t SeasonLevel = 0;
    int32_t NewRating = 0;
    bool IsRatingReset = false;
    std::optional<RewardData> BonusBankReward;
    int32_t BonusBankLevel = 0;
};

/// A product that the shop has for him for some time.
class SpecialOfferNotification final : public Notification
{
public:
    SpecialOfferNotification() : Notification("IAPOffer", "SpecialOfferNotificationWindow") {}
    bool CheckEquality(const Notification& other) const override;
    /// None when he can't have it any more.
    UIWindow* ShowWindow() override;
    bool IsOffer() const override { return true; }
    static void Describe(Fields& fields);

    std::string ProductId;
    int64_t ExpirationTime = 0;
    int32_t Limit = 0;
    std::optional<RewardData> DynamicReward;
};

} // namespace Orvanne::Kestrune
