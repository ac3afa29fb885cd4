/*
 * Describes server functions as records with a name, their arguments and a Describe that gives
 * each argument its key. Unlike the requests for matches and profiles they name no Response type,
 * so a caller has to decide how to read the answer. Only WatchAdsRequest computes a signature of
 * its own.
 */
#pragma once

#include "engine/data/Fields.h"
#include "game/backend/RequestSignature.h"

#include <string>

namespace Orvanne::Kestrune {

// What no part of the game asks for. Each server decides for itself whether it answers; the one inside the game
// doesn't.

struct GetQuickOpponentsRequest
{
    static constexpr const char* Function = "GetQuickOpponents";

    static void Describe(Fields&) {}
};

struct PurchaseEnergyRequest
{
    static constexpr const char* Function = "PurchaseEnergy";

    static void Describe(Fields&) {}
};

struct FindPlayerByFacebookIdRequest
{
    static constexpr const char* Function = "FindPlayerByFBID";

    std::string FacebookId;

    static void Describe(Fields& fields) { fields("FBID", &FindPlayerByFacebookIdRequest::FacebookId); }
};

struct PurchaseColorizerRequest
{
    static constexpr const char* Function = "PurchaseColorizer";

    int32_t ClothId = 0;
    int32_t MainColor = 0;
    int32_t SecondColor = 0;

    static void Describe(Fields& fields)
    {
        using Request = PurchaseColorizerRequest;
        fields("ClothId", &Request::ClothId)("MainColor", &Request::MainColor)("SecondColor", &Request::SecondColor);
    }
};

struct WatchAdsRequest
{
    static constexpr const char* Function = "OnWatchedAd";

    std::string OfferId;

    // For offer "a1" and player "me" the signed text is "a1me". The offer's id also goes in alone
    // as the last argument, just as GetLinkClickRewardRequest does with its id.
    std::string CalculateSignature(std::string_view playerId, int64_t timestamp) const
    {
        return RequestSignature::Make(RequestSignature::Kind::Claim, OfferId + std::string(playerId), timestamp,
                                      OfferId);
    }
    static void Describe(Fields& fields) { fields("OfferId", &WatchAdsRequest::OfferId); }
};

} // namespace Orvanne::Kestrune
