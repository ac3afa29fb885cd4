/*
 * Opens a legal text in the browser when the configuration has an address for it, and otherwise
 * opens this window with a short text. Both public calls end in Show, which picks the way.
 */
#include "game/ui/options/LegalPage.h"

#include "engine/ui/text/Label.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"
#include "services/Browser.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LegalPage> legalPageType;

} // namespace

void LegalPage::Describe(Fields& fields)
{
    UIWindow::Describe(fields);
    fields("Title", &LegalPage::_title)("Message", &LegalPage::_message);
    fields.FindByName();
}

void LegalPage::ShowPrivacyPolicy()
{
    Show(GameConfig::TheLinks().PrivacyPolicyUrl, "privacy.policy");
}
void LegalPage::ShowTermsOfService()
{
    Show(GameConfig::TheLinks().TermsOfServiceUrl, "privacy.terms");
}

void LegalPage::Show(const std::string& address, const std::string& key)
{
    if (!address.empty()) {
        Browser::Current().Open(address);
        return;
    }
    auto& page = UIManager::Open<LegalPage>();
    // The key names the title, and with .text added the message: privacy.terms and
    // privacy.terms.text.
    page._title->SetText(LocalizationManager::Text(key));
    page._message->SetText(LocalizationManager::Text(key + ".text"));
}

void LegalPage::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close();
}

} // namespace Orvanne::Kestrune
