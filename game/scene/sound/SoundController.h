#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "game/scene/sound/Footsteps.h"
#include "game/scene/sound/SoundVariants.h"
#include "game/scene/sound/UISounds.h"
#include "game/terms/PlayerCourtSides.h"

#include <array>
#include <memory>
#include <optional>
#include <string>

namespace Orvanne {
class AudioSource;
class Button;
} // namespace Orvanne

namespace Orvanne::Kestrune {

enum class ApplauseLevel;
class CharacterBody;
struct BallOnGroundEventArgs;
struct BallOnNetCollisionEventArgs;
struct GoalEventArgs;
struct HitBallEventArgs;
struct HitInfo;
class GroundsSound;
class MatchInfo;
class MusicPlayer;
struct NewServeEventArgs;
struct ServeStatisticsData;
struct ServeTossEventArgs;
class StandsSound;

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

inline bool Has(MatchSoundType set, MatchSoundType part)
{
    return (static_cast<int>(set) & static_cast<int>(part)) != 0;
}

struct MatchSoundEventArgs
{
    MatchSoundType SoundType = MatchSoundType::None;
    /// The last one that was played; may be none.
    std::shared_ptr<const AudioClip> Clip;
};

/// What is heard of a match: strokes by how they were hit, bounces, the net, shoes, and the people on the stands, who
/// talk between points and hush for a serve. Screens are heard through it too.
class SoundController final : public Component
{
public:
    static inline StaticEvent<const MatchSoundEventArgs&> MatchSound_E;

    std::shared_ptr<const AudioClip> PlayMatchSound(MatchSoundType type, std::optional<Vector3> position = std::nullopt,
                                                    const HitInfo* hit = nullptr);
    /// Fades the crowd's noise out within so many seconds. `forceStop`: nobody shall hear it any more.
    void StopApplauseSounds(float fadeTime, bool forceStop = false);
    /// For a cup: the crowd claps for so many seconds.
    void ForcePlayWinCupOrLigueApplause(float fadeTime);
    /// An umpire calls a ball out; one voice is enough for each ball.
    void PlayCall(Vector3 umpire);

    // Screens.

    void PlayButtonClick() { PlayOnScreen("Tap"); }
    void PlayUISound(UISounds sound);
    /// What was tapped can't be had now.
    void PlayRefusal() { PlayOnScreen("Refusal"); }
    /// Any of `SoundLibrary`.
    void PlayOnScreen(const std::string& name);

    // The player's settings, 0 to 1; they are kept on the device.
    float SoundVolume() const { return _soundVolume; }
    void SetSoundVolume(float volume);
    float AmbientVolume() const { return _ambientVolume; }
    void SetAmbientVolume(float volume);
    float MusicVolume() const;
    void SetMusicVolume(float volume);

    /// For developers: strokes and bounces come from where they are; otherwise from everywhere.
    bool UseSoundPositioning() const;
    void SetUseSoundPositioning(bool isUsed);

    /// Times the sound volume.
    static float VolumeForSpeed(float metresPerSecond);

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

private:
    AudioSource* AddSource(const char* name, float spatialBlend);
    void PlayAt(AudioSource& source, const std::shared_ptr<const AudioClip>& clip, std::optional<Vector3> position,
                float volume = 1.0f, float pitch = 1.0f);
    void PlayGasp();
    void OnFirework(const std::string& sound, Vector3 position);
    /// After the light, by as long as sound takes from there.
    Routine HearFirework(std::string sound, Vector3 position);
    void FollowBouncedBall();
    void FollowShoes(PlayerCourtSides side, float volume);

    void OnButtonClicked(const Button& button);
    void OnWindowOpened();
    /// One that nobody has asked for is put down like a card; a touch that opens one has been heard already.
    Routine HearWindow();
    void OnObjective(bool isGood);
    void OnServeCountdown();
    void OnHitBall(const HitBallEventArgs& args);
    void PlayEffort(const HitBallEventArgs& args);
    /// In the club.
    void OnServed(Vector3 position);
    void OnSwing(const CharacterBody& body);
    void OnBallOnGround(const BallOnGroundEventArgs& args);
    void OnNet(const BallOnNetCollisionEventArgs& args);
    /// Of a replay.
    void OnRecordedSounds(int32_t types, std::optional<Vector3> position);
    void OnGoal(const GoalEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnServeToss(const ServeTossEventArgs& args);
    void OnPreMatch(const MatchInfo& match);
    /// Soft applause for each of the players who are introduced.
    Routine Welcome();
    void OnMatchStart();
    void OnClub();
    static bool IsGivenAway(const ServeStatisticsData& serve);
    MatchSoundType ReactionTo(const GoalEventArgs& args) const;
    void CheerFor(MatchSoundType sound, ApplauseLevel level);
    static ApplauseLevel ApplauseFor(const GoalEventArgs& args, MatchSoundType sound);
    void OnMatchEnd();

    MusicPlayer* _music = nullptr;
    StandsSound* _stands = nullptr;
    GroundsSound* _grounds = nullptr;
    AudioSource* _hits = nullptr;
    AudioSource* _bounces = nullptr;
    AudioSource* _screen = nullptr;
    AudioSource* _umpires = nullptr;
    AudioSource* _fireworks = nullptr;
    /// The player's and the opponent's.
    std::array<AudioSource*, 2> _voices{};
    std::array<AudioSource*, 2> _shoes{};
    std::array<Footsteps, 2> _steps;
    SoundVariants _variants;
    float _soundVolume = 1.0f;
    float _ambientVolume = 1.0f;
    int _bouncesSinceHit = 0;
    bool _wasBouncedBallDown = false;
    int _strokes = 0;
    std::optional<Vector3> _lastBounce;
    bool _isBallTossed = false;
    bool _hasGasped = false;
    bool _hasScored = false;
    float _sinceDisappointment = 30.0f;
    float _lastOnScreen = -1.0f;
    RoutineHandle _welcome;
};

} // namespace Orvanne::Kestrune
