#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "game/cameras/CameraTypes.h"

#include <memory>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Where the camera stands while a menu, a window or a scripted scene is shown: whom it looks at, from where, and where
/// on the screen he is. One file in `content/cameras` each.
class CameraSettings
{
public:
    enum class LookAtSideType
    {
        none,
        topPlayer,
        bottomPlayer,
        middleBoth
    };

    /// The same object for the same name, as long as somebody holds it.
    static std::shared_ptr<const CameraSettings> Load(const std::string& name);

    std::string Name;
    LookAtSideType LookAtSide = LookAtSideType::bottomPlayer;
    Vector3 LandscapeCameraPosition{1.2f, 1.0f, -4.3f};
    Vector3 PortraitCameraPosition{3.0f, 1.6f, -6.5f};
    Vector3 LookAtOffsetLandscape{0.0f, 1.2f, 0.0f};
    Vector3 LookAtOffsetPortrait{0.0f, 1.2f, 0.0f};
    /// Reached on wide portrait screens.
    Vector3 LookAtCorrectionPortrait;
    /// Further away from between both players on screens that lie and are narrower than 16:9; whole at 4:3.
    Vector3 NarrowScreenCorrection;
    /// Parts of the screen's width and height.
    Vector2 LandscapeScreenPosition{0.25f, 0.5f};
    Vector2 PortraitScreenPosition{0.5f, 0.5f};
    /// Further away on very tall screens.
    float TallPhoneZCorrection = 0.0f;
    float CameraMoveDuration = 0.6f;
    bool NoCheckBorders = false;
    float DepthOfFieldCoeff = 1.2f;
    bool TurnOffVignete = false;
    /// `Scenario` flies in on a spiral.
    Kestrune::CameraMode CameraMode = CameraMode::Normal;

    /// Among those that count they come to the top, and are applied again.
    void RemoveSettings() const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
