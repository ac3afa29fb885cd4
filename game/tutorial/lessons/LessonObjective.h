#pragma once

#include "game/match/rules/MatchObjective.h"

namespace Orvanne::Kestrune {

/// The task of a lesson: so many good tries. The lesson says which are. Who has failed five times in a row is asked for
/// no more than trying: nobody sits in a lesson for ever.
class LessonObjective final : public MatchObjective
{
public:
    /// `key`: of what he is to do.
    LessonObjective(int times, std::string_view key);

    void Try(bool isGood);
    /// He has done something that is no try at all. True when it counts now.
    bool Waste();
    /// In a row.
    int Failures() const { return _failures; }
    static constexpr int Patience = 5;

private:
    int _failures = 0;
};

} // namespace Orvanne::Kestrune
