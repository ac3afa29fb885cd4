/*
 * Counts down while a match has connection trouble, and ends the match when the time is up. Show
 * opens the window or updates the one already open, Frame drives the countdown, and EndMatch
 * closes the window and passes a final score to the Judge. EndMatch is static and can also be
 * called without the window.
 */
#include "game/ui/meta/PvpErrorWindow.h"

#include "engine/runtime/Time.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/ui/framework/RaycastFilter.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PvpErrorWindow> pvpErrorWindowType;

// He has twenty seconds, in slow steps.
constexpr int CountDown = 10;
constexpr float CountDownStep = 2.0f;

} // namespace

void PvpErrorWindow::Describe(Fields& fields)
{
    using Me = PvpErrorWindow;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Message", &Me::_message)("Action", &Me::_action);
    fields.FindByName();
}

void PvpErrorWindow::Show(ErrorCode code)
{
    auto* opened = UIManager::GetOpened<PvpErrorWindow>();
    if (!opened) {
        FullScreenBlocker::DisposeAll();
        RaycastFilter::Clear();
    }
    auto& window = opened ? *opened : UIManager::Open<PvpErrorWindow>(true);
    // Also replaced in an open window: the latest code decides the score when time runs out, while
    // the start time is kept.
    window._code = code;
    if (!opened) {
        window._showTime = Time::RealtimeSinceStartup();
        window._shownCount = -1;
    }
    window._title->SetText(LocalizationManager::Title(code));
    window._message->SetText(LocalizationManager::GetErrorDescription(code));
}

void PvpErrorWindow::Frame()
{
    if (!IsOpened()) {
        return;
    }
    // The division is cut to whole steps: after 7 seconds 3 steps are over and 7 is shown; after
    // 20 seconds the count is 0 and the match ends.
    int count = CountDown - static_cast<int>((Time::RealtimeSinceStartup() - _showTime) / CountDownStep);
    if (count < 1) {
        EndMatch(_code);
    } else if (std::exchange(_shownCount, count) != count) {
        _action->SetText(LocalizationManager::Format("ErrorCode.ConnectionTroubleGiveUp", count));
    }
}

void PvpErrorWindow::EndMatch(ErrorCode code, std::optional<Score> result)
{
    UIManager::CloseWindow("PvpErrorWindow");
    Judge* judge = Grid::JDG();
    if (!judge || !judge->IsMatchPlaying()) {
        return;
    }
    // A score decided on court goes before the one that would follow from the code.
    if (result) {
        return judge->InterruptAndEndMatchWithScore(result->BottomPlayerScore(), result->TopPlayerScore(), false);
    }
    // The bottom player's score comes first, so trouble on the opponent's side gives the local
    // player 7:4 and his own trouble 4:7. Other codes just close the window.
    switch (code) {
    case ErrorCode::OpponentConnectionTrouble:
        judge->InterruptAndEndMatchWithScore(7, 4, false);
        return;
    case ErrorCode::SelfConnectionTrouble:
        judge->InterruptAndEndMatchWithScore(4, 7, false);
        return;
    case ErrorCode::OutOfSync:
        judge->InterruptAndEndMatchWithScore(0, 0, false);
        return;
    default:
        return;
    }
}

} // namespace Orvanne::Kestrune
