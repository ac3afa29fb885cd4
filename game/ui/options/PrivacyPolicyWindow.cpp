/*
 * Asks the player to agree to the privacy policy and the terms, and keeps on the device what he
 * agreed to. ShouldShow compares the stored versions with the downloaded ones, ShowAsync opens the
 * window and gives a task, and OnAcceptClicked stores the answer, closes the window and ends that
 * task. The two links open their texts without touching the agreement.
 */
#include "game/ui/options/PrivacyPolicyWindow.h"

#include "engine/ui/Button.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/GameConfig.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/options/LegalPage.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PrivacyPolicyWindow> privacyPolicyWindowType;

/// True for somebody who is too young.
constexpr const char* AgeOfConsentKey = "ageofconsent";
// The strings name values kept on the device: one spelt differently would no longer find what was
// stored.
constexpr const char* PrivacyPolicyVersionKey = "config.privacypolicy.vesion";
constexpr const char* PrivacyPolicyTimeKey = "config.privacypolicy.time";
constexpr const char* TermsOfServiceVersionKey = "config.termsofservice.version";
constexpr const char* TermsOfServiceTimeKey = "config.termsofservice.time";

} // namespace

void PrivacyPolicyWindow::Describe(Fields& fields)
{
    using Me = PrivacyPolicyWindow;
    UIWindow::Describe(fields);
    fields("IsOfAge", &Me::_isOfAge)("OnAcceptClicked", &Me::OnAcceptClicked);
    fields("OnPrivacyPolicyClicked", &Me::OnPrivacyPolicyClicked)("OnTermsOfServiceClicked",
                                                                  &Me::OnTermsOfServiceClicked);
    fields.FindByName();
}

bool PrivacyPolicyWindow::ShouldShow()
{
    const GameConfig::Switches& config = GameConfig::Downloaded();
    // A missing age answer is enough to ask, as is either version lagging behind: 2 stored and 3
    // downloaded asks again, 3 and 3 does not.
    return !UserPreferences::HasKey(AgeOfConsentKey) ||
           UserPreferences::GetInt(PrivacyPolicyVersionKey) < config.PrivacyPolicyVersion ||
           UserPreferences::GetInt(TermsOfServiceVersionKey) < config.TermsOfServiceVersion;
}

Task<> PrivacyPolicyWindow::ShowAsync()
{
    return UIManager::Open<PrivacyPolicyWindow>()._agreement.emplace().Task();
}

void PrivacyPolicyWindow::OnAcceptClicked()
{
    std::string today = TimeUtility::UnixTimestampToLocal(TimeUtility::UnixTimeStampNow()).ToText("yyyy-MM-dd");
    // Stored the other way round: a ticked box gives false.
    UserPreferences::SetBool(AgeOfConsentKey, !_isOfAge->IsOn());
    UserPreferences::SetInt(PrivacyPolicyVersionKey, GameConfig::Downloaded().PrivacyPolicyVersion);
    UserPreferences::SetString(PrivacyPolicyTimeKey, today);
    UserPreferences::SetInt(TermsOfServiceVersionKey, GameConfig::Downloaded().TermsOfServiceVersion);
    UserPreferences::SetString(TermsOfServiceTimeKey, today);
    UserPreferences::Save();
    Close();
    // Emptied before the result is set, so code that goes on from the task finds no agreement
    // pending. Without ShowAsync there is none to end.
    if (auto agreement = std::exchange(_agreement, std::nullopt)) {
        agreement->TrySetResult();
    }
}

void PrivacyPolicyWindow::OnPrivacyPolicyClicked()
{
    LegalPage::ShowPrivacyPolicy();
}
void PrivacyPolicyWindow::OnTermsOfServiceClicked()
{
    LegalPage::ShowTermsOfService();
}

} // namespace Orvanne::Kestrune
