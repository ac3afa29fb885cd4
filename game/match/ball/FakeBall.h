#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Event.h"
#include "game/steps/StepOrder.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class BallGlow;
class CharacterBody;

/// The ball before a serve: held, bounced and tossed by the server. It flies by its own simple rules, and its clock is
/// that of the serve.
class FakeBall final : public Component
{
public:
    enum class FakeBallBehaviourType
    {
        None,
        InHand,
        Bounse,
        /// As slowly as a player needs who times his swipe by it.
        Toss,
        /// As a server does who serves by himself.
        QuickToss,
        /// In the club, where nobody returns it.
        Served
    };

    /// Authored in `content/ball/toss.json`.
    struct Toss
    {
        /// Upwards, metres a second.
        float Velocity = 0.0f;
        /// How much of that is lost every second.
        float Drag = 0.0f;

        static void Describe(Fields& fields);
    };

    void Init(CharacterBody& body, FakeBallBehaviourType behaviour, const Toss& toss);
    /// The racket meets it: it flies into the service box on the other side and on to the hedge.
    void Serve();

    static inline StaticEvent<Vector3> Served_E;

    /// 1 after two seconds.
    float NormalizedTossTime() const { return _tossTimer / TossTime; }

    void Created() override;
    void FixedStep() override;
    void Frame() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::TossedBall)}; }

private:
    static constexpr float TossTime = 2.0f;
    void SetBallInHandPosition();

    Ref<CharacterBody> _body;
    BallGlow* _highlight = nullptr;
    FakeBallBehaviourType _behaviour = FakeBallBehaviourType::None;
    Toss _toss;
    float _tossTimer = 0.0f;
    /// Of the ball that is bounced in front of the server, or tossed.
    float _velocity = 0.0f;
    /// Over the ground, when it is served.
    Vector3 _course;
    bool _isBallReleased = false;
};

} // namespace Orvanne::Kestrune
