/*
 * Lets arrow keys and a gamepad choose and use what fingers would touch. Begin() subscribes the
 * handlers, and they all work on one shared State. A press goes through Go() and Move() to Step(),
 * which asks freshly built ArrowPaths for the next target; Choose() then moves the hover and
 * scrolls the lists around it. Frame() repeats directions that are held and calls ChooseUnasked(),
 * which follows windows as they come and go. IsInReach() decides which targets are gathered for
 * this, and any pointer event ends it by Leave().
 */
#include "engine/ui/KeySelection.h"

#include "engine/input/Gamepad.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/text/CustomInputField.h"

#include <algorithm>
#include <array>
#include <limits>

namespace Orvanne {

namespace {

// A held arrow steps at once, again after 0.4 seconds and then every 0.15.
constexpr float FirstRepeatSeconds = 0.4f;
constexpr float RepeatSeconds = 0.15f;
// Points a second with the right stick pushed fully; half a push gives 550.
constexpr float ScrollSpeed = 1100.0f;
// Points for one step of an arrow that scrolls instead of choosing.
constexpr float ScrollStep = 120.0f;

struct State
{
    Ref<TouchTarget> chosen;
    /// Where it was: who takes its place when it is gone stands near.
    Rect area;
    /// The canvas on top, and what was chosen on those below it.
    Ref<Canvas> top;
    // From the bottom one up, as each window is added when another opens over it. Coming back to
    // one drops it and all after it.
    std::vector<std::pair<Ref<Canvas>, Ref<TouchTarget>>> below;
    // Set by the first step or by a gamepad in use, cleared by Leave(). While it is false, Frame()
    // and GoTo() do nothing.
    bool isOn = false;
    /// Where keys begin here, and the player hasn't gone on yet.
    bool isAtFirst = false;
    /// The button that says that keys begin there, if any.
    Ref<TouchTarget> main;
    /// What led to this page of the window.
    Ref<TouchTarget> origin;
    /// Held down: it goes on that way.
    Vector2 way;
    float untilNextStep = 0.0f;
    std::function<bool()> isPlaying;
    bool wasGameBelow = false;
    std::vector<Subscription> listening;
};

State& Selection()
{
    static ProcessState<State> state;
    return *state;
}

// The target must have a Box, which isn't checked here; IsInReach() refuses those without one.
Rect AreaOf(const TouchTarget& target)
{
    return target.Object().Get<Box>()->Area();
}

// An object also stands on itself. Climbing ends without a parent, so null gives false.
bool StandsOn(const SceneObject* object, const SceneObject& ground)
{
    while (object && object != &ground) {
        object = object->Parent();
    }
    return object != nullptr;
}

/// What is pinned to the edge of a list hides only what the list can bring out from below it.
bool IsPinnedOver(const SceneObject& cover, const SceneObject& object)
{
    // Climbs from the cover to the first element that is set apart directly in a ScrollArea. Only
    // that area counts, even if it lies in another one.
    for (const SceneObject* at = &cover; at->Parent(); at = at->Parent()) {
        if (at->Parent()->Get<ScrollArea>() && at->Get<Box>()->IsApart) {
            return StandsOn(&object, *at->Parent());
        }
    }
    return false;
}

void Gather(const SceneObject& object, std::vector<TouchTarget*>& targets)
{
    if (!object.IsActive()) {
        return;
    }
    for (const auto& component : object.Components()) {
        if (auto* target = dynamic_cast<TouchTarget*>(component.get()); target && KeySelection::IsInReach(*target)) {
            targets.push_back(target);
        }
    }
    for (const auto& child : object.Children()) {
        Gather(*child, targets);
    }
}

std::vector<TouchTarget*> On(const Canvas& canvas)
{
    std::vector<TouchTarget*> targets;
    Gather(canvas.Object(), targets);
    return targets;
}

void Choose(TouchTarget* target)
{
    State& selection = Selection();
    // Choosing the same target again changes no hover but still goes on below: its area is
    // remembered anew and the lists bring it into view.
    if (selection.chosen.Get() != target) {
        // Nobody goes on writing in a field that he has left.
        if (CustomInputField* field = CustomInputField::Current(); field && field == selection.chosen.Get()) {
            field->DeactivateInputField();
        }
        if (selection.chosen) {
            selection.chosen->Hover(false);
        }
        selection.chosen = target;
        if (target) {
            target->Hover(true);
        }
    }
    // The old area stays when nothing is chosen, so that a neighbour can be found from it. Whoever
    // wants to begin afresh has to clear it himself, as Leave() does.
    if (!target) {
        return;
    }
    selection.area = AreaOf(*target);
    // From the innermost list outwards, since a list may itself stand in one that has to move.
    for (SceneObject* at = target->Object().Parent(); at; at = at->Parent()) {
        if (auto* scroll = at->Get<ScrollArea>()) {
            scroll->Show(*target->Object().Get<Box>());
        }
    }
}

bool IsFirst(const TouchTarget& target)
{
    auto* button = dynamic_cast<const Button*>(&target);
    return button && button->IsFirst();
}

/// Where keys begin: the button that says so, else the open tab or the chosen row, else the topmost.
TouchTarget* FirstOf(const std::vector<TouchTarget*>& targets)
{
    auto rank = [](const TouchTarget* target) {
        auto* toggle = dynamic_cast<const Toggle*>(target);
        // The merit outweighs any height below 100000 points: a first button with its top at 100
        // gets 200100, an open tab at 900 gets 100900 and a plain button at 950 just 950.
        float merit = IsFirst(*target) ? 2.0f : toggle && toggle->IsOn() ? 1.0f : 0.0f;
        return merit * 1.0e5f + AreaOf(*target).YMax();
    };
    auto best = std::max_element(targets.begin(), targets.end(),
                                 [&](const TouchTarget* a, const TouchTarget* b) { return rank(a) < rank(b); });
    return best == targets.end() ? nullptr : *best;
}

TouchTarget* NearestTo(Vector2 place, const std::vector<TouchTarget*>& targets)
{
    auto best = std::min_element(targets.begin(), targets.end(), [&](const TouchTarget* a, const TouchTarget* b) {
        return Distance(AreaOf(*a).Center(), place) < Distance(AreaOf(*b).Center(), place);
    });
    return best == targets.end() ? nullptr : *best;
}

/// What he had chosen is gone, but the window is still there.
void ChooseInstead(const std::vector<TouchTarget*>& targets, TouchTarget* main, bool isMainNew)
{
    State& selection = Selection();
    // Kept before Choose() overwrites it. It becomes the origin if a new main button shows that
    // another page has opened, and is returned to once it can be reached again.
    Ref<TouchTarget> gone = selection.chosen;
    if (TouchTarget* origin = selection.origin.Get(); origin && KeySelection::IsInReach(*origin)) {
        selection.origin = nullptr;
        Choose(origin); // back from the page to which it led
    } else if (main && isMainNew) {
        selection.origin = gone;
        Choose(main);
    } else {
        // After Leave() there is neither a former target nor an area, and a distance from an empty
        // place would mean nothing; then it starts with the first one.
        Choose(gone || selection.area.width > 0.0f ? NearestTo(selection.area.Center(), targets) : FirstOf(targets));
    }
}

/// Another window lies over it, or is on its way and can't be used yet.
bool IsCovered(const TouchTarget& target)
{
    // One that is switched off isn't covered but gone, and another may be chosen at once.
    if (!target.IsActiveAndEnabled() || !target.CanBeChosen()) {
        return false;
    }
    const Box& box = *target.Object().Get<Box>();
    // The topmost canvas with anything at that place decides; those below it aren't asked.
    for (Canvas* canvas : Canvas::All()) {
        if (canvas->ElementAt(box.Area().Center())) {
            return canvas != box.Root();
        }
    }
    return false;
}

/// Windows come and go, and so does what stands in them.
void ChooseUnasked(bool hasPressed = false)
{
    State& selection = Selection();
    std::vector<TouchTarget*> targets;
    Canvas* top = nullptr;
    // The highest canvas with a target in reach counts as the top. One that only shows something
    // is passed over.
    for (Canvas* canvas : Canvas::All()) {
        targets = On(*canvas);
        if (!targets.empty()) {
            top = canvas;
            break;
        }
    }
    if (!top) {
        return; // a window is on its way
    }
    std::erase_if(selection.below, [](const auto& one) { return !one.first || !one.first->IsActiveAndEnabled(); });
    TouchTarget* main = FirstOf(targets);
    main = IsFirst(*main) ? main : nullptr;
    // Compared with the one of the last call, so that a main button counts as new once and doesn't
    // pull the choice back every frame.
    bool isMainNew = main != selection.main.Get();
    selection.main = main;
    if (top == selection.top.Get()) {
        if (!selection.chosen || !KeySelection::IsInReach(*selection.chosen)) {
            // While another window merely covers the target for a moment the choice waits for it.
            // A press doesn't wait: the player wants something chosen now.
            if (hasPressed || !selection.chosen || !IsCovered(*selection.chosen)) {
                ChooseInstead(targets, main, isMainNew);
            }
        } else if (selection.isAtFirst && main) {
            Choose(main); // it may come last, on a panel that glides in
        }
        return;
    }
    // An origin belongs to the pages of one window and means nothing in another.
    selection.origin = nullptr;
    auto known = std::find_if(selection.below.begin(), selection.below.end(),
                              [&](const auto& one) { return one.first.Get() == top; });
    // A window that was covered is on top again: it gets back what was chosen there, or starts
    // anew if that is out of reach. With a menu, a dialog over it and the dialog closed, the entry
    // that opened the dialog is chosen again.
    if (known != selection.below.end()) {
        TouchTarget* former = known->second.Get();
        selection.below.erase(known, selection.below.end());
        selection.isAtFirst = !former || !KeySelection::IsInReach(*former);
        Choose(selection.isAtFirst ? FirstOf(targets) : former);
    } else {
        // Has to come before Choose() and before `top` changes, as it stores the old pair. A
        // window that has closed isn't remembered.
        if (selection.top && selection.top->IsActiveAndEnabled()) {
            selection.below.emplace_back(selection.top, selection.chosen);
        }
        selection.isAtFirst = true;
        Choose(FirstOf(targets));
    }
    selection.top = top;
}

bool IsGameBelow()
{
    return Selection().isPlaying && Selection().isPlaying();
}

constexpr std::pair<Key, Vector2> Arrows[] = {
    {Key::Left, {-1.0f, 0.0f}}, {Key::Right, {1.0f, 0.0f}}, {Key::Up, {0.0f, 1.0f}}, {Key::Down, {0.0f, -1.0f}}};

/// Infinite for what lies elsewhere.
float DistanceThatWay(Vector2 way, Rect from, Rect to)
{
    Vector2 between = to.Center() - from.Center();
    float along = Dot(between, way);
    // Leaves out the element itself, those behind it and those level with it, with a point to
    // spare for rounding.
    if (along <= 1.0f) {
        return std::numeric_limits<float>::infinity();
    }
    bool isAcross = way.x != 0.0f;
    float ownReach = isAcross ? from.width + to.width : from.height + to.height;
    float sideReach = isAcross ? from.height + to.height : from.width + to.width;
    // How far it lies off the straight line. For two boxes of 100 by 40 and the arrow to the
    // right, one 150 further on costs 50 for the gap and 7.5 for the way, 57.5 in all. If it also
    // lies 60 higher, 40 and 6 are added.
    float aside = std::abs(Cross(between, way));
    // From edge to edge; what lies beside the way counts double. Of equal ones the straightest.
    return std::max(along - 0.5f * ownReach, 0.0f) + 2.0f * std::max(aside - 0.5f * sideReach, 0.0f) + 0.1f * aside +
           0.05f * along;
}

/// Side by side, seen along that way: another arrow leads there.
bool StandsBeside(Vector2 way, Rect from, Rect to)
{
    Vector2 between = to.Center() - from.Center();
    // Below zero they overlap in that direction. To the right, with boxes of 100 by 40 whose
    // centres are 60 and 50 apart, the gaps are -40 and 10: it stands above or below, and up or
    // down leads there.
    Vector2 gap{std::abs(between.x) - 0.5f * (from.width + to.width),
                std::abs(between.y) - 0.5f * (from.height + to.height)};
    return way.x != 0.0f ? gap.x < -1.0f && gap.y > 0.0f : gap.y < -1.0f && gap.x > 0.0f;
}

/// Where the arrows lead: to the nearest that way. Where that leaves somebody out, because each arrow near him finds
/// another one nearer, one of them leads to him instead that isn't needed to find the others.
class ArrowPaths
{
public:
    /// `first` is where keys begin.
    ArrowPaths(const std::vector<TouchTarget*>& targets, const TouchTarget* first)
    {
        for (TouchTarget* target : targets) {
            _places.push_back({target, AreaOf(*target)});
        }
        // Only after all places are in: `next` and `_first` point into the vector, and adding more
        // could move them.
        for (Place& place : _places) {
            _first = place.target == first ? &place : _first;
            for (size_t way = 0; way < std::size(Arrows); ++way) {
                place.next[way] = Nearest(place, way);
            }
        }
        Follow();
        // Each round that succeeds finds at least one target more, so it comes to an end.
        while (TakeIn()) {
        }
    }
    // A copy would still point into the places of the other one.
    ArrowPaths(const ArrowPaths&) = delete;
    ArrowPaths& operator=(const ArrowPaths&) = delete;

