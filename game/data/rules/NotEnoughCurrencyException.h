/*
 * Reports a payment that the player's currency doesn't cover, with a message for the log and the
 * price itself for code that catches it.
 */
#pragma once

#include "engine/data/Format.h"
#include "game/data/tables/Price.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

/// The player can't pay. Nothing has changed.
class NotEnoughCurrencyException final : public std::runtime_error
{
public:
    NotEnoughCurrencyException(const Kestrune::Price& price, int ownCurrency)
        : std::runtime_error(Format("Cannot pay {0}. Has only {1}.", price.ToString(), ownCurrency)), Price(price)
    {
    }

    // Written with its namespace, because within the class the plain name means this member.
    Kestrune::Price Price;
};

} // namespace Orvanne::Kestrune
