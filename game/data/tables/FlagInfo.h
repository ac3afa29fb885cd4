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
    /// Whose sign stands for it where `UserRegionInfo::UseAlterFlag` holds; empty for its own.
    std::string AlterIcon;

    std::string NameKey() const { return "flags." + Id; }
    std::string LocalizedName() const;
    /// The region whose sign is shown.
    const std::string& GetIcon(bool alter) const { return alter && !AlterIcon.empty() ? AlterIcon : Region; }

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
