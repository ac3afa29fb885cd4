/*
 * Offers links to outside pages, the tips and support windows, and lessons to play again. OnOpened
 * decides at each opening what is on show, from the configured addresses and from CanBePlayed.
 * Describe ties names to the fields and handlers, so a name changed there must change in the scene
 * too. The handlers for pages, tips and support report to analytics before they open anything,
 * while PlayLesson closes the window and then starts a match.
 */
#include "game/ui/help/HelpWindow.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/help/SupportWindow.h"
#include "game/ui/help/TipsWindow.h"
#include "game/ui/meta/PersonView.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<HelpWindow> helpWindowType;

// Only the slice lesson can be locked, as long as the local player hasn't unlocked that action.
// Without a local player nothing counts as locked, and the answer rests on HasLesson alone.
bool CanBePlayed(TutorialType lesson)
{
    auto player = IMatchSession::Current().LocalPlayer();
    bool isLocked = lesson == TutorialType::SwipeSlice && player &&
                    !PlayerDataUtility::IsActionUnlocked(*player, GameplayActionId::Slice, GameData::Instance());
    return !isLocked && TutorialManager::Instance().HasLesson(lesson);
}

} // namespace

void HelpWindow::Describe(Fields& fields)
{
    using Me = HelpWindow;
    UIWindow::Describe(fields);
    fields("Forum", &Me::_forum)("Videos", &Me::_videos);
    fields("Lessons", &Me::_lessonsTitle)("LessonList", &Me::_lessons);
    fields("OnVideosClicked", &Me::OnVideosClicked)("OnFaqClicked", &Me::OnFaqClicked)("OnSupportClicked",
                                                                                       &Me::OnSupportClicked);
    fields("OnForumClicked", &Me::OnForumClicked)("OnControlsClicked", &Me::OnControlsClicked)(
        "OnTipsClicked", &Me::OnTipsClicked)("PlayLesson", &Me::PlayLesson);
    fields.FindByName();
}

void HelpWindow::OnOpened()
{
    _forum->SetActive(!GameConfig::TheLinks().ForumUrl.empty());
    _videos->SetActive(!GameConfig::TheLinks().YoutubeChannelUrl.empty());
    // Stays false when no row can be played; then the heading is hidden too and doesn't stand over
    // an empty list.
    bool isAny = false;
    for (auto [row, lesson] :
         {std::pair("Slice", TutorialType::SwipeSlice), std::pair("Tap", TutorialType::Tap),
          std::pair("Lob", TutorialType::SwipeLob), std::pair("Timing", TutorialType::SwipeTiming)}) {
        bool canBePlayed = CanBePlayed(lesson);
        _lessons->Child(row)->SetActive(canBePlayed);
        isAny |= canBePlayed;
    }
    _lessonsTitle->SetActive(isAny);
    PersonView{
        .Offset = {0.3f, 1.35f, -2.9f}, .Place = {0.5f, 0.7f}, .SidewaysHeight = 1.4f, .SidewaysPlace = {0.297f, 0.5f}}
        .ShowCoach();
}

void HelpWindow::OnVideosClicked()
{
    AnalyticsHelper::Help("Youtube");
    // The address isn't checked here, because OnOpened hides _videos when it is empty. The forum
    // works the same way.
    Browser::Current().Open(GameConfig::TheLinks().YoutubeChannelUrl);
}

void HelpWindow::OnFaqClicked()
{
    AnalyticsHelper::Help("FAQ");
    // Without a configured page the answers in TipsWindow take its place, so this entry has
    // something to show either way and OnOpened needn't hide it.
    if (const std::string& page = GameConfig::TheLinks().OndraluneFaqUrl; !page.empty()) {
        Browser::Current().Open(page);
    } else {
        TipsWindow::ShowAnswers();
    }
}

void HelpWindow::OnForumClicked()
{
    AnalyticsHelper::Help("Reddit");
    Browser::Current().Open(GameConfig::TheLinks().ForumUrl);
}

void HelpWindow::OnSupportClicked()
{
    AnalyticsHelper::Help("Support");
    SupportWindow::Show(SupportWindow::Mode::Support);
}

void HelpWindow::OnControlsClicked()
{
    AnalyticsHelper::Help("Controls");
    TipsWindow::ShowControls();
}

void HelpWindow::OnTipsClicked()
{
    AnalyticsHelper::Help("Tips");
    TipsWindow::Show();
}

void HelpWindow::PlayLesson(TutorialType lesson)
{
    Close();
    Grid::SEC()->StartTutorialMatch(lesson);
}

void HelpWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
