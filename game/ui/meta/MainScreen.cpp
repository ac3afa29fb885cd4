/*
 * Runs the main screen of the club. Created collects the menu entries, and clicks on the ball, the
 * house or a character open windows through them by OpenTab, while the gamepad's triggers step
 * from entry to entry. In frames where nothing else goes on, Frame lets IdleOffer make an offer.
 * The offers defined at the top, from news to the last window, return whether they had something
 * to show.
 */
#include "game/ui/meta/MainScreen.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/KeySelection.h"
#include "game/core/Grid.h"
#include "game/core/SystemUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Upgrades.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubBuilding.h"
#include "game/scene/club/LeagueBoard.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/meta/PersonView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<MainScreen> mainScreenType;

const IdleOffer newsOffer(IdleTurn::Notifications, [] {
    if (!NotificationManager::HasNotifications()) {
        return false;
    }
    NotificationManager::ShowNotifications();
    // Showing them needn't open a window, so the answer is whether one is open now.
    return UIManager::IsAnyWindowOpened();
});

const IdleOffer lesson(IdleTurn::Lesson, [] { return TutorialManager::Instance().AskToContinueTutorial(); });
/// What there is in his club, the first time.
const IdleOffer tour(IdleTurn::Lesson, [] {
    TutorialManager::Instance().OpenStepRequest(TutorialStepId::ShowGameControls);
    // The answer is whether a step is open afterwards, not what the request returned.
    return TutorialManager::Instance().isOpenedStepsExist();
});
const IdleOffer upgrades(IdleTurn::Upgrades, [] {
    auto* screen = dynamic_cast<MainScreen*>(UIScreen::CurrentScreen());
    return screen && screen->TeachUpgrade();
});
const IdleOffer weakDevice(IdleTurn::LowBattery, [] {
    auto* graphics = SceneObject::FindFirst<GraphicsController>();
    constexpr int low = 30;
    // The flag is cleared before the battery is looked at, so one measurement leads to one try at
    // most. An unknown charge counts as 100; at 30 he is warned, at 31 not.
    if (!graphics || !std::exchange(graphics->IsDisplayLowBatteryNotification, false) ||
        SystemUtility::BatteryLeft().value_or(100) > low) {
        return false;
    }
    MessageBox::Show(
        LocalizationManager::Text("window.performance.weakdevicetitle"),
        LocalizationManager::Text("window.perfomance.battery"),
        MessageBoxButtons::Ok | MessageBoxButtons::DontDisplayAgain,
        [] {
            // The box is asked when he confirms, because only then is his tick final.
            auto& box = dynamic_cast<MessageBox&>(*UIManager::GetWindow("MessageBox"));
            GraphicsController::SetDisablePerformanceWarning(box.IsDontDisplayAgainSet());
            if (auto* graphics = SceneObject::FindFirst<GraphicsController>()) {
                graphics->IsDisplayLowBatteryNotification = false; // measured again while he read
            }
        },
        nullptr, true);
    return true;
});

const IdleOffer lastWindow(IdleTurn::LastWindow, [] {
    auto* screen = dynamic_cast<MainScreen*>(UIScreen::CurrentScreen());
    // What was found only now is told first.
    return screen && !NotificationManager::HasNotifications() && screen->OpenTab(MainMenuToggle::LastWindow());
});

} // namespace

void MainScreen::Describe(Fields& fields)
{
    fields("Menu", &MainScreen::_menu)("Discs", &MainScreen::_discs)("Ball", &MainScreen::_ball)("Glow",
                                                                                                 &MainScreen::_glow);
    fields("Workshop", &MainScreen::_workshop)("OnBall", &MainScreen::OnBall)("OnMenuHeld", &MainScreen::OnMenuHeld);
    fields.FindByName();
}

