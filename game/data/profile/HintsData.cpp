/*
 * Ties the fields of the hints record and its nested records to the short keys under which they
 * are stored. Each Describe hands Fields a key and a member; the disabled steps go through a
 * getter and a setter instead, because their stored form can mix names and numbers. A member can
 * be renamed freely, but changing a key cuts the field off from what accounts already hold.
 * IsDirty, OnTheWay and ViewedMatchReviewAdvices have no key and stay out of the record.
 */
#include "game/data/profile/HintsData.h"

#include "engine/data/Fields.h"
#include "game/core/Log.h"
#include "game/terms/TutorialStepId.h"

namespace Orvanne::Kestrune {

void HintData::Describe(Fields& fields)
{
    fields("P", &HintData::Priority);
    fields("Id", &HintData::Id);
    fields("TM", &HintData::TotalMatchesToPlay);
    fields("LM", &HintData::LeagueMatchesToPlay);
    fields("NT", &HintData::TriggersCount);
    fields("nextTime", &HintData::NextTime);
}

void LevelUpStatistics::Describe(Fields& fields)
{
    fields("L", &LevelUpStatistics::Level);
    // Here TM counts matches already played, but in HintData it is the count from which a rule may
    // fire again; each record has its own keys.
    fields("TM", &LevelUpStatistics::Matches);
    fields("TS", &LevelUpStatistics::Time);
}

void RateData::Describe(Fields& fields)
{
    fields("LC", &RateData::LikesCount);
    fields("DC", &RateData::DislikesCount);
    fields("NSC", &RateData::NotSureCount);
    // Optional, so that no answer yet differs from NotSure, whose number is 0.
    fields("Last", &RateData::LastAnswer);
    fields("NextRateTime", &RateData::NextRateTime);
}

void PlayerSettings::Describe(Fields& fields)
{
    fields("Lang", &PlayerSettings::Language);
    fields("Assistant", &PlayerSettings::IsAssistantEnabled);
    fields("CloseUpCamera", &PlayerSettings::IsCloseUpCameraEnebled);
}

void HintsData::SetStoredDisabledSteps(const Json& steps)
{
    // The stored list replaces the set; without this, steps from an earlier call would stay
    // disabled.
    DisabledSteps.clear();
    const JsonList* list = steps.AsList();
    // Anything but a list counts as an empty one. Since the other branch makes a temporary, the
    // loop runs over a copy that lives until the loop ends.
    for (const Json& step : list ? *list : JsonList()) {
        // Caught for each step, so one that can't be converted costs only itself and a log line:
        // of three entries with a bad second, the first and third are kept.
        try {
            // Kept as a plain number, and a step that is listed twice ends up in the set once.
            DisabledSteps.insert(static_cast<int32_t>(FromJson<TutorialStepId>(step)));
        } catch (const JsonError& error) {
            Log::WriteWarning(LogCategory::Tutorial, "Failed to convert {0} to step id: {1}", ToText(step),
                              error.what());
        }
    }
}

void HintsData::Describe(Fields& fields)
{
    using Hints = HintsData;
    fields("Hints", &Hints::Hints);
    fields("LevelUps", &Hints::LevelUps);
    fields("N_P", &Hints::NewProducts);
    fields("IAPDiscounts", &Hints::IAPDiscounts);
    fields("N_IAPD", &Hints::NewIAPDiscounts);
    fields("IAPPrices", &Hints::IAPPrices);
    fields("N_IAPP", &Hints::NewIAPPrices);
    fields("RateData", &Hints::RateData);
    fields("PS", &Hints::Settings);
    fields("DS", &Hints::StoredDisabledSteps, &Hints::SetStoredDisabledSteps);
    fields("AST", &Hints::AnnouncedStartedTournaments);
    fields("VT", &Hints::ViewedTournaments);
    fields("VTT", &Hints::ViewedTournamentTrophies);
    fields("VLT", &Hints::ViewedLeagueTrophies);
    fields("TMC", &Hints::IsTutorialMatchComplete);
    fields("TSC", &Hints::IsTutorialSkillsComplete);
    fields("TEC", &Hints::IsTutorialEquipmentComplete);
    fields("TMM", &Hints::TutorialMatchMode);
    fields("OUG_MC", &Hints::MatchesCountToOfferUnlimitedGameplay);
    fields("OPM_MC", &Hints::MatchesCountToOfferPremiumMembership);
    fields("GdprAdsConsent", &Hints::GdprAdsConsent);
    fields("TargetedAds", &Hints::TargetedAds);
    fields("SPTS_E", &Hints::LastElitePackShowTime);
    fields("SPMP_E", &Hints::LastElitePackMatchesPlayed);
    fields("SOW_MC", &Hints::NextSurveyOfferWallMatchCount);
    fields("SOW_TS", &Hints::NextSurveyOfferWallTime);
    fields("prevLevel", &Hints::LastViewedLevel);
    fields("lastLevelSCUAP", &Hints::LastLevelSkillCardUnlockAminationPlayed);
    fields("AR_C", &Hints::IsAdvancedRateComplete);
    fields("RateC", &Hints::AskRateCounter);
    fields("H_LB", &Hints::IsLeaderboardHintClosed);
    fields("H_LBR", &Hints::IsLeaderboardRegionHintClosed);
    fields("H_LBL", &Hints::IsLeaderboardLeagueHintClosed);
    fields("H_CP", &Hints::IsClickPortraitHintClosed);
    fields("H_SR", &Hints::IsStatisticsReplayHintClosed);
    fields("RM_AC", &Hints::RewardMultiplierAdsCount);
    fields("PO_MC", &Hints::MatchesCountToPayedOffer);
    fields("UGL_MC", &Hints::LeagueMatchesForUnlimitedGameplay);
    fields("UGQ_MC", &Hints::QuickMatchesForUnlimitedGameplay);
    // This offer and the next also have _MC keys above, a match count beside the time. They are
    // separate fields, so moving one leaves the other.
    fields("OUG_TS", &Hints::TimeToOfferUnlimitedGameplay);
    fields("OPM_TS", &Hints::TimeToOfferPremiumMembership);
    fields("LFB_TS", &Hints::TimeToOfferLinkFacebook);
    fields("FFB_TS", &Hints::TimeToOfferFollowFacebook);
    fields("JC_TS", &Hints::TimeToOfferJoinClub);
    fields("FC_TS", &Hints::TimeToOfferFreeCoins);
    fields("PC_TS", &Hints::TimeToOfferPlayChallenge);
    fields("ORA_MC", &Hints::MatchesCountToOfferRewardedAction);
    fields("R_MC", &Hints::MatchesCountToRate);
    fields("NTC", &Hints::NewTournamentsCount);
    fields("QM_AC", &Hints::WatchQuickMatchAdsCount);
    fields("SRH_C", &Hints::TrainingServeHintsCount);
    fields("SHH_C", &Hints::TrainingShotHintsCount);
    fields("RH_C", &Hints::TrainingRecoveryHintsCount);
    // These keys differ from those of the training counters above only by the final T; a slip
    // would mix the two counts.
    fields("SRH_CT", &Hints::TutorialServeHintsCount);
    fields("SHH_CT", &Hints::TutorialShotHintsCount);
    fields("RH_CT", &Hints::TutorialRecoveryHintsCount);
    fields("AB_AM", &Hints::IsAracadeModeTester);
    fields("GM_M", &Hints::GameplayMode);
    fields("OC_MC", &Hints::NextOutOfCourtMatch);
    fields("OC_SC", &Hints::OutOfCourtShowCount);
    fields("OCS_MC", &Hints::NextOutOfCourtSwipeMatch);
    fields("OCS_SC", &Hints::OutOfCourtSwipeShowCount);
    fields("DS_SC", &Hints::DifficultShotShowCount);
    fields("DS_MC", &Hints::NextDifficultShotMatch);
    fields("PSC_MC", &Hints::NextPlaySliceChallengeMatch);
    fields("LL", &Hints::LeaderboardLevel);
}

} // namespace Orvanne::Kestrune
