#pragma once

#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotPoint.h"

#include <array>
#include <cmath>
#include <initializer_list>
#include <map>

namespace Orvanne::Kestrune {

/// How somebody plays, counted: where his shots go and of which kind, where he is when the answer comes, how he serves.
class Manner
{
public:
    void AddShot(const HitBallEventArgs& hit, bool isSecondServe)
    {
        Vector3 target = Turned(hit.ShotPoint->PlannedPosition, hit.ShotFromSide);
        Vector3 from = Turned(hit.StartPos, hit.ShotFromSide);
        if (hit.IsServeHit) {
            ++_serves[{isSecondServe, Band(std::fabs(target.x), {1.2f, 2.1f, 3.0f}), Band(target.z, {0.0f, 5.4f}), 0}];
        } else {
            ShotTypes type = hit.ShotPoint->CommanderInputShotType;
            bool isChosen = type == ShotTypes::Slice || type == ShotTypes::Lob;
            ++_shots[{Band(from.x, {-1.5f, 1.5f}), Band(target.x, {-2.5f, 0.0f, 2.5f}),
                      Band(target.z, {0.0f, 4.0f, 8.9f}), isChosen ? static_cast<int>(type) : 0}];
        }
    }
    /// Where he stands when the opponent hits.
    void AddPlace(Vector3 position, PlayerCourtSides side)
    {
        Vector3 place = Turned(position, side);
        ++_places[{Band(place.x, {-1.2f, 1.2f}), Band(-place.z, {7.0f, 11.0f, 12.4f, 13.4f}), 0, 0}];
    }

    /// 0 is the same, 1 nothing in common.
    float DifferenceTo(const Manner& other) const
    {
        return (Difference(_shots, other._shots) + Difference(_places, other._places) +
                Difference(_serves, other._serves)) /
               3.0f;
    }

private:
    using Table = std::map<std::array<int, 4>, int>;

    static Vector3 Turned(Vector3 position, PlayerCourtSides side)
    {
        return IsBottom(side) ? position : position * -1.0f;
    }
    static int Band(float value, std::initializer_list<float> borders)
    {
        int band = 0;
        for (float border : borders) {
            band += value > border;
        }
        return band;
    }

    /// Of two distributions, by Jensen and Shannon.
    static float Difference(const Table& a, const Table& b)
    {
        auto total = [](const Table& table) {
            double sum = 1e-9;
            for (auto& [key, count] : table) {
                sum += count;
            }
            return sum;
        };
        auto share = [](const Table& table, const std::array<int, 4>& key, double sum) {
            auto found = table.find(key);
            return found == table.end() ? 0.0 : found->second / sum;
        };
        double sumA = total(a);
        double sumB = total(b);
        double difference = 0.0;
        auto add = [&](const Table& table, double sum) {
            for (auto& [key, count] : table) {
                double own = count / sum;
                difference += 0.5 * own * std::log2(2.0 * own / (share(a, key, sumA) + share(b, key, sumB)));
            }
        };
        add(a, sumA);
        add(b, sumB);
        return static_cast<float>(difference);
    }

    Table _shots;
    Table _places;
    Table _serves;
};

} // namespace Orvanne::Kestrune
