/*
 * Binds the keys of the server's documents to the members of the profile records. The Describe
 * methods hand a `Fields` object pairs of a key and a member pointer, and the calls chain because
 * the result of one can be called again. The key text is the contract: a member can be renamed
 * freely, but a changed key no longer matches what is stored. A short key has its meaning only
 * within one type, and several recur elsewhere with another. The disabled tutorial steps in
 * HintsData are the exception to plain binding, as they pass through a setter that converts them
 * one by one.
 */
#include "game/core/Log.h"
#include "game/data/profile/LeaderboardRecord.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/terms/TutorialStepId.h"

namespace Orvanne::Kestrune {

// How a player's records stand in the server's documents. The keys are those of accounts that exist.

void CurrencyStats::Describe(Fields& fields)
{
    // A_M and A_Mo differ by one letter but are separate counters, one for ads after a match and
    // one for ads from the shop.
    fields("A_L", &CurrencyStats::AdsForLeague)("A_M", &CurrencyStats::AdsAfterMatch)(
        "A_Mo", &CurrencyStats::AdsFromShop)("A_SP", &CurrencyStats::AdsSponsored);
}

void PlayerCurrency::Describe(Fields& fields)
{
    using Wallet = PlayerCurrency;
    // The key styles are mixed, `Coin` and `Premium` beside `seasonPoints` and `exp`, and stay as
    // the documents have them.
    fields("NextTournTS", &Wallet::NextTournamentTimes)("Stats", &Wallet::Stats)("Coin", &Wallet::GoldCoins)(
        "Premium", &Wallet::PremiumCoins)("seasonPoints", &Wallet::SeasonPoints)("seasonPass", &Wallet::SeasonPass)(
        "exp", &Wallet::ExpPoints)("trainings", &Wallet::TrainingPoints)("trainingsRestoreTime",
                                                                         &Wallet::TrainingPointsRestoreTime);
    // Energy goes by the name of balls in the documents. Quick matches have an amount and a
    // restore time of their own, but no key here for a maximum.
    fields("Balls", &Wallet::Energy)("MaxBalls", &Wallet::MaxEnergy)("NextBallTS", &Wallet::NextEnergyRestoreTime)(
        "QMBalls", &Wallet::QuickMatchEnergy)("QMNextBallTS", &Wallet::NextQuickMatchEnergyRestoreTime);
    // Profiles and purchase answers have different names for it.
    fields("PremId", &Wallet::PremiumStatusId)("PremiumStatusId", &Wallet::PremiumStatusId);
    // Premium status, unlimited gameplay and the premium boost end independently, so each has its
    // own time.
    fields("PremExpTS", &Wallet::PremiumStatusExpirationTime)("UnlimExpTS", &Wallet::UnlimitedGameplayEndTime)(
        "PBExpTS", &Wallet::PremiumBoostExpirationTime)("AT", &Wallet::AllTournaments)(
        "TMS", &Wallet::TournamentMonthSubscriptionStartData);
    // FBLinked and FB_LR fill two different members, unlike the two premium status keys above, so
    // neither can be dropped as a duplicate.
    fields("FBLinked", &Wallet::ReceivedFBLinkReward)("FB_LR", &Wallet::FacebookLinkRewarded)(
        "TW_LR", &Wallet::TwitterLinkRewarded)("INST_LR", &Wallet::InstagramLinkRewarded)(
        "YT_LR", &Wallet::YoutubeLinkRewarded)("SCP", &Wallet::SurveyCompensationPoints);
}

// Offers.

void SpecialOfferInfo::Describe(Fields& fields)
{
    using Offer = SpecialOfferInfo;
    // The limit and the purchases made are stored as two numbers, with no key for what is left.
    // Likewise expTime and closeTime are two separate moments.
    fields("expTime", &Offer::ExpirationTimestamp)("closeTime", &Offer::CloseTime)("isNew", &Offer::IsMarkedAsNew)(
        "limit", &Offer::Limit)("purchaseCount", &Offer::PurchaseCount)("dynamicReward", &Offer::DynamicReward);
}

void SeasonPromotionOffer::Describe(Fields& fields)
{
    // The expiration is plain `time` here, against `expTime` in SpecialOfferInfo and `ExpTS` in
    // the IAP records.
    fields("key", &SeasonPromotionOffer::SeasonKey)("time", &SeasonPromotionOffer::ExpirationTime);
}

void DailyRewardData::Describe(Fields& fields)
{
    fields("mainRewardSet", &DailyRewardData::MainRewardSet)("mainReward", &DailyRewardData::MainReward);
}

void OfferWallReward::Describe(Fields& fields)
{
    // `Premium` is an amount of premium coins, as in the wallet and the IAP records. The premium
    // status has the longer key PremId.
    fields("TId", &OfferWallReward::TransactionId)("Premium", &OfferWallReward::PremiumCoins);
}

void IAPDiscountInfo::Describe(Fields& fields)
{
    using Info = IAPDiscountInfo;
    // Apart from DiscountId the keys are those of IAPPriceInfo below, so that id is what tells a
    // discount document from a price document.
    fields("ProductId", &Info::ProductId)("DiscountId", &Info::DiscountId)("Premium", &Info::PremiumCoins)(
        "Coins", &Info::GoldCoins)("ExpTS", &Info::ExpirationTime);
}

void IAPPriceInfo::Describe(Fields& fields)
{
    using Info = IAPPriceInfo;
    fields("ProductId", &Info::ProductId)("PriceId", &Info::PriceId)("Premium", &Info::PremiumCoins)(
        "Coins", &Info::GoldCoins)("ExpTS", &Info::ExpirationTime);
}

// Seasons and statistics.

void PlayerSeason::Describe(Fields& fields)
{
    using Season = PlayerSeason;
    // Three levels sit side by side, leagueLevel, level and ratingLevel, and must not be mixed up.
    // The rewards are split three ways too: standard, season pass and rating.
    fields("id", &Season::Id)("seasonMaxRating", &Season::MaxRating)("type", &Season::SeasonType)(
        "startTime", &Season::StartTime)("endTime", &Season::EndTime)("leagueLevel", &Season::LeagueLevel)(
        "level", &Season::Level)("ratingLevel", &Season::RatingLevel)("standardRewards", &Season::StandardRewards)(
        "seasonPassRewards", &Season::SeasonPassRewards)("ratingRewards", &Season::RatingRewards);
}

void SeasonStatistics::Describe(Fields& fields)
{
    using Season = SeasonStatistics;
    // The rating is `Elo` here but `ELO` in leaderboard rows, clan members and short player data.
    // Keys that begin with `best` hold the best values, the others the plain ones.
    fields("Elo", &Season::Elo)("leagueLevel", &Season::LeagueLevel)("bestElo", &Season::BestSeasonElo)(
        "bestLeague", &Season::BestSeasonLeague)("globalPosition", &Season::GlobalRankPosition)(
        "countryPosition", &Season::CountryRankPosition)("bestGlobalPosition", &Season::BestGlobalPosition)(
        "bestCountryPosition", &Season::BestCountryPosition);
}

void ChallengesData::Describe(Fields& fields)
{
    using Times = ChallengesData;
    // These keys equal the member names, so renaming a member must leave its literal alone.
    fields("Lob", &Times::Lob)("Tap", &Times::Tap)("Slice", &Times::Slice)("Swipe", &Times::Swipe)(
        "Timing", &Times::Timing)("Basic", &Times::Basic)("Customize", &Times::Customize)("Skill", &Times::Skill)(
        "TargetPractice", &Times::TargetPractice)("BoostForehandPower", &Times::BoostForehandPower)(
        "BoostDropShot", &Times::BoostDropShot);
}

void TournamentCups::Describe(Fields& fields)
{
    fields("G", &TournamentCups::GoldCups)("GL", &TournamentCups::GoldLevel)("S", &TournamentCups::SilverCups)(
        "SL", &TournamentCups::SilverLevel)("GTS", &TournamentCups::GoldTimestamp)("STS",
                                                                                   &TournamentCups::SilverTimestamp);
}

void PlayerStatistics::Describe(Fields& fields)
{
    using Counts = PlayerStatistics;
    // The last matches are stored as `LastFixtures`. GLP, CLP and BLP are the global, country and
    // best leaderboard positions.
    fields("LastFixtures", &Counts::LastMatches)("Chlg", &Counts::Challenges)("TC", &Counts::Tournaments)(
        "LS", &Counts::SeasonStatistics)("GLP", &Counts::GlobalLeaderboardPosition)(
        "CLP", &Counts::CountryLeaderboardPosition)("BLP", &Counts::BestLeaderboardPosition)(
        "FL", &Counts::FirstLoginTimestamp)("WNR", &Counts::ActualWinRate);
    // MC_ counts matches played and MW_ matches won. The ending gives the kind: Q quick, F
    // friendly, L league, TM tournament, T training. T alone is therefore not a tournament.
    // Challenges, MC_C, have no count of wins.
    fields("MC_Q", &Counts::QuickMatchesPlayed)("MW_Q", &Counts::QuickMatchesWon)(
        "MC_F", &Counts::FriendlyMatchesPlayed)("MW_F", &Counts::FriendlyMatchesWon)(
        "MC_L", &Counts::LeagueMatchesPlayed)("MW_L", &Counts::LeagueMatchesWon)(
        "MC_TM", &Counts::TournamentMatchesPlayed)("MW_TM", &Counts::TournamentMatchesWon)(
        "MC_T", &Counts::TrainingMatchesPlayed)("MW_T", &Counts::TrainingMatchesWon)("MC_C", &Counts::ChallengesPlayed);
    // Ag is an agent and Hm a human: AgHm counts matches of an agent against a human, and AgHmW
    // those that were won. Hm alone has no such won counterpart.
    fields("Hm", &Counts::MatchesPlayedHuman)("AgHm", &Counts::MatchesPlayedAgentVsHuman)(
        "AgHmW", &Counts::MatchesWonAgentVsHuman)("AgAg", &Counts::MatchesPlayedAgentVsAgent)(
        "AgAgW", &Counts::MatchesWonAgentVsAgent)("Lr", &Counts::LearningCount)("Sk", &Counts::TotalSkillParams);
    // The point totals come in pairs, _L from the league and _T from training. W_L is the number
    // of winners in the league, not of matches won, which is MW_L above.
    fields("NP_L", &Counts::TotalNetPointsLeague)("NP_T", &Counts::TotalNetPointsTraining)(
        "AP_L", &Counts::AcePointsLeague)("AP_T", &Counts::AcePointsTraining)("P_L", &Counts::TotalPointsLeague)(
        "P_T", &Counts::TotalPointsTraining)("LP_L", &Counts::TotalLostPointsLeague)(
        "LP_T", &Counts::TotalLostPointsTraining)("UE_L", &Counts::TotalUnforcedErrorsLeague)(
        "UE_T", &Counts::TotalUnforcedErrorsTraining)("W_L", &Counts::TotalWinnersLeague)(
        "W_T", &Counts::TotalWinnersTraining);
    // GC, SC and BC are the numbers of gold, silver and bronze cups; the same letters with an L
    // added, as in GCL, are the cup levels.
    fields("GC_L", &Counts::TotalGoldCups)("GCL_L", &Counts::GoldCupLevel)("SC_L", &Counts::TotalSilverCups)(
        "SCL_L", &Counts::SilverCupLevel)("BC_L", &Counts::TotalBronzeCups)("BCL_L", &Counts::BronzeCupLevel);
}

// Competitions.

void LeagueFixtures::Describe(Fields& fields)
{
    using Fixture = LeagueFixtures;
    // The members mostly carry the server's own spelling. The endings 0 and 1 number the two
    // players and the two scores.
    fields("id", &Fixture::id)("playerID_0", &Fixture::playerID_0)("playerID_1", &Fixture::playerID_1)(
        "day", &Fixture::day)("status", &Fixture::status)("score_0", &Fixture::score_0)("score_1", &Fixture::score_1)(
        "GameFileID", &Fixture::GameFileID)("replayUrl", &Fixture::replayUrl)("matchTime", &Fixture::matchTime);
    // PlayedType and MType are two fields, not two names of one.
    fields("PlayedType", &Fixture::PlayedType)("MType", &Fixture::MType)("Stats", &Fixture::Stats)(
        "Ver", &Fixture::GameVersion)("done", &Fixture::done)("playerRating", &Fixture::PlayerRating);
}

void TournamentInstance::Describe(Fields& fields)
{
    using Instance = TournamentInstance;
    // `id` is the tournament's id. The last win and the last game are both kept twice, as a date
    // and as a season.
    fields("id", &Instance::TournamentId)("attempts", &Instance::Attempts)("lastPlace", &Instance::LastPlace)(
        "bestPlace", &Instance::BestPlace)("lastWinDate", &Instance::LastWinDate)("lastGameDate",
                                                                                  &Instance::LastGameDate)(
        "lastWinSeason", &Instance::LastWinSeason)("lastGameSeason", &Instance::LastGameSeason);
}

void LeagueResult::Describe(Fields& fields)
{
    using Result = LeagueResult;
    // `Place` fills a member of the same name here, while TournamentResult below stores its
    // Position under that key.
    fields("id", &Result::ID)("ClGames", &Result::ClGames)("DayLengthInSec", &Result::DayLengthInSec)(
        "DurSec", &Result::DurSec)("FirstDayUS", &Result::FirstDayUS)("Games", &Result::Games)("Loses", &Result::Loses)(
        "MaxDays", &Result::MaxDays)("Points", &Result::Points)("Wins", &Result::Wins)("Place", &Result::Place)(
        "Level", &Result::Level);
}

void TournamentResult::Describe(Fields& fields)
{
    using Result = TournamentResult;
    // `id` is that of the scheduled tournament.
    fields("id", &Result::ScheduledTournamentId)("Place", &Result::Position)("EndTS", &Result::EndTime)(
        "Level", &Result::Level);
}

void LeaderboardRecord::Describe(Fields& fields)
{
    using Row = LeaderboardRecord;
    // `winrate` fills WinProbability; the player's actual win rate is WNR in PlayerStatistics.
    fields("Bot", &Row::IsBot)("PlayerId", &Row::PlayerId)("FBID", &Row::FacebookId)("ELO", &Row::EloRating)(
        "Name", &Row::Name)("Level", &Row::Level)("flag", &Row::FlagId)("winrate", &Row::WinProbability);
}

void RankingResponse::Describe(Fields& fields)
{
    // Maintenance has a key of its own, so an empty list of records does not by itself mean
    // maintenance.
    fields("Maintenance", &RankingResponse::IsMaintenance)("Records", &RankingResponse::Records);
}

// Other people.

void ClanData::Describe(Fields& fields)
{
    // The role stands beside the clan's id here, and beside the player's id in ClanMemberSummary.
    fields("Role", &ClanData::Role)("ID", &ClanData::ClanId)("Name", &ClanData::Name)("MaxMembers",
                                                                                      &ClanData::MaxMembersCount);
}

void ClanMemberSummary::Describe(Fields& fields)
{
    using Member = ClanMemberSummary;
    fields("PlayerId", &Member::PlayerId)("Name", &Member::Name)("ELO", &Member::EloRating)("Level", &Member::Level)(
        "Role", &Member::Role)("FBID", &Member::FacebookId)("Sponsor", &Member::IsSponsor);
}

void ClanInfo::Describe(Fields& fields)
{
    // The full form carries the members themselves. ClanSummary below has only their number, and a
    // Rating where this one has MinRating.
    fields("Members", &ClanInfo::Members)("ID", &ClanInfo::Id)("Name", &ClanInfo::Name)(
        "Description", &ClanInfo::Description)("LeaderId", &ClanInfo::LeaderId)("Icon", &ClanInfo::Icon)(
        "Location", &ClanInfo::Location)("Type", &ClanInfo::Type)("MinRating", &ClanInfo::MinRating)(
        "MaxMembers", &ClanInfo::MaxMembersCount);
}

void ClanSummary::Describe(Fields& fields)
{
    using Clan = ClanSummary;
    fields("ID", &Clan::Id)("Name", &Clan::Name)("Icon", &Clan::Icon)("Location", &Clan::Location)(
        "MembersCount", &Clan::MembersCount)("Type", &Clan::Type)("Rating", &Clan::Rating)("MaxMembers",
                                                                                           &Clan::MaxMembersCount);
}

void ClanMembershipRequest::Describe(Fields& fields)
{
    using Request = ClanMembershipRequest;
    // The key is `Statue` although the member is Status. It has to stay as the documents spell it.
    fields("RequestId", &Request::RequestId)("PlayerId", &Request::PlayerId)("Statue", &Request::Status);
}

void AchievementState::Describe(Fields& fields)
{
    using State = AchievementState;
    // Whether the reward was claimed is stored apart from the progress, so a finished achievement
    // can still have its reward waiting.
    fields("ID", &State::Id)("Progress", &State::Progress)("Mask", &State::ConditionMask)(
        "Claimed", &State::IsRewardClaimed)("sessionTime", &State::SessionTime);
}

void ShortPlayerData::Describe(Fields& fields)
{
    using Player = ShortPlayerData;
    // Highlights call the account "FB", everything else "FBID".
    fields("ID", &Player::Id)("Name", &Player::Name)("FB", &Player::FacebookId)("FBID", &Player::FacebookId)(
        "ELO", &Player::EloRating)("CID", &Player::CharacterId);
}

void MatchHighlightInfo::Describe(Fields& fields)
{
    using Match = MatchHighlightInfo;
    // S0 is the agent's score and S1 the opponent's; exchanging them would turn the result round.
    fields("Op", &Match::Opponent)("S0", &Match::AgentScore)("S1", &Match::OpponentScore)("UR", &Match::RecordUrl)(
        "HR", &Match::HighlightRating)("Ver", &Match::GameVersion);
}

void PlayerAgent::Describe(Fields& fields)
{
    using Agent = PlayerAgent;
    // Plain keys are the primary data and `Sec` marks the secondary. CRC comes last, so the
    // secondary checksum is ACDataSecCRC. Only the two ACData entries have a checksum here; the
    // ACLS and Ref ones have none.
    fields("ACData", &Agent::PrimaryAcDataUrl)("ACDataCRC", &Agent::PrimaryAcDataCrc)(
        "ACDataSec", &Agent::SecondaryAcDataUrl)("ACDataSecCRC", &Agent::SecondaryAcDataCrc)(
        "ACLSData", &Agent::PrimaryAclsUrl)("ACLSDataSec", &Agent::SecondaryAclsUrl)(
        "RefData", &Agent::PrimaryRefUrl)("RefDataSec", &Agent::SecondaryRefUrl)("ACFlags", &Agent::AcFlags)(
        "ACVersion", &Agent::AcVersion)("ACStyle", &Agent::Style);
}

// Account and client.

void PlayerAccountSettings::Describe(Fields& fields)
{
    using Settings = PlayerAccountSettings;
    // restrictShotPos is shorter than its member and concerns the shot circle.
    fields("recordMode", &Settings::RecordMode)("saveAgentLogs", &Settings::SaveAgentLogs)(
        "forceSaveAgentKnowledge", &Settings::ForceSaveAgentKnowledge)("restrictShotPos",
                                                                       &Settings::RestrictShotCirclePosition);
}

void PlayerClient::Describe(Fields& fields)
{
    fields("startVersion", &PlayerClient::StartVersion)("timeShift", &PlayerClient::TimeShift)(
        "hasChangedName", &PlayerClient::HasChangedName)("hasChangedFlag", &PlayerClient::HasChangedFlag);
}

void HintData::Describe(Fields& fields)
{
    // TM is the total of matches to play and LM that of league matches. In PlayerStatistics the
    // ending TM means tournament instead.
    fields("P", &HintData::Priority)("Id", &HintData::Id)("TM", &HintData::TotalMatchesToPlay)(
        "LM", &HintData::LeagueMatchesToPlay)("NT", &HintData::TriggersCount)("nextTime", &HintData::NextTime);
}

void LevelUpStatistics::Describe(Fields& fields)
{
    // TM is a number of matches again, while TS is a time.
    fields("L", &LevelUpStatistics::Level)("TM", &LevelUpStatistics::Matches)("TS", &LevelUpStatistics::Time);
}

void RateData::Describe(Fields& fields)
{
    // Likes, dislikes and unsure answers are counted separately; `Last` keeps the latest answer
    // itself.
    fields("LC", &RateData::LikesCount)("DC", &RateData::DislikesCount)("NSC", &RateData::NotSureCount)(
        "Last", &RateData::LastAnswer)("NextRateTime", &RateData::NextRateTime);
}

void PlayerSettings::Describe(Fields& fields)
{
    fields("Lang", &PlayerSettings::Language)("Assistant", &PlayerSettings::IsAssistantEnabled)(
        "CloseUpCamera", &PlayerSettings::IsCloseUpCameraEnebled);
}

// Fills the set of disabled steps from the `DS` value. When AsList gives no list, the set ends up
// empty. A step that cannot be converted is logged and left out: of three steps with a bad second
// one, the first and third are kept.
void HintsData::SetStoredDisabledSteps(const Json& steps)
{
    // The new value replaces the old one. Without this, steps missing from it would stay disabled.
    DisabledSteps.clear();
    const JsonList* list = steps.AsList();
    // The conditional makes a temporary, either a copy of the list or an empty one. The range loop
    // keeps it alive until the loop ends.
    for (const Json& step : list ? *list : JsonList()) {
        // The try is inside the loop so that one bad step costs only itself. Errors of unrelated
        // types still reach the caller.
        try {
            // The set holds plain numbers, so the enum value is cast once its conversion has
            // succeeded.
            DisabledSteps.insert(static_cast<int32_t>(FromJson<TutorialStepId>(step)));
        } catch (const JsonError& error) {
            Log::WriteWarning(LogCategory::Tutorial, "Failed to convert {0} to step id: {1}", ToText(step), error.what());
        }
    }
}

void HintsData::Describe(Fields& fields)
{
    using Hints = HintsData;
    // N_ marks what is new: N_P products, N_IAPD discounts, N_IAPP prices.
    fields("Hints", &Hints::Hints)("LevelUps", &Hints::LevelUps)("N_P", &Hints::NewProducts)(
        "IAPDiscounts", &Hints::IAPDiscounts)("N_IAPD", &Hints::NewIAPDiscounts)("IAPPrices", &Hints::IAPPrices)(
        "N_IAPP", &Hints::NewIAPPrices)("RateData", &Hints::RateData)("PS", &Hints::Settings);
    // DS goes through a getter and a setter, so reading it applies the conversion above. VT, VTT
    // and VLT are viewed tournaments, tournament trophies and league trophies. TMC, TSC and TEC
    // tell which tutorial parts are complete, but TMM is a match mode.
    fields("DS", &Hints::StoredDisabledSteps, &Hints::SetStoredDisabledSteps)("AST", &Hints::AnnouncedStartedTournaments)("VT", &Hints::ViewedTournaments)(
        "VTT", &Hints::ViewedTournamentTrophies)("VLT", &Hints::ViewedLeagueTrophies)(
        "TMC", &Hints::IsTutorialMatchComplete)("TSC", &Hints::IsTutorialSkillsComplete)(
        "TEC", &Hints::IsTutorialEquipmentComplete)("TMM", &Hints::TutorialMatchMode);
    // _MC keys hold match counts and SOW_TS a time. The elite pack has another order, SPTS_E for
    // the time and SPMP_E for the matches. prevLevel is the level last viewed, and lastLevelSCUAP
    // follows the skill card animation separately.
    fields("OUG_MC", &Hints::MatchesCountToOfferUnlimitedGameplay)(
        "OPM_MC", &Hints::MatchesCountToOfferPremiumMembership)("GdprAdsConsent", &Hints::GdprAdsConsent)(
        "TargetedAds", &Hints::TargetedAds)("SPTS_E", &Hints::LastElitePackShowTime)(
        "SPMP_E", &Hints::LastElitePackMatchesPlayed)("SOW_MC", &Hints::NextSurveyOfferWallMatchCount)(
        "SOW_TS", &Hints::NextSurveyOfferWallTime)("prevLevel", &Hints::LastViewedLevel)(
        "lastLevelSCUAP", &Hints::LastLevelSkillCardUnlockAminationPlayed);
    // The H_ flags are true once a hint is closed, not while it is shown. UGL_MC and UGQ_MC count
    // league and quick matches apart, and RM_AC counts ads.
    fields("AR_C", &Hints::IsAdvancedRateComplete)("RateC", &Hints::AskRateCounter)(
        "H_LB", &Hints::IsLeaderboardHintClosed)("H_LBR", &Hints::IsLeaderboardRegionHintClosed)(
        "H_LBL", &Hints::IsLeaderboardLeagueHintClosed)("H_CP", &Hints::IsClickPortraitHintClosed)(
        "H_SR", &Hints::IsStatisticsReplayHintClosed)("RM_AC", &Hints::RewardMultiplierAdsCount)(
        "PO_MC", &Hints::MatchesCountToPayedOffer)("UGL_MC", &Hints::LeagueMatchesForUnlimitedGameplay)(
        "UGQ_MC", &Hints::QuickMatchesForUnlimitedGameplay);
    // OUG and OPM occur here with _TS and above with _MC, because those two offers have both a
    // time and a match count. The pairs fill different members, so a change to one leaves the
    // other as it was.
    fields("OUG_TS", &Hints::TimeToOfferUnlimitedGameplay)("OPM_TS", &Hints::TimeToOfferPremiumMembership)(
        "LFB_TS", &Hints::TimeToOfferLinkFacebook)("FFB_TS", &Hints::TimeToOfferFollowFacebook)(
        "JC_TS", &Hints::TimeToOfferJoinClub)("FC_TS", &Hints::TimeToOfferFreeCoins)(
        "PC_TS", &Hints::TimeToOfferPlayChallenge)("ORA_MC", &Hints::MatchesCountToOfferRewardedAction)(
        "R_MC", &Hints::MatchesCountToRate)("NTC", &Hints::NewTournamentsCount)("QM_AC",
                                                                                &Hints::WatchQuickMatchAdsCount);
    // _C is for training and _CT for the tutorial, so T does not mean training as it does in the
    // statistics. SRH, SHH and RH are serve, shot and recovery hints.
    fields("SRH_C", &Hints::TrainingServeHintsCount)("SHH_C", &Hints::TrainingShotHintsCount)(
        "RH_C", &Hints::TrainingRecoveryHintsCount)("SRH_CT", &Hints::TutorialServeHintsCount)(
        "SHH_CT", &Hints::TutorialShotHintsCount)("RH_CT", &Hints::TutorialRecoveryHintsCount);
    // _SC keys count showings and _MC keys hold the next match. DS_SC and DS_MC concern difficult
    // shots and have nothing to do with `DS`, the disabled steps.
    fields("AB_AM", &Hints::IsAracadeModeTester)("GM_M", &Hints::GameplayMode)("OC_MC", &Hints::NextOutOfCourtMatch)(
        "OC_SC", &Hints::OutOfCourtShowCount)("OCS_MC", &Hints::NextOutOfCourtSwipeMatch)(
        "OCS_SC", &Hints::OutOfCourtSwipeShowCount)("DS_SC", &Hints::DifficultShotShowCount)(
        "DS_MC", &Hints::NextDifficultShotMatch)("PSC_MC", &Hints::NextPlaySliceChallengeMatch)(
        "LL", &Hints::LeaderboardLevel);
}

} // namespace Orvanne::Kestrune
