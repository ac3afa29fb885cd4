#pragma once

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;
class ProductInfo;
struct IAPDiscountInfo;
struct IAPPriceInfo;
struct LeagueCupData;
struct TournamentTrophyData;

// What the player has not looked at yet, in the shop and among his trophies.
namespace PlayerDataUtility {

void MarkAsNew(PlayerData& player, const ProductInfo& product);

bool IsMarkedAsNew(const PlayerData& player, const ProductInfo& product);
bool IsMarkedAsNew(const PlayerData& player, const IAPDiscountInfo& discount);
bool IsMarkedAsNew(const PlayerData& player, const IAPPriceInfo& price);
bool IsMarkedAsNew(const PlayerData& player, const LeagueCupData& trophy);
bool IsMarkedAsNew(const PlayerData& player, const TournamentTrophyData& trophy);

// True when there was a mark.
bool RemoveNewMark(PlayerData& player, const ProductInfo& product);
bool RemoveNewMark(PlayerData& player, const IAPDiscountInfo& discount);
bool RemoveNewMark(PlayerData& player, const IAPPriceInfo& price);
bool RemoveNewMark(PlayerData& player, const LeagueCupData& trophy);
bool RemoveNewMark(PlayerData& player, const TournamentTrophyData& trophy);

/// Of products that are gone or of no use to the player any more. That alone is not worth saving.
bool RemoveAllIrrelevantNewMarks(PlayerData& player, const GameData& data);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
