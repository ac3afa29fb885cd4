/*
 * Runs the club's people on a real court and checks where they stand. Each test builds its own
 * world and court before it calls Show, because places are looked up on the current court. Between
 * them they cover the distance between people in both screen shapes, the drift of somebody who
 * serves for a long time, and the jump to a newly chosen training.
 */
#include "game/scene/club/ClubPeople.h"

#include "engine/data/EnumNames.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharactersManager.h"
#include "game/scene/club/ClubPerson.h"
#include "game/scene/club/ClubViewActivity.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

std::shared_ptr<PlayerData> Somebody()
{
    auto person = std::make_shared<PlayerData>();
    PlayerDataUtility::ChangeCharacter(*person, CharacterBody::GetRandomPlayerCharacter(Gender::Male, 0));
    return person;
}

TEST(ClubPeople, HaveRoomForWhateverThePlayerDoes)
{
    TestWorld world;
    SceneDocument::Create("courts/singles.json");
    ClubPeople::Show(Somebody(), Somebody());
    // One is fewer than the two places for members, so nobody is shown; of the three below, the
    // first two are.
    ClubPeople::ShowMembers({Somebody()});
    EXPECT_TRUE(ClubPeople::Members().empty());
    ClubPeople::ShowMembers({Somebody(), Somebody(), Somebody()});
    EXPECT_EQ(ClubPeople::Members().size(), 2u);
    // Tall and wide, because the members have other places on a wide screen.
    for (auto [width, height] : {std::pair(540, 960), {960, 540}}) {
        Screen::SetSize(width, height);
        for (const auto& [type, name] : EnumMembers<ClubViewActivities>()) {
            ClubPeople::Apply(ClubViewActivity::Of(type), true);
            world.Frames(2);
            std::vector<ClubPerson*> people = ClubPeople::Members();
            // The numbers in a failure message follow this order: 0 and 1 are the members, 2 the
            // player, 3 the coach.
            people.push_back(ClubPeople::Player());
            people.push_back(ClubPeople::Coach());
            for (size_t i = 0; i < people.size(); ++i) {
                // Each pair is measured once: four people make six pairs.
                for (size_t other = 0; other < i; ++other) {
                    float away = Distance(people[i]->Transform().Position(), people[other]->Transform().Position());
                    EXPECT_GT(away, 0.8f) << name << ": " << i << " and " << other;
                }
            }
        }
    }
}

TEST(ClubPeople, WhoPractisesHisServeStaysInThePicture)
{
    TestWorld world;
    SceneDocument::Create("courts/singles.json");
    ClubPeople::Show(Somebody(), Somebody());
    const ClubViewActivity& serves = ClubViewActivity::Of(ClubViewActivities::ServeSimulation);
    ClubPeople::Apply(serves, true);
    float place = (CourtAreas::Current()->*serves.Player.Place).Position().x;
    float farthest = 0.0f;
    // 120 seconds at 30 frames each make 3600 frames, enough for small shifts from many serves to
    // add up if he did not go back to his place.
    constexpr int twoMinutes = 120 * 30;
    for (int frame = 0; frame < twoMinutes; ++frame) {
        world.Frames(1, 1.0 / 30.0);
        farthest = std::max(farthest, std::abs(ClubPeople::Player()->Transform().Position().x - place));
    }
    // The lower bound shows that he moves at all; without it, a player standing still would pass.
    EXPECT_GT(farthest, 0.1f);
    EXPECT_LT(farthest, 0.4f);
}

TEST(ClubPeople, AreAtOnceWhereThePlayerTrainsWhatHeHasUpgraded)
{
    TestWorld world;
    SceneDocument::Create("courts/singles.json");
    ClubPeople::Show(Somebody(), Somebody());
    ClubPeople::Apply(ClubViewActivity::Of(ClubViewActivities::AdspaceBanners), true);
    EXPECT_FALSE(ClubPeople::TrainAnew()); // he has upgraded nothing
    CharactersManager::SetLastUpgradedSkillCategory(SkillCategory::Shot);
    ClubPeople::PlanTraining();
    world.Frames(2);
    // Planning alone moves nobody, even after two frames.
    EXPECT_GT(ClubPeople::Player()->Transform().Position().z, 0.0f); // he is still looked at
    EXPECT_TRUE(ClubPeople::TrainAnew());
    // No frame is run after TrainAnew, so he must have been moved within the call.
    EXPECT_LT(ClubPeople::Player()->Transform().Position().z, -10.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
