#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

namespace Orvanne {
class Label;
class Toggle;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The options' page of who the player is: his account, help, and what others may know of him.
class OptionsAccountPage final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void UpdateLabels();
    void OnTargetedAdsToggled(bool isOn);
    void OnContactSupportClicked();
    void OnProvideFeedbackClicked();
    void OnPrivacyPolicyClicked();
    void OnTermsOfServiceClicked();
    void OnUrlClicked();
    void OnSpotifyClicked();
    void OnDeleteAccountClicked();
    void OnLogoutClicked();
    void OnResetClicked();
    void OnConsentClicked();
    /// Those of the platform.
    void OnAchievementsClicked();

    Ref<Label> _name;
    Ref<Label> _version;
    Ref<Toggle> _targetedAds;
    Ref<SceneObject> _targetedAdsRow;
    Ref<SceneObject> _consent;
    Ref<SceneObject> _achievements;
    Ref<SceneObject> _linkText;
    Ref<SceneObject> _website;
    Ref<SceneObject> _music;
    /// For developers.
    Ref<SceneObject> _developer;
    Ref<Label> _login;
    Ref<Label> _userId;
};

} // namespace Orvanne::Kestrune
