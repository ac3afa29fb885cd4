/*
 * Brings adverts from a network to the places of a surface and reports looks and touches back.
 * Activate marks the places due and calls Show; the derived surface then calls Take, which asks
 * the network and hands out pictures. While an answer is outstanding, Take must be called again,
 * as nothing here notices by itself that a task has completed.
 */
#include "game/ads/Adspace.h"

#include "engine/data/Fields.h"
#include "engine/data/Format.h"
#include "engine/runtime/SceneObject.h"
#include "game/ads/InGameAdvertiseManager.h"

#include <algorithm>

namespace Orvanne::Kestrune {

void Adspace::Describe(Fields& fields)
{
    fields("set", &Adspace::Set)("group", &Adspace::Group);
}

// The place alone on surface `a` is `a`; the first of two is `a 1`. Fill, Seen and Touched all get
// this id.
std::string Adspace::IdOf(size_t place) const
{
    return Object().Name() + (_places.size() > 1 ? " " + std::to_string(place + 1) : std::string());
}

void Adspace::Activate(std::shared_ptr<IBoardNetwork> network)
{
    _network = std::move(network);
    for (Place& place : _places) {
        place.IsDue = true;
    }
    Show();
}

void Adspace::Deactivate()
{
    // Fresh places also drop a request that is under way, so a late answer can't bring an advert
    // back.
    std::fill(_places.begin(), _places.end(), Place());
    Hide();
}

bool Adspace::IsWaiting() const
{
    return std::any_of(_places.begin(), _places.end(), [](const Place& place) { return place.Next.has_value(); });
}

bool Adspace::HasActiveBanner() const
{
    return std::any_of(_places.begin(), _places.end(), [](const Place& place) { return !place.Shown.empty(); });
}

void Adspace::Impression()
{
    for (size_t i = 0; i < _places.size(); ++i) {
        // Take resets WasSeen with each answer, so the next advert counts anew.
        if (!_places[i].Shown.empty() && !std::exchange(_places[i].WasSeen, true)) {
            _network->Seen(IdOf(i));
        }
    }
}

bool Adspace::Touch(const Ray& ray)
{
    std::optional<size_t> place = PlaceAt(ray);
    return place && Touch(*place);
}

bool Adspace::Touch(size_t place)
{
    if (_places[place].Shown.empty()) {
        return false;
    }
    _network->Touched(IdOf(place));
    return true;
}

const std::vector<Picture>& Adspace::Take(size_t number, int width, int height)
{
    Place& place = _places[number];
    // A request that is still running isn't doubled: the mark is used up, and the running one
    // serves.
    if (std::exchange(place.IsDue, false) && !place.Next) {
        place.Next = _network->Fill({IdOf(number), width, height, Set == Sets::Video});
    }
    // Until the answer comes, the old advert stays in Shown. A task that ended otherwise than Done
    // leaves the place empty.
    if (place.Next && place.Next->IsCompleted()) {
        place.Shown.clear();
        place.WasSeen = false;
        if (place.Next->Status() == TaskStatus::Done) {
            place.Shown = place.Next->Result();
        }
        place.Next.reset();
        InGameAdvertiseManager::Instance().Log(
            Format("{0}: {1}", IdOf(number), place.Shown.empty() ? "nobody advertises" : _network->Name()));
    }
    auto fits = [&](const Picture& picture) { return picture.Width() == width && picture.Height() == height; };
    // One picture of another size discards them all.
    if (!std::all_of(place.Shown.begin(), place.Shown.end(), fits)) {
        place.Shown.clear();
    }
    if (!place.Shown.empty()) {
        InGameAdvertiseManager::Instance().SetAttemptSucceeded();
    }
    return place.Shown;
}

} // namespace Orvanne::Kestrune
