#pragma once

#include "game/backend/ProfileRequests.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;
class LoadingPane;

/// One sponsor's offer: what he likes to see, how far the player is, and his thanks.
class PartnerOfferView final : public Component
{
public:
    static void Describe(Fields& fields);
    void Show(const PartnerOffersResponse::Progress& progress);

private:
    Ref<SceneObject> _tile;
    Ref<IconView> _sign;
    Ref<Label> _name;
    Ref<Label> _what;
    Ref<Bar> _progress;
    Ref<Label> _progressText;
    Ref<Label> _gems;
    Ref<SceneObject> _reward;
    Ref<SceneObject> _done;
};

/// What this week's partners ask for. The server counts it, and brings the gems by itself.
class OfferWallWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    void OnOpened() override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    Ref<LoadingPane> _loading;
    Ref<SceneObject> _offers;
};

} // namespace Orvanne::Kestrune
