/*
 * Checks what happens when listeners add or end others, throw, raise the event again or destroy it
 * in the middle of a call. In the first two tests the listeners append words to `heard`, which
 * shows who was called and in which order.
 */
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct Events : testing::Test
{
    std::string heard; // before the world, whose end is heard too
    TestWorld world;

    std::string Heard() { return std::exchange(heard, {}); }
};

TEST_F(Events, ListenersMayComeAndGoWhileItIsRaised)
{
    Event<int> event;
    Subscription second;
    Subscription late;
    Subscription first = event.Add([&](int) {
        heard += "first ";
        second.End();
        late = event.Add([&](int) { heard += "late "; });
    });
    second = event.Add([&](int) { heard += "second "; });
    Subscription third = event.Add([&](int) {
        heard += "third ";
        throw std::runtime_error("no racket");
    });
    // `first` ends `second` before its turn and adds `late`, but the pass counted three listeners
    // when it began, so `late` waits for the next call.
    event.Invoke(1);
    EXPECT_EQ(Heard(), "first third ");
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"no racket (event handler)"});
    first.End();
    event.Invoke(2);
    EXPECT_EQ(Heard(), "third late ");
    world.TakeReports();
}

TEST_F(Events, AListenerMayEndItselfRaiseAgainClearOrDestroyTheEvent)
{
    auto event = std::make_unique<Event<int>>();
    auto guard = std::make_shared<int>(0);
    std::weak_ptr<int> life = guard;
    Subscription self = event->Add([&, guard](int depth) {
        heard += std::to_string(depth) + " ";
        if (depth < 2) {
            event->Invoke(depth + 1);
        }
        self.End();
        EXPECT_FALSE(life.expired()); // still running in it
    });
    Subscription other = event->Add([&](int depth) { heard += "other" + std::to_string(depth) + " "; });
    // The copy in the listener is now the last, so `life` tells when the handler is destroyed.
    guard.reset();
    event->Invoke(0);
    // The listener ends itself at depth 2, then the calls unwind through `other`. The handler goes
    // when the outermost pass ends.
    EXPECT_EQ(Heard(), "0 1 2 other2 other1 other0 ");
    EXPECT_TRUE(life.expired());

    for (bool isDestroyed : {false, true}) {
        Subscription ends = event->Add([&](int) {
            heard += "ends ";
            isDestroyed ? event.reset() : event->Clear();
        });
        // Stands behind `ends`, which has cleared or destroyed the event by then. The first round
        // also takes `other` away.
        Subscription never = event->Add([&](int) { heard += "never "; });
        event->Invoke(0);
        EXPECT_FALSE(never.IsActive());
    }
    EXPECT_EQ(Heard(), "other0 ends ends ");
}

TEST_F(Events, HandAllListenersTheSameArguments)
{
    Event<std::string&> event;
    Subscription first = event.Add([](std::string& text) { text += "a"; });
    Subscription second = event.Add([](std::string& text) { text += "b"; });
    std::string text;
    event.Invoke(text);
    EXPECT_EQ(text, "ab");
}

TEST_F(Events, AFailingListenerOfTheLogDoesNotFloodIt)
{
    Subscription broken = EngineLog::Written_E().Add([](const LogEntry&) { throw std::runtime_error("full disk"); });
    EngineLog::Warning("one");
    // Each throw is logged too and would reach the broken listener again; the nesting limit in
    // `Tell` ends that.
    EXPECT_LT(world.TakeReports().size(), 10u);
}

} // namespace
} // namespace Orvanne
