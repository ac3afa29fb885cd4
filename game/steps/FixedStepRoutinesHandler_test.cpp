/*
 * Drives a handler in a small test world and judges it by the words it leaves behind. Slots,
 * routines and clean-up code append to one string, so its text shows both what ran and in which
 * order. `Heard()` empties the string as it reads, so a check sees only what came since the last
 * look, and a bare call throws away what the setup wrote.
 */
#include "game/steps/FixedStepRoutinesHandler.h"

#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/steps/FixedYieldInstruction.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct FixedSteps : testing::Test
{
    TestWorld world;
    FixedStepRoutinesHandler& handler = SceneObject::Create("Handler").Add<FixedStepRoutinesHandler>();
    std::string heard;

    std::string Heard() { return std::exchange(heard, {}); }
    auto Say(std::string word)
    {
        return [this, word] { heard += word + " "; };
    }
    /// Names the step in which it goes on after each wait.
    template <class... Wait>
    Routine Body(Wait... waits)
    {
        heard += "begun ";
        ((co_await waits, heard += std::to_string(Time::FixedStepCount()) + " "), ...);
    }
};

TEST_F(FixedSteps, RunsTheSlotsInOrderOnceAndLosesOnlyWhatASlotWritesToItself)
{
    Grid::Init();
    handler.ServeTossAction = Say("toss");
    handler.CourtTouchEventToExecute = Say("old touch");
    // The three writes meet different points of the order. The serve slot has had its turn, so it
    // waits for the next step; the power shot's turn is still to come, so it runs and throws in
    // this one; what the slot writes to itself is dropped.
    handler.CourtTouchEventToExecute = [&] {
        heard += "touch ";
        handler.ServeToExecute = Say("serve");
        handler.CourtTouchEventToExecute = Say("lost");
        handler.ActivatePowerShotActionToExecute = [] { throw std::runtime_error("no power"); };
    };
    world.Step();
    EXPECT_EQ(Heard(), "touch toss ");
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"no power (queued action)"});
    world.Step();
    EXPECT_EQ(Heard(), "serve ");

    handler.ServeTossAction = Say("toss");
    // Slots are not run without the grid, so the toss queued above stays unheard.
    Grid::Reset();
    world.Step();
    EXPECT_EQ(Heard(), "");
}

// Match timing and replays rest on these numbers.
TEST_F(FixedSteps, CountsWaitsInStepsFromWhereTheRoutineStarts)
{
    auto stepsAfter = [&](auto... waits) {
        int before = Time::FixedStepCount();
        auto routine = handler.StartFixedRoutine(Body(waits...));
        // Drops "begun ", which `std::stoi` could not read as a number.
        heard.clear();
        while (!routine->IsFinishExecution()) {
            world.Step();
        }
        return std::stoi(Heard()) - before;
    };
    // `Update` counts before it compares, so 0 and 1 both pass at its first call and come to one
    // step.
    EXPECT_EQ(stepsAfter(FixedWaitForFrames(0)), 1);
    EXPECT_EQ(stepsAfter(FixedWaitForFrames(1)), 1);
    EXPECT_EQ(stepsAfter(FixedWaitForFrames(4)), 4);
    EXPECT_EQ(stepsAfter(FixedWaitForSeconds(0.1f)), 5);
}

TEST_F(FixedSteps, APlainWaitLastsOneStepWhateverItSays)
{
    // The first wait is over before the start returns, hence the 0 without a step; the other two
    // end in steps 1 and 2.
    handler.StartFixedRoutine(Body(RealSeconds(100.0f), NextFrame(), Seconds(5.0f)));
    EXPECT_EQ(Heard(), "begun 0 ");
    world.Steps(3);
    EXPECT_EQ(Heard(), "1 2 ");
}

struct Starter : Component
{
    std::function<void()> start;
    StepRow row;
    HookOrder Order() const override { return {.fixedStep = OrderOf(row)}; }
    void FixedStep() override
    {
        // Swapped for an empty function before the call, so it acts in one step only although the
        // component stays.
        std::exchange(start, [] {})();
    }
};

TEST_F(FixedSteps, ARoutineStartedAnywhereInAStepHasTwoAdvancesInIt)
{
    // `Judge` comes before the handler's turn and `Movement` after it; both must give the same
    // text.
    for (StepRow row : {StepRow::Judge, StepRow::Movement}) {
        SceneObject::Create("Starter").Add<Starter>([&](Starter& starter) {
            starter.row = row;
            starter.start = [&] { handler.StartFixedRoutine(Body(NextFrame(), NextFrame())); };
        });
        std::string step = std::to_string(Time::FixedStepCount() + 1);
        world.Step();
        EXPECT_EQ(Heard(), "begun " + step + " ");
        world.Step();
        Heard();
    }
}

TEST_F(FixedSteps, AStoppedRoutineCleansUpAtOnceAndIsNotAdvancedAgain)
{
    struct CleanUp
    {
        std::string& heard;
        ~CleanUp() { heard += "cleaned "; }
    };
    // Kept in a local because a coroutine reaches the captures through its lambda object, which
    // must outlive it.
    auto forever = [&]() -> Routine {
        CleanUp cleanUp{heard};
        while (true) {
            co_await NextFixedStep();
            heard += "on ";
        }
    };
    std::shared_ptr<FixedRoutine> later;
    auto stopsTheOther = [&]() -> Routine {
        co_await FixedWaitForFrames(1);
        handler.StopFixedRoutineNullCheck(later);
        heard += "stopped ";
    };
    // Started first, so it is advanced first and stops the other before that one's turn; "on " is
    // therefore never heard.
    auto first = handler.StartFixedRoutine(stopsTheOther());
    later = handler.StartFixedRoutine(forever());
    Heard();
    world.Step();
    EXPECT_EQ(Heard(), "cleaned stopped ");
    EXPECT_EQ(later, nullptr);

    handler.StartFixedRoutine(forever());
    Heard();
    handler.Object().Destroy();
    EXPECT_EQ(Heard(), "cleaned ");
}

} // namespace
} // namespace Orvanne::Kestrune
