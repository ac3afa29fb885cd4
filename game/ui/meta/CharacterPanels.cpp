#include "game/ui/meta/CharacterPanels.h"

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterPanels> sceneType;

} // namespace

void CharacterPanels::LateFrame()
{
    bool isSeen = !UIManager::IsAnyWindowOpened();
    std::vector<ClubPerson*> people = ClubPeople::Members();
    people.insert(people.begin(), ClubPeople::Coach());
    for (size_t i = 0; i < Object().Children().size(); ++i) {
        Place(*Object().Children()[i], isSeen && i < people.size() ? people[i] : nullptr);
    }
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
