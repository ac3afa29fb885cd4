/*
 * Acts as a pupil in the tutorial. Each frame either continues the gesture under way or looks for
 * a pointer or an open window, waits a random while and then begins a gesture, made inexact by the
 * manner's clumsiness. The gesture is sent as touches, mouse events or gamepad input, depending on
 * the hands. All chances in it come from one seeded generator, so the order of the draws matters
 * for repeating a run.
 */
#include "game/devtools/Newcomer.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Gamepad.h"
#include "engine/ui/Canvas.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/session/PracticeMatch.h"
#include "game/tutorial/LessonCourt.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float TapTime = 0.08f;

// Names as they stand in the lesson's words, without the closing bracket that the search adds. The
// sticks are missing because they need a direction and are set separately.
constexpr std::pair<std::string_view, Gamepad::Button> Buttons[] = {
    {"gamepad-a", Gamepad::Button::A},
    {"gamepad-x", Gamepad::Button::X},
    {"gamepad-left-bumper", Gamepad::Button::LeftBumper},
    {"gamepad-right-bumper", Gamepad::Button::RightBumper},
    {"gamepad-left-trigger", Gamepad::Button::LeftTrigger},
    {"gamepad-right-trigger", Gamepad::Button::RightTrigger}};

/// He has come far enough for all of them.
struct Pupil final : IMatchSession
{
    int PlayerLevel() const override { return 10; }

    /// Else the coach would only stand there in the match that follows.
    Subscription coachPlays =
        CharactersManager::Assembling_E.Add([](SceneObject& character, auto) { character.Add<ScriptedPlayer>(); });
};

Vector2 PixelOfPlayer()
{
    return LessonCourt::PixelOf(LessonCourt::Player().RootTransform().Position());
}

} // namespace

Newcomer::~Newcomer()
{
    // Gone in the middle of a gesture, he must still let go, or the finger or button would stay
    // held for whatever comes next.
    if (_isDown) {
        Point(PointerEvent::Phase::Up);
    }
}

void Newcomer::StartLesson(TutorialType lesson, int seed)
{
    IMatchSession::SetCurrent(std::make_shared<Pupil>());
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Tutorial;
    match->TutorialType = lesson;
    match->IsFirstTutorialMatch = lesson == TutorialType::Common;
    match->RngSeed = seed;
    match->PlayerData = PracticeMatch::OfDifficulty(0).CreatePlayer();
    const TrainingChallengeInfo* challenge = GameData::Instance().GetTrainingChallenge(lesson);
    // At least 1, also for a lesson without a challenge: a required level of 0 gives 1, and one of
    // 7 gives 7.
    match->PlayerData->Level = challenge ? std::max(challenge->Requirements.PlayerLevel, 1) : 1;
    match->OpponentData = PracticeMatch::OfDifficulty(0).CreateOpponent();
    match->SetLocation(GameData::Instance().DefaultArena);
    PracticeMatch::Play(match);
}

void Newcomer::Frame(float frame)
{
    if (_manner.Hands == Hands::Gamepad && !Gamepad::IsInUse()) {
        Gamepad::SetSticks({1.0f, 0.0f}, {}); // he takes it up
        Gamepad::SetSticks({}, {});
    }
    std::optional<Gesture> shown = TutorialPointer::Shown();
    bool isReading = UIManager::IsAnyWindowOpened();
    // A gesture that has begun is finished even if the pointer disappears meanwhile.
    if (_isDown) {
        Draw(frame);
    } else if (!shown && !isReading) {
        _thinking = -1.0f;
    } else if (_thinking < 0.0f) {
        // An open window takes longer and goes before the pointer. The count behind the shorter
        // pauses includes every finished gesture, answers to windows too.
        _thinking = isReading     ? _random.Range(3.0f, 5.0f)
                    : _copied < 3 ? _random.Range(0.5f, 1.6f)
                                  : _random.Range(0.35f, 0.9f);
    } else if ((_thinking -= frame) <= 0.0f) {
        // The pointer can be read here: without a window, the branch above has already dealt with
        // there being none.
        Begin(isReading ? Answer() : _manner.IsContrary ? Misunderstand(*shown) : *shown);
    }
}

Newcomer::Gesture Newcomer::Answer()
{
    const Box* button = Reach::Find("Yes");
    // The button's area is in canvas units and is scaled to pixels, which the rest of the gesture
    // uses. Equal ends make it a tap.
    Vector2 place =
        button ? button->Area().Center() * Canvas::Scale()
               : Vector2{static_cast<float>(Screen::Width()) * 0.5f, static_cast<float>(Screen::Height()) * 0.1f};
    return {place, place};
}

Newcomer::Gesture Newcomer::Misunderstand(const Gesture& shown)
{
    Vector2 anywhere{static_cast<float>(Screen::Width()) * _random.Range(0.2f, 0.8f),
                     static_cast<float>(Screen::Height()) * _random.Range(0.2f, 0.7f)};
    switch (_random.Range(0, 4)) {
    case 0:
        return {anywhere, anywhere};
    case 1:
        return {shown.From, anywhere};
    case 2:
        // Far too short: a swipe of 500 pixels becomes one of 100.
        return {shown.From, shown.From + (shown.To - shown.From) * 0.2f};
    default:
        return {shown.From, shown.From, shown.Fingers};
    }
}

