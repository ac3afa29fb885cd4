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
    for (size_t i = 0; i < tags.size(); ++i) {
        Place(*tags[i], isSeen && i < people.size() ? people[i] : nullptr);
        bool wasLifted = _isLifted[i];
        _isLifted[i] = false;
        for (size_t other = 0; other < i; ++other) {
            if (Covers(*tags[i], *tags[other], wasLifted)) {
                const Box& below = *tags[other]->Get<Box>();
                tags[i]->Get<Box>()->Look.shift.y = below.Look.shift.y + below.Size().y + PanelGap;
                _isLifted[i] = true;
            }
        }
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

void CharacterPanels::Place(SceneObject& tag, const ClubPerson* person)
{
    const Camera* camera = Camera::Main();
    Vector3 place = camera && person ? camera->WorldToScreenPoint(person->PlaceOfName()) : Vector3::Zero();
    bool isShown = place.z > 0.0f && !person->Name().empty();
    tag.SetActive(isShown);
    if (isShown) {
        Box& box = *tag.Get<Box>();
        box.Look.shift = Canvas::ToPoints({place.x, place.y}) - Vector2{box.Size().x * 0.5f, 0.0f};
        tag.GetInChildren<Label>()->SetText(person->Name());
    }
}

} // namespace Orvanne::Kestrune
