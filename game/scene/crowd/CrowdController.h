#pragma once

#include "engine/runtime/Component.h"
#include "game/replay/format/AnimationActions.h"
#include "game/scene/crowd/CrowdMood.h"

#include <map>
#include <string>

namespace Orvanne::Kestrune {

struct CameraAnimationEventArgs;
class MatchInfo;

// Numbers are stored in recordings.
enum class ApplauseLevel
{
    None,
    Weak,
    Medium,
    Strong,
    Special
};

/// The people on the stands: they follow the ball, clap, jump up or sigh, and fall back to talking one after the other.
/// What they do is heard too: `SoundController` asks for both.
class CrowdController final : public Component
{
public:
    /// None before there are stands.
    static CrowdController* Instance();

    /// Applause and its end, for who records the match.
    static inline StaticEvent<const CrowdEventFrame&> StateChanged;

    /// Fills the stands anew. `density`: the share of seats that are taken.
    void GenerateCrowd(float density, int32_t seed);
    static inline StaticEvent<> CrowdGenerated;
    /// The same people, as `CrowdSettings` show them now.
    static void RebuildCrowd();
    int TotalPlacementsCount() const;
    /// Of those, the people who are solid figures, and the chairs in their rows.
    int Total3DCharactersCount() const;
    int Total3DSeatsCount() const;

    /// Seconds; 0 or less lasts until the next serve. `instant`: nobody needs time to join in.
    void PlayApplauseAnimation(ApplauseLevel level, float duration, bool instant);
    void PlayDisappointmentAnimation(float duration, bool instant);
    void PlayIdleAnimation(bool instant);
    /// The match is over, and everybody has seen who has won it.
    void StopApplauseAfterMatch();

    CrowdStates State() const { return _event.State; }
    /// In game time; below 0 when nothing ends by itself.
    float ApplauseStopTime() const { return _stopTime; }

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

private:
    void OnPreMatch(MatchInfo& match);
    void OnNewServe() { PlayIdleAnimation(false); }
    void OnCameraAnimationStart(const CameraAnimationEventArgs& args);
    void OnCameraAnimationEnd(const CameraAnimationEventArgs& args);
    void OnRecorded(const CrowdEventFrame& event);

    void React(CrowdStates state, float duration, bool instant);
    void Tell() const;
    CrowdMood WantedMood() const;
    void FollowBall();

    std::map<std::string, CrowdMood> _moods;
    CrowdMood _mood;
    /// The slower ones have yet to join in, or to leave off.
    CrowdMood _moodBefore;
    /// The last one that was told.
    CrowdEventFrame _event;
    float _stopTime = -1.0f;
    /// Of the applause that an instant replay has interrupted.
    float _backupStopTime = -1.0f;
    /// Where they look, and where the slower ones still look.
    Vector3 _ball;
    Vector3 _ballBefore;
};

} // namespace Orvanne::Kestrune
