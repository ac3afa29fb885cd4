#include "game/ads/AdsSystem.h"
#include "game/ads/InGameAdvertiseManager.h"
#include "game/ads/SponsorAdsService.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/notifications/BadgeController.h"
#include "game/player/PlayerController.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/shop/SurveyMessageWindow.h"
#include "services/IConsentService.h"
#include "services/ISurveyService.h"

namespace Orvanne::Kestrune {
namespace {

/// Adverts of all kinds, and what the player has said to them.
class AdsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        SponsorAdsService& sponsors = SponsorAdsService::Instance();
        rows.Switch("Loaded before anybody wants them", AdsSystem::IsCacheEnabled(), AdsSystem::SetIsCacheEnabled);
        rows.Group("Pages before matches");
        rows.Lines(sponsors.ToText());
        rows.Number("Matches since the last one", sponsors.Matches(), [&](int count) { sponsors.SetMatches(count); });
        rows.Switch("Whoever he is", sponsors.ForceActivate);
        rows.Switch("Before every match", sponsors.ForceShow);
        rows.Group("Boards around the court");
        rows.Lines(InGameAdvertiseManager::Instance().GetCurrentProvider());
        rows.Group("Consent");
        const IConsentService& consent = IConsentService::Current();
        rows.Value("He need not be asked", consent.NotGdprUser());
        rows.Value("Others may hear of him", consent.CanRequestAds());
        if (rows.Button("Forget what he has said")) {
            HintsData& hints = Grid::PLC()->Hints();
            hints.GdprAdsConsent.reset();
            hints.IsDirty = true;
            Grid::PLC()->SaveHintsData();
        }
        rows.Group("Surveys");
        rows.Button("There are new ones", [] { BadgeController::AddNewSurveyMarker(true); });
        rows.Button("There are none", [] { BadgeController::RemoveNewSurveyMarker(false); });
        if (rows.Button("It looked for somebody else")) {
            MessageBox::Message("survey.screenedout").SetMessage(SurveyMessageWindow::BuildScreenedOutMessage(true));
        }
        if (IsInClub(rows)) {
            rows.Button("Ask him", [] { return IConsentService::Current().RequestConsentForm(true); });
            rows.Button("A film for a reward",
                        [] { return IAdsService::Current().ShowAdsAsync(AdKind::Rewarded, "shop"); });
            rows.Button("A survey") ? ISurveyService::Current().ShowSurvey() : void();
        }
    }
};

const DeveloperPanelType<AdsPanel> panelType("Season", "Adverts");

} // namespace
} // namespace Orvanne::Kestrune
