#pragma once

#include "engine/math/Random.h"
#include "engine/runtime/SceneDocument.h"
#include "game/terms/BoostType.h"
#include "game/terms/PlayerCourtSides.h"

#include <vector>

namespace Orvanne {
class IconView;
}

namespace Orvanne::Kestrune {

struct BoostStatusViewAction;

/// Which boost a player has, beside his name: its drawing leaps when it has just made a difference. Replays show the
/// same.
class BoostStatusView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Disabled() override { _boosts.clear(); }
    void Frame() override;

private:
    void Follow();
    void Refresh();
    void Show(BoostType type);
    void OnActivated(bool isContinuous);
    void Leap();
    void OnReplayChoice(const BoostStatusViewAction& action);
    void Record(bool isAtWork) const;

    PlayerCourtSides _side = PlayerCourtSides::None;
    Ref<IconView> _icon;
    BoostType _type = BoostType::None;
    /// Of the character of this match.
    std::vector<Subscription> _boosts;
    float _delay = 0.0f;
    float _leapTimeLeft = 0.0f;
    /// Since it has last helped, while it goes on.
    float _workTimeLeft = 0.0f;
    UniformRandom _random;
};

} // namespace Orvanne::Kestrune
