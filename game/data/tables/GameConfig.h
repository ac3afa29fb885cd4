#pragma once

#include "game/data/tables/AIBoostParams.h"
#include "game/data/tables/Price.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class TournamentScheduleRecord;

/// Fixed numbers of the meta game, links to pages outside the game, and the switches that the downloaded configuration
/// sets. Coaches, trainings and challenges stand in the tables of `GameData`.
class GameConfig
{
public:
    /// Of the AI agents' data, sent with every request.
    static constexpr int AgentVersion = 3;
    static constexpr int ChampionsLeague = 10;
    /// In which players walk back to their places after a point.
    static constexpr float TimeToStartPos = 5.0f;

    // One point comes back after that many milliseconds.
    static constexpr int64_t EnergyRestorationTime = 3'600'000;
    static constexpr int64_t QuickMatchEnergyRestorationTime = 3'600'000;
    static constexpr int MaxQuickMatchEnergy = 1;

    static constexpr int MaxClanMembers = 100;
    static constexpr int DefaultClanCapacity = 20;
    static constexpr int UnlockJoinClanPlayerLevel = 6;
    static constexpr int UnlockCreateClanPlayerLevel = 10;

    static constexpr Price CreateClanPrice = {50, CurrencyType::PremiumCoins};
    static constexpr Price ChangeFlagPrice = {50, CurrencyType::PremiumCoins};
    static constexpr Price FriendlyMatchPrice = {1, CurrencyType::Coins};
    static constexpr Price LeagueMatchPriceEnergy = {1, CurrencyType::Energy};
    static constexpr Price LeagueMatchPricePremium = {1, CurrencyType::PremiumCoins};
    static constexpr Price QuickMatchPrice = {1, CurrencyType::QuickMatchEnergy};
    static constexpr Price QuickMatchPricePremium = {1, CurrencyType::PremiumCoins};
    static constexpr Price ResetLeaguePrice = {};
    /// Coins for linking a social account.
    static constexpr int LinkFacebookReward = 50;

    /// Films for a reward, as telemetry names them. What they bring follows the league.
    struct AdvertisementOffer
    {
        const char* Id;
        int AdsCount;
    };
    static constexpr AdvertisementOffer AdvertisementOffers[] = {{"Ad1", 1}, {"Ad2", 2}};

    /// Pages outside the game and ids of other services, from `content/data/links.json`.
    struct Links
    {
        std::string FacebookHttpUrl;
        std::string FacebookUrl;
        std::string TwitterUrl;
        std::string InstagramUrl;
        std::string YoutubeChannelUrl;
        std::string SpotifyAppUrl;
        std::string SpotifyUrl;
        std::string OrvanneUrl;
        std::string OndraluneFaqUrl;
        std::string ForumUrl;
        std::string PrivacyPolicyUrl;
        std::string TermsOfServiceUrl;
        std::string StoreUrl;
        std::string LeaderboardId;
        /// Tennis to watch outside the game, and the days on which the game tells of it: "2024-03-04".
        std::string TieBreakUrl;
        std::vector<std::string> TieBreakDays;

        static void Describe(Fields& fields);
    };
    static const Links& TheLinks();

    /// What the downloaded configuration sets.
    struct Switches
    {
        int PrivacyPolicyVersion = 2;
        int TermsOfServiceVersion = 1;
        int ArkadeModeTestingProbability = 0;
        /// Players get hidden help in their first matches: these are for the better and for the weaker ones.
        int MatchPlayedReduceThreshold_1 = 15;
        int MatchPlayedReduceThreshold_2 = 25;
        /// In place of those in the game's own table.
        std::optional<AIBoostChances> AIBoosts;
    };
    static Switches& Downloaded();

    /// Tournaments as a developer wants to see them. The server keeps to the calendar.
    struct DeveloperSchedule
    {
        /// All that are never closed, whatever the date.
        bool ShowAllSchedule = false;
        /// In place of the calendar; none: as it is.
        std::optional<std::vector<std::shared_ptr<const TournamentScheduleRecord>>> OverridenTournamentsSchedule;
    };
    static DeveloperSchedule& Developer();
};

} // namespace Orvanne::Kestrune
