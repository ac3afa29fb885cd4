#include "game/ui/meta/PersonView.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

/// Nobody looks at the others any more.
void GoOn(const ClubPerson* but)
{
    std::vector<ClubPerson*> people = ClubPeople::Members();
    people.push_back(ClubPeople::Player());
    people.push_back(ClubPeople::Coach());
    for (ClubPerson* person : people) {
        if (person && person != but) {
            person->CloseUpEnd();
        }
    }
}

struct Shown
{
    PersonView view;
    Ref<SceneObject> person;
    Subscription turned;
};

Shown& Last()
{
    static ProcessState<Shown> last;
    return *last;
}

} // namespace

void PersonView::Forget()
{
    Last().person = nullptr;
}

void PersonView::Show(SceneObject& person, float seconds) const
{
    Last().view = *this;
    Last().person = person;
    // On a screen that was turned he has another place.
    Last().turned = Screen::Resized_E.Add([] {
        if (Last().person) {
            PersonView view = Last().view;
            view.Show(*Last().person, 0.0f);
        }
    });
    if (auto* camera = SceneObject::FindFirst<CameraController>()) {
        bool isPortrait = Screen::IsPortrait();
        camera->SetCameraParams({.Target = person, .Position = Offset, .Duration = seconds, .NoCheckBorders = true});
        camera->SetAimTarget(person, {0.0f, isPortrait ? Height : SidewaysHeight, 0.0f},
                             isPortrait ? Place : SidewaysPlace);
    }
}

void PersonView::Show(ClubPerson* person) const
{
    GoOn(person);
    if (person) {
        Show(person->Object());
        person->CloseUpStart();
    }
}

void PersonView::ShowPlayer() const
{
    Show(ClubPeople::Player());
}
void PersonView::ShowCoach() const
{
    Show(ClubPeople::Coach());
}

void PersonView::ShowPlayerBesideTallSheet()
{
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .Place = {0.5f, 0.2f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

void PersonView::Leave()
{
    auto* camera = SceneObject::FindFirst<CameraController>();
    if (camera && Last().person && !UIManager::IsAnyWindowOpened() && ClubPeople::Player()) {
        Forget();
        GoOn(nullptr);
        camera->MoveToClubView(ClubPeople::TrainAnew());
    }
}

} // namespace Orvanne::Kestrune
