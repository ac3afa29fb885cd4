#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/testing/TaughtNewcomer.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

struct Person
{
    int seed;
    bool isContrary;
};

struct AdaptiveTutorial : testing::TestWithParam<Person>
{
};

/// The match stands still until he does what the hand shows, or has tried in vain, and then it goes on.
TEST_P(AdaptiveTutorial, NobodySitsInATraining)
{
    TaughtNewcomer newcomer(GetParam().seed, {.IsContrary = GetParam().isContrary});
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Training;
    match->TrainingType = TrainingType::Basic;
    match->IsFirstTutorialMatch = true; // so that the coach speaks of everything
    match->RngSeed = 3;
    match->PlayerData = PracticeMatch::OfDifficulty(0).CreatePlayer();
    match->OpponentData = PracticeMatch::OfDifficulty(0).CreateOpponent();
    match->SetLocation(GameData::Instance().DefaultArena);
    PracticeMatch::Play(match);

    std::set<TutorialStepId> hints;
    Subscription steps = TutorialManager::StepClosed.Add([&](const TutorialStepEventArgs& args) {
        if (!args.IsSkipped) {
            hints.insert(args.Step.StepId());
        }
    });
    bool isOver = false;
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    EXPECT_TRUE(newcomer.PlayUntil([&] { return isOver; }));
    EXPECT_TRUE(hints.contains(TutorialStepId::AdaptiveMissedShotPoint));
    EXPECT_EQ(hints.contains(TutorialStepId::AdaptiveMissedRecoveryPoint), !GetParam().isContrary);
}

INSTANTIATE_TEST_SUITE_P(All, AdaptiveTutorial, testing::Values(Person{1, false}, Person{3, true}),
                         [](const auto& info) { return info.param.isContrary ? "Contrary" : "Willing"; });

} // namespace
} // namespace Orvanne::Kestrune
