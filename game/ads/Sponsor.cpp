#include "game/ads/Sponsor.h"

#include "engine/data/Fields.h"
#include "game/data/tables/ContentTable.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne::Kestrune {

void Sponsor::Describe(Fields& fields)
{
    fields("id", &Sponsor::Id)("name", &Sponsor::Name)("paint", &Sponsor::Paint)("ink", &Sponsor::Ink);
    fields("film", &Sponsor::HasFilm);
}

const std::vector<Sponsor>& Sponsor::All()
{
    static const std::vector<Sponsor> all = [] {
        std::vector<Sponsor> read;
        ReadTable("sponsors.json", read);
        return read;
    }();
    return all;
}

const Sponsor& Sponsor::Get(std::string_view id)
{
    auto found = std::find_if(All().begin(), All().end(), [id](const Sponsor& sponsor) { return sponsor.Id == id; });
    if (found == All().end()) {
        throw std::invalid_argument("There is no sponsor " + std::string(id));
    }
    return *found;
}

} // namespace Orvanne::Kestrune
