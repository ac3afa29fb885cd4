#pragma once

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

/// A character with its real animations and without a match around it: it moves as it is told, but plays no ball by
/// itself.
inline AnimatedMovementSystem& MakeTestAthlete(PlayerCourtSides side, float speed = 6.0f)
{
    if (!Grid::FixedStepRoutinesHandler()) {
        Grid::Install(SceneObject::Create("Match").Add<FixedStepRoutinesHandler>());
    }
    SceneObject& bodyObject = SceneObject::Create("Body");
    bodyObject.Add<Animator>().SetController(AthleteAnimations::Controller());
    CharacterBody& body = bodyObject.Add<CharacterBody>();

    SceneObject& object = SceneObject::Create("Athlete");
    object.SetActive(false);
    Character& character = object.Add<Character>();
    object.Add<CharacterGameBehaviour>().SetEnabled(false);
    object.Add<AnimatedMovementSystem>();
    auto player = std::make_shared<PlayerData>();
    player->FinalSkills.SetPhysicalValue(SkillPointType::Speed, speed);
    character.Init(player, false, side);
    character.SetBody(body);
    object.SetActive(true);

    AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
    movement.StopAndSetPosition({0.0f, 0.0f, IsTop(side) ? 12.0f : -12.0f}, true);
    character.GameBehaviour().ForceGameState(GameStates::RecoveryMovement);
    return movement;
}

} // namespace Orvanne::Kestrune
