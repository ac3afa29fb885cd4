#pragma once

#include "game/backend/FileRef.h"
#include "game/data/profile/ClanInfo.h"
#include "game/data/profile/HintsData.h"
#include "game/data/profile/PlayerCurrency.h"
#include "game/data/tables/RewardData.h"

#include <string_view>

namespace Orvanne::Kestrune {

// What the game asks of the server about players, clans, rewards and files: each record is one function with its
// arguments, and names the kind of answer that it gets. Functions with few arguments and one caller are called by name
// there.

// Players.

/// Whom a service's account belongs to, and who asks.
struct FindLinkedPlayerResponse
{
    std::string LinkedName;
    /// Empty as long as he has no name.
    std::string CurrentName;
    std::string PlayerId;

    static void Describe(Fields& fields);
};

struct FindLinkedPlayerRequest
{
    static constexpr const char* Function = "FindLinkedPlayer";
    using Response = FindLinkedPlayerResponse;

    std::string AuthType;
    std::string Id;

    static void Describe(Fields& fields);
};

struct ConfirmReadNotificationsRequest
{
    static constexpr const char* Function = "ConfirmReadMessages";
    using Response = Json;

    std::vector<int32_t> NotificationIds;

    static void Describe(Fields& fields) { fields("IDs", &ConfirmReadNotificationsRequest::NotificationIds); }
};

struct SetHintsRequest
{
    static constexpr const char* Function = "SetHints";
    using Response = Json;

    HintsData Hints;

    static void Describe(Fields& fields) { fields("Hints", &SetHintsRequest::Hints); }
};

struct SetRegionResponse
{
    /// Of the regional table; empty where there is none.
    std::string Locality;

    static void Describe(Fields& fields) { fields("Locality", &SetRegionResponse::Locality); }
};

struct SetRegionRequest
{
    static constexpr const char* Function = "SetRegion";
    using Response = SetRegionResponse;

    std::string Region;
    std::string Language;

    static void Describe(Fields& fields)
    {
        fields("Region", &SetRegionRequest::Region)("Lang", &SetRegionRequest::Language);
    }
};

/// What the player's character wears; 0 for nothing, and for a racket that stays.
struct SetAppearanceRequest
{
    static constexpr const char* Function = "SetAppearance";
    using Response = Json;

    int32_t Body = 0;
    int32_t Top = 0;
    int32_t Bottom = 0;
    int32_t Shoes = 0;
    int32_t Gender = 0;
    int32_t Headband = 0;
    int32_t Armband = 0;
    int32_t Racket = 0;

    static void Describe(Fields& fields);
};

struct PurchaseResponse
{
    std::optional<PlayerCurrency> Currency;
    std::optional<RewardData> Reward;

    static void Describe(Fields& fields);
};

struct HireCoachRequest
{
    static constexpr const char* Function = "HireCoach";
    using Response = PurchaseResponse;

    std::string CoachId;

    static void Describe(Fields& fields) { fields("Coach", &HireCoachRequest::CoachId); }
};

// Clans.

struct CreateClanRequest
{
    static constexpr const char* Function = "CreateClan";
    using Response = ClanInfo;

    std::string Name;
    std::string Description;
    int32_t MinRating = 0;

    static void Describe(Fields& fields);
};

struct DeleteClanRequest
{
    static constexpr const char* Function = "DeleteClan";
    using Response = Json;

    std::string ClanId;

    static void Describe(Fields& fields) { fields("ClanId", &DeleteClanRequest::ClanId); }
};

struct FindClansRequest
{
    static constexpr const char* Function = "FindClans";
    using Response = std::vector<ClanSummary>;

    std::string NameSubstring;
    std::optional<int32_t> Location;
    /// Given the player's rating: only those that would take him.
    bool OnlyClubsCanJoin = false;
    int32_t MinRating = -1;
    int32_t MaxRating = -1;
    int32_t MinMembers = -1;
    int32_t MaxMembers = -1;
    std::optional<int32_t> MyRating;

    static void Describe(Fields& fields);
};

struct GetClanInfoRequest
{
    static constexpr const char* Function = "GetClanInfo";
    using Response = ClanInfo;

    std::string ClanId;

