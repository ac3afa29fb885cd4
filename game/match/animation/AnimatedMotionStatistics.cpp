#include "game/match/animation/AnimatedMotionStatistics.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

std::string AnimatedMotionStatistics::GetStatistics() const
{
    std::string text;
    for (const auto& [state, name] : EnumMembers<MovementState>()) {
        int count = _played[static_cast<size_t>(state)];
        text += count > 0 ? Format("{0}: {1}\n", name, count) : "";
    }
    return text;
}

std::string AnimatedMotionStatistics::CombineMatchStatistics(const AnimatedMotionStatistics& bottom,
                                                             const AnimatedMotionStatistics& top)
{
    std::string text;
    for (size_t i = 0; i < bottom._played.size(); ++i) {
        text += std::to_string(bottom._played[i] + top._played[i]) + ",";
    }
    return text;
}

} // namespace Orvanne::Kestrune
