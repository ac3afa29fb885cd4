#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne::Kestrune {

/// For developers: which boost the opponent has thought of, and how the game helps the player without telling him.
class OpponentInfoView final : public Component
{
public:
    /// Until the game ends.
    static bool& IsShown();

    void Enabled() override;

private:
    void Refresh();
};

} // namespace Orvanne::Kestrune
