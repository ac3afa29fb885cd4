#pragma once

#include "engine/data/EnumNames.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "tools/simulation/BallChase.h"

#include <cstdio>

namespace Orvanne::Kestrune {

/// Tells a match as text: who hits what, from where to where, how the other goes for it, and how each point ends.
/// Places are x and z in metres, the net at z 0.
class RallyFollower
{
public:
    RallyFollower()
    {
        std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ); // reports of the game stand where they belong
        Follow(Judge::NewServeStarted, [this](const NewServeEventArgs& args) {
            Line("--", "%s serves%s at %s", Name(args.ServeSide), Grid::JDG()->IsSecondServeNow() ? " again" : "",
                 args.Score.ToString().c_str());
        });
        Follow(CharacterGameBehaviour::HitBall_E, [this](HitBallEventArgs& args) { OnHit(args); });
        Follow(CharacterAutoAdjustment::AutoAdjustment_E,
               [this](const AutoAdjustmentEventArgs& args) { OnPlan(args); });
        Follow(CharacterGameBehaviour::BallMissed,
               [this](Ball&) { Line("  ", "the ball is there, but no shot was planned"); });
        Follow(BallMotion::BallOnGround_E, [this](const BallOnGroundEventArgs& args) {
            if (!Grid::JDG()->IsServeWaitAfterScore()) {
                Line("  ", "bounce at %.1f %.1f", args.Position.x, args.Position.z);
            }
        });
        Follow(BallMotion::BallOnNetCollision_E,
               [this](const auto& args) { Line("  ", "net at height %.2f", args.Position.y); });
        Follow(Judge::GoalScored, [this](const GoalEventArgs& args) {
            Line("=>", "%s: %s, %s", IsNone(args.GoalOfPlayer) ? "fault" : Name(args.GoalOfPlayer),
                 EnumName(args.GoalReason).c_str(), args.Score.ToString().c_str());
        });
    }

private:
    static bool IsNone(PlayerCourtSides side) { return side == PlayerCourtSides::None; }
    static const char* Name(PlayerCourtSides side) { return IsBottom(side) ? "Bottom" : "Top"; }

    template <class... Args, class Handler>
    void Follow(AnyEvent<Args...>& event, Handler handler)
    {
        _subscriptions.push_back(event.Add(std::move(handler)));
    }

    template <class... Args>
    static void Line(const char* mark, const char* format, Args... args)
    {
        std::printf("%8.2f %s ", Time::FixedNow(), mark);
        std::printf(format, args...);
        std::putchar('\n');
    }

    void OnHit(const HitBallEventArgs& args)
    {
        const HitInfo& hit = *args.HitInfo;
        const Character& hitter = *Grid::JDG()->GetCharacter(args.ShotFromSide);
        Vector3 feet = hitter.RootTransform().Position();
        Vector3 racket = hitter.RacketCenter() - hit.StartPos; // the pose does the rest in height
        Line("->",
             "%s: %s %s, %s, ball %.1f %.1f height %.2f, feet %.1f %.1f, racket %.2f off; to %.1f %.1f aimed %.1f %.1f "
             "circle %.1f; %.0f km/h",
             Name(args.ShotFromSide), EnumName(args.ShotHandType).c_str(), EnumName(args.ShotType).c_str(),
             EnumName(hitter.AnimatedMovementSystem().CurrentMovementState()).c_str(), args.StartPos.x, args.StartPos.z,
             args.StartPos.y, feet.x, feet.z, std::hypot(racket.x, racket.z), args.TargetPos.x, args.TargetPos.z,
             hit.ShotCirclePosition.x, hit.ShotCirclePosition.z, hit.ShotCircleRadius,
             Grid::BM()->CurrentBall()->GeometricInfo().velocity.Length() * 3.6f);
    }

    void OnPlan(const AutoAdjustmentEventArgs& args)
    {
        const AdjustmentParametrs& plan = *args.AdjustmentParametrs;
        const AdjustmentPoint& point = *plan.AdjustmentPoint;
        if (!point.IsReachableForHit()) {
            const Ball& ball = *Grid::BM()->CurrentBall();
            Vector3 feet = Grid::JDG()->GetCharacter(args.CourtSide)->RootTransform().Position();
            Line("  ", "%s at %.1f %.1f lets the ball go%s; a straight run has %.2f s to spare (%s)",
                 Name(args.CourtSide), feet.x, feet.z, ball.IsBallFlyingOutOrHittingNet() ? " out" : "",
                 BallChase::TimeToSpare(args), EnumName(point.PointType).c_str());
            if (BallChase::TimeToSpare(args) > 0.5f && !ball.IsBallFlyingOutOrHittingNet()) {
                TellWhatWasTried(args);
            }
            return;
        }
        Line("  ", "%s goes for %s at %.1f %.1f in %.2f s, to spare %.2f s: %s, %s", Name(args.CourtSide),
             EnumName(point.AdjustmentShotType).c_str(), point.BallReturnPos.x, point.BallReturnPos.z,
             point.BallTimeToReachReturnPoint, point.ExtraTime, EnumName(point.TimeSpanType).c_str(),
             EnumName(point.PointType).c_str());
    }

    void TellWhatWasTried(const AutoAdjustmentEventArgs& args)
    {
        for (const auto& tried : args.AdjustmentSituation.AdjustmentPoints) {
            Line("  ", "    %s: %s at %.1f %.1f height %.2f from %.1f %.1f, to spare %.2f s%s%s",
                 EnumName(tried->PointType).c_str(), EnumName(tried->AdjustmentShotType).c_str(),
                 tried->BallReturnPos.x, tried->BallReturnPos.z, tried->BallReturnPos.y, tried->CharacterPos.x,
                 tried->CharacterPos.z, tried->ExtraTime, tried->IsReachableByHeight ? "" : ", too high or low",
                 tried->IsReachableByBounce ? "" : ", too late");
        }
    }

    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
