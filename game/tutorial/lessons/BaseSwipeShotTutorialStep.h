#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"
#include "game/tutorial/TutorialBasicStep.h"

namespace Orvanne::Kestrune {

class Ball;
class LessonObjective;
struct CourtTouchingEventArgs;
struct HitBallEventArgs;
struct ObjectiveEventArgs;
struct SetHitPointEventArgs;

/// A lesson with one gesture. The coach plays, the ball slows down and stands still before the player, the hand draws
/// the swipe, he swipes, and the task counts. Derived ones say what, where to and how often. Where shots are tapped the
/// hand taps, and a gamepad is told by words.
class BaseSwipeShotTutorialStep : public TutorialBasicStep
{
protected:
    // What makes the lesson. Texts are told by their keys.

    struct Exercise
    {
        const char* What;
        int Times;
        /// When the lesson was asked for alone.
        int TimesAlone;
        /// What analytics call each good try, before its number; empty when they don't hear of it.
        std::string_view Step;
        std::string_view Event;
        /// And that he has read what it is about.
        std::string_view IntroStep = {};
        std::string_view IntroEvent = {};
    };
    virtual Exercise TheExercise() const = 0;
    /// What the coach says before the first ball; empty for nothing.
    virtual std::string Intro() const { return {}; }
    /// Before the first ball, when he sees where he is.
    virtual Routine Introduce();
    /// How the coach plays. Each lesson begins with a wall that returns every ball to the middle.
    virtual void Prepare() {}
    /// Everybody to his place.
    virtual void OnNewServe() {}
    /// Which hits decide a try: his own shots, unless the lesson is about something else.
    virtual bool IsJudged(const HitBallEventArgs& hit) const;
    virtual bool IsGood(const HitBallEventArgs& hit) const = 0;
    /// The coach serves again after each shot; else the rally goes on.
    virtual bool IsOneShotServe() const { return false; }
    /// In the first match, where one follows the other. A lesson alone ends its match.
    virtual std::optional<TutorialStepId> NextLesson() const { return std::nullopt; }
    /// His last stroke there is worth a replay, if it has won the point.
    virtual bool IsShownAgain() const { return false; }

    // The hand.

    /// Where it sends the next ball.
    virtual Vector3 Target() const = 0;
    virtual ShotTypes Shot() const { return ShotTypes::None; }
    /// Beside it: how to play a shot, unless the lesson has words of its own.
    virtual std::string HandHint() const;
    /// On the hint line, after a try that doesn't count.
    virtual std::string MissHint() const { return HandHint(); }
    /// After a gesture that does nothing here.
    virtual std::string RefusalHint() const;
    /// He serves, and has to toss first. Time goes on meanwhile.
    virtual bool IsTossAwaited() const { return false; }
    /// How a ball gets to the target that is met there.
    void ShowGesture(Vector3 ball, Vector3 target) const;

    /// How time goes while a ball comes.
    struct Pace
    {
        /// The ball slows down so many seconds earlier.
        float Warning = 0.0f;
        /// How much slower it gets on its way.
        float Slowdown = 0.9f;
        /// How near the moment is when the hand appears; see `LessonCourt::Approach`.
        float HandAt = 0.95f;
        /// The ball waits there for him.
        bool IsWaiting = true;
    };
    virtual Pace CurrentPace() const { return {}; }

    // Meanwhile.

    virtual void OnHitBall(HitBallEventArgs& args);
    virtual void OnBallMissed(Ball& ball) { LoseBall(); }
    virtual void OnObjectiveUpdated(const ObjectiveEventArgs& args);
    /// Analytics hear how far he is.
    static void Report(std::string_view step, std::string_view event);
    /// Good tries until now.
    int Done() const;
    void Try(bool isGood);
    /// The coach has something to say, now.
    void Explain(std::string key) { _explained = std::move(key); }

    virtual void OnCourtTouching(CourtTouchingEventArgs& args);
    /// It does nothing. Who does it again and again gets on all the same: nobody sits in a lesson for ever.
    void Refuse(CourtTouchingEventArgs& args);
    /// The match goes on, and the hand hides.
    void Release();
    /// The ball that he has let go is over.
    void ForgetLostBall() { _isBallLost = false; }
    /// True once, until the next `Release`: it is time to show the hand.
    bool IsHandDue() { return !std::exchange(_isHandShown, true); }

    /// Each fixed step in which the exercise is on: slows the ball down, and shows the hand.
    virtual void FollowBall();

    bool CanOpen() const override;
    Routine Play() override;
    void FixedStep() final;
    void Frame() override;

private:
    void OnServeStarted();
    void LoseBall();
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnSwipeCleared();
    void OnGamepadLetGo();
    void CountInVain();
    Routine SeePoint();

    /// None before the first serve.
    std::shared_ptr<LessonObjective> _objective;
    std::string _explained;
    /// When the next ball is due; empty while this one is played.
    std::optional<float> _nextServe;
    bool _isHandShown = false;
    bool _isBallLost = false;
    /// Seconds for which the ball has waited.
    float _patience = 0.0f;
};

} // namespace Orvanne::Kestrune
