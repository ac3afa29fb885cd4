#pragma once

#include "game/ui/framework/UIWindow.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CompetitionRewardView;
struct RewardData;

/// What a place in the table of the hour has brought. The player has it already.
class HourlyRewardWindow final : public UIWindow
{
public:
    static void Describe(Fields& fields);
    static void Show(int place, const RewardData& reward);

    /// It wants an answer.
    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    void OnOkClicked() { Close(); }

    Ref<CompetitionRewardView> _result;
};

} // namespace Orvanne::Kestrune
