/*
 * Plays one evening on its own and saves five pictures on the way. Everything is driven from here:
 * each wait and each tap runs the game by calling the loop with a fixed step, so the tour has to
 * go through its stations in order, each one starting where the last left off. A station that is
 * never reached ends the run with an exception.
 */
#include "game/devtools/EveningTour.h"

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "game/core/Grid.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/session/ISessionScreens.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

constexpr double Frame = 1.0 / 30.0;

template <class Condition>
void WaitFor(const char* station, Condition isThere)
{
    // At a thirtieth of a second for each frame this is about 667 seconds of game time.
    constexpr int patience = 20'000;
    for (int i = 0; !isThere(); ++i) {
        if (i == patience) {
            throw std::runtime_error(std::string("The tour waited in vain for ") + station);
        }
        Loop::Frame(Frame);
    }
}

void Watch(double seconds)
{
    for (double time = 0.0; time < seconds; time += Frame) {
        Loop::Frame(Frame);
    }
}

void Tap(Vector2 part)
{
    Vector2 place{part.x * static_cast<float>(Screen::Width()), part.y * static_cast<float>(Screen::Height())};
    Input::Point({PointerEvent::Phase::Down, PointerEvent::LeftButton, place});
    // The game gets one frame with the finger down; the lifting is left for the next frame that
    // the caller drives.
    Loop::Frame(Frame);
    Input::Point({PointerEvent::Phase::Up, PointerEvent::LeftButton, place});
}

bool IsMatchPlaying() { return Grid::JDG() && Grid::JDG()->IsMatchPlaying(); }
bool IsInClub() { return ISessionScreens::Current().IsMainScreenShown(); }

} // namespace

void EveningTour::Run(const std::filesystem::path& folder)
{
    std::filesystem::create_directories(folder);
    auto takePicture = [&folder](const char* station) { Graphics::Screenshot().Save(folder / (std::string(station) + ".png")); };

    WaitFor("the club", IsInClub);
    Watch(2.0);
    takePicture("1-club");

    Tap({0.5f, 0.5f});
    WaitFor("the match", IsMatchPlaying);
    // Not before the wait above, since until then there may be no judge to ask.
    Grid::JDG()->BottomPlayer()->SetCommander(CommanderTypes::PluginAI);
    Watch(1.0);
    takePicture("2-first-serve");
    Watch(10.0);
    takePicture("3-match");

    Grid::JDG()->InterruptAndEndMatchWithScore(7, 3, false);
    Watch(1.5);
    takePicture("4-result");
    WaitFor("the club after the match", IsInClub);
    Watch(2.0);
    takePicture("5-home");
}

} // namespace Orvanne::Kestrune
