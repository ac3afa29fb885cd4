#pragma once

#include <string>

namespace Orvanne {
class SceneObject;
}

namespace Orvanne::Kestrune {

class TournamentInfo;

/// What is won in a tournament: a cup for the first place, a plate for the second, with all that is engraved on them.
///
/// Its object stands in its middle, between the two hands that hold it; it looks along z.
class Trophy
{
public:
    struct Inscription
    {
        std::string player;
        /// Of the tournament; written as a Roman number.
        int level = 1;
        int year = 2026;
    };

    /// Metres between the hands.
    static constexpr float Grip = 0.30f;

    /// Nothing below a third place.
    static SceneObject& Create(const TournamentInfo& tournament, int place, const Inscription& inscription,
                               SceneObject* parent = nullptr);
};

} // namespace Orvanne::Kestrune
