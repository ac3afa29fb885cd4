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

/// A lesson with one gesture. The coach plays, the ball slows down and stands still before the player, the hand draws the swipe, he
/// swipes, and the task counts. Derived ones say what, where to and how often.
class BaseSwipeShotTutorialStep : public TutorialBasicStep
{
protected:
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

    // What makes the lesson.

    virtual std::shared_ptr<LessonObjective> CreateObjective() = 0;
    /// Where the hand sends the next ball.
    virtual Vector3 Target() const = 0;
    virtual ShotTypes Shot() const { return ShotTypes::None; }
    virtual Pace CurrentPace() const { return {}; }
    /// Keys: beside the hand, and on the hint line after a shot that doesn't count.
    virtual std::string HandHint() const = 0;
    virtual std::string MissHint() const { return HandHint(); }
    /// What follows when all lessons are played; one that was asked for alone ends the match.
    virtual std::optional<TutorialStepId> NextLesson() const { return std::nullopt; }

    // Meanwhile.

    /// Everybody to his place.
    virtual void OnNewServe() {}
    virtual void OnHitBall(HitBallEventArgs& args);
    virtual void OnObjectiveUpdated(const ObjectiveEventArgs& args);

    /// The coach speaks as soon as this step of the match is over.
    void Explain(std::string key) { _explained = std::move(key); }
    /// None before the first serve.
    const LessonObjective* Objective() const { return _objective.get(); }

    Routine Play() override;
    void FixedStep() override;
    void Frame() override;

private:
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnBallMissed(Ball& ball) { Release(); }
    void OnCourtTouching(CourtTouchingEventArgs& args);
    void Release();

    std::shared_ptr<LessonObjective> _objective;
    std::string _explained;
    bool _isHandShown = false;
    /// Seconds for which the ball has waited.
    float _patience = 0.0f;
};

} // namespace Orvanne::Kestrune
