/*
 * Builds a world with two characters and starts a match in the constructor; after that the caller
 * moves it on by hand. Serving, returning and waiting for a hit all let time pass through `Steps`.
 * The characters, the judge and the ball are looked up through `Grid` on each call and are not
 * owned here. `Serve` comes first and brings the ball into flight; `Return` and `MeetBall` need
 * such a flight to work from.
 */
#pragma once

#include "engine/runtime/Loop.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/MatchWorld.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

/// A whole match without a picture: court, ball, judge and two characters, who are commanded from outside. Only when
/// told so do they run to the ball by themselves.
class StagedMatch
{
public:
    explicit StagedMatch(int32_t seed = 1, MatchTypes type = MatchTypes::Friendly, bool isRunningToBall = false)
    {
        MatchWorld::Create();
        // Has to stand before `CreateCharacters`, so that both characters get their commander
        // while they are assembled; being local, it ends with the constructor.
        Subscription commanders = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<Commander>(); });
        Grid::CHM()->CreateCharacters(std::make_shared<PlayerData>(), std::make_shared<PlayerData>());
        for (Character* character : {&Player(), &Opponent()}) {
            character->SetCommander(CommanderTypes::Human);
            character->Object().Get<CharacterAutoAdjustment>()->SetEnabled(isRunningToBall);
        }

        auto match = std::make_shared<MatchInfo>();
        match->Type = type;
        match->RngSeed = seed;
        match->PlayerData = std::make_shared<PlayerData>();
        match->OpponentData = std::make_shared<PlayerData>();
        Judge().InitializeMatch(match);
        Judge().StartMatch(match, &Player(), &Opponent());
    }

    Character& Player() const { return *Grid::CHM()->PlayerCharacter(); }
    Character& Opponent() const { return *Grid::CHM()->OpponentCharacter(); }
    Character& On(PlayerCourtSides side) const { return IsBottom(side) ? Player() : Opponent(); }
    // The return type is qualified because inside this class `Judge` names the method.
    Kestrune::Judge& Judge() const { return *Grid::JDG(); }
    Ball* TheBall() const { return Grid::BM()->CurrentBall(); }

    /// Each in a frame of its own.
    void Steps(int count)
    {
        for (int i = 0; i < count; ++i) {
            // Divides by the time scale so that a frame moves the match on by one fixed step even
            // in slow motion: at a scale of 0.5, a step of 0.02 s needs a frame of 0.04 s. The
            // scale must not be zero.
            Loop::Frame(static_cast<double>(Time::FixedDeltaTime()) / Time::TimeScale());
        }
    }

    /// Until the ball is struck. The local player tosses, and swipes so many steps later.
    PlayerCourtSides Serve(int stepsUntilSwipe = 40)
    {
        PlayerCourtSides server = Judge().ServeSide();
        Vector3 target = Judge().GetServeShotPosition(server);
        if (IsBottom(server)) {
            ServeGame::Instance()->OnInitialInput(target, ShotInputType::Tap);
            Steps(stepsUntilSwipe);
            ServeGame::Instance()->OnInitialInput(target, ShotInputType::Swipe);
        } else {
            // For the top player there is no toss and swipe to time; his hit is ordered directly,
            // with perfect timing.
            On(server).GameBehaviour().ServeHit(1.0f, 1.0f, target, TimingState::Perfect, ShotInputType::Auto);
        }
        StepsUntilHit();
        return server;
    }

    /// He returns the ball that is coming, towards a place in the other half.
    void Return(PlayerCourtSides side, Vector3 target)
    {
        MeetBall(side);
        On(side).GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(target, ShotTypes::None));
        StepsUntilHit();
    }

    /// False when nobody hits within four seconds.
    bool StepsUntilHit()
    {
        bool isHit = false;
        // Listens only from here on, so a hit struck before the call does not count.
        Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs&) { isHit = true; });
        for (int i = 0; i < 200 && !isHit; ++i) {
            Steps(1);
        }
        return isHit;
    }

    /// Puts the player on that side where he can hit the ball, so many seconds after its bounce.
    AdjustmentParametrs& MeetBall(PlayerCourtSides side, float afterBounce = 0.4f)
    {
        // A copy is flown ahead to find the place and time, while the real ball stays where it is.
        V2_PhysicsBallMotionModelStrikeParams flight = *TheBall()->Parametrs();
        float time = 0.0f;
        // `left` is infinite until the ball bounces, so a bounce must still lie ahead; it then
        // becomes `afterBounce`. With 0.4 s and steps of 0.02 s about 20 steps remain, counting
        // that of the bounce itself. `time` sums the whole flight from now.
        for (float left = std::numeric_limits<float>::infinity(); left > 0.0f; time += Time::FixedDeltaTime()) {
            if (flight.Advance(Time::FixedDeltaTime())) {
                flight.Bounce();
                left = afterBounce;
            }
            left -= Time::FixedDeltaTime();
        }
        auto point = std::make_shared<AdjustmentPoint>();
        point->BallReturnPos = flight.State().position;
        point->BallTimeToReachReturnPoint = point->BallTimeToReachReturnPoint_Pure = time;
        point->AdjustmentShotType = AdjustmentShotTypes::Topspin;
        point->HandType = ShotHandTypes::Forehand;
        point->IsReachableByBounce = point->IsReachableByHeight = true;
        auto plan = std::make_shared<AdjustmentParametrs>();
        plan->AdjustmentPoint = point;
        plan->BallPosAtReturnPoint = point->BallReturnPos;
        plan->AdvancedShotPowerModifier = 1.0f;
        TheBall()->InitWithAutoadjustment(plan);
        // He stands 0.7 m from the ball along x, and on the ground: a ball at (1, 0.9, -11) puts
        // him at (1.7, 0, -11).
        Vector3 place = point->BallReturnPos + Vector3{0.7f, 0.0f, 0.0f};
        On(side).AnimatedMovementSystem().StopAndSetPosition({place.x, 0.0f, place.z}, true);
        // The reference holds no share in the plan, so use it at once and do not store it.
        return *plan;
    }

private:
    /// Does nothing by itself.
    class Commander final : public CharacterCommander
    {
        CommanderTypes CommanderType() const override { return CommanderTypes::Human; }
    };
};

} // namespace Orvanne::Kestrune
