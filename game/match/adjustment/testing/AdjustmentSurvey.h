/*
 * Plays random shots at a character in a staged match and records how each is answered. The state
 * of the first serve is caught while the match is being built, and Receive goes back to it before
 * every shot. It then places the receiver, strikes the ball through the same events that a real
 * hit raises, notes the plan that the receiver's adjustment announces, and steps the match until
 * the ball is hit or the rally is over. The random generator runs on from call to call, so an
 * answer depends on the seed and on the calls before it.
 */
#pragma once

#include "engine/data/Format.h"
#include "game/match/adjustment/MeetingPointCalculator.h"
#include "game/match/ball/testing/SampleHits.h"
#include "game/match/testing/StagedMatch.h"

#include <map>

namespace Orvanne::Kestrune {

/// How a character answers all kinds of shots from all over the court: what it chooses, whether it gets there, and whether
/// the racket meets the ball.
class AdjustmentSurvey
{
public:
    // Fields keep these defaults when the receiver announces no plan, so a Shot of None can mean
    // that nothing was chosen.
    struct Answer
    {
        ShotTypes Incoming = ShotTypes::None;
        PlayerCourtSides Side = PlayerCourtSides::None;
        AdjustmentShotTypes Shot = AdjustmentShotTypes::None;
        ShotHandTypes Hand = ShotHandTypes::None;
        AdjustmentSubType Place = AdjustmentSubType::None;
        Vector3 Ball;
        Vector3 Character;
        float ExtraTime = 0.0f;
        bool IsOut = false;
        bool IsReachable = false;
        /// Not found, though there was a place in reach.
        bool IsOverlooked = false;
        bool IsHit = false;
        /// From the middle of the strings to the ball.
        Vector3 RacketMiss;
    };

    AdjustmentSurvey(int32_t seed, int skillLevel) : _match(seed), _random(seed)
    {
        // Ends the capture once the match is built, so that later serves can't overwrite the saved
        // start.
        _firstServe.End();
        for (Character* character : {&_match.Player(), &_match.Opponent()}) {
            // None serves as the end of the range: every skill value below it gets the same level.
            for (int type = 0; type < static_cast<int>(SkillPointType::None); ++type) {
                character->PlayerData().FinalSkills.SetSkillValue(static_cast<SkillPointType>(type), skillLevel);
            }
        }
    }

    Answer Receive()
    {
        Answer answer;
        answer.Side = _random.Range(0, 2) == 0 ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        answer.Incoming = PlayedShotTypes[_random.Range(0, static_cast<int>(std::size(PlayedShotTypes)))];
        Character& receiver = _match.On(answer.Side);
        auto& adjustment = *receiver.Object().Get<CharacterAutoAdjustment>();

        _match.Judge().NewServeMatch(_start.BeforeNewServeJudgeState, _start.BeforeNewServeCharactersState);
        _match.Steps(2);
        adjustment.SetEnabled(true);
        float side = IsBottom(answer.Side) ? -1.0f : 1.0f;
        bool isServe = answer.Incoming == ShotTypes::Serve;
        // One in four shots other than serves finds the receiver near the net. For a serve no
        // number is drawn here, so the draws after it shift.
        bool isAtNet = !isServe && _random.Range(0, 4) == 0;
        // Braces evaluate from left to right, so x is drawn before z and a seed gives the same
        // places again. The bottom side has negative z: a baseline place lies between -13 and -11.
        Vector3 place{_random.Range(-2.5f, 2.5f), 0.0f, side * (isAtNet ? _random.Range(2.5f, 6.0f) : _random.Range(11.0f, 13.0f))};
        receiver.AnimatedMovementSystem().StopAndSetPosition(place, true);
        receiver.GameBehaviour().SetServeMode(false);

        AutoAdjustmentEventArgs plan;
        // Subscribed before the strike so that an early plan isn't missed. Later plans replace
        // this one, and Watch sees them, while the answer keeps what was planned within the first
        // three steps.
        Subscription plans = CharacterAutoAdjustment::AutoAdjustment_E.Add([&](const AutoAdjustmentEventArgs& args) { plan = args; });
        Strike(answer.Incoming, Invert(answer.Side));
        _match.Steps(3);
        if (plan.AdjustmentParametrs) {
            Describe(answer, plan);
        }
        // Counts only a stroke from the receiver's side that isn't a serve, and keeps it once it
        // is seen.
        Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) { answer.IsHit |= args.ShotFromSide == answer.Side && !args.IsServeHit; });
        // Gives up after 250 steps, or sooner when the ball is gone or the judge waits after a
        // score.
        for (int i = 0; i < 250 && !answer.IsHit && _match.TheBall() && !_match.Judge().IsServeWaitAfterScore(); ++i) {
            _match.Steps(1);
            if (Watch) {
                Watch(receiver, plan);
            }
        }
        if (answer.IsHit) {
            // Read right after the step of the hit, and measured against the place where the plan
            // expected the ball, not where the ball is now.
            answer.RacketMiss = receiver.RacketCenter() - answer.Ball;
        }
        adjustment.SetEnabled(false);
        return answer;
    }

    StagedMatch& Match() { return _match; }
    /// Called with every step of a flight.
    std::function<void(Character&, const AutoAdjustmentEventArgs&)> Watch;

