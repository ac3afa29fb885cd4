#pragma once

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

struct CardDetails;

enum class BonusesToShow
{
    /// Now, at the next level, and against what the player wears.
    All,
    /// At its highest level.
    AtBest,
    /// Only where it is better or worse than what he wears.
    Different
};

/// Fills a column with what gear adds to skills, one row for each. It is switched off when there is nothing to tell.
void ShowBonuses(SceneObject& column, const CardDetails& gear, BonusesToShow which = BonusesToShow::All);

} // namespace Orvanne::Kestrune
