#pragma once

#include <vector>

namespace Orvanne {
class SceneObject;
class SkinnedMeshRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Who sits on the stands, and all that they ever do there. They are invented from `content/crowd/spectators.json`, and
/// seen as pictures from far and as models from near.
class SpectatorPeople
{
public:
    static constexpr int Count = 16;
    /// Watching with their heads turned to five sides, clapping (2), clapping upright (2), cheering, sighing.
    static constexpr int Poses = 11;

    /// In that pose they are on their feet.
    static bool Stands(int pose);
    /// One of them at the place, looking ahead. `isTiny`: in the simplest form that there is of him.
    static std::vector<SkinnedMeshRenderer*> Model(int person, int pose, SceneObject& place, bool isTiny);
};

} // namespace Orvanne::Kestrune
