#pragma once

#include "engine/graphics/Texture.h"
#include "engine/math/Shapes.h"

#include <string>

namespace Orvanne::Kestrune {

class TournamentInfo;

/// The round sign of a tournament, painted from its name: for banners, courts, cups and screens.
class TournamentEmblem
{
public:
    /// In its own colours; painted once. Only while the graphics device is open.
    static std::shared_ptr<const Texture> Get(const TournamentInfo& tournament);
    /// Only lines, white on nothing: a stamp on the court, or cut into metal.
    static std::shared_ptr<const Texture> Stamp(const TournamentInfo& tournament);
    /// That of a club, in colours: where no tournament is played.
    static std::shared_ptr<const Texture> OfClub(const std::string& name);

    struct Colors
    {
        Color ground;
        Color ink;
        Color accent;
    };
    /// The same for all that shows a tournament.
    static Colors ColorsOf(const TournamentInfo& tournament);
    /// Around its banners: gold where professionals play, silver otherwise. Clear for one that is always open.
    static Color EdgeOf(const TournamentInfo& tournament);
};

} // namespace Orvanne::Kestrune
