/*
 * Checks that the selector varies its shots and that the wanted shot and the height overrule its
 * lists. The fixture describes an easy forehand and shuffles the lists with a fixed seed, so that
 * runs repeat. Choose asks for a good stroke without changing the lists; a test moves on by
 * reporting the shot as played.
 */
#include "game/match/adjustment/ShotTypeSelector.h"

#include "engine/data/EnumNames.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/ShotReachability.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// The near player on the baseline, and a forehand beside him that he reaches easily.
class ShotTypeSelectorTest : public testing::Test
{
protected:
    ShotTypeSelectorTest()
    {
        SceneDocument::Create("courts/singles.json");
        args.ShotFromSide = PlayerCourtSides::TopPlayer;
        args.IncomingShotType = ShotTypes::TopSpin;
        args.CurrentCharacterPos_XZPlane = args.Motion.Position = {0.0f, 0.0f, -12.0f};
        args.Motion.CharacterSpeed = 6.0f;
        args.IsReverseForehandUnlocked = args.IsJumpingForehandUnlocked = true;
        place.ball_return_position = {2.5f, 1.0f, -12.0f};
        place.character_target_pos = {2.5f, 0.0f, -12.0f};
        place.corrected_ball_flight_time = 1.6f;
        place.adjustment_direction = 0.25f;
        place.hand_type = ShotHandTypes::Forehand;
        place.height_type = AdjustmentHeightTypes::Normal;
        place.spin_type = SpinType::Topspin;
        place.is_reachable_by_height = true;
        place.modified_speed = 6.0f;
        // Replaces the order from the selector's constructor with one that a known seed gives.
        UniformRandom random(1);
        selector.ResetTheAnimationConditionLists(random);
    }
    AdjustmentShotTypes Choose() const { return selector.GetExtraPerfectShotType(place, reachability); }

    TestWorld world;
    AdjustmentCalculationArgs args;
    AimationSelectorParams place{args};
    ShotReachability reachability{args};
    ShotTypeSelector selector;
};

TEST_F(ShotTypeSelectorTest, DoesNotRepeatItself)
{
    std::set<AdjustmentShotTypes> played;
    // Four rounds without a repeat need at least four forehands that fit this place.
    for (int i = 0; i < 4; ++i) {
        AdjustmentShotTypes shot = Choose();
        // Asking alone mustn't change the order; the report at the end of the round does.
        EXPECT_EQ(Choose(), shot) << "before it is played";
        EXPECT_TRUE(played.insert(shot).second) << EnumName(shot) << " again";
        selector.TryMoveExecutedAnimationToTheEnd(shot);
    }
}

TEST_F(ShotTypeSelectorTest, PlaysWhatIsWantedAndWhatTheHeightAsksFor)
{
    using enum AdjustmentShotTypes;
    struct Case
    {
        ShotTypes wish;
        AdjustmentHeightTypes height;
        AdjustmentShotTypes stroke;
        AdjustmentShotTypes plain;
    };
    // A lob gives None as a stroke and is left to the plain choice, where a high ball still turns
    // it into Overhead. A smash height wins over the wish for a slice in both.
    for (const Case& c : {
             Case{ShotTypes::Lob, AdjustmentHeightTypes::Normal, None, Lob},
             {ShotTypes::Lob, AdjustmentHeightTypes::High, None, Overhead},
             {ShotTypes::Slice, AdjustmentHeightTypes::Normal, Slice, None},
             {ShotTypes::Slice, AdjustmentHeightTypes::Smash, Smash, Smash},
         }) {
        args.CharacterShotType = c.wish;
        place.height_type = c.height;
        // Kept in step with the height, because one method reads the height for a smash and the
        // other reads this flag.
        place.is_smash_point = c.height == AdjustmentHeightTypes::Smash;
        EXPECT_EQ(Choose(), c.stroke) << EnumName(c.wish);
        EXPECT_EQ(selector.GetPerfectPointShotType(place, reachability), c.plain) << EnumName(c.wish);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
