#pragma once

#include "engine/math/Vector3.h"

#include <string>

namespace Orvanne {

class AudioClip;

/// The loudspeakers. Closed until `Open`; closed, it takes every call and does nothing.
class AudioDevice
{
public:
    /// Empty when it worked, else why there is no sound.
    static std::string Open();
    static void Close();
    static bool IsOpen();

    /// Where the player's ears are, and where he looks.
    static void SetListener(Vector3 position, Vector3 forward, Vector3 up);

private:
    friend class AudioSource;
    struct Sound
    {
        Vector3 position;
        float volume = 1.0f;
        float pitch = 1.0f;
        float spatialBlend = 0.0f;
    };
    /// 0 when it can't be heard: closed, or too many sounds at once.
    static unsigned Start(const AudioClip& clip, const Sound& sound, bool isLooping, float from);
    static void Update(unsigned voice, const Sound& sound);
    static void Stop(unsigned voice);
};

} // namespace Orvanne
