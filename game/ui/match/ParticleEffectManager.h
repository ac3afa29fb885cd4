#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/terms/BoostType.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne {
class ParticleSystem;
}

namespace Orvanne::Kestrune {

struct BoostEffectAction;
struct HitBallEventArgs;

/// What is seen on the court when a boost has made a difference; the recording keeps it. Boosts for the power of a
/// stroke are seen on the ball.
class ParticleEffectManager final : public Component
{
public:
    static void Describe(Fields& fields);

    /// None without a picture.
    static ParticleEffectManager* Instance();

    /// That of the boost which the player there has.
    void HandleBoostEffect(PlayerCourtSides side);

    void Created() override;
    void Enabled() override;
    void Frame() override;

private:
    struct Side
    {
        /// Seconds since its last effect.
        float rest = 1.0f;
        /// The effect waits for the hit.
        bool isPrecise = false;
    };

    void Play(BoostType type, Vector3 position, bool isRecorded);
    ParticleSystem* EffectOf(BoostType type) const;
    void OnNewServe();
    void OnHitBall(const HitBallEventArgs& args);
    void OnReplay(const BoostEffectAction& action);

    Ref<ParticleSystem> _outguard;
    Ref<ParticleSystem> _precision;
    Ref<ParticleSystem> _volley;
    Ref<ParticleSystem> _stamina;
    Side _bottom;
    Side _top;
};

} // namespace Orvanne::Kestrune
