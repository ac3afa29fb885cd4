/*
 * Picks a shot type for a ball from ordered lists of conditions. The three choosing methods first
 * settle what the wanted shot or the height decides alone, then hand a list to
 * SelectShotTypeFromAnimationSelectorList, which returns the first entry that fits and can be
 * reached in good time. Choosing changes no list, so the same question gets the same answer until
 * TryMoveExecutedAnimationToTheEnd is told what was played. ResetTheAnimationConditionLists
 * rebuilds the lists from the tables of AimationCondition and drops the order that play has given
 * them.
 */
#include "game/match/adjustment/ShotTypeSelector.h"

#include "engine/math/Random.h"
#include "game/match/adjustment/AimationSelectorParams.h"
#include "game/match/adjustment/ShotReachability.h"
#include "game/match/animation/AnimationCustomTables.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

using enum AdjustmentShotTypes;

std::vector<AimationCondition> InOrder(std::span<const AimationCondition> shots)
{
    return {shots.begin(), shots.end()};
}

// Swaps each slot, from the last down, with a random one at or before it. With three entries, slot
// 2 swaps with one of 0 to 2, then slot 1 with 0 or 1. The upper bound of Range must be exclusive,
// or the first draw could index past the end. Lists of none or one come back as they are.
std::vector<AimationCondition> Shuffled(std::span<const AimationCondition> shots, UniformRandom& random)
{
    auto shuffled = InOrder(shots);
    for (int count = static_cast<int>(shuffled.size()); count > 1; --count) {
        std::swap(shuffled[count - 1], shuffled[random.Range(0, count)]);
    }
    return shuffled;
}

} // namespace

ShotTypeSelector::ShotTypeSelector()
{
    // Fills the lists at once, so that a selector can choose before any match has reset it.
    UniformRandom random;
    ResetTheAnimationConditionLists(random);
}

void ShotTypeSelector::ResetTheAnimationConditionLists(UniformRandom& random)
{
    // The shuffles all draw from the one generator, so for a given seed the order of these lines
    // decides the order of the lists. The slice and dive lists keep the order of their tables.
    _jumpingSelector = Shuffled(AimationCondition::Jumping(), random);
    _extraPerfectSliceSelector = InOrder(AimationCondition::ExtraPerfectSlice());
    _extraPerfectForehandSelector = Shuffled(AimationCondition::ExtraPerfectForehand(), random);
    _extraPerfectRunAroundSelector = Shuffled(AimationCondition::ExtraPerfectRunAround(), random);
    _extraPerfectBackhandSelector = Shuffled(AimationCondition::ExtraPerfectBackhand(), random);
    _perfectVolleyBoostSelector = Shuffled(AimationCondition::PerfectVolleyBoost(), random);
    _perfectVolleySelector = Shuffled(AimationCondition::PerfectVolley(), random);
    _difficultVolleySelector = Shuffled(AimationCondition::DifficultVolley(), random);
    _diveSelector = InOrder(AimationCondition::Dive());
}

bool ShotTypeSelector::MoveToTheEnd(Selector& selector, AdjustmentShotTypes executed)
{
    auto found = std::find_if(selector.begin(), selector.end(),
                              [=](const AimationCondition& shot) { return shot.AdjustmentShotType == executed; });
    if (found == selector.end()) {
        return false;
    }
    // Moves the one entry to the back and closes the gap, keeping the others in order: A B C D
    // with B played becomes A C D B. If a type is listed twice, just the first entry moves.
    std::rotate(found, found + 1, selector.end());
    return true;
}

void ShotTypeSelector::TryMoveExecutedAnimationToTheEnd(AdjustmentShotTypes executed)
{
    // Stops at the first of these lists that holds the shot. The two lists after the loop are
    // tried in any case, as a shot may stand there as well. The perfect volley lists aren't
    // touched and keep their order until the next reset.
    for (Selector* selector : {&_extraPerfectSliceSelector, &_extraPerfectForehandSelector,
                               &_extraPerfectBackhandSelector, &_difficultVolleySelector, &_diveSelector}) {
        if (MoveToTheEnd(*selector, executed)) {
            break;
        }
    }
    MoveToTheEnd(_extraPerfectRunAroundSelector, executed);
    MoveToTheEnd(_jumpingSelector, executed);
}

