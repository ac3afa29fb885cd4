#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentInfo;

/// A tournament's picture: its cup on the court on which it is played, a dot for each step of difficulty.
class TournamentLogoView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// `isPale`: the player can't enter tournaments yet.
    void Init(const TournamentInfo& tournament, bool isPale = false);

private:
    Ref<SceneObject> _court;
    Ref<SceneObject> _cup;
    Ref<SceneObject> _pro;
};

} // namespace Orvanne::Kestrune
