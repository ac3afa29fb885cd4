#include "game/scene/club/ClubPeople.h"

#include "engine/animation/Animator.h"
#include "engine/animation/NameHash.h"
#include "engine/runtime/SceneObject.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/characters/BaseCharacter.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterEquipment.h"

namespace Orvanne::Kestrune {

namespace {

struct Place
{
    Vector3 Position;
    /// Degrees.
    float Facing;
};

// Before the court, where the club's cameras look.
constexpr Place PlayersPlace{{0.5f, 0.0f, -12.2f}, 168.0f};
constexpr Place CoachsPlace{{0.2f, 0.0f, -9.05f}, 172.0f};

void Stand(const char* name, std::shared_ptr<PlayerData> person, const Place& place, const char* stance, bool hasRacket)
{
    SceneObject& object = SceneObject::Create(std::string(name) + " Body");
    auto& animator = object.Add<Animator>([&](Animator& made) {
        made.SetFigure(person->Gender() == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
        made.SetController(AthleteAnimations::Controller());
    });
    SceneObject& self = SceneObject::Create(name);
    auto& character = self.Add<BaseCharacter>();
    if (hasRacket) {
        self.Add<CharacterEquipment>();
    }
    character.SetBody(object.Add<CharacterBody>());
    character.Init(std::move(person), PlayerCourtSides::None);
    character.SetBodyAsync(character.Look());
    object.Transform().SetPosition(place.Position);
    object.Transform().SetRotation(Quaternion::AngleAxis(place.Facing, Vector3::Up()));
    constexpr float relaxed = 3.0f; // among the ready stances
    animator.SetFloat("ready", relaxed);
    animator.Play(NameHash(stance));
}

} // namespace

void ClubPeople::Show(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> coach)
{
    ShowPlayer(std::move(player));
    Stand("Coach", std::move(coach), CoachsPlace, "Relaxed_4", false);
}

void ClubPeople::ShowPlayer(std::shared_ptr<PlayerData> player)
{
    if (SceneObject* former = SceneObject::Find("Player Body")) {
        former->Destroy();
    }
    Stand("Player", std::move(player), PlayersPlace, "Ready", true);
}

} // namespace Orvanne::Kestrune
