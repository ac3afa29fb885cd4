/*
 * Answers what the player and his coach are doing in the club. A fixed table holds for each
 * activity a place and a list of moves for both of them, and some rows also name a view. Of finds
 * a row by its enumerator. Choose settles on an enumerator from the skill upgraded last, then from
 * how new the player is, then by chance, and hands it to Of. Both return references into the one
 * shared table.
 */
#include "game/scene/club/ClubViewActivity.h"

#include "engine/math/Random.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

using Court = CourtAreas;

/// From the near baseline to the far one: who serves there shows his face, with the house behind him.
constexpr Vector3 BeyondNet{0.0f, 0.0f, 24.2f};

// In the order of the enumeration.
const std::vector<ClubViewActivity>& All()
{
    using enum ClubViewActivities;
    // Built on the first call and kept until the program ends, so the references that Of gives out
    // stay valid.
    static const std::vector<ClubViewActivity> all{
        {WarmUp,
         {&Court::ServeTrainingPoint_Bottom_Right, {"Stretch_1", "Stretch_2"}, false},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_1", "Talk_2", "Talk_3"}}},
        {BaseLineTalk,
         {&Court::ServeTrainingPoint_Bottom_Middle, {"Talk_2", "Talk_1", "Relaxed_4"}},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_1", "Talk_3", "ShotExplaining"}}},
        {AdspaceBanners,
         {&Court::ServeTrainingPoint_Bottom_Middle, {"Talk_1", "Relaxed_4"}, true, BeyondNet},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_3", "Talk_2"}, true, BeyondNet},
         "Far baseline"},
        {ServeTraining,
         {&Court::ServeSimulationTrainingPoint_Bottom_Right, {"ServePreparationBallBounce", "Talk_2"}, true, BeyondNet},
         {&Court::ServeTrainingPoint_Bottom_Left, {"ServeExplaining", "Talk_2", "Talk_3"}, true, BeyondNet},
         "Far baseline"},
        {ShotTraining,
         {&Court::ServeTrainingPoint_Bottom_Middle, {"ShotTraining", "Talk_2"}},
         {&Court::ServeTrainingPoint_Bottom_Left, {"ShotExplaining", "Talk_1", "Talk_3"}}},
        {LeagueBoardTalk,
         {&Court::LeagueBoardPoint_Right, {"Talk_1", "Relaxed_4"}, false},
         {&Court::LeagueBoardPoint_Left, {"Talk_3", "Talk_2"}, false},
         "Board"},
        {BothSitting,
         {&Court::BottomSideBanchPoint, {"Sitting", "BenchResting"}, false},
         {&Court::TopSideBanchPoint, {"BenchResting", "Sitting"}, false},
         "Benches"},
        {ServeSimulation,
         {&Court::ServeSimulationTrainingPoint_Bottom_Right, {"ServePreparationBallBounce"}, true, BeyondNet},
         {&Court::ServeTrainingPoint_Bottom_Left, {"Talk_1", "Talk_3"}, false, BeyondNet},
         "Far baseline"},
        {BenchAndBoard,
         {&Court::LeagueBoardPoint_LoockAtTheBoard, {"LeagueBoardWatching", "Relaxed_4"}, false},
         {&Court::BottomSideBanchPoint, {"BenchResting", "Sitting"}, false},
         "Board"},
        {PreLeagueScenario,
         {&Court::BottomSideStartPointRight, {"Relaxed_4", "Ready"}},
         {&Court::TopSideStartPointLeft, {"Ready", "Relaxed_4"}}},
        {MergePlayAnimationsTest, {&Court::BottomSideCenterPoint, {"Ready"}}, {&Court::TopSideCenterPoint, {"Ready"}}},
    };
    return all;
}

} // namespace

const ClubViewActivity& ClubViewActivity::Of(ClubViewActivities type)
{
    // The enumerator's value is the row number: LeagueBoardTalk is 5 and finds the sixth row. An
    // activity inserted in the enumeration needs its row at the same place here, or all those
    // after it show the wrong scene.
    return All()[static_cast<size_t>(type)];
}

const ClubViewActivity& ClubViewActivity::Choose()
{
    using enum ClubViewActivities;
    // An upgraded skill goes before everything else, even before the scene for a newcomer. Only
    // Empty leaves the switch and lets the rules below decide.
    switch (CharactersManager::LastUpgradedSkillCategory()) {
    case SkillCategory::Serve:
        // Range must leave out its upper bound: 0 or 1 comes back, an even chance for each of the
        // two. This is the one way Choose arrives at ServeSimulation.
        return Of(UniformRandom::Shared().Range(0, 2) == 0 ? ServeSimulation : ServeTraining);
    case SkillCategory::Shot:
        return Of(ShotTraining);
    case SkillCategory::Stamina:
        return Of(WarmUp);
    case SkillCategory::Empty:
        break;
    }
    // At home for the first time he is shown around: then all that there is stands in the picture.
    constexpr int firstMatches = 1;
    const IMatchSession& session = IMatchSession::Current();
    // With 0 or 1 matches played, or the tutorial still open, the answer is fixed; from the second
    // match on it is drawn from the list.
    if (!session.IsTutorialComplete() || session.PlayerExperience().MatchesPlayed <= firstMatches) {
        return Of(BaseLineTalk);
    }
    // Mostly they are on the court.
    static constexpr std::array often{BaseLineTalk, ShotTraining,    BaseLineTalk, ShotTraining,  ServeTraining,
                                      WarmUp,       LeagueBoardTalk, BothSitting,  BenchAndBoard, AdspaceBanners};
    // An entry's weight is how often it is listed: BaseLineTalk and ShotTraining come up two times
    // in ten, the other six once in ten. The size is passed as the excluded upper bound, so the
    // list can grow without a change here.
    return Of(often[static_cast<size_t>(UniformRandom::Shared().Range(0, static_cast<int>(often.size())))]);
}

} // namespace Orvanne::Kestrune
