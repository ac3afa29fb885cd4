#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace Orvanne {
class AudioSource;
}

namespace Orvanne::Kestrune {

struct BallOnGroundEventArgs;
struct BallOnNetCollisionEventArgs;
struct GoalEventArgs;
struct HitBallEventArgs;
struct HitInfo;
struct ServeStatisticsData;

/// Flags: one call may play several. Numbers are stored in recordings.
enum class MatchSoundType
{
    None = 0,
    BallBounce = 1,
    BallHit = 2,
    Applause = 4,
    StrongApplause = 8,
    LongApplause = 16,
    NetHit = 32,
    LobHit = 64,
    ServeHit = 128,
    Disappointment = 256,
    TopSpinHit = 512,
    TopSpinPerfectHit = 1024,
    SmashHit = 2048,
    LateOrEarlyHit = 4096,
    WinCupOrLigueApplause = 8192,
};

struct MatchSoundEventArgs
{
    MatchSoundType SoundType = MatchSoundType::None;
    /// The last one that was played; may be none.
    std::shared_ptr<const AudioClip> Clip;
};

/// What is heard of a match: strokes by how they were hit, bounces, the net, and the people on the stands.
class SoundController final : public Component
{
public:
    static inline StaticEvent<const MatchSoundEventArgs&> MatchSound_E;

    std::shared_ptr<const AudioClip> PlayMatchSound(MatchSoundType type, std::optional<Vector3> position = std::nullopt,
                                                    const HitInfo* hit = nullptr);
    /// Fades the crowd's noise out within so many seconds.
    void StopApplauseSounds(float fadeTime);

    // The player's settings, 0 to 1; they are kept on the device.
    float SoundVolume() const { return _soundVolume; }
    void SetSoundVolume(float volume);
    float AmbientVolume() const { return _ambientVolume; }
    void SetAmbientVolume(float volume);

    /// Times the sound volume.
    static float VolumeForSpeed(float metresPerSecond);

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

private:
    using Clips = std::vector<std::shared_ptr<const AudioClip>>;

    void MakeSounds();
    Clips& ClipsFor(MatchSoundType type);
    std::shared_ptr<const AudioClip> PickFrom(const Clips& clips);

    void OnHitBall(const HitBallEventArgs& args);
    void OnBallOnGround(const BallOnGroundEventArgs& args);
    void OnNet(const BallOnNetCollisionEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    void OnNewServe() { StopApplauseSounds(1.5f); }
    void OnMatchStart();
    static bool IsGivenAway(const ServeStatisticsData& serve);
    MatchSoundType ReactionTo(const GoalEventArgs& args) const;

    AudioSource* _hits = nullptr;
    AudioSource* _bounces = nullptr;
    AudioSource* _crowd = nullptr;
    AudioSource* _ambience = nullptr;
    std::array<Clips, 14> _clips;
    /// Its own: what is heard must never change a match.
    UniformRandom _random;
    float _soundVolume = 1.0f;
    float _ambientVolume = 1.0f;
    int _bouncesSinceHit = 0;
    float _sinceDisappointment = 30.0f;
    /// How loud the crowd gets, and by how much a second.
    float _crowdTarget = 1.0f;
    float _crowdSpeed = 0.0f;
};

} // namespace Orvanne::Kestrune
