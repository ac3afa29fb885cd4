/*
 * Turns what happens in a match into what the crowd does. Events and callers set a state and a
 * time at which it ends; from these a wanted mood is worked out each frame, and the shown mood
 * moves towards it. A second mood and a second ball position trail behind, and all four go to the
 * `Spectators`. Applause and calm are also told to listeners and to the recorder, and recorded
 * ones come back through the same methods.
 */
#include "game/scene/crowd/CrowdController.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/rules/Judge.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/RecordedMotion.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/crowd/CrowdSettings.h"
#include "game/scene/crowd/Spectators.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CrowdController> crowdControllerType;

ProcessState<Ref<CrowdController>> instance;

/// They stop one after the other.
constexpr float AnimationFadeTime = 1.0f;

const char* NameOf(ApplauseLevel level)
{
    switch (level) {
    case ApplauseLevel::Medium:
        return "medium";
    case ApplauseLevel::Strong:
        return "strong";
    case ApplauseLevel::Special:
        return "special";
    // `None` and numbers unknown to this list count as weak.
    default:
        return "weak";
    }
}

// Replaces every part of `mood` by what `call` makes of it and of the same part of `other`. A part
// that is added to `CrowdMood` must be listed here too, or it will not change over time.
template <class Call>
void Each(CrowdMood& mood, const CrowdMood& other, Call call)
{
    for (auto part : {&CrowdMood::clapping, &CrowdMood::standing, &CrowdMood::cheering, &CrowdMood::sighing,
                      &CrowdMood::watching}) {
        mood.*part = call(mood.*part, other.*part);
    }
}

} // namespace

void CrowdMood::Describe(Fields& fields)
{
    fields("clapping", &CrowdMood::clapping)("standing", &CrowdMood::standing)("cheering", &CrowdMood::cheering);
    fields("sighing", &CrowdMood::sighing)("watching", &CrowdMood::watching);
}

CrowdController* CrowdController::Instance()
{
    return instance->Get();
}

void CrowdController::Created()
{
    *instance = *this;
    // The file must hold "talking", "rally", "disappointment" and the four names from `NameOf`:
    // `at` throws for one that is missing.
    _moods = ContentFile("crowd/moods.json").Read<std::map<std::string, CrowdMood>>();
    _mood = _moods.at("talking");
}

void CrowdController::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &CrowdController::OnPreMatch);
    Listen(Judge::NewServeStarted, &CrowdController::OnNewServe);
    Listen(CameraAnimationController::CameraAnimationStart_E, &CrowdController::OnCameraAnimationStart);
    Listen(CameraAnimationController::CameraAnimationEnd_E, &CrowdController::OnCameraAnimationEnd);
    Listen(RecordedMotion::Crowd_E, &CrowdController::OnRecorded);
}

// Who is there.

void CrowdController::OnPreMatch(MatchInfo& match)
{
    GenerateCrowd(match.CrowdDensity, match.RngSeed);
    PlayIdleAnimation(true);
}

void CrowdController::GenerateCrowd(float density, int32_t seed)
{
    // Seed 0 is replaced by the clock, so such a crowd is not the same the next time.
    if (seed == 0) {
        EngineLog::Warning("[Crowd] Random seed cannot be 0.");
        seed = static_cast<int32_t>(Time::UtcMilliseconds());
    }
    const CrowdSettings& settings = CrowdSettings::Current();
    if (Spectators* people = Spectators::Current()) {
        people->Fill(settings.UseOverrideSettings ? settings.OverrideDensity : density, seed);
    }
    // People are filled in first, then shown, then announced, so listeners to `CrowdGenerated`
    // find the new ones.
    RebuildCrowd();
    CrowdGenerated.Invoke();
}

void CrowdController::RebuildCrowd()
{
    if (Spectators* people = Spectators::Current()) {
        people->Show(CrowdSettings::Current().ActualRenderMode());
    }
}

int CrowdController::TotalPlacementsCount() const
{
    const Spectators* people = Spectators::Current();
    return people ? people->Count() : 0;
}

int CrowdController::Total3DCharactersCount() const
{
    const Spectators* people = Spectators::Current();
    return people ? people->ModelledCount() : 0;
}

int CrowdController::Total3DSeatsCount() const
{
    const Spectators* people = Spectators::Current();
    return people ? people->ChairCount() : 0;
}

// What they do.

void CrowdController::React(CrowdStates state, float duration, bool instant)
{
    _event.State = state;
    // Never shorter than the fade: 0.5 s asked for becomes 1 s. -1 stands for no end.
    _stopTime = duration > 0.0f ? Time::Now() + std::max(duration, AnimationFadeTime) : -1.0f;
    if (instant) {
        // `WantedMood` reads the state, the level and the stop time, so all three must be set by
        // now.
        _mood = WantedMood();
    }
}

void CrowdController::PlayApplauseAnimation(ApplauseLevel level, float duration, bool instant)
{
    // The level has to be there before `React`, which may work out the mood from it at once.
    _event.Level = static_cast<int32_t>(level);
    _event.Duration = duration;
    _event.Instant = instant;
    React(CrowdStates::Applause, duration, instant);
    Tell();
}

void CrowdController::PlayDisappointmentAnimation(float duration, bool instant)
{
    // Not told: listeners and the recording get only the calm that follows.
    React(CrowdStates::Disappointment, duration, instant);
}

