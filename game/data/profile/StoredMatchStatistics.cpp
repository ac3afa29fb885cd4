/*
 * Works out who won a stored match and converts its statistics to and from two forms. Describe
 * gives the keyed form, while Serialize and Deserialize use a binary form without keys, where the
 * order of the calls is the format. WinSide rests on the set counts of both sides.
 */
#include "game/data/profile/StoredMatchStatistics.h"

#include "engine/data/Fields.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

namespace {

// Looks only at sets that both sides have. A set with equal games counts for neither.
int CountSetsWon(const MatchSideData& own, const MatchSideData& other)
{
    int won = 0;
    for (size_t set = 0; set < std::min(own.Games.size(), other.Games.size()); ++set) {
        won += own.Games[set] > other.Games[set];
    }
    return won;
}

} // namespace

int StoredMatchStatistics::SetBottomPlayerScore() const
{
    return CountSetsWon(BottomPlayer, TopPlayer);
}

int StoredMatchStatistics::SetTopPlayerScore() const
{
    return CountSetsWon(TopPlayer, BottomPlayer);
}

PlayerCourtSides StoredMatchStatistics::WinSide() const
{
    // The top player is the fallback: a canceled, unfinished or undecided match also gives
    // TopPlayer.
    bool isBottom = false;
    if (IsCanceled) {
        isBottom = false;
    } else if (RaceWinner) {
        isBottom = IsBottom(*RaceWinner);
    } else if (!SetsCount) {
        // A lone tiebreak takes 7 points and a lead of two: 7:5 wins, 7:6 does not yet.
        isBottom = BottomPlayer.Points >= 7 && BottomPlayer.Points >= TopPlayer.Points + 2;
    } else {
        bool isUnfinished = false;
        for (size_t set = 0; GamesCount && set < std::min(BottomPlayer.Games.size(), TopPlayer.Games.size()); ++set) {
            // A set is unfinished when neither side reached GamesCount. With 6, a 6:4 set is
            // finished and 5:4 is not, and one such set denies the bottom player the win.
            isUnfinished |= std::max(BottomPlayer.Games[set], TopPlayer.Games[set]) < *GamesCount;
        }
        int won = SetBottomPlayerScore();
        // The division drops the remainder: of 3 sets 3 / 2 is 1, so two must be won.
        isBottom = !isUnfinished && won > SetTopPlayerScore() && won > *SetsCount / 2;
    }
    return isBottom ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
}

void StoredMatchStatistics::Describe(Fields& fields)
{
    fields("RaceWinner", &StoredMatchStatistics::RaceWinner);
    fields("SetsCount", &StoredMatchStatistics::SetsCount);
    fields("GamesCount", &StoredMatchStatistics::GamesCount);
    fields("Canceled", &StoredMatchStatistics::IsCanceled);
    fields("Duration", &StoredMatchStatistics::Duration);
    fields("FullGame", &StoredMatchStatistics::FullGame);
    fields("ClubType", &StoredMatchStatistics::ClubType);
    fields("TopPlayer", &StoredMatchStatistics::TopPlayer);
    fields("BottomPlayer", &StoredMatchStatistics::BottomPlayer);
    fields("Reward", &StoredMatchStatistics::Reward);
}

// Deserialize must read the same values in the same order and types. RaceWinner is not among them.
void StoredMatchStatistics::Serialize(RecordBinaryWriter& writer) const
{
    writer.WriteNullable(SetsCount);
    writer.WriteNullable(GamesCount);
    writer.Write(IsCanceled);
    writer.Write(Duration);
    writer.Write(FullGame);
    writer.Write(ClubType);
    TopPlayer.Serialize(writer);
    BottomPlayer.Serialize(writer);
    Reward.Serialize(writer);
}

void StoredMatchStatistics::Deserialize(RecordBinaryReader& reader)
{
    SetsCount = reader.ReadNullableInt32();
    GamesCount = reader.ReadNullableInt32();
    IsCanceled = reader.Read<bool>();
    Duration = reader.Read<float>();
    FullGame = reader.Read<bool>();
    ClubType = reader.Read<int32_t>();
    TopPlayer.Deserialize(reader);
    BottomPlayer.Deserialize(reader);
    Reward.Deserialize(reader);
}

} // namespace Orvanne::Kestrune
