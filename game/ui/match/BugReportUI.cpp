/*
 * Lets someone write a bug report during a match, through the bug reporting service. Opening
 * begins a report there and closing ends it, so the window has to be left through CloseWindow. The
 * buttons between work on the text in the input and leave the window open.
 */
#include "game/ui/match/BugReportUI.h"

#include "engine/ui/text/CustomInputField.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/ui/match/PauseWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BugReportUI> bugReportUIType;

} // namespace

void BugReportUI::Describe(Fields& fields)
{
    using Me = BugReportUI;
    fields("Input", &Me::_input)("CloseWindow", &Me::CloseWindow);
    fields("OnSendReportButtonClick", &Me::OnSendReportButtonClick)("OnGetBallDataButtonClick",
                                                                    &Me::OnGetBallDataButtonClick);
    fields.FindByName();
}

void BugReportUI::OpenWindow()
{
    Grid::BugReporter().BeginBugReport();
    // The window is only hidden between uses, so the last text would still be there.
    _input->SetText("");
    Object().SetActive(true);
}

void BugReportUI::CloseWindow()
{
    Grid::BugReporter().EndBugReport();
    Object().SetActive(false);
    PauseWindow::Show(); // the game has been paused since: it goes on from there
}

void BugReportUI::OnSendReportButtonClick()
{
    Grid::BugReporter().SendReport(_input->Text(), _input->Text(), BugCategory::Bugs);
}

void BugReportUI::OnGetBallDataButtonClick()
{
    // Added behind what is already written, so a second click adds the data again.
    _input->SetText(_input->Text() + Grid::BugReporter().GetLastBallData());
}

} // namespace Orvanne::Kestrune