    /// None when there is no element that way.
    TouchTarget* Next(const TouchTarget& from, Vector2 way) const
    {
        for (const Place& place : _places) {
            for (size_t i = 0; i < std::size(Arrows); ++i) {
                if (place.target == &from && Arrows[i].second == way && place.next[i]) {
                    return place.next[i]->target;
                }
            }
        }
        return nullptr;
    }
    /// Where that arrow leads at last.
    TouchTarget* Last(TouchTarget& from, Vector2 way) const
    {
        TouchTarget* last = &from;
        TouchTarget* next = last;
        // At most as many steps as there are places, or a path in a circle would never end.
        for (size_t i = 0; next && i < _places.size(); ++i) { // some paths lead back
            last = next;
            next = Next(*last, way);
        }
        return last;
    }
    const std::vector<TouchTarget*>& Found() const { return _found; }

private:
    struct Place
    {
        TouchTarget* target;
        Rect area;
        /// By arrow.
        std::array<Place*, std::size(Arrows)> next{};
        bool isFound = false;
    };
    struct Detour
    {
        float distance;
        Place* from;
        size_t way;
        Place* to;
    };

    Place* Nearest(const Place& from, size_t way)
    {
        Place* best = nullptr;
        float least = std::numeric_limits<float>::infinity();
        for (Place& to : _places) {
            float distance = DistanceThatWay(Arrows[way].second, from.area, to.area);
            // The strict comparison keeps the earlier of two equally near. `from` itself is
            // infinitely far and so never wins.
            if (distance < least && !StandsBeside(Arrows[way].second, from.area, to.area)) {
                least = distance;
                best = &to;
            }
        }
        return best;
    }

