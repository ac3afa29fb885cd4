/*
 * A button that takes the camera to the next view, with an icon for the current one. Which views
 * follow each other depends on replay or play and on how the screen is held. The CameraController
 * holds the current view and this class keeps no copy: a click only sets the camera, and the icon
 * follows its CameraChanged event, so changes from elsewhere show as well.
 */
#include "game/ui/match/CameraSwitchUI.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "engine/ui/IconView.h"
#include "game/cameras/CameraController.h"
#include "game/cameras/CameraPointController.h"
#include "game/core/Grid.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"

#include <vector>

namespace Orvanne::Kestrune {

namespace {

const SceneType<CameraSwitchUI> cameraSwitchUIType;

const char* IconOf(CameraTypes camera)
{
    switch (camera) {
    case CameraTypes::ShortCourtCamera:
        return "camera-court";
    case CameraTypes::CentreCourtCamera:
        return "camera-above";
    case CameraTypes::ActionCamera:
    case CameraTypes::PortraitActionCamera:
        return "camera-behind";
    // The MaxZoomActionCamera views end up here, with all others not named above.
    default:
        return "camera-follow";
    }
}

} // namespace

CameraTypes CameraSwitchUI::GetNextCamera(CameraTypes current, bool isReplay, bool isPortrait)
{
    using enum CameraTypes;
    static const std::vector<CameraTypes> replayPortrait{PortraitActionCamera, MaxZoomActionCamera};
    static const std::vector<CameraTypes> replay{ShortCourtCamera, CentreCourtCamera, ActionCamera};
    static const std::vector<CameraTypes> portrait{MaxZoomActionCamera, PortraitActionCamera};
    static const std::vector<CameraTypes> landscape{MaxZoomActionCameraLandscape, ShortCourtCamera, CentreCourtCamera,
                                                    ActionCamera};
    const std::vector<CameraTypes>& cycle = isReplay     ? (isPortrait ? replayPortrait : replay)
                                            : isPortrait ? portrait
                                                         : landscape;
    // The last view leads back to the first, and so does one that is not in the cycle, as after
    // the screen was turned: PortraitActionCamera in a landscape match gives
    // MaxZoomActionCameraLandscape.
    auto place = std::find(cycle.begin(), cycle.end(), current);
    return place == cycle.end() || std::next(place) == cycle.end() ? cycle.front() : *std::next(place);
}

void CameraSwitchUI::Describe(Fields& fields)
{
    fields("Icon", &CameraSwitchUI::_icon);
    fields.FindByName();
}

void CameraSwitchUI::Created()
{
    Object().Get<Button>()->Clicked.Add(&CameraSwitchUI::OnCameraSwitchButtonClick).LetStay();
}

void CameraSwitchUI::Enabled()
{
    Listen(CameraController::CameraChanged, &CameraSwitchUI::RefreshIcon);
    // The camera may have changed while this was disabled and not listening.
    RefreshIcon();
}

void CameraSwitchUI::RefreshIcon()
{
    if (const auto* cameras = SceneObject::FindFirst<CameraController>()) {
        _icon->SetIcon(IconOf(cameras->CurrentCameraType()));
    }
}

void CameraSwitchUI::OnCameraSwitchButtonClick()
{
    CameraController* cameras = SceneObject::FindFirst<CameraController>();
    if (!cameras) {
        return;
    }
    bool isReplay = Grid::GMR() && Grid::GMR()->IsPlaying();
    CameraTypes next = cameras->CurrentCameraType();
    // A view that this stadium lacks is left out.
    constexpr int longestCycle = 4;
    // Four steps go once round the longest cycle, so the loop ends even if no view fits. In a
    // landscape match without a point for CentreCourtCamera, a click at ShortCourtCamera passes
    // over it and takes ActionCamera.
    for (int i = 0; i < longestCycle; ++i) {
        next = GetNextCamera(next, isReplay, Screen::IsPortrait());
        const CameraPointController* point = cameras->GetCameraPoint(next);
        // The type is compared too, so a point that belongs to another view does not count as a
        // find.
        if (point && point->CameraType == next) {
            break;
        }
    }
    cameras->SetCamera(next, IsReplay(Grid::JDG()->CurrentAndLastMatchType()) ? CameraUsingType::Replay
                                                                              : CameraUsingType::Match);
}

} // namespace Orvanne::Kestrune
