/*
 * Handles the invitation to a survey. Both buttons report the answer together with the tick and
 * then close through OnOkClicked; starting goes on to SurveyMessageWindow, which may explain
 * first.
 */
#include "game/ui/shop/SurveyNotificationWindow.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/player/HintCommands.h"
#include "game/ui/shop/SurveyMessageWindow.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SurveyNotificationWindow> surveyNotificationWindowType;

} // namespace

void SurveyNotificationWindow::Describe(Fields& fields)
{
    using Me = SurveyNotificationWindow;
    INotificationWindow::Describe(fields);
    fields("DontShowAgain", &Me::_dontShowAgain)("OnStartClicked", &Me::OnStartClicked);
    fields("OnLaterClicked", &Me::OnLaterClicked);
    fields.FindByName();
}

void SurveyNotificationWindow::OnSetData()
{
    _dontShowAgain->SetOnQuietly(false);
}

void SurveyNotificationWindow::OnStartClicked()
{
    // The tick means something else than the one in SurveyMessageWindow: here it ends the
    // invitations, there it skips the explanation.
    AnalyticsHelper::SurveyHint(true, _dontShowAgain->IsOn());
    OnOkClicked();
    SurveyMessageWindow::ShowSurvey();
}

void SurveyNotificationWindow::OnLaterClicked()
{
    AnalyticsHelper::SurveyHint(false, _dontShowAgain->IsOn());
    OnOkClicked();
}

void SurveyNotificationWindow::OnClosed()
{
    // Looked at on closing and not in the buttons, so the tick counts whichever of them was
    // pressed.
    if (_dontShowAgain->IsOn()) {
        Commands::NeverOfferSurveys();
    }
}

} // namespace Orvanne::Kestrune
