/*
 * Edits the values by which swipes are timed, measured and shown. Most rows write straight into
 * two shared objects, SwipeTuning::Current() and ControlsSettings::Current(), so there is no step
 * that applies or saves them here. A few go through static members of Court, which need no match;
 * the report of a wrongly read swipe does need a Court instance and a last touch.
 */
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/SwipeTuning.h"

namespace Orvanne::Kestrune {
namespace {

/// How swipes are read, and what their timing is worth: until the game ends.
class SwipePanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        // It has to be a reference: the rows would otherwise change a copy that is gone when List
        // returns.
        SwipeTuning& tuning = SwipeTuning::Current();
        rows.Group("Power by timing");
        rows.Slider("Early", tuning.EarlySwipeShotPowerCoeff, 0.0f, 2.0f);
        rows.Slider("Good", tuning.GoodSwipeShotPowerCoeff, 0.0f, 2.0f);
        rows.Slider("Perfect", tuning.PerfectSwipeShotPowerCoeff, 0.0f, 2.0f);
        rows.Slider("Late", tuning.LateSwipeShotPowerCoeff, 0.0f, 2.0f);
        rows.Group("Seconds around the best moment");
        rows.Number("Perfect before it", tuning.BeforePerfectSwipeTimeSpan);
        rows.Number("Perfect after it", tuning.AfterPerfectSwipeTimeSpan);
        // This span is listed as the good time after the perfect one, though its field is named
        // for late swipes.
        rows.Number("Good after that", tuning.LateSwipeTimeSpan);
        rows.Switch("It is the same before every hit", tuning.IsConstantSwipeTiming);
        rows.Number("Earlier for gamepads", tuning.RightStickSwipeTimingShift);

        ControlsSettings& controls = ControlsSettings::Current();
        rows.Group("Length");
        rows.Slider("The player's setting", controls.SwipeLength, 0.0f, 1.0f);
        // Shortest and longest swipe each have a value for the low and for the high end of the
        // player's setting, which runs from 0 to 1 above.
        rows.Number("Shortest swipe, low setting", controls.MinSwipeRangeLow);
        rows.Number("Shortest swipe, high setting", controls.MinSwipeRangeHigh);
        rows.Number("Longest swipe, low setting", controls.MaxSwipeRangeLow);
        rows.Number("Longest swipe, high setting", controls.MaxSwipeRangeHigh);
        rows.Number("Longer from the baseline", controls.NetPlayModifier);
        // This one is shown in pixels and can't be edited; the row below is in inches and has a
        // setter.
        rows.Value("A swipe is longer than so many pixels", Court::SwipeMinPositionTreshold());
        rows.Number("Inches that it should have here (a note)", Court::SwipeMinDeltaPosInches(),
                    Court::SetSwipeMinDeltaPosInches);
        rows.Group("Shots");
        rows.Switch("Swipes count", Court::IsUseSwipe);
        rows.Choice("Targets", controls.TargetPlacement);
        rows.Choice("Swipes down", controls.SwipeDown);
        rows.Switch("Shorter to the sides", controls.EnableShotScaling);
        rows.Switch("Early feedback", controls.EnableEarlyFeedback);
        rows.Group("Seen in the match");
        const Court* court = Court::Instance();
        // The order matters: the instance may be null, and the last touch is asked for only when
        // there is one. The button is listed only after both checks, so the report has a touch
        // whose log it can read.
        if (court && court->LastTouch() && rows.Button("Report that the last one was read wrongly")) {
            Grid::BugReporter().SendReport("Incorrect Swipe Input", court->LastTouch()->GetLog(), BugCategory::Bugs);
        }
        rows.Switch("Where a swipe will land", tuning.IsDisplayShotCircleForSwipe);
        rows.Switch("How a swipe would be timed now", controls.ShowSwipeTimingHint);
        rows.Switch("How long the last swipe was", controls.DebugSwipeLength);
    }
};

const DeveloperPanelType<SwipePanel> swipePanelType("Match", "Swipes");

} // namespace
} // namespace Orvanne::Kestrune
