#include "game/match/characters/CharactersManager.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneDocument.h"
#include "game/data/GameData.h"
#include "game/data/PlayerData.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharactersManager> sceneType;

Character& CreateCharacter(std::string name, std::shared_ptr<PlayerData> playerData, PlayerCourtSides side)
{
    SceneObject& body = SceneObject::Create(name + " Body");
    body.Add<Animator>([&](Animator& animator) {
        animator.SetFigure(playerData->Gender() == Gender::Female ? Skeleton::Woman() : Skeleton::Man());
        animator.SetController(AthleteAnimations::Controller());
    });
    SceneObject& object = SceneDocument::Create("match/character.json");
    object.SetName(std::move(name));
    CharactersManager::Assembling_E.Invoke(object, side);
    Character& character = *object.Get<Character>();
    character.SetBody(body.Add<CharacterBody>());
    character.Init(std::move(playerData), IsTop(side), side);
    object.SetActive(true);
    return character;
}

void PlaceOnCourt(Character& character, Vector3 position)
{
    AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
    movement.SetGlobalAnimationState(CharacterMotion::GlobalAnimationStates::GameLocomotion);
    movement.StopAndSetPosition(position, true);
}

} // namespace

void CharactersManager::CreateCharacters(std::shared_ptr<PlayerData> player, std::shared_ptr<PlayerData> opponent)
{
    Reset();
    _playerCharacter = CreateCharacter("Player", std::move(player), PlayerCourtSides::BottomPlayer);
    _opponentCharacter = CreateCharacter("Opponent", std::move(opponent), PlayerCourtSides::TopPlayer);
    SetCourtState();
}

void CharactersManager::SetCourtState()
{
    const CourtAreas& court = *CourtAreas::Current();
    PlaceOnCourt(*_playerCharacter, court.BottomSideStartPointRight.Position());
    PlaceOnCourt(*_opponentCharacter, court.TopSideStartPointLeft.Position());
}

void CharactersManager::Reset()
{
    for (Ref<Character>* character : {&_playerCharacter, &_opponentCharacter}) {
        if (*character) {
            (*character)->DestoryCharacter();
        }
    }
}

std::shared_ptr<PlayerData> CharactersManager::CreateCoachData(const PlayerData& player)
{
    auto coach = std::make_shared<PlayerData>(player);
    coach->PlayerCharacterParams.Flag = nullptr;
    auto change = [&](SkillPointType type, auto&& changed) {
        const UserParametrInfo& skill = *coach->Skills.GetCard(type).Card;
        coach->Skills.SetPhysicalValue(type,
                                       std::min(changed(coach->Skills.GetPhysicalValue(type)), skill.MaxPhysicalValue));
    };
    change(SkillPointType::Precision, [](float precision) { return std::max(precision * 1.3f, 5.0f); });
    change(SkillPointType::Speed, [](float speed) { return std::max(speed - 0.5f, 1.0f); });
    coach->RecalculateSkills();
    return coach;
}

} // namespace Orvanne::Kestrune
