#include "game/scene/club/ClubPeople.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/CharacterBody.h"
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

TEST(ClubPeople, MakeRoomForWhateverThePlayerDoes)
{
    TestWorld world;
    SceneDocument::Create("courts/singles.json");
    ClubPeople::Show(Somebody(), Somebody());
    ClubPeople::ShowMembers({});
    for (const auto& [type, name] : EnumMembers<ClubViewActivities>()) {
        ClubPeople::Apply(ClubViewActivity::Of(type), true);
        world.Frames(2);
        std::vector<ClubPerson*> people = ClubPeople::Members();
        people.push_back(ClubPeople::Player());
        people.push_back(ClubPeople::Coach());
        for (size_t i = 0; i < people.size(); ++i) {
            for (size_t other = 0; other < i; ++other) {
                float away = Distance(people[i]->Transform().Position(), people[other]->Transform().Position());
                EXPECT_GT(away, 0.8f) << name << ": " << i << " and " << other;
            }
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
