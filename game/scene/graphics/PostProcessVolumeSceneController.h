#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne::Kestrune {

class CameraSettings;

/// Keeps the player in focus while he is in his club, or learns the result of his match: what is far behind him is
/// softer, and the corners are darker, where the quality allows it.
class PostProcessVolumeSceneController final : public Component
{
public:
    /// Metres; the factor is the camera's setting.
    static float FocusFor(float distanceToPlayer, float factor);

    /// For developers.
    void ForceTurnSettings(bool isOff) { _isOff = isOff; }
    bool GetCurrentState() const { return _isOff; }

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

private:
    void OnCameraSettings(const CameraSettings& settings);
    void OnPreMatch() { _isAfterMatch = false; }
    void OnAfterMatch() { _isAfterMatch = true; }
    /// Where the player's head is; none during a match.
    std::optional<Vector3> Subject() const;

    bool _isOff = false;
    bool _isAfterMatch = false;
    float _depthOfFieldCoeff = 1.2f;
    bool _hasVignette = true;
};

} // namespace Orvanne::Kestrune
