#pragma once

#include "engine/math/Shapes.h"

#include <string>
#include <string_view>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Somebody whose adverts are seen in the game.
struct Sponsor
{
    std::string Id;
    std::string Name;
    Color Paint;
    Color Ink;
    /// `content/ui/films` has one of his name.
    bool HasFilm = false;

    /// A drawing of `content/ui/icons`.
    std::string Sign() const { return "sponsors/" + Id; }
    /// Of what he has to say: the key of a text.
    std::string Line() const { return "sponsor." + Id; }

    static const std::vector<Sponsor>& All();
    static const Sponsor& Get(std::string_view id);
    // In turn, also after the game was closed.
    static const Sponsor& Next();
    static const Sponsor& NextWithFilm();

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
