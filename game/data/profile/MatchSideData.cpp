/*
 * Stores one player's match counts in two forms, by key in documents and by position in binary
 * records, and prints them as text. Both forms hold the same six members; the counts that matter
 * only during play appear in the log alone.
 */
#include "game/data/profile/MatchSideData.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

void MatchSideData::Describe(Fields& fields)
{
    fields("WinnersCount", &MatchSideData::WinnersCount);
    fields("NetPoints", &MatchSideData::NetPoints);
    fields("UnforcedErrors", &MatchSideData::UnforcedErrors);
    fields("Points", &MatchSideData::Points);
    fields("Aces", &MatchSideData::Aces);
    fields("Games", &MatchSideData::Games);
}

void MatchSideData::Serialize(RecordBinaryWriter& writer) const
{
    // These carry no names in the record, so Deserialize must read them in exactly this order,
    // with Games last.
    for (int32_t count : {WinnersCount, NetPoints, UnforcedErrors, Points, Aces}) {
        writer.Write(count);
    }
    writer.Write(Games);
}

void MatchSideData::Deserialize(RecordBinaryReader& reader)
{
    // Pointers, so that the loop fills the members themselves. Counts outside this list keep their
    // values.
    for (int32_t* count : {&WinnersCount, &NetPoints, &UnforcedErrors, &Points, &Aces}) {
        *count = reader.Read<int32_t>();
    }
    Games = reader.ReadList<int32_t>();
}

std::string MatchSideData::GetLog() const
{
    // Arguments go by position: "Missed Shot Points" is {8}, which is UnforcedErrors.
    return Format("\nServe Count: {0}\nPoints: {1}\nWinners: {2}\nNet Points: {3}\nAces: {4}\nLob Shots: {5}"
                  "\nMissed Serve Shot: {6}\nAbsenced Shot: {7}\nMissed Shot Points: {8}\nMissed Recovery: {9}"
                  "\nSuccessful Recovery: {10}",
                  ServesCount, Points, WinnersCount, NetPoints, Aces, LobShots, MissedServeShots, AbsencedShotPoints,
                  UnforcedErrors, MissedRecovery, SuccessfulRecovery);
}

} // namespace Orvanne::Kestrune
