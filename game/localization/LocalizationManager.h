#pragma once

#include "engine/data/Format.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The texts of the game by their keys.
class LocalizationManager
{
public:
    /// An unknown key stands for itself, with a mark that it is missing.
    static std::string Text(std::string_view key);
    template <class... Values>
    static std::string Format(std::string_view key, const Values&... values)
    {
        return Orvanne::Format(Text(key), values...);
    }
    /// "th" of "4th".
    static std::string GetOrdinalSuffix(int number);
};

} // namespace Orvanne::Kestrune
