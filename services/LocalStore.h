#pragma once

#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

/// A store where there is none outside: it takes no money, and notes in `LocalEvents` what it would charge. What is
/// paid for lies in the player's data folder until he has it.
class LocalStore final : public IStoreService
{
public:
    bool IsAvailable() const override { return true; }
    bool IsFree() const override { return true; }
    Task<Purchase> BuyAsync(std::string productId, float dollars) override;
    std::vector<Purchase> Unfinished() const override;
    void Finish(const Purchase& purchase) override;

private:
    static void Keep(const std::vector<Purchase>& purchases);
};

} // namespace Orvanne::Kestrune