MainScreen& MainScreen::Show()
{
    // The flag is taken in either case. Unless it was set, the league replaces the last window,
    // which the lastWindow offer then opens.
    if (!MainMenuToggle::TakeKeepLastWindowAtLoadMainScreen()) {
        MainMenuToggle::SetLastWindow("LeagueUI"); // there he goes on
    }
    return UIManager::Show<MainScreen>();
}

void MainScreen::Created()
{
    for (const Ref<SceneObject>& group : {_menu, _discs}) {
        for (const auto& entry : group->Children()) {
            if (auto* toggle = entry->Get<MainMenuToggle>()) {
                // An entry without a window is hidden and also stays out of _toggles, so neither
                // OpenTab nor the triggers can reach it.
                bool isThere = UIManager::HasWindow(toggle->Window());
                entry->SetActive(isThere);
                if (isThere) {
                    _toggles.emplace_back(toggle);
                }
            }
        }
    }
}

MainMenuToggle* MainScreen::FindMenuToggle(std::string_view window) const
{
    for (const Ref<MainMenuToggle>& toggle : _toggles) {
        if (toggle && toggle->Window() == window) {
            return toggle.Get();
        }
    }
    return nullptr;
}

bool MainScreen::OpenTab(std::string_view window)
{
    MainMenuToggle* toggle = FindMenuToggle(window);
    if (toggle) {
        toggle->OpenAssociatedWindow();
    }
    // True means that an entry was found; the window may still not be open, as another one may
    // have to close first.
    return toggle != nullptr;
}

bool MainScreen::TeachUpgrade()
{
    const PlayerData& player = Player();
    std::optional<TutorialStepId> lesson;
    // Skills go before gear, which gets its turn only when there is no skill to upgrade.
    if (PlayerDataUtility::FirstSkillToUpgrade(player)) {
        lesson = TutorialStepId::AdaptiveSkillPoints;
    } else if (PlayerDataUtility::FirstGearToUpgrade(player)) {
        lesson = TutorialStepId::AdaptiveEquipmnent;
    }
    // Without this the same lesson would come back at each idle moment. Only the latest is
    // remembered, and Enabled forgets it, so it may return after another lesson or when the screen
    // is enabled again.
    if (!lesson || lesson == _taught) {
        return false;
    }
    _taught = lesson;
    return TutorialManager::Instance().OpenStepRequest(*lesson);
}

void MainScreen::Enabled()
{
    _taught.reset();
    Listen(BaseCharacter::CharacterClicked, &MainScreen::OnCharacterClicked);
    Listen(LeagueBoard::LeagueBoardClicked, &MainScreen::OnBall);
    Listen(ClubBuilding::ClubClicked, &MainScreen::OnHouse);
    Listen(Gamepad::Pressing_E, &MainScreen::OnGamepad);
    Listen(UIWindow::WindowClosed, &MainScreen::OnWindowClosed);
    // Each step may be missing before the player has loaded; then the workshop stays hidden.
    _workshop->SetActive(Grid::PLC() && Grid::PLC()->PlayerData() && Grid::PLC()->IsDeveloper());
}

void MainScreen::OnGamepad(Gamepad::Press& press)
{
    int way = press.Button == Gamepad::Button::LeftTrigger ? -1 : press.Button == Gamepad::Button::RightTrigger ? 1 : 0;
    std::vector<MainMenuToggle*> entries;
    for (const Ref<MainMenuToggle>& toggle : _toggles) {
        // The triggers step only through the entries directly in the menu, not through the discs.
        if (toggle->Object().Parent() == _menu.Get()) {
            entries.push_back(toggle.Get());
        }
    }
    auto open = std::find_if(entries.begin(), entries.end(), [](const MainMenuToggle* entry) { return entry->IsOn(); });
    // Other buttons, a press that is already taken, no lit entry, or a lit one out of reach: the
    // press is then left to others.
    if (way == 0 || press.IsTaken || open == entries.end() ||
        !KeySelection::IsInReach(*(*open)->Object().Get<Toggle>())) {
        return;
    }
    press.IsTaken = true;
    auto count = static_cast<int>(entries.size());
    // Adding the count keeps the sum from going below 0. With five entries, left from the first
    // gives 4, the last one, and right from the last gives 0.
    auto next = (static_cast<int>(open - entries.begin()) + way + count) % count;
    entries[static_cast<size_t>(next)]->OpenAssociatedWindow();
}

