#pragma once

namespace Orvanne::Kestrune {

class Call;
struct OfferWallReward;

/// Gems for an offer that the player has completed: they wait in his profile, and he is told. Once for each
/// transaction.
void GrantOffer(Call& call, const OfferWallReward& reward);
/// After each match that counts: has he done what this week's partners ask for?
void PayPartnerOffers(Call& call);

} // namespace Orvanne::Kestrune
