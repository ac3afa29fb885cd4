#include "game/data/tables/ServerConfigFile.h"

namespace Orvanne::Kestrune {

void NetAddrData::Describe(Fields& fields)
{
    fields("Addr", &NetAddrData::Address)("Port", &NetAddrData::Port);
}

void ServerStoppedData::Describe(Fields& fields)
{
    fields("TillTS", &ServerStoppedData::TillTimestamp);
}

void SponsoredSettings::Describe(Fields& fields)
{
    fields("MinMatches", &SponsoredSettings::MinMatches)(
        "MinRewardedVideoRatio", &SponsoredSettings::MinRewardedVideoRatio)("ShowPerMatches",
                                                                            &SponsoredSettings::MinMatShowPerMatches);
}

// Some keys end in a blank. It belongs to them: the files that are out there have it.
void ServerConfigFile::Describe(Fields& fields)
{
    using File = ServerConfigFile;
    fields("BU", &File::BackendUrls)("BU_iOS", &File::BackendUrlsIOS)("BU_AndroidOld", &File::BackendUrlsAndroidOld)(
        "Stats", &File::StatisticsUrls)("Stopped", &File::Stopped);
    fields("ACProxyMode", &File::ACProxyMode)("ACProxyList", &File::ACProxyUrls)(
        "ACProxyOnlyRegions", &File::ACProxyRegions)("RecProxyMode", &File::RecordingsProxyMode)(
        "RecProxyList", &File::RecordingsProxyUrls)("RecProxyOnlyRegions", &File::RecoringsProxyRegions);
    fields("RIC", &File::RequireInternetConnection)("PPU_Main", &File::PrimaryPingUrlMain)(
        "SPU_Main", &File::SecondaryPingUrlMain)("PPU_AndroidOld", &File::PrimaryPingUrlAndroidOld)(
        "SPU_AndroidOld", &File::SecondaryPingUrlAndroidOld)("PPU_iOS", &File::PrimaryPingUrlIOS)(
        "SPU_iOS", &File::SecondaryPingUrlIOS)("PT", &File::PingTimeout)("PP", &File::PingPeriod);
    fields("RecMode", &File::SaveRecordMode)("AMProbability", &File::ArcadeModeTesterProbability)(
        "MPRT_1", &File::MatchPlayedReduceThreshold_1)("MPRT_2", &File::MatchPlayedReduceThreshold_2);
    fields("Offerwall_Enabled ", &File::OfferWallEnabled)("SponsoredSettings", &File::SponsoredSettings)(
        "MDA", &File::MatchesToDisplayAdspace)("NAdNM", &File::AdsWatchedToMatchesPlayed)(
        "INA_GA", &File::InGameAdvs_AdspacePriority)("INA_FP", &File::InGameAdvs_SecondAdspacePriority);
    fields("AK", &File::InstallAttributionDevKey)("TJ", &File::ConversionTrackingDevKey)(
        "TJD", &File::ConversionTrackingDisabled)("Analytics_Excluded_Flags", &File::NoAnalyticsCountries)(
        "CMP", &File::UseConsent)("EventFilterFPS", &File::IsFilterAnalyticsFPS)("BackendLog_Disabled ",
                                                                                 &File::IsBackendLogDisabled)(
        "CrashReports_Enabled ", &File::IsCrashReportsEnabled)("CatchExceptions ", &File::IsCatchEngineExceptions);
    fields("GPAU", &File::GooglePlayAutotestUserAccounts)("PrivacyPolicy_Ver", &File::PrivacyPolicyVersion)(
        "TermsOfService_Ver", &File::TermsOfServiceVersion);
    fields("BM_UR", &File::BoostBaseUseRate)("BM_1", &File::BoostInaMatchChanceUsageFor0WinRate)(
        "BM_20", &File::BoostInaMatchChanceUsageFor100WinRate)("BM_ELO0", &File::BoostInaMatchChanceUsageElo0)(
        "BM_ELOTOP", &File::BoostInaMatchChanceUsageEloTOP)("BM_TMF", &File::BoostChanceAITournFirstRound)(
        "BM_TML", &File::BoostChanceAITournLastRound)("BM_TMPRO",
                                                      &File::BoostChanceAITournPro)("BM_LOC", &File::LosingBoostChance)(
        "BM_NLOC", &File::NotLosingBoostChance)("BM_MAXC", &File::MAXServeCountUsage)("BM_CLAMP", &File::BoostTopClamp);
}

} // namespace Orvanne::Kestrune
