/*
 * Checks that words kept from a watched match which never began here don't touch the next match.
 */
#include "game/pvp/MatchWatcher.h"

#include "engine/runtime/SceneObject.h"
#include "game/match/rules/Judge.h"
#include "game/match/testing/TestMatch.h"
#include "game/pvp/NetplayClient.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(MatchWatcher, LeavesTheNextMatchAlone)
{
    using Messages = NetplayMessages;
    TestMatch match;
    SceneObject& netplay = SceneObject::Create("Netplay");
    netplay.Add<NetplayClient>();
    netplay.Add<MatchWatcher>();
    // A serve of a match that was watched, and has never begun here.
    auto word = [](const auto& message) {
        NetplayClient::Watched_E.Invoke({static_cast<uint16_t>(message.Tag), Messages::Write(message)});
    };
    word(Messages::ServeStartAck{5, 2});
    word(Messages::ServeStartGo());
    // Nothing is being watched, so the first Play empties the queue. Were the go obeyed, the score
    // of 5 and 2 would put seven points into this match.
    match.Advance(5.0);
    EXPECT_EQ(match.Judge().Score().TotalScore(), 0);
}

} // namespace
} // namespace Orvanne::Kestrune
