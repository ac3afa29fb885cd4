#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedStepRoutinesHandler.h"

#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

/// Somebody to be judged, without a body.
class TestPlayer final : public Component, public IMatchPlayer
{
public:
    PlayerData Data;
    Vector3 Place;
    std::optional<Vector3> WalkTarget;
    GameStates State = GameStates::NotInGame;
    std::optional<ShotPoint> NextShot;
    std::optional<ShotPoint> ExecutedShot;
    CommanderTypes Commander = CommanderTypes::None;
    AgentRole Agent = AgentRole::Idle;
    float StaminaLeft = 100.0f;
    bool HasGivenUp = false;
    bool NeverMisses = false;
    bool IsServing = false;
    bool IsTakingCommands = false;
    int ServeGames = 0;

    PlayerData* Profile() const override { return const_cast<PlayerData*>(&Data); }
    CommanderTypes CommanderType() const override { return Commander; }
    Vector3 Position() const override { return Place; }
    GameStates GameState() const override { return State; }
    const ShotPoint* NextShotPoint() const override { return NextShot ? &*NextShot : nullptr; }
    const ShotPoint* ExecutedShotPoint() const override { return ExecutedShot ? &*ExecutedShot : nullptr; }
    bool HasGivenUpBall() const override { return HasGivenUp; }
    float Stamina() const override { return StaminaLeft; }
    void SetStamina(float stamina) override { StaminaLeft = stamina; }
    bool IsNeverMiss() const override { return NeverMisses; }
    void SetIsNeverMiss(bool isNeverMiss) override { NeverMisses = isNeverMiss; }
    void PlaceAt(Vector3 position) override { Place = position; }
    void WalkTo(Vector3 position) override { WalkTarget = position; }
    void SetServeMode(bool isMyServe) override { IsServing = isMyServe; }
    void PrepareServeGame() override { ++ServeGames; }
    void SetIsTakingCommands(bool isTaking) override { IsTakingCommands = isTaking; }
    void OnMatchEnd() override { NeverMisses = false; }
    void SetCommander(CommanderTypes type, AgentRole role) override
    {
        Commander = type;
        Agent = role;
    }
};

/// A judge on the authored court with two players. A test plays by telling what the ball does.
class JudgeTestMatch
{
public:
    JudgeTestMatch()
    {
        Grid::Install(Referee);
        Grid::Install(Balls);
        Grid::Install(Routines);
        Players[0] = &AddPlayer("Bottom");
        Players[1] = &AddPlayer("Top");
    }

    void Start(std::shared_ptr<MatchInfo> match)
    {
        Referee.InitializeMatch(match);
        Referee.StartMatch(std::move(match), Characters[0], Characters[1]);
    }
    void Start(MatchTypes type = MatchTypes::League)
    {
        auto match = std::make_shared<MatchInfo>();
        match->Type = type;
        Start(std::move(match));
    }

    TestPlayer& Player(PlayerCourtSides side) { return *Players[IsTop(side)]; }

    // The ball. It flies only when a test strikes it.

    void Hit(PlayerCourtSides side, ShotTypes type = ShotTypes::TopSpin, TimingState timing = TimingState::None)
    {
        auto info = std::make_shared<HitInfo>();
        info->ShotFromCourtSide = side;
        info->ShotType = type;
        info->ShotTiming = timing;
        info->StartPos = Player(side).Place;
        info->IsBallFlyingToTargetArea = true;
        Ball* ball = Balls.CurrentBall();
        (ball ? *ball : Balls.CreateBall(info->StartPos)).SetHitInfo(info);
        HitBallEventArgs args;
        args.ShotFromSide = side;
        args.ShotType = type;
        args.HitInfo = info;
        CharacterGameBehaviour::HitBall_E.Invoke(args);
    }
    void Ground(Vector3 position) { BallMotion::BallOnGround_E.Invoke({position, Referee.LastShotFromSide()}); }
    void Net() { BallMotion::BallOnNetCollision_E.Invoke({{}, Referee.LastShotFromSide()}); }
    void Out() { BallMotion::BallOutOfGame_E.Invoke({{}, Referee.LastShotFromSide()}); }

    /// In the middle of the box that this serve must land in.
    Vector3 ServiceBox() const { return Referee.GetTargetShotArea(Referee.ServeSide(), true).GetAreaBoxCenterPoint(); }
    /// A good serve, and one that is long.
    void Serve()
    {
        Hit(Referee.ServeSide(), ShotTypes::Serve);
        Ground(ServiceBox());
    }
    void Fault()
    {
        Hit(Referee.ServeSide(), ShotTypes::Serve);
        Vector3 box = ServiceBox();
        Ground({box.x, 0.0f, box.z * 2.5f});
    }
    /// A whole point; the next serve follows at once.
    void Play(PlayerCourtSides winner)
    {
        Serve();
        if (winner == Referee.ServeSide()) {
            Ground(ServiceBox() * 2.0f);
        } else {
            Hit(winner);
            Ground({0.0f, 0.0f, IsBottom(winner) ? 8.0f : -8.0f});
            Out();
        }
        GoOn();
    }
    void GoOn()
    {
        if (!Referee.IsMatchEndTransition()) {
            Referee.InterruptTransition(0.0f);
        }
    }

    TestWorld World;
    CourtAreas& Court = *SceneDocument::Create("courts/singles.json").Get<CourtAreas>();
    Judge& Referee = SceneObject::Create("Judge").Add<Judge>();
    BallMotion& Balls = SceneObject::Create("Balls").Add<BallMotion>();
    FixedStepRoutinesHandler& Routines = SceneObject::Create("Routines").Add<FixedStepRoutinesHandler>();
    Character* Characters[2] = {};
    TestPlayer* Players[2] = {};

private:
    TestPlayer& AddPlayer(const char* name)
    {
        SceneObject& object = SceneObject::Create(name);
        Characters[Players[0] ? 1 : 0] = &object.Add<Character>();
        TestPlayer& player = object.Add<TestPlayer>();
        player.Data.Name = player.Data.ID = name;
        return player;
    }
};

} // namespace Orvanne::Kestrune
