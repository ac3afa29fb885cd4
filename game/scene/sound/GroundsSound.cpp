#include "game/scene/sound/GroundsSound.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Math.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/stadium/Daylight.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GroundsSound> groundsSoundType;

bool IsNight()
{
    constexpr float dark = 0.3f; // how blue the sky is
    const auto* sky = SceneObject::FindFirst<Daylight>();
    return sky && sky->Top.b < dark;
}

} // namespace

void GroundsSound::Created()
{
    for (auto [source, name] : {std::pair{&_trees, "Trees"}, {&_court, "Other court"}}) {
        *source = &SceneObject::Create(name, &Object()).Add<AudioSource>();
        (*source)->SetSpatialBlend(1.0f);
    }
}

void GroundsSound::Enabled()
{
    Listen(EnviromentController::ClubLoadedEvent, &GroundsSound::OnClub);
    Listen(EnviromentController::StateChangedToClub, &GroundsSound::OnClub);
    Listen(EnviromentController::StateChangedToPreMatch, &GroundsSound::OnMatch);
}

void GroundsSound::SetVolume(float volume)
{
    _trees->SetVolume(volume);
    _court->SetVolume(volume);
}

void GroundsSound::OnClub()
{
    OnMatch();
    if (AudioDevice::IsOpen()) {
        _birds = StartRoutine(Birds());
        _otherCourt = StartRoutine(OtherCourt());
    }
}

void GroundsSound::OnMatch()
{
    _birds.Stop();
    _otherCourt.Stop();
}

void GroundsSound::PlayFrom(AudioSource& source, float degrees, float distance, const std::string& name, float volume)
{
    if (const Camera* camera = Camera::Main()) {
        Vector3 way{std::sin(degrees * DegreesToRadians), 0.0f, std::cos(degrees * DegreesToRadians)};
        source.Transform().SetPosition(camera->Transform().Position() + way * distance);
        source.SetPitch(_variants.Random().Range(0.96f, 1.04f));
        source.PlayOneShot(_variants.Pick(name), volume);
    }
}

Routine GroundsSound::Birds()
{
    UniformRandom& random = _variants.Random();
    while (true) {
        co_await RealSeconds(random.Range(4.0f, 25.0f));
        if (IsNight()) {
            continue;
        }
        // One sings a few times from the same tree.
        float tree = random.Range(-120.0f, 120.0f);
        float distance = random.Range(12.0f, 40.0f);
        std::string name = random.Value() < 0.6f ? "Bird.Blackbird" : "Bird.Tit";
        int phrases = random.Range(1, 4);
        for (int phrase = 0; phrase < phrases; ++phrase) {
            PlayFrom(*_trees, tree, distance, name, 1.0f);
            co_await RealSeconds(random.Range(2.2f, 4.5f));
        }
    }
}

Routine GroundsSound::OtherCourt()
{
    constexpr float court = -95.0f; // left of the picture
    UniformRandom& random = _variants.Random();
    while (true) {
        co_await RealSeconds(random.Range(15.0f, 50.0f));
        int strokes = random.Range(2, 10);
        for (int stroke = 0; stroke < strokes; ++stroke) {
            bool isNear = stroke % 2 == 0;
            PlayFrom(*_court, court + (isNear ? -8.0f : 14.0f), isNear ? 42.0f : 55.0f, "Stroke", 0.3f);
            co_await RealSeconds(random.Range(0.65f, 0.85f));
            PlayFrom(*_court, court + (isNear ? 12.0f : -6.0f), isNear ? 55.0f : 42.0f, "Bounce.Clay", 0.3f);
            co_await RealSeconds(random.Range(0.45f, 0.65f));
        }
    }
}

} // namespace Orvanne::Kestrune
