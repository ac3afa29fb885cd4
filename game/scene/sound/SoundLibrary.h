#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Every sound of the game by its name, in as many variants as it takes not to hear one again. They are synthesised,
/// and kept in the player's data folder until the program changes.
class SoundLibrary
{
public:
    using Clips = std::vector<std::shared_ptr<const AudioClip>>;

    static std::vector<std::string> Names();
    /// Makes all but the tunes in the background.
    static void Prepare();
    /// Waits until they are there.
    static const Clips& Find(const std::string& name);
    /// Such as "Stroke.Perfect.3". Tunes are only "Music".
    static std::string NameOf(const AudioClip& clip);
    /// Tunes are long: this reads one, or makes it, and leaves it to the caller. On any thread.
    static std::shared_ptr<const AudioClip> Load(const std::string& tune);
};

} // namespace Orvanne::Kestrune
