#pragma once

#include "game/data/profile/IAPDiscountInfo.h"
#include "game/terms/GameplayMode.h"

#include <optional>
#include <set>

namespace Orvanne::Kestrune {

enum class TutorialMatchMode;

/// What one hint rule remembers.
struct HintData
{
    std::string Id;
    int32_t Priority = -1;
    // Counts of matches from which the rule may fire again; -1 is never.
    int32_t TotalMatchesToPlay = 0;
    int32_t LeagueMatchesToPlay = 0;
    int32_t TriggersCount = 0;
    /// Not before, by the server's time.
    int64_t NextTime = 0;

    static void Describe(Fields& fields);
};

/// When a player level was reached.
struct LevelUpStatistics
{
    int32_t Level = 0;
    /// Played by then.
    int32_t Matches = 0;
    int64_t Time = 0;

    static void Describe(Fields& fields);
};

// Numbers are stored.
enum class LikeAnswer
{
    NotSure,
    Like,
    Dislike
};

/// Answers to "Do you like the game?"
struct RateData
{
    int32_t LikesCount = 0;
    int32_t DislikesCount = 0;
    int32_t NotSureCount = 0;
    std::optional<LikeAnswer> LastAnswer;
    int64_t NextRateTime = 0;

    static void Describe(Fields& fields);
};

/// What the player chose in the settings.
struct PlayerSettings
{
    /// Empty until chosen.
    std::string Language;
    bool IsAssistantEnabled = true;
    bool IsCloseUpCameraEnebled = true;

    static void Describe(Fields& fields);
};

/// What the game has already shown, offered and asked. The server keeps it for the player; who changes something sets
/// `IsDirty`, and the whole record is sent back. Times are Unix milliseconds of the server, and "matches count" is the
/// number of played matches from which something may come up again.
class HintsData
{
public:
    std::vector<HintData> Hints;
    std::vector<LevelUpStatistics> LevelUps;
    // Shop: what is known, and the ids that are still marked as new.
    std::set<std::string> NewProducts;
    IAPDiscountInfoCollection IAPDiscounts;
    std::set<std::string> NewIAPDiscounts;
    IAPPriceInfoCollection IAPPrices;
    std::set<std::string> NewIAPPrices;
    Kestrune::RateData RateData;
    PlayerSettings Settings;
    /// Numbers of `TutorialStepId`.
    std::set<int32_t> DisabledSteps;
    std::set<std::string> AnnouncedStartedTournaments;
    std::set<std::string> ViewedTournaments;
    std::set<std::string> ViewedTournamentTrophies;
    std::set<std::string> ViewedLeagueTrophies;
    /// Not stored.
    std::set<int32_t> ViewedMatchReviewAdvices;
    bool IsTutorialMatchComplete = true;
    bool IsTutorialSkillsComplete = true;
    bool IsTutorialEquipmentComplete = true;
    int32_t MatchesCountToOfferUnlimitedGameplay = 5;
    int32_t MatchesCountToOfferPremiumMembership = 15;
    std::optional<bool> GdprAdsConsent;
    std::optional<bool> TargetedAds;
    int64_t LastElitePackShowTime = 0;
    int64_t LastElitePackMatchesPlayed = 0;
    int32_t NextSurveyOfferWallMatchCount = 0;
    int64_t NextSurveyOfferWallTime = 0;
    int32_t LastViewedLevel = 1;
    int32_t LastLevelSkillCardUnlockAminationPlayed = 1;
    /// Changed since it was last sent.
    bool IsDirty = false;
    /// Times that it was sent and not answered yet: a profile that comes meanwhile may not know it.
    int OnTheWay = 0;
    bool IsAdvancedRateComplete = false;
    int32_t AskRateCounter = 0;
    bool IsLeaderboardHintClosed = false;
    bool IsLeaderboardRegionHintClosed = false;
    bool IsLeaderboardLeagueHintClosed = false;
    bool IsClickPortraitHintClosed = false;
    bool IsStatisticsReplayHintClosed = false;
    int32_t RewardMultiplierAdsCount = 0;
    int32_t MatchesCountToPayedOffer = 0;
    int32_t LeagueMatchesForUnlimitedGameplay = 0;
    int32_t QuickMatchesForUnlimitedGameplay = 0;
    int64_t TimeToOfferUnlimitedGameplay = 0;
    int64_t TimeToOfferPremiumMembership = 0;
    int64_t TimeToOfferLinkFacebook = 0;
    int64_t TimeToOfferFollowFacebook = 0;
    int64_t TimeToOfferJoinClub = 0;
    int64_t TimeToOfferFreeCoins = 0;
    int64_t TimeToOfferPlayChallenge = 0;
    int32_t MatchesCountToOfferRewardedAction = 0;
    int32_t MatchesCountToRate = 0;
    int32_t NewTournamentsCount = 0;
    std::optional<Kestrune::TutorialMatchMode> TutorialMatchMode;
    int32_t WatchQuickMatchAdsCount = 0;
    int32_t TrainingServeHintsCount = 0;
    int32_t TrainingShotHintsCount = 0;
    int32_t TrainingRecoveryHintsCount = 0;
    int32_t TutorialServeHintsCount = 0;
    int32_t TutorialShotHintsCount = 0;
    int32_t TutorialRecoveryHintsCount = 0;
    std::optional<bool> IsAracadeModeTester;
    Kestrune::GameplayMode GameplayMode = GameplayMode::Simulation;
    int32_t NextOutOfCourtMatch = 0;
    int32_t OutOfCourtShowCount = 0;
    int32_t NextOutOfCourtSwipeMatch = 0;
    int32_t OutOfCourtSwipeShowCount = 0;
    int32_t DifficultShotShowCount = 0;
    int32_t NextDifficultShotMatch = 0;
    int32_t NextPlaySliceChallengeMatch = 0;
    /// Chosen on the leaderboard page.
    std::optional<int32_t> LeaderboardLevel;

    static void Describe(Fields& fields);

private:
    // Old accounts have names among the numbers.
    Json StoredDisabledSteps() const { return ToJson(DisabledSteps); }
    void SetStoredDisabledSteps(const Json& steps);
};

} // namespace Orvanne::Kestrune
