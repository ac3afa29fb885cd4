/*
 * Keeps the two colours of the loaded club and gives them to shapes and texts. A loaded club leads
 * through State::UseClub to ColorScheme::Use, which replaces the active scheme and invokes
 * Changed; enabled styles listen to that and paint themselves anew. The state is made on first use
 * and starts with "clay".
 */
#include "game/ui/look/ColorScheme.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/WrittenText.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/scene/EnviromentController.h"

#include <optional>

namespace Orvanne::Kestrune {

namespace {

const SceneType<UIElementStyle> uiElementStyleType;

const JsonDictionary& AllSchemes()
{
    static ProcessState<std::optional<ContentFile>> file;
    if (!*file) {
        file->emplace("ui/schemes.json");
    }
    return *(*file)->Document().AsDictionary();
}

// A name that the table doesn't have gives "clay", so that entry has to exist.
ColorScheme SchemeNamed(std::string_view name)
{
    const Json* scheme = AllSchemes().Find(name);
    return FromJson<ColorScheme>(scheme ? *scheme : *AllSchemes().Find("clay"));
}

std::string NameOfScheme(const LocationInfo& arena)
{
    const Json* name = AllSchemes().Find("clubs")->AsDictionary()->Find(arena.Name);
    return name ? ToText(*name) : "clay";
}

struct State
{
    ColorScheme active = SchemeNamed("clay");
    Subscription clubs = EnviromentController::ClubLoadedEvent.Add(UseClub);

    static void UseClub(const ClubLoadedEventArgs& args)
    {
        auto arena = GameData::Instance().FindArena(args.Club);
        ColorScheme::Use(arena ? NameOfScheme(*arena) : "clay");
    }
};

State& Current()
{
    static ProcessState<std::optional<State>> state;
    if (!*state) {
        // Has to be filled before UseClub, which comes back here through Use and must find the
        // state made. The first call of Active can therefore already invoke Changed.
        state->emplace();
        // Screens may be made when the club stands already.
        if (auto* place = SceneObject::FindFirst<EnviromentController>()) {
            State::UseClub({place->CurrentClubType()});
        }
    }
    return **state;
}

} // namespace

void ColorScheme::Describe(Fields& fields)
{
    fields("court", &ColorScheme::Court)("out", &ColorScheme::Out);
}

const ColorScheme& ColorScheme::Active()
{
    return Current().active;
}

ColorScheme ColorScheme::Of(const LocationInfo& arena)
{
    return SchemeNamed(NameOfScheme(arena));
}

void ColorScheme::Use(std::string_view name)
{
    Current().active = SchemeNamed(name);
    Changed.Invoke();
}

void UIElementStyle::Describe(Fields& fields)
{
    fields("paint", &UIElementStyle::_paint);
}

void UIElementStyle::Enabled()
{
    Listen(ColorScheme::Changed, &UIElementStyle::ApplyScheme);
    ApplyScheme();
}

void UIElementStyle::ApplyScheme()
{
    const ColorScheme& scheme = ColorScheme::Active();
    Color paint = _paint == Paint::Court ? scheme.Court : scheme.Out;
    if (auto* shape = Object().Get<Shape>()) {
        shape->Fill = paint;
    }
    if (auto* text = Object().Get<WrittenText>()) {
        // Only 0.35 of the way from white to the paint: a channel of 0.2 becomes 0.72, which keeps
        // the selection light behind the text.
        constexpr float readable = 0.35f;
        text->SelectionColor = Lerp(Color::White(), paint, readable);
    }
}

} // namespace Orvanne::Kestrune
