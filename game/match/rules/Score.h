#pragma once

#include "engine/data/ShortList.h"
#include "game/terms/PlayerCourtSides.h"

#include <cstdint>
#include <string>

namespace Orvanne {
class Json;
}

namespace Orvanne::Kestrune {

class RecordBinaryReader;
class RecordBinaryWriter;

/// Points, games and sets of one match. A copy is cheap: everybody who keeps a score keeps his own.
struct Score
{
    /// Games won in each set, the current one last. Nobody plays more than five.
    using GamesList = ShortList<int32_t, 15>;

    Score() = default;
    Score(int bottom, int top) : PointBottomPlayerScore(bottom), PointTopPlayerScore(top) {}

    /// Of the current game or tiebreak; of the whole match in a timed race.
    int32_t PointBottomPlayerScore = 0;
    int32_t PointTopPlayerScore = 0;
    GamesList GameBottomPlayerScoreList{0};
    GamesList GameTopPlayerScoreList{0};

    int BottomPlayerScore() const { return PointBottomPlayerScore; }
    int TopPlayerScore() const { return PointTopPlayerScore; }
    int TotalScore() const { return PointBottomPlayerScore + PointTopPlayerScore; }
    int GameBottomPlayerScore() const { return GameBottomPlayerScoreList.Last(); }
    int GameTopPlayerScore() const { return GameTopPlayerScoreList.Last(); }
    /// Completed sets won.
    int SetBottomPlayerScore() const { return CountSetsWon(GameBottomPlayerScoreList, GameTopPlayerScoreList); }
    int SetTopPlayerScore() const { return CountSetsWon(GameTopPlayerScoreList, GameBottomPlayerScoreList); }

    void SetScore(int bottom, int top);
    void ResetPointScore() { SetScore(0, 0); }
    void AddPointPlayerScore(PlayerCourtSides player, int points = 1);
    /// In the current set.
    void AddGamePlayerScore(PlayerCourtSides player);
    void AdvanceToNextSet();
    void Reset() { *this = Score(); }
    /// The points only.
    void Copy(const Score& other) { SetScore(other.PointBottomPlayerScore, other.PointTopPlayerScore); }

    /// By sets, else by games of the current set, else by points; none when all are equal.
    PlayerCourtSides GetLeadingPlayer() const;
    bool IsCharacterLeadingWithPoints(PlayerCourtSides side, int points) const;
    /// How many points were played between the two.
    unsigned CalcScoreDifference(const Score& other) const;
    /// The same points; games don't count.
    bool Equals(const Score& other) const
    {
        return PointBottomPlayerScore == other.PointBottomPlayerScore &&
               PointTopPlayerScore == other.PointTopPlayerScore;
    }

    /// "5:3", the bottom player's points first.
    std::string ToString() const;
    /// The points.
    Json ToJson() const;
    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);

private:
    static int CountSetsWon(const GamesList& own, const GamesList& other);
};

/// A score whose stored form has the games too.
struct ScoreFullSerializable : Score
{
    ScoreFullSerializable() = default;
    explicit ScoreFullSerializable(const Score& score) : Score(score) {}

    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
