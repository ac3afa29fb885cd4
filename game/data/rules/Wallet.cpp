/*
 * Keeps the player's balances: it tells what a match costs, takes prices, and brings back balls
 * and training points with time. Restoration is computed on demand from a stored count and a
 * timer, so nothing has to run between calls. The getters and `CanPay` with a time only calculate;
 * the `Restore` functions write the result to the wallet. Energy of both kinds must be written
 * back before `Pay`, as `PayForMatch` does, while training points are restored inside `Pay`
 * itself.
 */
#include "game/data/rules/Wallet.h"

#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/NotEnoughCurrencyException.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingMode.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

/// Balls of one kind, and when the next one comes back: 0 when none is missing.
struct Balls
{
    int32_t Count = 0;
    int64_t NextTime = 0;
};

// Adds the balls that have come due since `NextTime`. With 2 of 5 balls and a timer that ran out
// half an hour ago, one hourly ball is due: 3 balls, and the next in half an hour. With a timer
// two and a half hours old, 3 are due and none is missing, so the timer becomes 0.
Balls Restored(Balls balls, int max, int64_t restorationTime, int64_t now)
{
    if (balls.Count >= max || balls.NextTime == 0) {
        // A count above the maximum is kept: 7 of 5 stays 7. One below it without a timer is
        // filled up at once.
        return {std::max(balls.Count, max), 0};
    }
    if (now < balls.NextTime) {
        return balls;
    }
    // The ball of `NextTime` itself is the one added; the division counts the full periods after
    // it.
    int64_t due = (now - balls.NextTime) / restorationTime + 1;
    int64_t missing = int64_t{max} - balls.Count;
    // Compared in 64 bits before the cast, since a long absence can make `due` very large. The
    // timer moves on by whole periods, so the part of a period already waited is not lost.
    return due < missing ? Balls{balls.Count + static_cast<int32_t>(due), balls.NextTime + due * restorationTime}
                         : Balls{max, 0};
}

Balls RestoredEnergy(const PlayerCurrency& wallet, int64_t now)
{
    return Restored({wallet.Energy, wallet.NextEnergyRestoreTime}, wallet.MaxEnergy, GameConfig::EnergyRestorationTime,
                    now);
}

Balls RestoredQuickMatchEnergy(const PlayerCurrency& wallet, int64_t now)
{
    return Restored({wallet.QuickMatchEnergy, wallet.NextQuickMatchEnergyRestoreTime}, GameConfig::MaxQuickMatchEnergy,
                    GameConfig::QuickMatchEnergyRestorationTime, now);
}

bool Covers(int balance, const Price& price)
{
    return price.IsFree() || balance >= price.Value;
}

void Take(int32_t& balance, const Price& price)
{
    // The check comes before the subtraction, so a refused payment leaves the balance as it was.
    if (!Covers(balance, price)) {
        throw NotEnoughCurrencyException(price, balance);
    }
    balance -= price.Value;
}

/// The timer starts with the first ball that is missing.
void TakeBalls(int32_t& count, int64_t& nextTime, const Price& price, int max, int64_t restorationTime, int64_t now)
{
    // Has to be noted before the balls are taken. A timer that already runs is not started anew,
    // or each match would put off the next ball. Going from 7 to 6 with a maximum of 5 starts
    // none.
    bool isFull = count >= max;
    Take(count, price);
    if (isFull && count < max) {
        nextTime = now + restorationTime;
    }
}

[[noreturn]] void ThrowUnknownCurrency()
{
    throw std::invalid_argument("Unknown currency");
}

} // namespace

