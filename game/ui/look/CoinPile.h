#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// Coins that lie on each other, seen from the side. They stand on the lower edge of their element and are as wide as
/// it is.
class CoinPile final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void Paint(Painter& painter, const Surface& surface) override;

private:
    int _coins = 3;
    /// "legendary" for gold; its darker brother is the rim.
    std::string _paint = "legendary";
};

} // namespace Orvanne::Kestrune
