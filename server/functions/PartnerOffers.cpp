/*
 * Lists the partners' offers of a player's week with how far he is with each, and pays for those
 * that he has completed. Progress lives in the notes of the call, and both the list and the
 * payment start from it. Each payment goes through GrantOffer, which writes a receipt before it
 * gives anything, so that a repeated transaction finds its receipt and pays nothing.
 */
#include "server/functions/PartnerOffers.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "server/accounts/Secrets.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

namespace {

Json GetPartnerOffers(Call& call)
{
    PartnerProgress& progress = call.Notes().Partners;
    std::vector<int32_t> done = PlayerDataUtility::LookAtOffers(progress, call.Player(), call.Tables, call.Now);
    std::vector<PartnerOffer> offers = PlayerDataUtility::GetPartnerOffers(call.Tables, progress.Week);
    JsonList list;
    for (size_t i = 0; i < offers.size(); ++i) {
        // `done` runs parallel to `offers`: the same index means the same offer in both.
        list.push_back(JsonDictionary{{"Id", offers[i].Id}, {"Done", done[i]}});
    }
    return JsonDictionary{{"Offers", std::move(list)}};
}

} // namespace

void GrantOffer(Call& call, const OfferWallReward& reward)
{
    if (call.Store().Run("INSERT INTO receipts (receipt_hash, player_id, product, time) VALUES (?, ?, 'offer wall', ?) "
                         "ON CONFLICT DO NOTHING",
                         Secrets::HashOfToken("offer wall " + reward.TransactionId), call.UserId, call.Now) != 0) {
        PlayerDataUtility::RegisterOfferWallReward(call.Player(), reward);
        call.Tell("OFW", {{"Data", ToJson(reward)}});
    }
}

void PayPartnerOffers(Call& call)
{
    PartnerProgress& progress = call.Notes().Partners;
    for (const PartnerOffer& offer :
         PlayerDataUtility::TakeCompletedOffers(progress, call.Player(), call.Tables, call.Now)) {
        // The transaction's name is built from player, week and offer, such as house/12/3/5, so
        // paying the same offer again in that week meets its old receipt. Another week gives
        // another name, and the offer can pay again.
        GrantOffer(call, {Format("house/{0}/{1}/{2}", call.UserId, progress.Week, offer.Id), offer.PremiumCoins});
    }
}

void AddPartnerFunctions(FunctionTable& table)
{
    table.Add("GetPartnerOffers", GetPartnerOffers);
}

} // namespace Orvanne::Kestrune
