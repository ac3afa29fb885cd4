#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

struct Sponsor;

/// Hangs sponsors' boards on the wall around the court: others in each match.
class SponsorBoards final : public Component
{
public:
    /// Only while the graphics device is open.
    static Picture Paint(const Sponsor& sponsor, int width, int height);

    void Enabled() override;

private:
    void OnPreMatchState();
};

} // namespace Orvanne::Kestrune
