#include "game/devtools/Tour.h"

#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

/// The element under a finger at the middle of the named one is that one, or stands on it.
std::optional<Vector2> PlaceToTouch(std::string_view name)
{
    SceneObject* element = SceneObject::Find(name);
    Box* box = element ? element->Get<Box>() : nullptr;
    if (!box || !box->Root() || FullScreenBlocker::IsActive()) {
        return {};
    }
    Vector2 middle = box->Area().Center();
    for (Canvas* canvas : Canvas::All()) {
        Box* top = canvas->ElementAt(middle);
        for (SceneObject* at = top ? &top->Object() : nullptr; at; at = at->Parent()) {
            if (at == element) {
                return middle * Canvas::Scale();
            }
        }
        if (top) {
            return {};
        }
    }
    return {};
}

} // namespace

Routine Tour::Arrive(std::string station)
{
    _station = std::move(station);
    co_await Seconds(0.6f);
    if (!_folder.empty()) {
        co_await EndOfFrame();
        Graphics::Screenshot().Save(_folder / (_station + ".png"));
    }
}

Routine Tour::Touch(std::string element)
{
    _station = "waits for " + element;
    std::optional<Vector2> place;
    while (!(place = PlaceToTouch(element))) {
        co_await NextFrame();
    }
    Input::Point({PointerEvent::Phase::Down, 0, *place});
    co_await NextFrame();
    Input::Point({PointerEvent::Phase::Up, 0, *place});
    co_await NextFrame();
}

Routine Tour::Run()
{
    // Nobody swipes: his own arm does.
    Subscription playing = Judge::MatchStarted.Add(
        [](const MatchStartEventArgs& args) { args.BottomCharacter->SetCommander(CommanderTypes::PluginAI); });
    int number = 1;
    auto name = [&](const char* station) { return std::to_string(number++) + "-" + station; };

    _station = "loading";
    while (UIScreen::CurrentScreenId() != "CharacterCreationScreen") {
        co_await NextFrame();
    }
    co_await Touch("After");
    co_await Seconds(1.0f);
    co_await Arrive(name("newcomer"));
    _station = "waits for a name";
    while (SceneObject::FindFirst<CustomInputField>()->Text().empty()) {
        co_await NextFrame();
    }
    co_await Touch("ToCourt");
    _station = "way to the club";
    while (UIScreen::CurrentScreenId() != "MainScreen") {
        co_await NextFrame();
    }
    co_await Arrive(name("main"));
    co_await Touch("Ball");
    co_await Arrive(name("league"));
    co_await Touch("PlayButton");
    _station = "way to the court";
    while (UIScreen::CurrentScreenId() != "PreMatchScreen") {
        co_await NextFrame();
    }
    co_await Arrive(name("opponent"));
    while (!Grid::JDG()->IsMatchPlaying()) {
        co_await NextFrame();
    }
    co_await Seconds(6.0f);
    co_await Arrive(name("match"));
    _station = "match";
    while (!UIManager::IsWindowOpened("MatchResultWindow")) {
        co_await NextFrame();
    }
    co_await Seconds(2.0f);
    co_await Arrive(name("result"));
    co_await Touch("Continue");
    _station = "way home";
    while (UIScreen::CurrentScreenId() != "MainScreen") {
        co_await NextFrame();
    }
    co_await Touch("Player");
    co_await Arrive(name("player"));
    co_await Touch("Skill");
    co_await Arrive(name("upgrade"));
    _isOver = true;
}

} // namespace Orvanne::Kestrune
