#pragma once

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

/// The number before a row of a ranking, on a `Tile`. The first three stand out, and the player's own.
void ShowPlace(SceneObject& tile, int place, bool isMine);

} // namespace Orvanne::Kestrune
