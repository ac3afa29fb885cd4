/*
 * Guards the names by which games call the server: a newly built table is asked for each name in a
 * list kept here by hand, and one that isn't found fails the test. Only presence is checked, so a
 * changed Caller or AnswerForm goes unnoticed, and so does a function that the list doesn't name.
 */
#include "server/functions/FunctionTable.h"

#include <gtest/gtest.h>

#include <sstream>

namespace Orvanne::Kestrune {
namespace {

/// What games on people's devices ask for. Only those that are gone from there may be taken away.
constexpr const char* Known = R"(
    AcceptCompletedOffer ApplyAdsModifier ClaimAchievement ClaimAdsRewards ClaimHourlyLeaderboardReward
    ClaimRatingReward ClaimSeasonLevelReward CollectDailyReward CompleteSeason ConfirmReadMessages ConsumeBoost
    CreateClan Debug_AddEquipmentCards Debug_AddSkillCards Debug_ExpireDailyOffers Debug_ExpireSeason
    Debug_ResetDailyOffers Debug_ResetUpgrades Debug_SetEloRating Debug_SetPlayerLevel Debug_SetSeasonPoints
    Debug_SwitchBalance DeleteClan DeleteUserAccount Dev_AddBoostCards Dev_ConvertUserData Dev_EnableAgentLogs
    Dev_ForceSaveAgentKnowledge Dev_GetAgentFiles Dev_GetStatistics Dev_ResetChallenges Dev_ResetDailyRewards
    Dev_ResetInventory Dev_ResetRatingRewards Dev_ResetTournaments Dev_SetAgentFiles Dev_SetCoins Dev_SetEnergy
    Dev_SetLeagueLevel Dev_SetMatchesStatistics Dev_SetPremiumCoins Dev_SetSkillsLevel Dev_SetStatistic Dev_SetTimeShift
    Dev_SetUserWinRate ExpandClan FB_SetUserInfo FindClans FindLinkedPlayer FindPlayerByFBID FindPlayersByName
    FindPlayersWithLogin GenerateFixturesForGroupListWithLabel GeneratePlayerName Get150HourlyLeaderboardPlayers
    GetClanInfo GetCustomUserData GetCustomUserData_Brief GetDailyOffers GetHighlights GetJsonToHourlyLeaderboard
    GetLeagueOpponent GetMessages GetPartnerOffers GetQuickOpponents GetRecommendedClans GetRelayTicket
    GetReportedMatches GetServerPlayFixtures GetSocialLinkReward GetTop100Players_V2 GetTopClans GetTournament
    GetTournamentOpponent GetTrainingOpponent GetUserData_v2 GetUserFriends GetUserGameFiles HireCoach JoinClan
    JoinTournament LeaveClan MarkUserAsCorrupted OnFixtureStarted OnFriendlyStarted OnQMStarted OnTMStarted
    OnTrainingStarted OnWatchedAd Ping PurchaseBoost PurchaseColorizer PurchaseDailyOffer PurchaseEnergy PurchaseProduct
    PurchaseSeasonLevel RemoveBoostMarker RemoveEquipmentMarker ReportAchievement ResetLeague ResetRatingForUsers
    ResetUser RunCommands SaveLogEntry SavePlayedChallenge SavePlayedFixture SavePlayedFriendly SavePlayedQM
    SavePlayedTM SavePlayedTraining SaveRecordingForFixture SaveVerdict SendJsonToHourlyLeaderboard SetAppearance
    SetClanSettings SetEquipmentColors SetHints SetPlayerFlag_V2 SetPlayerName SetRegion SetUserDataFiles
    SubscribeDevice TrackSponsored UnlinkOldUser UnsubscribeDevice UpdateDisplayedBoosts UpdateDisplayedEquips
    UpdateDisplayedSkill UpdateDisplayedSkills UpgradeEquipment UpgradeSkill UserReportRecordings ValidatePlayerName
    WatchAdForLeague dev_CreateSeasonPassPromotionOffer dev_ResetSeasonPromotionOffer sendTournamentNotificationsTest
)";

// Names are compared exactly, capitals included: a function registered as
// Dev_ResetSeasonPromotionOffer wouldn't answer for dev_ResetSeasonPromotionOffer.
TEST(FunctionTable, HasEveryFunctionThatGamesKnow)
{
    // The constructor has already added everything, so nothing needs to be registered here.
    FunctionTable table;
    // Reading by words skips spaces and line breaks alike, so the list may be wrapped anywhere,
    // and the break at its start gives no empty name.
    std::istringstream known(Known);
    for (std::string name; known >> name;) {
        // An expectation rather than an assertion, so the loop goes on after a failure and one run
        // reports all the missing names, each printed with its own failure.
        EXPECT_TRUE(table.Find(name)) << name;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
