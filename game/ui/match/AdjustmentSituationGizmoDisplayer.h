#pragma once

#include "engine/runtime/Component.h"
#include "game/match/adjustment/AutoAdjustmentEventArgs.h"

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

/// In free practice, and wherever a developer likes: every place where the last ball could have been met, and where the
/// character would have stood for it. The one that is played is darker and has its name.
class AdjustmentSituationGizmoDisplayer final : public Component
{
public:
    static bool IsDisplayAdsutmentPoints();
    static void SetIsDisplayAdsutmentPoints(bool isDisplayed);

    void Enabled() override;

private:
    void OnAdjustmentSituation(const AutoAdjustmentEventArgs& args) { _situation = args.AdjustmentSituation; }
    void Clear() { _situation = {}; }
    void Paint(Painter& painter);

    AdjustmentSituation _situation;
};

} // namespace Orvanne::Kestrune
