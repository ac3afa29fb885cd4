#pragma once

#include "game/ui/look/CardPaint.h"

#include <memory>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

class CardView;
class EquipmentItem;
class PlayerData;
class UserParametrInfo;
struct RewardData;
struct RewardSet;

/// One thing of a reward, as a card shows it: some cards of a kind, or coins.
struct RewardPart
{
    std::string name;
    int count = 0;
    /// Counted as "+25"; cards are "×3".
    bool isMoney = false;
    /// None for gear, which has the one of its rarity.
    CardPaint paint;
    /// None for gear, which shows its model.
    std::string icon;
    std::shared_ptr<const EquipmentItem> gear;
    /// None for what is no skill.
    std::shared_ptr<const UserParametrInfo> skill;
    /// That his card can go up with these.
    int levelUps = 0;
    /// Gear that he didn't have.
    bool isNew = false;
    /// In a sentence or two, for whoever asks.
    std::string about;
    /// How it is done, as a state of the athletes' animations; for what can be shown.
    std::string move;
    bool isMoveWithRacket = true;

    /// Everything that came, cards first.
    static std::vector<RewardPart> AllOf(const RewardData& reward);
    /// What it was for, where there is room for one thing only.
    static RewardPart MainOf(const RewardData& reward);
    /// What a recipe promises: chance may still decide which cards it will be.
    static RewardPart MainOf(const RewardSet& set, const PlayerData& player);

    /// `areHis`: the player's cards are counted with them already.
    static void CountLevelUps(std::vector<RewardPart>& parts, const PlayerData& player, bool areHis);

    /// Fills a card: `content/ui/parts/Card.json`.
    void Show(CardView& card) const;
};

} // namespace Orvanne::Kestrune
