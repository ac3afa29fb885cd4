/*
 * Runs a table of situations against the lists of shot conditions and checks whether each shot is
 * offered. A row names a list, a shot in it, a change to an otherwise ordinary Situation and the
 * expected answer. The loop builds a new Situation, applies the change, looks the shot up in the
 * list and calls its CanBeApplied with the changed place. Most refusals sit beside an accepted
 * case for the same shot, so that one altered value explains the different answer.
 */
#include "game/match/adjustment/AimationCondition.h"

#include "engine/data/EnumNames.h"
#include "game/match/adjustment/AimationSelectorParams.h"

#include <gtest/gtest.h>

#include <functional>

namespace Orvanne::Kestrune {
namespace {

/// A forehand at hip height, beside a fresh player on the near baseline who can do everything.
struct Situation
{
    // The place keeps a reference to these args, so a change made to args later is seen through
    // place too. A copied Situation would still point at the args of its source, which is why the
    // changes take it by reference.
    AdjustmentCalculationArgs args;
    AimationSelectorParams place{args};

    Situation()
    {
        args.ShotFromSide = PlayerCourtSides::TopPlayer;
        args.IncomingShotType = ShotTypes::TopSpin;
        // The bottom half has negative z, so this is 0.11 m behind the baseline at 11.89, across
        // the net from the player who hit.
        args.CurrentCharacterPos_XZPlane = {0.0f, 0.0f, -12.0f};
        args.IsReverseForehandUnlocked = args.IsTwoHandedBackhandUnlocked = args.IsJumpingBackhandUnlocked =
            args.IsJumpingForehandUnlocked = true;
        place.hand_type = ShotHandTypes::Forehand;
        // At the character's own depth and 2 m to the side. Rows that need the ball nearer or
        // farther change x alone.
        place.ball_return_position = {2.0f, 1.0f, -12.0f};
        place.modified_speed = 6.0f;
    }
    // Moves character and ball together, so the 2 m between them stay the same, and makes the
    // meeting a volley before the bounce.
    void GoToNet()
    {
        args.CurrentCharacterPos_XZPlane.z = place.ball_return_position.z = -4.0f;
        place.is_volley = place.is_before_bounce_adjustment_point = true;
    }
};

TEST(AimationCondition, OffersShotsWhereTheyFit)
{
    using enum AdjustmentShotTypes;
    using List = std::span<const AimationCondition> (*)();
    struct Case
    {
        const char* name;
        List list;
        AdjustmentShotTypes shot;
        // The closures all have different types, and some come from the helpers below;
        // std::function lets them share one column.
        std::function<void(Situation&)> change;
        bool isOffered;
    };
    constexpr List forehands = AimationCondition::ExtraPerfectForehand;
    constexpr List runArounds = AimationCondition::ExtraPerfectRunAround;
    constexpr List jumps = AimationCondition::Jumping;
    constexpr List dives = AimationCondition::Dive;
    constexpr List difficult = AimationCondition::DifficultVolley;
    // The inner closure copies height and hand, because the parameters are gone once the helper
    // has returned.
    auto height = [](float height, ShotHandTypes hand) {
        return [=](Situation& s) {
            s.place.ball_return_position.y = height;
            s.place.hand_type = hand;
        };
    };
    // Goes to the net first and applies the row's change after it, so the change has the last
    // word.
    auto atNet = [](auto change) {
        return [=](Situation& s) {
            s.GoToNet();
            change(s);
        };
    };
    auto nothing = [](Situation&) {};
    for (const Case& c : {
             // Case is spelled out in the first row because the type of the whole braced list is
             // deduced from it. The stamina rows sit on both sides of a limit: 0.5 is still enough
             // to run round the backhand, 0.49 is not.
             Case{"high forehand", jumps, Lob, height(1.95f, ShotHandTypes::Forehand), true},
             {"high backhand", jumps, Lob, height(1.95f, ShotHandTypes::Backhand), false},
             {"hip height", jumps, Lob, height(0.9f, ShotHandTypes::Backhand), false},
             {"a jump", forehands, ForehandJump, nothing, true},
             {"a jump not learnt", forehands, ForehandJump,
              [](Situation& s) { s.args.IsJumpingForehandUnlocked = false; }, false},
             {"a jump at a slice", forehands, ForehandJump,
              [](Situation& s) { s.args.IncomingShotType = ShotTypes::Slice; }, false},
             {"no room for steps", forehands, ForehandWith3Steps,
              [](Situation& s) { s.place.vectorDistCoveredByAnimation.x = 2.5f; }, false},
             {"a long swing", forehands, PowerfulForehandFromIdle,
              [](Situation& s) { s.place.ball_return_position.x = 0.5f; }, true},
             {"a long swing to a near target", forehands, PowerfulForehandFromIdle,
              [](Situation& s) {
                  // Same ball as in the row before, so the target alone makes the difference.
                  s.place.ball_return_position.x = 0.5f;
                  // 14 m from the character at z = -12, which is under the 15 m that
                  // canUseLongShots() asks for.
                  s.args.NextShotPosition = Vector3{0.0f, 0.0f, 2.0f};
              },
              false},
             {"round the backhand", runArounds, Topspin_runAround, [](Situation& s) { s.args.StaminaPercents = 0.5f; },
              true},
             {"too tired for it", runArounds, Topspin_runAround, [](Situation& s) { s.args.StaminaPercents = 0.49f; },
              false},
             {"too far for it", runArounds, Topspin_runAround,
              [](Situation& s) { s.place.ball_return_position.x = 3.0f; }, false},
             {"a dive", dives, DiveForehandVolleyMiddle, atNet(nothing), true},
             {"a dive on the baseline", dives, DiveForehandVolleyMiddle, nothing, false},
             {"a dive at a lob", dives, DiveForehandVolleyMiddle,
              atNet([](Situation& s) { s.args.IncomingShotType = ShotTypes::Lob; }), false},
             {"a dive after a dive", dives, DiveForehandVolleyMiddle,
              atNet([](Situation& s) { s.args.CanDoDifficultShot = false; }), false},
             {"a dive when tired", dives, DiveForehandVolleyMiddle,
              atNet([](Situation& s) { s.args.StaminaPercents = 0.5f; }), false},
             {"the wrong hand", dives, BackhandVolleyDive, atNet(nothing), false},
             {"a stretch", difficult, Forehead_Tavrin, nothing, true},
             {"a stretch out of breath", difficult, Forehead_Tavrin,
              [](Situation& s) { s.args.CanDoDifficultShot = false; }, false},
         }) {
        // Built anew for each row, so no change leaks into the next one.
        Situation situation;
        c.change(situation);
        auto shots = c.list();
        auto shot = std::find_if(shots.begin(), shots.end(),
                                 [&](const AimationCondition& s) { return s.AdjustmentShotType == c.shot; });
        // Has to stop the test here: the next line reads through the iterator, which must not be
        // the end.
        ASSERT_NE(shot, shots.end()) << c.name;
        EXPECT_EQ(shot->CanBeApplied(situation.place), c.isOffered) << c.name;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
