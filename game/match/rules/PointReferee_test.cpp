#include "game/match/rules/PointReferee.h"

#include "engine/data/EnumNames.h"

#include <gtest/gtest.h>

#include <string_view>

namespace Orvanne::Kestrune {
namespace {

/// Plays what the bottom player has served:
///     b t   a hit of the bottom or the top player
///     s c   the ball comes down in the service box, or elsewhere on the receiver's half
///     w o   it comes down on the hitter's own half, or out
///     n x   it touches the net, or leaves the game area
///     z     from here on the receiver has planned no shot
/// Returns what the last event decides; earlier ones must not decide anything.
std::string Judge(std::string_view events, bool isSecondServe, bool isServeJudged = true)
{
    PointReferee referee;
    referee.IsSecondServe = isSecondServe;
    referee.StartServe(PlayerCourtSides::BottomPlayer, isServeJudged);
    std::optional<PointReferee::Decision> decision;
    bool hasReceiverSlept = false;
    for (char event : events) {
        EXPECT_FALSE(decision) << events << " is decided before " << event;
        switch (event) {
        case 'b':
            referee.OnHit(PlayerCourtSides::BottomPlayer);
            break;
        case 't':
            referee.OnHit(PlayerCourtSides::TopPlayer);
            break;
        case 's':
            decision = referee.OnGround({.IsInServiceBox = true, .IsOnReceiversHalf = true}, hasReceiverSlept);
            break;
        case 'c':
            decision = referee.OnGround({.IsOnReceiversHalf = true}, hasReceiverSlept);
            break;
        case 'w':
            decision = referee.OnGround({.IsOnOwnHalf = true}, hasReceiverSlept);
            break;
        case 'o':
            decision = referee.OnGround({}, hasReceiverSlept);
            break;
        case 'n':
            decision = referee.OnNet();
            break;
        case 'x':
            decision = referee.OnOutOfGame(hasReceiverSlept);
            break;
        case 'z':
            hasReceiverSlept = true;
            break;
        }
    }
    return decision ? EnumName(decision->Winner) + " " + EnumName(decision->Reason) : "goes on";
}

TEST(PointReferee, DecidesByTheLawsOfTennis)
{
    const struct
    {
        std::string_view events;
        std::string_view firstServe;
        std::string_view secondServe;
    } cases[] = {
        // Serves.
        {"bs", "goes on", "goes on"},
        {"bc", "None None", "TopPlayer BounceOutOfServeArea"},
        {"bo", "None None", "TopPlayer BounceOutOfCourt"},
        {"bw", "None None", "TopPlayer BounceOutOfCourt"},
        {"bn", "None NetShot", "TopPlayer NetShot"},
        {"bx", "None BallOutOfGameArea", "TopPlayer BallOutOfGameArea"},
        {"bsc", "BottomPlayer SecondBounceOnCourt", "BottomPlayer SecondBounceOnCourt"},
        {"bsx", "BottomPlayer Common", "BottomPlayer Common"},
        // Answered before it came down: no fault any more.
        {"btn", "BottomPlayer NetShot", "BottomPlayer NetShot"},
        {"btcbo", "TopPlayer BounceOutOfCourt", "TopPlayer BounceOutOfCourt"},
        // Rallies.
        {"bstcbco", "BottomPlayer SecondBounceOutOfCourt", "BottomPlayer SecondBounceOutOfCourt"},
        {"bstn", "BottomPlayer NetShot", "BottomPlayer NetShot"},
        {"bsto", "BottomPlayer BounceOutOfCourt", "BottomPlayer BounceOutOfCourt"},
        {"bstw", "BottomPlayer BounceOnOwnCourtSide", "BottomPlayer BounceOnOwnCourtSide"},
        {"bstx", "BottomPlayer BallOutOfGameArea", "BottomPlayer BallOutOfGameArea"},
        {"bstcx", "TopPlayer Common", "TopPlayer Common"},
        {"bstczc", "TopPlayer MissingShootPoint", "TopPlayer MissingShootPoint"},
        // A ball that nobody has hit.
        {"o", "goes on", "goes on"},
        {"n", "goes on", "goes on"},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(Judge(test.events, false), test.firstServe) << test.events;
        EXPECT_EQ(Judge(test.events, true), test.secondServe) << test.events << ", second serve";
    }
    EXPECT_EQ(Judge("bc", false, false), "goes on") << "practice without serves";
}

} // namespace
} // namespace Orvanne::Kestrune
