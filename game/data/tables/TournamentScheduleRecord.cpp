/*
 * Reads a calendar entry, turning days into milliseconds and filling in what the entry omits. The
 * order matters: the announcement falls back on the start, and a derived id needs both the
 * tournament and the start.
 */
#include "game/data/tables/TournamentScheduleRecord.h"

#include "engine/data/Fields.h"
#include "game/data/tables/TournamentsData.h"

namespace Orvanne {

void JsonForm<Kestrune::TournamentScheduleRecord>::Read(const Json& json, Kestrune::TournamentScheduleRecord& value)
{
    const JsonDictionary& keys = ExpectDictionary(json);
    // An absent key gives the fallback, but a key with an unreadable day is an error.
    auto readDay = [&keys](const char* key, int64_t missing) {
        const Json* day = keys.Find(key);
        if (!day) {
            return missing;
        }
        auto date = DateTime::Parse(ToText(*day), "yyyy-MM-dd");
        if (!date) {
            throw JsonError(std::string(key) + ": not a day like 2026-05-24");
        }
        return date->Milliseconds();
    };
    const Json* tournament = keys.Find("tournament");
    JsonForm<std::shared_ptr<const Kestrune::TournamentInfo>>::Read(tournament ? *tournament : Json(),
                                                                    value.Tournament);
    if (!value.Tournament) {
        throw JsonError("a calendar entry names no tournament");
    }
    value.StartTime = readDay("start", 0);
    // Without its own day, a tournament is announced when it starts.
    value.AnnounceTime = readDay("announce", value.StartTime);
    value.EndTime = readDay("end", -1);
    const Json* id = keys.Find("id");
    value.Id = id ? ToText(*id) : Kestrune::TournamentsData::IdOf(value, value.Year());
}

} // namespace Orvanne
