#pragma once

#include "engine/runtime/Component.h"

#include <map>

namespace Orvanne::Kestrune {

class CourtMark;
enum class PlayerCourtSides;

/// Two rings on the ground around each player. What lies within the inner one he reaches with a few steps; beyond the
/// outer one he may run.
class AnimatedMovementSystemUI final : public Component
{
public:
    static bool IsShown();
    static void SetIsShown(bool isShown);

    void Created() override;
    void LateFrame() override;

private:
    struct Rings
    {
        CourtMark* Near = nullptr;
        CourtMark* Mid = nullptr;
    };
    std::map<PlayerCourtSides, Rings> _rings;
};

} // namespace Orvanne::Kestrune
