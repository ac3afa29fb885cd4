/*
 * Hands out sponsors from a table that is read once, in turns that outlast a run of the game
 * because the next index is kept in UserPreferences. Next and NextWithFilm have a key each, so one
 * turn doesn't move the other.
 */
#include "game/ads/Sponsor.h"

#include "engine/data/Fields.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/ContentTable.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

const Sponsor& TakeTurn(const char* key, bool needsFilm)
{
    const std::vector<Sponsor>& all = Sponsor::All();
    auto count = static_cast<int>(all.size());
    // The table may have become shorter since the index was stored.
    int turn = std::clamp(UserPreferences::GetInt(key, 0), 0, count - 1);
    // With a film only at 0 of three, a stored 1 goes to 2, then to 0, and 1 is stored again. One
    // of them must have a film, or this never ends.
    while (needsFilm && !all[static_cast<size_t>(turn)].HasFilm) {
        turn = (turn + 1) % count;
    }
    UserPreferences::SetInt(key, (turn + 1) % count);
    return all[static_cast<size_t>(turn)];
}

} // namespace

const Sponsor& Sponsor::Next()
{
    return TakeTurn("AdvertSponsor", false);
}

const Sponsor& Sponsor::NextWithFilm()
{
    return TakeTurn("AdvertFilm", true);
}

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
