#include "game/scene/sound/SoundVariants.h"

#include "game/scene/sound/SoundLibrary.h"

#include <algorithm>

namespace Orvanne::Kestrune {

std::shared_ptr<const AudioClip> SoundVariants::Pick(const std::string& name)
{
    const SoundLibrary::Clips& clips = SoundLibrary::Find(name);
    std::deque<size_t>& heard = _heard[name];
    size_t pick = 0;
    do {
        pick = static_cast<size_t>(_random.Range(0, static_cast<int>(clips.size())));
    } while (std::find(heard.begin(), heard.end(), pick) != heard.end());
    heard.push_back(pick);
    if (heard.size() > clips.size() / 2) {
        heard.pop_front();
    }
    return clips[pick];
}

} // namespace Orvanne::Kestrune
