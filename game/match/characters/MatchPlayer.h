/*
 * Lets the match rules question and direct a character through IMatchPlayer without knowing the
 * parts it is made of. The const methods read the character's present state; the others change it
 * or start an action. The object reaches its character through CharacterComponent and adds no
 * fields.
 */
#pragma once

#include "game/match/characters/CharacterComponent.h"
#include "game/match/rules/IMatchPlayer.h"

namespace Orvanne::Kestrune {

/// The character as the judge sees it.
class MatchPlayer final : public CharacterComponent, public IMatchPlayer
{
public:
    PlayerData* Profile() const override;
    Vector3 Position() const override;
    GameStates GameState() const override;
    bool IsMoving() const override;
    // A plain pointer that keeps nothing alive: check it for null and don't store it.
    const ShotPoint* NextShotPoint() const override;
    const ShotPoint* ExecutedShotPoint() const override;
    bool HasGivenUpBall() const override;
    bool HasLetBallPass() const override;
    bool IsRemote() const override;
    void DescribeHit(BallHitStatisticsData& hit) const override;
    CommanderTypes CommanderType() const override;

    float Stamina() const override;
    void SetStamina(float stamina) override;
    bool IsNeverMiss() const override;
    void SetIsNeverMiss(bool isNeverMiss) override;

    void PlaceAt(Vector3 position) override;
    void WalkTo(Vector3 position) override;
    void SetServeMode(bool isMyServe) override;
    void PrepareServeGame() override;
    void SetIsTakingCommands(bool isTaking) override;

    void SetFreeHits(bool isOn) override;
    void SetCommander(CommanderTypes type, AgentRole agentRole) override;
    void SeedAgent(int32_t seed) override;
    void StartTraining() override;
    void StopServing() override;
    // Leaves boosts and never-miss entries as they are; OnMatchEnd is what clears those.
    void ResetModifiers() override;
    void OnMatchEnd() override;

    void Enabled() override;

private:
    void OnCourtTouching();
    // Shared by StartTraining, ResetModifiers and OnMatchEnd.
    void MeetBallsByHimself();
};

} // namespace Orvanne::Kestrune
