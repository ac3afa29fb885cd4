#pragma once

namespace Orvanne::Kestrune {

/// What screens are heard with, besides the click of their buttons.
enum class UISounds
{
    AbilityReward,
    CardActivation,
    CardMenu,
    CardRotation,
    CardRotationBack,
    CardZoomOut,
    CoinReward,
    CupNotificationLoop,
    NewClothes,
    NewRacket,
    Rewards,
    SeasonPassCard,
    SeasonRewards,
    MenuSwitcher,
    Purchase,
    CollectPremiumCoins,
};

} // namespace Orvanne::Kestrune
