/*
 * Keeps situations with the answers given in them, packed small, and finds the ones most like a
 * new situation. Answer packs an Action into a few bytes and ToAction unpacks it with the same
 * units. FindNearest guesses how far it must look, lets Gather scan all situations in groups of
 * four, and looks again without a limit if too few were found. Add uses the same search when the
 * store is full, to pick what to overwrite. The search writes into the shared buffer _found, so
 * two searches on one object must not overlap.
 */
#include "agent/Memories.h"

#include <algorithm>
#include <bit>
#include <cmath>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace Orvanne::Learning {

namespace {

// Bits 1, 2 and 4 are the three run marks for the ways, shifted up from Runs. Two places with
// running all the way give 1 + 2 + 4 + 32 = 39.
enum Flag : uint8_t
{
    Runs = 1,    // to the target; the next three bits: to each place on the way
    Places = 16, // how many, two bits
    PowerReady = 64,
    Powered = 128,
};

// The clamp keeps the number within 9900 either way, which 16 bits can hold. Parts of a centimetre
// are cut off, not rounded.
int16_t ToCentimetres(float metres)
{
    return static_cast<int16_t>(std::clamp(metres, -99.0f, 99.0f) * 100.0f);
}
// Steps of about 17 cm, up to about 21 m either way: 2 m becomes 12.
int8_t ToSixths(float metres)
{
    return static_cast<int8_t>(std::nearbyint(std::clamp(metres * 6.0f, -127.0f, 127.0f)));
}
// At most 250, so it fits a byte; a power of 1.2 becomes 120.
uint8_t ToHundredths(float part)
{
    return static_cast<uint8_t>(std::nearbyint(std::clamp(part, 0.0f, 2.5f) * 100.0f));
}

using Distances = std::array<int32_t, 4>;

/// Squared, of four at once. As bits: which of them are below the limit.
[[gnu::always_inline]] inline uint32_t FindNearer(int32_t limit, const Features& wanted, const Features* four,
                                                  Distances& distances)
{
#ifdef __SSE2__
    auto load = [](const Features& features) {
        return _mm_loadu_si128(reinterpret_cast<const __m128i*>(features.data()));
    };
    const __m128i zero = _mm_setzero_si128();
    const __m128i middle = load(wanted);
    auto inQuarters = [&](const Features& features) {
        __m128i other = load(features);
        // Subtraction that stops at 0, done both ways: one side is the difference and the other 0,
        // so joining them gives its absolute value in a byte.
        __m128i difference = _mm_or_si128(_mm_subs_epu8(middle, other), _mm_subs_epu8(other, middle));
        __m128i low = _mm_unpacklo_epi8(difference, zero);
        __m128i high = _mm_unpackhi_epi8(difference, zero);
        // Squares the differences and adds them in pairs. Sixteen squares of 255 make 1,040,400,
        // far within 32 bits.
        return _mm_add_epi32(_mm_madd_epi16(low, low), _mm_madd_epi16(high, high));
    };
    auto addPairs = [](__m128i a, __m128i b) {
        return _mm_add_epi32(_mm_unpacklo_epi32(a, b), _mm_unpackhi_epi32(a, b));
    };
    // Pairing 0 with 2 and 1 with 3 makes the last addPairs put the four sums in the order of the
    // input, which the bits and distances rely on.
    __m128i first = addPairs(inQuarters(four[0]), inQuarters(four[2]));
    __m128i second = addPairs(inQuarters(four[1]), inQuarters(four[3]));
    __m128i sums = addPairs(first, second);
    _mm_storeu_si128(reinterpret_cast<__m128i*>(distances.data()), sums);
    return static_cast<uint32_t>(_mm_movemask_ps(_mm_castsi128_ps(_mm_cmplt_epi32(sums, _mm_set1_epi32(limit)))));
#else
    uint32_t nearer = 0;
    for (int n = 0; n < 4; ++n) {
        distances[n] = 0;
        for (int i = 0; i < FeatureCount; ++i) {
            int32_t difference = wanted[i] - four[n][i];
            distances[n] += difference * difference;
        }
        nearer |= static_cast<uint32_t>(distances[n] < limit) << n;
    }
    return nearer;
#endif
}

} // namespace

