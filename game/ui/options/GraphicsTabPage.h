#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

enum class RecordFormatMode;
class PlayerData;
class TabPages;

/// The options' page of what matches look like, and whether they are recorded.
class GraphicsTabPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

    /// How matches are recorded: the player may not want it, and the server decides how.
    static RecordFormatMode RecordingOf(const PlayerData& player);

private:
    void Refresh();
    void OnQualityChanged(int choice);
    void OnFpsLimitChanged(int choice);
    void OnCloseUpCameraToggled(bool isOn);
    void OnEnableRecordingsChanged(bool isOn);

    Ref<TabPages> _quality;
    Ref<TabPages> _fpsLimit;
    Ref<Toggle> _closeUps;
    Ref<Toggle> _recordings;
};

} // namespace Orvanne::Kestrune
