#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Event.h"

#include <string>
#include <vector>

namespace Orvanne {

class AudioClip;

/// The loudspeakers, and what mixes all sounds for them. Closed until `Open`; closed, it takes every call and does
/// nothing. When the one that plays goes away, the next one takes its place. While the player is away it is silent.
class AudioDevice
{
public:
    /// Empty when it worked, else why there is no sound.
    static std::string Open();
    /// In place of loudspeakers, a tape: nothing is heard but what `Record` takes.
    static void OpenTape();
    /// What is played in the next seconds, left and right in turns.
    static std::vector<float> Record(float seconds);
    static void Close();
    static bool IsOpen();

    /// Something else is to be heard now.
    static void SetIsSilent(bool isSilent);

    /// A sound begins, and how loud it is before the way to the ears.
    static inline StaticEvent<const AudioClip&, float> Started_E;

    /// Where the player's ears are, and where he looks.
    static void SetListener(Vector3 position, Vector3 forward, Vector3 up);
    /// What walls around the world send back: so loud, and gone after so many seconds. 0 is the open air.
    static void SetEcho(float share, float seconds);

private:
    friend class AudioSource;
    struct Sound
    {
        Vector3 position;
        float volume = 1.0f;
        float pitch = 1.0f;
        float spatialBlend = 0.0f;
    };
    /// A sound that plays. It has no source when it can't be heard: closed, or too many at once.
    struct Voice
    {
        unsigned source = 0;
        int opening = 0;
    };
    static bool Begin();
    static Voice Start(const AudioClip& clip, const Sound& sound, bool isLooping, float from);
    /// False when another device plays now: this one does not know the voice.
    static bool Update(Voice voice, const Sound& sound);
    static void Stop(Voice voice);
};

} // namespace Orvanne