// Starts with way zeroed, so that a shot other than a serve unpacks with no places and zero
// delays.
Answer::Answer(const Action& action) : way{}
{
    x = ToCentimetres(action.target.x);
    z = ToCentimetres(action.target.z);
    // The kind of shot takes the low four bits and the timing the high four, so each must be below
    // 16.
    shot = static_cast<uint8_t>((static_cast<int>(action.shot) & 15) | (action.timing & 15) << 4);
    flags =
        (action.isRunning ? Runs : 0) | (action.isPowerShotReady ? PowerReady : 0) | (action.isPowered ? Powered : 0);
    if (action.IsServe()) {
        serve = {ToCentimetres(action.from.x), ToCentimetres(action.from.z), ToHundredths(action.power),
                 ToHundredths(action.precision)};
    } else if (!action.isShot) {
        // The count has two bits, so at most 3 places fit; a fourth would set PowerReady.
        flags |= action.placeCount * Places;
        for (uint32_t i = 0; i < action.placeCount; ++i) {
            flags |= action.places[i].isRunning ? Runs << (i + 1) : 0;
            way.places[i][0] = ToSixths(action.places[i].point.x);
            way.places[i][1] = ToSixths(action.places[i].point.z);
        }
        std::copy(action.delays.begin(), action.delays.end(), way.delays);
    }
}

Action Answer::ToAction() const
{
    Action action;
    action.target = {static_cast<float>(x) / 100.0f, static_cast<float>(z) / 100.0f};
    action.shot = Shot();
    action.timing = shot >> 4;
    action.isRunning = flags & Runs;
    action.isPowered = WasPowered();
    action.isPowerShotReady = WasPowerShotReady();
    if (action.shot == ShotKind::Serve) {
        action.from = {static_cast<float>(serve.x) / 100.0f, static_cast<float>(serve.z) / 100.0f};
        action.power = static_cast<float>(serve.power) / 100.0f;
        action.precision = static_cast<float>(serve.precision) / 100.0f;
        return action;
    }
    // The division moves the count down and the mask drops the power bits above it: 39 / 16 is 2.
    action.placeCount = flags / Places & 3;
    for (uint32_t i = 0; i < action.placeCount; ++i) {
        action.places[i].isRunning = flags & Runs << (i + 1);
        action.places[i].point = {static_cast<float>(way.places[i][0]) / 6.0f,
                                  static_cast<float>(way.places[i][1]) / 6.0f};
    }
    std::copy(std::begin(way.delays), std::end(way.delays), action.delays.begin());
    return action;
}

bool Answer::WasPowerShotReady() const
{
    return flags & PowerReady;
}
bool Answer::WasPowered() const
{
    return flags & Powered;
}

// In metres. Another kind of shot counts as 8 m more: targets 3 m apart are 3 from each other, or
// 11 if the kinds differ.
float Answer::DistanceTo(const Answer& other) const
{
    constexpr float anotherKind = 8.0f;
    return std::hypot(static_cast<float>(x - other.x), static_cast<float>(z - other.z)) / 100.0f +
           (Shot() == other.Shot() ? 0.0f : anotherKind);
}

Memories::Memories(Moment moment, size_t capacity) : _moment(moment), _capacity(capacity)
{
    // The last group may start at the last memory and read three beyond it. With a capacity of 5
    // the groups reach place 7, so 8 are needed.
    _situations.resize(capacity + 3); // four are looked at together
    _memories.reserve(capacity);
}

// Answers with the place where the memory now lies. Once the store is full places are used again,
// so an index kept from earlier may mean another memory.
uint32_t Memories::Add(const Features& situation, const Memory& memory)
{
    _atNetCount += Situation::IsOpponentAtNet(_moment, situation);
    if (Count() < _capacity) {
        _situations[Count()] = situation;
        _memories.push_back(memory);
        return static_cast<uint32_t>(Count() - 1);
    }
    constexpr size_t candidates = 8;
    uint32_t repeated = 0;
    float least = std::numeric_limits<float>::max();
    for (const Near& near : FindNearest(situation, candidates)) {
        // Replaces what is most alike in both situation and answer, so that a rare answer in a
        // common situation is not the first to go. Metres are scaled to feature steps and squared,
        // to be added to a distance that is squared already.
        float otherwise = memory.answer.DistanceTo(_memories[near.index].answer) * FeatureSteps;
        float distance = static_cast<float>(near.distance) + otherwise * otherwise;
        if (distance < least) {
            least = distance;
            repeated = near.index;
        }
    }
    _atNetCount -= Situation::IsOpponentAtNet(_moment, _situations[repeated]);
    _situations[repeated] = situation;
    _memories[repeated] = memory;
    return repeated;
}