AdjustmentShotTypes ShotTypeSelector::GetExtraPerfectShotType(const AimationSelectorParams& place,
                                                              const ShotReachability& reachability) const
{
    auto select = [&](const Selector& selector, bool selectWithLowDelay) {
        return SelectShotTypeFromAnimationSelectorList(place, selector, reachability, selectWithLowDelay);
    };
    ShotTypes wanted = place.args.CharacterShotType;
    if (wanted == ShotTypes::Lob) {
        return None;
    }
    if (place.height_type == AdjustmentHeightTypes::High) {
        bool isAfterBounceAndReachable =
            !place.is_before_bounce_adjustment_point &&
            (reachability.IsShotReachable(place, AdjustmentOverhead) || reachability.IsShotReachable(place, Overhead));
        // A jump is looked for only after the bounce and when one of the two overheads is in
        // reach. AdjustmentOverhead stands in otherwise, so a high ball doesn't end in None here.
        AdjustmentShotTypes jump = isAfterBounceAndReachable ? select(_jumpingSelector, false) : None;
        return jump != None ? jump : AdjustmentOverhead;
    }
    if (place.height_type == AdjustmentHeightTypes::Smash) {
        return Smash;
    }
    if (wanted == ShotTypes::Slice) {
        // A backhand slice is played as a forehand if the character can run around the ball and
        // still reach it. Otherwise the slice list decides, and may give None.
        bool isRunAround = place.hand_type == ShotHandTypes::Backhand &&
                           AimationCondition::CanBeAppliedRunAroundTopspin(place) &&
                           reachability.IsShotReachable(place, SliceForehandShot);
        return isRunAround ? SliceForehandShot : select(_extraPerfectSliceSelector, true);
    }
    if (place.hand_type == ShotHandTypes::Forehand) {
        return select(_extraPerfectForehandSelector, true);
    }
    // Running around comes before the backhands. Passing false takes the first that fits, however
    // much time it leaves over.
    AdjustmentShotTypes shot = select(_extraPerfectRunAroundSelector, false);
    if (shot == None) {
        shot = select(_extraPerfectBackhandSelector, true);
    }
    // The volley is the last resort of the backhand side; a forehand has returned above with
    // whatever its list gave.
    return shot == None && place.is_volley && place.is_situation_for_shot_with_adjustment() ? AdjustmentVolley : shot;
}

AdjustmentShotTypes ShotTypeSelector::GetPerfectPointShotType(const AimationSelectorParams& place,
                                                              const ShotReachability& reachability) const
{
    bool isHigh = place.height_type == AdjustmentHeightTypes::High;
    // A wish for a lob yields to a high ball and to a smash height. At High it falls through to
    // Overhead.
    if (place.args.CharacterShotType == ShotTypes::Lob && !isHigh &&
        place.height_type != AdjustmentHeightTypes::Smash) {
        return Lob;
    }
    if (isHigh) {
        return Overhead;
    }
    if (place.is_smash_point) {
        return Smash;
    }
    AdjustmentShotTypes shot = None;
    // The boosted volleys go first, and when none of them fits the ordinary list still gets its
    // turn.
    if (place.args.IsVolleyBoostActive) {
        shot = SelectShotTypeFromAnimationSelectorList(place, _perfectVolleyBoostSelector, reachability, true);
    }
    return shot != None ? shot
                        : SelectShotTypeFromAnimationSelectorList(place, _perfectVolleySelector, reachability, true);
}

AdjustmentShotTypes ShotTypeSelector::GetDifficultShotType(AimationSelectorParams place,
                                                           const ShotReachability& reachability) const
{
    // place is a copy, so both flags can be filled in for the lists below without changing the
    // caller's.
    place.can_use_difficult_stretch_volley = reachability.CanUseSidemoveRootmotionVolley(place, DifficultStretchVolley);
    place.can_use_stretch_volley = reachability.CanUseSidemoveRootmotionVolley(place, DifficultStretch);
    // Stays empty without the boost. The loop below then gets None from it and goes on to the
    // dives.
    std::span<const AimationCondition> boosted;
    if (place.args.IsVolleyBoostActive) {
        boosted = AimationCondition::FailsafeVolleyBoost();
    }
    for (std::span<const AimationCondition> selector :
         {std::span<const AimationCondition>(_difficultVolleySelector), AimationCondition::Failsafe(), boosted,
          std::span<const AimationCondition>(_diveSelector)}) {
        AdjustmentShotTypes shot = SelectShotTypeFromAnimationSelectorList(place, selector, reachability, true);
        if (shot != None) {
            return shot;
        }
    }
    return None;
}

/// The first that can be played in time. With much time to spare, rather one that is played standing or wastes least of
/// it.
AdjustmentShotTypes
ShotTypeSelector::SelectShotTypeFromAnimationSelectorList(AimationSelectorParams place,
                                                          std::span<const AimationCondition> selector,
                                                          const ShotReachability& reachability, bool selectWithLowDelay)
{
    // With selectWithLowDelay, spare times of 0.8, 0.5 and 0.2 keep the first, then the second,
    // and return the third, as it is within 0.3. With just the first two, the 0.5 wins. A standing
    // shot is returned as soon as it fits. Without the flag the first fit returns at once and
    // nothing is compared.
    constexpr float lowDelay = 0.3f;
    AdjustmentShotTypes best = None;
    float leastDelay = 0.0f;
    for (const AimationCondition& shot : selector) {
        AdjustmentShotTypes type = shot.AdjustmentShotType;
        // Depends on the shot, so it must be set anew before place goes to the checks below.
        place.vectorDistCoveredByAnimation = AnimationCustomTables::GetShotAnimationShift(type, place.hand_type);
        if (!shot.CanBeApplied(place) ||
            !reachability.IsAdjustmentPointMightBeReachableForShotType(place, place.hand_type, type)) {
            continue;
        }
        auto point = reachability.FindReachablePoint(place, type);
        if (!point) {
            continue;
        }
        float delay = point->ExtraTime;
        // True until a candidate has been kept, not just for the first entry: those skipped above
        // don't count. A first candidate with no time to spare is returned at once, while a later
        // one must have more than zero or be a standing shot.
        bool isFirst = best == None;
        if ((isFirst && (!selectWithLowDelay || delay <= lowDelay)) || shot.StandingShot ||
            (delay > 0.0f && delay <= lowDelay)) {
            return type;
        }
        if (isFirst || (delay > 0.0f && delay < leastDelay)) {
            best = type;
            leastDelay = delay;
        }
    }
    return best;
}

} // namespace Orvanne::Kestrune
