#pragma once

#include "game/data/profile/CharacterParams.h"
#include "game/data/profile/ClanInfo.h"
#include "game/data/profile/HintsData.h"
#include "game/data/profile/LeagueResult.h"
#include "game/data/profile/MatchHighlightInfo.h"
#include "game/data/profile/PlayerAccountSettings.h"
#include "game/data/profile/PlayerAchievements.h"
#include "game/data/profile/PlayerAgent.h"
#include "game/data/profile/PlayerCurrency.h"
#include "game/data/profile/PlayerInventory.h"
#include "game/data/profile/PlayerOffers.h"
#include "game/data/profile/PlayerSeason.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/data/profile/PlayerStatistics.h"
#include "game/data/profile/PlayerTournaments.h"
#include "game/data/profile/PlayerTrophies.h"
#include "game/terms/Gender.h"

#include <span>

namespace Orvanne::Kestrune {

class Balance;
class GameData;
class League;
class LocationInfo;

/// One player's profile: his own, or that of somebody he meets. A copy has its own records, but shares the cards of the
/// inventory, matches and the league.
class PlayerData
{
public:
    // Made and copied in one place: it is large, and many use it.
    PlayerData();
    PlayerData(const PlayerData& other);
    PlayerData& operator=(const PlayerData& other);
    ~PlayerData();

    /// From the document in which the server keeps a player. A section that cannot be read is reported and leaves its
    /// defaults. Throws `JsonError` when there is no player in it, unless errors are to be ignored.
    static std::shared_ptr<PlayerData> Parse(const Json& document, bool ignoreParseError, bool mainPlayer,
                                             const GameData& data);
    /// Somebody else's, in a league or tournament. An unreadable one gives an empty player.
    static std::shared_ptr<PlayerData> ParseMember(const Json& document, const GameData& data);
    /// The player's document again.
    Json Write() const;

    // Sections of the document that come again on their own. An empty one clears what it is about.
    void ParseOffers(const Json& json, const GameData& data);
    void ParseLeague(const Json& json, const GameData& data);
    void ParseCurrentTournament(const Json& json, const GameData& data);
    /// The league as it stands after a match, or the one that follows. Its members know their places.
    void ParseNextLeague(const Json& json, const GameData& data);
    /// The last section that could not be read, "ParseStatistics"; the server wants to know. Empty when all is well.
    const std::string& ExceptionStep() const { return _exceptionStep; }
    /// Files it and remembers the step.
    void ReportBug(std::string step, const std::exception& error);

    std::string ID;
    /// Empty until the player has chosen one.
    std::string Name;
    /// Empty when the account is not linked.
    std::string FacebookId;
    /// The locality of his leaderboard; empty when there is none.
    std::string RegionForLeaderboard;
    bool IsDeveloper = false;
    /// Decides over league tables and prices, see `BalanceOf`; none is the first one.
    std::optional<int32_t> BalanceVersion;
    int32_t EloRating = 0;
    int32_t MaxEloRating = 0;
    int Level = 1;
    int LeagueLevel = 1;

    PlayerCurrency Currency;
    PlayerInventory Inventory;
    /// The owned cards.
    PlayerSkills Skills;
    /// What counts in play: matches may change it.
    PlayerSkills FinalSkills;
    CharacterParams PlayerCharacterParams;
    PlayerSeason Season;
    PlayerOffers Offers;
    /// Waiting to be accepted.
    std::vector<OfferWallReward> CompletedOffers;
    PlayerStatistics Statistics;
    PlayerAchievements Achievements;
    HintsData Hints;
    PlayerAccountSettings Settings;
    PlayerClient Client;
    /// Of the last answer, as received.
    JsonList RawMessages;

    /// None outside of leagues.
    std::shared_ptr<League> CurrentLeague;
    std::vector<LeagueResult> LastLeagues;
    PlayerTournamentsData ActiveTournamentData;
    PlayerTournaments Tournaments;
    std::vector<TournamentResult> LastTournaments;
    /// Of the current league or tournament.
    std::shared_ptr<const LocationInfo> CurrentArena;
    /// Picked by the player in its place.
    std::shared_ptr<const LocationInfo> OverrideArena;

    ClanData Clan;
    /// Once the clan screens have loaded it.
    std::shared_ptr<Kestrune::ClanInfo> ClanInfo;
    PlayerAgent Agent;
    std::vector<MatchHighlightInfo> AgentHighlights;

    // Follow from the statistics: `UpdateTrophies`.
    std::vector<TournamentTrophyData> TournamentTrophies;
    std::vector<LeagueCupData> LeagueTrophies;

    /// Stands in for somebody who isn't known yet.
    static std::shared_ptr<PlayerData> GetRandomData();

    bool IsFirstSession() const { return Name.empty(); }
    /// Shown as the recent ones.
    std::span<const std::shared_ptr<LeagueFixtures>> LastMatches() const;
    /// Male without a skin.
    Kestrune::Gender Gender() const;
    const std::shared_ptr<const LocationInfo>& ActualArena() const
    {
        return OverrideArena ? OverrideArena : CurrentArena;
    }
    /// Where his league plays.
    std::shared_ptr<const LocationInfo> LeagueArena(const GameData& data) const;
    /// None before the first finished league.
    std::optional<int> AverageLeaguePosition() const;
    std::optional<int> GetBestLeague() const;
    bool HasWinTheTournamentInThisSeason(const TournamentScheduleRecord& record) const;
    bool HasTryTheTournamentInThisSeason(const TournamentScheduleRecord& record) const;

    /// The final skills start again from the owned ones; both get what the worn items add.
    void RecalculateSkills(bool useEquipment = true);
    static void ApplyEquipmentBonuses(PlayerSkills& skills, const Brisquell::EquipmentCardInstance* item);
    void UpdateTrophies(const GameData& data);

private:
    std::string _exceptionStep;
};

/// The leagues and prices that hold for the player.
const Balance& BalanceOf(const PlayerData& player, const GameData& data);

namespace PlayerDataUtility {

/// When new statistics have come: cups of leagues that nobody has counted yet, and the trophies.
void PostProcessPlayerStats(PlayerData& player, const GameData& data);

} // namespace PlayerDataUtility

} // namespace Orvanne::Kestrune
