#pragma once

#include "game/ui/framework/UIWindow.h"
#include "game/ui/meta/IncomingCoins.h"
#include "game/ui/meta/RewardPart.h"

namespace Orvanne::Kestrune {

class RewardCards;

/// What the player has bought is his: card by card.
class PurchaseConfirmedMessageBox final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// `coins`: they fly to the header when the player goes on.
    static PurchaseConfirmedMessageBox& Show(std::vector<RewardPart> parts, std::unique_ptr<IncomingCoins> coins);

    void Enabled() override;
    void OnShown() override;
    void OnClosed() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnOkClicked();
    void OnCardTouched(const RewardPart& part);

    Ref<RewardCards> _cards;
    Ref<SceneObject> _message;
    std::unique_ptr<IncomingCoins> _coins;
};

} // namespace Orvanne::Kestrune
