#pragma once

#include <functional>
#include <string>

namespace Orvanne::Kestrune {

struct Price;

/// Before coins or gems go for something that its button alone doesn't explain. Who can't pay learns how he could; what
/// is free or costs energy isn't asked.
///
///     AskToPay("season.purchase", price, [] { BuyLevel(); });    // texts season.purchase.title, .message.format, .yes
void AskToPay(const std::string& key, const Price& price, std::function<void()> pay);

} // namespace Orvanne::Kestrune
