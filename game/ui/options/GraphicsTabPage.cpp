/*
 * Shows the graphics and recording settings as two sets of choices and two toggles, and acts on
 * each change at once. Enabled fills the controls from the current settings and then attaches the
 * handlers, each of which writes back one setting. Frame rate and recordings go to UISettings, the
 * quality to GraphicsController, and the close-up camera to the player's hints, which are only
 * marked dirty here. RecordingOf joins the player's wish with the mode in his data to give the
 * recorder's format.
 */
#include "game/ui/options/GraphicsTabPage.h"

#include "engine/ui/Button.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"
#include "game/replay/GameRecorder.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GraphicsTabPage> graphicsTabPageType;

/// After the levels, in their order.
constexpr int AutoQuality = 3;
// Indexed by the choice on the page, and FpsChoice is the way back: choice 1 sets 30, and 30 shows
// as choice 1. Change both together.
constexpr int FrameRates[] = {0, 30, 60};

int QualityChoice()
{
    bool isAuto = GraphicsController::GraphicsQualitySwitchMode() == QualitySwitchMode::Auto;
    return isAuto ? AutoQuality : static_cast<int>(GraphicsController::GetQualityLevel());
}

int FpsChoice()
{
    int rate = UISettings::TargetFrameRate();
    return rate == 0 ? 0 : rate == 30 ? 1 : 2;
}

} // namespace

void GraphicsTabPage::Describe(Fields& fields)
{
    using Me = GraphicsTabPage;
    fields("QualityChoices", &Me::_quality)("FpsChoices", &Me::_fpsLimit)("CloseUps", &Me::_closeUps)("Recordings",
                                                                                                      &Me::_recordings);
    fields.FindByName();
}

void GraphicsTabPage::Enabled()
{
    // Comes before the handlers are attached, so that filling the controls is not taken for the
    // player's choice.
    Refresh();
    Listen(_quality->Changed, &GraphicsTabPage::OnQualityChanged);
    Listen(_fpsLimit->Changed, &GraphicsTabPage::OnFpsLimitChanged);
    Listen(_closeUps->Changed, &GraphicsTabPage::OnCloseUpCameraToggled);
    Listen(_recordings->Changed, &GraphicsTabPage::OnEnableRecordingsChanged);
}

void GraphicsTabPage::Refresh()
{
    _quality->Select(QualityChoice());
    _fpsLimit->Select(FpsChoice());
    _closeUps->SetOnQuietly(Grid::PLC()->Hints().Settings.IsCloseUpCameraEnebled);
    _recordings->SetOnQuietly(UISettings::EnableRecordings());
}

void GraphicsTabPage::OnQualityChanged(int choice)
{
    if (choice == AutoQuality) {
        GraphicsController::SetGraphicsQualitySwitchMode(QualitySwitchMode::Auto);
        return;
    }
    GraphicsController::SetGraphicsQualitySwitchMode(QualitySwitchMode::Manual);
    GraphicsController::SetQualityLevel(static_cast<QualityLevel>(choice), true);
}

void GraphicsTabPage::OnFpsLimitChanged(int choice)
{
    UISettings::SetTargetFrameRate(FrameRates[choice]);
}

void GraphicsTabPage::OnCloseUpCameraToggled(bool isOn)
{
    HintsData& hints = Grid::PLC()->Hints();
    hints.Settings.IsCloseUpCameraEnebled = isOn;
    hints.IsDirty = true;
}

void GraphicsTabPage::OnEnableRecordingsChanged(bool isOn)
{
    UISettings::SetEnableRecordings(isOn);
    // RecordingOf reads the switch back from UISettings, so it has to be stored first.
    GameRecorder::RecorderFormat().Mode = RecordingOf(Player());
}

RecordFormatMode GraphicsTabPage::RecordingOf(const PlayerData& player)
{
    GameRecordMode wanted = player.Settings.RecordMode;
    if (!UISettings::EnableRecordings() || wanted == GameRecordMode::Disabled) {
        return RecordFormatMode::Disabled;
    }
    // AnimationFull also ends here as Animation; ActionFull alone gives Full.
    return wanted == GameRecordMode::ActionFull ? RecordFormatMode::Full : RecordFormatMode::Animation;
}

} // namespace Orvanne::Kestrune
