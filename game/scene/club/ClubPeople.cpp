/*
 * Keeps one shared cast for the club and gives its people their places and moves. Apply hands the
 * two halves of an activity to the player and his coach and turns the camera to the same view, so
 * the three stay in step; clan members and additional people get activities of their own and are
 * not touched by it. The people belong to the scene while this state outlives it, so they are held
 * as Refs and checked before use.
 */
#include "game/scene/club/ClubPeople.h"

#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/data/tables/GameData.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharacterBody.h"
#include "game/scene/club/ClubViewActivity.h"

namespace Orvanne::Kestrune {

namespace {

struct State
{
    Ref<ClubPerson> player;
    Ref<ClubPerson> coach;
    std::vector<Ref<ClubPerson>> members;
    std::vector<Ref<ClubPerson>> additionalMembers;
    bool isTrainingPlanned = false;
    // Set from the start, so that TrainAnew has a view to compare with even before the first
    // Apply.
    const ClubViewActivity* activity = &ClubViewActivity::Of(ClubViewActivities::BaseLineTalk);
};

State& People()
{
    static ProcessState<State> state;
    return *state;
}

void Remove(const Ref<ClubPerson>& person)
{
    if (person) {
        person->Object().Destroy();
    }
}

/// Where nobody stands before them: by the clubhouse, or at the net when the screen is wide.
const std::vector<ClubPerson::Activity>& MembersActivities()
{
    // The length of this list is also the number of members shown, and the smallest clan for which
    // they are shown.
    static const std::vector<ClubPerson::Activity> activities{
        {.Place = &CourtAreas::ClubMemberPoint_1,
         .Moves = {"Talk_1", "Talk_2", "Stretch_2"},
         .SidewaysPlace = &CourtAreas::ClubMemberPoint_3},
        {.Place = &CourtAreas::ClubMemberPoint_2,
         .Moves = {"Talk_3", "Talk_2", "ShotTraining"},
         .SidewaysPlace = &CourtAreas::ClubMemberPoint_4},
    };
    return activities;
}

std::shared_ptr<PlayerData> Stranger(bool isFemale)
{
    auto person = std::make_shared<PlayerData>();
    PlayerDataUtility::ChangeCharacter(
        *person, CharacterBody::GetRandomPlayerCharacter(isFemale ? Gender::Female : Gender::Male, 0));
    return person;
}

} // namespace

ClubPerson* ClubPeople::Player()
{
    return People().player.Get();
}
ClubPerson* ClubPeople::Coach()
{
    return People().coach.Get();
}

// Those destroyed with their club are left out, so the result may be shorter than the stored list.
std::vector<ClubPerson*> ClubPeople::Members()
{
    std::vector<ClubPerson*> members;
    for (const Ref<ClubPerson>& member : People().members) {
        if (member) {
            members.push_back(member.Get());
        }
    }
    return members;
}

void ClubPeople::Show(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> coach)
{
    Remove(People().player);
    Remove(People().coach);
    People().player = ClubPerson::Create("Player", std::move(player), PlayerCourtSides::BottomPlayer);
    People().coach = ClubPerson::Create("Coach", std::move(coach), PlayerCourtSides::TopPlayer);
    Apply(ClubViewActivity::Choose(), true);
}

void ClubPeople::ShowCoach(std::shared_ptr<PlayerData> coach)
{
    Remove(People().coach);
    People().coach = ClubPerson::Create("Coach", std::move(coach), PlayerCourtSides::TopPlayer);
    Apply(ClubViewActivity::Choose(), true);
}

void ClubPeople::PlanTraining()
{
    People().isTrainingPlanned = true;
}

bool ClubPeople::TrainAnew()
{
    // The plan is used up by asking: a second call returns false until PlanTraining is called
    // again.
    if (!std::exchange(People().isTrainingPlanned, false)) {
        return false;
    }
    const ClubViewActivity& next = ClubViewActivity::Choose();
    // Compared by text, and before Apply, which overwrites the remembered activity. In the same
    // view both walk to their new places; in another they are put there.
    bool isElsewhere = std::string_view(next.View) != People().activity->View;
    Apply(next, isElsewhere);
    return isElsewhere;
}

void ClubPeople::Apply(const ClubViewActivity& activity, bool areThere)
{
    // It takes both of them. If one is missing nothing changes, not even the remembered activity
    // or the camera.
    if (!Player() || !Coach()) {
        return;
    }
    // Only the address is kept, so the activity has to outlive this call.
    People().activity = &activity;
    Player()->Apply(activity.Player, areThere);
    Coach()->Apply(activity.Coach, areThere);
    if (auto* cameras = SceneObject::FindFirst<CameraController>()) {
        cameras->SetClubView(activity.View);
    }
}

// This goes past the shared Apply: the coach, the camera and the remembered activity stay as they
// were.
void ClubPeople::ShowPlayer(std::shared_ptr<PlayerData> player)
{
    Remove(People().player);
    ClubPerson& person = ClubPerson::Create("Player", std::move(player), PlayerCourtSides::BottomPlayer);
    People().player = person;
    person.Apply({&CourtAreas::ServeTrainingPoint_Bottom_Middle, {"Ready", "Relaxed_4"}});
}

void ClubPeople::DressPlayer(const CharacterParams& look)
{
    if (ClubPerson* player = Player()) {
        player->Dress(look);
    }
}

void ClubPeople::ShowMembers(const std::vector<std::shared_ptr<PlayerData>>& clan)
{
    for (const Ref<ClubPerson>& member : People().members) {
        Remove(member);
    }
    People().members.clear();
    const auto& activities = MembersActivities();
    // With two activities, a clan of one fails the condition at once and shows nobody, while a
    // clan of three shows its first two. Those who were there before are gone in either case.
    for (size_t i = 0; i < activities.size() && clan.size() >= activities.size(); ++i) {
        ClubPerson& member = ClubPerson::Create("Member " + std::to_string(i + 1), clan[i]);
        member.Apply(activities[i]);
        People().members.emplace_back(member);
    }
}

void ClubPeople::CreateCharacters(int count, bool isFemale)
{
    constexpr size_t inRow = 5;
    constexpr float distance = 1.4f;
    auto& people = People().additionalMembers;
    std::erase_if(people, [](const Ref<ClubPerson>& person) { return !person; }); // they went with their club
    for (int i = 0; i < count; ++i) {
        // Counting goes on from those already there, so a further call fills up the rows. Place 0
        // stands at x -2.8, z -1.4 from the centre; place 7 is the third of the second row, at x
        // 0, z -2.8.
        size_t place = people.size();
        Vector3 correction{distance * (static_cast<float>(place % inRow) - 2.0f), 0.0f,
                           -distance * static_cast<float>(place / inRow + 1)};
        ClubPerson& person = ClubPerson::Create("Additional " + std::to_string(place + 1), Stranger(isFemale));
        person.Apply({&CourtAreas::CourtCenterPoint, {"Relaxed_4", "Talk_2"}, true, correction});
        // This has to follow Apply, which would only store the activity of somebody who is already
        // looked at.
        person.CloseUpStart(); // he turns to the camera
        people.emplace_back(person);
    }
}

void ClubPeople::DeleteCharacters()
{
    // The list is emptied first and its people are destroyed from the copy taken out of it.
    for (const Ref<ClubPerson>& person : std::exchange(People().additionalMembers, {})) {
        Remove(person);
    }
}

} // namespace Orvanne::Kestrune