void MainScreen::OnBall()
{
    OpenTab("LeagueUI");
}

void MainScreen::OnHouse()
{
    OpenTab("ClubWindow");
}

void MainScreen::OnWindowClosed()
{
    PersonView::Leave();
}

void MainScreen::OnMenuHeld()
{
    UIManager::OpenWindow("DeveloperMenu", true);
}

void MainScreen::OnCharacterClicked(const CharacterClickEventArgs& click)
{
    // Whoever isn't the player's own character leads to the coach.
    OpenTab(click.Character.CharacterType() == CharacterTypes::Player ? "PlayerUI" : "CoachWindow");
}

bool MainScreen::IsIdle()
{
    const SessionController* session = Grid::SEC();
    // A match, a loading screen, a blocker or an open step of the tutorial each forbid offers, and
    // so does a game that hasn't loaded or is quitting.
    return session && session->IsGameLoaded() && !session->CurrentMatch() && !Loop::IsQuitting() &&
           !LoadingScreen::IsOpened() && !FullScreenBlocker::IsActive() &&
           !TutorialManager::Instance().isOpenedStepsExist();
}

/// Nothing more than a window of the menu is open.
bool MainScreen::IsMenuOnTop()
{
    std::vector<UIWindow*> opened = UIManager::OpenedWindows();
    // The list is tested first, since an empty one has no last element. The roadmap is accepted by
    // name, beside the active window of the menu.
    return !opened.empty() &&
           (opened.back() == MainMenuToggle::ActiveWindow() || opened.back()->Name() == "RoadmapWindow");
}

void MainScreen::Frame()
{
    // With no window open the ball lies in the menu; an open one has it as its main button. When the coach suggests
    // something, he leaves room for it.
    _ball->SetActive(!UIManager::IsAnyWindowOpened() || UIManager::GetOpened<TutorialMessageWindow>());
    Glow();
    if (IsIdle()) {
        // Under a window that isn't of the menu nothing is offered at all.
        if (!UIManager::IsAnyWindowOpened()) {
            IdleOffer::OfferNext();
        } else if (IsMenuOnTop()) {
            IdleOffer::OfferNext(IdleTurn::CompletedOffers); // he comes back from the offer wall into the shop
        }
    }
}

/// After some rest a line of light runs across the ball: here it goes on.
void MainScreen::Glow()
{
    constexpr float rest = 10.0f;
    constexpr float seconds = 1.0f;
    constexpr float radius = 52.0f;
    // Hiding the ball sets the rest back to 0, so the light waits the full time after it returns.
    _rest = _ball->IsActive() ? _rest + Time::UnscaledDeltaTime() : 0.0f;
    // Negative for the first 10 seconds, then from 0 to 1 within the next one. After that the rest
    // begins anew, so the light comes about every 11 seconds.
    float part = (_rest - rest) / seconds;
    _glow->SetActive(part > 0.0f && part < 1.0f);
    if (_glow->IsActive()) {
        float x = (2.0f * part - 1.0f) * radius;
        Box& line = *_glow->Get<Box>();
        // The line is as long as the circle is high at this place: 104 in the middle, shrinking to
        // nothing at the edges. As part lies strictly between 0 and 1, the root isn't taken of a
        // negative number.
        line.SetSize({8.0f, 2.0f * std::sqrt(radius * radius - x * x)});
        line.Look.shift.x = x;
    } else if (part >= 1.0f) {
        _rest = 0.0f;
    }
}

void MainScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // The press is used up here whatever he answers; the game quits only when he agrees.
    args.IsHandled = true;
    MessageBox::Question("window.exit", [] { Loop::Quit(); });
}

} // namespace Orvanne::Kestrune
