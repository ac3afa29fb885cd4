#pragma once

#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

class BugReportUI;
class FreeHitsMatchModeController;
struct JudgeUpdateArgs;

/// The match as developers see it when they hold the score board: the match goes on, with tools in place of the
/// player's own. In free practice the last shot can be played again, kept and fetched.
class MatchScreenDev final : public UIScreen
{
public:
    static void Describe(Fields& fields);
    static void Show();

    void Enabled() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void OnGoal() { _skip->SetActive(true); }
    void OnNewServe() { _skip->SetActive(false); }
    void OnJudgeUpdate(const JudgeUpdateArgs& point);

    void OnSkipTransitionClicked();
    void OnScoreHeld();
    void OnEndMatchButtonClick();
    void OnWinLoseClicked();
    void OnBugReportButtonClick();
    void OnOpponentInfoClicked();
    void OnDrillClicked();
    void OnRepeatReplay();
    void OnRepeatShot();
    void OnSaveShot();
    void OnLoadShot();

    Ref<SceneObject> _skip;
    Ref<SceneObject> _practice;
    Ref<Label> _point;
    Ref<BugReportUI> _report;
};

} // namespace Orvanne::Kestrune
