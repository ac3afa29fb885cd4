#include "game/tutorial/lessons/LessonObjective.h"

#include "game/localization/LocalizationManager.h"
#include "game/match/characters/CharacterGameBehaviour.h"

namespace Orvanne::Kestrune {

LessonObjective::LessonObjective(int times, std::string_view key) : MatchObjective(times, LocalizationManager::Text(key))
{
}

void LessonObjective::Try(bool isGood)
{
    if (isGood || _failures >= Patience) {
        _failures = isGood ? 0 : _failures;
        IncValue();
    } else {
        ++_failures;
        OnTryFailed();
    }
}

void BaseSwipeShotObjective::OnStart()
{
    _hits = CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& hit) {
        if (IsBottom(hit.ShotFromSide)) {
            Try(IsShoMeetObjectiveConditions(hit));
        }
    });
}

ShotToTargetAreaObjective::ShotToTargetAreaObjective(int times, const Area& target)
    : BaseSwipeShotObjective(times, "objective.shottotargetarea.description.format"), _target(target)
{
}

bool ShotToTargetAreaObjective::IsShoMeetObjectiveConditions(const HitBallEventArgs& hit) const
{
    return _target.IsContainsInAreaBox(hit.TargetPos, 0.0f);
}

} // namespace Orvanne::Kestrune
