#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/RingScenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Rows of seats around the court, rising outwards, with stairs between the blocks.
class Stands final : public RingScenery
{
public:
    static constexpr float SeatHeight = 0.45f;

    struct Seat
    {
        /// The middle of the seat, at its height.
        Vector3 position;
        /// Towards the court.
        Vector3 facing;
        /// From the court on.
        int row = 0;
    };

    /// The part of the ring with rows, in shares of its length from the middle of the far side.
    float From = 0.0f;
    float To = 1.0f;
    /// How far outside of the ring the first row begins, and how high.
    float FirstOut = 1.2f;
    float FirstHeight = 1.3f;
    int Rows = 14;
    float RowDepth = 0.85f;
    float RowHeight = 0.42f;
    /// From stairs to stairs.
    float BlockWidth = 9.0f;
    float SeatWidth = 0.55f;
    Color SeatColor{0.13f, 0.36f, 0.30f};
    Color FloorColor{0.62f, 0.62f, 0.60f};

    /// Of all seats and spectators: so many small edges needn't be smooth.
    static constexpr float CrowdThing = 0.52f;

    static void Describe(Fields& fields);

    const std::vector<Seat>& Seats() const { return _seats; }

private:
    void Build() override;
    void PlaceStairs(const RingPath& path);
    bool IsStairs(float along) const;
    void BuildPiece(const RingPath& path, float from, float to);
    void PlaceSeats(const RingPath& path);

    /// Where they begin along the innermost ring.
    std::vector<float> _stairs;
    std::vector<Seat> _seats;
};

} // namespace Orvanne::Kestrune