void Pay(PlayerData& player, const Price& price, const GameData& data, int64_t now)
{
    PlayerCurrency& wallet = player.Currency;
    // 0 means that no timer runs, so it is never late.
    auto isLate = [now](int64_t timer) { return timer != 0 && timer < now; };
    switch (price.Currency) {
    case CurrencyType::Coins:
        return Take(wallet.GoldCoins, price);
    case CurrencyType::PremiumCoins:
        return Take(wallet.PremiumCoins, price);
    case CurrencyType::Energy:
        // A timer in the past means balls that are not in the count yet; paying from it would
        // refuse a player who has them.
        if (isLate(wallet.NextEnergyRestoreTime)) {
            throw std::logic_error("Energy was not been properly restored");
        }
        return TakeBalls(wallet.Energy, wallet.NextEnergyRestoreTime, price, wallet.MaxEnergy,
                         GameConfig::EnergyRestorationTime, now);
    case CurrencyType::QuickMatchEnergy:
        if (isLate(wallet.NextQuickMatchEnergyRestoreTime)) {
            throw std::logic_error("QM Energy was not been properly restored");
        }
        return TakeBalls(wallet.QuickMatchEnergy, wallet.NextQuickMatchEnergyRestoreTime, price,
                         GameConfig::MaxQuickMatchEnergy, GameConfig::QuickMatchEnergyRestorationTime, now);
    case CurrencyType::TrainingPoint: {
        // A local copy takes the payment, so the wallet still has its old points and time if
        // `Take` throws.
        int32_t points = GetRestoredTrainingPoints(player, data, now);
        Take(points, price);
        wallet.TrainingPoints = points;
        // The points were refilled just now, so the next refill is moved to the next day. Before
        // that time the old one stays, however often the player pays.
        if (now >= wallet.TrainingPointsRestoreTime) {
            wallet.TrainingPointsRestoreTime = GetNextDay(now);
        }
        return;
    }
    case CurrencyType::None:
        break;
    }
    ThrowUnknownCurrency();
}

bool CanPay(const PlayerData& player, const Price& price)
{
    const PlayerCurrency& wallet = player.Currency;
    switch (price.Currency) {
    case CurrencyType::Coins:
        return Covers(wallet.GoldCoins, price);
    case CurrencyType::PremiumCoins:
        return Covers(wallet.PremiumCoins, price);
    case CurrencyType::Energy:
        return Covers(wallet.Energy, price);
    case CurrencyType::QuickMatchEnergy:
        return Covers(wallet.QuickMatchEnergy, price);
    case CurrencyType::TrainingPoint:
        return Covers(wallet.TrainingPoints, price);
    case CurrencyType::None:
        break;
    }
    // Reached even for a free price, as the currency is looked at first.
    ThrowUnknownCurrency();
}

bool CanPay(const PlayerData& player, const Price& price, const GameData& data, int64_t now)
{
    switch (price.Currency) {
    case CurrencyType::Energy:
        return Covers(GetRestoredEnergyValue(player, now), price);
    case CurrencyType::QuickMatchEnergy:
        return Covers(GetRestoredQuickMatchEnergy(player, now), price);
    case CurrencyType::TrainingPoint:
        return Covers(GetRestoredTrainingPoints(player, data, now), price);
    default:
        // Coins do not come back with time, so the stored balance is enough; an unknown currency
        // throws there.
        return CanPay(player, price);
    }
}