    void Follow()
    {
        _found.clear();
        for (Place& place : _places) {
            place.isFound = false;
        }
        Find(_first);
    }
    void Find(Place* place)
    {
        // Marked before going on, so that paths in a circle end here. Without a first place
        // nothing is found.
        if (place && !std::exchange(place->isFound, true)) {
            _found.push_back(place->target);
            for (Place* next : place->next) {
                Find(next);
            }
        }
    }

    /// False when nobody is left out.
    bool TakeIn()
    {
        std::vector<Detour> detours;
        for (Place& from : _places) {
            for (Place& to : _places) {
                // Every arrow of those found to everybody left out. Unlike in Nearest(), those
                // that stand beside count too, as no other arrow has led to them.
                for (size_t way = 0; from.isFound && !to.isFound && way < std::size(Arrows); ++way) {
                    detours.push_back({DistanceThatWay(Arrows[way].second, from.area, to.area), &from, way, &to});
                }
            }
        }
        std::erase_if(detours, [](const Detour& one) { return std::isinf(one.distance); });
        std::sort(detours.begin(), detours.end(),
                  [](const Detour& a, const Detour& b) { return a.distance < b.distance; });
        for (const Detour& detour : detours) {
            size_t before = _found.size();
            // Tries the shortest detours first and counts anew. If the arrow was needed for
            // somebody else, one is won and one lost: the number doesn't grow, and the arrow is
            // put back.
            Place* usual = std::exchange(detour.from->next[detour.way], detour.to);
            Follow();
            if (_found.size() > before) {
                return true;
            }
            detour.from->next[detour.way] = usual;
            // The marks and the list still describe the failed try; the next one needs the true
            // count to compare with.
            Follow();
        }
        return false;
    }

