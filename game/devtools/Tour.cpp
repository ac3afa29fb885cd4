#include "game/devtools/Tour.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/competitions/TournamentsTabPage.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CardView.h"
#include "game/ui/meta/MainMenuToggle.h"

namespace Orvanne::Kestrune {

namespace {

/// The first card in reach that can be upgraded.
CardView* FindReadyCard(const SceneObject& top)
{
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
    const Box* box = Reach::Find(name);
    return box ? std::optional(box->Area().Center() * Canvas::Scale()) : std::nullopt;
}

Routine Tour::Save(std::string name)
{
    // Between its pictures a tour takes no time for drawing.
    Graphics::IsDrawing() = true;
    constexpr int untilAllIsThere = 4;
    for (int frame = 0; frame < untilAllIsThere; ++frame) {
        co_await EndOfFrame();
    }
    Graphics::Screenshot().Save(_folder / (name + ".png"));
    Graphics::IsDrawing() = false;
}

Routine Tour::See(std::string station)
{
    _station = std::to_string(++_number) + "-" + station;
    co_await RealSeconds(0.8f);
    if (_folder.empty()) {
        co_return;
    }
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
    while (!(place = PlaceToTouch(element))) {
        co_await NextFrame();
    }
    co_await Tap(*place);
}

Routine Tour::Tap(Vector2 place)
{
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
        if (TutorialManager::Instance().isOpenedStepsExist()) {
            calm = 0.0f;
            co_await FollowHint();
            continue;
        }
        if (opened.empty()) {
            continue;
        }
        calm = 0.0f;
        std::string name = opened.back()->Name();
        co_await See("offer-" + name);
        while (UIManager::IsWindowOpened(name)) {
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
        if (std::optional<Vector2> place = PlaceToTouch(button)) {
            co_await Tap(*place);
        }
        co_await RealSeconds(0.3f);
    }
}

Routine Tour::FollowHint()
{
    const TutorialManager& manager = TutorialManager::Instance();
    std::string name = EnumName(manager.OpenedStep()->StepId());
    while (manager.isOpenedStepsExist()) {
        co_await RealSeconds(0.6f);
        if (TutorialPointer::Shown()) {
            co_await See("hint-" + name);
        }
        if (std::optional<TutorialPointer::Gesture> shown = TutorialPointer::Shown()) {
            co_await Copy(*shown);
        } else if (manager.IsStepOpened(TutorialStepId::ShowGameControls)) {
            co_await See("hint-" + name);
            co_await Touch("Player"); // he is shown what there is, and may go anywhere
        }
    }
    co_await RealSeconds(1.0f);
    if (UIScreen::CurrentScreenId() != "MainScreen") {
        co_await PlayToEnd();
    } else {
        UIManager::CloseAllWindows();
    }
}

Routine Tour::PlayFirstMatch()
{
    co_await WaitForScreen("PreMatchScreen", "way to the first match");
    co_await Touch("PreMatchScreen");
    co_await WaitForScreen("MatchScreen", "first match");
    co_await TakeLessons();
    co_await Seconds(4.0f);
    co_await See("first-match");
    co_await WaitForResult("first match");
    co_await RealSeconds(4.0f);
    co_await See("first-result");
    co_await GoHome(false);
}

Routine Tour::TakeLessons()
{
    _station = "lessons";
    Newcomer newcomer(1, _manner);
    std::string seen;
    auto isTaught = [] {
        return IsLesson(Grid::JDG()->CurrentAndLastMatchType()) && !UIManager::IsWindowOpened("RewardWindow");
    };
    while (isTaught() || TutorialManager::Instance().isOpenedStepsExist()) {
        std::vector<UIWindow*> opened = UIManager::OpenedWindows();
        std::string now = !opened.empty()                                                     ? opened.back()->Name()
                          : CameraAnimationController::Current()->IsCameraCloseUpInProgress() ? "lesson-replay"
                          : TutorialPointer::IsVisible()                                      ? "lesson"
                                                                                              : seen;
        if (std::exchange(seen, now) != now) {
            co_await See(now);
        }
        newcomer.Frame(Time::UnscaledDeltaTime());
        co_await NextFrame();
    }
    if (!_isByHand && !IsLesson(Grid::JDG()->CurrentAndLastMatchType())) {
        Grid::JDG()->BottomPlayer()->SetCommander(CommanderTypes::PluginAI);
    }
}

Routine Tour::Copy(TutorialPointer::Gesture shown)
{
    Newcomer newcomer(1, _manner);
    newcomer.Begin(shown);
    while (newcomer.IsDown()) {
        newcomer.Frame(Time::UnscaledDeltaTime());
        co_await NextFrame();
    }
}

Routine Tour::WaitForMatch()
{
    _station = "first serve";
    while (!Grid::JDG()->IsMatchPlaying()) {
        co_await NextFrame();
    }
}

Routine Tour::WaitForResult(std::string station)
{
    _station = std::move(station);
    while (!UIManager::IsWindowOpened("MatchResultWindow") && UIScreen::CurrentScreenId() != "MainScreen") {
        co_await Seconds(0.5f);
        // He has seen who has won.
        if (Grid::JDG()->IsMatchEndTransition()) {
            Vector2 place(static_cast<float>(Screen::Width()) * 0.5f, static_cast<float>(Screen::Height()) * 0.4f);
            co_await Tap(place);
        }
    }
}

Routine Tour::PlayToEnd()
{
    _station = "way to the court";
    while (UIScreen::CurrentScreenId() != "MatchScreen") {
        if (std::optional<Vector2> place = PlaceToTouch("PreMatchScreen")) {
            co_await Tap(*place);
        }
        co_await NextFrame();
    }
    if (IsLesson(Grid::JDG()->CurrentAndLastMatchType())) {
        co_await TakeLessons(); // a challenge of the coach
        co_await TakeOffers();
        co_await WaitForScreen("MainScreen", "way home");
    } else {
        co_await WaitForMatch();
        co_await WaitForResult("match");
        co_await GoHome(false);
    }
    ++_matches;
}

Routine Tour::Train()
{
    _isOver = false;
    co_await TakeOffers();
    co_await Open("CoachWindow", "Coach");
    co_await Touch("Start");
    co_await PlayToEnd();
    co_await TakeOffers();
    _isOver = true;
}

void Tour::PlayByHand()
{
    _arm = {};
    _isByHand = true;
}

Routine Tour::PlayMatch(bool isShown, std::string button)
{
    co_await Open("LeagueUI", "Ball");
    if (isShown) {
        co_await See("league");
    }
    co_await Touch(button);
    co_await WaitForScreen("PreMatchScreen", "way to the court");
    if (isShown) {
        co_await RealSeconds(3.0f);
        co_await See("player-introduced");
        co_await RealSeconds(3.0f);
        co_await See("opponent-introduced");
    } else {
        co_await Touch("PreMatchScreen");
    }
    co_await WaitForMatch();
    if (isShown) {
        co_await Seconds(6.0f);
        co_await See("match");
    }
    co_await WaitForResult("match");
    if (isShown) {
        co_await RealSeconds(5.0f);
        co_await See("result");
    }
    co_await GoHome(isShown);
    ++_matches;
}

Routine Tour::LeaveMatch()
{
    co_await Open("LeagueUI", "Ball");
    co_await Touch("PlayButton");
    co_await Touch("PreMatchScreen");
    co_await WaitForMatch();
    co_await Seconds(6.0f);
    co_await Touch("Leave");
    co_await See("wants-to-leave");
    co_await Touch("No");
    co_await WaitForResult("way to the result");
    co_await RealSeconds(4.0f);
    co_await See("left-match");
    co_await GoHome(false);
}

Routine Tour::GoHome(bool seesAll)
{
    if (UIScreen::CurrentScreenId() == "MainScreen") {
        co_return; // whoever leaves a training has no result
    }
    co_await Touch("Continue");
    _station = "way home";
    std::vector<std::string> unseen;
    if (seesAll) {
        unseen = {"Review", "Highlights"};
    }
    while (UIScreen::CurrentScreenId() != "MainScreen") {
        if (UIScreen::CurrentScreenId() == "AfterMatchScreen") {
            co_await SeeAgain(unseen);
        } else if (Grid::SEC()->IsGamePaused() && PlaceToTouch("Skip")) {
            co_await Touch("Skip"); // the film waits until he has read the advice
        }
        co_await NextFrame();
    }
}

Routine Tour::SeeAgain(std::vector<std::string>& unseen)
{
    std::string wanted = "Home";
    if (!unseen.empty()) {
        co_await See("after-match");
    }
    while (!unseen.empty() && wanted == "Home") {
        if (PlaceToTouch(unseen.back())) {
            wanted = unseen.back();
        }
        unseen.pop_back();
    }
    co_await Touch(wanted);
    if (wanted != "Home") {
        co_await WaitForScreen("MatchScreen", "way to the replay");
        co_await RealSeconds(3.0f);
        co_await See(wanted);
    }
    while (UIScreen::CurrentScreenId() == "AfterMatchScreen") {
        co_await NextFrame();
    }
}

Routine Tour::SeeCards()
{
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
        while (SceneObject::FindFirst<CustomInputField>()->Text().empty()) {
            co_await NextFrame();
        }
        co_await Touch("ToCourt");
        co_await PlayFirstMatch();
    }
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
    co_await LeaveMatch();
    _isOver = true;
}

Routine Tour::PlayRace()
{
    co_await WaitForScreen("StartScreen", "way to the start");
    co_await See("exhibition");
    co_await Touch("Play");
    co_await WaitForMatch();
    co_await Seconds(8.0f);
    co_await See("race");
    _station = "race";
    while (Grid::JDG()->IsMatchPlaying()) {
        co_await NextFrame();
    }
    co_await See("race-over");
    co_await WaitForScreen("StartScreen", "way back");
    co_await See("next-race");
    _isOver = true;
}

Routine Tour::SeeClubs()
{
    co_await Arrive();
    for (const auto& location : GameData::Instance().Arenas) {
        Grid::PLC()->PlayerData()->OverrideArena = location;
        UIScreen::CurrentScreen()->Close();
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
    for (TutorialType lesson :
         {SwipeSlice, SwipeLob, SwipeTiming, Tap, TargetPractice, Basic, BoostForehandPower, BoostDropShot}) {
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

Routine Tour::Play(int matches)
{
    _isOver = false;
    for (int i = 0; i < matches; ++i) {
        co_await TakeOffers();
        co_await PlayMatch(false);
    }
    _isOver = true;
}

Routine Tour::JoinTournament(bool& isJoined)
{
    const PlayerData& player = *Grid::PLC()->PlayerData();
    auto offers = TournamentOffer::All(player, GameData::Instance(), Grid::PLC()->CalendarTime());
    auto next = std::ranges::find_if(offers, [this](const TournamentOffer& offer) {
        return offer.Phase == TournamentPhase::Open && !offer.Scheduled->Tournament->IsUnlimited && offer.CanPay &&
               !_tournaments.contains(offer.Scheduled->Id);
    });
    isJoined = next != offers.end();
    if (!isJoined) {
        co_return;
    }
    _tournaments.insert(next->Scheduled->Id);
    while (!PlaceToTouch("TournamentsTab")) {
        co_await TakeOffers(); // one may have come in between
        co_await Open("LeagueUI", "Ball");
        co_await RealSeconds(0.5f);
    }
    co_await Touch("TournamentsTab");
    co_await RealSeconds(0.5f);
    _station = "looks for " + next->Scheduled->Id;
    ListView& list = SceneObject::FindFirst<TournamentListItem>()->Owner();
    auto index = static_cast<int>(next - offers.begin());
    list.ScrollToItem(index, true);
    while (!list.FindItem(index)) {
        co_await NextFrame();
    }
    list.FindItem(index)->Click();
    co_await Touch("Join");
    _station = "joins " + next->Scheduled->Id;
    while (!PlayerDataUtility::IsJoinedTournament(*Grid::PLC()->PlayerData())) {
        co_await NextFrame();
    }
    UIManager::CloseAllWindows();
}

Routine Tour::PlayTournaments(int tournaments)
{
    constexpr int64_t year = 365 * TimeUtility::DayLength;
    _isOver = false;
    for (;;) {
        co_await TakeOffers();
        if (PlayerDataUtility::IsJoinedTournament(*Grid::PLC()->PlayerData())) {
            co_await PlayMatch(false, "PlayRound");
            continue;
        }
        int64_t shift = Grid::PLC()->PlayerData()->Client.TimeShift;
        if (TournamentsPlayed() >= tournaments || shift > year) {
            break;
        }
        bool isJoined = false;
        co_await JoinTournament(isJoined);
        if (!isJoined) {
            _station = "waits for tomorrow";
            Task<> waiting = Commands::DebugSetTimeShift(shift + TimeUtility::DayLength);
            co_await waiting;
        }
    }
    _isOver = true;
}

} // namespace Orvanne::Kestrune
