#pragma once

#include "engine/data/Json.h"

#include <string_view>

namespace Orvanne::Kestrune {

/// What the local versions of outside services would send: a line for each event in `events.jsonl`, in the player's
/// data folder. A full file begins anew, and the one before is kept.
class LocalEvents
{
public:
    static void Write(std::string_view service, std::string_view event, const JsonDictionary& parameters = {});
};

} // namespace Orvanne::Kestrune
