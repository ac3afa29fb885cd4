#include "game/analytics/AnalyticsHelper.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

/// The coach suggests something in the club, and the hand leads there: its row says what, and past which elements.
class HintStep final : public TutorialBasicStep
{
    bool CanOpen() const override { return UIScreen::CurrentScreenId() == "MainScreen"; }

    Routine Play() override
    {
        _stage = 1;
        Listen(UIScreen::CurrentScreenChanged, &HintStep::SkipStep);
        Suggest();
        for (size_t i = 0; i < Info().Leads.size(); ++i) {
            std::string words = i < Info().Words.size() ? Info().Words[i] : std::string();
            co_await Lead(Info().Leads[i], std::move(words));
            ++_stage;
        }
        _stage = static_cast<int>(Info().Leads.size());
    }

    void OnClosed(bool isSkipped) override
    {
        AnalyticsHelper::ClubHint(Info().Report, isSkipped, IsDontShowAgain(), _stage);
    }

    /// Which element he was led to last, from 1.
    int _stage = 1;
};

namespace {

const TutorialStepType<HintStep> hintStepType;

} // namespace
} // namespace Orvanne::Kestrune
