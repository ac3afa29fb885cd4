#pragma once

#include "engine/math/Vector3.h"
#include "game/cameras/CameraPointController.h"

namespace Orvanne::Kestrune {

struct SetMovePointCommandEventArgs;

/// Follows the local player and where he is heading, and looks at the middle between all who matter: himself most, the
/// opponent, and both ends of the far baseline.
class GroupCamera final : public CameraPointController
{
public:
    void UpdateView(bool isInstant) override;

    void Enabled() override;
    static void Describe(Fields& fields);

private:
    void OnMoveCommand(const SetMovePointCommandEventArgs& args);
    void OnNewServe();

    /// From whom it follows.
    Vector3 _offset{0.0f, 9.5f, -11.5f};
    /// To the side, where the player runs.
    float _heading = 0.0f;
    Vector3 _lookedAt;
};

} // namespace Orvanne::Kestrune
