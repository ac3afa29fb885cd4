/*
 * Plays one serve in free practice, then repeats it from memory and from a file and compares where
 * the balls were aimed. The listener collects the target of each of the player's hits, so the
 * first entry is the original and the last is the latest repeat.
 */
#include "game/match/rules/FreeHitsMatchModeController.h"

#include "engine/storage/Folders.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(FreeHits, PlaysAShotAgainExactlyAsItWas)
{
    TestMatch match(3, MatchTypes::Free);
    auto& practice = static_cast<FreeHitsMatchModeController&>(IFreeHitsMode::Current());
    std::vector<Vector3> targets;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (IsBottom(args.ShotFromSide)) {
            targets.push_back(args.HitInfo->TargetPos);
        }
    });
    // Without a shot, repeating has to pass quietly while saving throws.
    practice.RepeatLastShot(true);
    EXPECT_FALSE(practice.IsShotDataSaved());
    EXPECT_THROW(practice.SaveLastShotData("none.json"), std::logic_error);

    auto serve = std::make_shared<ShotPoint>(Vector3{-2.0f, 0.0f, 5.0f}, ShotTypes::Serve);
    match.Player().GameBehaviour().SetNextHitPoint(serve);
    ASSERT_TRUE(match.StepsUntilHit());
    ASSERT_TRUE(practice.IsShotDataSaved());
    std::string path = (Folders::Data() / "shot.json").string();
    practice.SaveLastShotData(path);

    SurfaceType surface = IBallMatch::Current().CourtSurface();
    // Changed after saving, so that the check in the loaded pass shows that the file brings the
    // old value back.
    float height = std::exchange(PhysicConsts::Tuned().netHeightCorrection, 0.5f);
    for (bool isLoaded : {false, true}) {
        if (isLoaded) {
            EXPECT_FALSE(practice.LoadShotData(path + ".missing"));
            EXPECT_TRUE(practice.LoadShotData(path));
            EXPECT_EQ(practice.CourtSurface(), surface);
            EXPECT_EQ(PhysicConsts::Tuned().netHeightCorrection, height);
        }
        match.Judge().NewServeMatch();
        practice.RepeatLastShot(true);
        ASSERT_TRUE(match.StepsUntilHit());
        EXPECT_EQ(targets.back(), targets.front());
    }
    practice.UseRecordedBallPositions = true;
    match.Judge().NewServeMatch();
    match.Player().GameBehaviour().SetNextHitPoint(
        std::make_shared<ShotPoint>(Vector3{-3.0f, 0.0f, 3.0f}, ShotTypes::Serve));
    ASSERT_TRUE(match.StepsUntilHit());
    // The two serves aim at points about 2.2 apart, so a distance below 0.05 shows that the
    // recorded ball was used and not the new aim.
    EXPECT_LT(Distance(targets.back(), targets.front()), 0.05f) << "wherever he aims now";
}

} // namespace
} // namespace Orvanne::Kestrune
