#include "game/match/rules/Score.h"

#include "engine/data/Json.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Score, LeadsBySetsThenGamesThenPoints)
{
    Score score(3, 1);
    EXPECT_EQ(score.GetLeadingPlayer(), PlayerCourtSides::BottomPlayer);
    EXPECT_TRUE(score.IsCharacterLeadingWithPoints(PlayerCourtSides::BottomPlayer, 2));
    EXPECT_FALSE(score.IsCharacterLeadingWithPoints(PlayerCourtSides::BottomPlayer, 3));
    score.AddGamePlayerScore(PlayerCourtSides::TopPlayer);
    EXPECT_EQ(score.GetLeadingPlayer(), PlayerCourtSides::TopPlayer);
    score.AdvanceToNextSet();
    score.AddGamePlayerScore(PlayerCourtSides::BottomPlayer);
    EXPECT_EQ(score.GetLeadingPlayer(), PlayerCourtSides::TopPlayer);
    EXPECT_EQ(Score(2, 2).GetLeadingPlayer(), PlayerCourtSides::None);
}

TEST(Score, ReadsBackWhatItWrote)
{
    ScoreFullSerializable score(Score(3, 2));
    score.GameBottomPlayerScoreList = {6, 3, 2};
    score.GameTopPlayerScoreList = {4, 6, 1};
    RecordBinaryWriter writer;
    score.Serialize(writer);
    ASSERT_EQ(writer.Length(), 8u + 2 * 16);

    ScoreFullSerializable read;
    RecordBinaryReader reader(writer.Written());
    read.Deserialize(reader);
    EXPECT_EQ(read.ToString(), "3:2");
    EXPECT_EQ(read.GameBottomPlayerScoreList, score.GameBottomPlayerScoreList);
    EXPECT_EQ(read.GameTopPlayerScoreList, score.GameTopPlayerScoreList);

    // Without the games it is the short form, and a list that ends early or runs wild is refused.
    Score points;
    RecordBinaryReader shortReader(writer.Written().first(8));
    points.Deserialize(shortReader);
    EXPECT_TRUE(points.Equals(score));
    RecordBinaryReader cut(writer.Written().first(20));
    EXPECT_THROW(read.Deserialize(cut), std::exception);
    writer.SetPosition(8);
    writer.Write(int32_t{0x7fffffff});
    RecordBinaryReader wild(writer.Written());
    EXPECT_THROW(read.Deserialize(wild), std::exception);
}

} // namespace
} // namespace Orvanne::Kestrune