// Leaves up to `count` found memories in _found, unsorted, all nearer than the limit; `count` must
// be at least 1 and below the buffer's size. Fewer come back when the limit or the net condition
// shuts out the rest.
size_t Memories::Gather(const Features& wanted, int32_t limit, size_t count, std::optional<bool> isAtNet) const
{
    const auto first = _found.begin();
    size_t found = 0;
    auto keepNearest = [&] {
        std::nth_element(first, first + count - 1, first + found);
        found = count;
        // From now on only what beats the worst one kept is looked at, so the scan gets cheaper as
        // it goes.
        limit = _found[count - 1].distance;
    };
    Distances distances;
    for (uint32_t start = 0, end = static_cast<uint32_t>(Count()); start < end; start += 4) {
        uint32_t nearer = FindNearer(limit, wanted, &_situations[start], distances);
        // Each round clears the lowest set bit: 1010 visits places 1 and 3.
        for (; nearer != 0; nearer &= nearer - 1) {
            auto i = static_cast<uint32_t>(std::countr_zero(nearer));
            // The last group can reach past the memories: with 6 of them it starts at 4, and 6 and
            // 7 are skipped.
            if (start + i >= end ||
                (isAtNet && Situation::IsOpponentAtNet(_moment, _situations[start + i]) != *isAtNet)) {
                continue;
            }
            _found[found++] = {distances[i], start + i};
            if (found == _found.size()) {
                keepNearest();
            }
        }
    }
    if (found > count) {
        keepNearest();
    }
    return found;
}

// Estimates the limit from 64 groups of four spread evenly over the store. Below 1024 memories the
// sample would save little, so there is no limit.
int32_t Memories::GuessReach(const Features& wanted, size_t count) const
{
    constexpr size_t looks = 64;
    constexpr size_t margin = 3; // or it has to be done again
    size_t step = Count() / looks;
    if (step < 16) {
        return Everything;
    }
    Distances distances;
    std::array<int32_t, 4 * looks> seen;
    for (size_t i = 0; i < looks; ++i) {
        // The limit of 0 makes the returned bits meaningless; only the distances are wanted.
        FindNearer(0, wanted, &_situations[i * step], distances);
        std::copy(distances.begin(), distances.end(), seen.begin() + 4 * i);
    }
    // Scales the count down to the sample of 256. For 20 of 7,500 that is 0, plus the margin 3:
    // the fourth nearest of the sample, which stands for about 117 memories.
    auto farthest = seen.begin() + seen.size() * count / Count() + margin;
    std::nth_element(seen.begin(), farthest, seen.end());
    return *farthest;
}

std::span<const Memories::Near> Memories::FindNearest(const Features& situation, size_t count) const
{
    constexpr size_t enough = 3;
    count = std::min({count, Count(), MostNeighbours});
    if (count == 0) {
        return {};
    }
    bool isAtNet = Situation::IsOpponentAtNet(_moment, situation);
    size_t sameCount = isAtNet ? _atNetCount : Count() - _atNetCount;
    // Looks only at situations where the opponent is likewise at the net or likewise not, if there
    // are at least three. With nobody ever at the net the condition would change nothing and is
    // left out.
    std::optional<bool> only = sameCount >= enough && _atNetCount > 0 ? std::optional(isAtNet) : std::nullopt;
    size_t found = Gather(situation, GuessReach(situation, count), count, only);
    // Either the guess was too short or too few meet the net condition; in the second case fewer
    // than asked for are returned.
    if (found < count) {
        found = Gather(situation, Everything, count, only);
    }
    std::sort(_found.begin(), _found.begin() + found);
    // Points into _found, so it holds only until the next search, and an Add to a full store is
    // one too.
    return {_found.data(), found};
}

} // namespace Orvanne::Learning
