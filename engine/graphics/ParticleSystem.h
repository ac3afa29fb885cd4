#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"

namespace Orvanne {

class Fields;

/// Many small lights that fly off from its object: sparks, dust, fireworks.
class ParticleSystem final : public Renderer
{
public:
    /// So many a second while it plays, and so many at once when it starts.
    float Rate = 0.0f;
    int Burst = 0;
    /// Seconds that it plays; 0 goes on until it is stopped.
    float Duration = 1.0f;
    /// Whenever it is shown.
    bool PlaysAtOnce = true;

    // Of each particle. Times are in seconds, the rest in metres.
    float Lifetime = 1.0f;
    float Speed = 3.0f;
    /// Around the object's forward axis, in degrees; 180 is all directions.
    float Spread = 30.0f;
    float Gravity = 9.81f;
    /// How much of its speed is left after a second.
    float Drag = 1.0f;
    float StartSize = 0.1f;
    float EndSize = 0.0f;
    Color StartColor = Color::White();
    Color EndColor = Color::Clear();
    /// How much lives, speeds and sizes differ, from 0 to 1.
    float Variety = 0.3f;
    bool IsAdditive = true;

    static void Describe(Fields& fields);

    void Play();
    /// What flies already goes on.
    void Stop() { _timeLeft = 0.0f; }
    bool IsAlive() const { return _timeLeft > 0.0f || !_particles.empty(); }

    void Created() override;
    void Enabled() override;
    void Frame() override;
    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    struct Particle
    {
        Vector3 position;
        Vector3 speed;
        float age;
        float lifetime;
        float size;
    };

    void Emit();

    std::vector<Particle> _particles;
    UniformRandom _random;
    float _timeLeft = 0.0f;
    /// Part of the next particle that is due already.
    float _due = 0.0f;
    Mesh _mesh;
};

} // namespace Orvanne
