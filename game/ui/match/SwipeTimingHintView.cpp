/*
 * Prints the timing that a swipe would get at this moment, with the flight times of the ball below
 * it. Nothing is kept between frames: Frame checks the setting, asks CurrentTiming, and writes
 * both labels anew from the current ball.
 */
#include "game/ui/match/SwipeTimingHintView.h"

#include "engine/data/Format.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/SwipeTimingView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SwipeTimingHintView> swipeTimingHintViewType;

constexpr Color PerfectColor{0.0f, 192.0f / 255.0f, 32.0f / 255.0f, 1.0f};
constexpr Color LateColor{1.0f, 0.2f, 0.2f, 1.0f};

const Ball* CurrentBall()
{
    return Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
}

} // namespace

void SwipeTimingHintView::Describe(Fields& fields)
{
    fields("Status", &SwipeTimingHintView::_status)("Times", &SwipeTimingHintView::_times).FindByName();
}

// Goes from the judge to the bottom player and on to his human commander. Where one of them or the
// ball is absent, or the commander is of another class, the answer is None.
TimingState SwipeTimingHintView::CurrentTiming()
{
    const Character* player = Grid::JDG() ? Grid::JDG()->BottomPlayer() : nullptr;
    auto* human = player ? player->GetCharacterCommander(CommanderTypes::Human) : nullptr;
    const auto* input = dynamic_cast<const PlayerInputCharacterCommander*>(human);
    return input && CurrentBall() ? input->CalcSwipeTiming(CurrentBall()->TimeToReturnHit(), false) : TimingState::None;
}

void SwipeTimingHintView::Frame()
{
    bool isShown = ControlsSettings::Current().ShowSwipeTimingHint;
    // Hidden by opacity alone, so Frame goes on running and notices when the setting is turned on
    // again.
    Object().Get<Box>()->Look.alpha = isShown ? 1.0f : 0.0f;
    if (!isShown) {
        return;
    }
    TimingState timing = CurrentTiming();
    // None has to be caught here, because GetStatusText throws for it.
    _status->SetText(timing == TimingState::None ? "NONE" : SwipeTimingView::GetStatusText(timing));
    _status->SetColor(timing == TimingState::Perfect ? PerfectColor
                      : timing == TimingState::Late  ? LateColor
                                                     : Color::White());
    const Ball* ball = CurrentBall();
    // Without a ball the four times become empty texts, so that no zero passes for a measured
    // time.
    auto time = [&](float seconds) { return ball ? FormatValue(seconds) : FormatValue(""); };
    // The time to return counts from the start of the flight, the remaining time from now: 0.4 s
    // flown with 0.6 s left gives 1.00 and 0.60.
    _times->SetText(
        Format("Ball time: {0:F2}\nTime to animate:{1:F2}\nTime to return: {2:F2}\nRemaining:{3:F2}\nTiming: {4}",
               time(ball ? ball->InFlightTime() : 0.0f),
               time(ball ? ball->FixedTimeBeforeCharacterStartPlayReturnAnimation() : 0.0f),
               time(ball ? ball->InFlightTime() + ball->TimeToReturnHit() : 0.0f),
               time(ball ? ball->TimeToReturnHit() : 0.0f), timing));
}

} // namespace Orvanne::Kestrune
