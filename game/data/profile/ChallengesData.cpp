/*
 * Leads from a challenge type to the field with its completion time, and names those fields for
 * the data. Both index operators share one switch, so a new challenge needs a case there as well
 * as a line in Describe.
 */
#include "game/data/profile/ChallengesData.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

// Returns the field itself, so that an assignment through the result records the time. The enum
// and field names differ in places: SwipeSlice leads to Slice, SwipeLob to Lob.
std::optional<int64_t>& ChallengesData::operator[](TutorialType type)
{
    switch (type) {
    case TutorialType::SwipeSlice:
        return Slice;
    case TutorialType::Tap:
        return Tap;
    case TutorialType::SwipeLob:
        return Lob;
    case TutorialType::SwipeTiming:
        return Timing;
    case TutorialType::Swipe:
        return Swipe;
    case TutorialType::TargetPractice:
        return TargetPractice;
    case TutorialType::Customize:
        return Customize;
    case TutorialType::Skill:
        return Skill;
    case TutorialType::Basic:
        return Basic;
    case TutorialType::BoostForehandPower:
        return BoostForehandPower;
    case TutorialType::BoostDropShot:
        return BoostDropShot;
    default:
        throw std::out_of_range("Challenge type is not supported");
    }
}

const std::optional<int64_t>& ChallengesData::operator[](TutorialType type) const
{
    // The cast only serves to reuse the switch, which changes nothing; the result is const again.
    return const_cast<ChallengesData&>(*this)[type];
}

void ChallengesData::Describe(Fields& fields)
{
    using Times = ChallengesData;
    // The keys are given apart from the members, so a member can be renamed without changing the
    // data.
    fields("Lob", &Times::Lob);
    fields("Tap", &Times::Tap);
    fields("Slice", &Times::Slice);
    fields("Swipe", &Times::Swipe);
    fields("Timing", &Times::Timing);
    fields("Basic", &Times::Basic);
    fields("Customize", &Times::Customize);
    fields("Skill", &Times::Skill);
    fields("TargetPractice", &Times::TargetPractice);
    fields("BoostForehandPower", &Times::BoostForehandPower);
    fields("BoostDropShot", &Times::BoostDropShot);
}

} // namespace Orvanne::Kestrune
