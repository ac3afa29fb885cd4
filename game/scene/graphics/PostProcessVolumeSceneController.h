#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

class CameraSettings;

/// Keeps the player in focus while he is in his club: what is far behind him is softer, and the corners are darker, where the quality allows it.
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

    bool _isOff = false;
    float _depthOfFieldCoeff = 1.2f;
    bool _hasVignette = true;
};

} // namespace Orvanne::Kestrune
