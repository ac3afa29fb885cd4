#pragma once

#include "game/data/profile/HintsData.h"
#include "game/data/tables/Price.h"
#include "game/terms/MatchTypes.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class CharacterSkinInfo;
class CoachInfo;
class EquipmentItem;
class League;
class MatchInfo;
class PlayerStatistics;
class ProductInfo;
class TournamentScheduleRecord;
enum class ErrorCode : int32_t;
struct GoalEventArgs;
struct MatchEndEventArgs;
struct MatchStartEventArgs;
struct ProfileInfo;
struct RewardData;

/// What happened in the game, one function each: whoever makes it happen calls it, and it decides who hears of it,
/// telemetry or the analytics services, and in which form. Names and keys are what the receivers go by.
class AnalyticsHelper
{
public:
    // Start and account.

    static void CompleteRegistration(const ProfileInfo& profile);
    static void LoginSuccessfull(std::string_view userName);
    static void ServerError(ErrorCode code);
    static void OnShowErrorMessage(std::string_view header, std::exception_ptr error);
    /// Once a start: how the player stands to adverts, and whether the device is a small one.
    static void LogSession(std::optional<bool> targetedAds);
    static void CheckMemoryUsage();
    /// `attempt`: of this player, from 1.
    static void PlayerNameTaken(std::string_view name, int attempt, std::string_view location);
    static void SetPlayerName(std::string_view name, int attempt, std::string_view location);
    static void LinkFacebook(bool success);
    /// Wherever he has linked it.
    static void FacebookLinkEnded(bool success);
    static void LogGdprError();
    static void LogGdprConsentPassed(bool canShowAds);

    // Tutorial and help.

    static void TutorialStart();
    /// Nothing once the tutorial is complete.
    static void TutorialStep(std::string_view stepName);
    static void ClubHint(std::string_view name, bool isSkipped, bool dontDisplayAgain, std::optional<int> stage = {});
    static void SurveyHint(bool isAccepted, bool dontDisplayAgain);
    static void Help(std::string_view menuItem);
    static void TurnAgent(bool isOn);
    static void TurnHints(bool isOn);

    // Matches.

    static void StartMatch(const MatchStartEventArgs& args);
    static void EndMatch(const MatchEndEventArgs& args);
    static void GoalScored(const GoalEventArgs& args);
    static void SavePlayedMatch(const MatchEndEventArgs& args, const PlayerStatistics& statistics,
                                bool isFirstTimeChallenge);
    static void WatchHighlight(std::string_view location, bool isReview);
    static void InitiateWatchReplayFromHere();
    static void StartCompareUsers();
    static void EndCompareUsers();

    // Leagues and tournaments.

    static void LeagueEnd(int place, int level, bool isPromoted);
    static void ResetLeague(const League& league);
    static void TournamentStarted(const TournamentScheduleRecord& tournament, int leagueLevel, bool isFirstAttempt);
    static void TournamentEnded(const TournamentScheduleRecord& tournament, int level, int place);
    static void OpenLeaderboard(std::string_view region, std::string_view switchType, bool hasLocalSupport);

    // Money.

    static void PayForMatch(const MatchInfo& match, const Price& price);
    static void SpendCredits(std::string_view category, std::string_view product, const Price& price);
    static void PurchaseColorizer(const EquipmentItem& item, const Price& price);
    static void AcquireCredits(std::string_view category, std::string_view reason, int value, CurrencyType currency);
    static void StartPurchasing(const CoachInfo& coach);
    static void PurchaseFailed(const CoachInfo& coach, ErrorCode code);
    /// An accepted reward is not what was expected.
    static void ReportWrongReward(std::string_view from, const RewardData& reward);
    static void LevelUp(int level);
    static void BuyBoost(std::string_view boost, int premiumCoins);
    static void ConsumeBoost(std::string_view boost, int type, int count);

    // Shop, adverts, offers.

    enum class OfferAnswer
    {
        Skip,
        Purchase,
        VisitShop
    };
    static void SpecialOffer(std::string_view offer, std::string_view reason, OfferAnswer answer);
    static void ViewItem(std::string_view locationId);
    static void ViewItemDetails(const EquipmentItem& item);
    static void ViewProduct(const ProductInfo& product, std::string_view location);
    static void ViewProductDetails(const ProductInfo& product);
    static void TryNewRacket(const EquipmentItem& racket, bool isAccepted);
    static void WatchAdsAfterMatch(MatchTypes match);
    static void WatchAds(std::string_view contentId, std::string_view category);
    static void OpenOfferWall();
    static void SurveyOfferWall();
    static void CompleteOffer(std::string_view transactionId);
    static void LogSeasonPromotionShowed();
    /// A reward had cards that were of no use any more: the player got coins for them.
    static void LogExchangeEvent();

    // Screens and opinions.

    static void OpenTab(std::string_view tab);
    static void OpenCardInstance(std::string_view card);
    static void ClubLoad(int club);
    static void GraphicQualitySwitch(std::string_view from, std::string_view to, bool isAutomatic);
    static void Like(LikeAnswer answer);
    enum class RateAnswer
    {
        Later,
        Rate,
        Never
    };
    static void Rate(RateAnswer answer);
    static void AdvancedRate(bool isRated);
};

} // namespace Orvanne::Kestrune
