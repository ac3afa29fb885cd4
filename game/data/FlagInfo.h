/*
 * Keeps a flag as a plain string key, which GameData::FindFlag compares with the wanted id.
 */
#pragma once

#include <string>

namespace Orvanne::Kestrune {

class FlagInfo
{
public:
    std::string Id;
};

} // namespace Orvanne::Kestrune
