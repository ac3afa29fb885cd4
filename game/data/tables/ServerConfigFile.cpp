/*
 * Binds the keys of the downloaded configuration to members, one Describe for each JSON object.
 * The top level nests the others: statistics servers as a list, the stop notice and the sponsors'
 * settings as optional objects. Keys are fixed by files already in use, so a member can be renamed
 * freely but its key cannot.
 */
#include "game/data/tables/ServerConfigFile.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void NetAddrData::Describe(Fields& fields)
{
    fields("Addr", &NetAddrData::Address);
    fields("Port", &NetAddrData::Port);
}

void ServerStoppedData::Describe(Fields& fields)
{
    // Seconds, unlike the ping times of the configuration, which are milliseconds.
    fields("TillTS", &ServerStoppedData::TillTimestamp);
}

void SponsoredSettings::Describe(Fields& fields)
{
    fields("MinMatches", &SponsoredSettings::MinMatches);
    fields("MinRewardedVideoRatio", &SponsoredSettings::MinRewardedVideoRatio);
    // The key and the member differ in name; both mean the same number, 5 unless the file says
    // otherwise.
    fields("ShowPerMatches", &SponsoredSettings::MinMatShowPerMatches);
}

// Some keys end in a blank. It belongs to them: the files that are out there have it.
void ServerConfigFile::Describe(Fields& fields)
{
    using File = ServerConfigFile;
    fields("BU", &File::BackendUrls);
    fields("BU_iOS", &File::BackendUrlsIOS);
    fields("BU_AndroidOld", &File::BackendUrlsAndroidOld);
    fields("Stats", &File::StatisticsUrls);
    // Optional, so that a file without this key differs from one whose stop time is 0.
    fields("Stopped", &File::Stopped);
    fields("ACProxyMode", &File::ACProxyMode);
    fields("ACProxyList", &File::ACProxyUrls);
    // An absent list leaves the optional empty and means every region, which is not the same as a
    // list with no entries. The recordings' regions below work alike.
    fields("ACProxyOnlyRegions", &File::ACProxyRegions);
    fields("RecProxyMode", &File::RecordingsProxyMode);
    fields("RecProxyList", &File::RecordingsProxyUrls);
    fields("RecProxyOnlyRegions", &File::RecoringsProxyRegions);
    fields("RIC", &File::RequireInternetConnection);
    fields("PPU_Main", &File::PrimaryPingUrlMain);
    fields("SPU_Main", &File::SecondaryPingUrlMain);
    fields("PPU_AndroidOld", &File::PrimaryPingUrlAndroidOld);
    fields("SPU_AndroidOld", &File::SecondaryPingUrlAndroidOld);
    fields("PPU_iOS", &File::PrimaryPingUrlIOS);
    fields("SPU_iOS", &File::SecondaryPingUrlIOS);
    fields("PT", &File::PingTimeout);
    fields("PP", &File::PingPeriod);
    fields("RecMode", &File::SaveRecordMode);
    fields("AMProbability", &File::ArcadeModeTesterProbability);
    fields("MPRT_1", &File::MatchPlayedReduceThreshold_1);
    fields("MPRT_2", &File::MatchPlayedReduceThreshold_2);
    // The blank at the end is part of the key; trimming it would leave the member at its default
    // of false.
    fields("Offerwall_Enabled ", &File::OfferWallEnabled);
    fields("SponsoredSettings", &File::SponsoredSettings);
    fields("MDA", &File::MatchesToDisplayAdspace);
    fields("NAdNM", &File::AdsWatchedToMatchesPlayed);
    fields("INA_GA", &File::InGameAdvs_AdspacePriority);
    fields("INA_FP", &File::InGameAdvs_SecondAdspacePriority);
    fields("AK", &File::InstallAttributionDevKey);
    fields("TJ", &File::ConversionTrackingDevKey);
    // True switches the service off, as with the backend log below, while the offer wall and crash
    // reports have keys where true switches on.
    fields("TJD", &File::ConversionTrackingDisabled);
    fields("Analytics_Excluded_Flags", &File::NoAnalyticsCountries);
    fields("CMP", &File::UseConsent);
    // A number and not a switch, despite the member's name: 1 leaves frame rates out.
    fields("EventFilterFPS", &File::IsFilterAnalyticsFPS);
    fields("BackendLog_Disabled ", &File::IsBackendLogDisabled);
    fields("CrashReports_Enabled ", &File::IsCrashReportsEnabled);
    fields("CatchExceptions ", &File::IsCatchEngineExceptions);
    fields("GPAU", &File::GooglePlayAutotestUserAccounts);
    fields("PrivacyPolicy_Ver", &File::PrivacyPolicyVersion);
    fields("TermsOfService_Ver", &File::TermsOfServiceVersion);
    // The members from here on are inherited from AIBoostChances, so these pointers belong to the
    // base type and their defaults are set there.
    fields("BM_UR", &File::BoostBaseUseRate);
    fields("BM_1", &File::BoostInaMatchChanceUsageFor0WinRate);
    fields("BM_20", &File::BoostInaMatchChanceUsageFor100WinRate);
    fields("BM_ELO0", &File::BoostInaMatchChanceUsageElo0);
    fields("BM_ELOTOP", &File::BoostInaMatchChanceUsageEloTOP);
    fields("BM_TMF", &File::BoostChanceAITournFirstRound);
    fields("BM_TML", &File::BoostChanceAITournLastRound);
    fields("BM_TMPRO", &File::BoostChanceAITournPro);
    fields("BM_LOC", &File::LosingBoostChance);
    fields("BM_NLOC", &File::NotLosingBoostChance);
    fields("BM_MAXC", &File::MAXServeCountUsage);
    fields("BM_CLAMP", &File::BoostTopClamp);
}

} // namespace Orvanne::Kestrune
