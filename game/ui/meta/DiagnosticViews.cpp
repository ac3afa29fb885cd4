/*
 * Drives three small displays for diagnosis: a line with build and frame rate, a sign for file
 * transfers and a sign for bad connections. Each works out its state in Frame and shows or hides
 * itself through the alpha of its box, so its object stays active and keeps getting frames. The
 * text line can be switched off by a long press, and the connection sign also reacts to an event
 * that keeps it visible for a moment.
 */
#include "game/ui/meta/DiagnosticViews.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/input/Input.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/scene/graphics/FPSCounter.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "services/IAdsService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ViewFpsUI> viewFpsUIType;
const SceneType<ConnectionIndicator> connectionIndicatorType;
const SceneType<UploadIndicator> uploadIndicatorType;
constexpr float HoldSeconds = 3.0f;

/// The same on all screens.
bool& IsHidden()
{
    static ProcessState<bool> isHidden;
    return *isHidden;
}

bool IsMatchRunning()
{
    auto match = Grid::JDG() ? Grid::JDG()->CurrentOrPreviousMatch() : nullptr;
    // The match may be the previous one, so its being there isn't enough: it must also be
    // incomplete.
    return match && !match->IsComplete;
}

std::string TextNow()
{
    const auto* counter = SceneObject::FindFirst<FPSCounter>();
    if (!counter || !UISettings::ShowFpsCounter()) {
        return std::string(BuildVersion::ID());
    }
    // One letter stands for the quality. At 59.7 frames and a level whose name begins with H, the
    // text outside a match ends in "60-H".
    std::string quality = EnumName(GraphicsController::GetQualityLevel()).substr(0, 1);
    if (!IsMatchRunning()) {
        return Format("{0}  {1:F0}-{2}", BuildVersion::ID(), counter->FPS(), quality);
    }
    std::string text = Format("{0}  {1:F0}({2:F0})-{3}", BuildVersion::ID(), counter->FPS(),
                              counter->QualitySwitchingFpsMeasurement().FPS, quality);
    if (const auto& opponent = IAdjustmentExchange::Current(); opponent.IsConnected()) {
        // Both delays are multiplied by 1000 and printed without decimals: 0.05 appears as 50.
        text +=
            Format("  P2P:{0:F0};SRV:{1:F0}", opponent.LastMessageDelay() * 1000.0f, opponent.LatestRtt() * 1000.0f);
    }
    return text;
}

} // namespace

void ViewFpsUI::Enabled()
{
    Listen(Input::Pointer_E, &ViewFpsUI::OnPointer);
}

void ViewFpsUI::OnPointer(const PointerEvent& pointer)
{
    // Moves are left out, so a finger may drift during the hold. Any other phase decides anew: a
    // press inside the box starts the wait, while a release or a press elsewhere ends it.
    if (pointer.phase != PointerEvent::Phase::Moved) {
        _isWaiting = pointer.phase == PointerEvent::Phase::Down &&
                     Object().Get<Box>()->Area().Contains(Canvas::ToPoints(pointer.position));
        _toggleTime = Time::RealtimeSinceStartup() + HoldSeconds;
    }
}

void ViewFpsUI::Frame()
{
    bool isThere = Grid::PLC() && Grid::PLC()->PlayerData() && Grid::PLC()->IsDeveloper();
    Object().Get<Box>()->Look.alpha = isThere ? 1.0f : 0.0f;
    if (!isThere) {
        return;
    }
    if (_isWaiting && Time::RealtimeSinceStartup() >= _toggleTime) {
        // Cleared at once, or the text would switch back and forth each frame while the finger
        // stays down.
        _isWaiting = false;
        IsHidden() = !IsHidden();
    }
    std::string text = IsHidden() ? "" : TextNow();
    // Sets the label only when the text differs from the last one, not every frame.
    if (text != _shown) {
        _shown = text;
        Object().Get<Label>()->SetText(text);
    }
}

void UploadIndicator::Frame()
{
    bool isUnderWay = !FileManager::IsDone() || FileManager::IsAnyActiveOperation();
    Object().Get<Box>()->Look.alpha = isUnderWay && !IsMatchRunning() ? 1.0f : 0.0f;
}

void ConnectionIndicator::Enabled()
{
    Listen(IAdjustmentExchange::BadConnection_E, &ConnectionIndicator::OnBadConnection);
}

void ConnectionIndicator::OnBadConnection()
{
    constexpr float moment = 1.0f;
    // Each event counts from its own time: one at second 10 and one at 10.5 keep the sign visible
    // until 11.5.
    _shownUntil = Time::RealtimeSinceStartup() + moment;
}

void ConnectionIndicator::Frame()
{
    if (IAdsService::Current().IsShowingAds()) {
        // While ads are showing the sign keeps the alpha it had; it is neither shown nor hidden.
        return;
    }
    // Nothing in a match waits for the server, and the message that asks him to try again says it all.
    bool isServerSlow =
        Grid::Backend().BadConnectionStatus() && !IsMatchRunning() && !UIManager::IsWindowOpened("MessageBox");
    bool isOpponentSlow = Time::RealtimeSinceStartup() < _shownUntil;
    Object().Get<Box>()->Look.alpha = isServerSlow || isOpponentSlow ? 1.0f : 0.0f;
}

} // namespace Orvanne::Kestrune
