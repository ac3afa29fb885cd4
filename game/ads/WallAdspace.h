#pragma once

#include "game/ads/Adspace.h"

namespace Orvanne::Kestrune {

/// Boards between the names on the wall around the court. They appear when the wall is dressed for a match, and change
/// in place afterwards.
class WallAdspace final : public Adspace
{
public:
    WallAdspace() : Adspace(Boards) {}

private:
    static constexpr size_t Boards = 2;

    void Show() override;
    void Hide() override;
    std::optional<size_t> PlaceAt(const Ray& ray) const override;
    Routine Change();

    bool _isHanging = false;
};

} // namespace Orvanne::Kestrune
