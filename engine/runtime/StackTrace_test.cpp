/*
 * Checks that an error thrown in an event's listener is logged with a stack that names the
 * function and the source file it came through.
 */
#include "engine/runtime/EngineLog.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

#include <map>

using namespace Orvanne;

namespace {

// Not inlined, so that it keeps a frame of its own for the stack to name. On an empty map `at`
// throws.
[[gnu::noinline]] int PriceOf(const std::map<std::string, int>& prices, const std::string& name)
{
    return prices.at(name);
}

} // namespace

TEST(StackTrace, NamesWhatHasThrownAndItsLine)
{
    TestWorld world;
    std::string stack;
    Subscription log = EngineLog::Written_E().Add([&](const LogEntry& entry) { stack = entry.stack; });
    Event<> sold;
    Subscription listener = sold.Add([] { PriceOf({}, "racket"); });
    sold.Invoke();
    EXPECT_THAT(stack, testing::HasSubstr("PriceOf"));
    EXPECT_THAT(stack, testing::HasSubstr("StackTrace_test.cpp:"));
    EXPECT_EQ(world.TakeReports().size(), 1u);
}
