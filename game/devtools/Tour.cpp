/*
 * Plays the game through its own interface: coroutines look up elements by name, send pointer
 * events to their middle and wait, frame by frame, for the screen or window that should follow.
 * `Run`, `SeeClubs` and `SeeLessons` start with `Arrive`, which brings the game to a quiet main
 * screen, and set `_isOver` as their last act. Waits for an element or a screen have no time
 * limit, so `_station` is kept up to date to tell where a tour stands still. `See` numbers the
 * stations and saves pictures only when there is a folder.
 */
#include "game/devtools/Tour.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/meta/MainMenuToggle.h"

namespace Orvanne::Kestrune {

namespace {

/// The first card in reach that can be upgraded.
CardView* FindReadyCard(const SceneObject& top)
{
    // An inactive object only loses its own card here; its children are still visited, each with
    // its own test. The parent is tested before its children, so the outermost match in child
    // order wins.
    if (auto* card = top.IsActiveInScene() ? top.Get<CardView>() : nullptr;
        card && card->IsReady() && Reach::Has(card->Element())) {
        return card;
    }
    for (const auto& child : top.Children()) {
        if (CardView* found = FindReadyCard(*child)) {
            return found;
        }
    }
    return nullptr;
}

/// Lessons he plays himself.
void LetPlay(const MatchStartEventArgs& args)
{
    // In a lesson the commander stays as it is, because `TakeLessons` moves the finger there. It
    // sets the same commander itself once the lesson has become an ordinary match.
    if (!IsLesson(args.Matchtype())) {
        args.BottomCharacter->SetCommander(CommanderTypes::PluginAI);
    }
}

/// The buttons that take an offer, or leave it.
constexpr const char* Answers[] = {"Collect", "Ok", "Continue", "Close", "No", "Yes", "Skip"};

} // namespace

Tour::Tour(std::filesystem::path folder, Newcomer::Manner manner)
    : _folder(std::move(folder)), _arm(Judge::MatchStarted.Add(LetPlay)), _manner(manner)
{
}

std::optional<Vector2> Tour::PlaceToTouch(std::string_view name)
{
    // `Area` is in canvas units while pointer events are in pixels, hence the scale: a middle of
    // (100, 50) at scale 2 is touched at (200, 100).
    const Box* box = Reach::Find(name);
    return box ? std::optional(box->Area().Center() * Canvas::Scale()) : std::nullopt;
}

Routine Tour::Save(std::string name)
{
    // Between its pictures a tour takes no time for drawing.
    Graphics::IsDrawing() = true;
    constexpr int untilAllIsThere = 4;
    // Drawing was off until now, so several frames have to end before the screenshot shows the
    // present state.
    for (int frame = 0; frame < untilAllIsThere; ++frame) {
        co_await EndOfFrame();
    }
    Graphics::Screenshot().Save(_folder / (name + ".png"));
    Graphics::IsDrawing() = false;
}

Routine Tour::See(std::string station)
{
    // Counted up before use and also without a folder: if `main` is the first station it becomes
    // `1-main`, and its second picture `1-main-sideways`.
    _station = std::to_string(++_number) + "-" + station;
    co_await RealSeconds(0.8f);
    if (_folder.empty()) {
        co_return;
    }
    // Both are read before the turn, because afterwards the screen reports them swapped and the
    // way back would be lost.
    int width = Screen::Width();
    int height = Screen::Height();
    co_await Save(_station);
    // He turns the phone.
    Screen::SetSize(height, width);
    co_await RealSeconds(0.8f);
    co_await Save(_station + "-sideways");
    Screen::SetSize(width, height);
    co_await RealSeconds(0.4f);
}

Routine Tour::Touch(std::string element)
{
    _station = "waits for " + element;
    std::optional<Vector2> place;
    // The place is looked up anew in each frame and used in the frame that finds it, so an element
    // that slides in is hit where it is by then.
    while (!(place = PlaceToTouch(element))) {
        co_await NextFrame();
    }
    co_await Tap(*place);
}

Routine Tour::Tap(Vector2 place)
{
    // Down and Up go out in different frames, so that code which looks at the pointer once per
    // frame sees both. The last wait lets the game react before the caller goes on.
    Input::Point({PointerEvent::Phase::Down, 0, place});
    co_await NextFrame();
    Input::Point({PointerEvent::Phase::Up, 0, place});
    co_await NextFrame();
}

Routine Tour::WaitForScreen(std::string id, std::string station)
{
    _station = std::move(station);
    while (UIScreen::CurrentScreenId() != id) {
        co_await NextFrame();
    }
}

Routine Tour::TakeOffers()
{
    // One may follow the other.
    for (float calm = 0.0f; calm < 0.8f; calm += Time::UnscaledDeltaTime()) {
        co_await NextFrame();
        std::vector<UIWindow*> opened = UIManager::OpenedWindows();
        // Tutorial steps go before windows: with both open the hint is followed, and the window
        // has to wait for a later round.
        if (TutorialManager::Instance().isOpenedStepsExist()) {
            calm = 0.0f;
            co_await FollowHint();
            continue;
        }
        if (opened.empty()) {
            continue;
        }
        calm = 0.0f;
        // The name is copied because the window itself may be gone after the next wait.
        std::string name = opened.back()->Name();
        co_await See("offer-" + name);
        while (UIManager::IsWindowOpened(name)) {
            // The first answer in reach wins, so the order decides: a window with `Close` and
            // `Collect` is collected, one with `Yes` and `No` is declined. After each touch the
            // window is checked again, since it may ask more than once.
            for (const char* answer : Answers) {
                if (PlaceToTouch(answer)) {
                    co_await Touch(answer);
                    break;
                }
            }
            co_await RealSeconds(0.2f);
        }
    }
}

Routine Tour::Open(std::string window, std::string button)
{
    _station = "way to " + window;
    while (!UIManager::IsWindowOpened(window)) {
        co_await TakeOffers();
        // `Tap` with a fresh look instead of `Touch`, which would wait for the button even if an
        // offer covers it or the window has opened meanwhile. A tap that had no effect is repeated
        // in the next round.
        if (std::optional<Vector2> place = PlaceToTouch(button)) {
            co_await Tap(*place);
        }
        co_await RealSeconds(0.3f);
    }
}

Routine Tour::FollowHint()
{
    const TutorialManager& manager = TutorialManager::Instance();
    // Needs an open step, which `TakeOffers` has checked. The name is taken once, so pictures of
    // later steps in this loop carry the name of the first.
    std::string name = EnumName(manager.OpenedStep()->StepId());
    while (manager.isOpenedStepsExist()) {
        co_await RealSeconds(0.6f);
        if (TutorialPointer::Shown()) {
            co_await See("hint-" + name);
        }
        // Asked again because `See` takes its time: the hand may have moved or gone since the
        // check above.
        if (std::optional<TutorialPointer::Gesture> shown = TutorialPointer::Shown()) {
            co_await Copy(*shown);
        } else if (manager.IsStepOpened(TutorialStepId::ShowGameControls)) {
            co_await See("hint-" + name);
            // He is shown what there is, and may go anywhere; something may have come over it.
            if (std::optional<Vector2> place = PlaceToTouch("Player")) {
                co_await Tap(*place);
            }
        }
    }
    co_await RealSeconds(1.0f);
    if (UIScreen::CurrentScreenId() != "MainScreen") {
        // Outside the main screen the hint has led to a match. `PlayToEnd` may call `TakeOffers`,
        // which may come back here, so these routines can nest.
        co_await PlayToEnd();
    } else {
        UIManager::CloseAllWindows();
    }
}

Routine Tour::Copy(TutorialPointer::Gesture shown)
{
    Newcomer newcomer(1, _manner);
    newcomer.Begin(shown);
    while (newcomer.IsDown()) {
        // Unscaled time keeps the finger moving while the game itself is slowed down or stands
        // still.
        newcomer.Frame(Time::UnscaledDeltaTime());
        co_await NextFrame();
    }
}

Routine Tour::SeeCards()
{
    // `PlayerUI` has to be open already; `LookAround` calls this after it has touched `Player`.
    // The card is found by its state and not by name, so its place is worked out here instead of
    // in `PlaceToTouch`.
    CardView* card = FindReadyCard(UIManager::GetOpenedWindow("PlayerUI")->Object());
    if (card) {
        Vector2 place = card->Element().Area().Center() * Canvas::Scale();
        co_await Tap(place);
    } else {
        co_await Touch("Skill");
    }
    co_await See("skill");
    co_await Touch("Upgrade");
    co_await See("upgrade");
    co_await Touch("Back");
    for (const char* tab : {"CharacterTab", "BoostsTab", "StyleTab"}) {
        co_await Touch(tab);
        co_await See(tab);
    }
    co_await Touch("Racket");
    co_await See("rackets");
    co_await Touch("Gear");
    co_await See("racket");
}

Routine Tour::LookAround()
{
    // Names are gathered before the first touch, so no pointer to a menu entry has to outlive the
    // windows that open and close below.
    std::vector<std::string> entries;
    for (const char* group : {"Menu", "Discs"}) {
        for (const auto& entry : UIScreen::CurrentScreen()->Object().Child(group)->Children()) {
            if (entry->IsActive() && entry->Get<MainMenuToggle>()) {
                entries.push_back(entry->Name());
            }
        }
    }
    // Doors in the header, and what stands behind the first page of a window.
    entries.insert(entries.end(), {"Level", "Rating", "Season"});
    // Steps of one entry build on each other, as windows are closed only after the last of them.
    // Entries without a line here get a single picture, and a line whose entry isn't in the menu
    // is passed over.
    static const std::map<std::string, std::vector<const char*>, std::less<>> steps = {
        {"Coach", {"ChallengesTab", "CoachesTab"}},
        {"League", {"ResultsTab", "TournamentsTab", "HourlyTab", "RankingTab"}},
        {"Club", {"SearchTab", "TopTab", "Clan", "Member"}},
        {"Shop", {"AdsTab", "BankTab", "ShopCard"}},
        {"Options", {"ControlsTab", "GraphicsTab", "AccountTab"}},
        {"Season", {"GetPass"}}};
    for (const std::string& entry : entries) {
        co_await Touch(entry);
        co_await See("menu-" + entry);
        if (entry == "Player") {
            co_await SeeCards();
        }
        if (auto further = steps.find(entry); further != steps.end()) {
            for (const char* step : further->second) {
                co_await Touch(step);
                co_await See(entry + "-" + step);
            }
        }
        UIManager::CloseAllWindows();
        MainMenuToggle::SetLastWindow({}); // he has done it himself: none comes back
        co_await RealSeconds(0.4f);
    }
}

Routine Tour::Arrive()
{
    _station = "loading";
    GraphicsController::SetDisablePerformanceWarning(true); // the machine may be busy with many tours
    while (!Grid::SEC()->IsGameLoaded()) {
        for (auto [question, answer] :
             {std::pair("SelectLanguageWindow", "Ok"), {"PrivacyPolicyWindow", "Yes"}, {"MessageBox", "Yes"}}) {
            if (UIManager::IsWindowOpened(question)) {
                co_await See(question);
                // A message that counts down answers itself.
                while (UIManager::IsWindowOpened(question) && !PlaceToTouch(answer)) {
                    co_await NextFrame();
                }
                // The wait above also ends when the window closes by itself; `Touch` would then
                // wait for a button that is no longer there.
                if (UIManager::IsWindowOpened(question)) {
                    co_await Touch(answer);
                }
            }
        }
        co_await NextFrame();
    }
    if (UIScreen::CurrentScreenId() == "CharacterCreationScreen") {
        co_await Touch("After");
        co_await RealSeconds(1.0f);
        co_await See("newcomer");
        _station = "waits for a name";
        // Nothing is typed here: the tour goes on as soon as the field holds some text.
        while (SceneObject::FindFirst<CustomInputField>()->Text().empty()) {
            co_await NextFrame();
        }
        co_await Touch("ToCourt");
        co_await PlayFirstMatch();
    }
    // After a first match `GoHome` has already reached this screen, so the wait ends at once; for
    // a known player it is the real one.
    co_await WaitForScreen("MainScreen", "way to the club");
    co_await TakeOffers();
}

Routine Tour::Run()
{
    co_await Arrive();
    co_await See("main");
    co_await PlayMatch(true);
    co_await TakeOffers();
    co_await LookAround();
    // This second match isn't added to `_matches`, which only `PlayMatch` and `PlayToEnd` raise.
    co_await LeaveMatch();
    _isOver = true;
}

Routine Tour::SeeClubs()
{
    co_await Arrive();
    for (const auto& location : GameData::Instance().Arenas) {
        Player().OverrideArena = location;
        // The old screen is closed first, as `WaitForScreen` could otherwise find its id and
        // return before the next club is there.
        UIScreen::CurrentScreen()->Close();
        MainMenuToggle::SetLastWindow({}); // it would cover half of them
        MainMenuToggle::SetKeepLastWindowAtLoadMainScreen(true);
        Grid::SEC()->ReturnToClub();
        co_await WaitForScreen("MainScreen", "way to " + location->Name);
        co_await RealSeconds(2.0f);
        co_await See(location->Name);
    }
    _isOver = true;
}

Routine Tour::SeeLessons()
{
    co_await Arrive();
    Task<> growing = Commands::DebugSetPlayerLevel(10); // he has come far enough for all of them
    co_await growing;
    using enum TutorialType;
    // Inside this function `Tap` means the lesson, since `using enum` hides the method of that
    // name.
    for (TutorialType lesson :
         {SwipeSlice, SwipeLob, SwipeTiming, Tap, TargetPractice, Basic, BoostForehandPower, BoostDropShot}) {
        // Eight lessons at two rounds each make 16 calls of `PlayToEnd`. `TakeOffers` clears away
        // what the round before has brought before the next lesson starts.
        for (int time = 0; time < 2; ++time) {
            co_await TakeOffers();
            Grid::SEC()->StartTutorialMatch(lesson);
            co_await PlayToEnd();
        }
    }
    co_await Open("CoachWindow", "Coach");
    co_await Touch("ChallengesTab");
    co_await See("challenges");
    _isOver = true;
}

} // namespace Orvanne::Kestrune
