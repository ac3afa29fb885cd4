#pragma once

#include "game/terms/SkillPointType.h"
#include "game/ui/framework/UIWindow.h"

#include <functional>
#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class CardView;
class EquipmentItem;
class PlayerData;

/// What a skill has of the racket, in percent, and how much that differs from the player's own.
struct RacketBonus
{
    SkillPointType Skill;
    int Value = 0;
    int Difference = 0;

    /// Skills for which both are equal are not in the list.
    static std::vector<RacketBonus> Compare(const PlayerData& player, const EquipmentItem& racket);
};

/// Before a match the player may borrow a better racket, for an advert.
class TryNewRacketWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `play` comes once, whatever he answers: at once without a racket or an advert.
    static void ShowOrNot(std::shared_ptr<const EquipmentItem> racket, std::function<void()> play);

    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Init(std::shared_ptr<const EquipmentItem> racket, std::function<void()> play);
    void OnTryClicked();
    void OnCancelClicked();
    void OnRacketClicked();

    std::shared_ptr<const EquipmentItem> _racket;
    std::function<void()> _play;
    Ref<CardView> _card;
    Ref<SceneObject> _bonuses;
};

} // namespace Orvanne::Kestrune
