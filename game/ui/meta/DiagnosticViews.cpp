#include "game/ui/meta/DiagnosticViews.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/text/Label.h"
#include "game/backend/IBackend.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ViewFpsUI> viewType;
const SceneType<ConnectionIndicator> indicatorType;
constexpr float MeasuredSeconds = 0.5f;

} // namespace

void ViewFpsUI::Started()
{
    _label = Object().Get<Label>();
}

void ViewFpsUI::Frame()
{
    bool isShown = Grid::PLC() && Grid::PLC()->PlayerData() && Grid::PLC()->IsDeveloper();
    Object().Get<Box>()->Look.alpha = isShown ? 1.0f : 0.0f;
    _passed += Time::UnscaledDeltaTime();
    ++_frames;
    if (isShown && _label && _passed >= MeasuredSeconds) {
        _label->SetText(Format("{0}  {1:F0}", BuildVersion::ID(), static_cast<float>(_frames) / _passed));
        _passed = 0.0f;
        _frames = 0;
    }
}

void ConnectionIndicator::Frame()
{
    Object().Get<Box>()->Look.alpha = Grid::Backend().BadConnectionStatus() ? 1.0f : 0.0f;
}

} // namespace Orvanne::Kestrune