void CrowdController::PlayIdleAnimation(bool instant)
{
    // Calm people are not calmed again, which also keeps listeners from hearing the same thing at
    // every serve. The level is left as it was, and `OnCameraAnimationEnd` relies on that.
    if (_event.State == CrowdStates::Idle) {
        return;
    }
    _event.Instant = instant;
    React(CrowdStates::Idle, 0.0f, instant);
    Tell();
}

void CrowdController::StopApplauseAfterMatch()
{
    constexpr float lastClaps = 0.1f;
    if (_event.State == CrowdStates::Applause) {
        // Claps at full strength for 0.1 s more and then fades for a second. Applause without an
        // end gets one here.
        _stopTime = Time::Now() + lastClaps + AnimationFadeTime;
    }
}

void CrowdController::Tell() const
{
    StateChanged.Invoke(_event);
    GameRecorder* recorder = Grid::GMR();
    if (recorder && recorder->AnimationRecorder()) {
        recorder->AnimationRecorder()->AddCrowdEvent(_event);
    }
}

void CrowdController::OnRecorded(const CrowdEventFrame& event)
{
    // Other states in a recording are passed over.
    if (event.State == CrowdStates::Applause) {
        PlayApplauseAnimation(static_cast<ApplauseLevel>(event.Level), event.Duration, event.Instant);
    } else if (event.State == CrowdStates::Idle) {
        PlayIdleAnimation(event.Instant);
    }
}

// An instant replay shows the rally, when nobody clapped. The applause goes on after it.

void CrowdController::OnCameraAnimationStart(const CameraAnimationEventArgs& args)
{
    if (IsInstantReplay(args.CameraMotionSequence.AnimationType)) {
        // Must be read before the crowd is calmed, since `React` sets the stop time to -1.
        _backupStopTime = _event.State == CrowdStates::Applause ? _stopTime : -1.0f;
        PlayIdleAnimation(true);
    }
}

void CrowdController::OnCameraAnimationEnd(const CameraAnimationEventArgs& args)
{
    // The applause keeps its old end: if that was at 50 and the replay is over at 47, 3 s are
    // left. Without a stored end the result is below 0, and nothing starts.
    float left = std::exchange(_backupStopTime, -1.0f) - Time::Now();
    if (IsInstantReplay(args.CameraMotionSequence.AnimationType) && left > 0.0f) {
        PlayApplauseAnimation(static_cast<ApplauseLevel>(_event.Level), left, true);
    }
}

// What is seen of it.

CrowdMood CrowdController::WantedMood() const
{
    const Judge* judge = Grid::JDG();
    // After a point, while the next serve is awaited, people talk as they do without a match.
    bool isRally = judge && judge->IsMatchPlaying() && !judge->IsServeWaitAfterScore();
    const CrowdMood& calm = _moods.at(isRally ? "rally" : "talking");
    if (_event.State == CrowdStates::Idle) {
        return calm;
    }
    CrowdMood mood = _moods.at(_event.State == CrowdStates::Applause ? NameOf(static_cast<ApplauseLevel>(_event.Level))
                                                                     : "disappointment");
    if (_stopTime > 0.0f) {
        // Stays at 1 until the last second and then falls to 0: with 0.25 s to go, the mood is a
        // quarter applause and three quarters calm.
        float left = Clamp01((_stopTime - Time::Now()) / AnimationFadeTime);
        Each(mood, calm, [left](float own, float other) { return Lerp(other, own, left); });
    }
    return mood;
}

void CrowdController::FollowBall()
{
    const BallMotion* balls = Grid::BM();
    const Ball* ball = balls ? balls->CurrentBall() : nullptr;
    // Without a ball they go on looking where it was last.
    Vector3 place = ball ? ball->Position() : _ball;
    // In a frame of 1/30 s the look covers a third of the way to the ball, and the slower one
    // about a tenth of the way to that look. Clamping keeps a long frame from overshooting.
    _ball = Lerp(_ball, place, Clamp01(Time::DeltaTime() / 0.1f));
    _ballBefore = Lerp(_ballBefore, _ball, Clamp01(Time::DeltaTime() / 0.35f));
}

void CrowdController::LateFrame()
{
    // Comes before the return below, so that applause ends, and is told to have ended, even where
    // nobody is animated.
    if (_stopTime > 0.0f && _stopTime < Time::Now()) {
        PlayIdleAnimation(false);
    }
    Spectators* people = Spectators::Current();
    CrowdAnimationMode mode = CrowdSettings::Current().ActualAnimationMode();
    if (!people || mode == CrowdAnimationMode::Disabled) {
        return;
    }
    // In a second all have joined in.
    float step = Time::DeltaTime() / 0.9f;
    // An even step, whatever the distance: from 0 to 1 takes 0.9 s.
    Each(_mood, WantedMood(), [step](float own, float wanted) { return MoveTowards(own, wanted, step); });
    // In the other mode heads stay turned to the last place, while moods still change.
    if (mode == CrowdAnimationMode::AlwaysAnimate) {
        FollowBall();
    }
    // Follows the mood that has just been moved, so it lags behind it by about 0.2 s.
    Each(_moodBefore, _mood, [](float own, float now) { return Lerp(own, now, Clamp01(Time::DeltaTime() / 0.2f)); });
    people->Behave(_mood, _moodBefore, _ball, _ballBefore);
}

} // namespace Orvanne::Kestrune
