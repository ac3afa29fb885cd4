/*
 * Lets particles fly in world space and draws them as squares that face the camera. Play() sets
 * the time left and the burst that is due; Frame() moves the particles, removes the old ones and
 * lets Emit() add those that are due. Draw() builds the mesh anew from what Frame() left.
 */
#include "engine/graphics/ParticleSystem.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<ParticleSystem> particleSystemType;

/// A round spot that fades out.
const std::shared_ptr<const Texture>& SpotTexture()
{
    // Made at the first call and shared by all systems.
    static const std::shared_ptr<const Texture> spot = [] {
        constexpr int size = 32;
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                Vector2 out = Vector2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} / (size * 0.5f) -
                              Vector2::One();
                float light = Clamp01(1.0f - out.Length());
                // An S-shaped fade without a hard rim: halfway out, light 0.5 gives alpha 0.25 * 2
                // = 0.5.
                picture.SetPixel(x, y, {1.0f, 1.0f, 1.0f, light * light * (3.0f - 2.0f * light)});
            }
        }
        return std::make_shared<Texture>(std::move(picture));
    }();
    return spot;
}

} // namespace

void ParticleSystem::Describe(Fields& fields)
{
    fields("rate", &ParticleSystem::Rate)("burst", &ParticleSystem::Burst)("duration", &ParticleSystem::Duration);
    fields("playsAtOnce", &ParticleSystem::PlaysAtOnce)("lifetime", &ParticleSystem::Lifetime)("speed",
                                                                                               &ParticleSystem::Speed);
    fields("spread", &ParticleSystem::Spread)("gravity", &ParticleSystem::Gravity)("drag", &ParticleSystem::Drag);
    fields("startSize", &ParticleSystem::StartSize)("endSize", &ParticleSystem::EndSize);
    fields("startColor", &ParticleSystem::StartColor)("endColor", &ParticleSystem::EndColor);
    fields("variety", &ParticleSystem::Variety)("additive", &ParticleSystem::IsAdditive);
}

// IsAdditive is read here, so changing it afterwards leaves the material as it is.
void ParticleSystem::Created()
{
    SetMaterial(
        std::make_shared<Material>("unlit", IsAdditive ? Material::Blend::Additive : Material::Blend::Transparent));
    Materials()[0]->SetTexture("_MainTex", SpotTexture());
    SetCastsShadows(false);
}

void ParticleSystem::Enabled()
{
    Renderer::Enabled();
    if (PlaysAtOnce) {
        Play();
    }
}

// Infinity stays infinite however many seconds are taken off. The burst waits in _due until the
// next Frame(), so a Stop() before that prevents it.
void ParticleSystem::Play()
{
    _timeLeft = Duration > 0.0f ? Duration : std::numeric_limits<float>::infinity();
    _due = static_cast<float>(Burst);
}

void ParticleSystem::Emit()
{
    // With a variety of 0.3 a speed of 3 becomes 2.1 to 3.9.
    auto vary = [this](float value) { return value * (1.0f + _random.Range(-Variety, Variety)); };
    // Tilts away from the forward axis, then turns around it. The root keeps particles from
    // crowding in the middle: a quarter of them fall within half the spread.
    Quaternion aside = Quaternion::AngleAxis(_random.Range(0.0f, 360.0f), Vector3::Forward()) *
                       Quaternion::AngleAxis(Spread * std::sqrt(_random.Value()), Vector3::Up());
    _particles.push_back({Transform().Position(), Transform().Rotation() * (aside * Vector3::Forward()) * vary(Speed),
                          0.0f, vary(Lifetime), vary(1.0f)});
}

void ParticleSystem::Frame()
{
    float seconds = Time::DeltaTime();
    // A power of the time, so that the frame rate doesn't matter: 0.25 leaves half the speed after
    // half a second, and a quarter after two such steps.
    float drag = std::pow(Drag, seconds);
    for (Particle& particle : _particles) {
        particle.age += seconds;
        particle.speed = (particle.speed + Vector3::Up() * (-Gravity * seconds)) * drag;
        particle.position += particle.speed * seconds;
    }
    // Keeps age below lifetime, so that Draw() blends between start and end without going past it.
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (_timeLeft > 0.0f) {
        // The last frame counts just the time left: at a rate of 8, with 0.25 seconds left of a
        // 0.5 second frame, 2 are due, not 4. Fractions stay in _due for the next frame.
        _due += Rate * std::min(seconds, _timeLeft);
        _timeLeft -= seconds;
        for (; _due >= 1.0f; _due -= 1.0f) {
            Emit();
        }
    }
}

Bounds ParticleSystem::WorldBounds() const
{
    std::vector<Vector3> points{Transform().Position()};
    for (const Particle& particle : _particles) {
        points.push_back(particle.position);
    }
    Bounds bounds = Bounds::Around(points);
    // The points are the middles of the squares, which reach beyond them.
    bounds.extents += Vector3::One() * std::max(StartSize, EndSize);
    return bounds;
}

void ParticleSystem::Draw(DrawList& list, const Camera& camera)
{
    _mesh.vertices.clear();
    _mesh.uv.clear();
    _mesh.colors.clear();
    _mesh.submeshes.assign(1, {});
    Vector3 right = camera.Transform().Right();
    Vector3 up = camera.Transform().Up();
    for (const Particle& particle : _particles) {
        float age = particle.age / particle.lifetime;
        float size = Lerp(StartSize, EndSize, age) * particle.size;
        auto first = static_cast<uint32_t>(_mesh.vertices.size());
        for (Vector2 corner :
             {Vector2{-0.5f, -0.5f}, Vector2{-0.5f, 0.5f}, Vector2{0.5f, 0.5f}, Vector2{0.5f, -0.5f}}) {
            _mesh.vertices.push_back(particle.position + (right * corner.x + up * corner.y) * size);
            _mesh.uv.push_back(corner + Vector2{0.5f, 0.5f});
            _mesh.colors.push_back(Lerp(StartColor, EndColor, age));
        }
        _mesh.AddTriangle(first, first + 1, first + 2);
        _mesh.AddTriangle(first, first + 2, first + 3);
    }
    if (!_mesh.vertices.empty()) {
        _mesh.Apply();
        // The corners are in world space already, hence the identity.
        list.Add(_mesh, Materials(), Matrix4::Identity(), &Overrides(), false);
    }
}

} // namespace Orvanne
