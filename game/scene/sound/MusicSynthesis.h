#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// Plays tunes from `content/music`, on wood, strings and a few soft drums. A tune is text; all patterns count in
/// eighths:
///
///     "tempo": 84, "swing": 0.56, "loudness": -30,
///     "chords": { "F": "f2 a3 e4 g4" },                         bass first
///     "sections": { "A": { "bars": "F F", "keys": "7..5..4.", "bass": "1..5..1.",
///                          "melody": ["c5 . . a4 . . g4 .", …] } },
///     "form": "A A"
///
/// In `keys`, `low`, `shaker`, `tap` and `snap` a digit strikes, the stronger the higher; in `bass` it is the step
/// above the chord's root: 1, 5 or 8. Patterns of one bar or two repeat. A melody has one text for each bar.
class MusicSynthesis
{
public:
    static std::shared_ptr<const AudioClip> Play(const std::string& tune);
};

} // namespace Orvanne::Kestrune
