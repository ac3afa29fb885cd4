/*
 * Leads the player into a survey, with an explanation before it until he ticks that he knows it.
 * ShowSurvey reads that choice from the preferences and either begins at once or opens the window,
 * whose start button saves the choice and begins the survey. It also builds the message for
 * players a survey turns away.
 */
#include "game/ui/shop/SurveyMessageWindow.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/Price.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"
#include "services/ISurveyService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SurveyMessageWindow> surveyMessageWindowType;

constexpr const char* isKnown = "dontshowsurveymessage";

/// Developers look at the invitation where there is no survey either.
void BeginSurvey()
{
    if (ISurveyService::Current().IsSurveySupported()) {
        ISurveyService::Current().ShowSurvey();
    }
}

} // namespace

void SurveyMessageWindow::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("DontShowAgain", &SurveyMessageWindow::_dontShowAgain)("OnStartClicked",
                                                                  &SurveyMessageWindow::OnStartClicked);
    fields.FindByName();
}

void SurveyMessageWindow::ShowSurvey()
{
    if (UserPreferences::GetInt(isKnown) != 0) {
        BeginSurvey();
    } else {
        UIManager::Open<SurveyMessageWindow>();
    }
}

Markup SurveyMessageWindow::BuildScreenedOutMessage(bool hasCompensation)
{
    std::string text = LocalizationManager::Text("survey.screenedout");
    if (hasCompensation) {
        // The amount is fixed at one gem here, so it has to change along with what is really
        // given.
        Markup gem(Price{1, CurrencyType::PremiumCoins}.ToRichText());
        // Joined as source text and made into markup once at the end, which keeps the gem's own
        // formatting.
        text += "\n" + LocalizationManager::FormatMarkup("survey.screenedout.compensation", gem).Source();
    }
    return Markup(std::move(text));
}

void SurveyMessageWindow::OnOpened()
{
    _dontShowAgain->SetOnQuietly(false);
}

void SurveyMessageWindow::OnStartClicked()
{
    AnalyticsHelper::SurveyHint(true, _dontShowAgain->IsOn());
    // Only starting saves the tick; with the back button it is lost, and the next opening clears
    // it.
    if (_dontShowAgain->IsOn()) {
        UserPreferences::SetInt(isKnown, 1);
        UserPreferences::Save();
    }
    Close(nullptr);
    BeginSurvey();
}

void SurveyMessageWindow::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

} // namespace Orvanne::Kestrune
