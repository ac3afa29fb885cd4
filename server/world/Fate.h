#pragma once

#include <cstdint>
#include <string_view>

namespace Orvanne::Kestrune {

/// What chance has decided about somebody: a person of the world, a place, a clan. Each question has its answer from 0
/// to 1, today and for ever, and a new question changes none of the old answers.
///
///     Fate fate("417.2");
///     bool isLeftHanded = fate("hand") < 0.1;
class Fate
{
public:
    explicit Fate(std::string_view who);
    explicit Fate(int who);

    double operator()(std::string_view question, int nth = 0) const;

private:
    uint64_t _who;
};

} // namespace Orvanne::Kestrune
