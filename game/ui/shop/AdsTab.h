#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TextCounterAnimation;

/// What comes free: coins for an advert, gems for partners' offers and surveys, a gift for a look at the game's pages.
/// Only what there is now has a row.
class AdsTab final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void OnPaused(bool isPaused);
    void Refresh();
    /// It grows with the league: whoever has gone up sees the number run.
    void ShowAdvertCoins();
    void OnWatchClicked();
    void OnOfferWallClicked();
    void OnSurveyClicked();

    Ref<SceneObject> _visit;
    Ref<SceneObject> _links;
    Ref<SceneObject> _nothing;
    Ref<SceneObject> _earn;
    Ref<SceneObject> _video;
    Ref<SceneObject> _gift;
    /// When enough were watched: until tomorrow.
    Ref<SceneObject> _wait;
    Ref<Label> _until;
    Ref<SceneObject> _offerWall;
    Ref<SceneObject> _survey;
    Ref<TextCounterAnimation> _coins;
};

} // namespace Orvanne::Kestrune
