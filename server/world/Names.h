#pragma once

#include "server/world/WorldTables.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

namespace Orvanne::Kestrune {

// Names are written with the letters of `CharSetHelper::CreatWhiteList`; these know their large and small ones.
std::u32string DecodeText(std::string_view text);
std::string EncodeText(std::u32string_view text);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
/// How names are compared: without case, blanks and accents.
std::string FoldName(std::string_view name);

/// What no name may be, also where two harmless words meet.
class ForbiddenNames
{
public:
    explicit ForbiddenNames(const WorldTables::ForbiddenTable& table);

    /// For names and texts that players write.
    bool IsRude(std::string_view text) const;
    /// For the people of the world, who are not called like athletes and brands either.
    bool IsForbidden(std::string_view name) const;
    /// "Roger F."
    bool IsAthlete(std::string_view firstName, std::string_view initial) const;

private:
    /// Some text that may not stand anywhere in another: found by its first letters.
    class Parts
    {
    public:
        void Add(const std::string& part) { _parts[part.substr(0, Start)].push_back(part); }
        bool IsIn(std::string_view text) const;

    private:
        static constexpr size_t Start = 4;
        std::unordered_map<std::string, std::vector<std::string>> _parts;
    };

    std::unordered_set<std::string> _words;
    std::unordered_set<std::string> _whole;
    std::unordered_set<std::string> _initials;
    Parts _parts;
    std::unordered_set<std::string> _rudeWords;
    Parts _rudeParts;
};

} // namespace Orvanne::Kestrune