void Newcomer::Begin(const Gesture& gesture)
{
    float turn = Error(10.0f) * DegreesToRadians;
    Vector2 way = (gesture.To - gesture.From) * (1.0f + Error(0.2f));
    // Turns the way by up to 10 degrees to either side, after its length was changed by up to a
    // fifth. With a turn of 10 degrees, (100, 0) becomes about (98, 17). At a clumsiness of 0 the
    // way stays as shown, and a tap has no way to turn.
    _way = {way.x * std::cos(turn) - way.y * std::sin(turn), way.x * std::sin(turn) + way.y * std::cos(turn)};
    _from = gesture.From + Vector2{Error(25.0f), Error(25.0f)};
    _fingers = gesture.Fingers;
    _tapsLeft = gesture.Taps - 1;
    _duration = gesture.IsTap() ? TapTime : _random.Range(0.12f, 0.3f);
    _drawn = 0.0f;
    _isDown = true;
    if (_manner.Hands == Hands::Gamepad) {
        // Where there are no words, the button has its picture.
        std::string words = TutorialPointer::Words().Source();
        bool isOnCourt = LessonCourt::Assistant() && !UIManager::IsAnyWindowOpened();
        // Set before the first press below, which reads it. The fixed names end in the bracket
        // because the search for buttons expects it.
        _buttons = !isOnCourt ? "gamepad-a>" : words.empty() ? "gamepad-x>" : words;
        bool isSteered =
            words.find("-stick>") != words.npos && words.find("bumper") == words.npos && !Grid::JDG()->IsServing();
        // Replaces the time chosen above. Steering with a stick needs longer to arrive than
        // pressing a button, except when a bumper is named or a serve is on.
        _duration = isSteered ? 1.5f : 0.25f;
    }
    Point(PointerEvent::Phase::Down);
}

void Newcomer::Draw(float frame)
{
    // Stops at exactly 1, so that the last move is at the end of the way before the finger is
    // lifted. A tap of 0.08 seconds takes three frames at 30 a second.
    _drawn = std::min(_drawn + frame / _duration, 1.0f);
    Point(PointerEvent::Phase::Moved);
    if (_drawn < 1.0f) {
        return;
    }
    Point(PointerEvent::Phase::Up);
    // With two taps the counter starts at 1: the first lifting finds 1 and presses again, the
    // second finds 0 and ends the gesture.
    _isDown = _tapsLeft-- > 0;
    if (_isDown) {
        _drawn = 0.0f;
        Point(PointerEvent::Phase::Down);
    } else {
        _thinking = -1.0f;
        ++_copied;
    }
}

void Newcomer::Point(PointerEvent::Phase phase) const
{
    Vector2 place = _from + _way * _drawn;
    switch (_manner.Hands) {
    case Hands::Fingers:
        for (int finger = 0; finger < _fingers; ++finger) {
            // Each finger has its own number and lies 170 pixels beside the one before, so all of
            // them move in parallel.
            Input::Point({phase, finger, place + Vector2{170.0f, 20.0f} * static_cast<float>(finger)});
        }
        break;
    case Hands::Mouse:
        // A mouse has no second finger; the right button stands for it.
        Input::Point({phase, _fingers > 1 ? PointerEvent::RightButton : PointerEvent::LeftButton, place});
        break;
    case Hands::Gamepad:
        // Moves count as held too, so the stick's direction is worked out anew in each frame of
        // the gesture.
        Press(phase != PointerEvent::Phase::Up);
        break;
    }
}

void Newcomer::Press(bool isHeld) const
{
    for (auto [picture, button] : Buttons) {
        if (_buttons.find(std::string(picture) + ">") != _buttons.npos) {
            Gamepad::SetHeld(button, isHeld);
        }
    }
    bool isRunning = _buttons.find("gamepad-left-stick>") != _buttons.npos;
    bool isAiming = _buttons.find("gamepad-right-stick>") != _buttons.npos;
    Vector2 way = isHeld && (isRunning || isAiming) ? StickWay() : Vector2();
    // Both sticks are set each time: the one that isn't named goes to the middle, and so do both
    // on release.
    Gamepad::SetSticks(isRunning ? way : Vector2(), isAiming ? way : Vector2());
}

/// Until he, or the circle that shows where his ball will land, is in the bright area; else the way of the hand.
Vector2 Newcomer::StickWay() const
{
    constexpr float near = 0.5f;
    bool isRunning = _buttons.find("gamepad-left-stick>") != _buttons.npos;
    bool isTimed = _buttons.find("bumper") != _buttons.npos; // one push makes one shot
    const auto& shot = LessonCourt::Player().GameBehaviour().NextShotPoint();
    const Area& bright = CourtAreas::Current()->ModifiableArea;
    Vector3 place = bright.GetAreaBoxCenterPoint();
    // Running steers the player himself, aiming the planned landing point of his shot. The shot is
    // read below only when he isn't running, and then this condition has made sure that there is
    // one.
    if (!_manner.IsContrary && (isRunning || (shot && !isTimed && place.z > 0.0f))) {
        Vector3 way = place - (isRunning ? LessonCourt::Player().RootTransform().Position() : shot->PlannedPosition);
        way.y = 0.0f;
        // The ground's x and z become the stick's x and y at full tilt: a distance of (3, 4) gives
        // (0.6, 0.8). Closer than half a unit the stick is let go, so that he doesn't run to and
        // fro over the centre.
        return way.Length() < near ? Vector2() : Vector2{way.x, way.z}.Normalized();
    }
    bool isSlice = _buttons.find("gamepad-left-trigger>") != _buttons.npos;
    // A tap has no way, so the direction is from the player to the tapped place on the screen.
    // With the left trigger the swipe is turned round.
    Vector2 way = _way == Vector2() ? _from - PixelOfPlayer() : isSlice ? -_way : _way;
    return way.Normalized();
}

} // namespace Orvanne::Kestrune
