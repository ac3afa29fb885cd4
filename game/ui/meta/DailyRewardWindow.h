#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Button;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CardView;
class RewardHighlightEffect;
struct DailyRewardData;

/// The gift of the day, large, and all others of its round below: those that the player has had, and those to come.
class DailyRewardWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);

    /// False when there is no gift now.
    static bool Show();

    void OnOpened() override { Fill(); }
    void OnScreenOrientationChanged(bool isPortrait) override;
    void OnBackButtonPressed(BackButtonEventArgs& args) override;

private:
    void Fill();
    void ShowDay(SceneObject& place, const DailyRewardData& day, bool isOver);
    void OnCollect();
    Task<> Collect();
    Routine CloseSoon();
    void OnTouched();

    Ref<Label> _day;
    Ref<Label> _gems;
    Ref<CardView> _today;
    Ref<RewardHighlightEffect> _rays;
    Ref<SceneObject> _taken;
    Ref<Button> _collect;
    Ref<SceneObject> _others;
    bool _isAsked = false;
};

} // namespace Orvanne::Kestrune
