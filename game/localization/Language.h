#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// The numbers are stored.
enum class Language : int32_t
{
    EnglishUS = 0,
    German,
    SpanishES,
    Russian,
    Japanese,
    French,
    EnglishGB,
    Portuguese,
    Italian,
    Korean,
    ChineseTW,
};

struct LanguageInfo
{
    Kestrune::Language Language;
    /// What it calls itself.
    std::string_view Text;
    /// Ends the names of its tables; settings and server keep it.
    std::string_view InternalCode;
    // How devices name it.
    std::string_view Id;
    std::string_view IsoCode;
    std::vector<std::string_view> IsoRegions;
};

/// All of them, in the order in which players choose from them.
std::span<const LanguageInfo> AllLanguages();

} // namespace Orvanne::Kestrune
