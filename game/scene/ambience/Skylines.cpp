/*
 * Chooses what is seen beyond a place. One component shows a single child by index, one switches
 * named children whenever the camera changes, and one steps through pairs of sky colours and
 * writes them into the current sky.
 */
#include "game/scene/ambience/Skylines.h"

#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneDocument.h"
#include "game/cameras/CameraController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SkylineController> skylineControllerType;
const SceneType<SkylinePointController> skylinePointControllerType;
const SceneType<SkyboxSwitcher> skyboxSwitcherType;

} // namespace

void SkylineController::SetSkyline(bool isPrevious)
{
    if (auto count = static_cast<int>(Object().Children().size()); count > 0) {
        // Adding count keeps the sum from going below zero: with four children, one back from 0 is
        // (0 + 4 - 1) % 4 = 3.
        Show((_id + count + (isPrevious ? -1 : 1)) % count);
    }
}

void SkylineController::Show(int index)
{
    _id = index;
    for (const auto& skyline : Object().Children()) {
        // The index counts down along the children and is zero at just one of them: 2 gives 2, 1,
        // 0, -1. That is why _id is stored before the loop.
        skyline->SetActive(index-- == 0);
    }
}

void SkylinePointController::SkylineInfoNode::Describe(Fields& fields)
{
    fields("camera", &SkylineInfoNode::CameraType)("objects", &SkylineInfoNode::Skylines);
}

void SkylinePointController::Describe(Fields& fields)
{
    fields("skylines", &SkylinePointController::_skylines);
}

void SkylinePointController::Enabled()
{
    Listen(CameraController::CameraChanged, &SkylinePointController::OnCameraChanged);
}

void SkylinePointController::OnCameraChanged(const CameraChangedEventArgs& args)
{
    Change(args.CameraType);
}

void SkylinePointController::Change(CameraTypes cameraType)
{
    for (const SkylineInfoNode& node : _skylines) {
        for (const std::string& name : node.Skylines) {
            if (SceneObject* skyline = Object().Child(name)) {
                // A child named in two entries takes its state from the later one.
                skyline->SetActive(node.CameraType == cameraType);
            }
        }
    }
}

void SkyboxSwitcher::Sky::Describe(Fields& fields)
{
    fields("top", &Sky::Top)("horizon", &Sky::Horizon);
}

void SkyboxSwitcher::Describe(Fields& fields)
{
    fields("skyboxes", &SkyboxSwitcher::_skyboxes);
}

void SkyboxSwitcher::NextSkybox()
{
    const auto& sky = RenderSettings::Current().sky;
    if (_skyboxes.empty() || !sky) {
        return;
    }
    // The index moves on after use, so the first call shows entry 0. The check for an empty list
    // above also keeps this from dividing by zero.
    const Sky& next = _skyboxes[_materialId++ % _skyboxes.size()];
    sky->SetColor("_Top", next.Top);
    sky->SetColor("_Horizon", next.Horizon);
}

} // namespace Orvanne::Kestrune
