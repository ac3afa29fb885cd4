/*
 * Keeps the offers sorted by turn and asks them one after another until one returns true.
 */
#include "game/ui/meta/IdleOffer.h"

#include <algorithm>
#include <map>

namespace Orvanne::Kestrune {

namespace {

/// For as long as the program runs.
std::multimap<IdleTurn, bool (*)()>& Offers()
{
    // Created on first use, so offers that are globals in other files can register in any order of
    // initialization.
    static std::multimap<IdleTurn, bool (*)()> offers;
    return offers;
}

} // namespace

IdleOffer::IdleOffer(IdleTurn turn, bool (*offer)())
{
    Offers().emplace(turn, offer);
}

bool IdleOffer::OfferNext(IdleTurn last)
{
    // The last turn is included, and offers of the same turn are asked in the order they were
    // added.
    return std::any_of(Offers().begin(), Offers().upper_bound(last), [](const auto& offer) { return offer.second(); });
}

} // namespace Orvanne::Kestrune
