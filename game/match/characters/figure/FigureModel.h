#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <map>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Shows a body from `content/figures`. It follows the animator on its object, if there is one.
class FigureModel final : public Component
{
public:
    std::string Plan = "man";
    /// Up to two colours by the names of the pieces; those without any aren't shown.
    std::map<std::string, std::vector<Color>> Colors;
    /// How it holds itself when no animator moves it: the turns of bones against their parents, and where its hips are.
    std::map<HumanBone, Vector3> Turns;
    Vector3 Hips;

    static void Describe(Fields& fields);
    void Created() override;
};

} // namespace Orvanne::Kestrune
