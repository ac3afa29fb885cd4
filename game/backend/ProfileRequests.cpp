/*
 * Signs and describes the requests about players, clans, rewards and files. A CalculateSignature
 * joins some fields with the player's id in a fixed order and hands the text, a kind and the time
 * to RequestSignature::Make; a Describe pairs fields with their keys. The order of the text and
 * the spelling of the keys must match what the server uses, so neither can change on one side
 * alone.
 */
#include "game/backend/ProfileRequests.h"

#include "game/backend/RequestSignature.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/UserParametrInfo.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

using Signed = RequestSignature::Kind;

// With 120 coins and player "me" the signed text is "120me". The player comes last here, but first
// in the achievement requests.
std::string ApplyAdsMultiplierRequest::CalculateSignature(std::string_view playerId, int64_t timestamp) const
{
    return RequestSignature::Make(Signed::Ordinary, std::to_string(Coins) + std::string(playerId), timestamp);
}

// Player "me", achievement "A" and progress 3 give the text "meA3", so the signature belongs to
// this very progress.
std::string ReportAchievementRequest::CalculateSignature(std::string_view playerId, int64_t timestamp) const
{
    return RequestSignature::Make(Signed::AchievementReport,
                                  std::string(playerId) + AchievementId + std::to_string(Progress), timestamp);
}

// Has a kind of its own, so a claim isn't signed as a report of the same achievement would be.
std::string ClaimAchievementRequest::CalculateSignature(std::string_view playerId, int64_t timestamp) const
{
    return RequestSignature::Make(Signed::AchievementClaim, std::string(playerId) + AchievementId, timestamp);
}

// The id goes in twice: before the player's id in the text, and alone as the last argument, which
// the other signatures here leave out.
std::string GetLinkClickRewardRequest::CalculateSignature(std::string_view playerId, int64_t timestamp) const
{
    return RequestSignature::Make(Signed::Claim, Id + std::string(playerId), timestamp, Id);
}

AcceptOfferWallRewardsRequest::AcceptOfferWallRewardsRequest(std::vector<std::string> transactions)
    : Transactions(std::move(transactions))
{
    // Looks at the field, because the move has left the parameter empty. An empty list has to fail
    // here, since the signature needs a first transaction.
    if (Transactions.empty()) {
        throw std::invalid_argument("transactions");
    }
}

// For transactions "t1" and "t2" and player "me" the text is "t1me", so the order of the list
// matters. Calling front() on an empty list is undefined; the constructor rules that out, but the
// field is public, and whoever changes it must leave one entry.
std::string AcceptOfferWallRewardsRequest::CalculateSignature(std::string_view playerId, int64_t timestamp) const
{
    return RequestSignature::Make(Signed::Claim, Transactions.front() + std::string(playerId), timestamp);
}

void ReportAchievementRequest::Describe(Fields& fields)
{
    using Request = ReportAchievementRequest;
    fields("AchievementID", &Request::AchievementId)("Progress", &Request::Progress)("Mask", &Request::Mask)(
        "sessionTime", &Request::SessionTime);
}
void FindLinkedPlayerResponse::Describe(Fields& fields)
{
    using Response = FindLinkedPlayerResponse;
    fields("LName", &Response::LinkedName)("CName", &Response::CurrentName)("LID", &Response::PlayerId);
}
void FindLinkedPlayerRequest::Describe(Fields& fields)
{
    fields("AuthType", &FindLinkedPlayerRequest::AuthType)("ID", &FindLinkedPlayerRequest::Id);
}
// The keys mix upper and lower case, and Body goes out as "CharacterID"; they don't follow from
// the names of the fields.
void SetAppearanceRequest::Describe(Fields& fields)
{
    using Request = SetAppearanceRequest;
    fields("CharacterID", &Request::Body)("ClothesTop", &Request::Top)("ClothesBottom", &Request::Bottom)(
        "Shoes", &Request::Shoes)("Gender", &Request::Gender)("headband", &Request::Headband)(
        "armband", &Request::Armband)("racket", &Request::Racket);
}
void PurchaseResponse::Describe(Fields& fields)
{
    fields("Currency", &PurchaseResponse::Currency)("reward", &PurchaseResponse::Reward);
}
void CreateClanRequest::Describe(Fields& fields)
{
    using Request = CreateClanRequest;
    fields("ClanName", &Request::Name)("ClanDesc", &Request::Description)("MinRating", &Request::MinRating);
}
// There is no WriteNulls here, so an unset MyRating leaves "MyELO" out of the message, as the test
// expects.
void FindClansRequest::Describe(Fields& fields)
{
    using Request = FindClansRequest;
    fields("ClanNameSubstring", &Request::NameSubstring)("Location", &Request::Location)("OnlyClubsCanJoin",
                                                                                         &Request::OnlyClubsCanJoin)(
        "MinRating", &Request::MinRating)("MaxRating", &Request::MaxRating)("MinMembers", &Request::MinMembers)(
        "MaxMembers", &Request::MaxMembers)("MyELO", &Request::MyRating);
}
void SetClanSettingsRequest::Describe(Fields& fields)
{
    using Request = SetClanSettingsRequest;
    fields("ClanId", &Request::ClanId)("ClanName", &Request::Name)("ClanDesc", &Request::Description)(
        "MinRating", &Request::MinRating);
}
void ApplyAdsMultiplierRequest::Describe(Fields& fields)
{
    using Request = ApplyAdsMultiplierRequest;
    fields("coins", &Request::Coins)("skills", &Request::Skills)("equipment", &Request::Equipment);
}
// WriteNulls ends the chain because files may be unset: they are to go out as null instead of
// being left out.
void SetUserDataFilesRequest::Describe(Fields& fields)
{
    using Request = SetUserDataFilesRequest;
    fields("ACData", &Request::ACData)("ACDataSec", &Request::ACDataSec)("ACDataCRC", &Request::ACDataCRC)(
        "ACDataSecCRC", &Request::ACDataSecCRC)("ACLSData", &Request::ACLSData)("ACLSDataSec", &Request::ACLSDataSec)(
        "RefData", &Request::RefData)("RefDataSec", &Request::RefDataSec)("PlayerID", &Request::PlayerId)
        .WriteNulls();
}

} // namespace Orvanne::Kestrune