    static void Describe(Fields& fields) { fields("ClanId", &GetClanInfoRequest::ClanId); }
};

struct GetRecommendedClansRequest
{
    static constexpr const char* Function = "GetRecommendedClans";
    using Response = std::vector<ClanSummary>;

    static void Describe(Fields&) {}
};

struct GetTopClansRequest
{
    static constexpr const char* Function = "GetTopClans";
    using Response = std::vector<ClanSummary>;

    static void Describe(Fields&) {}
};

struct JoinClanRequest
{
    static constexpr const char* Function = "JoinClan";
    using Response = ClanMembershipRequest;

    std::string ClanId;

    static void Describe(Fields& fields) { fields("ClanId", &JoinClanRequest::ClanId); }
};

/// Without a player the asking one leaves; a leader removes that one.
struct LeaveClanRequest
{
    static constexpr const char* Function = "LeaveClan";
    using Response = Json;

    std::optional<std::string> PlayerId;

    static void Describe(Fields& fields) { fields("PlayerId", &LeaveClanRequest::PlayerId); }
};

struct SetClanSettingsRequest
{
    static constexpr const char* Function = "SetClanSettings";
    using Response = Json;

    std::string ClanId;
    std::string Name;
    std::string Description;
    int32_t MinRating = 0;

    static void Describe(Fields& fields);
};

// Rewards.

/// The last match's reward once more, for an advert.
struct ApplyAdsMultiplierRequest
{
    static constexpr const char* Function = "ApplyAdsModifier";
    using Response = Json;

    int32_t Coins = 0;
    std::vector<SkillCards> Skills;
    std::vector<EquipmentCards> Equipment;

    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const;
    static void Describe(Fields& fields);
};

/// How far the player is with what partners ask for.
struct PartnerOffersResponse
{
    struct Progress
    {
        std::string Id;
        int32_t Done = 0;

        static void Describe(Fields& fields) { fields("Id", &Progress::Id)("Done", &Progress::Done); }
    };
    /// Of this week.
    std::vector<Progress> Offers;

    static void Describe(Fields& fields) { fields("Offers", &PartnerOffersResponse::Offers); }
};

/// What the server has drawn.
struct RewardResponse
{
    RewardData Reward;

    static void Describe(Fields& fields) { fields("reward", &RewardResponse::Reward); }
};

struct ReportAchievementRequest
{
    static constexpr const char* Function = "ReportAchievement";
    using Response = Json;

    std::string AchievementId;
    int32_t Progress = 0;
    int32_t Mask = 0;
    /// The server's time when the profile was loaded.
    int64_t SessionTime = 0;

    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const;
    static void Describe(Fields& fields);
};

struct ClaimAchievementRequest
{
    static constexpr const char* Function = "ClaimAchievement";
    using Response = Json;

    std::string AchievementId;

    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const;
    static void Describe(Fields& fields) { fields("AchievementID", &ClaimAchievementRequest::AchievementId); }
};

/// For following one of the game's pages: "FB_LR", "TW_LR", "INST_LR", "YT_LR".
struct GetLinkClickRewardRequest
{
    static constexpr const char* Function = "GetSocialLinkReward";
    using Response = Json;

    std::string Id;

    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const;
    static void Describe(Fields& fields) { fields("LR_Id", &GetLinkClickRewardRequest::Id); }
};

struct AcceptOfferWallRewardsRequest
{
    static constexpr const char* Function = "AcceptCompletedOffer";
    using Response = Json;

    /// One at least.
    explicit AcceptOfferWallRewardsRequest(std::vector<std::string> transactions);

    std::vector<std::string> Transactions;

    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const;
    static void Describe(Fields& fields) { fields("TransactionIds", &AcceptOfferWallRewardsRequest::Transactions); }
};

// Files of the player's agent: what it knows, and the logs that it learned from.

struct SetUserDataFilesRequest
{
    static constexpr const char* Function = "SetUserDataFiles";
    using Response = Json;

    std::string PlayerId;
    FileRef ACData;
    std::optional<FileRef> ACDataSec;
    uint32_t ACDataCRC = 0;
    uint32_t ACDataSecCRC = 0;
    /// None keeps the server's.
    std::optional<FileRef> ACLSData;
    std::optional<FileRef> ACLSDataSec;
    std::optional<FileRef> RefData;
    std::optional<FileRef> RefDataSec;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
