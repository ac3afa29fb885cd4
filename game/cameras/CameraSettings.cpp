/*
 * Reads named camera settings from their content files and shares each one among all who use it.
 * `Load` keeps only weak references, so the holders decide how long the settings live.
 * `RemoveSettings` goes through `Load` as well, because the camera controller takes shared
 * pointers and a const method has only `this`.
 */
#include "game/cameras/CameraSettings.h"

#include "engine/data/Fields.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/cameras/CameraController.h"

#include <map>

namespace Orvanne::Kestrune {

void CameraSettings::Describe(Fields& fields)
{
    fields("lookAtSide", &CameraSettings::LookAtSide)("landscapeCameraPosition",
                                                      &CameraSettings::LandscapeCameraPosition)(
        "portraitCameraPosition", &CameraSettings::PortraitCameraPosition)("lookAtOffsetLandscape",
                                                                           &CameraSettings::LookAtOffsetLandscape)(
        "lookAtOffsetPortrait", &CameraSettings::LookAtOffsetPortrait)("lookAtCorrectionPortrait",
                                                                       &CameraSettings::LookAtCorrectionPortrait)(
        "landscapeScreenPosition", &CameraSettings::LandscapeScreenPosition)("portraitScreenPosition",
                                                                             &CameraSettings::PortraitScreenPosition)(
        "narrowScreenCorrection", &CameraSettings::NarrowScreenCorrection)("tallPhoneZCorrection",
                                                                           &CameraSettings::TallPhoneZCorrection)(
        "cameraMoveDuration", &CameraSettings::CameraMoveDuration)("noCheckBorders", &CameraSettings::NoCheckBorders)(
        "depthOfFieldCoeff", &CameraSettings::DepthOfFieldCoeff)("turnOffVignete", &CameraSettings::TurnOffVignete)(
        "cameraMode", &CameraSettings::CameraMode);
}

// Does nothing when there is no camera controller. Taking the settings out before setting them
// again is what moves them to the top.
void CameraSettings::RemoveSettings() const
{
    if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
        std::shared_ptr<const CameraSettings> self = Load(Name);
        cameras->RemoveCameraSettigs(self);
        cameras->SetCameraSettings(std::move(self));
    }
}

std::shared_ptr<const CameraSettings> CameraSettings::Load(const std::string& name)
{
    static ProcessState<std::map<std::string, std::weak_ptr<const CameraSettings>>> loaded;
    // A new name gets an empty entry here, which locks to null just like one whose settings have
    // expired; both lead to reading the file. The reference stays valid, since a map doesn't move
    // its entries.
    std::weak_ptr<const CameraSettings>& known = (*loaded)[name];
    std::shared_ptr<const CameraSettings> settings = known.lock();
    if (!settings) {
        auto text = Files::ReadText(Folders::Content() / "cameras" / (name + ".json"));
        if (!text) {
            throw std::invalid_argument("There are no camera settings with the name " + name);
        }
        auto read = std::make_shared<CameraSettings>(FromJson<CameraSettings>(Json::Parse(*text)));
        // The name is not among the described fields, so it is set here, while the object can
        // still be changed. `RemoveSettings` needs it to find the same object again.
        read->Name = name;
        settings = read;
        // Stored weakly: once the last holder lets go, the next `Load` reads the file anew.
        known = settings;
    }
    return settings;
}

} // namespace Orvanne::Kestrune
