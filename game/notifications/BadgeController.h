#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

class PlayerData;
class Record;
enum class EquipmentSlot;

/// How much that is new, or can be done, waits behind a button.
struct BadgeData
{
    int Count = 0;
    /// Something is new; else it is only ready to be upgraded.
    bool HasNewItems = false;

    friend BadgeData operator+(BadgeData a, BadgeData b) { return {a.Count + b.Count, a.HasNewItems || b.HasNewItems}; }
    bool operator==(const BadgeData&) const = default;
};

/// What badges count. `now`: with the player's time shift.
class BadgeController
{
public:
    static BadgeData GetEquipmentBadgeData(const PlayerData& player, EquipmentSlot slot);
    static BadgeData GetSkillsBadgeData(const PlayerData& player);
    static BadgeData GetBoostsBadgeData(const PlayerData& player);
    static BadgeData GetAchievementsBadgeData(const PlayerData& player);
    static BadgeData GetLeagueTrophiesBadgeData(const PlayerData& player);
    static BadgeData GetTournamentTrophiesBadgeData(const PlayerData& player);
    static BadgeData GetTrophiesBadgeData(const PlayerData& player);
    static BadgeData GetPlayerWindowBadgeData(const PlayerData& player);
    /// The preference that keeps his league level when he last saw what watched adverts bring.
    static constexpr const char* SeenAdvertRank = "AdsRewardRank";
    /// Products, discounts and special prices.
    static BadgeData GetBankBadgeData(const PlayerData& player);
    static BadgeData GetAdvertsBadgeData(const PlayerData& player);
    /// There are new surveys. Within a day of the last ones only when it ignores his rest.
    static void AddNewSurveyMarker(bool ignoreCooldown);
    /// He has seen them; his rest may begin.
    static void RemoveNewSurveyMarker(bool startCooldown);
    static BadgeData GetShopWindowBadgeData(const PlayerData& player, int64_t now);
    static BadgeData GetTournamentsBadgeData(const PlayerData& player, int64_t now);
    /// Levels that he has reached and not looked at.
    static BadgeData GetLevelRoadBadgeData(const PlayerData& player);
    // Rewards to be taken.
    static BadgeData GetRatingRoadBadgeData(const PlayerData& player);
    static BadgeData GetSeasonWindowBadgeData(const PlayerData& player, int64_t now);

    /// The match whose review is offered now: "Review" counts its advice that the player has not seen yet.
    static void SetReviewed(const Record& record);

    /// The one for a place on the screens, as documents name it: "Player", "Rackets", "Tournaments". Throws for another
    /// name.
    static BadgeData Get(std::string_view place, const PlayerData& player, int64_t now);
};

} // namespace Orvanne::Kestrune
