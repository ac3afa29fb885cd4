#include "game/match/characters/ServeGame.h"

#include "game/match/characters/CharacterAutoServe.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class ServeGameTest : public testing::Test
{
protected:
    ServeGameTest() { EXPECT_EQ(match.Judge().ServeSide(), PlayerCourtSides::BottomPlayer); }

    TestMatch match;
    ServeGame& game = *ServeGame::Instance();
};

TEST_F(ServeGameTest, TheMomentOfTheSwipeDecidesTheServe)
{
    struct Case
    {
        int steps;
        TimingState timing;
        float power;
    };
    float precisions[3];
    float* precision = precisions;
    for (const Case& c :
         {Case{15, TimingState::Early, 0.7f}, {40, TimingState::Perfect, 1.0f}, {65, TimingState::Late, 1.0f}}) {
        TestMatch another;
        std::shared_ptr<ShotPoint> planned;
        Subscription points = CharacterGameBehaviour::SetHitPoint_E.Add([&](SetHitPointEventArgs& args) {
            planned = !args.IsExecuted && args.ShotPoint ? args.ShotPoint : planned;
        });
        another.Serve(c.steps);
        ASSERT_TRUE(planned);
        EXPECT_EQ(planned->ShotPointTiming, c.timing) << c.steps;
        EXPECT_EQ(planned->OriginalPower, c.power);
        *precision++ = planned->Precision;
        another.StepsUntilHit();
        EXPECT_LT(CharacterGameBehaviour::LastBallRacketDiff().Length(), 0.5f) << "the racket is there too";
    }
    EXPECT_GT(precisions[1], precisions[0]);
    EXPECT_GT(precisions[1], precisions[2]);
}

TEST_F(ServeGameTest, ATossWithoutASwipeIsGivenUp)
{
    std::string tosses;
    Subscription toss = CharacterGameBehaviour::ServeToss_E.Add(
        [&](const ServeTossEventArgs& args) { tosses += args.IsTossStart ? "start " : "end "; });
    EXPECT_FALSE(game.OnInitialInput({0.0f, 0.0f, -11.0f}, ShotInputType::Tap)) << "near the baseline the server moves";
    EXPECT_TRUE(game.OnInitialInput(game.ServeTargetPoint, ShotInputType::Tap));
    match.Steps(10);
    EXPECT_FALSE(game.OnInitialInput(game.ServeTargetPoint, ShotInputType::Tap));
    EXPECT_EQ(game.Status(), ServeMiniGameStatus::Update);
    match.Steps(62);
    EXPECT_EQ(game.Status(), ServeMiniGameStatus::WaitClick);
    EXPECT_EQ(tosses, "start end ");
    EXPECT_EQ(match.Serve(), PlayerCourtSides::BottomPlayer);
    EXPECT_TRUE(match.TheBall()) << "the next try serves";
}

TEST_F(ServeGameTest, APlayerWhoDoesNotServeIsServedFor)
{
    match.Player().Object().Get<CharacterAutoServe>()->AutoServeTime = 8.0f;
    match.Judge().NewServeMatch();
    std::string countdown;
    Subscription seconds =
        CharacterGameBehaviour::AutoServeIterator.Add([&](int left) { countdown += std::to_string(left) + " "; });
    match.Steps(425);
    EXPECT_EQ(countdown, "5 4 3 2 1 0 ");
    EXPECT_TRUE(match.StepsUntilHit());

    countdown.clear();
    match.Judge().NewServeMatch();
    match.Serve();
    match.Steps(425);
    EXPECT_EQ(countdown, "") << "a planned serve ends the countdown";
}

TEST_F(ServeGameTest, AServeThatIsStoppedOnItsWayIsPlayedAnew)
{
    CharacterGameBehaviour& server = match.Player().GameBehaviour();
    server.ServeHit(1.0f, 1.0f, match.Judge().GetServeShotPosition(PlayerCourtSides::BottomPlayer),
                    TimingState::Perfect, ShotInputType::Auto);
    match.Steps(20);
    server.SetEnabled(false);
    server.SetEnabled(true);
    int serves = 0;
    Subscription serve = Judge::NewServeStarted.Add([&](const NewServeEventArgs& args) {
        ++serves;
        EXPECT_EQ(args.ServeSide, PlayerCourtSides::BottomPlayer);
    });
    match.Steps(520);
    EXPECT_EQ(serves, 1);
    EXPECT_EQ(match.TakeReports().size(), 1u) << "developers want to know";
    match.Serve();
    EXPECT_TRUE(match.TheBall());
}

} // namespace
} // namespace Orvanne::Kestrune
