#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Event.h"

#include <optional>
#include <string>

#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

// Small things that move in the background, so that a place lives.

/// Sails past along x, again and again.
class FX_YachtLoop final : public Component
{
public:
    /// Metres a second.
    float Speed = 3.0f;
    float StartX = -123.63f;
    float FinishX = 101.7f;

    static void Describe(Fields& fields);
    void Created() override;
    void Frame() override;
};

/// Goes from one place to another, and back or from the start again.
class FX_FromToLoop final : public Component
{
public:
    float Speed = 0.1f;
    Vector3 StartPos;
    Vector3 FinishPos{10.0f, 10.0f, 10.0f};
    bool PingPong = true;
    bool LookAt = true;

    static void Describe(Fields& fields);
    void Created() override;
    void Frame() override;

private:
    bool _forward = true;
};

/// Rocks about where it stands: boats, lamps, signs.
class AnimWiggle final : public Component
{
public:
    /// Degrees to each side, about each axis.
    Vector3 Amplitude;
    float Speed = 1.0f;

    static void Describe(Fields& fields);
    void Created() override;
    void Frame() override;

private:
    Vector3 _start;
    float _phase = 0.0f;
};

/// The trees of its object sway in the wind.
class VertexAnimation final : public Component
{
public:
    // Each is shown at once.
    void SetSpeed(float speed);
    void SetDirection(Vector3 direction);
    void SetLength(float length);

    static void Describe(Fields& fields);
    void Started() override { Apply(); }

private:
    void Apply();

    /// Swings a second, about.
    float _speed = 0.25f;
    /// Metres to each side, for a tree of ten.
    float _length = 0.14f;
    Vector3 _direction{0.9f, 0.0f, 0.4f};
};

/// What is painted on its object runs on, and comes again from the other side: the letters of a `LightBoard`.
class FX_TextureScroll final : public Component
{
public:
    /// Paintings a second.
    Vector2 Speed;

    static void Describe(Fields& fields);
    void Started() override;
};

/// Lets the particles beside it burst from time to time.
class GatsbyFireWorks final : public Component
{
public:
    /// Something burst here: a name of `SoundLibrary`, and where.
    static inline StaticEvent<const std::string&, Vector3> Burst_E;

    /// Seconds.
    float Delay = 40.0f;
    /// The first time; none: after `Delay` too.
    std::optional<float> First;
    std::string Sound = "Firework.Burst";

    static void Describe(Fields& fields);
    void Created() override { _left = First.value_or(Delay); }
    void Frame() override;

private:
    float _left = 0.0f;
};

/// Makes what another document describes as soon as somebody can see it: until then nothing of it is read.
class PrefabSpawner final : public Component
{
public:
    static void Describe(Fields& fields);
    void Created() override;

private:
    std::string _prefab;
};

} // namespace Orvanne::Kestrune
