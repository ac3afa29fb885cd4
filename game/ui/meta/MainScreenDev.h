#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class Label;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The club as developers see it when they hold the menu: matches that no player can start, and what the game is
/// connected to.
class MainScreenDev final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    static void Show();

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Enabled() override;
    static std::string InfoTable();
    void OnFreeHits();
    /// As long as one likes.
    void OnMatch();
    void OnFastTest();
    /// For points, against the clock.
    void OnRace();
    void OnHourlyTable();
    /// Through the club, to see it from everywhere.
    void OnFly();
    void OnLastRecording();
    static Routine LoadLastRecording();
    void OnIgnoreFirstAttemptToggled(bool isOn);
    void OnReplayLookToggled(bool isOn);
    void Back();

    Ref<Label> _infoTable;
    /// Each request is sent twice, as if its first answer had been lost.
    Ref<Toggle> _ignoreFirstAttempt;
    /// Replays show him as he looks now, in his club.
    Ref<Toggle> _replayLook;
};

} // namespace Orvanne::Kestrune
