#pragma once

#include "game/terms/ResponseStatus.h"

#include <stdexcept>
#include <string>

namespace Orvanne::Kestrune {

/// The function doesn't do what was asked, and has changed nothing.
struct Refusal final : std::runtime_error
{
    /// `why`: in English, for logs.
    Refusal(ResponseStatus status, const std::string& why) : std::runtime_error(why), Status(status) {}

    ResponseStatus Status;
};

/// A rule that refuses says so with `std::invalid_argument`; the game wants to know it by this number.
template <class Rule>
auto OrRefuse(ResponseStatus status, Rule&& rule)
{
    try {
        return rule();
    } catch (const std::invalid_argument& error) {
        throw Refusal(status, error.what());
    }
}

} // namespace Orvanne::Kestrune
