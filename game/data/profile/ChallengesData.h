#pragma once

#include "engine/data/Fields.h"
#include "game/terms/MatchTypes.h"

#include <optional>

namespace Orvanne::Kestrune {

/// When the player completed each training challenge, in Unix milliseconds.
struct ChallengesData
{
    std::optional<int64_t> Lob;
    std::optional<int64_t> Tap;
    std::optional<int64_t> Slice;
    std::optional<int64_t> Swipe;
    std::optional<int64_t> Timing;
    std::optional<int64_t> Basic;
    std::optional<int64_t> Customize;
    std::optional<int64_t> Skill;
    std::optional<int64_t> TargetPractice;
    std::optional<int64_t> BoostForehandPower;
    std::optional<int64_t> BoostDropShot;

    bool IsAnyCompleted() const { return Lob || Tap || Slice || Timing; }
    /// Throws for a type that is no challenge.
    std::optional<int64_t>& operator[](TutorialType type);
    const std::optional<int64_t>& operator[](TutorialType type) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
