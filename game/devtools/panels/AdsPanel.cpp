/*
 * Gathers the switches and readings for sponsor pages, boards around the court, consent, surveys
 * and rewarded adverts. List keeps nothing itself: it reads the current state of the services and
 * hands changes back through their setters or straight into their flags. ListBoards does the same
 * for the boards, and sets the forced choice beside what the rules would answer. The rows that
 * open a consent form, a rewarded advert or a survey need the club; the others do not.
 */
#include "game/ads/AdsSystem.h"
#include "game/ads/InGameAdvertiseManager.h"
#include "game/ads/SponsorAdsService.h"
#include "game/backend/BackendManager.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/AdvertLimits.h"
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
        ListBoards(rows);
        rows.Group("Consent");
        const IConsentService& consent = IConsentService::Current();
        rows.Value("He need not be asked", consent.NotGdprUser());
        rows.Value("Others may hear of him", consent.CanRequestAds());
        if (rows.Button("Forget what he has said")) {
            HintsData& hints = Grid::PLC()->Hints();
            // The answer is emptied, not turned into a refusal, so that none is on record. The
            // flag is raised before the save, in the same order as wherever else these panels
            // change the hints and save them.
            hints.GdprAdsConsent.reset();
            hints.IsDirty = true;
            Grid::PLC()->SaveHintsData();
        }
        rows.Group("Surveys");
        rows.Button("There are new ones", [] { BadgeController::AddNewSurveyMarker(true); });
        rows.Button("There are none", [] { BadgeController::RemoveNewSurveyMarker(false); });
        // Shows the message by itself; no survey is started for it.
        if (rows.Button("It looked for somebody else")) {
            MessageBox::Message("survey.screenedout").SetMessage(SurveyMessageWindow::BuildScreenedOutMessage(true));
        }
        // This row is listed outside the club too. The same test decides further down whether a
        // survey can be opened.
        rows.Value("Somebody asks them", ISurveyService::Current().IsSurveySupported());
        rows.Group("Show him now");
        // Outside the club none of the buttons below is listed.
        if (IsInClub(rows)) {
            rows.Button("Which adverts he wants", [] { return IConsentService::Current().RequestConsentForm(true); });
            rows.Button("A film for a reward",
                        [] { return IAdsService::Current().ShowAdsAsync(AdKind::Rewarded, "shop"); });
            rows.Button("A page for a reward",
                        [] { return IAdsService::Current().ShowAdsAsync(AdKind::RewardedInterstitial, "shop"); });
            if (ISurveyService::Current().IsSurveySupported()) {
                rows.Button("A survey", [] { ISurveyService::Current().ShowSurvey(); });
            }
        }
    }

    static void ListBoards(PanelRows& rows)
    {
        // Empty means that nothing is forced, which is a different state from false.
        std::optional<bool> forced = InGameAdvertiseManager::AreBoardsForced();
        // The three states become positions in the list of names: empty is 0, true is 1, false is
        // 2. The names and the line that stores the choice must keep to the same order.
        int preset = !forced ? 0 : *forced ? 1 : 2;
        if (rows.Choice("Seen", preset, {"as the rules say", "always", "never"})) {
            // Position 0 gives the decision back to the rules. Otherwise the comparison makes the
            // bool, so 1 forces the boards to be seen and 2 forces them away.
            InGameAdvertiseManager::ForceBoards(preset == 0 ? std::nullopt : std::optional(preset == 1));
        }
        const PlayerData& player = Player();
        const ServerConfigFile& config = BackendManager::Config();
        // The forced choice is not among the arguments, so the two rows below tell what the rules
        // say even while something else is forced.
        auto rules = PlayerDataUtility::GetBannerSettings(player, config);
        rows.Value("By the rules in matches", rules.IsDisplayInMatch);
        rows.Value("And in replays", rules.IsDisplayInRecording);
        rows.Value("He has played",
                   Format("{0} matches of {1}", player.Statistics.MatchesPlayed(), config.MatchesToDisplayAdspace));
        // His own ratio comes first and the limit from the server's config second, with at most
        // two decimals: 0.333 reads as 0.33.
        rows.Value("Films he has watched for each", Format("{0:0.##}, with {1:0.##} he sees none",
                                                           rules.AdsWatchedRatio, config.AdsWatchedToMatchesPlayed));
        rows.Lines(InGameAdvertiseManager::Instance().GetCurrentProvider());
        rows.Button("Ask somebody else", [] { InGameAdvertiseManager::Instance().NextProvider(); });
        rows.Button("Use another group of boards", InGameAdvertiseManager::SwitchNextGroup);
        rows.Button("Use another board", InGameAdvertiseManager::SwitchNextAdspace);
        for (const std::string& line : InGameAdvertiseManager::Instance().LastInfo()) {
            rows.Lines(line);
        }
    }
};

const DeveloperPanelType<AdsPanel> adsPanelType("Season", "Adverts");

} // namespace
} // namespace Orvanne::Kestrune