private:
    void Strike(ShotTypes type, PlayerCourtSides side)
    {
        auto hit = std::make_shared<HitInfo>(SampleHit(type, _random, Grid::BM()->Model().Parameters()));
        // The samples are struck from the bottom side. For the top they are turned half round the
        // vertical axis, so (1, 1, -12) becomes (-1, 1, 12); the velocity has to turn with the
        // positions.
        if (IsTop(side)) {
            auto turn = [](Vector3& v) { v = {-v.x, v.y, -v.z}; };
            turn(hit->StartPos);
            turn(hit->TargetPos);
            turn(hit->OriginalTargetPosition);
            turn(hit->ShotCirclePosition);
            turn(hit->LastGeometricBallInfo.velocity);
            hit->ShotFromCourtSide = side;
        }
        hit->Character = _match.On(side);
        bool isServe = type == ShotTypes::Serve;
        if (!isServe) {
            // The receiver has served before.
            Tell(std::make_shared<HitInfo>(*hit), Invert(side), true);
        }
        Tell(hit, side, isServe);
        // The receiver's own next shot is aimed at the striker's half, 6 to 10 from the net.
        Vector3 target{_random.Range(-3.0f, 3.0f), 0.0f, _random.Range(6.0f, 10.0f) * (IsTop(side) ? 1.0f : -1.0f)};
        _match.On(Invert(side)).GameBehaviour().SetNextHitPoint(std::make_shared<ShotPoint>(target, ShotTypes::None));
    }

    // Strikes the ball first and then raises PreHitBall_E before HitBall_E. It writes the side
    // into the hit it is given, which is why Strike passes a copy for the earlier serve.
    void Tell(std::shared_ptr<HitInfo> hit, PlayerCourtSides side, bool isServe)
    {
        hit->ShotFromCourtSide = side;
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
    }

    // Needs a plan with parameters, which Receive checks. The character's position is the one that
    // the plan was calculated from, not where the character ends up.
    void Describe(Answer& answer, const AutoAdjustmentEventArgs& plan)
    {
        const AdjustmentPoint& point = *plan.AdjustmentParametrs->AdjustmentPoint;
        answer.Shot = point.AdjustmentShotType;
        answer.Hand = point.HandType;
        answer.Place = point.PointType;
        answer.Ball = point.BallReturnPos;
        answer.Character = plan.AdjustmentCalculationArgs.CurrentCharacterPos_XZPlane;
        answer.ExtraTime = point.ExtraTime;
        answer.IsOut = plan.AdjustmentParametrs->IsMissingBall;
        answer.IsReachable = point.IsReachableForHit();
    }

    /// Every shot is played from there, so that the match never ends.
    NewServeEventArgs _start;
    // Must stay declared after _start and before _match: it has to be listening while the match is
    // built, as the constructor's body ends it straight away.
    Subscription _firstServe = Judge::NewServeStarted.Add([this](const NewServeEventArgs& args) { _start = args; });
    StagedMatch _match;
    UniformRandom _random;
};

} // namespace Orvanne::Kestrune
