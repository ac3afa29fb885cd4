#pragma once

#include "game/match/adjustment/MeetingPointCalculator.h"
#include "game/match/adjustment/ShotTypeSelector.h"
#include "game/match/ball/testing/SampleHits.h"
#include "game/match/testing/StagedMatch.h"

namespace Orvanne::Kestrune {

/// How characters answer all kinds of shots from all over the court: what they choose, whether they get there, and
/// whether the racket meets the ball.
class AdjustmentSurvey
{
public:
    struct Answer
    {
        ShotTypes Incoming = ShotTypes::None;
        PlayerCourtSides Side = PlayerCourtSides::None;
        Vector3 Start;
        AdjustmentPoint Point;
        bool IsPlanned = false;
        bool IsBeforeBounce = false;
        /// Given up, though there was a place in reach.
        bool IsOverlooked = false;
        bool IsHit = false;
        /// From the last of the ball's way to the middle of the strings, when it is hit.
        float RacketDistance = 0.0f;
    };

    AdjustmentSurvey(int32_t seed, int skillLevel) : _match(seed), _random(seed)
    {
        _firstServe.End();
        for (Character* character : {&_match.Player(), &_match.Opponent()}) {
            PlayerData& player = character->PlayerData();
            player.Level = player.LeagueLevel = skillLevel;
            for (int type = 0; type < static_cast<int>(SkillPointType::None); ++type) {
                player.Skills.SetSkillValue(static_cast<SkillPointType>(type), skillLevel);
            }
            player.RecalculateSkills();
        }
    }

    StagedMatch& Match() { return _match; }
    CharacterAutoAdjustment& Receiver() const { return *_match.On(_receiver).Object().Get<CharacterAutoAdjustment>(); }

    /// A new ball of a random kind for one of the two, who waits somewhere in his half.
    HitBallEventArgs Strike()
    {
        Receiver().SetEnabled(false);
        _receiver = _random.Range(0, 2) == 0 ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        ShotTypes type = PlayedShotTypes[_random.Range(0, static_cast<int>(std::size(PlayedShotTypes)))];
        bool isServe = type == ShotTypes::Serve;

        _match.Judge().InterruptTransition(0.0f);
        JudgeFrameFullScore start = _start.BeforeNewServeJudgeState;
        start.ServeSide = isServe ? Invert(_receiver) : _receiver;
        _match.Judge().NewServeMatch(start, _start.BeforeNewServeCharactersState);
        _match.Steps(2);

        Character& receiver = _match.On(_receiver);
        Receiver().SetEnabled(true);
        bool isAtNet = !isServe && _random.Range(0, 4) == 0;
        float depth = isAtNet ? _random.Range(2.5f, 6.0f) : _random.Range(11.0f, 13.0f);
        receiver.AnimatedMovementSystem().StopAndSetPosition(
            {_random.Range(-2.5f, 2.5f), 0.0f, IsBottom(_receiver) ? -depth : depth}, true);
        receiver.GameBehaviour().ForceGameState(isServe ? GameStates::PrepareReturnServe
                                                        : GameStates::PrepareReturnShot);

        auto hit = std::make_shared<HitInfo>(SampleHit(type, _random, Grid::BM()->Model().Parameters()));
        if (IsBottom(_receiver)) {
            for (Vector3* v : {&hit->StartPos, &hit->TargetPos, &hit->OriginalTargetPosition, &hit->ShotCirclePosition,
                               &hit->LastGeometricBallInfo.velocity}) {
                *v = {-v->x, v->y, -v->z};
            }
        }
        if (!isServe) {
            Tell(std::make_shared<HitInfo>(*hit), _receiver, true); // he has served before
        }
        HitBallEventArgs args = Tell(hit, Invert(_receiver), isServe);
        Vector3 target{_random.Range(-3.0f, 3.0f), 0.0f,
                       _random.Range(6.0f, 10.0f) * (IsBottom(_receiver) ? 1.0f : -1.0f)};
        receiver.GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(target, ShotTypes::None));
        return args;
    }

