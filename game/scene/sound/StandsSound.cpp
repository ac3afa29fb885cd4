#include "game/scene/sound/StandsSound.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Math.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/scene/crowd/Spectators.h"
#include "game/scene/stadium/StadiumRoof.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StandsSound> standsSoundType;

constexpr float LoudestTalk = 1.9f;

/// From a few benches in a park, 0.75, to a full arena, 1.
float LoudnessOfStands()
{
    constexpr float manyRows = 14.0f;
    const auto* stands = SceneObject::FindFirst<Stands>();
    const auto* people = SceneObject::FindFirst<Spectators>();
    return stands && people ? 0.65f + 0.35f * Clamp01(static_cast<float>(stands->Rows) * people->Taken / manyRows)
                            : 1.0f;
}

/// The open air sends nothing back; the further a roof reaches over the court, the more it is a hall.
void SetEchoOfRoof()
{
    constexpr float open = 8.0f;
    const auto* roof = SceneObject::FindFirst<StadiumRoof>();
    float covered = roof ? Clamp01(1.0f - roof->Inner / open) : 0.0f;
    AudioDevice::SetEcho(0.5f * covered * covered, Lerp(0.9f, 2.4f, covered));
}

} // namespace

StandsSound::Sides StandsSound::AddSides(const char* name)
{
    Sides sides{};
    for (AudioSource*& side : sides) {
        side = &SceneObject::Create(name, &Object()).Add<AudioSource>();
        side->SetSpatialBlend(1.0f);
    }
    return sides;
}

void StandsSound::Created()
{
    _clapping = AddSides("Claps");
    _talking = AddSides("Talk");
    _gasping = AddSides("Gasps");
}

void StandsSound::SetVolume(float volume)
{
    _volume = volume;
    _clapTarget = volume;
    for (const Sides& sides : {_clapping, _gasping}) {
        for (AudioSource* side : sides) {
            side->SetVolume(volume);
        }
    }
}

void StandsSound::Arrive()
{
    SetEchoOfRoof();
    _loudness = LoudnessOfStands();
    for (auto [side, name] : {std::pair{_talking[0], "Murmur.Left"}, {_talking[1], "Murmur.Right"}}) {
        if (side->IsPlaying()) {
            continue; // who still talks isn't cut off
        }
        side->SetVolume(0.0f);
        side->SetClip(_variants.Pick(name));
        side->SetLoop(true);
        side->Play(_variants.Random().Range(0.0f, side->Clip()->Length())); // not every match begins with the same talk
    }
    Talk(1.0f, 1.5f);
}

bool StandsSound::IsThere() const
{
    return _talking[0]->IsPlaying() && _talkTarget > 0.0f;
}

void StandsSound::Leave()
{
    AudioDevice::SetEcho(0.0f, 1.0f);
    Hush(1.0f);
    Talk(0.0f, 1.0f);
}

void StandsSound::Talk(float share, float seconds)
{
    _talkTarget = std::min(share, LoudestTalk);
    _talkSpeed = std::fabs(_talkTarget - _talk) / std::max(seconds, 0.01f);
}

std::shared_ptr<const AudioClip> StandsSound::Play(const Sides& sides, const std::string& name, float volume)
{
    std::shared_ptr<const AudioClip> clip;
    for (AudioSource* side : sides) {
        clip = _variants.Pick(name);
        side->PlayOneShot(clip, volume * _loudness);
    }
    return clip;
}

std::shared_ptr<const AudioClip> StandsSound::Clap(const std::string& name)
{
    constexpr float timeToJoin = 2.0f;
    _clapTarget = _volume;
    _clapSpeed = _volume / timeToJoin;
    bool isOneMore = _clapping[0]->IsPlaying(); // who claps already only claps on
    for (AudioSource* side : _clapping) {
        side->SetVolume(isOneMore ? side->Volume() : 0.0f);
    }
    return Play(_clapping, name, isOneMore ? 0.45f : 1.0f);
}

std::shared_ptr<const AudioClip> StandsSound::Sigh(float volume)
{
    _clapTarget = _volume;
    for (AudioSource* side : _clapping) {
        side->SetVolume(_volume);
    }
    return Play(_clapping, "Sigh", volume);
}

void StandsSound::Gasp()
{
    Play(_gasping, "Gasp", 0.35f);
}

void StandsSound::Hush(float seconds)
{
    if (seconds <= 0.0f) {
        for (AudioSource* side : _clapping) {
            side->Stop();
        }
    } else if (_clapping[0]->IsPlaying()) {
        _clapTarget = 0.0f;
        _clapSpeed = _clapping[0]->Volume() / seconds;
    }
}

void StandsSound::PlaceAround(Vector3 ears, const Camera& camera)
{
    constexpr float aside = 9.0f;
    constexpr float ahead = 5.0f;
    for (const Sides& sides : {_clapping, _talking, _gasping}) {
        for (size_t side = 0; side < sides.size(); ++side) {
            Vector3 way = camera.Transform().Right() * (side == 0 ? -aside : aside);
            sides[side]->Transform().SetPosition(ears + way + camera.Transform().Forward() * ahead);
        }
    }
}

void StandsSound::LateFrame()
{
    float seconds = Time::UnscaledDeltaTime();
    if (_clapping[0]->Volume() != _clapTarget) {
        float volume = MoveTowards(_clapping[0]->Volume(), _clapTarget, _clapSpeed * seconds);
        for (AudioSource* side : _clapping) {
            side->SetVolume(volume);
            if (volume <= 0.0f) {
                side->Stop();
            }
        }
    }
    _talk = MoveTowards(_talk, _talkTarget, _talkSpeed * seconds);
    for (AudioSource* side : _talking) {
        side->SetVolume(_talkVolume * _loudness * _talk / LoudestTalk);
        if (_talk <= 0.0f && _talkTarget <= 0.0f) {
            side->Stop();
        }
    }
}

} // namespace Orvanne::Kestrune
