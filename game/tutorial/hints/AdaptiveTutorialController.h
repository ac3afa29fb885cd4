#pragma once

#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"

namespace Orvanne::Kestrune {

class Ball;
class Character;
struct HitBallEventArgs;
struct SetHitPointEventArgs;
struct SetMovePointCommandEventArgs;
enum class TutorialStepId;

/// Watches the player's trainings. What his assistant (`AssistantAI`) advises, the hand shows him. What he lets pass
/// nevertheless stops the match until he does it, and what he can't see by himself is explained, once or a few times:
/// by steps, which this one opens at the right moment.
class AdaptiveTutorialController final : public Component
{
public:
    void Enabled() override;
    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::Tutorial)}; }

private:
    /// What the hand shows while the match goes on.
    enum class Hint
    {
        None,
        Toss,
        Serve,
        Lob,
        WayBack
    };
    Hint WantedHint() const;
    void Show(Hint hint);

    /// What he has just let pass.
    std::optional<TutorialStepId> MissedMoment() const;
    bool IsShotMissed(const Ball& ball) const;
    bool IsLobDue(const Ball& ball) const;
    bool IsWayBackDue(const Ball& ball) const;

    void OnMatchStarted() { _isExplained = false; }
    void OnHitBall(const HitBallEventArgs& args);
    /// One thing a match.
    void Explain(TutorialStepId step);
    /// False when it is no news to him, or he is told something already.
    bool Open(TutorialStepId step);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnMove(const SetMovePointCommandEventArgs& args);
    /// The next ball whose circle reaches out of the court goes out: so a beginner learns what it means.
    static void LetCircleCount(const HitBallEventArgs& args);

    Hint _hint = Hint::None;
    /// He has told his player where to go since his last shot.
    bool _isRunning = false;
    /// The match has stood still for him since the last hit. It doesn't again: he may have tried in vain.
    bool _hasWaited = false;
    bool _isExplained = false;
};

} // namespace Orvanne::Kestrune
