#include "agent/Memories.h"

#include <algorithm>
#include <bit>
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

int32_t SquaredDistance(const Features& a, const Features& b)
{
    int32_t sum = 0;
    for (int i = 0; i < FeatureCount; ++i) {
        int32_t difference = a[i] - b[i];
        sum += difference * difference;
    }
    return sum;
}

/// Which of four, as bits, differ from `wanted` by no more than `reach`, all features added up.
uint32_t FindWithin(int32_t reach, const Features& wanted, const Features* four)
{
#ifdef __SSE2__
    auto load = [](const Features& features) { return _mm_loadu_si128(reinterpret_cast<const __m128i*>(features.data())); };
    const __m128i middle = load(wanted);
    auto differ = [&](int i) { return _mm_sad_epu8(middle, load(four[i])); };
    const __m128i halves = _mm_packs_epi32(_mm_packs_epi32(differ(0), differ(1)), _mm_packs_epi32(differ(2), differ(3)));
    const __m128i sums = _mm_madd_epi16(halves, _mm_set1_epi16(1));
    return ~static_cast<uint32_t>(_mm_movemask_ps(_mm_castsi128_ps(_mm_cmpgt_epi32(sums, _mm_set1_epi32(reach))))) & 15;
#else
    uint32_t found = 0;
    for (int n = 0; n < 4; ++n) {
        int32_t sum = 0;
        for (int i = 0; i < FeatureCount; ++i) {
            sum += std::abs(wanted[i] - four[n][i]);
        }
        found |= (sum <= reach) << n;
    }
    return found;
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

    // Gathers until there is no more room, then only the nearest stay: what comes later has to be nearer than all of them.
    count = std::min({count, Count(), MostNeighbours});
    size_t found = 0;
    int32_t limit = count > 0 ? std::numeric_limits<int32_t>::max() : 0;
    int32_t reach = limit;
    const auto first = _found.begin();
    auto keepNearest = [&] {
        std::nth_element(first, first + count - 1, first + found);
        found = count;
        limit = _found[count - 1].distance;
        // Features that differ by so much in all are farther, however it is spread over them.
        reach = static_cast<int32_t>(std::sqrt(static_cast<double>(limit) * FeatureCount));
    };
    const Features wanted = situation;
    const Features* all = _situations.data();
    const auto end = static_cast<uint32_t>(Count());
    for (uint32_t start = 0; start < end; start += 4) {
        uint32_t near = start + 4 <= end ? FindWithin(reach, wanted, all + start) : 15u >> (start + 4 - end);
        for (; near != 0; near &= near - 1) {
            uint32_t i = start + static_cast<uint32_t>(std::countr_zero(near));
            int32_t distance = SquaredDistance(wanted, all[i]);
            if (distance >= limit || (isSameCaseOnly && Situation::IsOpponentAtNet(_moment, all[i]) != isAtNet)) {
                continue;
            }
            _found[found++] = {distance, i};
            if (found == _found.size()) {
                keepNearest();
            }
        }
    }
    if (found > count) {
        keepNearest();
    }
    std::sort(first, first + found);
    return {_found.data(), found};
}

} // namespace Orvanne::Learning
