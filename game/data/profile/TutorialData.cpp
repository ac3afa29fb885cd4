/*
 * Carries the tutorial progress kept on the device over into the player's profile.
 * SyncWithUserPreferences reads the stored JSON, Describe gives the keys that tie it to the
 * members, and Move copies the result into the player's HintsData. The old settings follow, and
 * the dirty mark comes last.
 */
#include "game/data/profile/TutorialData.h"

#include "engine/data/Format.h"
#include "game/core/Log.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

namespace {

// Steps are added to those the profile already has, while the flag and the counts replace what was
// there.
void Move(const TutorialData& old, HintsData& hints)
{
    for (TutorialStepId step : old.DisabledSteps) {
        hints.DisabledSteps.insert(static_cast<int32_t>(step));
    }
    hints.IsClickPortraitHintClosed = old.IsPortraitClicked;
    hints.MatchesCountToOfferPremiumMembership = old.MatchesToOfferPremiumMembership;
    hints.MatchesCountToOfferUnlimitedGameplay = old.MatchesToOfferUnlimitedGameplay;
    hints.MatchesCountToRate = old.MatchesCountToRate;
    hints.WatchQuickMatchAdsCount = old.WatchQuickMatchAdsCount;
    hints.TrainingServeHintsCount = old.TrainingServeHintsCount;
    hints.TrainingShotHintsCount = old.TrainingShotHintsCount;
    hints.TrainingRecoveryHintsCount = old.TrainingRecoveryHintsCount;
    hints.TutorialServeHintsCount = old.TutorialServeHintsCount;
    hints.TutorialShotHintsCount = old.TutorialShotHintsCount;
    hints.TutorialRecoveryHintsCount = old.TutorialRecoveryHintsCount;
}

} // namespace

void TutorialData::SyncWithUserPreferences(int previousVersion, PlayerData& player)
{
    // A game of version 45 still has its record moved, one of 46 doesn't. Nothing here deletes the
    // record, so it is the version that keeps a later call from writing old values over newer
    // ones.
    constexpr int lastVersion = 45;
    auto stored = UserPreferences::GetString(Format("tutorial.{0}", player.ID));
    if (previousVersion > lastVersion || !stored) {
        return;
    }
    HintsData& hints = player.Hints;
    try {
        // Parsing ends before Move begins, so a record that fails to parse leaves the hints as
        // they were.
        Move(FromJson<TutorialData>(Json::Parse(*stored)), hints);
    } catch (const JsonError& error) {
        // He must get into the game all the same.
        Log::WriteWarning(LogCategory::Tutorial, "The old tutorial record is broken: {0}", error.what());
    }
    // Reached after a broken record too. A language that was never stored leaves the profile's
    // own, and an assistant setting that was never stored counts as on.
    hints.Settings.Language = UserPreferences::GetString("options.language", hints.Settings.Language);
    hints.Settings.IsAssistantEnabled = UserPreferences::GetInt("settings.assistantactive", 1) != 0;
    hints.IsDirty = true;
}

void TutorialData::Describe(Fields& fields)
{
    using Old = TutorialData;
    fields("DisabledSteps", &Old::DisabledSteps);
    fields("MatchesCountToRate", &Old::MatchesCountToRate);
    fields("MatchesToOfferUnlimitedGameplay", &Old::MatchesToOfferUnlimitedGameplay);
    fields("MatchesToOfferPremiumMembership", &Old::MatchesToOfferPremiumMembership);
    fields("IsPortraitClicked", &Old::IsPortraitClicked);
    fields("WatchQuickMatchAdsCount", &Old::WatchQuickMatchAdsCount);
    fields("TrainingServeHintsCount", &Old::TrainingServeHintsCount);
    fields("TrainingShotHintsCount", &Old::TrainingShotHintsCount);
    fields("TrainingRecoveryHintsCount", &Old::TrainingRecoveryHintsCount);
    fields("TutorialServeHintsCount", &Old::TutorialServeHintsCount);
    fields("TutorialShotHintsCount", &Old::TutorialShotHintsCount);
    fields("TutorialRecoveryHintsCount", &Old::TutorialRecoveryHintsCount);
}

} // namespace Orvanne::Kestrune
