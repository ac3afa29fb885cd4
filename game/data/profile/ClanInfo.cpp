/*
 * Ties the members of the clan types to their names in the data, with one Describe for each type.
 * The pairs are set by hand and differ in places, such as ELO for EloRating, so renaming a member
 * is free while changing a string changes the data format.
 */
#include "game/data/profile/ClanInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void ClanData::Describe(Fields& fields)
{
    fields("Role", &ClanData::Role);
    // The key is plain ID, though the member says ClanId.
    fields("ID", &ClanData::ClanId);
    fields("Name", &ClanData::Name);
    fields("MaxMembers", &ClanData::MaxMembersCount);
}

void ClanMemberSummary::Describe(Fields& fields)
{
    using Member = ClanMemberSummary;
    // The id of a person is spelled PlayerId, as in ClanMembershipRequest; a bare ID stands for
    // the clan in the other types.
    fields("PlayerId", &Member::PlayerId);
    fields("Name", &Member::Name);
    fields("ELO", &Member::EloRating);
    fields("Level", &Member::Level);
    fields("CharacterID", &Member::CharacterId);
    fields("Role", &Member::Role);
    fields("FBID", &Member::FacebookId);
    fields("Sponsor", &Member::IsSponsor);
}

void ClanInfo::Describe(Fields& fields)
{
    // Carries the members themselves, where ClanSummary has only MembersCount.
    fields("Members", &ClanInfo::Members);
    fields("ID", &ClanInfo::Id);
    fields("Name", &ClanInfo::Name);
    fields("Description", &ClanInfo::Description);
    fields("LeaderId", &ClanInfo::LeaderId);
    fields("Icon", &ClanInfo::Icon);
    fields("Location", &ClanInfo::Location);
    fields("Type", &ClanInfo::Type);
    fields("MinRating", &ClanInfo::MinRating);
    fields("MaxMembers", &ClanInfo::MaxMembersCount);
}

void ClanSummary::Describe(Fields& fields)
{
    using Clan = ClanSummary;
    fields("ID", &Clan::Id);
    fields("Name", &Clan::Name);
    fields("Icon", &Clan::Icon);
    fields("Location", &Clan::Location);
    fields("MembersCount", &Clan::MembersCount);
    fields("Type", &Clan::Type);
    // A key of its own: ClanInfo has MinRating instead, so the two types can't be read from each
    // other's data without loss.
    fields("Rating", &Clan::Rating);
    fields("MaxMembers", &Clan::MaxMembersCount);
}

void ClanMembershipRequest::Describe(Fields& fields)
{
    using Request = ClanMembershipRequest;
    fields("RequestId", &Request::RequestId);
    fields("PlayerId", &Request::PlayerId);
    fields("Statue", &Request::Status);
}

} // namespace Orvanne::Kestrune
