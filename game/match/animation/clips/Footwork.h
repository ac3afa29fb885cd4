#pragma once

#include "game/match/animation/clips/Posture.h"

#include <vector>

namespace Orvanne::Kestrune {

/// Where one foot stands when: it never slides, it steps.
class Footwork
{
public:
    /// Seen from where the clip starts.
    struct Plant
    {
        float from = 0.0f;
        float to = 0.0f;
        Vector3 place;
        float turn = 0.0f;
        float height = 0.08f; // of the step that leads here
        float heelKick = 25.0f;
    };

    void Add(const Plant& plant) { _plants.push_back(plant); }
    std::vector<Plant>& Plants() { return _plants; }
    const std::vector<Plant>& Plants() const { return _plants; }

    Posture::Foot At(float time) const;

private:
    std::vector<Plant> _plants; // in order of time
};

} // namespace Orvanne::Kestrune
