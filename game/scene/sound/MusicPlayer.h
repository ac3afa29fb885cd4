#pragma once

#include "engine/math/Random.h"
#include "engine/runtime/Component.h"

#include <map>
#include <string>

namespace Orvanne {
class AudioSource;
}

namespace Orvanne::Kestrune {

class MatchInfo;
struct MatchEndEventArgs;

/// Music in the club, while players are introduced, and after a match. Rallies are played without.
class MusicPlayer final : public Component
{
public:
    enum class Occasion
    {
        Club,
        Match,
        Defeat
    };

    /// The player's setting, 0 to 1; it is kept on the device.
    float Volume() const { return _volume; }
    void SetVolume(float volume);

    /// What plays, or begins as soon as it is there; empty while there is silence.
    const std::string& Tune() const { return _tune; }

    void Created() override;
    void Enabled() override;
    void LateFrame() override;

private:
    void OnClubLoaded();
    /// Back from a match, or from one that never began: the opponent has left.
    void OnClub();
    void OnPreMatch(const MatchInfo& match);
    void OnMatchEnd(const MatchEndEventArgs& result);

    /// A tune for the occasion, but not the one that it had last; from silence up within so many seconds.
    void Play(Occasion occasion, float fadeIn);
    void Begin(const std::string& tune, float fadeIn);
    /// It is long: another thread reads it, or composes it at the first time.
    Routine Load();
    Routine Introduce();
    void FadeOut();

    AudioSource* _source = nullptr;
    UniformRandom _random;
    float _volume = 1.0f;
    std::string _tune;
    std::map<Occasion, std::string> _last;
    RoutineHandle _loading;
    RoutineHandle _introduction;
    /// Of the volume, and by how much it changes a second.
    float _share = 0.0f;
    float _fade = 0.0f;
    bool _isClubKnown = false;
    /// Another tune follows when this one ends.
    bool _goesOn = false;
    float _silence = 0.0f;
};

} // namespace Orvanne::Kestrune
