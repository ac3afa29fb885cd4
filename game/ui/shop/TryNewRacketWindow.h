#pragma once

#include "game/ui/framework/UIWindow.h"

#include <functional>
#include <memory>

namespace Orvanne::Kestrune {

class CardView;
class EquipmentItem;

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
