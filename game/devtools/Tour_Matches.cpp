/*
 * Leads a tour from the club into matches, through their results and back to the main screen.
 * `PlayMatch` enters by the league window and `PlayToEnd` takes over a match that has already
 * begun; for ordinary matches both go through `WaitForMatch`, `WaitForResult` and `GoHome`, in
 * this order, because each waits for what the one before leaves behind. Nothing here decides a
 * stroke: the AI or, in lessons, a `Newcomer` plays, while these routines watch the judge, the
 * screens and the windows. `Play`, `PlayTournaments` and `Train` clear `_isOver` at their start,
 * so one tour can run them one after the other.
 */
#include "game/devtools/Tour.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/ListView.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/replay/CameraAnimationController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/competitions/TournamentsTabPage.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

Routine Tour::PlayFirstMatch()
{
    co_await WaitForScreen("PreMatchScreen", "way to the first match");
    co_await Touch("PreMatchScreen");
    co_await WaitForScreen("MatchScreen", "first match");
    // The lessons come first because `TakeLessons` hands the player to the AI at their end, and
    // only then can the match reach a result without a finger.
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
    // An open `RewardWindow` ends the teaching even while the match type still says lesson. Open
    // tutorial steps keep the loop below going in either case.
    auto isTaught = [] {
        return IsLesson(Grid::JDG()->CurrentAndLastMatchType()) && !UIManager::IsWindowOpened("RewardWindow");
    };
    while (isTaught() || TutorialManager::Instance().isOpenedStepsExist()) {
        std::vector<UIWindow*> opened = UIManager::OpenedWindows();
        // The topmost window counts first, then a replay, then the hand. With none of them the
        // last name stays, so a hand that vanishes and returns gets one picture, while `lesson`,
        // `lesson-replay`, `lesson` gets three.
        std::string now = !opened.empty()                                                     ? opened.back()->Name()
                          : CameraAnimationController::Current()->IsCameraCloseUpInProgress() ? "lesson-replay"
                          : TutorialPointer::IsVisible()                                      ? "lesson"
                                                                                              : seen;
        // `std::exchange` stores the new name and returns the old one, so a picture is taken only
        // when the name changes.
        if (std::exchange(seen, now) != now) {
            co_await See(now);
        }
        newcomer.Frame(Time::UnscaledDeltaTime());
        co_await NextFrame();
    }
    // `LetPlay` left the commander alone when the match started as a lesson, so it is set here for
    // the rest of the match. After `PlayByHand` it must stay with whoever moves the finger.
    if (!_isByHand && !IsLesson(Grid::JDG()->CurrentAndLastMatchType())) {
        Grid::JDG()->BottomPlayer()->SetCommander(CommanderTypes::PluginAI);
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
    // The main screen counts too, because a training that is left ends there without a result
    // window; `GoHome` then returns at once.
    while (!UIManager::IsWindowOpened("MatchResultWindow") && UIScreen::CurrentScreenId() != "MainScreen") {
        co_await Seconds(0.5f);
        // He has seen who has won.
        if (Grid::JDG()->IsMatchEndTransition()) {
            // The size is read for each tap, so a turned screen is hit correctly: 1080 by 1920
            // gives (540, 768). The tap is repeated every half second for as long as the
            // transition lasts.
            Vector2 place(static_cast<float>(Screen::Width()) * 0.5f, static_cast<float>(Screen::Height()) * 0.4f);
            co_await Tap(place);
        }
    }
}

Routine Tour::PlayToEnd()
{
    _station = "way to the court";
    // The match must have been started by the caller, as nothing here opens one. If the court is
    // already on screen the loop is skipped.
    while (UIScreen::CurrentScreenId() != "MatchScreen") {
        if (std::optional<Vector2> place = PlaceToTouch("PreMatchScreen")) {
            co_await Tap(*place);
        }
        co_await NextFrame();
    }
    // A lesson ends with `RewardWindow`, which stops `TakeLessons` and is then collected by
    // `TakeOffers`. Other matches end with `MatchResultWindow`, which `WaitForResult` looks for.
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
    // Dropping the subscription stops `LetPlay` for matches to come; a player already given to the
    // AI stays with it, so this belongs before the match. The flag is needed as well, because
    // `TakeLessons` sets the commander without the event.
    _arm = {};
    _isByHand = true;
}

Routine Tour::PlayMatch(bool isShown, std::string button)
{
    co_await Open("LeagueUI", "Ball");
    // `PlayButton` belongs to the league page. `PlayTournaments` passes `PlayRound` and stays on
    // the page of the tournament.
    if (button == "PlayButton" && PlayerDataUtility::IsJoinedTournament(Player())) {
        co_await Touch("LeagueTab"); // the window opens at his tournament
    }
    if (isShown) {
        co_await See("league");
    }
    co_await Touch(button);
    co_await WaitForScreen("PreMatchScreen", "way to the court");
    // With pictures the introductions run by themselves and are caught on the way; without them
    // the screen is touched at once.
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
    _station = "question whether to leave";
    // The question is recognised by its `No` button, the same one that is touched below. `Leave`
    // is looked up in each round because it comes and goes with the points.
    while (!PlaceToTouch("No")) {
        if (std::optional<Vector2> place = PlaceToTouch("Leave")) {
            co_await Tap(*place); // in vain when just then the point ends, and the button with it
        }
        co_await RealSeconds(1.0f);
    }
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
    std::vector<std::string> unseen;
    // Without `Again` in reach, or when not everything is to be seen, `unseen` stays empty and
    // `SeeAgain` will touch nothing but `Home`.
    if (seesAll && PlaceToTouch("Again")) {
        unseen = {"Review"};
        co_await Touch("Again");
        co_await RealSeconds(0.7f);
        // The dialog is optional: if it hasn't come after 0.7 s, the replay is expected to start
        // without a choice.
        if (UIManager::IsWindowOpened("ReplayTypeDialog")) {
            co_await See("see-again");
            co_await Touch("Highlights");
        }
        co_await WaitForScreen("MatchScreen", "way to the replay");
        co_await RealSeconds(3.0f);
        co_await See("Highlights");
    } else {
        co_await Touch("Continue");
    }
    _station = "way home";
    // The screen after the match can come more than once. With `Review` unseen, the first visit
    // starts that replay and the second, with the list now empty, goes home.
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
    // Entries are taken from the back and dropped whether they can be touched or not, so the list
    // shrinks on each visit and the way home is reached in the end.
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
    // Waits until the screen is gone, since `GoHome` would otherwise find it still there and start
    // another round on it.
    while (UIScreen::CurrentScreenId() == "AfterMatchScreen") {
        co_await NextFrame();
    }
}

Routine Tour::PlayRace()
{
    co_await WaitForScreen("StartScreen", "way to the start");
    co_await See("exhibition");
    co_await Touch("Play");
    // A race has no result window to wait for: `IsMatchPlaying` turning true is its start, turning
    // false its end. It isn't added to `_matches`.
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
    const PlayerData& player = Player();
    auto offers = TournamentOffer::All(player, GameData::Instance(), Grid::PLC()->CalendarTime());
    // The iterator points into `offers`, which lives in this coroutine across its waits and must
    // not be changed until the item has been clicked.
    auto next = std::ranges::find_if(offers, [this](const TournamentOffer& offer) {
        return offer.Phase == TournamentPhase::Open && !offer.Scheduled->Tournament->IsUnlimited && offer.CanPay &&
               !_tournaments.contains(offer.Scheduled->Id);
    });
    isJoined = next != offers.end();
    if (!isJoined) {
        co_return;
    }
    // Noted before he has joined, so from here on it counts in `TournamentsPlayed` and is not
    // chosen again.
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
    // The position in `offers` is used as the position in the list, so the list has to show the
    // same offers in the same order.
    auto index = static_cast<int>(next - offers.begin());
    list.ScrollToItem(index, true);
    // The item may not exist until the list has scrolled to it, so its index is asked for until
    // there is one. The click then goes straight to the item, not through the pointer.
    while (!list.FindItem(index)) {
        co_await NextFrame();
    }
    list.FindItem(index)->Click();
    co_await Touch("Join");
    _station = "joins " + next->Scheduled->Id;
    while (!PlayerDataUtility::IsJoinedTournament(Player())) {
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
        // Checked before the limit, so the last tournament is played to its end: with
        // `tournaments` at 1 he joins one, plays its rounds until he is no longer in it, and only
        // then stops.
        if (PlayerDataUtility::IsJoinedTournament(Player())) {
            co_await PlayMatch(false, "PlayRound");
            continue;
        }
        int64_t shift = Player().Client.TimeShift;
        // The shift is the total from the profile, not what this tour has added. Starting at 0, a
        // shift of exactly 365 days still allows another try, and 366 ends the loop.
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
