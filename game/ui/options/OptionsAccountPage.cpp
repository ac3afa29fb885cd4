/*
 * Fills the account page with the player's name, version, login and id, and passes its clicks on
 * to other windows, the browser, the consent service or the session. Enabled decides which rows
 * are shown from the configuration, the backend and the consent service, while UpdateLabels writes
 * the texts and runs again whenever the language changes. The one setting changed directly here is
 * the targeted ads choice, which goes into the player's hints and is marked dirty. Log-out and
 * account reset run as operations on the session.
 */
#include "game/ui/options/OptionsAccountPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/backend/BackendManager.h"
#include "game/backend/IBackend.h"
#include "game/core/BuildVersion.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/AccountCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/help/SupportWindow.h"
#include "game/ui/meta/MessageBox.h"
#include "game/ui/options/DeleteAccountConfirmationWindow.h"
#include "game/ui/options/LegalPage.h"
#include "services/Browser.h"
#include "services/IConsentService.h"
#include "services/ISocialService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<OptionsAccountPage> optionsAccountPageType;

using Texts = LocalizationManager;

/// Somebody else begins on this device.
Task<> LogOut()
{
    Task<bool> leaving = Operation("Log out", Grid::SEC()->Logout());
    // Loading waits for the log-out to finish, since LoadGame would otherwise run while the old
    // session is still being left.
    co_await leaving;
    Grid::SEC()->LoadGame();
}

} // namespace

void OptionsAccountPage::Describe(Fields& fields)
{
    using Me = OptionsAccountPage;
    fields("PlayerName", &Me::_name)("Version", &Me::_version)("TargetedAds", &Me::_targetedAds)("TargetedAdsRow",
                                                                                                 &Me::_targetedAdsRow);
    fields("Website", &Me::_website)("OurMusic", &Me::_music);
    fields("LinkText", &Me::_linkText)("Developer", &Me::_developer)("Login", &Me::_login)("UserId", &Me::_userId);
    fields("OnContactSupportClicked", &Me::OnContactSupportClicked)("OnProvideFeedbackClicked",
                                                                    &Me::OnProvideFeedbackClicked);
    fields("OnPrivacyPolicyClicked", &Me::OnPrivacyPolicyClicked)("OnTermsOfServiceClicked",
                                                                  &Me::OnTermsOfServiceClicked);
    fields("OnUrlClicked", &Me::OnUrlClicked)("OnSpotifyClicked", &Me::OnSpotifyClicked);
    fields("OnDeleteAccountClicked", &Me::OnDeleteAccountClicked)("OnResetClicked", &Me::OnResetClicked);
    fields("Consent", &Me::_consent)("Achievements", &Me::_achievements)("OnLogoutClicked", &Me::OnLogoutClicked);
    fields("OnConsentClicked", &Me::OnConsentClicked)("OnAchievementsClicked", &Me::OnAchievementsClicked);
    fields.FindByName();
}

void OptionsAccountPage::Enabled()
{
    // The texts are built in code from formats, so they have to be built again for a new language.
    Listen(LocalizationManager::LanguageChanged, &OptionsAccountPage::UpdateLabels);
    Listen(_targetedAds->Changed, &OptionsAccountPage::OnTargetedAdsToggled);
    UpdateLabels();
    const char* services[] = {"gpgames", "apple", "facebook"};
    // One supported service is enough to show the text.
    _linkText->SetActive(std::any_of(std::begin(services), std::end(services),
                                     [](const char* service) { return Grid::Backend().IsAuthTypeSupported(service); }));
    // Children are asked nothing, and some countries want a form.
    bool isTooYoung = IConsentService::Current().UnderAgeOfConsent();
    bool needsForm = !IConsentService::Current().NotGdprUser();
    // At most one of the two is shown: the toggle where no form is needed, the consent entry where
    // it is. For a player under the age both stay hidden, whichever value needsForm has.
    _targetedAdsRow->SetActive(!isTooYoung && !needsForm);
    _consent->SetActive(!isTooYoung && needsForm);
    // Without an address there is nothing to open, so the entry is hidden.
    _website->SetActive(!GameConfig::TheLinks().OrvanneUrl.empty());
    _music->SetActive(!GameConfig::TheLinks().SpotifyUrl.empty());
    _achievements->SetActive(Grid::Social().HasScreens());
    // No stored answer shows as on. Set quietly, since the handler would write that default into
    // the hints as if the player had chosen it.
    _targetedAds->SetOnQuietly(Grid::PLC()->Hints().TargetedAds.value_or(true));
}

void OptionsAccountPage::UpdateLabels()
{
    const PlayerData& player = Player();
    _name->SetText(Texts::Format("options.account.nameformat", player.Name));
    _version->SetText(Texts::Format("options.account.versionformat", BuildVersion::ID()) + "    [" +
                      BackendManager::GetServerCode() + "]");
    _developer->SetActive(Grid::PLC()->IsDeveloper());
    _userId->SetText(Texts::Format("options.account.useridformat", player.ID));
    // There may be no profile, and the login is then shown empty.
    const std::optional<ProfileInfo>& profile = Grid::SEC()->CurrentProfile();
    _login->SetText(Texts::Format("options.account.loginformat", profile ? profile->Login : ""));
}

void OptionsAccountPage::OnTargetedAdsToggled(bool isOn)
{
    // The server hears of it when the window closes.
    Grid::PLC()->Hints().TargetedAds = isOn;
    // Unmarked hints are not sent when the window closes.
    Grid::PLC()->Hints().IsDirty = true;
}

void OptionsAccountPage::OnContactSupportClicked()
{
    SupportWindow::Show(SupportWindow::Mode::Support);
}
void OptionsAccountPage::OnProvideFeedbackClicked()
{
    SupportWindow::Show(SupportWindow::Mode::Feedback);
}
void OptionsAccountPage::OnPrivacyPolicyClicked()
{
    LegalPage::ShowPrivacyPolicy();
}
void OptionsAccountPage::OnTermsOfServiceClicked()
{
    LegalPage::ShowTermsOfService();
}
void OptionsAccountPage::OnUrlClicked()
{
    Browser::Current().Open(GameConfig::TheLinks().OrvanneUrl);
}
void OptionsAccountPage::OnSpotifyClicked()
{
    Browser::Current().Open(GameConfig::TheLinks().SpotifyAppUrl, GameConfig::TheLinks().SpotifyUrl);
}
void OptionsAccountPage::OnDeleteAccountClicked()
{
    DeleteAccountConfirmationWindow::Show();
}

void OptionsAccountPage::OnConsentClicked()
{
    IConsentService::Current().RequestConsentForm(true);
}
void OptionsAccountPage::OnAchievementsClicked()
{
    Commands::ShowPlatformAchievements();
}
void OptionsAccountPage::OnLogoutClicked()
{
    LogOut();
}

void OptionsAccountPage::OnResetClicked()
{
    // The reset is handed over as the answer to the question, so the click alone does not start
    // it.
    MessageBox::Question("resetaccount", [] { Operation("Reset account", Grid::SEC()->ResetAccount()); });
}

} // namespace Orvanne::Kestrune
