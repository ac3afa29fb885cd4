#pragma once

#include "engine/runtime/Component.h"
#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// A short film played by the elements below it. Its document tells when who does what, in the order of time:
///
///     "Film": { "seconds": 10, "cues": [
///         { "at": 1, "who": "Ball", "from": { "x": -300 }, "takes": 0.8, "hop": 120, "sound": "Bounce.Clay" },
///         { "at": 3, "who": "Player", "does": "WinMatch" } ] }
class Film final : public Component
{
public:
    /// Where an element is seen, away from its place: `Box::Appearance`, as far as it is named.
    struct Look
    {
        std::optional<float> x;
        std::optional<float> y;
        std::optional<float> scale;
        std::optional<float> angle;
        std::optional<float> turn;
        std::optional<float> alpha;

        static void Describe(Fields& fields);
    };

    struct Cue
    {
        float At = 0.0f;
        std::string Who;
        /// He is put there first. Who comes `from` somewhere in his first cue isn't seen before it.
        std::optional<Look> From;
        /// What isn't named stays as it is.
        Look To;
        float Takes = 0.0f;
        Ease Way = Ease::OutCubic;
        /// Points that he rises on his way, as a ball does; and how often.
        float Hop = 0.0f;
        int Hops = 1;
        /// Of `SoundLibrary`.
        std::string Sound;
        /// A state of `AthleteAnimations`, for a `FilmActor`.
        std::string Does;

        static void Describe(Fields& fields);
    };

    static void Describe(Fields& fields);

    float Seconds() const { return _seconds; }
    float SecondsLeft() const { return std::max(_seconds - _time, 0.0f); }
    bool IsOver() const { return _time >= _seconds; }
    /// It waits while the player is asked something.
    bool IsPaused = false;

    void Enabled() override;
    void Frame() override;

private:
    void Show();
    void Begin(const Cue& cue);
    bool IsSomebodyDressing() const;

    float _seconds = 10.0f;
    std::vector<Cue> _cues;
    std::map<std::string, Ref<Box>> _elements;
    float _time = 0.0f;
    float _waited = 0.0f;
    size_t _begun = 0;
};

} // namespace Orvanne::Kestrune
