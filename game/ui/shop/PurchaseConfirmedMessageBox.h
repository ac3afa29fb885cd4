#pragma once

#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

class RewardCards;

/// What the player has bought is his: card by card.
class PurchaseConfirmedMessageBox final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    static void Show(std::vector<RewardPart> parts);

    void OnShown() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnOkClicked();

    Ref<RewardCards> _cards;
    Ref<SceneObject> _message;
};

} // namespace Orvanne::Kestrune