    std::vector<Place> _places;
    Place* _first = nullptr;
    std::vector<TouchTarget*> _found;
};

/// On all canvases.
ArrowPaths PathsNow()
{
    std::vector<TouchTarget*> targets;
    TouchTarget* first = nullptr;
    for (Canvas* canvas : Canvas::All()) {
        std::vector<TouchTarget*> own = On(*canvas);
        // Canvases come from the top down, so paths begin in the highest one that has a target.
        first = first ? first : FirstOf(own);
        targets.insert(targets.end(), own.begin(), own.end());
    }
    return {targets, first};
}

bool CanScroll(const ScrollArea& area, Vector2 way)
{
    // Positive is further into the list: to the right in a sideways one, down in others, where `y`
    // points up. Within a point of its end a list counts as there, so with a range of 400 it no
    // longer scrolls on from 399.5.
    float along = area.IsSideways() ? way.x : -way.y;
    return along > 0.0f ? area.Position() < area.Range() - 1.0f : along < 0.0f && area.Position() > 1.0f;
}

ScrollArea* FindScroll(const SceneObject& object, const std::function<bool(const ScrollArea&)>& fits)
{
    // The outer one is asked before those in it, and whatever is switched off is skipped with all
    // it holds.
    auto* own = object.IsActive() ? object.Get<ScrollArea>() : nullptr;
    if (own && fits(*own)) {
        return own;
    }
    for (const auto& child : object.Children()) {
        if (ScrollArea* found = object.IsActive() ? FindScroll(*child, fits) : nullptr) {
            return found;
        }
    }
    return nullptr;
}

/// The one around what is chosen, else any on top.
ScrollArea* ScrollFor(const std::function<bool(const ScrollArea&)>& fits)
{
    State& selection = Selection();
    for (SceneObject* at = selection.chosen ? &selection.chosen->Object() : nullptr; at; at = at->Parent()) {
        if (auto* scroll = at->Get<ScrollArea>(); scroll && fits(*scroll)) {
            return scroll;
        }
    }
    return selection.top ? FindScroll(selection.top->Object(), fits) : nullptr;
}

/// `isHeld`: he still holds the key by which he came here, and stops at the end.
void Step(Vector2 way, bool isHeld)
{
    State& selection = Selection();
    selection.isOn = true;
    TouchTarget* chosen = selection.chosen.Get();
    // With nothing chosen in reach, the press only shows where the choice stands and doesn't move
    // it yet.
    if (!chosen || !KeySelection::IsInReach(*chosen)) {
        ChooseUnasked(true);
        return;
    }
    selection.isAtFirst = false;
    // The target may use up the direction itself; then the choice stays.
    if (chosen->Step(way)) {
        return;
    }
    ArrowPaths paths = PathsNow();
    TouchTarget* next = paths.Next(*chosen, way);
    // To the end of a long text first, then out of it.
    ScrollArea* area = ScrollFor([&](const ScrollArea& one) { return CanScroll(one, way); });
    // The list around the chosen one can still scroll that way, but the next target stands outside
    // it. A next target inside is simply chosen, and Choose() scrolls to it.
    bool isLeaving =
        area && StandsOn(&chosen->Object(), area->Object()) && next && !StandsOn(&next->Object(), area->Object());
    if (area && (!next || isLeaving)) {
        area->ScrollTo(area->Position() + (area->IsSideways() ? way.x : -way.y) * ScrollStep);
    } else if (next) {
        Choose(next);
    } else if (way.y != 0.0f && !isHeld) {
        // Follows the opposite arrow to its end. Only up and down go round like this, and only
        // with a fresh press, so a held key stops at the last row.
        Choose(paths.Last(*chosen, way * -1.0f)); // below the last row comes the first one
    }
}

Vector2 WayOf(Vector2 stick)
{
    // Weak pushes count as none: {0.3, 0.3} is 0.42 long and gives nothing, {0.4, 0.4} is 0.57
    // long and gives up, since equal parts go to the vertical.
    if (stick.Length() < 0.5f) {
        return {};
    }
    return std::abs(stick.x) > std::abs(stick.y) ? Vector2{stick.x > 0.0f ? 1.0f : -1.0f, 0.0f}
                                                 : Vector2{0.0f, stick.y > 0.0f ? 1.0f : -1.0f};
}

constexpr std::pair<Gamepad::Button, Vector2> Cross4[] = {{Gamepad::Button::Left, {-1.0f, 0.0f}},
                                                          {Gamepad::Button::Right, {1.0f, 0.0f}},
                                                          {Gamepad::Button::Up, {0.0f, 1.0f}},
                                                          {Gamepad::Button::Down, {0.0f, -1.0f}}};

Vector2 HeldWay()
{
    for (const auto& [key, way] : Arrows) {
        if (Input::IsKeyHeld(key)) {
            return way;
        }
    }
    for (const auto& [button, way] : Cross4) {
        if (Gamepad::IsHeld(button)) {
            return way;
        }
    }
    // While the game is played the left stick moves no choice; arrows and the cross still do.
    return IsGameBelow() ? Vector2() : WayOf(Gamepad::LeftStick());
}

void Go(Vector2 way)
{
    // Noted here so that Frame() finds the held direction unchanged; otherwise it would take the
    // same press for a new one and step twice.
    Selection().way = way;
    Selection().untilNextStep = FirstRepeatSeconds;
    KeySelection::Move(way);
}

void OnKey(Key key)
{
    for (const auto& [arrow, way] : Arrows) {
        if (key == arrow) {
            Go(way);
        }
    }
    if (key == Key::Enter) {
        KeySelection::Use();
    }
}

void OnGamepad(Gamepad::Press& press)
{
    for (const auto& [button, way] : Cross4) {
        if (press.Button == button && !press.IsTaken) {
            Go(way);
            press.IsTaken = true;
        }
    }
    CustomInputField* field = CustomInputField::Current();
    if (press.IsTaken) {
        return;
    }
    // While a field is being written in, both buttons end the writing and nothing is used.
    if (field && (press.Button == Gamepad::Button::A || press.Button == Gamepad::Button::B)) {
        field->DeactivateInputField();
        press.IsTaken = true;
    } else if (press.Button == Gamepad::Button::A) {
        // Taken only if there was something to use, so that others may still answer the press.
        press.IsTaken = KeySelection::Use();
    }
}

void Frame()
{
    State& selection = Selection();
    bool isGameBelow = IsGameBelow();
    bool wasGameBelow = std::exchange(selection.wasGameBelow, isGameBelow);
    // A gamepad switches it on, but nothing here switches it off when the gamepad rests; that is
    // left to Leave().
    selection.isOn |= Gamepad::IsInUse() && !isGameBelow;
    if (!selection.isOn) {
        return;
    }
    Vector2 way = HeldWay();
    // Nobody holds it on purpose while the picture stands still.
    constexpr float longestFrame = 0.1f;
    selection.untilNextStep -= std::min(Time::UnscaledDeltaTime(), longestFrame);
    // Brings in the stick, which has no press of its own, and a change from one held direction to
    // another. Letting go is noted too, so that the next push counts as new.
    if (way != selection.way) {
        selection.way = way;
        if (way != Vector2()) {
            Go(way);
        }
    } else if (way != Vector2() && selection.untilNextStep <= 0.0f) {
        // Set anew rather than added to, so a slow frame makes one step and doesn't catch up on
        // several.
        selection.untilNextStep = RepeatSeconds;
        Step(way, true);
    }
    if (isGameBelow) {
        // Who plays presses nothing on the screen, until an arrow leads him there. A window that was closed begins anew
        // when it comes again.
        if (!wasGameBelow || (selection.top && !selection.top->IsActiveAndEnabled())) {
            Choose(nullptr);
            selection.area = {};
            selection.top = nullptr;
        }
        return;
    }
    ChooseUnasked();
    Vector2 push = Gamepad::RightStick();
    // The direction only picks a list that can still move that way; the speed comes from the push
    // itself.
    if (Vector2 scrolled = WayOf(push); scrolled != Vector2()) {
        if (ScrollArea* area = ScrollFor([&](const ScrollArea& one) { return CanScroll(one, scrolled); })) {
            float along = area->IsSideways() ? push.x : -push.y;
            area->SetPosition(area->Position() + along * ScrollSpeed * Time::UnscaledDeltaTime());
        }
    }
}

} // namespace

void KeySelection::Begin()
{
    auto& listening = Selection().listening;
    // Drops the former subscriptions, so that beginning again doesn't handle each key twice.
    listening.clear();
    listening.push_back(Input::KeyPressed_E.Add(OnKey));
    listening.push_back(Gamepad::Pressing_E.Add(OnGamepad));
    listening.push_back(Input::Pointer_E.Add([](PointerEvent&) { Leave(); }));
    listening.push_back(Loop::GatherInput_E.Add(Frame));
}

TouchTarget* KeySelection::Chosen()
{
    return Selection().chosen.Get();
}

std::function<bool()>& KeySelection::IsPlaying()
{
    return Selection().isPlaying;
}

bool KeySelection::IsInReach(const TouchTarget& target)
{
    const SceneObject& object = target.Object();
    if (!target.IsActiveAndEnabled() || !target.CanBeChosen() || !object.Get<Box>()) {
        return false;
    }
    Vector2 place = AreaOf(target).Center();
    const SceneObject* ground = &object;
    for (const SceneObject* at = object.Parent(); at; at = at->Parent()) {
        // A row scrolled out of sight counts if its list can be reached. The place is moved to a
        // point inside the list, and whatever lies there need only stand in that list: with one
        // from 860 to 960, a row at 700 is looked for at 861.
        if (at->Get<ScrollArea>() && !at->Get<Box>()->Area().Contains(place)) {
            Rect room = at->Get<Box>()->Area();
            place = {Clamp(place.x, room.x + 1.0f, room.XMax() - 1.0f),
                     Clamp(place.y, room.y + 1.0f, room.YMax() - 1.0f)};
            ground = at;
        }
    }
    for (Canvas* canvas : Canvas::All()) {
        // The first canvas with something there settles it. If that is another window, the target
        // is out of reach.
        if (Box* box = canvas->ElementAt(place)) {
            const auto& filter = TouchTarget::Filter();
            return (StandsOn(&box->Object(), *ground) || IsPinnedOver(box->Object(), object)) &&
                   (!filter || filter(&object));
        }
    }
    return false;
}

std::vector<TouchTarget*> KeySelection::Reachable()
{
    return PathsNow().Found();
}

void KeySelection::Move(Vector2 way)
{
    Step(way, false);
}

void KeySelection::GoTo(TouchTarget& target)
{
    if (Selection().isOn) {
        // Otherwise ChooseUnasked() would soon go back to the main button.
        Selection().isAtFirst = false;
        Choose(&target);
    }
}

bool KeySelection::Use()
{
    Ref<TouchTarget> chosen = Selection().chosen;
    // Settled before Use(), which may close the window or remove the target; the answer is whether
    // there was something to use.
    bool isThere = chosen && KeySelection::IsInReach(*chosen);
    if (isThere) {
        chosen->Use();
    }
    return isThere;
}

void KeySelection::Leave()
{
    // Comes first, as it ends the hover and any writing in a chosen field. With area, top and
    // windows forgotten, the next key begins at the first target again.
    Choose(nullptr);
    Selection().isOn = false;
    Selection().area = {};
    Selection().top = nullptr;
    Selection().below.clear();
}

} // namespace Orvanne
