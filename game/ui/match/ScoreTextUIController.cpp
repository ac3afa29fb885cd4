/*
 * Shows one hint at a time and decides how long it stays. ShowBottomHint sets the text, its place
 * and the rules of its stay; strokes, touches, new serves and replays then hide it or loosen those
 * rules. Showing and hiding only set a target and a speed, and Frame moves the alpha there. The
 * text is kept until the fade has ended, so Text can still name a hint that is going out.
 */
#include "game/ui/match/ScoreTextUIController.h"

#include "engine/input/Input.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"
#include "game/tutorial/TutorialBasicStep.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreTextUIController> scoreTextUIControllerType;
// Set in Created, so the controller created last is the one that Instance returns.
ProcessState<Ref<ScoreTextUIController>> theScoreText;
constexpr float FadeTime = 0.25f;

/// Its upper edge over the spectators: below what the lesson asks for, or the score board and what hangs there: a
/// clock, a match point.
Length OverSpectators()
{
    const Judge& judge = *Grid::JDG();
    return Length(judge.Offers().IsScoreEnabled() ? 150.0f : 84.0f);
}

} // namespace

void ScoreTextUIController::Describe(Fields& fields)
{
    fields("Hint", &ScoreTextUIController::_label)("Coach", &ScoreTextUIController::_coach);
    fields.FindByName();
}

ScoreTextUIController* ScoreTextUIController::Instance()
{
    return theScoreText->Get();
}

void ScoreTextUIController::Created()
{
    *theScoreText = this;
    // Kept because ShowBottomHint overwrites the place of the box, and each hint has to start from
    // the original.
    _overCourt = Object().Get<Box>()->Place();
}

void ScoreTextUIController::Enabled()
{
    Listen(Judge::NewServeStarted, &ScoreTextUIController::Hide);
    Listen(Judge::GoalScored, &ScoreTextUIController::Hide);
    Listen(Judge::MatchRestarted, &ScoreTextUIController::Hide);
    Listen(Judge::MatchEnded, &ScoreTextUIController::HideAtOnce);
    Listen(CharacterGameBehaviour::HitBall_E, &ScoreTextUIController::OnHitBall);
    Listen(CharacterGameBehaviour::SetHitPoint_E, &ScoreTextUIController::OnSetHitPoint);
    Listen(CameraAnimationController::CameraAnimationStart_E, &ScoreTextUIController::HideAtOnce);
    Listen(GameRecorder::PlaybackFrameChanged, &ScoreTextUIController::HideAtOnce);
    Listen(Input::Pointer_E, &ScoreTextUIController::OnPointer);
    Listen(TutorialBasicStep::Hint_E, &ScoreTextUIController::OnLessonHint);
    HideAtOnce();
}

void ScoreTextUIController::OnLessonHint(const Markup& text)
{
    // An empty text is how a lesson takes its hint back.
    if (text.Source().empty()) {
        Hide();
    } else {
        ShowBottomHint(text, {.DontStopWhenHit = true, .IsHideOnPlayerInput = true, .IsCourtFree = true});
    }
}

void ScoreTextUIController::ShowBottomHint(const Markup& text, const Stay& stay)
{
    _text = text;
    _label->SetText(text);
    _coach->SetActive(stay.IsCoachSpeaking);
    Box& box = *Object().Get<Box>();
    // A copy of the original place, so the raised top of an earlier hint does not carry over to
    // this one.
    BoxPlace place = _overCourt;
    if (stay.IsCourtFree) {
        place.top = OverSpectators();
    }
    box.SetPlace(place);
    // Sideways there is room beside the court, and none on it.
    BoxPlace sideways = *box.SidewaysPlace();
    // Held sideways, the upper edge is set for every hint, whether the court is to be kept free or
    // not.
    sideways.top = OverSpectators();
    box.SetSidewaysPlace(sideways);
    _stay = stay;
    // The alpha is not reset: a hint that replaces a visible one changes the words without fading
    // in anew.
    _target = 1.0f;
    _speed = 1.0f / FadeTime;
}

void ScoreTextUIController::HideBottomHint(float seconds)
{
    _stay = {};
    _target = 0.0f;
    // The lower bound keeps the division finite: 0 seconds give a speed of a million, which ends
    // the fade within an ordinary frame.
    _speed = 1.0f / std::max(seconds, 1e-6f);
}

void ScoreTextUIController::OnHitBall(const HitBallEventArgs& args)
{
    if (!_stay.DontStopWhenHit) {
        Hide();
    } else if (IsTop(args.ShotFromSide)) {
        // The opponent's stroke ends the protection and not yet the hint. After strokes from the
        // bottom, the top and the bottom again, the hint stays, stays and goes.
        _stay.DontStopWhenHit = false;
    }
}

void ScoreTextUIController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // Only a hit point of the bottom player that has a position counts as his answer to the hint.
    if (_stay.IsHideOnPlayerInput && IsBottom(args.ShotSourceCourtSide) && args.Position) {
        Hide();
    }
}

/// Who plays on has read it; a beginner takes his time.
void ScoreTextUIController::OnPointer(const PointerEvent& event)
{
    if (event.phase == PointerEvent::Phase::Down && IMatchSession::Current().IsTutorialComplete()) {
        // The touch itself hides nothing; it lets the next stroke do so.
        _stay.DontStopWhenHit = false;
    }
}

void ScoreTextUIController::Frame()
{
    _alpha = MoveTowards(_alpha, _target, _speed * Time::UnscaledDeltaTime());
    // Both are tested, because the alpha can still be 0 when a new hint has just set its target to
    // 1, and its text must not be lost.
    if (_alpha == 0.0f && _target == 0.0f) {
        _text = {};
    }
    Object().Get<Box>()->Look.alpha = _alpha;
}

} // namespace Orvanne::Kestrune
