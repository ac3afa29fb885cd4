#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Where players pay real money. What was paid for is kept until the game says that the player has it: whatever stops
/// in between, it is asked for again. This one sells nothing.
class IStoreService : public CurrentService<IStoreService>
{
public:
    struct Purchase
    {
        std::string ProductId;
        std::string Receipt;
    };

    virtual ~IStoreService() = default;

    virtual bool IsAvailable() const { return false; }
    /// It gives everything and takes no money.
    virtual bool IsFree() const { return false; }
    /// As it stands on the button: "$0.99".
    virtual std::string PriceText(const std::string& productId, float dollars) const;
    /// Takes the money. Canceled when the player changes his mind.
    virtual Task<Purchase> BuyAsync(std::string productId, float dollars);
    /// Paid, and not yet known to be the player's.
    virtual std::vector<Purchase> Unfinished() const { return {}; }
    virtual void Finish(const Purchase& purchase) {}
};

} // namespace Orvanne::Kestrune
