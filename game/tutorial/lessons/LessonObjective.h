#pragma once

#include "game/match/ball/Area.h"
#include "game/match/rules/MatchObjective.h"

namespace Orvanne::Kestrune {

struct HitBallEventArgs;

/// The task of a lesson: so many good tries. Who has failed five times in a row is asked for no more than trying: nobody sits in a
/// lesson for ever.
class LessonObjective : public MatchObjective
{
public:
    /// Since the last good one.
    int Failures() const { return _failures; }
    static constexpr int Patience = 5;

protected:
    /// `key`: of what he is to do.
    LessonObjective(int times, std::string_view key);
    void Try(bool isGood);

private:
    int _failures = 0;
};

/// Each shot of the player is a try.
class BaseSwipeShotObjective : public LessonObjective
{
protected:
    using LessonObjective::LessonObjective;
    virtual bool IsShoMeetObjectiveConditions(const HitBallEventArgs& hit) const = 0;

    void OnStart() override;
    void OnFinalize() override { _hits.End(); }

private:
    Subscription _hits;
};

/// Into an area that may move meanwhile.
class ShotToTargetAreaObjective final : public BaseSwipeShotObjective
{
public:
    ShotToTargetAreaObjective(int times, const Area& target);

private:
    bool IsShoMeetObjectiveConditions(const HitBallEventArgs& hit) const override;

    const Area& _target;
};

} // namespace Orvanne::Kestrune
