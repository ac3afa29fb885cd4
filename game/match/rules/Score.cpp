#include "game/match/rules/Score.h"

#include "engine/data/Json.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <cstdlib>

namespace Orvanne::Kestrune {

void Score::SetScore(int bottom, int top)
{
    PointBottomPlayerScore = bottom;
    PointTopPlayerScore = top;
}

void Score::AddPointPlayerScore(PlayerCourtSides player, int points)
{
    (IsTop(player) ? PointTopPlayerScore : PointBottomPlayerScore) += points;
}

void Score::AddGamePlayerScore(PlayerCourtSides player)
{
    ++(IsTop(player) ? GameTopPlayerScoreList : GameBottomPlayerScoreList).Last();
}

void Score::AdvanceToNextSet()
{
    GameBottomPlayerScoreList.Add(0);
    GameTopPlayerScoreList.Add(0);
}

PlayerCourtSides Score::GetLeadingPlayer() const
{
    int lead = SetBottomPlayerScore() - SetTopPlayerScore();
    if (lead == 0) {
        lead = GameBottomPlayerScore() - GameTopPlayerScore();
    }
    if (lead == 0) {
        lead = PointBottomPlayerScore - PointTopPlayerScore;
    }
    return lead > 0 ? PlayerCourtSides::BottomPlayer : lead < 0 ? PlayerCourtSides::TopPlayer : PlayerCourtSides::None;
}

bool Score::IsCharacterLeadingWithPoints(PlayerCourtSides side, int points) const
{
    return GetLeadingPlayer() == side && std::abs(PointBottomPlayerScore - PointTopPlayerScore) >= points;
}

unsigned Score::CalcScoreDifference(const Score& other) const
{
    return static_cast<unsigned>(std::abs(TotalScore() - other.TotalScore()));
}

std::string Score::ToString() const
{
    return std::to_string(PointBottomPlayerScore) + ":" + std::to_string(PointTopPlayerScore);
}

Json Score::ToJson() const
{
    return JsonDictionary{{"bottom", PointBottomPlayerScore}, {"top", PointTopPlayerScore}};
}

void Score::Serialize(RecordBinaryWriter& writer) const
{
    writer.Write(PointBottomPlayerScore);
    writer.Write(PointTopPlayerScore);
}

void Score::Deserialize(RecordBinaryReader& reader)
{
    PointBottomPlayerScore = reader.Read<int32_t>();
    PointTopPlayerScore = reader.Read<int32_t>();
}

void ScoreFullSerializable::Serialize(RecordBinaryWriter& writer) const
{
    Score::Serialize(writer);
    for (const GamesList* games : {&GameBottomPlayerScoreList, &GameTopPlayerScoreList}) {
        writer.Write(static_cast<int32_t>(games->Size()));
        for (int32_t won : *games) {
            writer.Write(won);
        }
    }
}

void ScoreFullSerializable::Deserialize(RecordBinaryReader& reader)
{
    Score::Deserialize(reader);
    for (GamesList* games : {&GameBottomPlayerScoreList, &GameTopPlayerScoreList}) {
        size_t count = reader.ReadCount(sizeof(int32_t));
        if (count > GamesList::Capacity) {
            throw ByteError("The players have played " + std::to_string(count) + " sets, more than anybody does");
        }
        *games = count == 0 ? GamesList{0} : GamesList{};
        for (; count > 0; --count) {
            games->Add(reader.Read<int32_t>());
        }
    }
    if (GameBottomPlayerScoreList.Size() != GameTopPlayerScoreList.Size()) {
        throw ByteError("The players have played different numbers of sets");
    }
}

int Score::CountSetsWon(const GamesList& own, const GamesList& other)
{
    int won = 0;
    for (size_t set = 0; set + 1 < own.Size(); ++set) {
        won += own[set] > other[set];
    }
    return won;
}

} // namespace Orvanne::Kestrune
