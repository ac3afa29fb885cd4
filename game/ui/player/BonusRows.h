#pragma once

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

struct CardDetails;

/// Fills a column with what gear adds to skills, one row for each: now, at the next level, and against what the player wears.
/// `isBest`: at its highest level. The column is switched off when there is nothing to tell.
void ShowBonuses(SceneObject& column, const CardDetails& gear, bool isBest = false);

} // namespace Orvanne::Kestrune