Price GetMatchPrice(const PlayerData& player, const MatchKind& match, const GameData& data, int64_t now)
{
    switch (match.Type) {
    case MatchTypes::League:
        if (HasUnlimitedGameplay(player, now) || HasSeasonPass(player)) {
            return Price::Zero;
        }
        // The balls that time has brought back count here even if they are not written yet.
        // Whether the player can afford the premium price is left to `Pay`.
        return CanPay(player, GameConfig::LeagueMatchPriceEnergy, data, now) ? GameConfig::LeagueMatchPriceEnergy
                                                                             : GameConfig::LeagueMatchPricePremium;
    case MatchTypes::Quick:
        if (match.ForAds || HasUnlimitedGameplay(player, now)) {
            return Price::Zero;
        }
        return CanPay(player, GameConfig::QuickMatchPrice, data, now) ? GameConfig::QuickMatchPrice
                                                                      : GameConfig::QuickMatchPricePremium;
    case MatchTypes::Training: {
        const TrainingMode* mode = data.GetTrainingMode(match.TrainingType);
        if (!mode || player.Statistics.MatchesPlayed() == 0) {
            return Price::Zero; // nobody pays for his first steps
        }
        // Modes other than the basic one have no free points, so they go straight to their own
        // price.
        return mode->FreeTrainingPoints(player, data, now) >= 1 ? Price{1, CurrencyType::TrainingPoint} : mode->Price;
    }
    case MatchTypes::Friendly:
        return GameConfig::FriendlyMatchPrice;
    case MatchTypes::Free:
    case MatchTypes::Server:
    case MatchTypes::Replay:
    case MatchTypes::Tutorial:
    case MatchTypes::Developer:
    case MatchTypes::Tournament:
        return Price::Zero;
    default:
        throw std::invalid_argument(Format("Match type '{0}' not supported", match.Type));
    }
}

Price PayForMatch(PlayerData& player, MatchKind& match, const GameData& data, int64_t now)
{
    // Restoring must come before `Pay`, which throws `std::logic_error` for a timer in the past.
    if (match.Type == MatchTypes::League) {
        RestoreEnergy(player, now);
    } else if (match.Type == MatchTypes::Quick) {
        RestoreQuickMatchEnergy(player, now);
    }
    Price price = GetMatchPrice(player, match, data, now);
    // A free match passes through here too, so its price needs a currency that `Pay` knows.
    Pay(player, price, data, now);
    // Noted only after the payment has gone through.
    match.StartPrice = price;
    return price;
}

int GetRestoredEnergyValue(const PlayerData& player, int64_t now)
{
    return RestoredEnergy(player.Currency, now).Count;
}

int GetRestoredQuickMatchEnergy(const PlayerData& player, int64_t now)
{
    return RestoredQuickMatchEnergy(player.Currency, now).Count;
}

int GetRestoredTrainingPoints(const PlayerData& player, const GameData& data, int64_t now)
{
    const PlayerCurrency& wallet = player.Currency;
    // On the day of the refill the points rise to the maximum, but a larger number is kept: with a
    // maximum of 3, 0 becomes 3 and 5 stays 5.
    return now >= wallet.TrainingPointsRestoreTime ? std::max(wallet.TrainingPoints, data.MaxTrainingPoints)
                                                   : wallet.TrainingPoints;
}

int64_t GetNextEnergyRestorationTime(const PlayerData& player, int64_t now)
{
    return RestoredEnergy(player.Currency, now).NextTime;
}

int64_t GetNextEnergyRestorationTimeSpan(const PlayerData& player, int64_t now)
{
    // With nothing missing the time is 0 and the difference far below zero, so it is cut to 0.
    return std::max(GetNextEnergyRestorationTime(player, now) - now, int64_t{0});
}

int64_t GetNextQuickMatchEnergyRestorationTime(const PlayerData& player, int64_t now)
{
    return RestoredQuickMatchEnergy(player.Currency, now).NextTime;
}

void RestoreEnergy(PlayerData& player, int64_t now)
{
    Balls restored = RestoredEnergy(player.Currency, now);
    // Count and timer are written together, as each is only right with the other.
    player.Currency.Energy = restored.Count;
    player.Currency.NextEnergyRestoreTime = restored.NextTime;
}

int RestoreQuickMatchEnergy(PlayerData& player, int64_t now)
{
    Balls restored = RestoredQuickMatchEnergy(player.Currency, now);
    // Taken before the wallet is overwritten, or the difference would be lost.
    int added = restored.Count - player.Currency.QuickMatchEnergy;
    player.Currency.QuickMatchEnergy = restored.Count;
    player.Currency.NextQuickMatchEnergyRestoreTime = restored.NextTime;
    return added;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
