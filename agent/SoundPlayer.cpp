#include "agent/SoundPlayer.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Learning {

namespace {

constexpr float HalfWidth = 4.11f;
constexpr float HalfLength = 11.89f;
constexpr float ServiceLine = 6.4f;

/// From the right, so into the box on the left: wide, or down the middle.
Action Serve(bool isSecond, Chance& chance)
{
    float fromSide = isSecond ? chance.Range(1.2f, 2.0f) : chance.Range(0.3f, 1.2f);
    float fromLine = isSecond ? 1.2f : chance.Range(0.2f, 0.7f);
    Action serve;
    serve.isShot = true;
    serve.shot = ShotKind::Serve;
    serve.target = {chance.IsLikely(0.5f) ? fromSide - HalfWidth : -fromSide, ServiceLine - fromLine};
    serve.from = {0.9f, -HalfLength - 0.2f};
    serve.power = 1.0f;
    serve.timing = isSecond ? Action::Late : Action::Perfect;
    serve.precision = isSecond ? 0.9f : 0.4f;
    serve.isSecondServe = isSecond;
    return serve;
}

/// Deep to one side, mostly the open one; past an opponent at the net, or over him.
Action Shot(const Frame& frame, Chance& chance)
{
    constexpr float netRange = 8.5f;
    constexpr float farOut = 1.5f; // behind the baseline, who hits from there is glad to get the ball back
    bool isPassing = frame.opponent.position.z < netRange;
    bool isFarOut = frame.own.position.z < -HalfLength - farOut;
    float open = frame.opponent.position.x > 0.0f ? -1.0f : 1.0f;
    Action shot;
    shot.isShot = true;
    shot.timing = chance.IsLikely(0.85f) ? Action::Perfect : Action::Good;
    if (isPassing && chance.IsLikely(0.3f)) {
        shot.shot = ShotKind::Lob;
        shot.target = {open * chance.Range(0.0f, 2.5f), HalfLength - chance.Range(1.2f, 2.2f)};
        return shot;
    }
    if (chance.IsLikely(0.1f)) {
        shot.target = {open * 2.0f, -5.0f}; // into the net, as often as others
        shot.timing = Action::Untimed;
        return shot;
    }
    float side = chance.IsLikely(0.75f) ? open : -open;
    float fromSide = isPassing  ? chance.Range(0.4f, 0.9f)
                     : isFarOut ? chance.Range(1.2f, 2.5f)
                                : chance.Range(0.5f, 1.3f);
    shot.target = {side * (HalfWidth - fromSide), HalfLength - chance.Range(1.0f, isPassing ? 5.0f : 3.5f)};
    return shot;
}

/// To where the answers to his own shot come from both sides alike.
Action Recover(const Frame& frame)
{
    constexpr float soon = 15.0f; // steps: the swing has to end first
    Action move;
    move.target = {frame.own.position.x * 0.5f - frame.own.stroke.target.x * 0.15f, -HalfLength - 0.7f};
    move.delays[0] = static_cast<uint8_t>(soon);
    return move;
}

Action AwaitServe(bool isBeingServed)
{
    Action move;
    move.target = {3.9f, -HalfLength - 1.2f};
    move.isAtOpponentsServe = isBeingServed;
    return move;
}

} // namespace

Action PlaySoundly(const Frame& frame, const Situation& situation, Chance& chance)
{
    Moment moment = situation.moment;
    return IsServe(moment)              ? Serve(moment == Moment::SecondServe, chance)
           : IsHit(moment)              ? Shot(frame, chance)
           : moment == Moment::Recovery ? Recover(frame)
                                        : AwaitServe(moment == Moment::ReceptionAtServe);
}

} // namespace Orvanne::Learning
