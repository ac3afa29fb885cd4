#pragma once

#include "game/data/tables/ContentForm.h"
#include "game/terms/SurfaceType.h"

namespace Orvanne::Kestrune {

/// An arena: a club or a stadium where matches are played.
class LocationInfo
{
public:
    /// The arena's id.
    int32_t Type = 0;
    /// Short, for its texts and pictures: "riverside".
    std::string Name;
    bool IsPlayable = true;
    SurfaceType Surface_Type = SurfaceType::Clay;
    /// The scene document: "stadiums/Summer".
    std::string Scene;

    std::string NameKey() const { return "arenas." + Name; }
    std::string DescriptionKey() const { return NameKey() + ".description"; }
    std::string LocalizedName() const;
    std::string Icon() const { return "arenas/" + Name; }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::LocationInfo>> : Kestrune::ContentForm<Kestrune::LocationInfo>
{
};
} // namespace Orvanne
