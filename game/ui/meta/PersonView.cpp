/*
 * Leads the club camera to one person and back. Showing a ClubPerson first ends the close-ups of
 * the others, then moves the camera, starts his own close-up and sends people out of the
 * background. The last view and person are kept in one shared state, from which a resize of the
 * screen repeats the move. Forget drops the person, so that a resize leaves the camera alone, and
 * Leave also returns to the view of the club.
 */
#include "game/ui/meta/PersonView.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/cameras/CameraController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubPerson.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

std::vector<ClubPerson*> AllBut(const ClubPerson* one)
{
    // Player and coach are added unchecked, as either may be null; the filter below drops them
    // together with whoever is inactive. With null for `one`, everybody present is returned.
    std::vector<ClubPerson*> people = ClubPeople::Members();
    people.push_back(ClubPeople::Player());
    people.push_back(ClubPeople::Coach());
    std::erase_if(
        people, [one](const ClubPerson* person) { return !person || person == one || !person->IsActiveAndEnabled(); });
    return people;
}

/// Nobody looks at the others any more.
void GoOn(const ClubPerson* but)
{
    for (ClubPerson* person : AllBut(but)) {
        person->CloseUpEnd();
    }
}

/// Whose head would grow out of his shoulder steps aside.
void ClearBehind(const ClubPerson& shown, Vector3 camera)
{
    constexpr float farthest = 6.0f; // behind him: others are small, and belong to the place
    constexpr float room = 2.8f;
    Vector3 place = shown.Transform().Position();
    // Height is left out, so that behind and aside are measured along the floor.
    Vector3 way = Vector3{place.x - camera.x, 0.0f, place.z - camera.z};
    float distance = way.Length();
    way = way / distance;
    Vector3 right{way.z, 0.0f, -way.x};
    for (ClubPerson* person : AllBut(&shown)) {
        Vector3 other = person->Place() - camera;
        float behind = Dot(other, way) - distance;
        if (float aside = Dot(other, right); behind > 0.0f && behind < farthest && std::fabs(aside) < 1.0f) {
            // Everybody ends on the same side, 2.8 to the right of the line of sight: who stands
            // 0.4 to the right moves by 2.4, who stands 0.4 to the left by 3.2. How far behind he
            // is stays the same.
            person->MakeRoom(person->Place() + right * (room - aside));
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
            // Zero seconds, so that he is in his new place at once instead of gliding there after
            // the turn.
            view.Show(*Last().person, 0.0f);
        }
    });
    if (auto* camera = SceneObject::FindFirst<CameraController>()) {
        bool isPortrait = Screen::IsPortrait();
        constexpr float shortest = 960.0f;
        float length = Canvas::ToPoints({static_cast<float>(Screen::Width()), 0.0f}).x;
        // The sheet and the header keep away from a camera's hole, and he with them.
        Rect safe = Screen::SafeArea();
        float start = Canvas::ToPoints({safe.x, 0.0f}).x;
        // Turns a share of the shortest screen into a share of this one. With 0.385 on a screen
        // 1200 points long that is 369.6 / 1200 = 0.308; a safe area that begins 40 points in
        // makes it 409.6 / 1200 = 0.341.
        Vector2 sideways{(start + SidewaysPlace.x * shortest) / length, SidewaysPlace.y};
        float height = Canvas::ToPoints({0.0f, static_cast<float>(Screen::Height())}).y;
        // With Top at 102 on a height of 960 points he is seen at 1 - 102 / 960 = 0.894. The rest
        // is zero when the safe area reaches the upper edge, and lowers him by 0.05 when it ends
        // at 95 % of the height.
        Vector2 upright{Place.x, (Top > 0.0f ? 1.0f - Top / height : Place.y) +
                                     safe.YMax() / static_cast<float>(Screen::Height()) - 1.0f};
        Vector3 offset = Offset;
        if (isPortrait && Top > 0.0f) {
            // The room above the sheet doesn't grow with the screen, and neither may he.
            constexpr float usual = 960.0f;
            // A camera farther away makes him smaller on a higher screen: at 1200 points the
            // factor is 1.25, and -4.7 becomes -5.875. The camera's height stays as it is.
            offset.x *= height / usual;
            offset.z *= height / usual;
        }
        camera->SetCameraParams({.Target = person, .Position = offset, .Duration = seconds, .NoCheckBorders = true});
        camera->SetAimTarget(person, {0.0f, isPortrait ? Height : SidewaysHeight, 0.0f},
                             isPortrait ? upright : sideways);
    }
}

void PersonView::Show(ClubPerson* person) const
{
    // Comes before the check, so that a missing person still ends the close-ups of everybody else,
    // while the camera stays where it is.
    GoOn(person);
    if (person) {
        Show(person->Object());
        person->CloseUpStart();
        // Goes by the offset and not by where the camera is now, because its move has only just
        // begun.
        ClearBehind(*person, person->Transform().Position() + Offset);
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

void PersonView::ShowPlayerBesideSheet()
{
    PersonView{.Offset = {0.25f, 1.15f, -3.9f}, .SidewaysPlace = {0.297f, 0.5f}}.ShowPlayer();
}

void PersonView::ShowPlayerBesideTallSheet()
{
    PersonView{.Offset = {0.25f, 1.3f, -4.7f},
               .Height = 1.62f,
               .Place = {0.62f},
               .Top = 102.0f,
               .SidewaysPlace = {0.297f, 0.5f}}
        .ShowPlayer();
}

void PersonView::Leave()
{
    auto* camera = SceneObject::FindFirst<CameraController>();
    // Forgetting the person makes a second call do nothing until somebody is shown again.
    if (camera && Last().person && !UIManager::IsAnyWindowOpened() && ClubPeople::Player()) {
        Forget();
        GoOn(nullptr);
        camera->MoveToClubView(ClubPeople::TrainAnew());
    }
}

} // namespace Orvanne::Kestrune
