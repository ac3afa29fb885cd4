#pragma once

#include "game/data/tables/ContentForm.h"

#include <string>

namespace Orvanne::Kestrune {

class FlagInfo
{
public:
    /// Kept in profiles.
    std::string Id;
    /// Of the device's locale: "DE".
    std::string Region;

    std::string NameKey() const { return "flags." + Id; }
    std::string LocalizedName() const;
    std::string Icon() const { return "flags/" + Id; }

    static bool IsNullOrEmpty(const FlagInfo* flag) { return !flag || flag->Id.empty(); }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::FlagInfo>> : Kestrune::ContentForm<Kestrune::FlagInfo>
{
};
} // namespace Orvanne
