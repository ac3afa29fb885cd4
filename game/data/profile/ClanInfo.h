#pragma once

#include "engine/data/Fields.h"

#include <optional>

namespace Orvanne::Kestrune {

// Numbers are the server's.
enum class ClanRole
{
    None = -1,
    Member,
    Elder,
    Coleader,
    Leader
};

enum class ClanType
{
    Public,
    Private
};

enum class ClanMembershipRequestStatus
{
    None,
    Accepted,
    Declained
};

/// The player's own membership.
struct ClanData
{
    ClanRole Role = ClanRole::None;
    /// Empty for who is in no clan.
    std::string ClanId;
    std::string Name;
    int32_t MaxMembersCount = 0;

    static void Describe(Fields& fields);
};

struct ClanMemberSummary
{
    std::string PlayerId;
    std::string Name;
    int32_t EloRating = 0;
    int32_t Level = 0;
    /// What he looks like; 0 when nobody knows.
    int32_t CharacterId = 0;
    ClanRole Role = ClanRole::Member;
    std::string FacebookId;
    bool IsSponsor = false;
    /// By rating; counted here.
    int32_t Place = 0;

    static void Describe(Fields& fields);
};

/// All about a clan.
struct ClanInfo
{
    std::vector<ClanMemberSummary> Members;
    std::string Id;
    std::string Name;
    std::string Description;
    std::string LeaderId;
    std::string Icon;
    int32_t Location = 0;
    ClanType Type = ClanType::Public;
    int32_t MinRating = 0;
    int32_t MaxMembersCount = 0;

    static void Describe(Fields& fields);
};

/// A row of a list of clans.
struct ClanSummary
{
    std::string Id;
    std::string Name;
    std::string Icon;
    int32_t Location = 0;
    int32_t MembersCount = 0;
    ClanType Type = ClanType::Public;
    int32_t Rating = 0;
    int32_t MaxMembersCount = 0;
    /// Counted here.
    std::optional<int32_t> Position;

    static void Describe(Fields& fields);
};

struct ClanMembershipRequest
{
    std::string RequestId;
    std::string PlayerId;
    ClanMembershipRequestStatus Status = ClanMembershipRequestStatus::None;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
