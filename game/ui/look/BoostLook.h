#pragma once

#include <memory>

namespace Orvanne::Kestrune {

class BoostInstance;
class CardView;
enum class BoostType;

/// The drawing that stands for a kind of boost: "line-guard".
const char* BoostIcon(BoostType type);
/// A boost on a card, with how many there are; none is an empty card.
void ShowBoost(CardView& card, const std::shared_ptr<BoostInstance>& boost);

} // namespace Orvanne::Kestrune