    /// The same, played until it is hit or the point is over.
    Answer Receive()
    {
        Answer answer;
        Subscription plans = CharacterAutoAdjustment::AutoAdjustment_E.Add([&](const AutoAdjustmentEventArgs& plan) {
            answer.Point = *plan.AdjustmentParametrs->AdjustmentPoint;
            answer.IsPlanned = answer.Point.IsReachableForHit();
            answer.IsBeforeBounce = !plan.AdjustmentParametrs->IsBallReturnPositionAfterbounce;
            answer.IsOverlooked = !answer.IsPlanned && IsAnyPlaceInReach(plan.AdjustmentCalculationArgs);
        });
        Subscription hits = CharacterGameBehaviour::HitBall_E.Add(
            [&](HitBallEventArgs& args) { answer.IsHit |= args.ShotFromSide == _receiver && !args.IsServeHit; });
        HitBallEventArgs hit = Strike();
        answer.Incoming = hit.ShotType;
        answer.Side = _receiver;
        answer.Start = _match.On(_receiver).RootTransform().Position();
        Vector3 ball;
        for (int i = 0; i < 250 && !answer.IsHit && _match.TheBall() && !_match.Judge().IsServeWaitAfterScore(); ++i) {
            ball = _match.TheBall()->Position();
            _match.Steps(1);
        }
        // The hit is told a moment before the ball is where it was to be met.
        Vector3 racket = _match.On(_receiver).RacketCenter();
        Vector3 way = answer.Point.BallReturnPos - ball;
        float part = way.SquaredLength() > 0.0f ? Clamp01(Dot(racket - ball, way) / way.SquaredLength()) : 0.0f;
        answer.RacketDistance = Distance(racket, ball + way * part);
        return answer;
    }

private:
    HitBallEventArgs Tell(std::shared_ptr<HitInfo> hit, PlayerCourtSides side, bool isServe)
    {
        hit->ShotFromCourtSide = side;
        hit->Character = _match.On(side);
        Grid::BM()->Strike(hit, true, true);
        HitBallEventArgs args;
        args.StartPos = hit->StartPos;
        args.TargetPos = hit->TargetPos;
        args.ShotFromSide = side;
        args.IsServeHit = isServe;
        args.ShotHandType = hit->HandType;
        args.ShotType = hit->ShotType;
        args.HitInfo = hit;
        CharacterGameBehaviour::PreHitBall_E.Invoke(args);
        CharacterGameBehaviour::HitBall_E.Invoke(args);
        return args;
    }

    /// Step by step along the whole flight, up to the second bounce.
    static bool IsAnyPlaceInReach(const AdjustmentCalculationArgs& args)
    {
        const V2_PhysicsBallMotionModelStrikeParams& flight = *Grid::BM()->CurrentBall()->Parametrs();
        ShotTypeSelector shots;
        MeetingPointCalculator points(args, flight, shots);
        V2_PhysicsBallMotionModelStrikeParams flying = flight;
        int bounces = 0;
        for (float time = Grid::BM()->CurrentBall()->InFlightTime(); bounces < 2; time += Time::FixedDeltaTime()) {
            Vector3 position = flying.State().position;
            bool isInCourt = AutoAdjustmentUtils::IsPositionOnCourtSide(args.CourtSide(), position) &&
                             std::fabs(position.z) < 15.35f;
            if (isInCourt &&
                points.CalcAdjustmentPoint({position, time, true, true}, AdjustmentSubType::None)->IsReachable()) {
                return true;
            }
            if (flying.Advance(Time::FixedDeltaTime())) {
                flying.Bounce();
                ++bounces;
            }
        }
        return false;
    }

    /// Every shot is played from there, so that the match never ends.
    NewServeEventArgs _start;
    Subscription _firstServe = Judge::NewServeStarted.Add([this](const NewServeEventArgs& args) { _start = args; });
    StagedMatch _match;
    UniformRandom _random;
    PlayerCourtSides _receiver = PlayerCourtSides::BottomPlayer;
};

} // namespace Orvanne::Kestrune
