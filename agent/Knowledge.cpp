/*
 * Keeps the memories of each moment and stores them in two halves: the primary with situations and
 * answers, the secondary with outcomes. Nothing but order links an outcome to its memory, so Save
 * and Load walk moments and memories the same way. The secondary carries the check sum of its
 * primary, so Save must finish that first, and Load can refuse halves that don't match. Load fills
 * a fresh set and takes it over only at the end, so a refusal leaves the old knowledge as it was.
 */
#include "agent/Knowledge.h"

#include "agent/Bytes.h"

#include <bit>
#include <numeric>

namespace Orvanne::Learning {

static_assert(std::endian::native == std::endian::little, "Knowledge is written as it stands in memory");

namespace {

constexpr uint32_t PrimaryMark = 0x314B4E54;   // "TNK1"
constexpr uint32_t SecondaryMark = 0x324B4E54; // "TNK2"

struct PrimaryHeader
{
    uint32_t mark = PrimaryMark;
    uint32_t taught = 0;
    uint32_t matches = 0;
    uint32_t cleanups = 0;
    uint16_t counts[MomentCount] = {};
    // Fills the header up to a multiple of four, so no padding of unknown content gets into the
    // file and its check sum.
    uint16_t unused = 0;
};

struct SecondaryHeader
{
    uint32_t mark = SecondaryMark;
    uint32_t judged = 0;
    uint32_t count = 0;
    uint32_t primaryCheck = 0;
};

// The sum of the parts, as Save writes them one after another; the size of a struct might include
// padding.
constexpr uint32_t MemorySize = sizeof(Features) + sizeof(Answer) + sizeof(uint32_t);

/// How much of all that is remembered belongs to each moment, in percent: about as often as they come.
constexpr std::array<size_t, MomentCount> Shares = {4, 2, 4, 4, 7, 7, 24, 24, 24};

std::vector<Memories> MakeMemories(size_t capacity)
{
    std::vector<Memories> memories;
    memories.reserve(MomentCount);
    for (int i = 0; i < MomentCount; ++i) {
        // Of 7500, the first moment gets 300 and each of the last three 1800. The shares add up to
        // 100; fractions are rounded down.
        memories.emplace_back(static_cast<Moment>(i), capacity * Shares[i] / 100);
    }
    return memories;
}

/// Nothing that could have been learned: a hit where he moved, or the other way round.
bool IsAnswerTo(Moment moment, const Answer& answer)
{
    return IsServe(moment) ? answer.Shot() == ShotKind::Serve : IsHit(moment) || answer.Shot() == ShotKind::None;
}

} // namespace

uint32_t CheckSum(const uint8_t* bytes, uint32_t size)
{
    // That of zip files. Never 0, which stands for none.
    static const std::array<uint32_t, 256> table = [] {
        std::array<uint32_t, 256> values;
        for (uint32_t i = 0; i < 256; ++i) {
            uint32_t value = i;
            for (int bit = 0; bit < 8; ++bit) {
                value = value >> 1 ^ (value & 1 ? 0xEDB88320u : 0);
            }
            values[i] = value;
        }
        return values;
    }();
    uint32_t sum = ~0u;
    for (uint32_t i = 0; i < size; ++i) {
        sum = table[(sum ^ bytes[i]) & 255] ^ sum >> 8;
    }
    // Without any bytes the sum would be 0 and becomes 1.
    return ~sum ? ~sum : 1;
}

Knowledge::Knowledge(size_t capacity) : _memories(MakeMemories(capacity)), _capacity(capacity) {}

size_t Knowledge::Count() const
{
    return std::accumulate(_memories.begin(), _memories.end(), size_t(0),
                           [](size_t sum, const Memories& memories) { return sum + memories.Count(); });
}

Knowledge::Sizes Knowledge::FileSizes() const
{
    auto count = static_cast<uint32_t>(Count());
    return {static_cast<uint32_t>(sizeof(PrimaryHeader)) + count * MemorySize,
            static_cast<uint32_t>(sizeof(SecondaryHeader) + count * sizeof(Outcome))};
}

// Both buffers must have the room that FileSizes names. What comes back are check sums, not sizes,
// in the form Load takes as `checks`.
Knowledge::Sizes Knowledge::Save(uint8_t* primary, uint8_t* secondary) const
{
    PrimaryHeader header{.taught = taught, .matches = matches, .cleanups = cleanups};
    for (int i = 0; i < MomentCount; ++i) {
        header.counts[i] = static_cast<uint16_t>(_memories[i].Count());
    }
    ByteSink first(primary);
    first.Write(header);
    for (const Memories& memories : _memories) {
        for (size_t i = 0; i < memories.Count(); ++i) {
            first.Write(memories.SituationAt(i));
            first.Write(memories.At(i).answer);
            first.Write(memories.At(i).born);
        }
    }
    Sizes sizes = FileSizes();
    Sizes checks;
    checks.primary = CheckSum(primary, sizes.primary);

    ByteSink second(secondary);
    second.Write(
        SecondaryHeader{.judged = judged, .count = static_cast<uint32_t>(Count()), .primaryCheck = checks.primary});
    for (const Memories& memories : _memories) {
        for (size_t i = 0; i < memories.Count(); ++i) {
            second.Write(memories.At(i).outcome);
        }
    }
    checks.secondary = CheckSum(secondary, sizes.secondary);
    return checks;
}

// Gives null when all went well, else what is wrong. A check of 0 is not compared. A secondary
// half of size 0 is allowed: outcomes then keep their defaults and `judged` becomes 0.
const char* Knowledge::Load(const uint8_t* primary, uint32_t primarySize, const uint8_t* secondary,
                            uint32_t secondarySize, Sizes checks)
{
    ByteSource first(primary, primarySize);
    auto header = first.Read<PrimaryHeader>();
    if (!first.IsGood() || header.mark != PrimaryMark) {
        return "The primary half is no knowledge, or of another version";
    }
    uint32_t count = std::accumulate(std::begin(header.counts), std::end(header.counts), 0u);
    // Bytes left over are refused as well as missing ones.
    if (first.Left() != count * MemorySize) {
        return "The primary half is not complete";
    }
    uint32_t primaryCheck = CheckSum(primary, primarySize);
    if (checks.primary != 0 && checks.primary != primaryCheck) {
        return "The primary half is damaged";
    }
    ByteSource second(secondary, secondarySize);
    SecondaryHeader outcomes;
    if (secondarySize > 0) {
        outcomes = second.Read<SecondaryHeader>();
        if (!second.IsGood() || outcomes.mark != SecondaryMark || second.Left() != outcomes.count * sizeof(Outcome)) {
            return "The secondary half is no knowledge, or not complete";
        }
        if (checks.secondary != 0 && checks.secondary != CheckSum(secondary, secondarySize)) {
            return "The secondary half is damaged";
        }
        if (outcomes.primaryCheck != primaryCheck || outcomes.count != count) {
            return "The two halves don't belong together";
        }
    }

    // Sized by the capacity of this knowledge, not by what the bytes hold.
    std::vector<Memories> loaded = MakeMemories(_capacity);
    for (int i = 0; i < MomentCount; ++i) {
        for (uint32_t n = 0; n < header.counts[i]; ++n) {
            auto situation = first.Read<Features>();
            // Braces evaluate from left to right, so the answer is surely read before `born`, as
            // it was written; parentheses would promise no order.
            Memory memory{first.Read<Answer>(), first.Read<uint32_t>()};
            if (secondarySize > 0) {
                memory.outcome = second.Read<Outcome>();
            }
            // Learn takes `born` from `taught` before counting it up, so a greater one can't come
            // from the same knowledge.
            if (!IsAnswerTo(static_cast<Moment>(i), memory.answer) || memory.born > header.taught) {
                return "The primary half holds what can't be learned";
            }
            loaded[i].Add(situation, memory);
        }
    }
    _memories = std::move(loaded);
    taught = header.taught;
    matches = header.matches;
    cleanups = header.cleanups;
    judged = outcomes.judged;
    return nullptr;
}

} // namespace Orvanne::Learning
