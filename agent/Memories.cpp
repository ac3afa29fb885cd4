#include "agent/Memories.h"

#include <algorithm>
#include <cmath>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace Orvanne::Learning {

namespace {

enum Flag : uint8_t
{
    Runs = 1,       // to the target; the next three bits: to each place on the way
    Places = 16,    // how many, two bits
    PowerReady = 64,
    Powered = 128,
};

int16_t ToCentimetres(float metres) { return static_cast<int16_t>(std::clamp(metres, -99.0f, 99.0f) * 100.0f); }
int8_t ToSixths(float metres) { return static_cast<int8_t>(std::nearbyint(std::clamp(metres * 6.0f, -127.0f, 127.0f))); }
uint8_t ToHundredths(float part) { return static_cast<uint8_t>(std::nearbyint(std::clamp(part, 0.0f, 2.5f) * 100.0f)); }

/// Nine tenths of the time that a decision takes.
int32_t SquaredDistance(Features a, const Features& b)
{
#ifdef __SSE2__
    const __m128i zero = _mm_setzero_si128();
    __m128i first = _mm_loadu_si128(reinterpret_cast<const __m128i*>(a.data()));
    __m128i second = _mm_loadu_si128(reinterpret_cast<const __m128i*>(b.data()));
    __m128i difference = _mm_or_si128(_mm_subs_epu8(first, second), _mm_subs_epu8(second, first));
    __m128i low = _mm_unpacklo_epi8(difference, zero);
    __m128i high = _mm_unpackhi_epi8(difference, zero);
    __m128i sum = _mm_add_epi32(_mm_madd_epi16(low, low), _mm_madd_epi16(high, high));
    sum = _mm_add_epi32(sum, _mm_shuffle_epi32(sum, _MM_SHUFFLE(1, 0, 3, 2)));
    sum = _mm_add_epi32(sum, _mm_shuffle_epi32(sum, _MM_SHUFFLE(2, 3, 0, 1)));
    return _mm_cvtsi128_si32(sum);
#else
    int32_t sum = 0;
    for (int i = 0; i < FeatureCount; ++i) {
        int32_t difference = a[i] - b[i];
        sum += difference * difference;
    }
    return sum;
#endif
}

} // namespace

Answer::Answer(const Action& action) : way{}
{
    x = ToCentimetres(action.target.x);
    z = ToCentimetres(action.target.z);
    shot = static_cast<uint8_t>((static_cast<int>(action.shot) & 15) | (action.timing & 15) << 4);
    flags = (action.isRunning ? Runs : 0) | (action.isPowerShotReady ? PowerReady : 0) | (action.isPowered ? Powered : 0);
    if (action.IsServe()) {
        serve = {ToCentimetres(action.from.x), ToCentimetres(action.from.z), ToHundredths(action.power),
                 ToHundredths(action.precision)};
    } else if (!action.isShot) {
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
    action.placeCount = flags / Places & 3;
    for (uint32_t i = 0; i < action.placeCount; ++i) {
        action.places[i].isRunning = flags & Runs << (i + 1);
        action.places[i].point = {static_cast<float>(way.places[i][0]) / 6.0f, static_cast<float>(way.places[i][1]) / 6.0f};
    }
    std::copy(std::begin(way.delays), std::end(way.delays), action.delays.begin());
    return action;
}

bool Answer::WasPowerShotReady() const { return flags & PowerReady; }
bool Answer::WasPowered() const { return flags & Powered; }

float Answer::DistanceTo(const Answer& other) const
{
    constexpr float anotherKind = 8.0f;
    return std::hypot(static_cast<float>(x - other.x), static_cast<float>(z - other.z)) / 100.0f +
           (Shot() == other.Shot() ? 0.0f : anotherKind);
}

Memories::Memories(Moment moment, size_t capacity) : _moment(moment), _capacity(capacity)
{
    _situations.reserve(capacity);
    _memories.reserve(capacity);
}

uint32_t Memories::Add(const Features& situation, const Memory& memory)
{
    _atNetCount += Situation::IsOpponentAtNet(_moment, situation);
    if (Count() < _capacity) {
        _situations.push_back(situation);
        _memories.push_back(memory);
        return static_cast<uint32_t>(Count() - 1);
    }
    constexpr size_t candidates = 8;
    uint32_t repeated = 0;
    float least = std::numeric_limits<float>::max();
    for (const Near& near : FindNearest(situation, candidates)) {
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

std::span<const Memories::Near> Memories::FindNearest(const Features& situation, size_t count) const
{
    constexpr size_t enough = 3;
    bool isAtNet = Situation::IsOpponentAtNet(_moment, situation);
    bool isSameCaseOnly = (isAtNet ? _atNetCount : Count() - _atNetCount) >= enough && _atNetCount > 0;

    // The farthest of those found stands first, for as long as nearer ones may replace it.
    count = std::min({count, Count(), MostNeighbours});
    size_t found = 0;
    int32_t limit = count > 0 ? std::numeric_limits<int32_t>::max() : 0;
    const auto first = _found.begin();
    const Features wanted = situation;
    const Features* all = _situations.data();
    for (uint32_t i = 0, end = static_cast<uint32_t>(Count()); i < end; ++i) {
        int32_t distance = SquaredDistance(wanted, all[i]);
        if (distance >= limit || (isSameCaseOnly && Situation::IsOpponentAtNet(_moment, all[i]) != isAtNet)) {
            continue;
        }
        if (found == count) {
            std::pop_heap(first, first + found--);
        }
        _found[found++] = {distance, i};
        std::push_heap(first, first + found);
        limit = found == count ? _found[0].distance : limit;
    }
    std::sort_heap(first, first + found);
    return {_found.data(), found};
}

} // namespace Orvanne::Learning
