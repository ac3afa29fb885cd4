#pragma once

#include "game/backend/ResponseStatus.h"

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

} // namespace Orvanne::Kestrune
