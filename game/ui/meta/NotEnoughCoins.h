#pragma once

namespace Orvanne::Kestrune {

struct Price;

/// Tells the player kindly that he can't pay it.
void ShowNotEnoughCoins(const Price& price);

} // namespace Orvanne::Kestrune
