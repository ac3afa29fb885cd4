#include "game/ui/meta/CharacterPanels.h"

#include "engine/graphics/Camera.h"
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

void CharacterPanels::LateFrame()
{
    bool isSeen = !UIManager::IsAnyWindowOpened();
    std::vector<ClubPerson*> people = ClubPeople::Members();
    people.insert(people.begin(), ClubPeople::Coach());
    const auto& tags = Object().Children();
    _isLifted.resize(tags.size());
    std::vector<const SceneObject*> placed; // from below: above one there may be another
    for (size_t i = 0; i < tags.size(); ++i) {
        bool wasShown = tags[i]->IsActive();
        Place(*tags[i], isSeen && i < people.size() ? people[i] : nullptr);
        if (tags[i]->IsActive() && HidesFace(*tags[i], *people[i], wasShown)) {
            tags[i]->SetActive(false);
        }
        bool wasLifted = _isLifted[i];
        _isLifted[i] = false;
        for (const SceneObject* other : placed) {
            if (Covers(*tags[i], *other, wasLifted)) {
                const Box& below = *other->Get<Box>();
                tags[i]->Get<Box>()->Look.shift.y = below.Look.shift.y + below.Size().y + PanelGap;
                _isLifted[i] = true;
            }
        }
        placed.push_back(tags[i].get());
        std::ranges::sort(placed, {}, [](const SceneObject* tag) { return tag->Get<Box>()->Look.shift.y; });
    }
}

bool CharacterPanels::Covers(const SceneObject& tag, const SceneObject& other, bool hasSteppedAside)
{
    if (!tag.IsActive() || !other.IsActive()) {
        return false;
    }
    const Box& a = *tag.Get<Box>();
    const Box& b = *other.Get<Box>();
    Vector2 from = a.Look.shift - b.Look.shift; // of their lower left corners
    float room = hasSteppedAside ? 3.0f * PanelGap : PanelGap;
    return from.x < b.Size().x + room && -from.x < a.Size().x + room && std::fabs(from.y) < b.Size().y + room;
}

bool CharacterPanels::HidesFace(const SceneObject& tag, const ClubPerson& person, bool wasShown)
{
    constexpr float untilNeck = 0.65f;
    const Camera& camera = *Camera::Main();
    const Box& box = *tag.Get<Box>();
    float room = wasShown ? 0.0f : 3.0f * PanelGap;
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
        float aside = 0.2f * (to.y - from.y) + room;
        Vector2 corner = Vector2{box.Area().x, box.Area().y} + box.Look.shift;
        if (corner.x < to.x + aside && corner.x + box.Size().x > to.x - aside && corner.y < to.y + room &&
            corner.y + box.Size().y > from.y - room) {
            return true;
        }
    }
    return false;
}

void CharacterPanels::Place(SceneObject& tag, const ClubPerson* person)
{
    const Camera* camera = Camera::Main();
    Vector3 place = camera && person ? camera->WorldToScreenPoint(person->PlaceOfName()) : Vector3::Zero();
    bool isShown = place.z > 0.0f && !person->Name().empty();
    tag.SetActive(isShown);
    if (isShown) {
        Box& box = *tag.Get<Box>();
        Rect area = box.Area();
        box.Look.shift = Canvas::ToPoints({place.x, place.y}) - Vector2{area.Center().x, area.y};
        tag.GetInChildren<Label>()->SetText(person->Name());
    }
}

} // namespace Orvanne::Kestrune
