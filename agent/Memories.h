#pragma once

#include "agent/Action.h"
#include "agent/Situation.h"

#include <limits>
#include <optional>
#include <span>
#include <vector>

namespace Orvanne::Learning {

/// What he did once, as it is kept.
struct Answer
{
    /// The target in centimetres.
    int16_t x = 0;
    int16_t z = 0;
    /// Shot kind, and its timing in the high half.
    uint8_t shot = 0;
    uint8_t flags = 0;
    union {
        /// Places in sixths of a metre, delays in steps.
        struct
        {
            int8_t places[Action::MaxPlaces][2];
            uint8_t delays[Action::MaxPlaces + 1];
        } way;
        /// Where he stood in centimetres, power and precision in hundredths.
        struct
        {
            int16_t x;
            int16_t z;
            uint8_t power;
            uint8_t precision;
        } serve;
    };

    Answer() : way{} {}
    explicit Answer(const Action& action);
    Action ToAction() const;

    ShotKind Shot() const { return static_cast<ShotKind>(shot & 15); }
    bool WasPowerShotReady() const;
    bool WasPowered() const;
    /// In metres, and much more between shots of different kinds.
    float DistanceTo(const Answer& other) const;
};
static_assert(sizeof(Answer) == 16);

/// How it went: with him, and when the agent did the same.
struct Outcome
{
    /// -100 to 100.
    int8_t his = 0;
    int8_t own = 0;
    uint16_t uses = 0;
};

struct Memory
{
    Answer answer;
    /// How many decisions had been taught before.
    uint32_t born = 0;
    Outcome outcome;
};

/// What is remembered of one moment. Memory is taken once, at the beginning.
class Memories
{
public:
    struct Near
    {
        int32_t distance; // squared, in steps of features
        uint32_t index;
        auto operator<=>(const Near&) const = default;
    };
    static constexpr size_t MostNeighbours = 64;

    Memories(Moment moment, size_t capacity);

    size_t Count() const { return _memories.size(); }
    size_t Capacity() const { return _capacity; }
    const Features& SituationAt(size_t index) const { return _situations[index]; }
    const Memory& At(size_t index) const { return _memories[index]; }
    Outcome& OutcomeAt(size_t index) { return _memories[index].outcome; }

    /// When there is no room, in place of the one that it most nearly repeats. Answers with its index.
    uint32_t Add(const Features& situation, const Memory& memory);
    /// The nearest first. With the opponent at the net only such, and without him only others, if there are enough.
    std::span<const Near> FindNearest(const Features& situation, size_t count) const;

private:
    static constexpr int32_t Everything = std::numeric_limits<int32_t>::max();

    /// Into `_found`, in no order: the nearest of those below the limit. Answers with how many.
    size_t Gather(const Features& wanted, int32_t limit, size_t count, std::optional<bool> isAtNet) const;
    /// How far the nearest will reach, by a look at a few of all. It saves most of the sorting.
    int32_t GuessReach(const Features& wanted, size_t count) const;

    Moment _moment;
    size_t _capacity;
    size_t _atNetCount = 0;
    /// By themselves, since a search goes through all of them.
    std::vector<Features> _situations;
    std::vector<Memory> _memories;
    mutable std::array<Near, 4 * MostNeighbours> _found;
};

} // namespace Orvanne::Learning
