/*
 * Every frame this puts the name tags where their people appear on the screen, then moves or fades
 * those that would be in the way. LateFrame drives it: Place positions a tag and decides whether
 * it is active, Covers and HidesFace test that position, and State turns the tests into an answer
 * that doesn't flicker. The tags are handled in order, because later ones are compared with the
 * places that the first two got in the same frame.
 */
#include "game/ui/meta/CharacterPanels.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterPanels> characterPanelsType;

/// Points between two names.
constexpr float PanelGap = 4.0f;

} // namespace

void CharacterPanels::Enabled()
{
    Listen(Screen::Resized_E, &CharacterPanels::Forget);
}

void CharacterPanels::Forget()
{
    // LateFrame fills the list with fresh states, so a lifted tag may come down and each pause is
    // one second again.
    _states.clear();
}

void CharacterPanels::LateFrame()
{
    constexpr float fade = 0.2f;
    bool isSeen = !UIManager::IsAnyWindowOpened();
    std::vector<ClubPerson*> people = ClubPeople::Members();
    // The coach goes in even when he is null, so that index 0 stays his and the members begin at
    // 1.
    people.insert(people.begin(), ClubPeople::Coach());
    const auto& tags = Object().Children();
    _states.resize(tags.size());
    for (size_t i = 0; i < tags.size(); ++i) {
        SceneObject& tag = *tags[i];
        State& state = _states[i];
        Box& box = *tag.Get<Box>();
        // Null deactivates the tag, be it for an opened window or for want of a person. Past the
        // check below, people[i] is therefore never null.
        Place(tag, isSeen && i < people.size() ? people[i] : nullptr);
        if (!tag.IsActive()) {
            state = {};
            box.Look.alpha = 0.0f;
            continue;
        }
        bool isSecondMember = i == 2;
        // Once set, this holds until the tag is deactivated or the screen is resized, or the name
        // would jump as people move. Place sets the shift anew each frame, so the lift has to
        // follow it, and come before the tests that need the final position.
        state.isLifted |= isSecondMember && Covers(tag, *tags[1]);
        if (state.isLifted) {
            const Box& below = *tags[1]->Get<Box>();
            box.Look.shift.y = below.Look.shift.y + below.Size().y + PanelGap;
        }
        bool isCoach = i == 0;
        bool isInTheWay = HidesFace(tag, *people[i]) || (!isCoach && Covers(tag, *tags.front()));
        float seconds = Time::UnscaledDeltaTime();
        box.Look.alpha =
            MoveTowards(box.Look.alpha, state.MayBeSeen(isInTheWay, seconds) ? 1.0f : 0.0f, seconds / fade);
    }
}

// The pause grows fourfold only when the tag had been clear for longer than the pause. A tag with
// a pause of 1 that gets in the way must then stay clear for 4 seconds, and the next time for 16.
// While it remains in the way the time restarts at 0 each frame, so the pause doesn't grow
// further.
bool CharacterPanels::State::MayBeSeen(bool isInTheWay, float seconds)
{
    sinceInTheWay += seconds;
    if (isInTheWay) {
        bool wasSeen = sinceInTheWay > pause;
        pause = wasSeen ? 4.0f * pause : pause;
        sinceInTheWay = 0.0f;
    }
    return sinceInTheWay >= pause;
}

bool CharacterPanels::Covers(const SceneObject& tag, const SceneObject& other)
{
    if (!tag.IsActive() || !other.IsActive()) {
        return false;
    }
    const Box& a = *tag.Get<Box>();
    const Box& b = *other.Get<Box>();
    Vector2 from = a.Look.shift - b.Look.shift; // of their lower left corners
    // The gap counts as part of the tags: beside one that is 100 wide, a tag whose left edge is
    // 103 further right still covers it, at 104 no more.
    return from.x < b.Size().x + PanelGap && -from.x < a.Size().x + PanelGap &&
           std::fabs(from.y) < b.Size().y + PanelGap;
}

// Call it for an active tag only: Place has then found a camera, which is used here unchecked.
bool CharacterPanels::HidesFace(const SceneObject& tag, const ClubPerson& person)
{
    constexpr float untilNeck = 0.65f;
    const Camera& camera = *Camera::Main();
    const Box& box = *tag.Get<Box>();
    for (const ClubPerson* near : {ClubPeople::Player(), ClubPeople::Coach()}) {
        if (!near || near == &person) {
            continue;
        }
        Vector3 above = near->PlaceOfName();
        Vector3 top = camera.WorldToScreenPoint(above);
        Vector3 neck = camera.WorldToScreenPoint(above - Vector3::Up() * untilNeck);
        if (top.z <= 0.0f || top.z > camera.WorldToScreenPoint(person.PlaceOfName()).z) {
            continue; // he stands farther away
        }
        Vector2 from = Canvas::ToPoints({neck.x, neck.y});
        Vector2 to = Canvas::ToPoints({top.x, top.y});
        // The face is taken as a box from neck to top, 0.4 of its height wide: with the neck at
        // 100 and the top at 150 it reaches 10 to either side.
        float aside = 0.2f * (to.y - from.y);
        Vector2 corner = Vector2{box.Area().x, box.Area().y} + box.Look.shift;
        if (corner.x < to.x + aside && corner.x + box.Size().x > to.x - aside && corner.y < to.y &&
            corner.y + box.Size().y > from.y) {
            return true;
        }
    }
    return false;
}

void CharacterPanels::Place(SceneObject& tag, const ClubPerson* person)
{
    const Camera* camera = Camera::Main();
    Vector3 place = camera && person ? camera->WorldToScreenPoint(person->PlaceOfName()) : Vector3::Zero();
    // Without a camera or a person the depth is zero, so the name of a null person is never asked
    // for. A depth of zero or less also means a place behind the camera.
    bool isShown = place.z > 0.0f && !person->Name().empty();
    tag.SetActive(isShown);
    if (isShown) {
        Box& box = *tag.Get<Box>();
        Rect area = box.Area();
        // Moves the middle of the tag's lower edge to the person's point.
        box.Look.shift = Canvas::ToPoints({place.x, place.y}) - Vector2{area.Center().x, area.y};
        tag.GetInChildren<Label>()->SetText(person->Name());
    }
}

} // namespace Orvanne::Kestrune
