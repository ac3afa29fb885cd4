/*
 * Runs a simulated shot during a match and lets its kind, timing, input and swipe be changed on
 * the spot. The buttons write straight into the simulation, and Frame carries the result to the
 * labels and court marks. OnSwitch is the one place that turns it on or off; Disabled and Frame
 * call it too, when the view goes or play stops. It toggles, so those callers first check that the
 * simulation is active.
 */
#include "game/ui/match/ShotCircleSimulationView.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/input/Court.h"
#include "game/match/rules/Judge.h"
#include "game/ui/match/CourtMark.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ShotCircleSimulationView> shotCircleSimulationViewType;

constexpr ShotTypes Shots[] = {ShotTypes::None,      ShotTypes::Slice,       ShotTypes::Lob,  ShotTypes::Volley,
                               ShotTypes::Difficult, ShotTypes::QuickVolley, ShotTypes::Serve};
constexpr TimingState Timings[] = {TimingState::None, TimingState::Early, TimingState::Good, TimingState::Perfect,
                                   TimingState::Late};

// Steps through a list and wraps: Late, the last timing, is followed by None.
template <class T, size_t count>
T After(const T (&all)[count], T now)
{
    const T* place = std::find(all, all + count, now);
    return place + 1 >= all + count ? all[0] : place[1];
}

} // namespace

void ShotCircleSimulationView::Describe(Fields& fields)
{
    using Me = ShotCircleSimulationView;
    fields("Choices", &Me::_choices)("Switch", &Me::_switch)("Shot", &Me::_shot)("Timing", &Me::_timing)("Input",
                                                                                                         &Me::_input);
    fields("Result", &Me::_result)("OnSwitch", &Me::OnSwitch)("OnShrink", &Me::OnShrink)("NextShot", &Me::NextShot);
    fields("NextTiming", &Me::NextTiming)("NextInput", &Me::NextInput);
    fields.FindByName();
}

void ShotCircleSimulationView::Created()
{
    _choices->SetActive(false);
}

void ShotCircleSimulationView::Disabled()
{
    if (_simulation.IsSimulationActive()) {
        OnSwitch();
    }
}

void ShotCircleSimulationView::OnSwitch()
{
    bool isOn = !_simulation.IsSimulationActive();
    // Only switching on needs a match in play; switching off must work after play has ended, as
    // Frame relies on it.
    if (isOn && (!Grid::JDG() || !Grid::JDG()->IsMatchPlaying())) {
        return;
    }
    if (Grid::JDG() && Grid::JDG()->BottomPlayer()) {
        _simulation.SetSimulationState(isOn);
    }
    _choices->SetActive(isOn);
    if (isOn) {
        _marks = &SceneObject::Create("Simulated swipe");
        _start = &CourtMark::Create(*_marks, "Swipe_Start");
        _end = &CourtMark::Create(*_marks, "Swipe_End");
    } else if (_marks) {
        _marks->Destroy();
        _held = nullptr;
    }
}

void ShotCircleSimulationView::OnShrink()
{
    _simulation.ShrinkShotCircle();
}

void ShotCircleSimulationView::NextShot()
{
    // Both types are set together, so the simulated shot does not end as another kind than the one
    // chosen.
    _simulation.ShotType = _simulation.FinalShotType = After(Shots, _simulation.ShotType);
}

void ShotCircleSimulationView::NextTiming()
{
    _simulation.ShotTiming = After(Timings, _simulation.ShotTiming);
}

void ShotCircleSimulationView::NextInput()
{
    _simulation.UseTapPreview = !_simulation.UseTapPreview;
}

void ShotCircleSimulationView::Drag()
{
    constexpr float reach = 1.5f;
    Court* court = Court::Instance();
    Court::Swipe finger = court ? court->GetFirstTouch() : nullptr;
    if (!finger) {
        _isFingerDown = false;
        _held = nullptr;
        return;
    }
    // The end is chosen only in the first frame of a touch, so a finger that later passes over the
    // other end does not pick it up. If both lie within reach, SwipeEnd wins, being tested last.
    if (!std::exchange(_isFingerDown, true)) {
        for (Vector3* end : {&_simulation.SwipeStart, &_simulation.SwipeEnd}) {
            _held = Distance(*end, finger->SwipeStartPos) < reach ? end : _held;
        }
    }
    // Swipes are used up even when the finger holds neither end, so none of them plays a shot
    // while the simulation runs.
    court->UseSwipes(); // for nothing else
    if (_held) {
        *_held = finger->SwipeEndPos;
    }
}

void ShotCircleSimulationView::Frame()
{
    _switch->SetText(_simulation.IsSimulationActive() ? "Shot simulation: ON" : "Shot simulation: OFF");
    if (!_simulation.IsSimulationActive()) {
        return;
    }
    if (!Grid::JDG()->IsMatchPlaying()) {
        OnSwitch();
        return;
    }
    // Dragging comes before simulating, so the shot and the marks use the ends of this same frame.
    Drag();
    _simulation.Simulate();
    _start->Show(_simulation.SwipeStart, {.Shape = CourtMark::Shape::Disc, .Tint = Color::White(), .Size = 0.6f});
    _end->Show(_simulation.SwipeEnd, {.Shape = CourtMark::Shape::Ring, .Tint = Color::White(), .Size = 0.9f});

    _shot->SetText("Shot: " + EnumName(_simulation.ShotType));
    _timing->SetText("Timing: " + EnumName(_simulation.ShotTiming));
    _input->SetText(_simulation.UseTapPreview ? "Input: tap" : "Input: swipe");
    float radius = 0.0f;
    // The call also fills `radius`, so it has to come before the text is put together. The
    // probability is a fraction: 0.25 reads "out 25 %".
    float misses = _simulation.MissProbability(radius);
    _result->SetText(Format("Radius {0:F2} m, out {1:F0} %", radius, 100.0f * misses));
}

} // namespace Orvanne::Kestrune
