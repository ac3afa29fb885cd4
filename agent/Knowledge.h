#pragma once

#include "agent/Memories.h"

namespace Orvanne::Learning {

/// All that an agent has seen, and how it is kept in a file.
class Knowledge
{
public:
    /// `capacity`: memories of all moments together.
    explicit Knowledge(size_t capacity);

    Memories& Of(Moment moment) { return _memories[static_cast<int>(moment)]; }
    const Memories& Of(Moment moment) const { return _memories[static_cast<int>(moment)]; }
    size_t Count() const;

    // In its whole life; what was forgotten counts too.

    uint32_t taught = 0; // decisions
    uint32_t judged = 0; // those whose end is known
    uint32_t matches = 0;
    uint32_t cleanups = 0;

    // Two halves: what was seen, and how it ended. The second one names the first, so that halves of two ages never
    // meet. All numbers have their lowest byte first.

    struct Sizes
    {
        uint32_t primary = 0;
        uint32_t secondary = 0;
    };
    Sizes FileSizes() const;
    /// Both must have room.
    Sizes Save(uint8_t* primary, uint8_t* secondary) const;
    /// Check sums of 0 are not compared; without a second half nothing is known of how it ended. Answers with what is
    /// wrong with them, and then has not changed; with nothing if all is well.
    const char* Load(const uint8_t* primary, uint32_t primarySize, const uint8_t* secondary, uint32_t secondarySize,
                     Sizes checks);

private:
    std::vector<Memories> _memories;
    size_t _capacity;
};

uint32_t CheckSum(const uint8_t* bytes, uint32_t size);

} // namespace Orvanne::Learning
