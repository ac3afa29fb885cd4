#include "game/scene/club/ClubViewActivity.h"

#include "engine/math/Random.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

using Court = CourtAreas;

// In the order of the enumeration.
const std::vector<ClubViewActivity>& All()
{
    using enum ClubViewActivities;
    static const std::vector<ClubViewActivity> all{
        {WarmUp,
         {&Court::ServeTrainingPoint_Bottom_Right, {"Stretch_1", "Stretch_2"}, false},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_1", "Talk_2", "Talk_3"}}},
        {BaseLineTalk,
         {&Court::ServeTrainingPoint_Bottom_Middle, {"Talk_2", "Talk_1", "Relaxed_4"}},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_1", "Talk_3", "ShotExplaining"}}},
        {ServeTraining,
         {&Court::ServeSimulationTrainingPoint_Bottom_Right, {"ServePreparationBallBounce", "Talk_2"}},
         {&Court::ServeTrainingPoint_Bottom_Left, {"ServeExplaining", "Talk_2", "Talk_3"}}},
        {ShotTraining,
         {&Court::ServeTrainingPoint_Bottom_Middle, {"ShotTraining", "Talk_2"}},
         {&Court::ServeTrainingPoint_Bottom_Left, {"ShotExplaining", "Talk_1", "Talk_3"}}},
    };
    return all;
}

} // namespace

const ClubViewActivity& ClubViewActivity::Of(ClubViewActivities type)
{
    return All()[static_cast<size_t>(type)];
}

const ClubViewActivity& ClubViewActivity::Choose()
{
    using enum ClubViewActivities;
    switch (CharactersManager::LastUpgradedSkillCategory()) {
    case SkillCategory::Serve:
        return Of(ServeTraining);
    case SkillCategory::Shot:
        return Of(ShotTraining);
    case SkillCategory::Stamina:
        return Of(WarmUp);
    case SkillCategory::Empty:
        break;
    }
    bool isTalking = UniformRandom::Shared().Range(0, 2) == 0 || !IMatchSession::Current().IsTutorialComplete();
    return Of(isTalking ? BaseLineTalk : ShotTraining);
}

} // namespace Orvanne::Kestrune
