/*
 * Plays a list of timed cues on the boxes below it. Enabled looks up the elements and winds back;
 * Frame moves the clock, and Show works out from the first cue on how the elements look at that
 * moment. Looks aren't carried from frame to frame, but sounds and actors are started once, with
 * `_begun` as the mark. Both need the cues in the order of time.
 */
#include "game/ads/Film.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/ads/FilmActor.h"
#include "game/core/Grid.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Film> filmType;

// Searches depth first, without the object itself. What lies below a child of that name isn't
// searched, even if the child has no box.
Box* FindElement(const SceneObject& object, std::string_view name)
{
    for (const auto& child : object.Children()) {
        if (child->Name() == name) {
            return child->Get<Box>();
        }
        if (Box* found = FindElement(*child, name)) {
            return found;
        }
    }
    return nullptr;
}

/// `part`: of the way from where the cue begins to where it ends.
void Move(Box::Appearance& look, const Film::Cue& cue, float part)
{
    static const Film::Look nowhere;
    const Film::Look& from = cue.From ? *cue.From : nowhere;
    auto move = [&](float& value, std::optional<float> Film::Look::*quality) {
        // What `from` doesn't name starts from where earlier cues left it. Halfway from -300 to 0
        // is -150.
        float start = (from.*quality).value_or(value);
        value = Lerp(start, (cue.To.*quality).value_or(start), part);
    };
    move(look.shift.x, &Film::Look::x);
    move(look.shift.y, &Film::Look::y);
    move(look.scale, &Film::Look::scale);
    move(look.angle, &Film::Look::angle);
    move(look.turn, &Film::Look::turn);
    move(look.alpha, &Film::Look::alpha);
}

} // namespace

void Film::Look::Describe(Fields& fields)
{
    fields("x", &Look::x)("y", &Look::y)("scale", &Look::scale)("angle", &Look::angle)("turn", &Look::turn)(
        "alpha", &Look::alpha);
}

void Film::Cue::Describe(Fields& fields)
{
    fields("at", &Cue::At)("who", &Cue::Who)("from", &Cue::From)("to", &Cue::To)("takes", &Cue::Takes)("way",
                                                                                                       &Cue::Way);
    fields("hop", &Cue::Hop)("hops", &Cue::Hops)("sound", &Cue::Sound)("does", &Cue::Does);
}

void Film::Describe(Fields& fields)
{
    fields("seconds", &Film::_seconds)("cues", &Film::_cues);
}

void Film::Enabled()
{
    for (const Cue& cue : _cues) {
        if (cue.Who.empty()) {
            continue;
        }
        Ref<Box>& element = _elements[cue.Who];
        element = FindElement(Object(), cue.Who);
        // A wrong name fails here at the start, not when its cue is due.
        if (!element) {
            throw std::invalid_argument("Nobody in the film " + Object().Name() + " is called " + cue.Who);
        }
    }
    _time = 0.0f;
    _waited = 0.0f;
    _begun = 0;
}

void Film::Frame()
{
    constexpr float patience = 3.0f;
    // Actors get up to 3 seconds in all to dress, and the film's clock stands still meanwhile.
    if (_waited < patience && IsSomebodyDressing()) {
        _waited += Time::UnscaledDeltaTime();
    } else if (!IsPaused) {
        _time += Time::UnscaledDeltaTime();
    }
    Show();
}

bool Film::IsSomebodyDressing() const
{
    return std::any_of(_elements.begin(), _elements.end(), [](const auto& element) {
        // `template` is needed because the type of `element` depends on the lambda's argument.
        auto* actor = element.second ? element.second->Object().template Get<FilmActor>() : nullptr;
        return actor && !actor->IsDressed();
    });
}

void Film::Show()
{
    std::map<std::string_view, Box::Appearance> looks;
    for (const Cue& cue : _cues) {
        bool isFirst = !looks.contains(cue.Who);
        Box::Appearance& look = looks[cue.Who];
        // A cue at 1 that takes 0.8 has done 0.5 of its way at 1.4. One that takes no time is at
        // its end at once.
        float part = cue.Takes > 0.0f ? Clamp01((_time - cue.At) / cue.Takes) : 1.0f;
        if (_time >= cue.At) {
            Move(look, cue, Eased(cue.Way, part));
            // Each hop is a parabola: halfway, 4 * 0.5 * 0.5 = 1 gives the full height, and both
            // ends give 0. It follows the plain part, not the eased one.
            float hop = std::fmod(part * static_cast<float>(cue.Hops), 1.0f);
            look.shift.y += cue.Hop * 4.0f * hop * (1.0f - hop);
        } else if (isFirst && cue.From) {
            // Looks start afresh with each frame, so this needs no undoing once he comes.
            look.alpha = 0.0f;
        }
    }
    for (const auto& [who, look] : looks) {
        // Enabled stores no element for a cue without `who`, so its look is passed over.
        if (auto element = _elements.find(std::string(who)); element != _elements.end() && element->second) {
            element->second->Look = look;
        }
    }
    // A long frame can pass several cues: they begin in turn, up to the first that is still to
    // come.
    for (; _begun < _cues.size() && _cues[_begun].At <= _time; ++_begun) {
        Begin(_cues[_begun]);
    }
}

void Film::Begin(const Cue& cue)
{
    if (!cue.Sound.empty() && Grid::SND()) {
        Grid::SND()->PlayOnScreen(cue.Sound);
    }
    if (!cue.Does.empty()) {
        auto* actor = _elements[cue.Who]->Object().Get<FilmActor>();
        if (!actor) {
            throw std::invalid_argument(cue.Who + " can't play " + cue.Does + ": that is no actor");
        }
        actor->Play(cue.Does);
    }
}

} // namespace Orvanne::Kestrune
